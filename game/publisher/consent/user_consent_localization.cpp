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

// Returns the Hebrew description with the letters in the order in which they are seen from left to right.
// Reverses one line after the other, so that the first line stays the first one. The name of the company isn't
// Hebrew and must not be reversed, so it is inserted at the end.
Text HebrewAsSeen(const Text& companyName) {
  Text seen;
  std::string_view lines = hebrewDescription;
  while (!lines.empty()) seen += TextRtlConverter::SwitchRTL(takePart(lines, '\n')) + "\n";

  auto reversedPlaceholder = TextRtlConverter::SwitchRTL(UserConsentLanguage::PlaceholderCompany);
  seen.replace(seen.find(reversedPlaceholder), reversedPlaceholder.size(), companyName);
  return Text(trimmed(seen));
}
}  // namespace

Text UserConsentLanguage::Ordered(const Text& text, TextOrder order) const {
  bool isReadyForUse = order == TextOrder::typed || !GoesOverflow();
  if (isReadyForUse) return Text(trimmed(text));

  if (languageIso == ArabicIso) return ArabicShaper::Shape(text);
  return TextRtlConverter::SwitchRTL(text);
}

Text UserConsentLanguage::Description(const Text& companyName, TextOrder order) const {
  if (languageIso == HebrewIso) {
    if (order == TextOrder::seen) return HebrewAsSeen(companyName);
    return WithCompany(hebrewDescription, companyName);
  }

  auto text = WithCompany(GDPRDescription, companyName);
  bool isSeenArabic = languageIso == ArabicIso && order == TextOrder::seen;
  return isSeenArabic ? ArabicShaper::ShapeInLines(text, companyName) : text;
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

const UserConsentLanguage* UserConsentLocalization::Find() const {
  for (const auto& entry : localizations) {
    if (lowered(entry.languageIso) == currentLanguage) return &entry;
  }
  for (const auto& entry : localizations) {
    if (WithoutRegion(entry.languageIso) == WithoutRegion(*currentLanguage)) return &entry;
  }
  return nullptr;
}

const UserConsentLanguage& UserConsentLocalization::GetLocalization() {
  if (!currentLanguage) currentLanguage = GetLanguageIso();
  const auto* found = Find();
  if (found) return *found;

  UserConsentManager::LogError("Can't find language with iso " + *currentLanguage + "!");
  SetLanguage(EnglishIso);
  const auto* english = Find();
  return english ? *english : localizations[0];
}

Text UserConsentLocalization::OnButton(Text text) {
  if (letterCount(text) < longButtonText) return Text(trimmed(text));

  auto lastSpace = text.rfind(' ');
  if (lastSpace == Text::npos) return text;
  text.replace(lastSpace, 1, "\n");
  return Text(trimmed(text));
}
