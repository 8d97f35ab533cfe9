// Who asks for consent, in which countries the consent service has to, and in which steps.
#pragma once
#include "engine/core/text.h"
#include "engine/draw/sprite.h"
#include "engine/template/template.h"
#include "game/config/assets/setting.h"

ENUM(ConsentStepType, InitStep, AttStep, PrewarmedAttStep, GdprStep, CmpStep, SettingsCmpStep);

struct UserConsentSettings : Setting<UserConsentSettings> {
  RECORD(UserConsentSettings);
  FIELD(cmpSettingsId, Text);
  FIELD(termsLink, Text);
  FIELD(privacyLink, Text);
  FIELD(companyName, Text);
  FIELD(companyLogo, Sprite);
  FIELD(secondLogo, Sprite);
  FIELD(popupPrefab, Template);
  FIELD(supportedCountryCodes, List<Text>);      // in lower case
  FIELD(steps, List<ConsentStepType>);

  bool IsCmpCountry(std::string_view country) const {
    return !country.empty() && supportedCountryCodes.has(lowered(country));
  }
};
