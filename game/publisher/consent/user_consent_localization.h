// UserConsentLocalization contains the texts of the consent window in all languages. The window can't use the other
// texts of the game, because the game downloads them after the window was closed.
//
//   auto& words = *UserConsentLocalization::Instance();
//   _headerText->setText(words.GetGDPRHeaderLocalized());         // in the player's language
#pragma once
#include "game/config/assets/setting.h"
#include "game/publisher/consent/user_consent_language.h"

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

  static Text GetLanguageIso();                                  // the language of the device: "pt-br"
  static Text GetCurrentLanguage() { return GetLanguageIso(); }  // the same, also after SetLanguage()

  // Splits a long text into two lines, at its last space.
  static Text OnButton(Text text);

 private:
  const UserConsentLanguage* Find(const Text& iso) const;

  std::optional<Text> currentLanguage;   // in lower case; empty until GetLocalization() is called
};
