#include "game/config/text/json_localization.h"

#include "engine/core/json.h"
#include "engine/core/log.h"
#include "engine/device/device.h"
#include "game/config/app_settings.h"
#include "game/config/saves/save_setting_data.h"
#include "game/core/string_extensions.h"

DESCRIBE_COMPONENT(JsonLocalization);

Action<const Text&> JsonLocalization::ChangedAction;

namespace {
constexpr const char* defaultLanguage = "EN";

void ReplaceAll(Text& text, const Text& what, const Text& by) {
  size_t at = text.find(what);
  while (at != Text::npos) {
    text.replace(at, what.size(), by);
    at = text.find(what, at + by.size());
  }
}

// Remembers the language for the next start.
void SaveChoice(const Text& languageKey) {
  auto save = AppSettings::SettingsSave();
  save->language = languageKey;
  save->SaveToFile();
}

// Returns the texts by their keys. If a key occurs twice, its last text counts.
std::unordered_map<Text, Text> ByKey(TextTable table) {
  std::unordered_map<Text, Text> texts;
  for (auto& [key, text] : table) texts[key] = std::move(text);
  return texts;
}

// Returns the placeholders that occur in a text, for example "{0}" and "{1}".
List<Text> PlacesIn(const Text& text) {
  List<Text> places;
  size_t open = text.find('{');
  while (open != Text::npos) {
    size_t close = text.find('}', open);
    if (close == Text::npos) break;

    places.push_back(text.substr(open, close - open + 1));
    open = text.find('{', close + 1);
  }
  return places;
}
}  // namespace

Text JsonLocalization::GetStartLanguage() const {
  const auto& global = AppSettings::Global();

  auto savedKey = AppSettings::SettingsSave()->language;
  bool isAvailable = !global->GetLanguageLocale(savedKey).empty();
  if (isAvailable) return savedKey;

  auto deviceKey = global->GetLanguageKey(Device::language());
  return deviceKey.empty() ? defaultLanguage : deviceKey;
}

// Loads the texts of a language, which the game shows from then on. If another language is still being loaded, first
// waits until that has ended.
Task<> JsonLocalization::SetLanguage(Text languageKey, Ptr<DownloadProgress> progress) {
  while (_isInstalling) co_await _installed;

  _isInstalling = true;
  AtScopeExit atEnd([this] {
    _isInstalling = false;
    _installed.execute();
  });

  try {
    co_await Install(languageKey);
  } catch (...) {
    logException(std::current_exception(), "language " + languageKey);
  }
  ReportFinishedStep(progress);
}

// Loads the texts of a language, saves the player's choice and runs ChangedAction. If the texts aren't available,
// changes nothing.
Task<> JsonLocalization::Install(Text languageKey) {
  bool isInstalled = languageKey == _currentKey && !_localeNode.empty();
  if (isInstalled) co_return;

  auto locale = AppSettings::Global()->GetLanguageLocale(languageKey);  // "English" for the key "EN"
  if (locale.empty()) co_return;

  Text json = co_await LoadTexts(locale);
  auto texts = readTable(json);
  if (!texts) co_return;

  _currentKey = languageKey;
  _localeNode = ByKey(std::move(*texts));

  SaveChoice(languageKey);
  ChangedAction(languageKey);
}

// Returns the file with the texts of a language. Downloads it first if the server has a newer one. Without a
// connection, uses the texts that are on the device.
Task<Text> JsonLocalization::LoadTexts(Text locale) {
  auto hasChanged = co_await _languageHash->IsNeedUpload(locale);
  bool mustDownload = hasChanged.value_or(false);
  co_return co_await _languageData->GetLanguage(locale, mustDownload, _languageHash);
}

Text JsonLocalization::Find(const Text& key) const {
  auto found = _localeNode.find(key);
  return found == _localeNode.end() ? "" : found->second;
}

Text JsonLocalization::Get(const Text& key) const {
  Text text = Find(key);
  if (!text.empty()) return text;

  logInfo("Localize not found: " + key);
  return key;
}

Text JsonLocalization::Get(const Text& key, const TextArgs& args, const Color* color) const {
  return Fill(Get(key), args, color);
}

// Replaces {0} by the first value, {1} by the second, and so on. Placeholders without a value stay in the text.
Text JsonLocalization::Fill(Text text, const TextArgs& args, const Color* color) {
  for (const auto& place : PlacesIn(text)) {
    Text numberText = place.substr(1, place.size() - 2);      // without the braces
    int number = StringExtensions::ToInt(numberText, -1);
    bool hasValue = number >= 0 && static_cast<size_t>(number) < args.size();
    if (!hasValue) continue;

    Text value = args[number].text;
    if (color) value = StringExtensions::AddColor(value, *color);
    ReplaceAll(text, place, value);
  }
  return text;
}
