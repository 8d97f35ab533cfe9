// The rules that switch most red dots on and off. Each rule decides by the player's state in MainPack. A rule
// also checks whether the player can use the feature already, because a red dot mustn't lead to a locked screen.
#include <algorithm>

#include "game/config/app_settings.h"
#include "game/config/files/achievements_setting_data.h"
#include "game/config/files/battlepass_setting_data.h"
#include "game/config/files/map_setting_data.h"
#include "game/config/files/quests_setting_data.h"
#include "game/config/saves/save_indicator_setting_data.h"
#include "game/config/saves/save_map_setting_data.h"
#include "game/core/find.h"
#include "game/core/string_extensions.h"
#include "game/player/clan.h"
#include "game/player/indicators/indicator_controller.h"
#include "game/player/main_pack.h"

namespace {
using Rule = IndicatorController::Rule;

bool HasLevel(const MainPack& main, int level) { return main.profile->level >= level; }

bool HasResource(const MainPack& main, ResourceType type, int64_t amount) {
  return std::cmp_greater_equal(main.GetResource(type), amount);
}

// Returns whether the player can use a feature already. `isOpen` is empty until the feature has set it.
bool IsFeatureOpen(const std::function<bool()>& isOpen) { return isOpen && isOpen(); }

// Returns whether the server has switched on this group of red dots. (A red dot on a button tells that there is
// something new behind it.) The group is off again when the player has looked at it.
bool IsGroupOn(IndicatorMainType group) { return IndicatorController::IsExists(group); }

// Returns a rule for a signal that is on while its whole group is on. The server switches groups on.
Rule GroupRule(IndicatorMainType group) {
  return [group](const MainPack&) { return IsGroupOn(group); };
}

// --- The hero ---

// Returns whether the player can pay for an upgrade of the hero's damage or health. `heroLevel` is the present
// level of this damage or health. It can't become higher than the player's own level.
bool CanUpgradeHero(const MainPack& main, const Text& heroLevel, uint64_t price) {
  bool isBelowLimit = StringExtensions::ToInt(heroLevel) < main.profile->level;
  return isBelowLimit && main.GetResource(ResourceType::coins) >= price;
}

bool CanUpgradeDamage(const MainPack& main) {
  return CanUpgradeHero(main, main.profile->damage_level, main.profile->damage_up_coins);
}

bool CanUpgradeHealth(const MainPack& main) {
  return CanUpgradeHero(main, main.profile->health_level, main.profile->health_up_coins);
}

bool HasNewGloves(const MainPack& main) {
  return HasLevel(main, AppSettings::Global()->gloves_open_level) && SaveIndicatorSettingData::HasGloves();
}

// Returns whether the player can use gloves now, but has never looked at them.
bool MustDiscoverGloves(const MainPack& main) {
  const auto& global = *AppSettings::Global();
  return HasLevel(main, global.gloves_open_level) && !global.OpenedGloves();
}

void AddHeroRules(IndicatorController& controller) {
  controller.SetRule<HeroIndicatorSignal>(GroupRule(IndicatorMainType::hero));
  controller.SetRule<HomeDamageUpgrade>(CanUpgradeDamage);
  controller.SetRule<HomeHealthUpgrade>(CanUpgradeHealth);
  controller.SetRule<TalentsIndicatorSignal>(GroupRule(IndicatorMainType::talents));
  controller.SetRule<HeroNewSkinSignal>([](const MainPack&) { return SaveIndicatorSettingData::HasSkins(); });
  controller.SetRule<BannerNewSignal>([](const MainPack&) { return SaveIndicatorSettingData::HasBanners(); });
  controller.SetRule<GlovesNewSignal>(HasNewGloves);
  controller.SetRule<GlovesIndicatorSignal>(MustDiscoverGloves);
}

// --- New items ---

// Returns whether the player's level is high enough to wear at least one of the items.
bool CanWearAny(const MainPack& main, const List<Ptr<ItemData>>& items) {
  return std::ranges::any_of(items, [&](const auto& item) { return HasLevel(main, item->level); });
}

// Returns the rule for an element's red dot: it is on while the player has a new gadget of this element that can
// be worn now.
Rule NewGadgetRule(FigureType type) {
  return [type](const MainPack& main) {
    const auto& openLevels = AppSettings::Global()->gadget_slot_from_camp_level;
    bool isSlotOpen = main.GetEquipGadget(type) || !openLevels.IsLock(type, main.profile->level);
    return isSlotOpen && CanWearAny(main, main.GetNewGadgets(type));
  };
}

Rule NewEquipmentRule(EquipmentType type) {
  return [type](const MainPack& main) {
    const auto& openLevels = AppSettings::Global()->equipment_type_from_camp_level;
    bool isSlotOpen = !openLevels.IsLock(type, main.profile->level);
    return isSlotOpen && CanWearAny(main, main.GetNewEquipment(type));
  };
}

// Returns the rule for new jewels of a type, such as rings. The slots for rings open when the player gets his first
// ring, which the server puts on the hero at once.
Rule NewJewelryRule(JewelryType type) {
  return [type](const MainPack& main) {
    bool isSlotOpen = main.GetEquipJewelry(type) != nullptr;
    return isSlotOpen && CanWearAny(main, main.GetNewJewelries(type));
  };
}

// --- Slots that can be upgraded ---

// Returns whether the player can pay for the upgrade of a slot. An upgrade costs either tokens (`price`) or
// golden tokens (`goldPrice`). The other price is 0.
bool CanPayTokens(const MainPack& main, uint64_t price, ResourceType tokens, uint64_t goldPrice,
                  ResourceType goldTokens) {
  if (price != 0) return main.GetResource(tokens) >= price;
  return main.GetResource(goldTokens) >= goldPrice;
}

// Returns the rule for the red dot of a slot that can be upgraded. The slot must hold an item, and the player must
// be able to pay for the upgrade.
Rule UpgradeRule(FigureType type) {
  return [type](const MainPack& main) {
    bool isOpen = HasLevel(main, AppSettings::Global()->gadget_slot_upgrade_open_level);
    if (!isOpen || !main.GetEquipGadget(type)) return false;

    const auto& profile = *main.profile;
    return CanPayTokens(main, profile.GetTokenUpgradeGadget(type), ResourceType::gadget_tokens,
                        profile.GetGoldTokenUpgradeGadget(type), ResourceType::gadget_tokens_gold);
  };
}

Rule UpgradeRule(EquipmentType type) {
  return [type](const MainPack& main) {
    bool isOpen = HasLevel(main, AppSettings::Global()->equipment_type_upgrade_open_level);
    if (!isOpen || !main.GetEquipEquipment(type)) return false;

    const auto& profile = *main.profile;
    return CanPayTokens(main, profile.GetTokenUpgradeArmor(type), ResourceType::equipment_tokens,
                        profile.GetGoldTokenUpgradeArmor(type), ResourceType::equipment_tokens_gold);
  };
}

Rule UpgradeRule(JewelrySlotType slot) {
  return [slot](const MainPack& main) {
    if (!main.GetEquipJewelry(slot)) return false;
    return HasResource(main, ResourceType::jewelry_tokens, AppSettings::Global()->jewelry_slot_upgrade_price);
  };
}

void AddItemRules(IndicatorController& controller) {
  controller.SetRule<HeroGadgetFireSignal>(NewGadgetRule(FigureType::fire));
  controller.SetRule<HeroGadgetIceSignal>(NewGadgetRule(FigureType::ice));
  controller.SetRule<HeroGadgetElectroSignal>(NewGadgetRule(FigureType::electro));
  controller.SetRule<HeroGadgetPoisonSignal>(NewGadgetRule(FigureType::poison));
  controller.SetRule<HeroGadgetBeastSignal>(NewGadgetRule(FigureType::beast));
  controller.SetRule<HeroGadgetUpFireSignal>(UpgradeRule(FigureType::fire));
  controller.SetRule<HeroGadgetUpIceSignal>(UpgradeRule(FigureType::ice));
  controller.SetRule<HeroGadgetUpElectroSignal>(UpgradeRule(FigureType::electro));
  controller.SetRule<HeroGadgetUpPoisonSignal>(UpgradeRule(FigureType::poison));
  controller.SetRule<HeroGadgetUpBeastSignal>(UpgradeRule(FigureType::beast));

  controller.SetRule<HeroEquipHelmetSignal>(NewEquipmentRule(EquipmentType::helmet));
  controller.SetRule<HeroEquipArmorSignal>(NewEquipmentRule(EquipmentType::armor));
  controller.SetRule<HeroEquipBootsSignal>(NewEquipmentRule(EquipmentType::boots));
  controller.SetRule<HeroEquipUpHelmetSignal>(UpgradeRule(EquipmentType::helmet));
  controller.SetRule<HeroEquipUpArmorSignal>(UpgradeRule(EquipmentType::armor));
  controller.SetRule<HeroEquipUpBootsSignal>(UpgradeRule(EquipmentType::boots));

  controller.SetRule<HeroJewelryRingSignal>(NewJewelryRule(JewelryType::ring));
  controller.SetRule<HeroJewelryBraceletSignal>(NewJewelryRule(JewelryType::bracelet));
  controller.SetRule<HeroJewelryNecklaceSignal>(NewJewelryRule(JewelryType::necklace));
  controller.SetRule<HeroJewelryUpRing1Signal>(UpgradeRule(JewelrySlotType::ring_1));
  controller.SetRule<HeroJewelryUpRing2Signal>(UpgradeRule(JewelrySlotType::ring_2));
  controller.SetRule<HeroJewelryUpNecklaceSignal>(UpgradeRule(JewelrySlotType::necklace));
  controller.SetRule<HeroJewelryUpBracelet1Signal>(UpgradeRule(JewelrySlotType::bracelet_1));
  controller.SetRule<HeroJewelryUpBracelet2Signal>(UpgradeRule(JewelrySlotType::bracelet_2));
}

// --- The map ---

bool IsMapOpen(const MainPack& main) { return HasLevel(main, AppSettings::Global()->globalmap_open_level); }

bool IsArenaOpen(const MainPack& main) {
  return IsMapOpen(main) && HasLevel(main, AppSettings::Global()->arena_open_level);
}

bool IsOwnPlace(const MainPack& main, int32_t placeId) { return main.GetGmDatumById(placeId) != nullptr; }

// Returns whether the player's main base on the map has no more room for the coins that it produces.
bool IsMainBaseFull(const MainPack& main) {
  if (!IsMapOpen(main)) return false;

  auto place = FindFirst(AppSettings::Map()->globalmap,
                         [](const Globalmap& entry) { return entry.MapType() == MapType::main_baza; });
  auto mainBase = place ? main.GetGmDatumById(place->id) : nullptr;
  return mainBase && mainBase->IsFull();
}

// Returns whether the map has a base or a boss that the player can fight but hasn't beaten yet.
bool CanAttackPlace(const MainPack& main) {
  if (!IsMapOpen(main)) return false;

  return std::ranges::any_of(AppSettings::Map()->globalmap, [&](const auto& place) {
    bool isTarget = place->MapType() == MapType::baza || place->MapType() == MapType::boss;
    return isTarget && HasLevel(main, place->level) && !IsOwnPlace(main, place->id);
  });
}

// Returns whether the map shows an activity for which `test` returns true. An activity is an opponent who appears
// at a place of the map for some time. The map hides activities at places that belong to the player.
template <class Test>
bool HasActivity(const MainPack& main, const Test& test) {
  if (!IsMapOpen(main)) return false;

  return std::ranges::any_of(main.time_activities_new, [&](const auto& activity) {
    int32_t placeId = activity->glo_id;
    bool isShown = activity->GetExpTime() > 0 && !IsOwnPlace(main, placeId);
    return isShown && test(*activity);
  });
}

bool HasNewActivity(const MainPack& main) {
  return HasActivity(main, [](const TimeActivity& activity) {
    bool isKnown = AppSettings::MapSave()->Get(activity.uniq_id) != nullptr;
    return !isKnown;
  });
}

bool CanFightActivity(const MainPack& main) {
  return HasActivity(main, [&](const TimeActivity& activity) { return HasLevel(main, activity.level); });
}

bool IsRubyMineFull(const MainPack& main) {
  if (!IsMapOpen(main) || !main.premium) return false;
  return main.premium->ruby_amount >= AppSettings::Global()->premium_ruby_mine_capacity;
}

// Returns whether the player can take today's free arena tickets. Players who still have several
// tickets get none.
bool CanTakeArenaTickets(const MainPack& main) {
  bool isInLeague = IsArenaOpen(main) && main.profile->league > 0;
  if (!isInLeague || !main.HasFreeTickets()) return false;
  return !HasResource(main, ResourceType::tickets, AppSettings::Global()->arena_limit_free_ticket);
}

// Returns whether the arena is open but the player has never entered it. ArenaController switches on the group
// `arena` at the first visit. This group has no red dots, and only remembers the visit.
bool MustDiscoverArena(const MainPack& main) {
  bool hasEnteredArena = IsGroupOn(IndicatorMainType::arena);
  return IsArenaOpen(main) && !hasEnteredArena;
}

void AddMapRules(IndicatorController& controller) {
  controller.SetRule<MapMainBaseSignal>(IsMainBaseFull);
  controller.SetRule<MapBaseAttackSignal>(CanAttackPlace);
  controller.SetRule<MapNewTimeActivitySignal>(HasNewActivity);
  controller.SetRule<MapTimeAttackSignal>(CanFightActivity);
  controller.SetRule<MapRubyMineSignal>(IsRubyMineFull);
  controller.SetRule<MapArenaFreeTicketsSignal>(CanTakeArenaTickets);
  controller.SetRule<MapArenaStartSignal>(MustDiscoverArena);
}

// --- The tower ---

bool HasPathReward(const TowerData& tower) { return tower.HasAdeptCollect() || tower.HasMasterCollect(); }

// Returns whether the player can restart the tower path now. A finished path restarts by itself after some time.
// Players who have the master row of rewards needn't wait.
bool CanRestartPath(const TowerData& tower) {
  auto lastLevel = std::ssize(AppSettings::Global()->tower_path_list);
  bool isFinished = lastLevel > 0 && tower.path_level == lastLevel;
  return isFinished && tower.HasMaster();
}

// Returns a rule for a signal of the tower. The signal is on if the tower is open to the player and `rule`
// returns true.
Rule TowerRule(bool (*rule)(const TowerData& tower)) {
  return [rule](const MainPack& main) {
    return IsFeatureOpen(IndicatorController::IsAvailable.Tower) && rule(*main.tower_data);
  };
}

void AddTowerRules(IndicatorController& controller) {
  controller.SetRule<TowerFreeKeySignal>(TowerRule([](const TowerData& tower) { return tower.HasFreeKey(); }));
  controller.SetRule<TowerAwardPathSignal>(TowerRule(HasPathReward));
  controller.SetRule<TowerNewPathSignal>(TowerRule(CanRestartPath));
}

// --- Achievements and quests ---

bool HasAchievementReward(const MainPack& main) {
  return main.ach_info->claim_coins != 0 || main.ach_info->claim_tal_pts != 0;
}

void AddQuestRules(IndicatorController& controller) {
  controller.SetRule<AchIndicatorSignal>(GroupRule(IndicatorMainType::achievements));
  controller.SetRule<AchStarSignal>([](const MainPack&) { return AppSettings::AchievementSave()->HasStars(); });
  controller.SetRule<AchAwardSignal>(HasAchievementReward);

  controller.SetRule<QuestsIndicatorSignal>(GroupRule(IndicatorMainType::quests));
  controller.SetRule<QuestsArenaIndicatorSignal>(GroupRule(IndicatorMainType::quests_arena));
  controller.SetRule<QuestsClanIndicatorSignal>(
      [](const MainPack& main) { return main.HasClan() && IsGroupOn(IndicatorMainType::quests_clans); });

  controller.SetRule<QuestsNewQuestSignal>([](const MainPack&) { return !AppSettings::QuestSave()->IsOldQuest(); });
  controller.SetRule<QuestsArenaNewQuestSignal>(
      [](const MainPack& main) { return main.profile->league > 0 && !AppSettings::QuestSave()->IsOldQuestArena(); });
  controller.SetRule<QuestsClanNewQuestSignal>(
      [](const MainPack& main) { return main.HasClan() && !AppSettings::QuestSave()->IsOldQuestClan(); });
}

// --- The shop, the leaderboards and the clan ---

bool IsShopOpen(const MainPack& main) { return HasLevel(main, AppSettings::Global()->shop_open_level); }

// Returns whether the player has premium and can still open a free premium chest today.
bool HasPremiumChest(const MainPack& main) {
  bool hasPremium = main.premium && main.premium->HasPremium();
  if (!IsShopOpen(main) || !hasPremium) return false;

  auto chest = AppSettings::Global()->GetChestByType(ChestType::premium);
  if (!chest) return false;

  // A premium chest costs nothing. Its configured price is the number of chests for each day.
  auto chestsPerDay = chest->Price();
  return std::cmp_less(main.premium->chest_day_cnt, chestsPerDay);
}

void AddShopAndClanRules(IndicatorController& controller) {
  controller.SetRule<HomeTopSignal>([](const MainPack& main) {
    return HasLevel(main, AppSettings::Global()->tops_open_level) && IsGroupOn(IndicatorMainType::tops);
  });

  controller.SetRule<ShopIndicatorSignal>(
      [](const MainPack& main) { return IsShopOpen(main) && IsGroupOn(IndicatorMainType::shop); });
  controller.SetRule<ShopPremiumChestIndicatorSignal>(HasPremiumChest);

  controller.SetRule<ClanIndicatorSignal>([](const MainPack& main) {
    return HasLevel(main, AppSettings::Global()->clans_open_level) && IsGroupOn(IndicatorMainType::clans);
  });
  controller.SetRule<ClanMessageSignal>(GroupRule(IndicatorMainType::clans_msg));
  controller.SetRule<ClanBuildSignal>([](const MainPack& main) { return main.HasClan() && main.clan->CanBuild(); });
}

// --- Events, the calendar, duels and the battle pass ---

// Returns whether the current event has one of the given types and one of the given states.
bool IsEvent(const MainPack& main, std::initializer_list<GameEventType> types,
             std::initializer_list<EventState> states) {
  if (!IsFeatureOpen(IndicatorController::IsAvailable.Events)) return false;

  const auto& event = *main.current_event;
  bool hasType = std::ranges::count(types, event.EventType()) > 0;
  bool hasState = std::ranges::count(states, event.State()) > 0;
  return hasType && hasState;
}

bool CanJoinEvent(const MainPack& main) {
  if (IsEvent(main, {GameEventType::hunt}, {EventState::inprogress})) return main.hunt_event_data->not_joined;
  if (IsEvent(main, {GameEventType::eventmap}, {EventState::inprogress})) return main.moon_event_data->not_joined;
  return false;
}

bool HasEventChest(const MainPack& main) {
  bool isEventOpen =
      IsEvent(main, {GameEventType::hunt, GameEventType::eventmap}, {EventState::inprogress, EventState::ending});
  if (!isEventOpen) return false;

  bool isHiddenForNow = AppSettings::IndicatorSave()->HasTimeSignal(IndicatorTimeType::eventmap_new_chest);
  return !isHiddenForNow;
}

bool HasFreeSpin(const MainPack& main) {
  bool isEventOpen = IsEvent(main, {GameEventType::spin}, {EventState::inprogress, EventState::ending});
  return isEventOpen && HasResource(main, ResourceType::free_spins, 1);
}

bool CanClaimSpin(const MainPack& main) {
  if (!IsEvent(main, {GameEventType::spin}, {EventState::inprogress})) return false;

  auto spin = main.SpinData();
  return spin && spin->day_spins >= 1;
}

bool HasCalendarBox(const MainPack& main) {
  bool isRunning = main.advent->State() == EventState::inprogress;
  return isRunning && IsFeatureOpen(IndicatorController::IsAvailable.Calendar) && !main.advent->IsOpened();
}

bool HasDuelBattle(const MainPack& main) {
  bool isRunning = IsFeatureOpen(IndicatorController::IsAvailable.Duels) && main.duel->Status() == DuelStatus::run;
  if (!isRunning) return false;

  bool isHiddenForNow = AppSettings::IndicatorSave()->HasTimeSignal(IndicatorTimeType::duel_has_rival);
  return !isHiddenForNow;
}

bool HasBattlepassReward(const MainPack& main) {
  if (!HasLevel(main, AppSettings::Global()->battlepass_open_level)) return false;

  bool isRunning = !AppSettings::Battlepass()->BattlepassTemplates.empty() && main.current_battlepass->ExpTime() > 0;
  return isRunning && main.battlepass->HasAwards();
}

void AddEventRules(IndicatorController& controller) {
  controller.SetRule<EventFreeJoinSignal>(CanJoinEvent);
  controller.SetRule<EventNewChestSignal>(HasEventChest);
  controller.SetRule<EventFreeSpinSignal>(HasFreeSpin);
  controller.SetRule<EventClaimFreeSpinSignal>(CanClaimSpin);
  controller.SetRule<EventCalendarSignal>(HasCalendarBox);
  controller.SetRule<DuelsBattleSignal>(HasDuelBattle);
  controller.SetRule<BattlepassAwardSignal>(HasBattlepassReward);
}
}  // namespace

IndicatorController::IndicatorController() {
  AddHeroRules(*this);
  AddItemRules(*this);
  AddMapRules(*this);
  AddTowerRules(*this);
  AddQuestRules(*this);
  AddShopAndClanRules(*this);
  AddEventRules(*this);
}
