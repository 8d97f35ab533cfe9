#include "server/map/mines.h"

#include "game/map/map_answers.h"
#include "server/common.h"
#include "server/hero/bonuses.h"

namespace {
constexpr double winsPerHour = 1.0 / 20;  // in an hour, a mine earns 1/20 of the coins for a won battle of its level
constexpr double hoursOfCapacity = 10;    // after so many hours, an empty mine is full
constexpr double upgradeShare = 0.25;     // each upgrade adds this share of the first speed or capacity
constexpr double secondsInHour = 3600;

// Adds the coins that the mine has earned from `before` to `now`.
void earnCoins(GmDatum& mine, int64_t before, int64_t now) {
  // If the mine earns half a coin between two calls, every second call must add a coin. So this calculates the
  // whole coins since 1970 for both dates, and adds the difference.
  double coinsPerSecond = mine.am_sec;
  auto coinsSince1970 = [&](int64_t date) { return std::floor(coinsPerSecond * static_cast<double>(date)); };
  auto coins = static_cast<uint64_t>(std::max(coinsSince1970(now) - coinsSince1970(before), 0.0));

  // If the mine holds more coins than its capacity, it keeps them.
  uint64_t filled = std::min(mine.capacity, mine.amount + coins);
  mine.amount = std::max(mine.amount, filled);
}

// Returns the player's mine at this place. Throws a Refusal if he has none there.
GmDatum& ownedMine(MainPack& main, int place) {
  auto mine = main.GetGmDatumById(place);
  if (!mine || mine->capacity == 0) throw Refusal("unknown_place", std::to_string(place));
  return *mine;
}

// Gives the player the coins in the mine, and returns how many there were.
uint64_t takeCoins(GameServer& server, GmDatum& mine) {
  auto coins = std::exchange(mine.amount, 0);
  stock(server.player, ResourceType::coins) += coins;
  if (coins > 0) count(server, Feat::windmill_emptied);
  return coins;
}

// Sets how many coins the mine earns in a second, now and after the next upgrade.
void updateSpeed(GmDatum& mine, double coinsPerHour, double perkPercent) {
  auto speedAt = [&](int32_t level) {
    return coinsPerHour * more(perkPercent) * (1 + upgradeShare * level) / secondsInHour;
  };
  mine.am_sec = speedAt(mine.mine_upg_lvl);
  mine.am_sec_next = speedAt(mine.mine_upg_lvl + 1);
}

// Sets how many coins the mine can hold, now and after the next upgrade.
void updateCapacity(GmDatum& mine, double coinsPerHour, double perkPercent) {
  auto capacityAt = [&](int32_t level) {
    double coins = coinsPerHour * hoursOfCapacity * more(perkPercent) * (1 + upgradeShare * level);
    return static_cast<uint64_t>(std::round(coins));
  };
  mine.capacity = capacityAt(mine.capacity_upg_lvl);
  mine.capacity_next = capacityAt(mine.capacity_upg_lvl + 1);
}

// Calculates what the Home Pier or a windmill earns, what it can hold, and what its upgrades cost. All of this
// depends on the coins that a won battle of its level brings.
void updateMine(GmDatum& mine, const BonusPlayer& perks) {
  using enum BonusesType;
  auto winCoins = coinsOfWin(config<MapSettingData>().GetById(mine.glo_id)->level);
  double coinsPerHour = static_cast<double>(winCoins) * winsPerHour;

  bool isHomePier = mine.glo_id == homePier;
  auto speedPerk = isHomePier ? main_base_coins : base_coins;
  auto capacityPerk = isHomePier ? gm_capacity_mainbase : gm_capacity_base;
  updateSpeed(mine, coinsPerHour, perks.GetBonus(speedPerk));
  updateCapacity(mine, coinsPerHour, perks.GetBonus(capacityPerk));

  uint64_t firstUpgradePrice = winCoins / 2;
  mine.upgrade_c_mine = firstUpgradePrice * static_cast<uint64_t>(mine.mine_upg_lvl + 1);
  mine.upgrade_c_cap = firstUpgradePrice * static_cast<uint64_t>(mine.capacity_upg_lvl + 1);
}

// Lets the ruby mine earn a ruby in each interval, until the player's premium ends.
void workRubyMine(PremiumData& premium, int64_t before, int64_t now) {
  if (now <= before) return;

  int64_t premiumEnd = before + premium.expire;  // `expire` is the number of seconds that were left at `before`
  int64_t until = std::min<int64_t>(now, premiumEnd);

  // The intervals are counted from 1970, so that none is lost between two calls.
  int64_t interval = global().premium_ruby_mine_seconds;
  int64_t intervalsPassed = until / interval - before / interval;
  addToRubyMine(premium, intervalsPassed);
}
}  // namespace

void updateMine(GmDatum& mine, const MainPack& owner) { updateMine(mine, bonusesOf(owner)); }

GmDatum& findOrAddMine(MainPack& main, int place) {
  auto owned = main.GetGmDatumById(place);
  if (owned) return *owned;

  auto& mine = *main.gm_data.emplace_back(make<GmDatum>(GmDatum{.glo_id = place}));
  updateMine(mine, main);
  return mine;
}

void addToRubyMine(PremiumData& premium, int64_t rubies) {
  premium.ruby_amount = std::min<int64_t>(premium.ruby_amount + rubies, global().premium_ruby_mine_capacity);
}

void workMines(MainPack& main, int64_t before, int64_t now) {
  bool isMapOpen = main.profile->level >= global().globalmap_open_level;
  if (isMapOpen) findOrAddMine(main, homePier);  // each player owns this mine

  auto perks = bonusesOf(main);
  for (const auto& mine : main.gm_data) {
    bool isMine = mine->capacity > 0;      // the list also contains the places of beaten bosses, which aren't mines
    if (!isMine) continue;

    updateMine(*mine, perks);
    earnCoins(*mine, before, now);
  }

  if (main.premium) workRubyMine(*main.premium, before, now);  // premium also brings a ruby mine
}

ENDPOINT("/globalmap", GameServer& server, const NoForm&, MapPack& answer) {
  const auto& main = server.player.main;
  answer.gm_data = main.gm_data;
  answer.time_activities_new = main.time_activities_new;
  answer.jewelry_box = *main.JewelryBox;
  answer.jewelry_box.legendary_parts = main.profile->legendary_parts;
}

ENDPOINT("/globalmap/claim_base_coins", GameServer& server, const MapClaimResourcePost& post,
         MapClaimResourcePack& answer) {
  answer.coins_add = takeCoins(server, ownedMine(server.player.main, post.id));
}

ENDPOINT("/globalmap/claim_all_base_coins", GameServer& server, const NoForm&, MapClaimAllPack& answer) {
  if (!hasPremium(server.player)) throw Refusal("no_premium");
  for (const auto& mine : server.player.main.gm_data) answer.coins_add += takeCoins(server, *mine);
}

// Gives the player the rubies in the ruby mine, which works only during premium. The record `premium` stays after
// its end until he has taken all rubies.
ENDPOINT("/globalmap/claim_mine_ruby", GameServer& server, const NoForm&, MapClaimRubyPack& answer) {
  const auto& premium = server.player.main.premium;
  if (!premium) throw Refusal("no_premium");
  answer.ruby_add = static_cast<uint64_t>(std::exchange(premium->ruby_amount, 0));
  stock(server.player, ResourceType::ruby) += answer.ruby_add;
}

// Writes the mine's new values to the answer.
static void writeMine(const GmDatum& mine, MapUpgradePack& answer) {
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

// Takes the price of an upgrade in coins, and raises `level` by one.
static void buyNextLevel(Player& player, int32_t& level, bool hasNextLevel, uint64_t price) {
  if (!hasNextLevel) throw Refusal("max_level");
  pay(player, ResourceType::coins, price);
  ++level;
}

// Upgrades one of the player's mines, which are the Home Pier and the windmills. The player can upgrade the speed
// of each mine, but only the Home Pier's capacity.
ENDPOINT("/globalmap/upgrade_base", GameServer& server, const MapUpgradePost& post, MapUpgradePack& answer) {
  auto& player = server.player;
  auto& mine = ownedMine(player.main, post.id);
  uint64_t speedPrice = mine.upgrade_c_mine, capacityPrice = mine.upgrade_c_cap;
  bool isSpeed = post.what == "mine";
  bool isCapacity = post.what == "capacity" && post.id == homePier;
  if (isSpeed) buyNextLevel(player, mine.mine_upg_lvl, mine.IsAllowMineUpgrade(), speedPrice);
  else if (isCapacity) buyNextLevel(player, mine.capacity_upg_lvl, mine.IsAllowStorageUpgrade(), capacityPrice);
  else throw Refusal("unknown_upgrade", post.what);

  updateMine(mine, player.main);
  answer.coins = player.main.profile->coins;
  writeMine(mine, answer);
}
