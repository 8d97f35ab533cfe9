#include "game/shell/menu/menu_level_progress.h"

DESCRIBE_COMPONENT(MenuLevelProgress);

namespace {
constexpr int maxSlots = 100;  // so that a wrong number from the server can't fill the memory
}

// Creates a row of `count` slots, one for each stage of the location. The last stage is the boss.
void MenuLevelProgress::Init(int count) {
  int slotCount = std::clamp(count, 1, maxSlots);
  slotsContainer->destroyChildren();
  _slots.clear();

  for (int number = 1; number <= slotCount; ++number) {
    bool isBoss = number == slotCount;
    const auto& prefab = isBoss ? slotBossPrefab : slotPrefab;
    auto slot = prefab.instantiate(slotsContainer);
    if (!slot) return;

    bool isFirst = _slots.empty();
    slot->hasLine(!isFirst);  // shows or hides the line to the slot before this one
    slot->Number(number);
    _slots.push_back(slot);
  }
}

void MenuLevelProgress::SetProgress(int current) {
  using State = MatchLevelProgressSlot::SlotSate;
  for (int i = 0; i < static_cast<int>(_slots.size()); ++i) {
    State state = State::normal;
    if (i < current) state = State::done;
    if (i == current) state = State::present;
    _slots[i]->SlotState(state);
  }
}
