// Shows an offer's short list of goods in its own object.
#pragma once
#include "engine/scene/component.h"
#include "game/config/files/goods_mini_data.h"

struct Offer;
struct OfferInfo;

class SetterResourceSlot : public Component {
 public:
  using GoodsMiniData = ::GoodsMiniData;
  COMPONENT(SetterResourceSlot, Component);

  // The goods as the configuration lists them, with the amounts that the server's offer has for this player, if any.
  void InitGoodsMini(Ptr<OfferInfo> info, Ptr<Offer> offer);
  void Clear() { object().destroyChildren(); }
};
