// UserConsentLocalization contains the texts of the consent window in all languages. The window can't use the
// other texts of the game, because the game downloads them after the window was closed.
//
//   auto& words = *UserConsentLocalization::Instance();
//   _headerText->setText(words.GetGDPRHeaderLocalized());         // in the player's language
//
// The functions of UserConsentLanguage return the texts of one certain language. The window doesn't need them.
#pragma once
#include "game/config/assets/setting.h"

// The order of the letters in Arabic and Hebrew texts, which are read from right to left. In `typed` texts, the
// letter that is read first comes first. The game draws such texts correctly, so it only uses this order. A program
// that draws all texts from left to right would need `reversed` ones.
enum class TextOrder { typed, reversed };

// The texts in one language.
struct UserConsentLanguage {
  static constexpr std::string_view PlaceholderCompany = "<companyname>";
  static constexpr std::string_view ArabicIso = "ar", ThaiIso = "th", HebrewIso = "iw-IL", HindiIso = "hi";

  RECORD(UserConsentLanguage);
  FIELD(languageIso, Text);              // "pt-PT"
  FIELD(GDPRDescription, Text);          // contains PlaceholderCompany
  FIELD(GDPRAcceptButton, Text);
  FIELD(GDPRHeader, Text);
  FIELD(GDPRTermsButton, Text);
  FIELD(GDPRPrivacyButton, Text);

  bool IsHindi() const { return languageIso == HindiIso; }
  bool IsThai() const { return languageIso == ThaiIso; }
  // Returns whether the language is written from right to left. The name means that such texts may overflow their
  // label.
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

  // The texts in the current language.
  Text GetGDPRHeaderLocalized() { return GetLocalization().Header(); }
  Text GetGDPRDescriptionLocalized(const Text& companyName) { return GetLocalization().Description(companyName); }
  Text GetGDPRTermsButtonTextLocalized() { return OnButton(GetLocalization().Terms()); }
  Text GetGDPRPrivacyButtonTextLocalized() { return OnButton(GetLocalization().Privacy()); }
  Text GetAcceptText() { return GetLocalization().Accept(); }

  bool GetIsHindi() { return GetLocalization().IsHindi(); }
  bool GetIsThai() { return GetLocalization().IsThai(); }
  // Returns whether the current language is written from right to left. Such texts may overflow their label.
  bool IsOverflowRequired() { return GetLocalization().GoesOverflow(); }

  // Returns the texts in the language that SetLanguage() has chosen, or else in the language of the device. If
  // this language is missing, another region is used ("pt-PT" for "pt-BR"), and if that is missing too, English.
  const UserConsentLanguage& GetLocalization();
  void SetLanguage(std::string_view iso);

  // Both functions return the language of the device, for example "pt-br", even after SetLanguage() has chosen
  // another one. GetLocalization() returns the texts of the chosen language.
  static Text GetLanguageIso();
  static Text GetCurrentLanguage() { return GetLanguageIso(); }

  // Splits a long text into two lines, at its last space.
  static Text OnButton(Text text);

 private:
  const UserConsentLanguage* Find(const Text& iso) const;

  std::optional<Text> currentLanguage;   // in lower case; empty until GetLocalization() is called
};
