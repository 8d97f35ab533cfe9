// UserConsentSettings is the configuration of UserConsentManager: the steps in which it asks for consent, and
// what its window shows.
#pragma once
#include "engine/core/text.h"
#include "engine/draw/sprite.h"
#include "engine/template/template.h"
#include "game/config/assets/setting.h"

// The steps that ask for the player's consent. Each value is the name of a class in consent_steps.h.
ENUM(ConsentStepType, InitStep, AttStep, PrewarmedAttStep, GdprStep, CmpStep, SettingsCmpStep);

struct UserConsentSettings : Setting<UserConsentSettings> {
  RECORD(UserConsentSettings);
  FIELD(cmpSettingsId, Text);                    // identifies the game at the consent service
  FIELD(termsLink, Text);
  FIELD(privacyLink, Text);
  FIELD(companyName, Text);
  FIELD(companyLogo, Sprite);
  FIELD(secondLogo, Sprite);                     // optional
  FIELD(popupPrefab, Template);                  // contains a GDPRWindowController
  FIELD(supportedCountryCodes, List<Text>);      // the countries with the consent service, in lower case: "de"
  FIELD(steps, List<ConsentStepType>);           // at the start of the game, in this order

  // Returns whether the consent service has to ask players in this country.
  bool IsCmpCountry(std::string_view country) const {
    return !country.empty() && supportedCountryCodes.has(lowered(country));
  }
};
