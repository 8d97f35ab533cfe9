#include "game/ui/resources/resource_counter.h"

#include "game/config/assets/game_setting.h"
#include "game/player/main_server_data.h"
#include "game/ui/resources/counter_offset.h"

DESCRIBE_COMPONENT(ResourceCounter);

namespace {
// Returns amount - part, or 0 if `part` is larger.
uint64_t Subtract(uint64_t amount, uint64_t part) { return amount - std::min(amount, part); }
}  // namespace

// Returns the amount that the counter has to show. The player's state already includes the icons that still fly to
// the counter, so their amount is subtracted.
uint64_t ResourceCounter::Amount() const {
  uint64_t owned = CounterOffset::ShownAmount(_type);  // without amounts that a CounterOffset hides
  return Subtract(owned, _flyingAmount);
}

void ResourceCounter::Refresh(bool isShown) {
  bool wasShown = object().isActiveSelf();
  Show(isShown);
  if (!isShown) return;

  const auto& energy = MainServerData::Own()->energy;
  if (_type == ResourceType::energy && energy) SetMaximum(energy->Limit());

  // A counter that has just appeared shows its amount at once. Only a visible one counts up or down.
  if (wasShown) CountTo(Amount());
  else Set(Amount());
}

// Shows a small change at once. For a large change, lets the number count to the new amount.
void ResourceCounter::CountTo(uint64_t amount) {
  if (amount == _countResource) return;

  uint64_t difference = amount > _countResource ? amount - _countResource : _countResource - amount;
  if (difference < leastToCount) Set(amount);
  else Change(amount, GameSetting::PlayerResources().bar.ProcessAddingTime);
}

void ResourceCounter::FlyStart(uint64_t qty) {
  _flyingAmount += qty;
  Set(Amount());
}

void ResourceCounter::FlyAdd(uint64_t qty) {
  _flyingAmount = Subtract(_flyingAmount, qty);
  Arrive();
}

void ResourceCounter::Arrive() {
  Set(Amount());
  PlayTick();
}

void ResourceCounter::deactivated() {
  ChargeResourcePad::deactivated();
  _flyingAmount = 0;
}
