// What goes on while nobody plays: energy comes back, premium blows over.
#include "server/common.h"
#include "server/map/mines.h"

namespace {
// True when it has just run out.
template <class Seconds>
bool runDown(Seconds& left, int64_t passed) {
  bool wasRunning = left > 0;
  left = secondsUntil(left, passed);
  return wasRunning && left == 0;
}

void regenerate(EnergyData& energy, int64_t passed, int64_t now) {
  auto limit = static_cast<float>(energy.limit);
  auto points = static_cast<float>(passed) / static_cast<float>(global().energy_seconds_const());
  if (energy.count < limit) energy.count = std::min(limit, energy.count + points);
  energy.stamp = energy.now = static_cast<uint64_t>(now);
}
}  // namespace

AS_TIME_PASSES {
  auto& main = server.player.main;
  auto passed = now - before;
  regenerate(*main.energy, passed, now);
  workMines(main, before, now);
  if (main.premium) runDown(main.premium->expire, passed);
  if (main.premium && main.premium->expire == 0 && main.premium->ruby_amount == 0) main.premium = nullptr;
  main.profile->now_stamp = main.server_time = now;
  main.profile->ads_exp = secondsLeft(Period::day, now);
}

// The counters of a day that "/main" tells.
AT_END_OF(day) {
  auto& main = server.player.main;
  auto& profile = *main.profile;
  profile.ads_revive_day_cnt = profile.ads_upgrade_damage_cnt = profile.ads_upgrade_health_cnt =
      profile.airstrike_day_cnt = 0;
  main.energy->ads_cnt = main.bd_day_count = main.arena_ticket_free_cnt = 0;
  main.JewelryBox->ads_day_cnt = 0;
  if (main.premium) main.premium->revive_day_cnt = main.premium->chest_day_cnt = 0;
}
