// The small icon of an offer on the home page. It removes itself when the time of the offer is over.
#pragma once
#include "game/ui/slots/slot.h"

class TimerItem;
struct OfferData;

class OfferSlot : public Slot {
 public:
  // Runs when the player taps the icon. `type` is the name of an OfferType.
  using ClickAction = std::function<void(int id, Text type)>;
  COMPONENT(OfferSlot, Slot);

  void Init() override {}
  void Init(const Ptr<OfferData>& offerData, const ClickAction& click);
  int OfferId() const;

 private:
  Task<> ShowItemIcon(Ptr<::ItemData> item);

  REQUIRED_FIELD(_timerItem, Ref<TimerItem>);

  Ptr<OfferData> _offerData;
};
