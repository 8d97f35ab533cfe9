// MainPack is the whole state of one player: profile, items, resources, map, events and clan.
//
// MainServerData::Own() is the state of the player on this device. It is always the same object: each answer of
// "/main" replaces its contents. Other MainPacks hold the states of rivals and other players.
//
//   const auto& main = *MainServerData::Own();
//   uint64_t coins = main.GetResource(ResourceType::coins);
//
// Other requests also change the player's state, for example a purchase. The feature that sends such a request
// then updates the MainPack from the answer. It does this in a function like the following, from
// game/shop/shop_merges.h:
//
//   SetFromBuyCoins(*MainServerData::Own(), *answer);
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
struct BannerItem;
struct Clan;
struct JewelryCollectionData;

ENUM(ArenaResultType, none, win, lose);

// The callbacks that run when the amount of a resource changes. They are stored in MainServerData::Own(), and must
// stay there when a new answer of "/main" is moved into this object. So moving a ResourceAction changes nothing.
struct ResourceAction : Action<ResourceType, uint64_t> {
  ResourceAction() = default;
  ResourceAction(ResourceAction&&) noexcept {}
  ResourceAction& operator=(ResourceAction&&) noexcept { return *this; }
};

struct MainPack : ReceiveData {
  RECORD(MainPack, ReceiveData);
  FIELD(profile, Ptr<Profile>);
  FIELD(campaign_data, Ptr<CampaignData>);  // may be null
  FIELD(tal_data, Text);                    // the text that TalentData is read from

  // All items that the player has, worn or not.
  FIELD(gadgets, List<Ptr<ItemData>>);
  FIELD(equipment, List<Ptr<ItemData>>);
  FIELD(jewelry, List<Ptr<ItemData>>);
  FIELD(boosters, List<Ptr<Booster>>);

  FIELD(top_wins, List<Ptr<TopWin>>);         // leaderboard rewards that the player gets now
  FIELD(my_top_place, int32_t) = 0;           // the player's place among today's winners; 0 without one
  FIELD(ach_info, Ptr<AchInfo>);
  FIELD(gm_data, List<Ptr<GmDatum>>);         // the player's mines on the map
  FIELD(time_activities_new, List<Ptr<TimeActivity>>);
  FIELD(indicators, List<Text>);              // the IndicatorMainType groups whose red dots the server switches on
  FIELD(quests_open, bool) = false;           // the quests open by themselves after the start
  FIELD(gloves, List<Ptr<GlovesData>>);
  FIELD(premium, Ptr<PremiumData>);           // may be null
  FIELD(energy, Ptr<EnergyData>);             // may be null
  FIELD(result, Text);                        // how the last battle against this rival ended; see ArenaResult()
  FIELD(arena_ticket_free_cnt, int32_t) = 0;  // how often the player has taken free tickets today
  FIELD(arena_tickets, uint64_t) = 0;
  FIELD(last_arena_season, Ptr<LastArenaSeason>);  // may be null
  FIELD(booster_discount_keyword, Text);      // the booster that is cheaper today

  // Events. Only one event runs at a time, but the player has data for each of them.
  FIELD(current_event, Ptr<CurrentEvent>);
  FIELD(advent, Ptr<AdventEvent>);
  FIELD(hunt_event_data, Ptr<MainEventData>);
  FIELD(moon_event_data, Ptr<MainEventData>);  // for all events of the type `eventmap`
  FIELD(spin_hunt_2_event_data, Ptr<MainEventData>);
  FIELD(spin_hunt_3_event_data, Ptr<MainEventData>);
  FIELD(spin_mothership_event_data, Ptr<MainEventData>);
  FIELD(spin_deep_mine_event_data, Ptr<MainEventData>);
  FIELD(spin_zombie_event_data, Ptr<MainEventData>);
  FIELD(spin_moon_event_data, Ptr<MainEventData>);
  FIELD(spin_hunt_event_data, Ptr<MainEventData>);
  FIELD(spin_volcano_event_data, Ptr<MainEventData>);
  FIELD(spin_bandits_event_data, Ptr<MainEventData>);

  FIELD(skins, Text);                                        // joined by ","
  FIELD(artifacts, List<Ptr<ArtifactsData>>);
  FIELD(banners, List<Ptr<BannerData>>);
  FIELD(server_time, int64_t) = 0;                           // not read; ServerTime() takes the profile's stamp
  FIELD(tower_data, Ptr<TowerData>);
  FIELD(tower_perks, List<Ptr<TowerPerkData>>);
  FIELD(duel_seasons, List<Ptr<DuelSeason>>);
  FIELD(server_announce, Ptr<AnnounceData>);                 // may be null
  FIELD(bd_day_count, int32_t) = 0;                          // how many boosters were bought at today's discount
  FIELD(clan, Ptr<Clan>);                                    // has an empty id if the player is in no clan
  FIELD(clan_invited, bool) = false;
  FIELD(duel, Ptr<DuelData>);
  FIELD(duel_finished, Ptr<DuelFinishedData>);
  FIELD(play_count, int32_t) = 0;                            // battles that the player has begun
  FIELD(collection, List<Ptr<Collection>>);
  FIELD(duel_season_finished, Ptr<DuelSeasonFinishedData>);  // may be null
  FIELD(current_battlepass, Ptr<CurrentBattlepass>);
  FIELD(battlepass, Ptr<Battlepass>);
  FIELD(JewelryBox, Ptr<JewelryBoxData>);

  // The fields below are set by the client. The server doesn't send them.
  bool IsMy = false;                    // this is the state of the player on this device
  ::TalentData TalentData;
  Ptr<::BonusPlayer> BonusPlayer;
  Map<BonusesType, float> TowerPerks;   // the sum of all `tower_perks` of each type, in per cent
  List<Ptr<AwardItem>> TopAwards;       // the sum of all `top_wins`, with one award for each type
  uint64_t ValorMarks = 0;
  uint64_t RatingBooster = 0;
  uint64_t StartBattleCoins = 0;        // the player's coins when the last battle began
  bool IsUpdateShopData = true;         // the shop must load its data again before it opens
  ResourceAction ChangeResourceAction;  // runs after every change of a resource, with its type and new amount

  MainPack();
  MainPack(MainPack&&);
  MainPack& operator=(MainPack&&);
  ~MainPack();

  // --- Preparing the state ---

  // These functions prepare a state that has just arrived from the server. Call InitMy() for the player on this
  // device, and Init() for any other player.
  void Init();
  void InitMy();
  // Computes the damage that each jewelry slot adds. Call it when the hero has changed a jewel, or when a slot
  // has a new level.
  void CalculateJwelrySlot();
  void SetId(const Text& id) { profile->id = id; }

  // --- Resources ---

  // Returns how much of a resource the player has. Returns 0 for a type that isn't counted.
  uint64_t GetResource(ResourceType type) const;
  // AddResource adds an amount to a resource, and SetResource replaces the total. Both run ChangeResourceAction
  // and report the change to analytics with `category` and `reason`. A negative number changes nothing, because
  // -1 means that the server's answer has no number.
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
  // Runs ChangeResourceAction for the energy. Call it when the player has regained a point, because energy grows
  // without a call of AddResource.
  void UpdateEnergy();
  // Returns a pointer to the field that stores the amount of a resource. Returns null for resources that aren't
  // stored as one number, such as energy. Writing to the field runs no callbacks.
  uint64_t* ResourceField(ResourceType type);
  const uint64_t* ResourceField(ResourceType type) const { return const_cast<MainPack*>(this)->ResourceField(type); }

  // --- Awards ---

  // These functions add awards to the player's state. Each award is added only once, even if you call them again.
  // The award's flag IsHowSubResource means "is already part of the player's state".
  void SetAwards(AwardItem& award, CategoryType category, ReasonType reason);
  void SetAwards(const List<Ptr<AwardItem>>& awards, CategoryType category, ReasonType reason);

  // --- Gloves, artifacts and banners ---

  // These functions return the player's record of a pair of gloves, an artifact or a banner. If he has none with
  // this id, they add a record with level 0. So they never return null.
  Ptr<GlovesData> GetGloves(int32_t id);
  Ptr<ArtifactsData> GetArtifacts(int32_t id);
  Ptr<BannerData> GetBannerById(int32_t id);
  Ptr<GlovesData> WearingGloves();
  Ptr<GlovesData> EventGloves();  // the gloves that the current event awards

  // These functions return the artifact and the banner of the current event, and the banner that the player has
  // chosen. Each returns null if there is none.
  Ptr<ArtifactsData> EventArtifact();
  Ptr<BannerData> EventBanner();
  Ptr<BannerData> EqipedBanner();

  int32_t GetWearingBanner() const;  // the id of the banner that others see, or 0
  bool HasGlove(int32_t id);
  bool HasEventGlovesMaxLevel();
  bool HasBanner(int32_t id) const;
  bool HasBanners() const;

  // --- Items ---

  // These functions return the item with this id, or null.
  Ptr<ItemData> GetGadget(std::string_view id) const;
  Ptr<ItemData> GetEquipment(std::string_view id) const;
  Ptr<ItemData> GetJewelry(std::string_view id) const;

  // These functions return the item that the hero wears in this slot, or null.
  Ptr<ItemData> GetEquipGadget(FigureType type) const;
  Ptr<ItemData> GetEquipEquipment(EquipmentType type) const;
  Ptr<ItemData> GetEquipJewelry(JewelrySlotType slot) const;
  Ptr<ItemData> GetEquipJewelry(JewelryType type) const;

  List<Ptr<ItemData>> GetWearingGadgets() const;
  List<Ptr<ItemData>> GetWearingEquipment(bool visibleOnly = false) const;
  // These functions return the items of a type that the player has won but not looked at yet. Worn items are left
  // out, except for jewels: the server puts a new jewel on the hero at once if a slot is empty.
  List<Ptr<ItemData>> GetNewGadgets(FigureType type) const;
  List<Ptr<ItemData>> GetNewEquipment(EquipmentType type) const;
  List<Ptr<ItemData>> GetNewJewelries(JewelryType type) const;
  // These functions return the items of a type that the hero doesn't wear.
  List<Ptr<ItemData>> GetFreeGadgets(FigureType type) const;
  List<Ptr<ItemData>> GetFreeEquipment(EquipmentType type) const;
  List<Ptr<ItemData>> GetFreeJewelry(JewelryType type) const;

  bool HasGadgetType(FigureType type) const;
  bool HasEquipmentType(EquipmentType type) const;
  bool HasJewelryType(JewelryType type) const;
  bool HasNewJewelries(JewelryType type) const;

  // These functions make the hero take off the item `from` and put on the item `to`. Both parameters are ids of
  // items, and can be empty.
  void EquipGadget(std::string_view from, std::string_view to);
  void EquipArmor(std::string_view from, std::string_view to);
  void EquipJewelry(std::string_view from, std::string_view to, JewelrySlotType slot);
  // These functions mark an item as seen, because the player has looked at it.
  void ClearGadgetNew(std::string_view id);
  void ClearEquipmentNew(std::string_view id);
  void ClearJewelryNew(std::string_view id);

  // These functions add an item. If the player has an item with the same id, the new one replaces it. `price` is
  // what the player has paid, in rubies. To add awards, call SetAwards().
  void AddGadget(const Ptr<ItemData>& item, int64_t price, CategoryType category, ReasonType reason);
  void AddEquipment(const Ptr<ItemData>& item, int64_t price, CategoryType category, ReasonType reason);
  void AddJewelry(const Ptr<ItemData>& item, int64_t price, CategoryType category, ReasonType reason);

  // --- Jewelry collections ---

  bool IsCollectionComplete(std::string_view keyword) const;
  // Returns whether the player can't win anything more from a collection, because its gloves or its banner have all
  // stars already.
  bool IsCollectionDone(const JewelryCollectionData& entry);
  bool HasCollectionJewelry(std::string_view keyword, const Text& key) const;
  void AddCollectionJewelry(const Text& keyword, const Text& key);
  void ClearCollection(std::string_view keyword);

  // --- Boosters, skins and the rest ---

  Ptr<Booster> GetBooster(std::string_view keyword) const;  // null if there is none
  uint64_t GetCountBooster() const;                         // of all types together
  void AddBoosters(std::string_view keyword, int64_t count);
  // In spite of its name, stores how many boosters of this type the player has bought at today's discount.
  // Numbers below 1 change nothing.
  void SetBoosterDiscount(BoosterType type, int32_t used);
  // Returns the ReasonType with which analytics reports the purchase of a booster.
  static ReasonType BoosterReason(BoosterType type);

  List<Text> Skins() const;
  bool HasSkin(const Text& name) const;
  void AddSkin(const Text& name);

  Ptr<TimeActivity> GetTimeActiveById(int32_t id) const;  // null if there is none at this place of the map
  Ptr<GmDatum> GetGmDatumById(int32_t id) const;          // null if the player has no mine there
  Ptr<MainEventData> SpinData() const;                    // null if the current event isn't a spin event
  // Updates TowerPerks when a perk from the tower has risen by one level, to `level`.
  void SetTowerPerk(BonusesType type, int32_t level);

  bool HasClan() const;
  bool IsIndicator(const Text& group) const;
  bool HasFreeTickets() const { return arena_ticket_free_cnt == 0; }
  ArenaResultType ArenaResult() const;  // whether the player on this device won or lost against this rival
  int64_t ServerTime() const;           // seconds by the server's clock, now

 private:
  // --- Steps of Init() and InitMy() ---
  void CompleteRecords();
  void AddFirstGloves();
  void CompleteBoosters();
  void AddClanTopWins();
  void GatherTopAwards();

  // --- Steps of AddResource() and SetResource() ---
  void AddToStock(ResourceType type, uint64_t amount);
  uint64_t ReplaceStock(ResourceType type, uint64_t total);

  // --- Steps of SetAwards() ---
  void AddAward(AwardItem& award, CategoryType category, ReasonType reason);  // calls one of the others
  void AddGadget(const AwardItem& award, CategoryType category, ReasonType reason);
  void AddEquipment(const AwardItem& award, CategoryType category, ReasonType reason);
  void AddJewelry(AwardItem& award, CategoryType category, ReasonType reason);
  void AddGloves(AwardItem& award, CategoryType category, ReasonType reason);
  void AddArtifact(const AwardItem& award, CategoryType category, ReasonType reason);
  void AddBattleBanner(const AwardItem& award, CategoryType category, ReasonType reason);
  void SetBannerLevel(const BannerItem& info, int32_t level, CategoryType category, ReasonType reason);
  void AddItem(List<Ptr<ItemData>>& items, const Ptr<ItemData>& item, int64_t price, AwardType kind,
               CategoryType category, ReasonType reason);
  void ReportItem(const ItemData& item, int64_t price, AwardType kind, CategoryType category, ReasonType reason);
  void AddPieceToCollection(AwardItem& award);
  List<Text> FoundPieces(const Text& collectionName) const;
  void AddPieces(AwardItem& award, CategoryType category, ReasonType reason);
  void AddEventPieces(AwardItem& award, CategoryType category, ReasonType reason);
  void AddArtifactPieces(AwardItem& award);
  void AddPremium(uint64_t days);
  void AddHeroLevels(const ItemData& upgrade);
  void AddEventPass(EventPassType type);
  void RestartCollection(const Text& keyword);

  double _initEngineTime = 0;  // when Init ran, by gameClock.now()
};
