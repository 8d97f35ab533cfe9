#include "game/player/spent.h"

#include "game/core/analytics/event_controller.h"

// Returns how much of a resource the player has spent. `total` is what is left, or negative if that is unknown.
uint64_t Spent(ResourceType type, int64_t total) {
  if (total < 0) return 0;

  uint64_t before = MainServerData::Own()->GetResource(type);
  return before - std::min<uint64_t>(before, total);
}

void ReportBattleCurrency(ResourceType type, uint64_t count, BattleCurrencyReason reason, const Text& screen,
                          uint64_t price, ResourceType currency) {
  BattleCurrencyStatData record(type, reason, static_cast<int64_t>(count), screen);
  record.SetSpend(currency, price);
  EventController::BattleCurrencyAction(record);
}
