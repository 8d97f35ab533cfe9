#include "game/config/files/artifacts_setting_data.h"
#include "game/config/files/map_setting_data.h"
#include "game/core/find.h"
#include "game/player/clan.h"
#include "server/common.h"
#include "server/common/useful_prizes.h"
#include "server/hero.h"
#include "server/hero/items.h"
#include "server/map/mines.h"
#include "server/map/tower.h"

namespace {
// Returns the entry with this id. If the list doesn't have it, adds a new one.
template <class T>
T& entryOf(List<Ptr<T>>& list, int32_t id) {
  auto entry = FindFirst(list, &T::id, id);
  if (!entry) {
    entry = make<T>();
    entry->id = id;
    list.push_back(entry);
  }
  return *entry;
}

// Gives awards to the player, one after the other. An award can complete something, for example a talent point.
// Then the player gets the completed thing right after this award.
class AwardGranter {
 public:
  explicit AwardGranter(GameServer& server) : server_(server), player_(server.player), main_(server.player.main) {}

  void add(const Ptr<AwardItem>& award) {
    granted.push_back(award);
    auto amount = static_cast<int32_t>(std::min<uint64_t>(award->Value(), INT32_MAX));
    int32_t id = amount;                   // for gloves, banners and artifacts, the award's value is their id
    switch (award->AwardType) {
      case AwardType::gadget: return main_.gadgets.push_back(award->data);
      case AwardType::equipment: return main_.equipment.push_back(award->data);
      case AwardType::jewelry: return addJewel(award->data);
      case AwardType::booster: boosterStock(player_, award->BoosterType()) += amount; return;
      case AwardType::gloves:
      case AwardType::collection_gloves: return addStar(*award, entryOf(main_.gloves, id).lvl);
      case AwardType::banner:
      case AwardType::collection_banner: return addStar(*award, entryOf(main_.banners, id).lvl);
      case AwardType::artifact: return addArtifact(*award, entryOf(main_.artifacts, id));
      case AwardType::artifact_part: return addPieces(amount);
      case AwardType::skin: return addSkin(award->SkinType());
      case AwardType::premium: return addPremium(amount);
      case AwardType::health_level: return upgradeHero(*award, main_.profile->health_level);
      case AwardType::damage_level: return upgradeHero(*award, main_.profile->damage_level);
      case AwardType::mainbase_mine_upg:
      case AwardType::mainbase_capacity_upg: return upgradePier(*award, amount);
      case AwardType::hunt_pass_common: return addEventPass(EventPassType::event_pass);
      case AwardType::hunt_pass_premium: return addEventPass(EventPassType::event_pass_prem);
      case AwardType::path_master: main_.tower_data->path_master = 1; return;
      case AwardType::tower_perk: return addPerk(*award);
      case AwardType::amp_resource: return add(addStones(server_, amount));
      case AwardType::free_open: return;   // the code that gives this award opens the box itself
      default: return addAmount(award->ResourceType, award->Value());
    }
  }

  Awards granted;                          // in the order in which they were given

 private:
  // Gives the player prizes that are written as text, such as "talent_pts:1".
  void add(const Text& prizes) {
    for (const auto& award : roll(server_, prizes)) add(award);
  }

  void addAmount(ResourceType type, uint64_t amount) {
    stock(player_, type) += amount;
    if (type == ResourceType::star) count(server_, Feat::star, amount);
    if (type == ResourceType::clan_tokens) {
      count(server_, Feat::crew_tokens, amount);
      main_.clan->clan_tokens_all += amount;
    }
    giveWhatIsComplete(type);
  }

  // If the resource consists of parts of something bigger, such as a talent point, and the player now has enough
  // parts, gives him the whole thing.
  void giveWhatIsComplete(ResourceType collected) {
    const auto& rules = global();
    switch (collected) {
      case ResourceType::tal_pcs: return exchangeParts(collected, rules.hunt_peaces_for_talent, "talent_pts:1");
      case ResourceType::legendary_part:
        return exchangeParts(collected, rules.jewelry_collection_parts_cnt, "legendary_jewelry");
      case ResourceType::common_resource: return addScrapGlovesStars();
      case ResourceType::gold_parts:
        return addEventGlovesStars(collected, GameEventType::hunt, rules.hunt_gold_parts_limits);
      case ResourceType::gloves_resource:
        return addEventGlovesStars(collected, GameEventType::eventmap, rules.moon_gloves_resource_limits);
      default: return;
    }
  }

  // Gives the event's gloves a star each time the player's material reaches the next of the `totals`. The material
  // isn't used up.
  void addEventGlovesStars(ResourceType material, GameEventType kind, const List<int>& totals) {
    if (main_.current_event->EventType() != kind) return;
    int32_t id = main_.current_event->GlovesId();
    const auto& stars = entryOf(main_.gloves, id).lvl;
    while (stars < mostStars && stock(player_, material) >= static_cast<uint64_t>(totals[stars]))
      add(make<AwardItem>(AwardType::gloves, id));
  }

  // Exchanges every `count` parts for a prize.
  void exchangeParts(ResourceType type, int count, const Text& prize) {
    auto needed = static_cast<uint64_t>(count);
    while (stock(player_, type) >= needed) {
      stock(player_, type) -= needed;
      add(prize);
    }
  }

  // Gives the gloves `scrapGloves` a star for each 30 cloth scraps (`common_resource`). Once they have all stars,
  // the player always has 30 scraps, so that the client shows a full bar.
  void addScrapGlovesStars() {
    auto scrapsPerStar = static_cast<uint64_t>(global().workshop_resources_limit);
    auto& scraps = stock(player_, ResourceType::common_resource);
    const auto& stars = entryOf(main_.gloves, scrapGloves).lvl;

    while (scraps >= scrapsPerStar && stars < mostStars) {
      scraps -= scrapsPerStar;
      add(make<AwardItem>(AwardType::gloves, scrapGloves));
    }
    if (stars >= mostStars) scraps = scrapsPerStar;
  }

  // Adds a star to gloves or a banner.
  void addStar(AwardItem& award, int32_t& stars) {
    stars = std::min(stars + 1, mostStars);
    award.level = stars;

    auto ownedGloves = std::ranges::count_if(main_.gloves, [](const auto& gloves) { return gloves->lvl > 0; });
    reach(server_, Feat::gloves, static_cast<uint64_t>(ownedGloves));
  }

  void addArtifact(AwardItem& award, ArtifactsData& artifact) {
    artifact.lvl = std::min(artifact.lvl + 1, highestArtifactLevel);
    award.level = artifact.lvl;
  }

  // Adds pieces to the artifact of the present event. Enough pieces raise the artifact's level.
  void addPieces(int32_t pieces) {
    int32_t id = main_.current_event->artifact_id;
    if (id < 1) throw Refusal("no_event");
    auto& artifact = entryOf(main_.artifacts, id);
    artifact.val += pieces;

    while (artifact.lvl < highestArtifactLevel) {
      int needed = global().GetArtifactLimitByLevel(artifact.lvl);
      if (artifact.val < needed) break;
      artifact.val -= needed;
      add(make<AwardItem>(AwardType::artifact, id));
    }
  }

  void addJewel(const Ptr<ItemData>& jewel) {
    wearIfSlotIsFree(main_, *jewel);
    main_.jewelry.push_back(jewel);

    // If a jewel belongs to a collection, its keyword consists of the collection and the jewel: "kraken_ring1".
    auto parts = StringExtensions::ToStrings(jewel->keyword, '_');
    auto collection = FindFirst(global().jewelry_collection_list, &JewelryCollectionData::keyword, parts[0]);
    if (collection && !main_.HasCollectionJewelry(parts[0], parts[1])) addToCollection(*collection, parts[1]);
  }

  // Adds a jewel to its collection. A complete collection brings a banner or gloves, and then begins anew at a
  // higher level.
  void addToCollection(const JewelryCollectionData& info, const Text& jewel) {
    main_.AddCollectionJewelry(info.keyword, jewel);
    auto collection = FindFirst(main_.collection, &Collection::keyword, info.keyword);
    if (!collection->IsComplete()) return;

    collection->keys.clear();
    ++collection->level;
    auto type = info.IsBanner() ? AwardType::collection_banner : AwardType::collection_gloves;
    int prizeId = std::max(info.banner_id, info.gloves_id);                // a collection has only one of the two
    add(make<AwardItem>(type, info.keyword, static_cast<uint64_t>(prizeId)));
  }

  void addSkin(const Text& skin) {
    if (!main_.HasSkin(skin)) main_.skins += "," + skin;
  }

  void addPremium(int32_t days) {
    if (!main_.premium) main_.premium = make<PremiumData>();
    auto& premium = *main_.premium;
    if (premium.expire == 0) addToRubyMine(premium, static_cast<int64_t>(global().premium_instant_ruby));
    premium.expire = secondsUntil(premium.expire + days * daySeconds, /*now=*/0);   // in seconds, limited to 32 bits
  }

  // Gives the player an event pass until the end of the event. If he already has a better one, he keeps it.
  void addEventPass(EventPassType type) {
    auto& event = *main_.current_event;
    int32_t best = std::max(event.event_pass[0], static_cast<int32_t>(type));
    event.event_pass = {best, secondsUntil(event.end_date, server_.now())};
  }

  // Raises the hero's health or damage level. The award also gets the values before and after, which the client
  // shows.
  void upgradeHero(AwardItem& award, Text& level) {
    auto& hero = *main_.profile;
    auto shown = make<ItemData>();
    award.data = shown;
    shown->old_health = hero.health;
    shown->old_damage = hero.damage;
    shown->new_level = StringExtensions::ToUlong(level) + award.Value();

    level = std::to_string(shown->new_level);
    auto feat = award.AwardType == AwardType::health_level ? Feat::health_level : Feat::damage_level;
    reach(server_, feat, shown->new_level);
    updateHero(hero);
    copyStrength(hero, *shown);
  }

  static void copyStrength(const Profile& hero, ItemData& shown) {
    shown.health_level = hero.health_level;
    shown.health = hero.health;
    shown.health_upgraded = hero.health_upgraded;
    shown.health_up_coins = hero.health_up_coins;
    shown.damage_level = hero.damage_level;
    shown.damage = hero.damage;
    shown.damage_upgraded = hero.damage_upgraded;
    shown.damage_up_coins = hero.damage_up_coins;
  }

  // Raises the level of the Home Pier's speed or capacity.
  void upgradePier(AwardItem& award, int32_t levels) {
    auto& pier = findOrAddMine(main_, homePier);
    bool isMining = award.AwardType == AwardType::mainbase_mine_upg;
    auto& level = isMining ? pier.mine_upg_lvl : pier.capacity_upg_lvl;
    level = std::min(level + levels, highestMineLevel);
    updateMine(pier, main_);

    award.mainbase_mine_upg =
        make<MainbaseMineUpg>(MainbaseMineUpg{.level = pier.mine_upg_lvl, .am_sec_next = pier.am_sec});
    award.mainbase_capacity_upg =
        make<MainbaseCapacityUpg>(MainbaseCapacityUpg{.level = pier.capacity_upg_lvl, .capacity_next = pier.capacity});
  }

  void addPerk(const AwardItem& award) {
    auto perk = make<TowerPerkData>();
    perk->keyword = award.value;
    perk->value = global().tower_perk_upgrade_vals[award.level];
    main_.tower_perks.push_back(perk);
  }

  GameServer& server_;
  Player& player_;
  MainPack& main_;
};
}  // namespace

Awards grant(GameServer& server, const Awards& awards) {
  AwardGranter granter(server);
  for (const auto& award : awards) granter.add(award);
  return granter.granted;
}
