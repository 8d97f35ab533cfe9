#include "game/map/map_merges.h"

#include "engine/core/clock.h"
#include "game/config/app_settings.h"
#include "game/config/files/map_setting_data.h"
#include "game/core/analytics/event_controller.h"
#include "game/player/main_pack.h"
#include "game/services/notifications/notification_controller.h"

using enum CategoryType;
using R = ReasonType;
using Res = ResourceType;

namespace {
// Returns the name of a place for analytics: "main_baza" for the main base, and for example "baza_3" for a base
// that opens at level 3.
Text ItemName(const Globalmap& place) {
  auto name = nameOf(place.MapType());
  if (place.MapType() == MapType::main_baza) return name;
  return name + "_" + std::to_string(place.level);
}

void ReportMap(const Text& action, int32_t id, const Text& upgradeType, int32_t level, const Text& value) {
  auto place = AppSettings::Map()->GetById(id);
  if (place) EventController::MapAction.report(action, ItemName(*place), upgradeType, level, value);
}

// Updates the mine from the server's answer, except for its two upgrade levels. Each caller sets the level that the
// player has just raised.
void SetAllButLevels(GmDatum& mine, const MapUpgradePack& answer) {
  mine.amount = answer.amount;
  mine.capacity = answer.capacity;
  mine.am_sec = answer.am_sec;
  mine.upgrade_c_mine = answer.upgrade_c_mine;
  mine.upgrade_c_cap = answer.upgrade_c_cap;
  mine.am_sec_next = answer.am_sec_next;
  mine.capacity_next = answer.capacity_next;
  mine.Init();
}

// Removes all coins from the mine.
void Empty(GmDatum& mine) {
  mine.amount = 0;
  mine.Init();  // new coins are counted from now on
}

// Returns an amount of coins for analytics, for example "coins:500".
Text CoinsText(uint64_t coins) { return "coins:" + std::to_string(coins); }

// Returns the price of an upgrade for analytics, for example "coins:-500". `coinsLeft` is the number of coins that
// the player has after the upgrade. Call this while `main` still contains the number before the upgrade.
Text CoinsChangeText(const MainPack& main, uint64_t coinsLeft) {
  auto change = static_cast<int64_t>(coinsLeft) - static_cast<int64_t>(main.profile->coins);
  return "coins:" + std::to_string(change);
}
}  // namespace

void SetMapData(MainPack& main, const MapPack& answer) {
  main.gm_data = answer.gm_data;
  main.time_activities_new = answer.time_activities_new;
  main.profile->legendary_parts = answer.jewelry_box.legendary_parts;
  NotificationController::Instance().SetMainData(main);
}

void SetFromClaim(MainPack& main, const MapClaimResourcePack& answer, int32_t id) {
  main.AddResource(Res::coins, answer.coins_add, collect, R::base_map);

  auto mine = main.GetGmDatumById(id);
  if (mine) Empty(*mine);

  int32_t level = mine ? mine->mine_upg_lvl : 0;
  ReportMap("claim", id, "", level, CoinsText(answer.coins_add));
}

void SetFromRubyCollect(MainPack& main, const MapClaimRubyPack& answer) {
  main.AddResource(Res::ruby, answer.ruby_add, collect, R::mine_map);
  if (main.premium) main.premium->ruby_amount = 0;

  auto value = "ruby:" + std::to_string(answer.ruby_add);
  EventController::MapAction.report("claim", nameOf(MapType::ruby_mine), "", 1, value);
}

// Adds the coins of all mines to the player's coins, because he has claimed them at once.
void SetFromMapAllCollect(MainPack& main, const MapClaimAllPack& answer) {
  main.AddResource(Res::coins, answer.coins_add, collect, R::premium_collect_map);
  if (answer.coins_add == 0) return;

  // Analytics gets a report for each mine, but the answer only contains the sum of all coins. So report how many
  // coins the mine had when its record arrived.
  for (const auto& mine : main.gm_data) {
    uint64_t coinsAtLoading = mine->amount;
    if (coinsAtLoading > 0) ReportMap("claim_all", mine->glo_id, "", mine->mine_upg_lvl, CoinsText(coinsAtLoading));
    Empty(*mine);
  }
}

void SetFromUpgradeMine(MainPack& main, int32_t id, const MapUpgradePack& answer) {
  auto mine = main.GetGmDatumById(id);
  if (mine) {
    mine->mine_upg_lvl = answer.mine_upg_lvl;
    SetAllButLevels(*mine, answer);
  }

  ReportMap("upgrade", id, "mining", answer.mine_upg_lvl, CoinsChangeText(main, answer.coins));
  main.SetResource(Res::coins, answer.coins, upgrade, R::map_mining);
}

void SetFromUpgradeStorage(MainPack& main, int32_t id, const MapUpgradePack& answer) {
  auto mine = main.GetGmDatumById(id);
  if (mine) {
    mine->capacity_upg_lvl = answer.capacity_upg_lvl;
    SetAllButLevels(*mine, answer);
  }

  ReportMap("upgrade", id, "capacity", answer.capacity_upg_lvl, CoinsChangeText(main, answer.coins));
  main.SetResource(Res::coins, answer.coins, upgrade, R::map_storage);
}
