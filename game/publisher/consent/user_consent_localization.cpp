#include "game/publisher/consent/user_consent_localization.h"

#include <algorithm>

#include "engine/core/language.h"
#include "engine/device/device.h"
#include "game/publisher/consent/script_converters.h"
#include "game/publisher/consent/user_consent_manager.h"

DESCRIBE(UserConsentLanguage);
DESCRIBE(UserConsentLocalization);

namespace {
constexpr size_t longButtonText = 18;
constexpr const char* hebrewDescription =
    "השימוש באפליקציה מהווה\nהסכמה לתנאי השימוש\nואישור שקראת את מדיניות הפרטיות\nשל <companyname>";

// "pt" of "pt-br". Phones know Hebrew by its old code.
Text FallbackIso(std::string_view iso) {
  auto language = lowered(takePart(iso, '-'));
  return language == "he" ? "iw" : language;
}

Text WithCompany(Text text, const Text& companyName) {
  constexpr auto place = UserConsentLanguage::PlaceholderCompany;
  for (size_t at = 0; (at = text.find(place, at)) != Text::npos; at += companyName.size())
    text.replace(at, place.size(), companyName);
  return Text(trimmed(text));
}

// Line by line, so that they stay in their order; the name stays as it is.
Text HebrewAsSeen(const Text& companyName) {
  Text seen;
  for (std::string_view lines = hebrewDescription; !lines.empty();)
    seen += TextRtlConverter::SwitchRTL(takePart(lines, '\n')) + "\n";
  auto place = TextRtlConverter::SwitchRTL(UserConsentLanguage::PlaceholderCompany);
  return Text(trimmed(seen.replace(seen.find(place), place.size(), companyName)));
}
}  // namespace

Text UserConsentLanguage::Ordered(const Text& text, TextOrder order) const {
  if (order == TextOrder::typed || !GoesOverflow()) return Text(trimmed(text));
  return languageIso == ArabicIso ? ArabicShaper::Shape(text) : TextRtlConverter::SwitchRTL(text);
}

Text UserConsentLanguage::Description(const Text& companyName, TextOrder order) const {
  if (languageIso == HebrewIso)
    return order == TextOrder::seen ? HebrewAsSeen(companyName) : WithCompany(hebrewDescription, companyName);
  auto text = WithCompany(GDPRDescription, companyName);
  return languageIso == ArabicIso && order == TextOrder::seen ? ArabicShaper::ShapeInLines(text, companyName) : text;
}

Text UserConsentLocalization::GetLanguageIso() {
  auto code = lowered(Device::languageCode());
  UserConsentManager::Log("Android lang: " + code);
  if (auto first = code.find('-'); first != Text::npos) code = code.substr(0, code.find('-', first + 1));
  UserConsentManager::Log("Lang ISO " + code);
  return code;
}

void UserConsentLocalization::SetLanguage(std::string_view iso) { currentLanguage = lowered(iso); }

const UserConsentLanguage* UserConsentLocalization::Find() const {
  for (const auto& entry : localizations)
    if (lowered(entry.languageIso) == currentLanguage) return &entry;
  for (const auto& entry : localizations)
    if (FallbackIso(entry.languageIso) == FallbackIso(*currentLanguage)) return &entry;
  return nullptr;
}

const UserConsentLanguage& UserConsentLocalization::GetLocalization() {
  if (!currentLanguage) currentLanguage = GetLanguageIso();
  if (const auto* entry = Find()) return *entry;
  UserConsentManager::LogError("Can't find language with iso " + *currentLanguage + "!");
  SetLanguage(EnglishIso);
  const auto* english = Find();
  return english ? *english : localizations[0];
}

Text UserConsentLocalization::OnButton(Text text) {
  if (letterCount(text) < longButtonText) return Text(trimmed(text));
  auto blank = text.rfind(' ');
  return blank == Text::npos ? text : Text(trimmed(text.replace(blank, 1, "\n")));
}
