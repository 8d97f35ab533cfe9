// Shows the main contents of an offer as a row of ResourceSlots.
#pragma once
#include "engine/scene/component.h"
#include "game/config/files/goods_mini_data.h"

struct Offer;
struct OfferInfo;

class SetterResourceSlot : public Component {
 public:
  using GoodsMiniData = ::GoodsMiniData;
  COMPONENT(SetterResourceSlot, Component);

  // `info` is the configuration of the offer. `offer` is what the server offers to this player. If it has other
  // amounts, those are shown. It may be null.
  void InitGoodsMini(Ptr<OfferInfo> info, Ptr<Offer> offer);
  void Clear() { object().destroyChildren(); }
};
