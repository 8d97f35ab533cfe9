/*
 * Derives a mine's speed, store and upgrade prices from its place's level and its own two upgrade
 * levels, and creates the mine's record when it is first asked for.
 */
#include "server/mines.h"

#include "server/config.h"
#include "server/harbour/prizes.h"

namespace {
constexpr double winsPerHour = 1.0 / 40, perUpgrade = 0.1, hoursStored = 10, secondsOfHour = 3600;
}  // namespace

void updateMine(GmDatum& mine, const Globalmap& place) {
  auto win = coinsOfWin(place.level);
  double hourly = static_cast<double>(win) * winsPerHour;
  auto speed = [&](int32_t level) { return hourly * (1 + perUpgrade * level) / secondsOfHour; };
  // While both upgrade levels are equal, about ten hours fill the store. If a win brings 100
  // coins, level 0 holds 25.
  auto store = [&](int32_t level) { return static_cast<uint64_t>(std::round(hourly * hoursStored * (1 + perUpgrade * level))); };
  mine.glo_id = place.id;
  mine.am_sec = speed(mine.mine_upg_lvl);
  mine.am_sec_next = speed(mine.mine_upg_lvl + 1);
  mine.capacity = store(mine.capacity_upg_lvl);
  mine.capacity_next = store(mine.capacity_upg_lvl + 1);
  // The price grows linearly: with a win of 100, the first upgrade costs 200, the second 400.
  mine.upgrade_c_mine = 2 * win * static_cast<uint64_t>(mine.mine_upg_lvl + 1);
  mine.upgrade_c_cap = 2 * win * static_cast<uint64_t>(mine.capacity_upg_lvl + 1);
}

GmDatum& mineAt(MainPack& main, int place) {
  if (auto held = main.GetGmDatumById(place)) return *held;
  auto& mine = *main.gm_data.emplace_back(make<GmDatum>());
  // `place` must be an id from the map settings, because the result is used without a check.
  updateMine(mine, *config<MapSettingData>().GetById(place));
  return mine;
}
