/*
 * Turns the way a chest was opened into a kind, a currency and a price, which Report() hands to
 * analytics with the prizes as one event.
 */
#include "game/awards/chest_opening.h"

#include "game/core/analytics/event_controller.h"

ChestOpening ChestOpening::Bought(ResourceType currency, uint64_t price) {
  return {.kind = Kind::buy_chest, .currency = currency, .price = price, .category = CategoryType::buy};
}

// Describes how the player has opened a chest. Without a payment or a video, the chest was free.
ChestOpening ChestOpening::Of(ChestOpenType way, uint64_t rubiesPerChest, int chestsInPack) {
  switch (way) {
    case ChestOpenType::ruby: return Bought(ResourceType::ruby, rubiesPerChest);
    // The price covers the whole pack: 5 chests at 30 rubies each give 150, the same product that
    // PartChestItem::ShowPrices() puts on the button.
    case ChestOpenType::pack: return Bought(ResourceType::ruby, rubiesPerChest * static_cast<uint64_t>(chestsInPack));
    case ChestOpenType::ads:
      return {.kind = Kind::ads_chest, .currency = ResourceType::ads, .category = CategoryType::ad_watch};
    default: return {};
  }
}

void ChestOpening::Report(const Text& chest, const Text& screen, const List<Ptr<AwardItem>>& prizes) const {
  // `category` isn't part of this event.
  ChestStatData event(ChestStatData::ActionType::open, kind, chest, nameOf(currency), static_cast<int64_t>(price),
                      screen);
  event.SetRewards(prizes);
  EventController::ChestAction(event);
}
