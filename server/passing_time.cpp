// The changes that come by themselves as time passes: energy comes back, mines earn coins, premium ends, and daily
// counters begin anew.
#include "server/common.h"
#include "server/map/mines.h"

namespace {
// Gives the player the energy that has come back in the `passed` seconds.
void regenerate(EnergyData& energy, int64_t passed, int64_t now) {
  auto limit = static_cast<float>(energy.limit);
  auto secondsPerPoint = static_cast<float>(global().energy_seconds_const());
  auto points = static_cast<float>(passed) / secondsPerPoint;

  // A prize can raise the energy above the limit. The player keeps this energy, but no more comes back until he
  // has used it.
  if (energy.count < limit) energy.count = std::min(limit, energy.count + points);
  energy.stamp = static_cast<uint64_t>(now);  // when the energy was `count`
  energy.now = static_cast<uint64_t>(now);    // the date at which the client gets this record
}
}  // namespace

// Subtracts the passed time from the player's premium. When its time is over, the record stays until the player
// has collected the last rubies that premium has brought.
static void runDownPremium(MainPack& main, int64_t passed) {
  if (!main.premium) return;

  countDown(main.premium->expire, passed);
  bool isOver = main.premium->expire == 0 && main.premium->ruby_amount == 0;
  if (isOver) main.premium = nullptr;
}

AS_TIME_PASSES(GameServer& server, int64_t before, int64_t now) {
  auto& main = server.player.main;
  int64_t passed = now - before;
  regenerate(*main.energy, passed, now);
  workMines(main, before, now);            // before runDownPremium(), because mines earn rubies during premium
  runDownPremium(main, passed);

  main.server_time = now;
  main.profile->now_stamp = now;
  main.profile->ads_exp = secondsLeft(Period::day, now);
}

// Resets the daily counters that "/main" sends.
AT_END_OF(day, GameServer& server, int64_t ended) {
  auto& main = server.player.main;
  auto& profile = *main.profile;
  profile.ads_revive_day_cnt = 0;
  profile.ads_upgrade_damage_cnt = 0;
  profile.ads_upgrade_health_cnt = 0;
  profile.airstrike_day_cnt = 0;

  main.energy->ads_cnt = 0;
  main.bd_day_count = 0;
  main.arena_ticket_free_cnt = 0;
  main.JewelryBox->ads_day_cnt = 0;
  if (main.premium) {
    main.premium->revive_day_cnt = 0;
    main.premium->chest_day_cnt = 0;
  }
}
