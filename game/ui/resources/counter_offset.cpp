#include "game/ui/resources/counter_offset.h"

#include "game/player/main_server_data.h"

void CounterOffset::Set(int64_t amount) { _sums[_type] += amount - std::exchange(_amount, amount); }

uint64_t CounterOffset::SeenOf(ResourceType type) {
  auto found = _sums.find(type);
  auto sum = found == _sums.end() ? 0 : found->second;
  auto stock = MainServerData::Own()->GetResource(type);
  return sum < 0 ? stock - std::min(stock, static_cast<uint64_t>(-sum)) : stock + static_cast<uint64_t>(sum);
}
