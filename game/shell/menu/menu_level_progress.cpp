#include "game/shell/menu/menu_level_progress.h"

DESCRIBE_COMPONENT(MenuLevelProgress);

namespace {
constexpr int mostSlots = 100;           // whatever number a server sends
}

void MenuLevelProgress::Init(int count) {
  count = std::min(count, mostSlots);
  slotsContainer->destroyChildren();
  _slots.clear();
  do {
    auto slot = (static_cast<int>(_slots.size()) < count - 1 ? slotPrefab : slotBossPrefab).instantiate(slotsContainer);
    if (!slot) return;
    slot->hasLine(!_slots.empty());
    _slots.push_back(slot);
    slot->Number(static_cast<int>(_slots.size()));
  } while (static_cast<int>(_slots.size()) < count);
}

void MenuLevelProgress::SetProgress(int current) {
  using State = MatchLevelProgressSlot::SlotSate;
  for (int i = 0; i < static_cast<int>(_slots.size()); ++i)
    _slots[i]->SlotState(i == current ? State::present : i < current ? State::done : State::normal);
}
