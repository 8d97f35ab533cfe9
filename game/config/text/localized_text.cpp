#include "game/config/text/localized_text.h"

#include "engine/core/language.h"
#include "engine/draw/label.h"
#include "game/config/text/json_localization.h"

DESCRIBE_COMPONENT(LocalizedText);
DESCRIBE_COMPONENT(LocalizedRichText);

namespace {
Text TextOf(const Text& key, const Text& value) {
  return value.empty() ? JsonLocalization::Localize(key) : JsonLocalization::Localize(key, TextArgs{value});
}

void Write(const Component& component, const Text& text, bool isUppercase) {
  if (auto label = component.get<Label>()) label->setText(isUppercase ? upperCase(text) : text);
}
}  // namespace

void LocalizedText::created() {
  Localize();
  JsonLocalization::ChangedAction.add(this, &LocalizedText::Localize);
}

void LocalizedText::Init(const Text& locKey, bool uppercase) {
  LocalizationKey = locKey;
  isUppercase = uppercase;
  setEnabled(true);
  Localize();
}

void LocalizedText::SetValue(const TextArg& newValue) {
  value = newValue.text;
  Localize();
}

void LocalizedText::Localize(const Text&) {
  if (LocalizationKey.empty() || JsonLocalization::LanguageKey().empty()) return;
  bool hasColor = _isValueColor && !value.empty();
  auto text = hasColor ? JsonLocalization::Localize(LocalizationKey, _valueColor, {value}) : TextOf(LocalizationKey, value);
  if (!text.empty()) Write(*this, text, isUppercase);
}

void LocalizedRichText::started() {
  Localize();
  JsonLocalization::ChangedAction.add(this, &LocalizedRichText::Localize);
}

void LocalizedRichText::SetValue(const TextArg& newValue) {
  value = newValue.text;
  Localize();
}

void LocalizedRichText::Localize(const Text&) {
  if (LocalizationKey.empty() || JsonLocalization::LanguageKey().empty()) return;
  bool isHidden = _keysLocalizeForHide.has(JsonLocalization::LanguageKey());
  Write(*this, isHidden ? "" : TextOf(LocalizationKey, value), isUppercase);
}
