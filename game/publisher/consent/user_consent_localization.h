// The words of the consent window, in the language of the device: the game's own texts haven't been fetched when it is
// shown.
#pragma once
#include "game/config/assets/setting.h"

// Our labels order and shape what is written from right to left by themselves, and want it as it is typed. A screen
// that can't do that wants it as it is seen.
enum class TextOrder { typed, seen };

struct UserConsentLanguage {
  static constexpr std::string_view PlaceholderCompany = "<companyname>";
  static constexpr std::string_view ArabicIso = "ar", ThaiIso = "th", HebrewIso = "iw-IL", HindiIso = "hi";

  RECORD(UserConsentLanguage);
  FIELD(languageIso, Text);
  FIELD(GDPRDescription, Text);
  FIELD(GDPRAcceptButton, Text);
  FIELD(GDPRHeader, Text);
  FIELD(GDPRTermsButton, Text);
  FIELD(GDPRPrivacyButton, Text);

  bool IsHindi() const { return languageIso == HindiIso; }
  bool IsThai() const { return languageIso == ThaiIso; }
  bool GoesOverflow() const { return languageIso == ArabicIso || languageIso == HebrewIso; }

  Text Header(TextOrder order = TextOrder::typed) const { return Ordered(GDPRHeader, order); }
  Text Terms(TextOrder order = TextOrder::typed) const { return Ordered(GDPRTermsButton, order); }
  Text Privacy(TextOrder order = TextOrder::typed) const { return Ordered(GDPRPrivacyButton, order); }
  Text Accept(TextOrder order = TextOrder::typed) const { return Ordered(GDPRAcceptButton, order); }
  Text Description(const Text& companyName, TextOrder order = TextOrder::typed) const;

 private:
  Text Ordered(const Text& text, TextOrder order) const;
};

struct UserConsentLocalization : Setting<UserConsentLocalization> {
  static constexpr const char* EnglishIso = "en-US";

  RECORD(UserConsentLocalization);
  FIELD(localizations, List<UserConsentLanguage>);

  static Text GetLanguageIso();                  // of the device: "pt-br"
  static Text GetCurrentLanguage() { return GetLanguageIso(); }
  void SetLanguage(std::string_view iso);
  // The device's language unless one was set; else another region's form of it; else English.
  const UserConsentLanguage& GetLocalization();

  bool GetIsHindi() { return GetLocalization().IsHindi(); }
  bool GetIsThai() { return GetLocalization().IsThai(); }
  bool IsOverflowRequired() { return GetLocalization().GoesOverflow(); }

  Text GetGDPRHeaderLocalized() { return GetLocalization().Header(); }
  Text GetGDPRDescriptionLocalized(const Text& companyName) { return GetLocalization().Description(companyName); }
  Text GetGDPRTermsButtonTextLocalized() { return OnButton(GetLocalization().Terms()); }
  Text GetGDPRPrivacyButtonTextLocalized() { return OnButton(GetLocalization().Privacy()); }
  Text GetAcceptText() { return GetLocalization().Accept(); }

  // A long text is broken at its last blank.
  static Text OnButton(Text text);

 private:
  const UserConsentLanguage* Find() const;

  std::optional<Text> currentLanguage;           // in lower case
};
