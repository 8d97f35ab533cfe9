#include "game/shop/shop_award_screens.h"

#include "engine/ui/ref_helpers.h"
#include "game/config/assets/icon_setting.h"
#include "game/config/text/json_localization.h"
#include "game/config/text/localize_key.h"
#include "game/config/text/localized_text.h"

DESCRIBE_COMPONENT(ScreenPremiumPopup);
DESCRIBE_COMPONENT(ChestPopup);

void ScreenPremiumPopup::Fill(const Ptr<AwardItem>& award) { _forXDaysLocalized->SetValue(award->Value()); }

void ChestPopup::Fill(const Ptr<AwardItem>& award) {
  showSprite(_IconImage, IconSetting::Icons().chestIcon.Get(award->ChestType));
  _nameText->setText(LocalizeKey::GetChestName(award->ChestType));
}

// Returns a text about the contents of the chest. If there is none, returns the usual text about this type of award.
Text ChestPopup::UseOf(const AwardItem& award) const {
  Text contents = JsonLocalization::Extra("Popup.ChestInfo." + nameOf(award.ChestType) + "_count");
  return contents.empty() ? AwardScreen::UseOf(award) : contents;
}

// The closed chest stays visible until the next screen, with the contents, has opened. Other award screens close
// before that.
void ChestPopup::WaitForTap() {
  run(AllowTap([this] {
    CallNext();
    if (isAlive()) Close();
  }));
}
