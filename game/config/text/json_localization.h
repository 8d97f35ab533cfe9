// The texts of the game in the player's language. Each text has a key, and places for values: {0}, {1}, …
//
//   co_await JsonLocalization::Instance().SetLanguage("EN");
//   Text label = JsonLocalization::Localize("Popup.Top.place_label", {7});      // "Place 7"
//
// LocalizeKey has a function for most keys. In a template, LocalizedText shows a text and follows the language.
#pragma once
#include "engine/core/color.h"
#include "game/config/download_progress.h"
#include "game/config/setting_data.h"
#include "game/core/singleton_component.h"
#include "game/core/text_arg.h"

// The file "<language>-hash" with the hash of a language's texts. The server's file tells whether the texts on the
// device are out of date.
struct LanguageHashSettingData : SettingData<LanguageHashSettingData> {
  RECORD(LanguageHashSettingData);
  FIELD(locale, uint64_t) = 0;            // the hash

  Text Folder() const override { return "locale/"; }
  Text FileName() const override { return _language + "-hash"; }

  // Returns whether the server's texts differ from those on the device, or nothing if the server can't be asked.
  // `language` is the name of the files: "English".
  static Task<std::optional<bool>> IsNeedUpload(Ptr<LanguageHashSettingData> self, Text language);

 private:
  Text _language;
};

// The file "<language>-locale" with the texts of a language. It is a flat table from key to text, so it has no fields
// here.
struct LanguageSettingData : SettingData<LanguageSettingData> {
  RECORD(LanguageSettingData);

  Text Folder() const override { return "locale/"; }
  Text FileName() const override { return _language + "-locale"; }
  bool CanRead(const Text& json) const override;

  // Returns the file's text, or "" if it isn't available. Downloads the file first if `isUpload` is true or if the
  // device doesn't have it. `hash` is then saved, too.
  static Task<Text> GetLanguage(Ptr<LanguageSettingData> self, Text language, bool isUpload,
                                Ptr<LanguageHashSettingData> hash);

 private:
  Text _language;
};

class JsonLocalization : public SingletonComponent<JsonLocalization> {
 public:
  COMPONENT(JsonLocalization, Component);

  static Action<const Text&> ChangedAction;  // raised with the key of the new language

  static const Text& LanguageKey() { return Instance()._currentKey; }  // "EN"; "" before the first language
  // Returns the language that the player chose, or that of the device, or "EN".
  Text GetStartLanguage() const;
  // Loads a language, and keeps the old one if that fails. If another call is still running, this one waits for it.
  // Finishes one step of `progress` in any case.
  Task<> SetLanguage(Text languageKey, Ptr<DownloadProgress> progress = nullptr);

  // Returns the text, or the key if the language doesn't have it.
  Text Get(const Text& key) const;
  // The same, with the values filled in. They are shown in `color` if it is given.
  Text Get(const Text& key, const TextArgs& args, const Color* color = nullptr) const;
  // Replaces {0} in `text` by the first value, {1} by the second, and so on.
  static Text Fill(Text text, const TextArgs& args, const Color* color = nullptr);

  // Returns an optional text, or "" if the language doesn't have it. Use it only for what the player needn't know.
  static Text Extra(const Text& key, const TextArgs& args = {}) { return Fill(Instance().Find(key), args); }

  // Short forms of Get.
  static Text Localize(const Text& key) { return Instance().Get(key); }
  static Text Localize(const Text& key, const TextArgs& args) { return Instance().Get(key, args); }
  static Text Localize(const Text& key, const Color& color, const TextArgs& args) {
    return Instance().Get(key, args, &color);
  }

 private:
  Task<> Install(Text languageKey);
  Text Find(const Text& key) const;       // "" if there is no such text

  Text _currentKey;                            // "EN"
  std::unordered_map<Text, Text> _localeNode;  // the texts by their keys
  Ptr<LanguageHashSettingData> _languageHash = make<LanguageHashSettingData>();
  Ptr<LanguageSettingData> _languageData = make<LanguageSettingData>();
  bool _isInstalling = false;
  Pulse _installed;                            // executed after each call of SetLanguage
};
