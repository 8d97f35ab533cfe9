#include "game/player/passing_time.h"

#include "engine/core/clock.h"
#include "game/core/time_units.h"
#include "game/player/clan.h"
#include "game/player/main_pack.h"

// Returns the remaining seconds of each thing in the player's state that can expire. If it has expired already or
// doesn't exist, the number is 0 or negative.
static List<int32_t> Countdowns(const MainPack& main) {
  const auto& event = *main.current_event;
  const auto& tower = *main.tower_data;
  const auto& clan = *main.clan;
  int32_t premium = main.premium ? main.premium->GetExpTime() : 0;
  int32_t clanBuilding = clan.IsBuilding() ? clan.GetBuildExpTime() : 0;
  // The clan loses its emblem at the time ExpireEmblem.
  int32_t clanEmblem = clan.HasEmblem() ? WholeSeconds(clan.ExpireEmblem - gameClock.wall()) : 0;

  return {
      main.profile->GetExpTime(),  // the day, with its limits for videos and other things
      premium,
      event.GetExpTime(),
      event.GetPassExpTime(),
      main.advent->GetExpTime(),
      main.advent->GetExpDayTime(),
      main.current_battlepass->ExpTime(),
      main.duel->TillStartTime(),
      main.duel->TillEndTime(),
      tower.GetTowerExpTime(),
      tower.GetPachExpTime(),  // the tower path
      clanBuilding,
      clanEmblem,
  };
}

// Returns the seconds until the next thing in the player's state expires, but at most the seconds of one day.
int32_t SecondsToNextEnd(const MainPack& main) {
  int32_t next = secondsOfDay;
  for (int32_t seconds : Countdowns(main)) {
    if (seconds > 0) next = std::min(next, seconds);
  }
  return next;
}

// Starts a new day: the player can watch videos and take free things again.
void ResetDailyCounters(MainPack& main) {
  auto& profile = *main.profile;
  profile.ResetAdsTimer();
  profile.ads_revive_day_cnt = 0;
  profile.ads_upgrade_damage_cnt = 0;
  profile.ads_upgrade_health_cnt = 0;
  profile.airstrike_day_cnt = 0;

  main.arena_ticket_free_cnt = 0;
  main.bd_day_count = 0;  // boosters bought at the day's discount
  main.tower_data->keys_free_cnt = 0;
  main.tower_data->box_ads_day_cnt = 0;
  main.JewelryBox->ads_day_cnt = 0;
  if (main.energy) main.energy->ads_cnt = 0;
  if (main.premium) {
    main.premium->revive_day_cnt = 0;
    main.premium->chest_day_cnt = 0;
  }

  // Yesterday's discount is over. Only the server knows which booster is cheaper today.
  for (const auto& booster : main.boosters) booster->SetDiscount(false);
}
