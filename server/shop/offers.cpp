// Offers, which are sold for money. The server can't sell them, so they come only after the test order `offers on`:
// - From level 12, offers with a time limit take turns, one at a time.
// - At level 25, offers without a time limit come once, until the player closes them.
// - A spin event has two offers of its own.
// Each answer of "/main" holds all present offers.
#include "game/config/files/map_setting_data.h"
#include "game/config/files/offer_trigger_setting_data.h"
#include "game/core/find.h"
#include "game/shop/offers/offer_answers.h"
#include "server/common.h"
#include "server/hero.h"
#include "server/map/mines.h"

namespace {
constexpr int levelForTimedOffers = 12;   // the first level with offers that have a time limit
constexpr int levelOfLastingOffers = 25;  // the only level at which offers without a time limit come
constexpr uint64_t prizesInOffer = 10;    // an offer has ten times as many coins or tokens as a usual prize

struct Offers {
  RECORD(Offers);
  FIELD(ordered, int) = 0;          // the id of the offer that the test order `offer` has begun
  FIELD(ordered_end, int64_t) = 0;  // the date until which this offer replaces the usual one
  FIELD(come, bool) = false;        // offers come by themselves, after the test order `offers on`
  FIELD(skipped, List<int>);        // the ids of the offers that the player has closed
};
STATE(offers, Offers);

// Reads a number of days, such as "7 days", and returns it in seconds.
int64_t secondsOf(const Text& text) { return StringExtensions::ToInt(text.substr(0, text.find(' '))) * daySeconds; }

// Adds an upgrade of the first gadget that the hero wears to the offer: the same gadget with more damage.
void addGadgetUpgrade(const MainPack& main, int percent, OfferBuffer& buffer) {
  auto worn = FindFirst(main.gadgets, &ItemData::is_wearing, true);
  if (!worn) return;

  auto& upgraded = *buffer.items.emplace_back(make<ItemData>(*worn));
  upgraded.what = nameOf(AwardType::gadget);
  upgraded.damage += upgraded.damage * static_cast<uint64_t>(percent) / 100;
}

// Adds an upgrade of the Home Pier's speed or capacity to the offer. `buffer` gets the value after the upgrade.
void addHomePierLevels(const MainPack& main, const OfferGoods::MapBaseInfo& goods, OfferBuffer& buffer) {
  auto pier = main.GetGmDatumById(homePier);
  if (!pier) return;

  auto upgraded = *pier;
  if (goods.awardType == AwardType::mainbase_mine_upg) {
    upgraded.mine_upg_lvl += goods.Level;
    updateMine(upgraded, main);
    MainbaseMineUpg speed{.level = upgraded.mine_upg_lvl, .am_sec_next = upgraded.am_sec};
    buffer.mainbase_mine_upg = {make<MainbaseMineUpg>(speed)};
  } else {
    upgraded.capacity_upg_lvl += goods.Level;
    updateMine(upgraded, main);
    MainbaseCapacityUpg capacity{.level = upgraded.capacity_upg_lvl, .capacity_next = upgraded.capacity};
    buffer.mainbase_capacity_upg = {make<MainbaseCapacityUpg>(capacity)};
  }
}

// Raises a level that is kept as text, and returns the new level.
uint64_t raiseLevel(Text& level, int levels) {
  auto newLevel = StringExtensions::ToUlong(level) + static_cast<uint64_t>(levels);
  level = std::to_string(newLevel);
  return newLevel;
}

// Adds an upgrade of the hero's damage or health to the offer, with the values after the upgrade. They are
// calculated with a copy of the hero, who hasn't got the upgrade yet.
void addHeroLevels(const Profile& hero, const OfferGoods::UpgradeInfo& goods, OfferBuffer& buffer) {
  auto upgraded = hero;
  bool isDamage = goods.awardType == AwardType::damage_level;
  auto newLevel = raiseLevel(isDamage ? upgraded.damage_level : upgraded.health_level, goods.LevelCount);
  updateHero(upgraded);

  auto& offeredLevels = isDamage ? buffer.damage_level : buffer.health_level;
  offeredLevels.push_back({.health = upgraded.health, .damage = upgraded.damage, .new_level = newLevel});
}

// Adds a resource to the offer, ten times as much as a usual prize has.
void addResource(GameServer& server, AwardType type, int64_t seed, OfferBuffer& buffer) {
  // Lambdas, so that an amount is calculated only for the resources below.
  auto amount = [&] {
    auto usualPrize = rollPreview(server, nameOf(type), seed)[0];  // isn't given to the player
    return prizesInOffer * usualPrize->Value();
  };
  auto tokens = [&] { return OfferToken{.tokens = static_cast<uint32_t>(amount())}; };
  switch (type) {
    case AwardType::coins: buffer.coins.push_back({.coins = amount()}); break;
    case AwardType::gadget_tokens: buffer.gadget_tokens.push_back(tokens()); break;
    case AwardType::gadget_tokens_gold: buffer.gadget_tokens_gold.push_back(tokens()); break;
    case AwardType::equipment_tokens: buffer.equipment_tokens.push_back(tokens()); break;
    case AwardType::equipment_tokens_gold: buffer.equipment_tokens_gold.push_back(tokens()); break;
    default: break;  // the client knows all other goods from its settings
  }
}

// Adds goods of one kind to the offer. The amount or the item depends on the player's data, and random items on
// `seed`.
void addGoods(GameServer& server, const OfferGoods::Info& goods, int64_t seed, OfferBuffer& buffer) {
  using namespace OfferGoods;
  const auto& main = server.player.main;

  if (const auto* gadgetUpgrade = dynamic_cast<const EmpowerInfo*>(&goods)) {
    addGadgetUpgrade(main, gadgetUpgrade->Percent, buffer);
  } else if (const auto* pierLevels = dynamic_cast<const MapBaseInfo*>(&goods)) {
    addHomePierLevels(main, *pierLevels, buffer);
  } else if (const auto* heroLevels = dynamic_cast<const UpgradeInfo*>(&goods)) {
    addHeroLevels(*main.profile, *heroLevels, buffer);
  } else if (const auto* item = dynamic_cast<const ItemInfo*>(&goods)) {
    Text prize = nameOf(goods.awardType) + ":" + nameOf(item->RarityType);  // for example "gadget:rare"
    auto award = rollPreview(server, prize, seed)[0];                       // isn't given to the player
    buffer.items.push_back(award->data);
  } else {
    addResource(server, goods.awardType, seed, buffer);
  }
}

// Returns the goods that depend on the player's data, as JSON. The seed for random items consists of the offer's
// id and end, so that the goods stay the same while the offer lasts.
Text contentsOf(GameServer& server, const OfferInfo& info, int64_t end) {
  OfferBuffer buffer;
  for (const auto& goods : info.GetGoodsData().infos) addGoods(server, *goods, end + info.id, buffer);
  return writeJson(buffer);
}

// Adds an offer to the answer. `end` is the date until which it lasts, or 0 if it has no time limit.
void addOffer(GameServer& server, const OfferInfo& info, int64_t end, MainPack& answer) {
  auto& offer = *answer.offers.emplace_back(make<Offer>());
  offer.off_type = nameOf(OfferType::trigger);
  offer.off_id = info.id;
  offer.exp_time = end;
  offer.time_left = secondsUntil(end, server.now());
  offer.buffer = contentsOf(server, info, end);
}

// Returns the date on which the present round of offers has begun. In a round, all offers come one after the other.
// Offers that are switched off count, too, so that the rounds always begin on the same dates.
int64_t startOfRound(int64_t now) {
  int64_t roundLength = 0;
  for (const auto& info : config<OfferTriggerSettingData>().items) roundLength += secondsOf(info->expire);
  return now - now % roundLength;
}

// Returns the present offer and the date when it ends. Returns null if the last offer of this round has ended.
std::pair<Ptr<OfferInfo>, int64_t> timedOfferAt(int64_t now) {
  int64_t end = startOfRound(now);
  for (const auto& info : config<OfferTriggerSettingData>().items) {
    if (info->IsOff()) continue;
    end += secondsOf(info->expire);
    if (end > now) return {info, end};
  }
  return {};
}

// Adds the two offers of the present spin event.
void addSpinEventOffers(MainPack& answer) {
  const auto& event = *answer.current_event;
  if (event.EventType() != GameEventType::spin || event.State() != EventState::inprogress) return;

  const auto& offers = global().spin_event_offers_hunt;    // for all spin events, in spite of its name
  auto itemOf = [](const auto& info) {
    return make<EventOffersItem>(EventOffersItem{.key = info.key, .goods = info.goods});
  };
  answer.event_offers.offer_1 = itemOf(*offers[0]);
  answer.event_offers.offer_2 = itemOf(*offers[1]);
}
}  // namespace

// Adds the present offer with a time limit. If a test has ordered an offer, that one replaces the usual offer.
static void addTimedOffer(GameServer& server, int level, MainPack& answer) {
  const auto& settings = config<OfferTriggerSettingData>();
  const auto& state = server.player.state<Offers>();
  bool isOrderedOfferOn = state.ordered_end > server.now();
  if (isOrderedOfferOn) {
    addOffer(server, *settings.GetById(state.ordered), state.ordered_end, answer);
  } else {
    auto [info, end] = timedOfferAt(server.now());
    if (info && level >= levelForTimedOffers) addOffer(server, *info, end, answer);
  }
}

// Adds the offers without a time limit, except for those that the player has closed. Such offers are sent only
// while the player has the level `levelOfLastingOffers`.
static void addLastingOffers(GameServer& server, int level, MainPack& answer) {
  const auto& settings = config<OfferTriggerSettingData>();
  const auto& state = server.player.state<Offers>();
  for (const auto& info : settings.items) {
    bool hasTimeLimit = secondsOf(info->expire) != 0;
    bool isDue = level == levelOfLastingOffers || state.ordered == info->id;
    if (!hasTimeLimit && isDue && !state.skipped.has(info->id)) addOffer(server, *info, /*end=*/0, answer);
  }
}

FOR_MAIN(GameServer& server, MainPack& answer) {
  bool isOn = server.player.state<Offers>().come;
  int level = isOn ? server.player.level() : 0;  // at level 0, no offer comes by itself
  addTimedOffer(server, level, answer);
  addLastingOffers(server, level, answer);
  if (level >= global().spin_open_level) addSpinEventOffers(answer);
}

ENDPOINT("/main/offer_skip", GameServer& server, const SkipOfferPost& post, ReceiveData& answer) {
  if (!config<OfferTriggerSettingData>().GetById(post.off_id)) throw Refusal("unknown_offer");
  auto& skipped = server.player.state<Offers>().skipped;
  if (!skipped.has(post.off_id)) skipped.push_back(post.off_id);
}

// For testers: offers that the player has closed can come again.
ENDPOINT("/main/o_trigger", GameServer& server, const NoForm&, ReceiveData& answer) {
  server.player.state<Offers>().skipped.clear();
}

// The test order `offer ID` begins the offer with this id now.
ORDER("offer", GameServer& server, OrderWords& words) {
  auto info = config<OfferTriggerSettingData>().GetById(static_cast<int>(words.number()));
  if (!info) throw Refusal("unknown_offer");
  auto& state = server.player.state<Offers>();
  state.ordered = info->id;
  state.ordered_end = server.now() + secondsOf(info->expire);  // isn't used for an offer without a time limit
  std::erase(state.skipped, info->id);
}

// The test orders `offers on` and `offers off` decide whether offers come by themselves.
ORDER("offers", GameServer& server, OrderWords& words) { server.player.state<Offers>().come = words.next() == "on"; }

// The test order `until offer_over` lets time pass until the present offer ends.
MOMENT("offer_over", GameServer& server, OrderWords&) {
  return std::max(server.player.state<Offers>().ordered_end, timedOfferAt(server.now()).second);
}
