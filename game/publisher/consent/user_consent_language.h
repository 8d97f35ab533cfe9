// The texts of the consent window in one language. UserConsentLocalization contains one such record for each
// language.
#pragma once
#include "engine/core/type.h"

// The order of the letters in Arabic and Hebrew texts, which are read from right to left. In `typed` texts, the
// letter that is read first comes first. The game draws such texts correctly, so it only uses this order. A program
// that draws all texts from left to right would need `reversed` ones.
enum class TextOrder { typed, reversed };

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
