#include "server/map/mines.h"

#include "game/map/map_answers.h"
#include "server/common.h"
#include "server/hero/bonuses.h"

namespace {
constexpr double winsPerHour = 1.0 / 20, perUpgrade = 0.25, hoursStored = 10, secondsOfHour = 3600;

// Counted from the beginning of time, so that no fraction of a coin gets lost between two moments.
void grind(GmDatum& mine, int64_t before, int64_t now) {
  auto ground = [&](int64_t moment) { return std::floor(mine.am_sec * static_cast<double>(moment)); };
  auto coins = static_cast<uint64_t>(std::max(ground(now) - ground(before), 0.0));
  mine.amount = std::max(mine.amount, std::min(mine.capacity, mine.amount + coins));
}

GmDatum& heldMine(MainPack& main, int place) {
  auto mine = main.GetGmDatumById(place);
  if (!mine || mine->capacity == 0) throw Refusal("unknown_place", std::to_string(place));
  return *mine;
}

uint64_t empty(GameServer& server, GmDatum& mine) {
  auto coins = std::exchange(mine.amount, 0);
  stock(server.player, ResourceType::coins) += coins;
  if (coins > 0) count(server, Feat::windmill_emptied);
  return coins;
}

void reckon(GmDatum& mine, const BonusPlayer& perks) {
  using enum BonusesType;
  bool isPier = mine.glo_id == homePier;
  double faster = more(perks.GetBonus(isPier ? main_base_coins : base_coins));
  double larger = more(perks.GetBonus(isPier ? gm_capacity_mainbase : gm_capacity_base));
  auto win = coinsOfWin(config<MapSettingData>().GetById(mine.glo_id)->level);
  double hourly = static_cast<double>(win) * winsPerHour;
  auto speed = [&](int32_t level) { return hourly * faster * (1 + perUpgrade * level) / secondsOfHour; };
  auto store = [&](int32_t level) {
    return static_cast<uint64_t>(std::round(hourly * hoursStored * larger * (1 + perUpgrade * level)));
  };
  mine.am_sec = speed(mine.mine_upg_lvl);
  mine.am_sec_next = speed(mine.mine_upg_lvl + 1);
  mine.capacity = store(mine.capacity_upg_lvl);
  mine.capacity_next = store(mine.capacity_upg_lvl + 1);
  mine.upgrade_c_mine = win / 2 * static_cast<uint64_t>(mine.mine_upg_lvl + 1);
  mine.upgrade_c_cap = win / 2 * static_cast<uint64_t>(mine.capacity_upg_lvl + 1);
}
}  // namespace

void updateMine(GmDatum& mine, const MainPack& owner) { reckon(mine, bonusesOf(owner)); }

GmDatum& findOrAddMine(MainPack& main, int place) {
  if (auto held = main.GetGmDatumById(place)) return *held;
  auto& mine = *main.gm_data.emplace_back(make<GmDatum>(GmDatum{.glo_id = place}));
  updateMine(mine, main);
  return mine;
}

void addToRubyMine(PremiumData& premium, int64_t rubies) {
  premium.ruby_amount = std::min<int64_t>(premium.ruby_amount + rubies, global().premium_ruby_mine_capacity);
}

void workMines(MainPack& main, int64_t before, int64_t now) {
  if (main.profile->level >= global().globalmap_open_level) findOrAddMine(main, homePier);
  auto perks = bonusesOf(main);
  for (const auto& mine : main.gm_data) {
    if (mine->capacity > 0) reckon(*mine, perks);
    grind(*mine, before, now);
  }
  if (!main.premium || now <= before) return;
  int64_t each = global().premium_ruby_mine_seconds, until = std::min<int64_t>(now, before + main.premium->expire);
  addToRubyMine(*main.premium, until / each - before / each);
}

ENDPOINT("/globalmap", NoForm, MapPack) {
  const auto& main = server.player.main;
  answer.gm_data = main.gm_data;
  answer.time_activities_new = main.time_activities_new;
  answer.jewelry_box = *main.JewelryBox;
  answer.jewelry_box.legendary_parts = main.profile->legendary_parts;
}

ENDPOINT("/globalmap/claim_base_coins", MapClaimResourcePost, MapClaimResourcePack) {
  answer.coins_add = empty(server, heldMine(server.player.main, post.id));
}

ENDPOINT("/globalmap/claim_all_base_coins", NoForm, MapClaimAllPack) {
  if (!hasPremium(server.player)) throw Refusal("no_premium");
  for (const auto& mine : server.player.main.gm_data) answer.coins_add += empty(server, *mine);
}

// What has gathered stays there when premium is over.
ENDPOINT("/globalmap/claim_mine_ruby", NoForm, MapClaimRubyPack) {
  const auto& premium = server.player.main.premium;
  if (!premium) throw Refusal("no_premium");
  answer.ruby_add = static_cast<uint64_t>(std::exchange(premium->ruby_amount, 0));
  stock(server.player, ResourceType::ruby) += answer.ruby_add;
}

// Only Home Pier's store can grow.
ENDPOINT("/globalmap/upgrade_base", MapUpgradePost, MapUpgradePack) {
  auto& mine = heldMine(server.player.main, post.id);
  bool isSpeed = post.what == "mine";
  if (!isSpeed && (post.what != "capacity" || post.id != homePier)) throw Refusal("unknown_upgrade", post.what);
  if (isSpeed ? !mine.IsAllowMineUpgrade() : !mine.IsAllowStorageUpgrade()) throw Refusal("max_level");
  pay(server.player, ResourceType::coins, isSpeed ? mine.upgrade_c_mine : mine.upgrade_c_cap);
  ++(isSpeed ? mine.mine_upg_lvl : mine.capacity_upg_lvl);
  updateMine(mine, server.player.main);
  answer.coins = server.player.main.profile->coins;
  answer.mine_upg_lvl = mine.mine_upg_lvl;
  answer.capacity_upg_lvl = mine.capacity_upg_lvl;
  answer.amount = mine.amount;
  answer.capacity = mine.capacity;
  answer.am_sec = mine.am_sec;
  answer.upgrade_c_mine = mine.upgrade_c_mine;
  answer.upgrade_c_cap = mine.upgrade_c_cap;
  answer.capacity_next = mine.capacity_next;
  answer.am_sec_next = mine.am_sec_next;
}
