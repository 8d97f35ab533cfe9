// A badge on a card of the shop. It shows that the player gets more for the price, "+50", or pays less, "-50%".
//
//   pad->SetProfit("50");                   // or SetDiscount()
//   pad->Show(OfferBonusType::profit);      // or `discount`; `none` hides the badge
#pragma once
#include "engine/scene/component.h"
#include "game/core/enums.h"

class Label;
class LocalizedText;

class ProfitPad : public Component {
 public:
  COMPONENT(ProfitPad, Component);

  virtual void SetProfit(const Text& text);
  virtual void SetDiscount(const Text& text);
  virtual void Show(OfferBonusType bonusType);

 protected:
  REQUIRED_FIELD(_profitText, Ref<Label>);
  FIELD(_labelText, Ref<LocalizedText>);
};
