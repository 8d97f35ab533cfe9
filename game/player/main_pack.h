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

ENUM(ArenaResultType, none, win, lose);

// Who listens to changes of the resources. A refresh of the state leaves them alone; the hub clears them when it has
// loaded it anew.
struct ResourceAction : Action<ResourceType, uint64_t> {
  ResourceAction() = default;
  ResourceAction(ResourceAction&&) noexcept {}
  ResourceAction& operator=(ResourceAction&&) noexcept { return *this; }
};

// One player's state: the own one, or that of a rival or another player. The own one is a single object for the life of
// the process, which every "/main" refreshes in place. Answers change it only through the operations below; each change
// of a resource is told to analytics and then to ChangeResourceAction.
//
// Each feature merges its own answers into the state, for example the shop in game/shop/shop_merges.h:
//
//   SetFromBuyCoins(*MainServerData::Own(), *answer);
struct MainPack : ReceiveData {
  RECORD(MainPack, ReceiveData);
  FIELD(profile, Ptr<Profile>);
  FIELD(campaign_data, Ptr<CampaignData>);  // may be absent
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
  FIELD(indicators, List<Text>);  // red dots that the server lights
  FIELD(quests_open, bool) = false;
  FIELD(gloves, List<Ptr<GlovesData>>);
  FIELD(premium, Ptr<PremiumData>);  // may be absent
  FIELD(energy, Ptr<EnergyData>);  // may be absent
  FIELD(result, Text);  // a rival's: how the last battle against him ended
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
  FIELD(skins, Text);  // joined by ","
  FIELD(artifacts, List<Ptr<ArtifactsData>>);
  FIELD(banners, List<Ptr<BannerData>>);
  FIELD(server_time, int64_t) = 0;
  FIELD(tower_data, Ptr<TowerData>);
  FIELD(tower_perks, List<Ptr<TowerPerkData>>);
  FIELD(duel_seasons, List<Ptr<DuelSeason>>);
  FIELD(server_announce, Ptr<AnnounceData>);  // may be absent
  FIELD(bd_day_count, int32_t) = 0;
  FIELD(clan, Ptr<Clan>);  // an empty id: no clan
  FIELD(clan_invited, bool) = false;
  FIELD(duel, Ptr<DuelData>);
  FIELD(duel_finished, Ptr<DuelFinishedData>);
  FIELD(play_count, int32_t) = 0;
  FIELD(collection, List<Ptr<Collection>>);
  FIELD(duel_season_finished, Ptr<DuelSeasonFinishedData>);  // may be absent
  FIELD(current_battlepass, Ptr<CurrentBattlepass>);
  FIELD(battlepass, Ptr<Battlepass>);
  FIELD(JewelryBox, Ptr<JewelryBoxData>);

  // What the client keeps beside it.
  Map<BonusesType, float> TowerPerks;
  uint64_t StartBattleCoins = 0;  // coins when the last battle began
  List<Ptr<AwardItem>> TopAwards;  // of all leaderboard rewards, one of each kind
  uint64_t ValorMarks = 0;
  uint64_t RatingBooster = 0;
  ::TalentData TalentData;
  Ptr<::BonusPlayer> BonusPlayer;
  bool IsMy = false;  // the player's own
  bool IsUpdateShopData = true;  // the shop has to load its data anew
  ResourceAction ChangeResourceAction;  // (type, new total)

  MainPack();
  MainPack(MainPack&&);
  MainPack& operator=(MainPack&&);
  ~MainPack();

  // Prepares any player's state after reading.
  void Init();
  // Prepares the player's own: Init and everything that runs, counts or rewards.
  void InitMy();
  void CalculateJwelrySlot();
  void SetId(const Text& id) { profile->id = id; }

  // Resources. What has no amount reads 0; a total below 0 means that the answer had none and changes nothing.
  uint64_t GetResource(ResourceType type) const;
  uint64_t* ResourceField(ResourceType type);  // where it is kept; who writes there tells nobody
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
  void UpdateEnergy();  // a point has regenerated

  // Records by id; these are added when missing.
  Ptr<GlovesData> GetGloves(int32_t id);
  Ptr<ArtifactsData> GetArtifacts(int32_t id);
  Ptr<BannerData> GetBannerById(int32_t id);
  Ptr<ArtifactsData> EventArtifact();  // none when the event has none
  Ptr<BannerData> EventBanner();
  Ptr<BannerData> EqipedBanner();
  Ptr<GlovesData> WearingGloves();
  Ptr<GlovesData> EventGloves();
  Ptr<MainEventData> SpinData() const;  // of the running spin event; none when another kind runs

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
  List<Ptr<ItemData>> GetNewGadgets(FigureType type) const;  // new and not worn
  List<Ptr<ItemData>> GetNewEquipment(EquipmentType type) const;  // new and not worn
  List<Ptr<ItemData>> GetNewJewelries(JewelryType type) const;  // new, worn or not
  List<Ptr<ItemData>> GetFreeGadgets(FigureType type) const;  // not worn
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

  int32_t GetWearingBanner() const;  // 0 when none shows
  uint64_t GetCountBooster() const;
  ArenaResultType ArenaResult() const;  // how the last battle ended for the player
  int64_t ServerTime() const;  // seconds by the server's clock

  // The only way of awards into the state. One that is in it already, because an answer's totals hold it, says so
  // itself (IsHowSubResource) and changes nothing; so does one that comes a second time.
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
  void SetBoosterDiscount(BoosterType type, int32_t used);  // how many the player has bought at a discount today
  static ReasonType BoosterReason(BoosterType type);  // what analytics hears when one is paid for
  void SetTowerPerk(BonusesType type, int32_t level);
  void EquipGadget(std::string_view from, std::string_view to);
  void EquipArmor(std::string_view from, std::string_view to);
  void EquipJewelry(std::string_view from, std::string_view to, JewelrySlotType slot);
  void ClearGadgetNew(std::string_view id);
  void ClearEquipmentNew(std::string_view id);
  void ClearJewelryNew(std::string_view id);
  void AddCollectionJewelry(const Text& keyword, const Text& key);
  void ClearCollection(std::string_view keyword);

 private:
  void CompleteRecords();  // what an answer has emptied and everybody relies on
  void CompleteBoosters();
  void AddClanTopWins();
  void GatherTopAwards();
  void AddAward(AwardItem& award, CategoryType category, ReasonType reason);
  void AddPieces(AwardItem& award, int32_t whole, CategoryType category, ReasonType reason);
  void AddArtifactPieces(AwardItem& award);
  void AddPremium(uint64_t days);
  void AddHeroLevels(const ItemData& upgrade);
  void AddEventPass(EventPassType type);
  void CompleteCollection(const Text& keyword);
  void AddItem(List<Ptr<ItemData>>& items, const Ptr<ItemData>& item, int64_t price, AwardType kind,
               CategoryType category, ReasonType reason);

  double _initEngineTime = 0;
};
