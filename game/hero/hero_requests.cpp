/*
 * Prepares the loaded items: null entries are erased from the three lists first, because the loops
 * afterwards dereference each pointer.
 */
#include "game/hero/hero_requests.h"

DESCRIBE(HeroPost);

void HeroServerData::PostReceive(HeroPack& answer) {
  auto& hero = answer.hero_data;
  for (auto* items : {&hero.gadgets, &hero.equipment, &hero.jewelry}) std::erase(*items, nullptr);

  for (const auto& gadget : hero.gadgets) gadget->InitGadget();
  for (const auto& item : hero.equipment) item->InitEquipment();
  for (const auto& jewel : hero.jewelry) jewel->InitJewelry();
}
