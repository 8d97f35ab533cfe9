#include "game/events/calendar/calendar_request.h"

DESCRIBE(CalendarAdventCollectPost);
DESCRIBE(CalendarAdventCollectPack);

// Fills `Awards` from the other fields. Each of these fields is one kind of award.
void CalendarAdventCollectPack::Init() {
  auto addAmount = [this](AwardType type, uint64_t amount) {
    if (amount != 0) Awards.push_back(make<AwardItem>(type, amount));
  };
  addAmount(AwardType::coins, coins_add);
  if (!booster_add.empty()) Awards.push_back(make<AwardItem>(AwardType::booster, booster_add, 1));
  addAmount(AwardType::gadget_tokens, gadgets_tokens_add);
  addAmount(AwardType::ruby, ruby_add);
  addAmount(AwardType::tickets, arena_tickets_add);
  addAmount(AwardType::equipment_tokens, equipment_tokens_add);

  const auto& gadget = gagdet_item;  // the server spells the field like this
  bool hasGadget = gadget && !gadget->keyword.empty();
  if (hasGadget) {
    gadget->InitGadget();
    Awards.push_back(make<AwardItem>(AwardType::gadget, gadget));
  }
}
