// The events that are played on a map of their own.
#pragma once
#include <functional>

#include "game/core/item_data.h"
#include "game/core/singleton.h"

class MoonController : public Singleton<MoonController> {
 public:
  // LATER: buys the event's tickets.
  void OnClickBuyResEvent(const std::function<void()>& /*complete*/, bool /*fromShop*/) {}
  // LATER: the event's box that a victory opens for nothing; `complete` runs when it closes.
  void OpenChestPopupFromBattle(const List<Ptr<AwardItem>>& /*items*/, int /*playCount*/, const std::function<void()>& complete) {
    complete();
  }
};
