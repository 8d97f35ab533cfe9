// The whole state of one player: profile, items, resources, map, events, clan.
//
// MainServerData::Own() is the state of the player who plays on this device. It is one object for as long as the
// program runs, and every answer of "/main" replaces its contents. Other MainPacks hold the states of rivals and
// other players.
//
//   const auto& main = *MainServerData::Own();
//   uint64_t coins = main.GetResource(ResourceType::coins);
//
// Between two answers of "/main", each feature adds what its own requests have changed. It does so by the functions
// below, for example in game/shop/shop_merges.h:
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
struct Clan;
struct JewelryCollectionData;

ENUM(ArenaResultType, none, win, lose);

// The callbacks for changes of a resource. When an answer of "/main" replaces the contents of a MainPack, these
// callbacks stay. The main controller clears them before it loads the game again.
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

  // Items, worn or not.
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
  FIELD(bd_day_count, int32_t) = 0;                          // boosters bought at today's discount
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

  // The server doesn't send the rest.
  bool IsMy = false;                    // this is the state of the player on this device
  ::TalentData TalentData;
  Ptr<::BonusPlayer> BonusPlayer;
  Map<BonusesType, float> TowerPerks;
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

  // Call one of these once after the server's answer has been read: Init for another player, InitMy for the own
  // state.
  void Init();
  void InitMy();
  // Computes the damage that the jewelry slots add. Call it when a jewel or the level of a slot has changed.
  void CalculateJwelrySlot();
  void SetId(const Text& id) { profile->id = id; }

  // --- Resources ---

  // Returns 0 for a type that has no amount.
  uint64_t GetResource(ResourceType type) const;
  // AddResource ignores amounts that aren't above 0. SetResource ignores totals below 0, because an answer that
  // leaves a total out is read as -1. `category` and `reason` are for analytics.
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
  // Runs ChangeResourceAction for energy, because a point has regenerated.
  void UpdateEnergy();
  // Returns where an amount is stored, or null if it isn't a plain number. Writing there runs no callbacks.
  uint64_t* ResourceField(ResourceType type);

  // --- Awards ---

  // Add what the player has been awarded, and set IsHowSubResource in each award. An award that has this flag already
  // is skipped, because the state contains it: it came with the totals of an answer, or it has been added before.
  void SetAwards(AwardItem& award, CategoryType category, ReasonType reason);
  void SetAwards(const List<Ptr<AwardItem>>& awards, CategoryType category, ReasonType reason);

  // --- Gloves, artifacts and banners ---

  // If the player has no such record yet, these add one with level 0. They never return null.
  Ptr<GlovesData> GetGloves(int32_t id);
  Ptr<ArtifactsData> GetArtifacts(int32_t id);
  Ptr<BannerData> GetBannerById(int32_t id);
  Ptr<GlovesData> WearingGloves();
  Ptr<GlovesData> EventGloves();  // the gloves that the current event awards

  // These return null if there is none.
  Ptr<ArtifactsData> EventArtifact();
  Ptr<BannerData> EventBanner();
  Ptr<BannerData> EqipedBanner();

  int32_t GetWearingBanner() const;  // the id of the banner that others see, or 0
  bool HasGlove(int32_t id);
  bool HasEventGlovesMaxLevel();
  bool HasBanner(int32_t id) const;
  bool HasBanners() const;

  // --- Items ---

  // Return null if there is no such item.
  Ptr<ItemData> GetGadget(std::string_view id) const;
  Ptr<ItemData> GetEquipment(std::string_view id) const;
  Ptr<ItemData> GetJewelry(std::string_view id) const;

  // Return the worn item of a type, or null.
  Ptr<ItemData> GetEquipGadget(FigureType type) const;
  Ptr<ItemData> GetEquipEquipment(EquipmentType type) const;
  Ptr<ItemData> GetEquipJewelry(JewelrySlotType slot) const;
  Ptr<ItemData> GetEquipJewelry(JewelryType type) const;

  List<Ptr<ItemData>> GetWearingGadgets() const;
  List<Ptr<ItemData>> GetWearingEquipment(bool visibleOnly = false) const;
  // New items are those that the player hasn't looked at yet.
  List<Ptr<ItemData>> GetNewGadgets(FigureType type) const;  // without worn ones
  List<Ptr<ItemData>> GetNewEquipment(EquipmentType type) const;  // without worn ones
  List<Ptr<ItemData>> GetNewJewelries(JewelryType type) const;  // with worn ones
  // Free items are those that the hero doesn't wear.
  List<Ptr<ItemData>> GetFreeGadgets(FigureType type) const;
  List<Ptr<ItemData>> GetFreeEquipment(EquipmentType type) const;
  List<Ptr<ItemData>> GetFreeJewelry(JewelryType type) const;

  bool HasGadgetType(FigureType type) const;
  bool HasEquipmentType(EquipmentType type) const;
  bool HasJewelryType(JewelryType type) const;
  bool HasNewJewelries(JewelryType type) const;

  // Change what the hero wears: the item `from` comes off, the item `to` goes on. Both are ids and may be empty.
  void EquipGadget(std::string_view from, std::string_view to);
  void EquipArmor(std::string_view from, std::string_view to);
  void EquipJewelry(std::string_view from, std::string_view to, JewelrySlotType slot);
  // The player has looked at the item.
  void ClearGadgetNew(std::string_view id);
  void ClearEquipmentNew(std::string_view id);
  void ClearJewelryNew(std::string_view id);

  // Add an item, or replace the one with the same id. `price` is what the player has paid for it in rubies. For whole
  // awards call SetAwards.
  void AddGadget(const Ptr<ItemData>& item, int64_t price, CategoryType category, ReasonType reason);
  void AddGadget(const AwardItem& award, CategoryType category, ReasonType reason);
  void AddEquipment(const Ptr<ItemData>& item, int64_t price, CategoryType category, ReasonType reason);
  void AddEquipment(const AwardItem& award, CategoryType category, ReasonType reason);
  void AddJewelry(const Ptr<ItemData>& item, int64_t price, CategoryType category, ReasonType reason);
  void AddJewelry(AwardItem& award, CategoryType category, ReasonType reason);
  void AddGloves(AwardItem& award, CategoryType category, ReasonType reason);
  void AddArtifact(const AwardItem& award, CategoryType category, ReasonType reason);
  void AddBattleBanner(const AwardItem& award, CategoryType category, ReasonType reason);

  // --- Jewelry collections ---

  bool IsCollectionComplete(std::string_view keyword) const;
  // Returns whether the gloves or the banner that a collection awards have all stars. Then completing it again is
  // useless.
  bool IsCollectionDone(const JewelryCollectionData& entry);
  bool HasCollectionJewelry(std::string_view keyword, const Text& key) const;
  void AddCollectionJewelry(const Text& keyword, const Text& key);
  void ClearCollection(std::string_view keyword);

  // --- Boosters, skins and the rest ---

  Ptr<Booster> GetBooster(std::string_view keyword) const;  // null if there is none
  uint64_t GetCountBooster() const;  // of all types together
  void AddBoosters(std::string_view keyword, int64_t count);
  // Sets how many of today's cheaper boosters the player has bought. Numbers below 1 change nothing.
  void SetBoosterDiscount(BoosterType type, int32_t used);
  // Returns the reason that analytics expects for the purchase of a booster.
  static ReasonType BoosterReason(BoosterType type);

  List<Text> Skins() const;
  bool HasSkin(const Text& name) const;
  void AddSkin(const Text& name);

  Ptr<TimeActivity> GetTimeActiveById(int32_t id) const;  // null if there is none at this place of the map
  Ptr<GmDatum> GetGmDatumById(int32_t id) const;  // null if the player has no mine there
  Ptr<MainEventData> SpinData() const;  // null if the current event isn't a spin event
  void SetTowerPerk(BonusesType type, int32_t level);

  bool HasClan() const;
  bool IsIndicator(const Text& group) const;
  bool HasFreeTickets() const { return arena_ticket_free_cnt == 0; }
  ArenaResultType ArenaResult() const;  // whether the player on this device won or lost against this rival
  int64_t ServerTime() const;  // seconds by the server's clock, now

 private:
  // Preparing the state.
  void CompleteRecords();
  void CompleteBoosters();
  void AddClanTopWins();
  void GatherTopAwards();

  // Changing resources.
  void AddToStock(ResourceType type, uint64_t amount);
  uint64_t ReplaceStock(ResourceType type, uint64_t total);

  // Adding awards, by their types.
  void AddAward(AwardItem& award, CategoryType category, ReasonType reason);
  void AddItem(List<Ptr<ItemData>>& items, const Ptr<ItemData>& item, int64_t price, AwardType kind,
               CategoryType category, ReasonType reason);
  void AddPieceToCollection(AwardItem& award);
  void AddPieces(AwardItem& award, int32_t piecesForWhole, CategoryType category, ReasonType reason);
  void AddEventPieces(AwardItem& award, CategoryType category, ReasonType reason);
  void AddArtifactPieces(AwardItem& award);
  void AddPremium(uint64_t days);
  void AddHeroLevels(const ItemData& upgrade);
  void AddEventPass(EventPassType type);
  void CompleteCollection(const Text& keyword);

  double _initEngineTime = 0;  // when Init ran, by gameClock.now()
};
