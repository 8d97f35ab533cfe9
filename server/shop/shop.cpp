// The shop: coins, tokens and boosters, chests, the jeweller's box, energy, tickets, and stars for the rubies spent.
#include "game/awards/chest_preview.h"
#include "game/config/files/chests_setting_data.h"
#include "game/config/files/gloves_setting_data.h"
#include "game/core/find.h"
#include "game/hero/trophies.h"
#include "game/shop/shop_answers.h"
#include "server/common.h"
#include "server/map/activities.h"
#include "server/progress/achievements.h"

using StringExtensions::ToStrings;

namespace {
// content/static/shop.json. An offer's `amount` says how many prizes of its kind it holds; these grow with the level.
struct ShopTables {
  RECORD(ShopTables);
  FIELD(coins, List<Ptr<ShopCoinsOffer>>);
  FIELD(tokens, List<Ptr<ShopTokensOffer>>);
  FIELD(gloves_open_limits, Text);
  Text FileName() const { return "shop"; }
};
DESCRIBE(ShopTables);

struct ShopState {
  RECORD(ShopState);
  FIELD(videos, int) = 0;                  // towards the video chest
  FIELD(special, List<Ptr<ShopSpecialChest>>);     // their `gloves_done`
};
STATE(shop, ShopState);

const Text jewelBox = "jewelry_box", gadgetVideos = "gadget_tokens", equipmentVideos = "equipment_tokens";

template <class Offer>
Ptr<Offer> findOffer(const List<Ptr<Offer>>& offers, const Text& key) {
  auto offer = FindFirst(offers, &Offer::key, key);
  if (!offer) throw Refusal("unknown_key", key);
  return offer;
}

// As it is sold to this player.
template <class Offer>
Ptr<Offer> atLevel(GameServer& server, const Offer& offer, const Text& goods) {
  auto sold = make<Offer>(offer);
  sold->amount *= rollPreview(server, goods, 0)[0]->Value();
  return sold;
}

AdsTokensDayCount tokenVideos(const Player& player) {
  return {.gadget_tokens_ads = usedToday(player, gadgetVideos),
          .equipment_tokens_ads = usedToday(player, equipmentVideos)};
}

void countIfFeat(GameServer& server, const Text& name) {
  if (auto feat = enumOf<Feat>(name); nameOf(feat) == name) count(server, feat);
}

List<Text> linesOf(ChestType chest) {
  auto info = config<ChestsSettingData>().GetByType(chest);
  return info ? ToStrings(info->chest_preview, ';') : List<Text>();
}

// The deep-sea chest holds another of its gadgets each day.
Text gadgetOfTheDay(const GameServer& server) {
  auto lines = linesOf(ChestType::alien);
  return lines[static_cast<size_t>(numberOf(Period::day, server.now())) % lines.size()];
}

uint64_t& glovesDone(Player& player, const Text& chest) {
  auto& special = player.state<ShopState>().special;
  auto kept = FindFirst(special, &ShopSpecialChest::chest_key, chest);
  if (!kept) special.push_back(kept = make<ShopSpecialChest>(ShopSpecialChest{.chest_key = chest}));
  return kept->gloves_done;
}

int starsOf(const Player& player, const GlovesInfo& gloves) {
  auto owned = FindFirst(player.main.gloves, &GlovesData::id, gloves.id);
  return owned ? owned->lvl : 0;
}

Ptr<ShopSpecialChest> specialChest(GameServer& server, const ShopChest& chest) {
  auto shown = make<ShopSpecialChest>(ShopSpecialChest{.chest_key = chest.keyword});
  if (auto gloves = config<GlovesSettingData>().GetByKeyword(chest.keyword);
      gloves && starsOf(server.player, *gloves) < mostStars) {
    shown->gloves_done = glovesDone(server.player, chest.keyword);
    shown->gloves_open_limits = config<ShopTables>().gloves_open_limits;
  }
  for (const auto& line :
       chest.ChestType() == ChestType::alien ? List<Text>{gadgetOfTheDay(server)} : linesOf(chest.ChestType()))
    if (auto item = rollPreview(server, line, 0)[0]->data) shown->lut_buffer.push_back(item);
  return shown;
}

// One chest more towards the next star of its gloves, if it has any.
Awards sewOn(GameServer& server, const Text& chest) {
  auto gloves = config<GlovesSettingData>().GetByKeyword(chest);
  if (!gloves) return {};
  auto limits = StringExtensions::ToInts(config<ShopTables>().gloves_open_limits, ',');
  int stars = starsOf(server.player, *gloves);
  auto& done = glovesDone(server.player, chest);
  if (stars >= std::ssize(limits) || std::cmp_less(++done, limits[stars])) return {};
  done = 0;
  return give(server, "gloves:" + std::to_string(gloves->id));
}

Awards openChest(GameServer& server, const ShopChest& chest) {
  auto inside = promised(server);
  if (inside.empty())
    inside =
        chest.ChestType() == ChestType::alien ? roll(server, gadgetOfTheDay(server)) : loot(server, chest.ChestType());
  auto awards = grant(server, inside);
  append(awards, sewOn(server, chest.keyword));
  count(server, Feat::chest);
  if (chest.ChestType() == ChestType::ruby_gadget) count(server, Feat::gadget_chest);
  if (chest.ChestType() == ChestType::ruby_equipment) count(server, Feat::equipment_chest);
  if (chest.ChestType() == ChestType::advert) count(server, Feat::video_chest);
  return awards;
}

void payChests(Player& player, const ShopChest& chest, int chests, BuyChestPack& answer) {
  switch (chest.BuyType()) {
    case ResourceType::daily: answer.daily_chest = useToday(player, "daily_chest", 1); break;
    case ResourceType::ads: {
      auto& videos = player.state<ShopState>().videos;
      if (videos < ShopPack::adsForChest) throw Refusal("no_videos");
      answer.ads_chest_day_cnt = useToday(player, "video_chest", global().shop_advert_chest_day_limit());
      answer.ads_chest_i = videos = 0;
      break;
    }
    case ResourceType::premium:
      if (!hasPremium(player)) throw Refusal("no_premium");
      if (std::cmp_greater_equal(player.main.premium->chest_day_cnt, chest.Price())) throw Refusal("day_limit");
      answer.premium_chest_day_cnt = ++player.main.premium->chest_day_cnt;
      break;
    default: payRubies(player, chest.Price() * static_cast<uint64_t>(chests), answer);
  }
}
}  // namespace

FOR_MAIN {
  const auto& player = server.player;
  bool isVideoChestEarned = player.state<ShopState>().videos >= ShopPack::adsForChest &&
                            usedToday(player, "video_chest") < global().shop_advert_chest_day_limit();
  bool isWaiting =
      usedToday(player, "daily_chest") == 0 || player.state<RubySpending>().stars > 0 || isVideoChestEarned;
  if (isWaiting && player.level() >= global().shop_open_level) answer.indicators.push_back("shop");
}

ENDPOINT("/shop", NoForm, ShopPack) {
  auto& player = server.player;
  const auto& main = player.main;
  answer.rb_spent = player.state<RubySpending>().spent;
  answer.rb_stars = player.state<RubySpending>().stars;
  answer.ads_chest_i = player.state<ShopState>().videos;
  answer.ads_chest_day_cnt = usedToday(player, "video_chest");
  answer.daily_chest = usedToday(player, "daily_chest");
  answer.ads_tokens_day_cnt = tokenVideos(player);
  for (const auto& offer : config<ShopTables>().coins) answer.shop_coins.push_back(atLevel(server, *offer, "coins"));
  for (const auto& offer : config<ShopTables>().tokens)
    answer.shop_tokens.push_back(atLevel(server, *offer, offer->type_));
  for (const auto& chest : global().ShopChests())
    if (chest->IsSpecial() && player.level() >= chest->min_level)
      answer.chests_special.push_back(specialChest(server, *chest));
  answer.event_pass = main.current_event->event_pass;
  answer.event_pass_prem_gadget = main.current_event->event_pass_prem_gadget;
  answer.jewelry_box = *main.JewelryBox;
  answer.jewelry_box.legendary_parts = main.profile->legendary_parts;
  answer.collection = main.collection;
}

ENDPOINT("/shop/claim_rb_stars", NoForm, ShopClaimStarPack) {
  auto stars = std::exchange(server.player.state<RubySpending>().stars, 0);
  if (stars == 0) throw Refusal("nothing_to_claim");
  auto& info = *server.player.main.ach_info;
  int rank = info.rank;
  giveStars(server, stars);
  answer.info = make<ShopClaimStarInfo>();
  static_cast<AchInfo&>(*answer.info) = info;
  answer.info->new_rank = info.rank > rank;
}

ENDPOINT("/shop/buy_chest", BuyChestPost, BuyChestPack) {
  auto chest = FindFirst(global().ShopChests(), &ShopChest::keyword, post.keyword);
  if (!chest || (post.pack && !chest->HasPack())) throw Refusal("unknown_chest", post.keyword);
  needLevel(server.player, chest->min_level);
  int chests = post.pack ? chest->pack : 1;
  payChests(server.player, *chest, chests, answer);
  for (int i = 0; i < chests; ++i) append(answer.items, openChest(server, *chest));
  if (config<GlovesSettingData>().GetByKeyword(chest->keyword))
    answer.items.push_back(make<AwardItem>(AwardType::gloves_done, glovesDone(server.player, chest->keyword)));
}

// A chest that isn't known has no amounts of its own. Wherever one is won, its prizes are of the player's own level.
ENDPOINT("/main/chest_preview", ChestPreviewPost, ChestPreviewPack) {
  auto chest = enumOf<ChestType>(post.key);
  for (const auto& line : linesOf(chest)) {
    ChestInfoAward award(line);
    if (!award.isDinamic) continue;
    auto value = rollPreview(server, line, 0)[0]->Value();
    if (award.awardType == AwardType::coins && isVisitors(chest)) value = coinsOfActivity(server.player, value);
    answer.preview.push_back({.type_ = nameOf(award.awardType), .value = value});
  }
}

ENDPOINT("/shop/buy_coins", BuyCoinsPost, BuyCoinsPack) {
  static const Map<Text, Feat> feats{{"1", Feat::small_coins}, {"2", Feat::fair_coins}, {"3", Feat::large_coins}};
  auto offer = atLevel(server, *findOffer(config<ShopTables>().coins, post.key), "coins");
  payRubies(server.player, offer->price, answer);
  stock(server.player, ResourceType::coins) += answer.coins_add = offer->amount;
  if (feats.contains(post.key)) count(server, feats.at(post.key));
}

ENDPOINT("/shop/buy_booster", BuyBoosterPost, BuyBoosterPack) {
  auto& player = server.player;
  auto booster = global().GetBooster(post.keyword);
  if (!booster) throw Refusal("unknown_booster", post.keyword);
  payBooster(player, *booster);
  if (player.main.booster_discount_keyword == post.keyword) answer.bd_day_count = player.main.bd_day_count;
  auto& held = boosterStock(player, booster->BoosterType());
  if (booster->BuyType() == ResourceType::ads) {
    if (std::cmp_greater_equal(held, booster->Price())) throw Refusal("booster_limit");
    ++player.state<ShopState>().videos;
  }
  writeRubies(player, answer);
  held += answer.booster_add = 1;
  countIfFeat(server, post.keyword + "_bought");
}

ENDPOINT("/shop/buy_tokens", BuyTokenPost, BuyTokenPack) {
  auto& player = server.player;
  auto listed = findOffer(config<ShopTables>().tokens, post.key);
  auto offer = atLevel(server, *listed, listed->type_);
  if (offer->BuyType() == ResourceType::ads) {
    useToday(player, offer->type_.starts_with(gadgetVideos) ? gadgetVideos : equipmentVideos,
             static_cast<int>(offer->Price()));
    ++player.state<ShopState>().videos;
  } else {
    pay(player, offer->BuyType(), offer->Price());
  }
  writeRubies(player, answer);
  answer.ads_tokens_day_cnt = tokenVideos(player);
  const Map<ResourceType, uint64_t*> added{{ResourceType::gadget_tokens, &answer.gadget_tokens_add},
                                           {ResourceType::gadget_tokens_gold, &answer.gadget_tokens_gold_add},
                                           {ResourceType::equipment_tokens, &answer.equipment_tokens_add},
                                           {ResourceType::equipment_tokens_gold, &answer.equipment_tokens_gold_add}};
  stock(player, offer->ResourceType()) += *added.at(offer->ResourceType()) = offer->amount;
}

ENDPOINT("/shop/buy_jewelry_tokens", BuyJewelryTokenPost, BuyJewelryTokenPack) {
  auto offer = findOffer(global().jewelry_tokens_buy_list, post.key);
  payRubies(server.player, offer->price, answer);
  stock(server.player, ResourceType::jewelry_tokens) += answer.jewelry_tokens_add = offer->amount;
}

ENDPOINT("/shop/jewelry_box_open", JewelryBoxOpenPost, JewelryBoxOpenPack) {
  auto& player = server.player;
  auto& counters = *player.main.JewelryBox;
  BoxRules box{.name = jewelBox,
               .price = static_cast<int>(global().jewelry_box_ruby_price),
               .videosADay = global().jewelry_box_ads_day_cnt,
               .pack = global().jewelry_box_pack_count,
               .hasFree = counters.free_open > 0};
  global().jewelry_box_values.ForeachAwards(
      [&](AwardType type, uint64_t amount) { box.prizes.push_back(nameOf(type) + ":" + std::to_string(amount)); });
  auto way = enumOf(post.method, ChestOpenType::opened);
  answer.prize_ret = openBox(server, box, way, answer);
  counters.free_open -= way == ChestOpenType::free;
  counters.ads_day_cnt = usedToday(player, jewelBox);
  answer.free_open = counters.free_open;
  answer.talent_points_add = static_cast<int32_t>(takeOut(answer.prize_ret, AwardType::talent_pts));
  answer.tal_pcs = static_cast<int64_t>(stock(player, ResourceType::tal_pcs));
  answer.legendary_parts = static_cast<int64_t>(stock(player, ResourceType::legendary_part));
}

// Also when it has filled up by itself while he watched a video.
ENDPOINT("/main/energy_buy", BuyEnergyPost, BuyEnergyPack) {
  auto& energy = *server.player.main.energy;
  if (post.currency == nameOf(ResourceType::ruby)) payRubies(server.player, global().energy_ruby_price(), answer);
  else if (post.currency != nameOf(ResourceType::ads)) throw Refusal("unknown_currency", post.currency);
  else if (++energy.ads_cnt > global().energy_ads_day_limit()) throw Refusal("day_limit");
  energy.count += static_cast<float>(global().energy_buy_value());
  answer.energy = server.player.main.energy;
}

ENDPOINT("/arena/buy_tickets", BuyTicketsPost, BuyTicketsPack) {
  auto& player = server.player;
  if (post.currency == nameOf(ResourceType::ruby)) {
    payRubies(player, global().arena_tickets_ruby_buy_price, answer);
    answer.tickets_add = global().arena_tickets_ruby_buy_cnt;
  } else if (post.currency == nameOf(ResourceType::free)) {
    if (++player.main.arena_ticket_free_cnt > 1) throw Refusal("day_limit");
    answer.tickets_add = global().arena_tickets_day_cnt;
  } else {
    throw Refusal("unknown_currency", post.currency);
  }
  stock(player, ResourceType::tickets) += answer.tickets_add;
  answer.ticket_free_cnt = player.main.arena_ticket_free_cnt;
}
