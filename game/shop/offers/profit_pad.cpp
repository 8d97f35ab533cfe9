/*
 * Puts a signed number on the badge and picks its label, while only Show() decides whether the
 * badge is visible, so the number and the visibility can be set in either order.
 */
#include "game/shop/offers/profit_pad.h"

#include "engine/draw/label.h"
#include "game/config/text/localized_text.h"

DESCRIBE_COMPONENT(ProfitPad);

void ProfitPad::Show(OfferBonusType bonusType) {
  if (_labelText) {
    if (bonusType == OfferBonusType::discount) _labelText->Init("Offer.Template.dicount_label", /*isUppercase=*/true);
    if (bonusType == OfferBonusType::profit) _labelText->Init("Offer.Template.profit_label", /*isUppercase=*/true);
  }
  object().setActive(bonusType != OfferBonusType::none);
}

void ProfitPad::SetProfit(const Text& text) { _profitText->setText("+" + text); }

void ProfitPad::SetDiscount(const Text& text) { _profitText->setText("-" + text + "%"); }
