// Which red dots the player's state lights.
#include "game/player/indicators/indicator_rules.h"

#include <algorithm>

#include "game/config/app_settings.h"
#include "game/config/files/battlepass_setting_data.h"
#include "game/config/files/map_setting_data.h"
#include "game/config/files/quests_setting_data.h"
#include "game/config/saves/save_indicator_setting_data.h"
#include "game/config/saves/save_map_setting_data.h"
#include "game/core/find.h"
#include "game/core/string_extensions.h"
#include "game/player/clan.h"
#include "game/player/indicators/indicator_controller.h"
#include "game/player/main_server_data.h"

DESCRIBE_COMPONENT(IndicatorTime);

namespace {
template <class T>
void Fire(bool state) {
  IndicatorController::Fire<T>(state);
}

bool IsOpen(const std::function<bool()>& feature) { return feature && feature(); }

void SetLitGroups(const MainPack& main) {
  auto lit = AppSettings::IndicatorSave()->Get(main.indicators);        // a copy: dots change the list
  for (const auto& group : lit) IndicatorController::SignalMain(group, true);
}

void SetNewQuests(const MainPack& main) {
  const auto& save = *AppSettings::QuestSave();
  if (!save.IsOldQuest()) {
    Fire<QuestsNewQuestSignal>(true);
    Fire<QuestsAwardFirstSignal>(false);
    Fire<QuestsAwardSecondSignal>(false);
    Fire<QuestsAwardThirdSignal>(false);
    Fire<QuestsAwardMainSignal>(false);
    Fire<QuestsIndicatorSignal>(true);
  }
  if (!save.IsOldQuestArena() && main.profile->league > 0) {
    Fire<QuestsArenaNewQuestSignal>(true);
    Fire<QuestsArenaAwardFirstSignal>(false);
    Fire<QuestsArenaAwardSecondSignal>(false);
    Fire<QuestsArenaAwardThirdSignal>(false);
    Fire<QuestsArenaAwardMainSignal>(false);
    Fire<QuestsArenaIndicatorSignal>(true);
  }
  if (!save.IsOldQuestClan() && main.clan && StringExtensions::ToInt(main.clan->id, -1) >= 0) {
    Fire<QuestsClanNewQuestSignal>(true);
    Fire<QuestsClanAwardFirstSignal>(false);
    Fire<QuestsClanAwardMainSignal>(false);
    Fire<QuestsClanIndicatorSignal>(true);
  }
}

void SetPremiumChest(const MainPack& main) {
  if (!main.premium || !main.premium->HasPremium()) return;
  auto chest = AppSettings::Global()->GetChestByType(ChestType::premium);
  Fire<ShopPremiumChestIndicatorSignal>(chest && main.premium->chest_day_cnt < static_cast<int64_t>(chest->Price()));
}

void SetNewItems() {
  Fire<HeroNewSkinSignal>(SaveIndicatorSettingData::HasSkins());
  Fire<BannerNewSignal>(SaveIndicatorSettingData::HasBanners());
  Fire<GlovesNewSignal>(SaveIndicatorSettingData::HasGloves());
}

void SetTower(const MainPack& main) {
  bool isAvailable = IsOpen(IndicatorController::IsAvailable.Tower);
  const auto& tower = *main.tower_data;
  Fire<TowerFreeKeySignal>(isAvailable && tower.HasFreeKey());
  Fire<TowerAwardPathSignal>(isAvailable && (tower.HasAdeptCollect() || tower.HasMasterCollect()));
  auto steps = std::ssize(AppSettings::Global()->tower_path_list);
  Fire<TowerNewPathSignal>(isAvailable && steps > 0 && steps == tower.path_level);
}

// A price in tokens; when there is none, the price in golden tokens counts.
bool IsAffordable(const MainPack& main, uint64_t price, ResourceType tokens, uint64_t goldPrice, ResourceType goldTokens) {
  return price != 0 ? main.GetResource(tokens) >= price : main.GetResource(goldTokens) >= goldPrice;
}

bool CanUpgrade(const MainPack& main, FigureType gadget) {
  const auto& profile = *main.profile;
  return main.GetEquipGadget(gadget) && IsAffordable(main, profile.GetTokenUpgradeGadget(gadget), ResourceType::gadget_tokens,
                                                     profile.GetGoldTokenUpgradeGadget(gadget), ResourceType::gadget_tokens_gold);
}

bool CanUpgrade(const MainPack& main, EquipmentType type) {
  const auto& profile = *main.profile;
  return main.GetEquipEquipment(type) && IsAffordable(main, profile.GetTokenUpgradeArmor(type), ResourceType::equipment_tokens,
                                                      profile.GetGoldTokenUpgradeArmor(type), ResourceType::equipment_tokens_gold);
}

void SetPlaces(const MainPack& pack) {
  int level = pack.profile->level;
  const auto& places = AppSettings::Map()->globalmap;
  auto mainBase = FindFirst(places, [](const Globalmap& place) { return place.MapType() == MapType::main_baza; });
  auto mainMine = mainBase ? pack.GetGmDatumById(mainBase->id) : nullptr;
  Fire<MapMainBaseSignal>(mainMine && mainMine->IsFull());
  Fire<MapBaseAttackSignal>(std::any_of(places.begin(), places.end(), [&](const auto& place) {
    bool isTarget = place->MapType() == MapType::baza || place->MapType() == MapType::boss;
    return isTarget && place->level <= level && !pack.GetGmDatumById(place->id);
  }));
}
}  // namespace

void SetEventIndicators(const MainPack& main) {
  bool isAvailable = IsOpen(IndicatorController::IsAvailable.Events);
  auto type = main.current_event->EventType();
  auto state = main.current_event->State();
  bool isRunning = state == EventState::inprogress;
  bool hasMap = isAvailable && (type == GameEventType::hunt || type == GameEventType::eventmap);
  Fire<EventFreeJoinSignal>(hasMap && isRunning && (main.hunt_event_data->not_joined || main.moon_event_data->not_joined));
  Fire<EventNewChestSignal>(hasMap && (isRunning || state == EventState::ending) &&
                            !AppSettings::IndicatorSave()->HasTimeSignal(IndicatorTimeType::eventmap_new_chest));

  auto wheel = isAvailable ? main.SpinData() : nullptr;
  Fire<EventFreeSpinSignal>(wheel && wheel->free_spins > 0);
  Fire<EventClaimFreeSpinSignal>(wheel && wheel->day_spins >= 1 && isRunning);
}

void IndicatorController::SetMain(MainPack& main) {
  const auto& profile = *main.profile;
  const auto& global = *AppSettings::Global();
  SetLitGroups(main);
  Fire<HomeDamageUpgrade>(main.GetResource(ResourceType::coins) >= profile.damage_up_coins);
  Fire<HomeHealthUpgrade>(main.GetResource(ResourceType::coins) >= profile.health_up_coins);
  SetNewQuests(main);
  SetPremiumChest(main);
  if (profile.level >= global.gloves_open_level && !global.OpenedGloves()) Fire<GlovesIndicatorSignal>(true);
  if (profile.level >= global.gadget_slot_upgrade_open_level) GadgetSlotsUpgrade(main);
  if (profile.level >= global.equipment_type_upgrade_open_level) EquipmentUpgrade(main);
  JewelrySlotUpgrade(main.GetResource(ResourceType::jewelry_tokens));
  ListenToTokens(main);
  SetEventIndicators(main);
  Fire<EventCalendarSignal>(main.advent->State() == EventState::inprogress && IsOpen(IsAvailable.Calendar) && !main.advent->IsOpened());
  SetNewItems();
  SetTower(main);
  DuelsBattleSignal::Init(main);
  DuelsNewRivalSignal::Init(main);
  BattlepassAwardSignal::Init(main);
  AutoSave();
}

// The player's state is refreshed in place, so the same listener must not join it again each time.
void IndicatorController::ListenToTokens(MainPack& main) {
  main.ChangeResourceAction.add(&Instance(), [&main](ResourceType type, uint64_t total) {
    const auto& global = *AppSettings::Global();
    int level = main.profile->level;
    if ((type == ResourceType::gadget_tokens || type == ResourceType::gadget_tokens_gold) && level >= global.gadget_slot_upgrade_open_level)
      GadgetSlotsUpgrade(main);
    if ((type == ResourceType::equipment_tokens || type == ResourceType::equipment_tokens_gold) &&
        level >= global.equipment_type_upgrade_open_level)
      EquipmentUpgrade(main);
    if (type == ResourceType::jewelry_tokens) JewelrySlotUpgrade(total);
  });
}

void IndicatorController::GadgetSlotsUpgrade(const MainPack& main) {
  Fire<HeroGadgetUpFireSignal>(CanUpgrade(main, FigureType::fire));
  Fire<HeroGadgetUpIceSignal>(CanUpgrade(main, FigureType::ice));
  Fire<HeroGadgetUpElectroSignal>(CanUpgrade(main, FigureType::electro));
  Fire<HeroGadgetUpPoisonSignal>(CanUpgrade(main, FigureType::poison));
  Fire<HeroGadgetUpBeastSignal>(CanUpgrade(main, FigureType::beast));
}

void IndicatorController::EquipmentUpgrade(const MainPack& main) {
  Fire<HeroEquipUpArmorSignal>(CanUpgrade(main, EquipmentType::armor));
  Fire<HeroEquipUpBootsSignal>(CanUpgrade(main, EquipmentType::boots));
  Fire<HeroEquipUpHelmetSignal>(CanUpgrade(main, EquipmentType::helmet));
}

void IndicatorController::JewelrySlotUpgrade(uint64_t count) {
  bool isAffordable = static_cast<int64_t>(count) >= AppSettings::Global()->jewelry_slot_upgrade_price;
  Fire<HeroJewelryUpRing1Signal>(isAffordable);
  Fire<HeroJewelryUpRing2Signal>(isAffordable);
  Fire<HeroJewelryUpNecklaceSignal>(isAffordable);
  Fire<HeroJewelryUpBracelet1Signal>(isAffordable);
  Fire<HeroJewelryUpBracelet2Signal>(isAffordable);
}

void IndicatorController::SetJewelryData() {
  const auto& main = *MainServerData::Own();
  Fire<HeroJewelryRingSignal>(main.HasNewJewelries(JewelryType::ring));
  Fire<HeroJewelryBraceletSignal>(main.HasNewJewelries(JewelryType::bracelet));
  Fire<HeroJewelryNecklaceSignal>(main.HasNewJewelries(JewelryType::necklace));
}

void IndicatorController::SetGadgetData() {
  const auto& main = *MainServerData::Own();
  Fire<HeroGadgetFireSignal>(!main.GetNewGadgets(FigureType::fire).empty());
  Fire<HeroGadgetIceSignal>(!main.GetNewGadgets(FigureType::ice).empty());
  Fire<HeroGadgetElectroSignal>(!main.GetNewGadgets(FigureType::electro).empty());
  Fire<HeroGadgetPoisonSignal>(!main.GetNewGadgets(FigureType::poison).empty());
  Fire<HeroGadgetBeastSignal>(!main.GetNewGadgets(FigureType::beast).empty());
}

void IndicatorController::SetEquipmentData() {
  const auto& main = *MainServerData::Own();
  Fire<HeroEquipHelmetSignal>(!main.GetNewEquipment(EquipmentType::helmet).empty());
  Fire<HeroEquipArmorSignal>(!main.GetNewEquipment(EquipmentType::armor).empty());
  Fire<HeroEquipBootsSignal>(!main.GetNewEquipment(EquipmentType::boots).empty());
}

void BattlepassAwardSignal::Init(const MainPack& main) {
  bool isOn = main.profile->level >= AppSettings::Global()->battlepass_open_level &&
              !AppSettings::Battlepass()->BattlepassTemplates.empty() && main.current_battlepass->ExpTime() > 0 &&
              main.battlepass->HasAwards();
  Fire<BattlepassAwardSignal>(isOn);
}

void DuelsBattleSignal::Init(const MainPack& main) {
  Fire<DuelsBattleSignal>(IsOpen(IndicatorController::IsAvailable.Duels) && main.duel->Status() == DuelStatus::run &&
                          !AppSettings::IndicatorSave()->HasTimeSignal(IndicatorTimeType::duel_has_rival));
}

void DuelsNewRivalSignal::Init(const MainPack&) { Fire<DuelsNewRivalSignal>(false); }

void IndicatorController::SetMapData(const MainPack& pack) {
  const auto& global = *AppSettings::Global();
  int level = pack.profile->level;
  if (level < global.globalmap_open_level) {
    Fire<MapBaseAttackSignal>(false);
    Fire<MapMainBaseSignal>(false);
    Fire<MapNewTimeActivitySignal>(false);
    Fire<MapTimeAttackSignal>(false);
    Fire<MapRubyMineSignal>(false);
    Fire<MapArenaFreeTicketsSignal>(false);
    Fire<MapArenaStartSignal>(false);
    return;
  }

  if (!pack.gm_data.empty()) SetPlaces(pack);
  if (pack.premium) Fire<MapRubyMineSignal>(pack.premium->ruby_amount >= global.premium_ruby_mine_capacity);

  const auto& activities = pack.time_activities_new;
  Fire<MapNewTimeActivitySignal>(std::any_of(activities.begin(), activities.end(),
                                             [](const auto& activity) { return !AppSettings::MapSave()->Get(activity->uniq_id); }));
  List<Ptr<TimeActivity>> open;
  for (const auto& activity : activities)
    if (activity->level <= level && !pack.GetGmDatumById(activity->glo_id)) open.push_back(activity);
  IndicatorTime::Instance().Init(open);

  bool isArenaOpen = level >= global.arena_open_level;
  Fire<MapArenaFreeTicketsSignal>(isArenaOpen && pack.HasFreeTickets() &&
                                  static_cast<int64_t>(pack.GetResource(ResourceType::tickets)) < global.arena_limit_free_ticket);
  if (isArenaOpen && !IsExists(IndicatorMainType::arena)) Fire<MapArenaStartSignal>(true);
}

void IndicatorController::StopTimers() { IndicatorTime::Instance().StopTimers(); }

void IndicatorTime::Init(List<Ptr<TimeActivity>> activities) {
  StopTimers();
  _timeActivites = std::move(activities);
  CheckSignal();
  for (const auto& activity : List<Ptr<TimeActivity>>(_timeActivites)) start(WaitForEnd(activity));
}

void IndicatorTime::CheckSignal() const { IndicatorController::Fire<MapTimeAttackSignal>(!_timeActivites.empty()); }

Task<> IndicatorTime::WaitForEnd(Ptr<TimeActivity> activity) {
  co_await realSeconds(activity->GetExpTime());
  std::erase(_timeActivites, activity);
  CheckSignal();
}
