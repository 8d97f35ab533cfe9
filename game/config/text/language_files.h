// The two files that the game downloads for each language: the texts, and a hash that tells whether they have
// changed. Only JsonLocalization uses them:
//
//   auto hash = make<LanguageHashSettingData>();
//   auto hasChanged = co_await hash->IsNeedUpload("English");
//   Text json = co_await make<LanguageSettingData>()->GetLanguage("English", hasChanged.value_or(false), hash);
//
// In these names, "upload" means a download from the server to this device.
#pragma once
#include "game/config/setting_data.h"

// The file "<language>-hash" with the hash of a language's texts. If the server's hash differs from the one on
// the device, the texts have changed.
struct LanguageHashSettingData : SettingData<LanguageHashSettingData> {
  RECORD(LanguageHashSettingData);
  FIELD(locale, uint64_t) = 0;            // in spite of its name, the hash of the texts

  Text Folder() const override { return "locale/"; }
  Text FileName() const override { return _language + "-hash"; }

  // Returns whether the texts have changed on the server, so that they have to be downloaded again. Returns
  // nothing if there is no connection. `language` is the first part of the file names: "English".
  Task<std::optional<bool>> IsNeedUpload(Text language) { return HasChanged(Shared(), language); }
  // Saves the hash that IsNeedUpload has received. LanguageSettingData::GetLanguage() calls this when it has
  // downloaded the new texts.
  void SaveNewHash() const { SaveToFile(); }

 private:
  static Task<std::optional<bool>> HasChanged(Ptr<LanguageHashSettingData> self, Text language);

  Text _language;
};

// The file "<language>-locale" with the texts of a language. The struct has no fields, because the file is a
// simple table of keys and texts.
struct LanguageSettingData : SettingData<LanguageSettingData> {
  RECORD(LanguageSettingData);

  Text Folder() const override { return "locale/"; }
  Text FileName() const override { return _language + "-locale"; }
  bool CanRead(const Text& json) const override;

  // Returns the content of the file, or "" if it isn't available. `isUpload` is the result of IsNeedUpload: if it
  // is true, the file is downloaded first. A file that isn't on the device is always downloaded. After a
  // download, `hash` is saved.
  Task<Text> GetLanguage(Text language, bool isUpload, Ptr<LanguageHashSettingData> hash) {
    return Load(Shared(), language, isUpload, hash);
  }

 private:
  static Task<Text> Load(Ptr<LanguageSettingData> self, Text language, bool hasServerNewTexts,
                         Ptr<LanguageHashSettingData> hash);

  Text _language;
};
