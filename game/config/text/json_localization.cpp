#include "game/config/text/json_localization.h"

#include <algorithm>

#include "engine/core/json.h"
#include "engine/core/log.h"
#include "engine/device/device.h"
#include "game/config/app_settings.h"
#include "game/config/saves/save_setting_data.h"
#include "game/core/string_extensions.h"

DESCRIBE(LanguageHashSettingData);
DESCRIBE(LanguageSettingData);
DESCRIBE_COMPONENT(JsonLocalization);

Action<const Text&> JsonLocalization::ChangedAction;

namespace {
constexpr const char* defaultLanguage = "EN";

void ReplaceAll(Text& text, const Text& what, const Text& by) {
  for (size_t at = 0; (at = text.find(what, at)) != Text::npos; at += by.size()) text.replace(at, what.size(), by);
}

// The places for values, "{0}" or "{name}", in their order.
List<Text> PlacesIn(const Text& text) {
  List<Text> places;
  for (size_t from = 0; (from = text.find('{', from)) != Text::npos;) {
    size_t to = text.find('}', from);
    if (to == Text::npos) break;
    places.push_back(text.substr(from, to - from + 1));
    from = to + 1;
  }
  return places;
}
}  // namespace

Task<std::optional<bool>> LanguageHashSettingData::IsNeedUpload(Ptr<LanguageHashSettingData> self, Text language) {
  self->_language = language;
  auto remote = co_await self->Get();
  self->LoadFromFile();
  if (!remote) co_return std::nullopt;
  co_return std::exchange(Instance()->locale, remote->locale) != remote->locale;
}

bool LanguageSettingData::CanRead(const Text& json) const {
  auto table = readTable(json).value_or(TextTable());
  return !table.empty() && std::ranges::find(table, "error", &TextTable::value_type::first) == table.end();
}

// The hash is written only after the texts, so it never claims texts that the device hasn't got.
Task<Text> LanguageSettingData::GetLanguage(Ptr<LanguageSettingData> self, Text language, bool isUpload,
                                            Ptr<LanguageHashSettingData> hash) {
  self->_language = language;
  bool isThere = self->CanRead(self->ReadFile());
  if ((isUpload || !isThere) && co_await self->UploadFile()) hash->SaveToFile();
  auto texts = self->ReadFile();
  co_return self->CanRead(texts) ? texts : "";
}

Text JsonLocalization::GetStartLanguage() const {
  auto saved = AppSettings::SettingsSave()->language;
  if (!AppSettings::Global()->GetLanguageLocale(saved).empty()) return saved;
  auto device = AppSettings::Global()->GetLanguageKey(Device::language());
  return device.empty() ? defaultLanguage : device;
}

Task<> JsonLocalization::SetLanguage(Text languageKey, Ptr<DownloadProgress> progress) {
  while (_isInstalling) co_await _installed;
  _isInstalling = true;
  AtExit installed([this] {
    _isInstalling = false;
    _installed.execute();
  });
  try {
    co_await Install(languageKey);
  } catch (...) {
    logException(std::current_exception(), "language " + languageKey);
  }
  if (progress) progress->SubWait();
}

Task<> JsonLocalization::Install(Text languageKey) {
  if (languageKey == _currentKey && !_localeNode.empty()) co_return;
  auto language = AppSettings::Global()->GetLanguageLocale(languageKey);
  if (language.empty()) co_return;

  bool isUpload = (co_await LanguageHashSettingData::IsNeedUpload(_languageHash, language)).value_or(false);
  auto table = readTable(co_await LanguageSettingData::GetLanguage(_languageData, language, isUpload, _languageHash));
  if (!table) co_return;

  _currentKey = languageKey;
  _localeNode.clear();
  for (auto& [key, text] : *table) _localeNode.insert_or_assign(std::move(key), std::move(text));
  auto save = AppSettings::SettingsSave();
  save->language = languageKey;
  save->SaveToFile();
  ChangedAction(languageKey);
}

Text JsonLocalization::Find(const Text& key) const {
  auto found = _localeNode.find(key);
  return found == _localeNode.end() ? "" : found->second;
}

Text JsonLocalization::Get(const Text& key) const {
  if (auto text = Find(key); !text.empty()) return text;
  logInfo("Localize not found: " + key);
  return key;
}

Text JsonLocalization::Get(const Text& key, const TextArgs& args, const Color* color) const {
  return Fill(Get(key), args, color);
}

Text JsonLocalization::Fill(Text text, const TextArgs& args, const Color* color) {
  for (const auto& place : PlacesIn(text)) {
    int number = StringExtensions::ToInt(place.substr(1, place.size() - 2), -1);
    if (number < 0 || static_cast<size_t>(number) >= args.size()) continue;
    const auto& value = args[number].text;
    ReplaceAll(text, place, color ? StringExtensions::AddColor(value, *color) : value);
  }
  return text;
}
