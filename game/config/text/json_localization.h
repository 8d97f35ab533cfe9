// The texts of the game in the player's language. Each text has a key. It can contain placeholders for values:
// {0}, {1} and so on.
//
//   co_await JsonLocalization::Instance().SetLanguage("EN");
//   Text label = JsonLocalization::Localize("Popup.Top.place_label", {7});      // "Place 7"
//
// The class LocalizeKey has a function for most texts. In templates, the component LocalizedText shows a text,
// and updates it when the language changes.
#pragma once
#include "engine/core/color.h"
#include "game/config/download_progress.h"
#include "game/config/text/language_files.h"
#include "game/core/singleton_component.h"
#include "game/core/text_arg.h"

class JsonLocalization : public SingletonComponent<JsonLocalization> {
 public:
  COMPONENT(JsonLocalization, Component);

  static Action<const Text&> ChangedAction;  // raised with the key of the new language

  static const Text& LanguageKey() { return Instance()._currentKey; }  // "EN"; "" before the first language
  // Returns the key of the language for the start of the game: the one that the player has chosen, otherwise the
  // one of the device. Returns "EN" if the game has neither.
  Text GetStartLanguage() const;
  // Loads the texts of a language. If that fails, the old language stays. If another call is still running, waits
  // for it first. At the end, reports one finished step to `progress`, even after a failure.
  Task<> SetLanguage(Text languageKey, Ptr<DownloadProgress> progress = nullptr);

  // Returns the text with this key. If the language doesn't have it, returns the key itself.
  Text Get(const Text& key) const;
  // Returns the text with this key, with `args` in the places {0}, {1} and so on. If `color` isn't null, the
  // values have this colour.
  Text Get(const Text& key, const TextArgs& args, const Color* color = nullptr) const;
  // Replaces {0} in `text` by the first value, {1} by the second, and so on.
  static Text Fill(Text text, const TextArgs& args, const Color* color = nullptr);

  // Returns the text with this key, or "" if the language doesn't have it. Use this function only for texts that
  // may be missing.
  static Text Extra(const Text& key, const TextArgs& args = {}) { return Fill(Instance().Find(key), args); }

  // Shorter ways to call Get.
  static Text Localize(const Text& key) { return Instance().Get(key); }
  static Text Localize(const Text& key, const TextArgs& args) { return Instance().Get(key, args); }
  static Text Localize(const Text& key, const Color& color, const TextArgs& args) {
    return Instance().Get(key, args, &color);
  }

 private:
  Task<> Install(Text languageKey);
  Task<Text> LoadTexts(Text locale);
  Text Find(const Text& key) const;       // "" if there is no such text

  Text _currentKey;                            // "EN"
  std::unordered_map<Text, Text> _localeNode;  // the texts by their keys
  Ptr<LanguageHashSettingData> _languageHash = make<LanguageHashSettingData>();
  Ptr<LanguageSettingData> _languageData = make<LanguageSettingData>();
  bool _isInstalling = false;
  Pulse _installed;                            // executed after each call of SetLanguage
};
