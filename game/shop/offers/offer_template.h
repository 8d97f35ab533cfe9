// One cell of an offer: an item, or an amount of something.
#pragma once
#include "engine/scene/component.h"
#include "game/core/item_data.h"

// LATER: the offers add what fills and shows it; this is what ItemComparePad reads.
class OfferTemplate : public Component {
 public:
  COMPONENT(OfferTemplate, Component);

  const Ptr<ItemData>& GetGadget() const { return _gadget; }
  const Ptr<ItemData>& GetEquipment() const { return _equipment; }

 private:
  Ptr<ItemData> _gadget, _equipment;       // at most one of them
};
