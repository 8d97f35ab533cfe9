// The player's whole state, as the server sends it with "/main" and as every later answer changes it.
#pragma once
#include "engine/core/action.h"
#include "game/net/receive_data.h"
#include "game/player/booster.h"
#include "game/player/competition_data.h"
#include "game/player/event_data.h"
#include "game/player/map_data.h"
#include "game/player/profile.h"
#include "game/player/progress_data.h"
#include "game/player/timed_data.h"
#include "game/player/tower_data.h"

class BonusPlayer;
struct Clan;
struct JewelryCollectionData;

// The answers that are merged into the state; each stands with its feature.
struct AchievementClaimAllStarPack;
struct AchievementClaimStarPack;
struct AdsWinPack;
struct ArenaAddHealthPack;
struct ArenaBuyRatingBoosterPack;
struct ArenaChangeRivalsPack;
struct ArenaPack;
struct ArenaShopBuyPack;
struct BattleAirstrikePack;
struct BattleBoosterPack;
struct BattleStepPack;
struct BattlepassCollectAllPack;
struct BattlepassCollectPack;
struct BattlepassLevelBuyPack;
struct BuyBoosterPack;
struct BuyChestPack;
struct BuyCoinsPack;
struct BuyEnergyPack;
struct BuyGlovesPack;
struct BuyJewelryTokenPack;
struct BuyTicketsPack;
struct BuyTokenPack;
struct CalendarAdventCollectPack;
struct ChangeNickPack;
struct ChestPartPack;
struct ClansBuildSpeedupPack;
struct ClansBuildStartPack;
struct ClansBuyTokensPack;
struct ClansChangeRankPack;
struct ClansCreatePack;
struct ClansPack;
struct DuelsBuyWeakHdPack;
struct DuelsPack;
struct DuelsRivalChangePack;
struct DuelsShopBuyPack;
struct EventBoxOpenPack;
struct HeroPack;
struct HeroWearBannerPack;
struct HuntBoxOpenPack;
struct HuntBuyBattlePack;
struct HuntBuyTokensPack;
struct HuntBuyTrophyPack;
struct HuntClaimTokenPack;
struct HuntJoinPack;
struct HuntPack;
struct HuntResetPack;
struct JewelryBoxOpenPack;
struct MapClaimAllPack;
struct MapClaimResourcePack;
struct MapClaimRubyPack;
struct MapPack;
struct MapUpgradePack;
struct MoonBoxOpenPack;
struct MoonBuyResourcePack;
struct MoonJoinPack;
struct MoonPack;
struct MoonResetPack;
struct ResetTalentPack;
struct SellArmorPack;
struct SellGadgetPack;
struct SellJewelryPack;
struct ShopPack;
struct SpinClaimPack;
struct SpinDoSpinPack;
struct SpinPack;
struct TowerBoxOpenPack;
struct TowerBuyKeyPack;
struct TowerCollectAllPack;
struct TowerCollectPathPack;
struct TowerPerkUpgradePack;
struct TowerResetPathPack;
struct TowerSetSundayPack;
struct UpgradeArmorSlotPack;
struct UpgradeDamagePack;
struct UpgradeGadgetSlotPack;
struct UpgradeHealthPack;
struct UpgradeJewelrySlotPack;
struct UpgradeTalentPack;
struct VisibleBannerPack;
struct VisibleEquipmentPack;

ENUM(ArenaResultType, none, win, lose);

// Who listens to changes of the resources. A refresh of the state leaves them alone; the hub clears them when it has
// loaded it anew.
struct ResourceAction : Action<ResourceType, uint64_t> {
  ResourceAction() = default;
  ResourceAction(ResourceAction&&) noexcept {}
  ResourceAction& operator=(ResourceAction&&) noexcept { return *this; }
};

// One player's state: the own one, or that of a rival or another player. The own one is a single object for the life of
// the process, which every "/main" refreshes in place. Answers change it only through the operations below; each change of
// a resource is told to analytics and then to ChangeResourceAction.
struct MainPack : ReceiveData {
  RECORD(MainPack, ReceiveData);
  FIELD(profile, Ptr<Profile>);
  FIELD(campaign_data, Ptr<CampaignData>);         // may be absent
  FIELD(tal_data, Text);
  FIELD(gadgets, List<Ptr<ItemData>>);
  FIELD(equipment, List<Ptr<ItemData>>);
  FIELD(jewelry, List<Ptr<ItemData>>);
  FIELD(boosters, List<Ptr<Booster>>);
  FIELD(top_wins, List<Ptr<TopWin>>);
  FIELD(my_top_place, int32_t) = 0;
  FIELD(ach_info, Ptr<AchInfo>);
  FIELD(gm_data, List<Ptr<GmDatum>>);
  FIELD(time_activities_new, List<Ptr<TimeActivity>>);
  FIELD(indicators, List<Text>);                   // red dots that the server lights
  FIELD(quests_open, bool) = false;
  FIELD(gloves, List<Ptr<GlovesData>>);
  FIELD(premium, Ptr<PremiumData>);                // may be absent
  FIELD(energy, Ptr<EnergyData>);                  // may be absent
  FIELD(result, Text);                             // a rival's: how the last battle against him ended
  FIELD(arena_ticket_free_cnt, int32_t) = 0;
  FIELD(arena_tickets, uint64_t) = 0;
  FIELD(last_arena_season, Ptr<LastArenaSeason>);  // may be absent
  FIELD(booster_discount_keyword, Text);
  FIELD(current_event, Ptr<CurrentEvent>);
  FIELD(advent, Ptr<AdventEvent>);
  FIELD(hunt_event_data, Ptr<MainEventData>);
  FIELD(moon_event_data, Ptr<MainEventData>);
  FIELD(spin_hunt_2_event_data, Ptr<MainEventData>);
  FIELD(spin_hunt_3_event_data, Ptr<MainEventData>);
  FIELD(spin_mothership_event_data, Ptr<MainEventData>);
  FIELD(spin_deep_mine_event_data, Ptr<MainEventData>);
  FIELD(spin_zombie_event_data, Ptr<MainEventData>);
  FIELD(spin_moon_event_data, Ptr<MainEventData>);
  FIELD(spin_hunt_event_data, Ptr<MainEventData>);
  FIELD(spin_volcano_event_data, Ptr<MainEventData>);
  FIELD(spin_bandits_event_data, Ptr<MainEventData>);
  FIELD(skins, Text);                              // joined by ","
  FIELD(artifacts, List<Ptr<ArtifactsData>>);
  FIELD(banners, List<Ptr<BannerData>>);
  FIELD(server_time, int64_t) = 0;
  FIELD(tower_data, Ptr<TowerData>);
  FIELD(tower_perks, List<Ptr<TowerPerkData>>);
  FIELD(duel_seasons, List<Ptr<DuelSeason>>);
  FIELD(server_announce, Ptr<AnnounceData>);       // may be absent
  FIELD(bd_day_count, int32_t) = 0;
  FIELD(clan, Ptr<Clan>);                          // an empty id: no clan
  FIELD(clan_invited, bool) = false;
  FIELD(duel, Ptr<DuelData>);
  FIELD(duel_finished, Ptr<DuelFinishedData>);
  FIELD(play_count, int32_t) = 0;
  FIELD(collection, List<Ptr<Collection>>);
  FIELD(duel_season_finished, Ptr<DuelSeasonFinishedData>);   // may be absent
  FIELD(current_battlepass, Ptr<CurrentBattlepass>);
  FIELD(battlepass, Ptr<Battlepass>);
  FIELD(JewelryBox, Ptr<JewelryBoxData>);

  // What the client keeps beside it.
  Map<BonusesType, float> TowerPerks;
  uint64_t StartBattleCoins = 0;                   // coins when the last battle began
  List<Ptr<AwardItem>> TopAwards;                  // of all leaderboard rewards, one of each kind
  uint64_t ValorMarks = 0;
  uint64_t RatingBooster = 0;
  ::TalentData TalentData;
  Ptr<::BonusPlayer> BonusPlayer;
  bool IsMy = false;                               // the player's own
  bool IsUpdateShopData = true;                    // the shop has to load its data anew
  ResourceAction ChangeResourceAction;             // (type, new total)

  MainPack();
  MainPack(MainPack&&);
  MainPack& operator=(MainPack&&);
  ~MainPack();

  // Prepares any player's state after reading.
  void Init();
  // Prepares the player's own: Init and everything that runs, counts or rewards.
  void InitMy();
  void CalculateJwelrySlot();

  // Resources. What has no amount reads 0; a total below 0 means that the answer had none and changes nothing.
  uint64_t GetResource(ResourceType type) const;
  uint64_t* ResourceField(ResourceType type);      // where it is kept; who writes there tells nobody
  void AddResource(ResourceType type, uint64_t amount, CategoryType category, ReasonType reason);
  template <std::signed_integral T>
  void AddResource(ResourceType type, T amount, CategoryType category, ReasonType reason) {
    if (amount > 0) AddResource(type, static_cast<uint64_t>(amount), category, reason);
  }
  void SetResource(ResourceType type, uint64_t total, CategoryType category, ReasonType reason);
  template <std::signed_integral T>
  void SetResource(ResourceType type, T total, CategoryType category, ReasonType reason) {
    if (total >= 0) SetResource(type, static_cast<uint64_t>(total), category, reason);
  }
  void UpdateEnergy();                             // a point has regenerated

  // Records by id; these are added when missing.
  Ptr<GlovesData> GetGloves(int32_t id);
  Ptr<ArtifactsData> GetArtifacts(int32_t id);
  Ptr<BannerData> GetBannerById(int32_t id);
  Ptr<ArtifactsData> EventArtifact();              // none when the event has none
  Ptr<BannerData> EventBanner();
  Ptr<BannerData> EqipedBanner();
  Ptr<GlovesData> WearingGloves();
  Ptr<GlovesData> EventGloves();
  Ptr<MainEventData> SpinData() const;             // of the running spin event; none when another kind runs

  // Look-ups; none when there is no such thing.
  Ptr<ItemData> GetGadget(std::string_view id) const;
  Ptr<ItemData> GetEquipment(std::string_view id) const;
  Ptr<ItemData> GetJewelry(std::string_view id) const;
  Ptr<Booster> GetBooster(std::string_view keyword) const;
  Ptr<TimeActivity> GetTimeActiveById(int32_t id) const;
  Ptr<GmDatum> GetGmDatumById(int32_t id) const;
  Ptr<ItemData> GetEquipGadget(FigureType type) const;
  Ptr<ItemData> GetEquipEquipment(EquipmentType type) const;
  Ptr<ItemData> GetEquipJewelry(JewelrySlotType slot) const;
  Ptr<ItemData> GetEquipJewelry(JewelryType type) const;

  List<Ptr<ItemData>> GetWearingGadgets() const;
  List<Ptr<ItemData>> GetWearingEquipment(bool visibleOnly = false) const;
  List<Ptr<ItemData>> GetNewGadgets(FigureType type) const;           // new and not worn
  List<Ptr<ItemData>> GetNewEquipment(EquipmentType type) const;      // new and not worn
  List<Ptr<ItemData>> GetNewJewelries(JewelryType type) const;        // new, worn or not
  List<Ptr<ItemData>> GetFreeGadgets(FigureType type) const;          // not worn
  List<Ptr<ItemData>> GetFreeEquipment(EquipmentType type) const;
  List<Ptr<ItemData>> GetFreeJewelry(JewelryType type) const;
  List<Text> Skins() const;

  bool HasGadgetType(FigureType type) const;
  bool HasEquipmentType(EquipmentType type) const;
  bool HasJewelryType(JewelryType type) const;
  bool HasNewJewelries(JewelryType type) const;
  bool HasSkin(const Text& name) const;
  bool HasGlove(int32_t id);
  bool HasEventGlovesMaxLevel();
  bool HasBanner(int32_t id) const;
  bool HasBanners() const;
  bool HasClan() const;
  bool IsIndicator(const Text& group) const;
  bool IsCollectionComplete(std::string_view keyword) const;
  bool IsCollectionDone(const JewelryCollectionData& entry);
  bool HasCollectionJewelry(std::string_view keyword, const Text& key) const;
  bool HasFreeTickets() const { return arena_ticket_free_cnt == 0; }

  int32_t GetWearingBanner() const;                // 0 when none shows
  uint64_t GetCountBooster() const;
  ArenaResultType ArenaResult() const;             // how the last battle ended for the player
  int64_t ServerTime() const;                      // seconds by the server's clock

  // The only way of awards into the state. One that is in it already, because an answer's totals hold it, says so itself
  // (IsHowSubResource) and changes nothing; so does one that comes a second time.
  void SetAwards(AwardItem& award, CategoryType category, ReasonType reason);
  void SetAwards(const List<Ptr<AwardItem>>& awards, CategoryType category, ReasonType reason);

  // Items. `price` is what the player paid in rubies.
  void AddGadget(const Ptr<ItemData>& item, int64_t price, CategoryType category, ReasonType reason);
  void AddGadget(const AwardItem& award, CategoryType category, ReasonType reason);
  void AddEquipment(const Ptr<ItemData>& item, int64_t price, CategoryType category, ReasonType reason);
  void AddEquipment(const AwardItem& award, CategoryType category, ReasonType reason);
  void AddJewelry(const Ptr<ItemData>& item, int64_t price, CategoryType category, ReasonType reason);
  void AddJewelry(AwardItem& award, CategoryType category, ReasonType reason);
  void AddGloves(AwardItem& award, CategoryType category, ReasonType reason);
  void AddArtifact(const AwardItem& award, CategoryType category, ReasonType reason);
  void AddBattleBanner(const AwardItem& award, CategoryType category, ReasonType reason);
  void AddSkin(const Text& name);
  void AddBoosters(std::string_view keyword, int64_t count);
  void SellGadget(const Ptr<ItemData>& item, const SellGadgetPack& answer);
  void SellEquipment(const Ptr<ItemData>& item, const SellArmorPack& answer);
  void FromSellJewelry(const Ptr<ItemData>& item, const SellJewelryPack& answer);
  void EquipGadget(std::string_view from, std::string_view to);
  void EquipArmor(std::string_view from, std::string_view to);
  void EquipJewelry(std::string_view from, std::string_view to, JewelrySlotType slot);
  void ClearGadgetNew(std::string_view id);
  void ClearEquipmentNew(std::string_view id);
  void ClearJewelryNew(std::string_view id);
  void AddCollectionJewelry(const Text& keyword, const Text& key);
  void ClearCollection(std::string_view keyword);

  // Merges: shop.
  void SetFromBuyCoins(const BuyCoinsPack& answer);
  void SetFromBuyEnergy(const BuyEnergyPack& answer);
  void SetFromBuyTickets(const BuyTicketsPack& answer);
  void SetFromBuyToken(const BuyTokenPack& answer);
  void SetFromBuyJewelryToken(const BuyJewelryTokenPack& answer);
  void SetFromBuyChest(const BuyChestPack& answer, ChestType type);
  void SetFromBuyBooster(const BuyBoosterPack& answer, BoosterType type);
  void SetFromEventOpenJewelryChest(const JewelryBoxOpenPack& answer, ChestOpenType type);
  void SetFromShop(const ShopPack& answer);

  // Merges: hero.
  void SetId(const Text& id);
  void SetFromHero(const HeroPack& answer);
  void SetFromUpgradeHealth(const UpgradeHealthPack& answer);
  void SetFromUpgradeDamage(const UpgradeDamagePack& answer);
  void SetFromUpgradeGadgetSlot(FigureType type, const UpgradeGadgetSlotPack& answer);
  void SetFromUpgradeArmorSlot(EquipmentType type, const UpgradeArmorSlotPack& answer);
  void SetFromUpgradeJewelrySlot(JewelrySlotType type, const UpgradeJewelrySlotPack& answer);
  void SetFromResetTalent(const ResetTalentPack& answer, uint64_t price);
  void SetFromUpgradeTalent(const UpgradeTalentPack& answer, int32_t id, const Text& type);
  void SetFromWearGloves(int32_t id);
  void SetFromBuyGloves(int32_t id, const BuyGlovesPack& answer);
  void SetFromEquipBattleBanner(int32_t id, const HeroWearBannerPack& answer);
  void SetFromVisibility(const VisibleEquipmentPack& answer);
  void SetFromVisibility(const VisibleBannerPack& answer);
  void SetFromChangeNick(const ChangeNickPack& answer, const Text& nick);

  // Merges: battle.
  void StartBattle();
  void SetFromAirstrike(const BattleAirstrikePack& answer);
  void SetFromRevive(const BattleStepPack& answer);
  void SetFromUseBooster(const BattleBoosterPack& answer, BoosterType type);
  void SetFromWinBattleAds(const AdsWinPack& answer);
  void SetFromJewelryEndBattle(const BattleStepPack& answer);
  void SetFromOpenChestPart(const ChestPartPack& answer, ChestOpenType type);

  // Merges: achievements and battle pass.
  void SetFromAchievementClaimReward(const Ptr<AchInfo>& info);
  void SetFromAchievementClaimStars(const AchievementClaimStarPack& answer);
  void SetFromAchievementClaimAllStars(const AchievementClaimAllStarPack& answer);
  void SetFromBuyLevelBattlepass(const BattlepassLevelBuyPack& answer);
  void SetFromBattlepassCollect(BattlePassType type, int32_t level, const BattlepassCollectPack& answer);
  void SetFromBattlepassCollectAll(const BattlepassCollectAllPack& answer);

  // Merges: global map.
  void SetMapData(const MapPack& answer);
  void SetFromClaim(const MapClaimResourcePack& answer, int32_t id);
  void SetFromRubyCollect(const MapClaimRubyPack& answer);
  void SetFromMapAllCollect(const MapClaimAllPack& answer);
  void SetFromUpgradeMine(int32_t id, const MapUpgradePack& answer);
  void SetFromUpgradeStorage(int32_t id, const MapUpgradePack& answer);

  // Merges: tower.
  void SetFromEndBattle(const BattleStepPack& answer);
  void SetFromTowerBoxOpen(const TowerBoxOpenPack& answer, ChestOpenType type);
  void SetTowerPerk(BonusesType type, int32_t level);
  void SetFromTowerUpgradePerk(const TowerPerkUpgradePack& answer);
  void SetFromBuyTowerKey(const TowerBuyKeyPack& answer);
  void SetFromSelectTower(const TowerSetSundayPack& answer, TowerType type);
  void SetFromCollectPath(const TowerCollectPathPack& answer, int32_t master, int32_t level);
  void SetFromCollectAll(const TowerCollectAllPack& answer);
  void SetFromTowerResetPath(const TowerResetPathPack& answer);

  // Merges: arena and duels.
  void SetFromArena(const ArenaPack& answer);
  void SetFromArenaBuyShop(const ArenaShopBuyPack& answer);
  void SetFromArenaBuyRatingBooster(const ArenaBuyRatingBoosterPack& answer, bool inBattle);
  void SetFromArenaAddHealth(const ArenaAddHealthPack& answer);
  void SetFromChangeRival(const ArenaChangeRivalsPack& answer);
  void SetFromDuelsBuyShop(const DuelsShopBuyPack& answer, AwardType type);
  void SetFromDuelsSubHealth(const DuelsBuyWeakHdPack& answer);
  void SetFromDuelsRivalChange(const DuelsRivalChangePack& answer);
  void SetFromDuelsData(const DuelsPack& answer);
  void SetFromClanData(const ClansPack& answer);

  // Merges: clans.
  void FromCreateClan(const ClansCreatePack& answer);
  void FromClanInvite();
  void FromClanLeave();
  void DeleteClan();
  void FromUpdateClan(const Ptr<Clan>& own);
  void FromClanChangeRank(const ClansChangeRankPack& answer);      // of the member whose state this is
  void SetFromBuildRoom(const ClansBuildStartPack& answer);
  void SetFromBuildSpeedup(const ClansBuildSpeedupPack& answer);
  void SetFromBuyClanTokens(const ClansBuyTokensPack& answer, int32_t count);

  // Merges: events.
  void FromResetHunt(const HuntResetPack& answer);
  void SetFromResetEvent(const MoonResetPack& answer);
  void SetFromBuyBattle(const HuntBuyBattlePack& answer);
  void SetFromBuyHuntTokens(const HuntBuyTokensPack& answer);
  void SetFromEventOpenChest(const HuntBoxOpenPack& answer, ChestOpenType type);
  void SetFromEventOpenChest(const MoonBoxOpenPack& answer, ChestOpenType type);
  void SetFromBuyTrophy(const HuntBuyTrophyPack& answer);
  void SetFromInitMapEvent(const Ptr<MoonPack>& answer);
  void SetFromInitHuntEvent(const Ptr<HuntPack>& answer);
  void SetFromBuyMapResEvent(const MoonBuyResourcePack& answer);
  void SetFromJoinHuntEvent(const HuntJoinPack& answer);
  void SetFromJoinMapEvent(const MoonJoinPack& answer);
  void SetFromCalendarCollect(int32_t day, const CalendarAdventCollectPack& answer);
  void SetFromEventSpin(const SpinDoSpinPack& answer, ChestOpenType type);
  void SetFromEventSpinClaim(const SpinClaimPack& answer);
  void SetFromSpinData(const SpinPack& answer);
  void SetFromClaimHuntToken(const HuntClaimTokenPack& answer);

 private:
  void SetFromEventBox(const EventBoxOpenPack& answer, CategoryType category, ReasonType reason);
  void SetDataArtifact(const List<int32_t>& levelAndValue);
  void CompleteRecords();                          // what an answer has emptied and everybody relies on
  void CompleteBoosters();
  void AddClanTopWins();
  void GatherTopAwards();
  static ReasonType BoosterReason(BoosterType type);
  void SetBoosterDiscount(BoosterType type, int32_t used);
  void AddAward(AwardItem& award, CategoryType category, ReasonType reason);
  void AddPieces(AwardItem& award, int32_t whole, CategoryType category, ReasonType reason);
  void AddArtifactPieces(AwardItem& award);
  void AddPremium(uint64_t days);
  void AddHeroLevels(const ItemData& upgrade);
  void AddEventPass(EventPassType type);
  void CompleteCollection(const Text& keyword);
  void AddItem(List<Ptr<ItemData>>& items, const Ptr<ItemData>& item, int64_t price, AwardType kind, CategoryType category,
               ReasonType reason);

  double _initEngineTime = 0;
};
