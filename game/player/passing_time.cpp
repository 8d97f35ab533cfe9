#include "game/player/passing_time.h"

#include "engine/core/clock.h"
#include "game/core/time_units.h"
#include "game/player/clan.h"
#include "game/player/main_pack.h"

int32_t TillNextEnd(const MainPack& main) {
  const auto& event = *main.current_event;
  const auto& tower = *main.tower_data;
  const auto& clan = *main.clan;
  int32_t next = secondsOfDay;
  for (int32_t left : {main.profile->GetExpTime(), main.premium ? main.premium->GetExpTime() : 0, event.GetExpTime(),
                       event.GetPassExpTime(), main.advent->GetExpTime(), main.advent->GetExpDayTime(),
                       main.current_battlepass->ExpTime(), main.duel->TillStartTime(), main.duel->TillEndTime(),
                       tower.GetTowerExpTime(), tower.GetPachExpTime(), clan.IsBuilding() ? clan.GetBuildExpTime() : 0,
                       clan.HasEmblem() ? WholeSeconds(clan.ExpireEmblem - gameClock.wall()) : 0})
    if (left > 0) next = std::min(next, left);
  return next;
}

void BeginDay(MainPack& main) {
  auto& profile = *main.profile;
  profile.ResetAdsTimer();
  for (auto* count :
       {&profile.ads_revive_day_cnt, &profile.ads_upgrade_damage_cnt, &profile.ads_upgrade_health_cnt,
        &profile.airstrike_day_cnt, &main.arena_ticket_free_cnt, &main.bd_day_count, &main.tower_data->keys_free_cnt,
        &main.tower_data->box_ads_day_cnt, &main.JewelryBox->ads_day_cnt})
    *count = 0;
  if (main.energy) main.energy->ads_cnt = 0;
  if (main.premium) main.premium->revive_day_cnt = main.premium->chest_day_cnt = 0;
  for (const auto& booster : main.boosters)
    booster->SetDiscount(false);      // which one is cheap today only the server knows
}
