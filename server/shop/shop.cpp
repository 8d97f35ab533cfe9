// The shop. It sells coins, tokens, boosters, chests, the boxes of the jeweller, energy and arena tickets. It
// also gives stars for the rubies that the player has spent.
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
// The settings in content/static/shop.json. The `amount` of an offer is a factor: with 3, the player gets three
// times as many coins or tokens as a usual prize has at his level.
struct ShopTables {
  RECORD(ShopTables);
  FIELD(coins, List<Ptr<ShopCoinsOffer>>);
  FIELD(tokens, List<Ptr<ShopTokensOffer>>);
  FIELD(gloves_open_limits, Text);  // how many chests gloves need for each star: "10,20,30"

  Text FileName() const { return "shop"; }
};
DESCRIBE(ShopTables);

struct ShopState {
  RECORD(ShopState);
  FIELD(videos, int) = 0;                       // videos that count for the next video chest
  FIELD(special, List<Ptr<ShopSpecialChest>>);  // opened chests that count for gloves: `chest_key` and `gloves_done`
};
STATE(shop, ShopState);

// useToday() counts videos for the jeweller's boxes and for tokens by these names.
const Text jewelBox = "jewelry_box";
const Text gadgetVideos = "gadget_tokens";
const Text equipmentVideos = "equipment_tokens";

// Returns the offer with this key. Throws a Refusal if there is none.
template <class Offer>
Ptr<Offer> findOffer(const List<Ptr<Offer>>& offers, const Text& key) {
  auto offer = FindFirst(offers, &Offer::key, key);
  if (!offer) throw Refusal("unknown_key", key);
  return offer;
}

// Returns the amount of a prize at the player's level. It isn't random, so the seed doesn't matter.
uint64_t amountAtLevel(GameServer& server, const Text& prize) {
  return rollPreview(server, prize, /*seed=*/0)[0]->Value();
}

// Returns a copy of the offer with the amount for the player's level. `goods` is the name of an AwardType.
template <class Offer>
Ptr<Offer> atPlayersLevel(GameServer& server, const Offer& offer, const Text& goods) {
  auto result = make<Offer>(offer);
  result->amount *= amountAtLevel(server, goods);
  return result;
}

// Returns how many videos the player has watched for tokens today.
AdsTokensDayCount tokenVideos(const Player& player) {
  return {.gadget_tokens_ads = usedToday(player, gadgetVideos),
          .equipment_tokens_ads = usedToday(player, equipmentVideos)};
}

// Counts the feat with this name, if there is one.
void countIfFeat(GameServer& server, const Text& name) {
  auto feat = enumOf<Feat>(name);
  bool exists = nameOf(feat) == name;
  if (exists) count(server, feat);
}

// Returns the prizes in the preview of a chest, as text for roll().
List<Text> previewOf(ChestType chest) {
  auto info = config<ChestsSettingData>().GetByType(chest);
  return info ? ToStrings(info->chest_preview, ';') : List<Text>();
}

// Returns the gadget that the chest `alien` contains today, as text for roll(). It changes each day.
Text gadgetOfTheDay(const GameServer& server) {
  auto gadgets = previewOf(ChestType::alien);
  auto today = static_cast<size_t>(numberOf(Period::day, server.now()));
  return gadgets[today % gadgets.size()];
}

// Some types of chests belong to a pair of gloves, which gains a star after a number of opened chests. Returns how
// many chests of this type the player has opened since the gloves gained their newest star.
uint64_t& chestsSinceNewestStar(Player& player, const Text& chest) {
  auto& special = player.state<ShopState>().special;
  auto kept = FindFirst(special, &ShopSpecialChest::chest_key, chest);
  if (!kept) {
    kept = make<ShopSpecialChest>(ShopSpecialChest{.chest_key = chest});
    special.push_back(kept);
  }
  return kept->gloves_done;
}

// Returns how many stars these gloves have, or 0 if the player doesn't have them.
int starsOf(const Player& player, const GlovesInfo& gloves) {
  auto owned = FindFirst(player.main.gloves, &GlovesData::id, gloves.id);
  return owned ? owned->lvl : 0;
}

bool hasAllStars(const Player& player, const GlovesInfo& gloves) { return starsOf(player, gloves) >= mostStars; }

// Returns the items that a chest can contain. The chest `alien` has only one gadget, which changes each day.
List<Ptr<ItemData>> itemsIn(GameServer& server, ChestType chest) {
  auto prizes = chest == ChestType::alien ? List<Text>{gadgetOfTheDay(server)} : previewOf(chest);
  List<Ptr<ItemData>> items;
  for (const auto& prize : prizes) {
    // A text such as "gadget:rare" can mean several items. The fixed seed always chooses the same one.
    auto item = rollPreview(server, prize, /*seed=*/0)[0]->data;
    if (item) items.push_back(item);
  }
  return items;
}

// Returns a special chest as the shop shows it: with the progress towards its gloves, and with the items that it
// can contain.
Ptr<ShopSpecialChest> specialChest(GameServer& server, const ShopChest& chest) {
  auto shown = make<ShopSpecialChest>(ShopSpecialChest{.chest_key = chest.keyword});

  auto gloves = config<GlovesSettingData>().GetByKeyword(chest.keyword);
  bool canGainStars = gloves && !hasAllStars(server.player, *gloves);
  if (canGainStars) {
    shown->gloves_done = chestsSinceNewestStar(server.player, chest.keyword);
    shown->gloves_open_limits = config<ShopTables>().gloves_open_limits;
  }

  shown->lut_buffer = itemsIn(server, chest.ChestType());
  return shown;
}

// Counts an opened chest for the gloves that belong to it, which have the same keyword. If this brings the gloves
// their next star, gives the player the star and returns it.
Awards countTowardsGloves(GameServer& server, const Text& chest) {
  auto gloves = config<GlovesSettingData>().GetByKeyword(chest);
  if (!gloves || hasAllStars(server.player, *gloves)) return {};

  auto chestsPerStar = StringExtensions::ToInts(config<ShopTables>().gloves_open_limits, ',');
  int chestsForNextStar = chestsPerStar.at(static_cast<size_t>(starsOf(server.player, *gloves)));

  auto& openedChests = chestsSinceNewestStar(server.player, chest);
  ++openedChests;
  if (std::cmp_less(openedChests, chestsForNextStar)) return {};

  openedChests = 0;
  return give(server, "gloves:" + std::to_string(gloves->id));  // one star; the first star brings the gloves
}

Awards rollChest(GameServer& server, const ShopChest& chest) {
  auto orderedPrizes = takeOrderedPrizes(server);
  if (!orderedPrizes.empty()) return orderedPrizes;

  if (chest.ChestType() == ChestType::alien) return roll(server, gadgetOfTheDay(server));
  return loot(server, chest.ChestType());
}

Awards openChest(GameServer& server, const ShopChest& chest) {
  // The chest can belong to a pair of gloves, which gains a star after a number of chests.
  auto awards = grant(server, rollChest(server, chest));
  append(awards, countTowardsGloves(server, chest.keyword));

  count(server, Feat::chest);
  if (chest.ChestType() == ChestType::ruby_gadget) count(server, Feat::gadget_chest);
  if (chest.ChestType() == ChestType::ruby_equipment) count(server, Feat::equipment_chest);
  if (chest.ChestType() == ChestType::advert) count(server, Feat::video_chest);
  return awards;
}

// Lets the player pay for a video chest with the videos that he has watched. Only a few of these chests can be
// opened in a day.
void payVideoChest(Player& player, BuyChestPack& answer) {
  auto& videosWatched = player.state<ShopState>().videos;
  if (videosWatched < ShopPack::adsForChest) throw Refusal("no_videos");

  answer.ads_chest_day_cnt = useToday(player, "video_chest", global().shop_advert_chest_day_limit());
  videosWatched = 0;
  answer.ads_chest_i = 0;
}

// Counts a free chest for a player with premium, who gets some each day. In the settings, the price of such a chest
// is the number of free chests per day.
void payPremiumChest(Player& player, const ShopChest& chest, BuyChestPack& answer) {
  if (!hasPremium(player)) throw Refusal("no_premium");

  auto dayLimit = chest.Price();
  auto& chestsToday = player.main.premium->chest_day_cnt;
  if (std::cmp_greater_equal(chestsToday, dayLimit)) throw Refusal("day_limit");
  ++chestsToday;
  answer.premium_chest_day_cnt = chestsToday;
}

// Takes the payment for this number of chests. Throws a Refusal if the player can't pay.
void payChests(Player& player, const ShopChest& chest, int count, BuyChestPack& answer) {
  switch (chest.BuyType()) {
    case ResourceType::daily: answer.daily_chest = useToday(player, "daily_chest", 1); break;
    case ResourceType::ads: payVideoChest(player, answer); break;
    case ResourceType::premium: payPremiumChest(player, chest, answer); break;
    default: payRubies(player, chest.Price() * static_cast<uint64_t>(count), answer);
  }
}
}  // namespace

// Completes each answer of "/main", by which the client loads the player's state. Shows a red dot on the shop if
// the player can get something there for free.
FOR_MAIN(GameServer& server, MainPack& answer) {
  const auto& player = server.player;
  if (player.level() < global().shop_open_level) return;

  bool hasDailyChest = usedToday(player, "daily_chest") == 0;
  bool hasStars = player.state<RubySpending>().stars > 0;  // a gift for the rubies that he has spent
  bool hasVideoChest = player.state<ShopState>().videos >= ShopPack::adsForChest &&
                       usedToday(player, "video_chest") < global().shop_advert_chest_day_limit();
  if (hasDailyChest || hasStars || hasVideoChest) answer.indicators.push_back("shop");
}

// Writes what the shop sells to the answer: coins, tokens, and the special chests for the player's level.
static void listGoods(GameServer& server, ShopPack& answer) {
  const auto& offers = config<ShopTables>();
  for (const auto& offer : offers.coins) answer.shop_coins.push_back(atPlayersLevel(server, *offer, "coins"));
  for (const auto& offer : offers.tokens) answer.shop_tokens.push_back(atPlayersLevel(server, *offer, offer->type_));
  for (const auto& chest : global().ShopChests()) {
    bool isShown = chest->IsSpecial() && server.player.level() >= chest->min_level;
    if (isShown) answer.chests_special.push_back(specialChest(server, *chest));
  }
}

ENDPOINT("/shop", GameServer& server, const NoForm&, ShopPack& answer) {
  auto& player = server.player;
  const auto& main = player.main;

  // The rubies that the player has spent, and the stars that he can collect for them.
  answer.rb_spent = player.state<RubySpending>().spent;
  answer.rb_stars = player.state<RubySpending>().stars;

  // The videos that count for the next video chest, also those of earlier days.
  answer.ads_chest_i = player.state<ShopState>().videos;

  // How often the player has used video offers and free offers today.
  answer.ads_chest_day_cnt = usedToday(player, "video_chest");
  answer.daily_chest = usedToday(player, "daily_chest");
  answer.ads_tokens_day_cnt = tokenVideos(player);

  listGoods(server, answer);

  // The event pass that the player has bought, his boxes at the jeweller's, and his collections of jewels.
  answer.event_pass = main.current_event->event_pass;
  answer.event_pass_prem_gadget = main.current_event->event_pass_prem_gadget;
  answer.jewelry_box = *main.JewelryBox;
  answer.jewelry_box.legendary_parts = main.profile->legendary_parts;
  answer.collection = main.collection;
}

// Gives the player the stars that he has earned by spending rubies.
ENDPOINT("/shop/claim_rb_stars", GameServer& server, const NoForm&, ShopClaimStarPack& answer) {
  auto& waitingStars = server.player.state<RubySpending>().stars;
  if (waitingStars == 0) throw Refusal("nothing_to_claim");
  auto stars = std::exchange(waitingStars, 0);

  auto& info = *server.player.main.ach_info;
  int rankBefore = info.rank;
  giveStars(server, stars);

  answer.info = make<ShopClaimStarInfo>();
  static_cast<AchInfo&>(*answer.info) = info;  // copies the fields that both records have
  answer.info->new_rank = info.rank > rankBefore;
}

// If the chest belongs to a pair of gloves, tells the client how many of these chests the player has opened since
// the gloves gained their newest star.
static void tellProgressOfGloves(Player& player, const Text& chest, BuyChestPack& answer) {
  bool hasGloves = config<GlovesSettingData>().GetByKeyword(chest) != nullptr;
  if (hasGloves) answer.items.push_back(make<AwardItem>(AwardType::gloves_done, chestsSinceNewestStar(player, chest)));
}

// Sells one chest or a pack of chests, and opens them at once.
ENDPOINT("/shop/buy_chest", GameServer& server, const BuyChestPost& post, BuyChestPack& answer) {
  auto chest = FindFirst(global().ShopChests(), &ShopChest::keyword, post.keyword);
  if (!chest) throw Refusal("unknown_chest", post.keyword);
  if (post.pack && !chest->HasPack()) throw Refusal("unknown_chest", post.keyword);
  needLevel(server.player, chest->min_level);

  int chests = post.pack ? chest->pack : 1;
  payChests(server.player, *chest, chests, answer);
  for (int i = 0; i < chests; ++i) append(answer.items, openChest(server, *chest));

  tellProgressOfGloves(server.player, chest->keyword, answer);
}

// Sends the amounts in a chest that depend on the player's level. The client knows everything else in the chest
// from its settings. For an unknown chest, the answer is empty.
ENDPOINT("/main/chest_preview", GameServer& server, const ChestPreviewPost& post, ChestPreviewPack& answer) {
  auto chest = enumOf<ChestType>(post.key);
  for (const auto& prize : previewOf(chest)) {
    ChestInfoAward award(prize);
    bool dependsOnLevel = award.isDinamic;
    if (!dependsOnLevel) continue;

    auto value = amountAtLevel(server, prize);

    // A perk of the player increases the coins in the chests of activities.
    bool areActivityCoins = award.awardType == AwardType::coins && isActivityChest(chest);
    if (areActivityCoins) value = coinsOfActivity(server.player, value);
    answer.preview.push_back({.type_ = nameOf(award.awardType), .value = value});
  }
}

ENDPOINT("/shop/buy_coins", GameServer& server, const BuyCoinsPost& post, BuyCoinsPack& answer) {
  static const Map<Text, Feat> feats{{"1", Feat::small_coins}, {"2", Feat::fair_coins}, {"3", Feat::large_coins}};
  auto offer = atPlayersLevel(server, *findOffer(config<ShopTables>().coins, post.key), "coins");
  payRubies(server.player, offer->price, answer);
  answer.coins_add = offer->amount;
  stock(server.player, ResourceType::coins) += answer.coins_add;
  if (feats.contains(post.key)) count(server, feats.at(post.key));
}

// Lets the player get a booster for a video. He can do this only while he has few boosters of this type.
static void payBoosterWithVideo(Player& player, const BoostersConfig& booster) {
  needLevel(player, booster.open_level);
  auto mostInStock = booster.Price();      // for videos, the settings give this limit instead of a price
  if (std::cmp_greater_equal(boosterStock(player, booster.BoosterType()), mostInStock)) throw Refusal("booster_limit");
  ++player.state<ShopState>().videos;      // each video also counts for the video chest
}

ENDPOINT("/shop/buy_booster", GameServer& server, const BuyBoosterPost& post, BuyBoosterPack& answer) {
  auto& player = server.player;
  auto booster = global().GetBooster(post.keyword);
  if (!booster) throw Refusal("unknown_booster", post.keyword);
  if (booster->BuyType() == ResourceType::ads) payBoosterWithVideo(player, *booster);
  else payBooster(player, *booster);

  // If this kind of booster has a discount today, tells the client how many the player has bought at the lower
  // price.
  bool isBoosterOfTheDay = player.main.booster_discount_keyword == post.keyword;
  if (isBoosterOfTheDay) answer.bd_day_count = player.main.bd_day_count;

  writeRubies(player, answer);
  answer.booster_add = 1;
  ++boosterStock(player, booster->BoosterType());
  countIfFeat(server, post.keyword + "_bought");  // some boosters have such a feat, for example `hammer_bought`
}

// Takes the payment for tokens, which can also be a video.
static void payTokens(Player& player, const ShopTokensOffer& offer) {
  if (offer.BuyType() != ResourceType::ads) return pay(player, offer.BuyType(), offer.Price());

  auto tokens = offer.ResourceType();
  bool isForGadgets = tokens == ResourceType::gadget_tokens || tokens == ResourceType::gadget_tokens_gold;
  int dayLimit = static_cast<int>(offer.Price());  // for videos, the settings give a limit instead of a price
  useToday(player, isForGadgets ? gadgetVideos : equipmentVideos, dayLimit);
  ++player.state<ShopState>().videos;      // each video also counts for the video chest
}

// Returns the answer's field for this kind of tokens.
static uint64_t& fieldFor(ResourceType tokens, BuyTokenPack& answer) {
  switch (tokens) {
    case ResourceType::gadget_tokens: return answer.gadget_tokens_add;
    case ResourceType::gadget_tokens_gold: return answer.gadget_tokens_gold_add;
    case ResourceType::equipment_tokens: return answer.equipment_tokens_add;
    case ResourceType::equipment_tokens_gold: return answer.equipment_tokens_gold_add;
    default: throw std::out_of_range("the shop doesn't sell " + nameOf(tokens));
  }
}

ENDPOINT("/shop/buy_tokens", GameServer& server, const BuyTokenPost& post, BuyTokenPack& answer) {
  auto& player = server.player;
  auto listed = findOffer(config<ShopTables>().tokens, post.key);
  auto offer = atPlayersLevel(server, *listed, listed->type_);
  payTokens(player, *offer);
  writeRubies(player, answer);
  answer.ads_tokens_day_cnt = tokenVideos(player);

  fieldFor(offer->ResourceType(), answer) = offer->amount;
  stock(player, offer->ResourceType()) += offer->amount;
}

ENDPOINT("/shop/buy_jewelry_tokens", GameServer& server, const BuyJewelryTokenPost& post, BuyJewelryTokenPack& answer) {
  auto offer = findOffer(global().jewelry_tokens_buy_list, post.key);
  payRubies(server.player, offer->price, answer);
  answer.jewelry_tokens_add = offer->amount;
  stock(server.player, ResourceType::jewelry_tokens) += answer.jewelry_tokens_add;
}

// Returns the rules for the jeweller's boxes: their prizes and what they cost.
static BoxRules jewelBoxRules(bool hasFree) {
  BoxRules box{.videosKey = jewelBox,
               .price = static_cast<int>(global().jewelry_box_ruby_price),
               .videosADay = global().jewelry_box_ads_day_cnt,
               .pack = global().jewelry_box_pack_count,
               .hasFree = hasFree};
  global().jewelry_box_values.ForeachAwards(
      [&](AwardType type, uint64_t amount) { box.prizes.push_back(nameOf(type) + ":" + std::to_string(amount)); });
  return box;
}

ENDPOINT("/shop/jewelry_box_open", GameServer& server, const JewelryBoxOpenPost& post, JewelryBoxOpenPack& answer) {
  auto& player = server.player;
  auto& counters = *player.main.JewelryBox;
  auto way = wayToOpen(post.method);
  answer.prize_ret = openBox(server, jewelBoxRules(counters.free_open > 0), way, answer);
  if (way == ChestOpenType::free) --counters.free_open;
  counters.ads_day_cnt = usedToday(player, jewelBox);

  answer.free_open = counters.free_open;

  // The client itself adds these talent points to the prizes, so `prize_ret` must not contain them.
  answer.talent_points_add = static_cast<int32_t>(takeOut(answer.prize_ret, AwardType::talent_pts));
  answer.tal_pcs = static_cast<int64_t>(stock(player, ResourceType::tal_pcs));
  answer.legendary_parts = static_cast<int64_t>(stock(player, ResourceType::legendary_part));
}

// Sells energy for rubies or for a video. The player gets it even if his energy is full, because it may have
// filled up during the video.
ENDPOINT("/main/energy_buy", GameServer& server, const BuyEnergyPost& post, BuyEnergyPack& answer) {
  auto& energy = *server.player.main.energy;
  if (post.currency == nameOf(ResourceType::ruby)) {
    payRubies(server.player, global().energy_ruby_price(), answer);
  } else if (post.currency == nameOf(ResourceType::ads)) {
    if (energy.ads_cnt >= global().energy_ads_day_limit()) throw Refusal("day_limit");
    ++energy.ads_cnt;
  } else {
    throw Refusal("unknown_currency", post.currency);
  }
  energy.count += static_cast<float>(global().energy_buy_value());
  answer.energy = server.player.main.energy;
}

// Sells arena tickets for rubies, or gives the player the free tickets of the day.
ENDPOINT("/arena/buy_tickets", GameServer& server, const BuyTicketsPost& post, BuyTicketsPack& answer) {
  auto& player = server.player;
  auto& freeClaims = player.main.arena_ticket_free_cnt;
  if (post.currency == nameOf(ResourceType::ruby)) {
    payRubies(player, global().arena_tickets_ruby_buy_price, answer);
    answer.tickets_add = global().arena_tickets_ruby_buy_cnt;
  } else if (post.currency == nameOf(ResourceType::free)) {
    if (freeClaims >= 1) throw Refusal("day_limit");
    ++freeClaims;
    answer.tickets_add = global().arena_tickets_day_cnt;
  } else {
    throw Refusal("unknown_currency", post.currency);
  }
  stock(player, ResourceType::tickets) += answer.tickets_add;
  answer.ticket_free_cnt = freeClaims;
}
