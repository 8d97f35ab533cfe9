#include "game/publisher/consent/user_consent_localization.h"

#include <algorithm>

#include "engine/core/language.h"
#include "engine/device/device.h"
#include "game/publisher/consent/script_converters.h"
#include "game/publisher/consent/user_consent_manager.h"

DESCRIBE(UserConsentLanguage);
DESCRIBE(UserConsentLocalization);

namespace {
constexpr size_t longButtonText = 18;    // in letters
constexpr const char* hebrewDescription =
    "השימוש באפליקציה מהווה\nהסכמה לתנאי השימוש\nואישור שקראת את מדיניות הפרטיות\nשל <companyname>";

// Returns the language without its region: "pt" for "pt-br".
Text WithoutRegion(std::string_view iso) {
  auto language = lowered(takePart(iso, '-'));
  return language == "he" ? "iw" : language;     // Hebrew has two codes, and our texts use the old one
}

Text WithCompany(Text text, const Text& companyName) {
  constexpr auto placeholder = UserConsentLanguage::PlaceholderCompany;
  size_t at = text.find(placeholder);
  while (at != Text::npos) {
    text.replace(at, placeholder.size(), companyName);
    at = text.find(placeholder, at + companyName.size());
  }
  return Text(trimmed(text));
}

// Returns `hebrewDescription` for screens that can only draw from left to right: the letters of each line are
// reversed.
Text ReversedHebrewDescription(const Text& companyName) {
  // Reverses each line separately, so that the lines themselves stay in their order.
  Text reversed;
  std::string_view lines = hebrewDescription;
  while (!lines.empty()) reversed += TextRtlConverter::SwitchRTL(takePart(lines, '\n')) + "\n";

  // The name of the company isn't Hebrew, so it must not be reversed. That's why it is inserted only now.
  auto reversedPlaceholder = TextRtlConverter::SwitchRTL(UserConsentLanguage::PlaceholderCompany);
  reversed.replace(reversed.find(reversedPlaceholder), reversedPlaceholder.size(), companyName);
  return Text(trimmed(reversed));
}
}  // namespace

Text UserConsentLanguage::Ordered(const Text& text, TextOrder order) const {
  bool isRightToLeft = GoesOverflow();
  bool mustReverse = isRightToLeft && order == TextOrder::reversed;
  if (!mustReverse) return Text(trimmed(text));

  if (languageIso == ArabicIso) return ArabicShaper::Shape(text);
  return TextRtlConverter::SwitchRTL(text);
}

// Returns the text about the terms and the privacy policy. The order `reversed` is for screens that draw Hebrew and
// Arabic from left to right. The letters of each line are then reversed. Such a text is already broken into short
// lines, because the screen would put the parts of a long one in the wrong order.
Text UserConsentLanguage::Description(const Text& companyName, TextOrder order) const {
  bool isReversed = order == TextOrder::reversed;

  bool isHebrew = languageIso == HebrewIso;
  if (isHebrew && isReversed) return ReversedHebrewDescription(companyName);
  if (isHebrew) return WithCompany(hebrewDescription, companyName);

  auto text = WithCompany(GDPRDescription, companyName);
  bool isArabic = languageIso == ArabicIso;
  if (isArabic && isReversed) return ArabicShaper::ShapeInLines(text, companyName);
  return text;
}

// Returns the language of the device in lower case: "pt-br" or "zh-hant".
Text UserConsentLocalization::GetLanguageIso() {
  auto code = lowered(Device::languageCode());
  UserConsentManager::Log("Android lang: " + code);

  // Keep only the first two parts: "zh-hant" of "zh-hant-tw".
  auto firstDash = code.find('-');
  if (firstDash != Text::npos) {
    auto secondDash = code.find('-', firstDash + 1);
    code = code.substr(0, secondDash);
  }

  UserConsentManager::Log("Lang ISO " + code);
  return code;
}

void UserConsentLocalization::SetLanguage(std::string_view iso) { currentLanguage = lowered(iso); }

// Returns the texts in a language, or null if there are none. For "pt-br", this first looks for Portuguese as it is
// spoken in Brazil, and then for Portuguese of any other region. `iso` must be in lower case.
const UserConsentLanguage* UserConsentLocalization::Find(const Text& iso) const {
  for (const auto& entry : localizations) {
    bool isSameRegion = lowered(entry.languageIso) == iso;
    if (isSameRegion) return &entry;
  }

  auto language = WithoutRegion(iso);
  for (const auto& entry : localizations) {
    bool isSameLanguage = WithoutRegion(entry.languageIso) == language;
    if (isSameLanguage) return &entry;
  }
  return nullptr;
}

// Returns the texts in the current language. If there are none, changes the language to English.
const UserConsentLanguage& UserConsentLocalization::GetLocalization() {
  if (!currentLanguage) currentLanguage = GetLanguageIso();
  const auto* found = Find(*currentLanguage);
  if (found) return *found;

  UserConsentManager::LogError("Can't find language with iso " + *currentLanguage + "!");
  SetLanguage(EnglishIso);
  const auto* english = Find(*currentLanguage);
  return english ? *english : localizations[0];
}

// Puts the last word of a long text on a second line.
Text UserConsentLocalization::OnButton(Text text) {
  text = Text(trimmed(text));
  bool isLong = letterCount(text) >= longButtonText;
  auto lastSpace = text.rfind(' ');
  if (isLong && lastSpace != Text::npos) text[lastSpace] = '\n';
  return text;
}
