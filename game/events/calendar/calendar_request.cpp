#include "game/events/calendar/calendar_request.h"

DESCRIBE(CalendarAdventCollectPost);
DESCRIBE(CalendarAdventCollectPack);

void CalendarAdventCollectPack::Init() {
  auto add = [this](AwardType type, uint64_t amount) {
    if (amount != 0) Awards.push_back(make<AwardItem>(type, amount));
  };
  add(AwardType::coins, coins_add);
  if (!booster_add.empty()) Awards.push_back(make<AwardItem>(AwardType::booster, booster_add, 1));
  add(AwardType::gadget_tokens, gadgets_tokens_add);
  add(AwardType::ruby, ruby_add);
  add(AwardType::tickets, arena_tickets_add);
  add(AwardType::equipment_tokens, equipment_tokens_add);
  if (!gagdet_item || gagdet_item->keyword.empty()) return;
  gagdet_item->InitGadget();
  Awards.push_back(make<AwardItem>(AwardType::gadget, gagdet_item));
}
