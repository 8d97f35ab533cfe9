#include "game/config/text/localized_text.h"

#include "engine/core/language.h"
#include "engine/draw/label.h"
#include "game/config/text/json_localization.h"

DESCRIBE_COMPONENT(LocalizedText);
DESCRIBE_COMPONENT(LocalizedRichText);

namespace {
TextArgs ArgsOf(const Text& value) { return value.empty() ? TextArgs{} : TextArgs{value}; }

// Shows a text in the label that belongs to the same object as `component`.
void Write(const Component& component, const Text& text, bool isUppercase) {
  auto label = component.get<Label>();
  if (label) label->setText(isUppercase ? upperCase(text) : text);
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

// Shows the text for LocalizationKey in the current language.
void LocalizedText::Localize(const Text& /*languageKey*/) {
  if (LocalizationKey.empty() || JsonLocalization::LanguageKey().empty()) return;
  Write(*this, FindText(), isUppercase);
}

// Returns the text in the current language. An extra text may be missing there, and is empty then.
Text LocalizedText::FindText() const {
  if (isExtra) return JsonLocalization::Extra(LocalizationKey, ArgsOf(value));

  const Color* valueColor = _isValueColor ? &_valueColor : nullptr;
  return JsonLocalization::Instance().Get(LocalizationKey, ArgsOf(value), valueColor);
}

void LocalizedRichText::started() {
  Localize();
  JsonLocalization::ChangedAction.add(this, &LocalizedRichText::Localize);
}

void LocalizedRichText::SetValue(const TextArg& newValue) {
  value = newValue.text;
  Localize();
}

void LocalizedRichText::Localize(const Text& /*languageKey*/) {
  if (LocalizationKey.empty() || JsonLocalization::LanguageKey().empty()) return;

  Text text;
  bool isHidden = _keysLocalizeForHide.has(JsonLocalization::LanguageKey());
  if (!isHidden) text = JsonLocalization::Localize(LocalizationKey, ArgsOf(value));
  Write(*this, text, isUppercase);
}
