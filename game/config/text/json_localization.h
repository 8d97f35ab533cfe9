// The one language table of the game: texts by dotted key, with numbered places for values. It fetches a language's
// file when that has changed, and says so when the language changes.
#pragma once
#include "engine/core/color.h"
#include "game/config/download_progress.h"
#include "game/config/setting_data.h"
#include "game/core/singleton_component.h"
#include "game/core/text_arg.h"

// The version of a language's texts: on the server, and of those on the device.
struct LanguageHashSettingData : SettingData<LanguageHashSettingData> {
  RECORD(LanguageHashSettingData);
  FIELD(locale, uint64_t) = 0;

  Text Folder() const override { return "locale/"; }
  Text FileName() const override { return _language + "-hash"; }

  // Whether the language's texts have to be fetched again; none when the server doesn't tell.
  static Task<std::optional<bool>> IsNeedUpload(Ptr<LanguageHashSettingData> self, Text language);

 private:
  Text _language;
};

// The texts of a language.
struct LanguageSettingData : SettingData<LanguageSettingData> {
  RECORD(LanguageSettingData);

  Text Folder() const override { return "locale/"; }
  Text FileName() const override { return _language + "-locale"; }
  bool CanRead(const Text& json) const override;

  // The device's copy, fetched first when it is to be or when there is none; "" when it can't be had.
  static Task<Text> GetLanguage(Ptr<LanguageSettingData> self, Text language, bool isUpload,
                                Ptr<LanguageHashSettingData> hash);

 private:
  Text _language;
};

class JsonLocalization : public SingletonComponent<JsonLocalization> {
 public:
  COMPONENT(JsonLocalization, Component);

  static Action<const Text&> ChangedAction;                // the new language's key

  static const Text& LanguageKey() { return Instance()._currentKey; }      // "EN"; "" before the first language
  Text GetStartLanguage() const;
  // Installs a language, one call at a time. `progress` counts a step for it that ends here.
  Task<> SetLanguage(Text languageKey, Ptr<DownloadProgress> progress = nullptr);

  // The text of a key; the key itself when there is none.
  Text Get(const Text& key) const;
  // {0}, {1}, … stand for the values, which may have a colour of their own.
  Text Get(const Text& key, const TextArgs& args, const Color* color = nullptr) const;
  static Text Fill(Text text, const TextArgs& args, const Color* color = nullptr);

  // A text that a language file may do without: "" when it has none. Nothing that the player must know stands in one.
  static Text Extra(const Text& key, const TextArgs& args = {}) { return Fill(Instance().Find(key), args); }

  static Text Localize(const Text& key) { return Instance().Get(key); }
  static Text Localize(const Text& key, const TextArgs& args) { return Instance().Get(key, args); }
  static Text Localize(const Text& key, const Color& color, const TextArgs& args) {
    return Instance().Get(key, args, &color);
  }

 private:
  Task<> Install(Text languageKey);
  Text Find(const Text& key) const;

  Text _currentKey;
  std::unordered_map<Text, Text> _localeNode;
  Ptr<LanguageHashSettingData> _languageHash = make<LanguageHashSettingData>();
  Ptr<LanguageSettingData> _languageData = make<LanguageSettingData>();
  bool _isInstalling = false;
  Pulse _installed;
};
