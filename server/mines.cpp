#include "server/mines.h"

namespace {
constexpr double winsPerHour = 1.0 / 40, perUpgrade = 0.1, hoursStored = 10, secondsOfHour = 3600;

uint64_t coinsOfWin(int level) { return 100 + 20 * static_cast<uint64_t>(level); }
}  // namespace

void updateMine(GmDatum& mine, const Globalmap& place) {
  auto win = coinsOfWin(place.level);
  double hourly = static_cast<double>(win) * winsPerHour;
  auto speed = [&](int32_t level) { return hourly * (1 + perUpgrade * level) / secondsOfHour; };
  auto store = [&](int32_t level) { return static_cast<uint64_t>(std::round(hourly * hoursStored * (1 + perUpgrade * level))); };
  mine.glo_id = place.id;
  mine.am_sec = speed(mine.mine_upg_lvl);
  mine.am_sec_next = speed(mine.mine_upg_lvl + 1);
  mine.capacity = store(mine.capacity_upg_lvl);
  mine.capacity_next = store(mine.capacity_upg_lvl + 1);
  mine.upgrade_c_mine = 2 * win * static_cast<uint64_t>(mine.mine_upg_lvl + 1);
  mine.upgrade_c_cap = 2 * win * static_cast<uint64_t>(mine.capacity_upg_lvl + 1);
}
