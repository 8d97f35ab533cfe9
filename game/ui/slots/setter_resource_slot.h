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

  // Replaces the row by the contents of an offer. `info` is the offer's configuration. `offer` is the offer as the
  // server has sent it to this player, and may be null. If both have an amount, the one in `offer` is shown.
  void InitGoodsMini(Ptr<OfferInfo> info, Ptr<Offer> offer);
  void Clear() { object().destroyChildren(); }
};
