#include "game/ui/resources/counter_offset.h"

#include "game/player/main_server_data.h"

// Sets the amount that this object adds to the counter of its resource. `_sums` contains the sum for all such
// objects, so the new amount replaces the old one there.
void CounterOffset::Set(int64_t amount) {
  _sums[_type] += amount - _amount;
  _amount = amount;
}

// Returns the amount that the counter of a resource shows. Example: the player has won 50 coins, which are still
// flying to the counter. The offset is -50 then, so that the counter doesn't include them yet.
uint64_t CounterOffset::ShownAmount(ResourceType type) {
  uint64_t owned = MainServerData::Own()->GetResource(type);

  auto found = _sums.find(type);  // the sum of all offsets for this resource
  int64_t offset = found == _sums.end() ? 0 : found->second;
  if (offset >= 0) return owned + static_cast<uint64_t>(offset);

  auto hidden = static_cast<uint64_t>(-offset);
  return owned - std::min(owned, hidden);
}
