#include "game/ui/resources/counter_offset.h"

#include "game/player/main_server_data.h"

// Replaces the offset of this object, and corrects the sum of all offsets by the difference.
void CounterOffset::Set(int64_t amount) {
  _sums[_type] += amount - _amount;
  _amount = amount;
}

uint64_t CounterOffset::ShownAmount(ResourceType type) {
  uint64_t owned = MainServerData::Own()->GetResource(type);

  auto found = _sums.find(type);
  int64_t offset = found == _sums.end() ? 0 : found->second;
  if (offset >= 0) return owned + static_cast<uint64_t>(offset);

  auto hidden = static_cast<uint64_t>(-offset);
  return owned - std::min(owned, hidden);
}
