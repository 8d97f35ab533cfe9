// An offer on the home page.
#pragma once
#include "game/ui/slots/slot.h"

struct OfferData;

class OfferSlot : public Slot {
 public:
  using ClickAction = std::function<void(int id, Text type)>;
  COMPONENT(OfferSlot, Slot);

  using Slot::Init;
  void Init(const Ptr<OfferData>& /*offer*/, const ClickAction& /*click*/) {}
};
