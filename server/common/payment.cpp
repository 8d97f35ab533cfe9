#include "game/core/find.h"
#include "game/player/clan.h"
#include "server/common.h"

STATE(spending, RubySpending);

namespace {
// How often something with a daily limit was used today.
struct Use {
  RECORD(Use);
  FIELD(what, Text);
  FIELD(count, int) = 0;
};
DESCRIBE(Use);

// The player's resources that "/main" doesn't send, and the list `today` with everything that he has used today
// and that has a daily limit.
struct OwnedResources {
  RECORD(OwnedResources);
  FIELD(valor_marks, uint64_t) = 0;
  FIELD(rating_booster, uint64_t) = 0;
  FIELD(hunt_trophy, uint64_t) = 0;
  FIELD(today, List<Ptr<Use>>);
};
STATE(purse, OwnedResources);

// Counts the rubies that the player spends. For each `shop_ruby_spent_limit` rubies, he earns stars.
void countRubies(RubySpending& spending, uint64_t price) {
  auto limit = global().shop_ruby_spent_limit;
  auto starsPerLimit = static_cast<uint64_t>(global().shop_ruby_spent_stars);

  spending.spent += price;
  spending.stars += spending.spent / limit * starsPerLimit;
  spending.spent %= limit;
}

// Throws a Refusal if the player doesn't have enough of a resource.
template <class Amount>
void needAmount(Amount owned, uint64_t price, ResourceType type) {
  if (owned < static_cast<Amount>(price)) throw Refusal("no_" + nameOf(type));
}

// Returns whether the player gets this booster at a discount. Each day, another kind has a discount, but only for
// the first few that the player buys.
bool hasDiscount(const MainPack& main, const BoostersConfig& booster) {
  if (!global().boosters_discount_state) return false;

  bool isBoosterOfTheDay = main.booster_discount_keyword == booster.keyword;
  bool hasDiscountsLeft = main.bd_day_count < global().boosters_discount_day_limit;
  return isBoosterOfTheDay && hasDiscountsLeft;
}
}  // namespace

uint64_t& stock(Player& player, ResourceType type) {
  switch (type) {
    case ResourceType::valor_marks: return player.state<OwnedResources>().valor_marks;
    case ResourceType::rating_booster: return player.state<OwnedResources>().rating_booster;
    case ResourceType::hunt_trophy: return player.state<OwnedResources>().hunt_trophy;
    case ResourceType::clan_tokens: return player.main.clan->clan_tokens;
    case ResourceType::prestige_marks: return player.main.clan->prestige_marks;
    default:
      if (auto* field = player.main.ResourceField(type)) return *field;
      throw Refusal("unknown_resource", nameOf(type));
  }
}

int32_t& boosterStock(Player& player, BoosterType type) {
  auto& boosters = player.main.boosters;
  auto booster = FindFirst(boosters, &Booster::keyword, nameOf(type));
  if (!booster) {
    booster = make<Booster>(nameOf(type), 0);
    boosters.push_back(booster);
  }
  return booster->count;
}

void needLevel(const Player& player, int level) {
  if (player.level() < level) throw Refusal("low_level");
}

void pay(Player& player, ResourceType type, uint64_t price) {
  auto& main = player.main;
  if (type == ResourceType::energy) {
    needAmount(main.energy->count, price, type);
    main.energy->count -= static_cast<float>(price);
  } else if (type == ResourceType::talents) {
    needAmount(main.profile->TalentsFree(), price, type);
    main.profile->tal_used_pts += price;   // lowers the result of TalentsFree()
  } else {
    needAmount(stock(player, type), price, type);
    stock(player, type) -= price;
  }

  if (type == ResourceType::ruby) countRubies(player.state<RubySpending>(), price);
}

uint64_t discounted(uint64_t price, int percentToPay) {
  return static_cast<uint64_t>(std::nearbyint(static_cast<double>(price) * percentToPay / 100));
}

// Takes the price of a booster. Returns whether the booster had a discount.
bool payBooster(Player& player, const BoostersConfig& booster) {
  needLevel(player, booster.open_level);
  bool isPaidByVideo = booster.BuyType() == ResourceType::ads;
  if (isPaidByVideo) return false;

  bool isDiscounted = hasDiscount(player.main, booster);
  uint64_t fullPrice = booster.Price();
  uint64_t price = isDiscounted ? discounted(fullPrice, global().boosters_discount_value) : fullPrice;
  pay(player, booster.BuyType(), price);
  if (isDiscounted) ++player.main.bd_day_count;  // how many boosters he has bought at a discount today
  return isDiscounted;
}

int useToday(Player& player, const Text& what, int limit) {
  auto& today = player.state<OwnedResources>().today;
  auto use = FindFirst(today, &Use::what, what);
  if (!use) {
    use = make<Use>(Use{.what = what});
    today.push_back(use);
  }
  if (use->count >= limit) throw Refusal("day_limit", what);

  ++use->count;
  return use->count;
}

int usedToday(const Player& player, const Text& what) {
  auto use = FindFirst(player.state<OwnedResources>().today, &Use::what, what);
  return use ? use->count : 0;
}

bool hasPremium(const Player& player) { return player.main.premium && player.main.premium->expire > 0; }

AT_END_OF(day, GameServer& server, int64_t ended) { server.player.state<OwnedResources>().today.clear(); }
