#include "game/player/indicators/indicator_controller.h"

#include "game/config/app_settings.h"
#include "game/config/saves/save_indicator_setting_data.h"
#include "game/core/singleton_component.h"
#include "game/player/indicators/indicator_component.h"
#include "game/player/main_server_data.h"

// Runs the rules of all signals several times a second, because some of them depend on the time.
class IndicatorTime : public SingletonComponent<IndicatorTime> {
 public:
  COMPONENT(IndicatorTime, Component);

  void Start();

 private:
  Task<> UpdateRepeatedly();
};

DESCRIBE_COMPONENT(IndicatorTime);

namespace {
constexpr double secondsBetweenUpdates = 0.2;

// Each answer of "/main" says which of these groups of red dots are needed. All other groups stay on until the
// player has looked at them.
constexpr IndicatorMainType groupsThatServerSwitchesOff[] = {IndicatorMainType::shop, IndicatorMainType::achievements,
                                                             IndicatorMainType::quests, IndicatorMainType::quests_arena,
                                                             IndicatorMainType::quests_clans};

// The local save lists the groups that are on. So these functions add groups to the save, and remove them.
void SwitchOn(const List<Text>& groups) {
  AppSettings::IndicatorSave()->Get(groups);  // adds them, in spite of its name
}
void SwitchOff(IndicatorMainType group) { IndicatorController::RemoveSave(group); }
}  // namespace

IndicatorController::Available IndicatorController::IsAvailable;

SignalBus& IndicatorController::SignalBus() {
  static auto* bus = new ::SignalBus;
  return *bus;  // never destroyed, so that it outlives everything that uses it
}

void IndicatorController::AddSave(IndicatorMainType type) {
  if (!IsExists(type)) AppSettings::IndicatorSave()->Add(nameOf(type));
}

void IndicatorController::RemoveSave(IndicatorMainType type) {
  if (IsExists(type)) AppSettings::IndicatorSave()->Remove(nameOf(type));
}

bool IndicatorController::IsExists(IndicatorMainType type) {
  return AppSettings::IndicatorSave()->IsSave(nameOf(type));
}

// Switches groups of red dots on and off, as the answer of "/main" says. All other red dots depend on rules, which
// are checked now, and then again and again.
void IndicatorController::SetMainData(const MainPack& main) {
  for (auto group : groupsThatServerSwitchesOff) {
    bool isNeeded = main.IsIndicator(nameOf(group));
    if (!isNeeded) SwitchOff(group);
  }
  SwitchOn(main.indicators);

  Update();
  IndicatorTime::Instance().Start();
}

void IndicatorController::Update() {
  for (const auto& [signal, update] : Instance()._updates) update(*MainServerData::Own());
}

void IndicatorController::UpdateSignal(std::type_index signal) const {
  auto update = _updates.find(signal);
  if (update != _updates.end()) update->second(*MainServerData::Own());
}

void IndicatorController::StopTimers() { IndicatorTime::Instance().stopRoutines(); }

void IndicatorTime::Start() {
  stopRoutines();
  start(UpdateRepeatedly());
}

Task<> IndicatorTime::UpdateRepeatedly() {
  while (true) {
    co_await realSeconds(secondsBetweenUpdates);
    IndicatorController::Update();
  }
}

// --- Groups ---

namespace {
void AddQuests(IndicatorComponent& indicator) {
  indicator.Add<QuestsIndicatorSignal, QuestsAwardFirstSignal, QuestsAwardSecondSignal, QuestsAwardThirdSignal,
                QuestsAwardMainSignal, QuestsNewQuestSignal>();
}

void AddArenaQuests(IndicatorComponent& indicator) {
  indicator.Add<QuestsArenaIndicatorSignal, QuestsArenaAwardFirstSignal, QuestsArenaAwardSecondSignal,
                QuestsArenaAwardThirdSignal, QuestsArenaAwardMainSignal, QuestsArenaNewQuestSignal>();
}

void AddClanQuests(IndicatorComponent& indicator) {
  indicator.Add<QuestsClanIndicatorSignal, QuestsClanAwardFirstSignal, QuestsClanAwardMainSignal,
                QuestsClanNewQuestSignal>();
}
}  // namespace

// Adds the signals of the group `type` to the red dot `indicator`. Example: the dot on the shop's button has the
// signals of the group `shop`.
void IndicatorController::AddIndicator(IndicatorMainType type, IndicatorComponent& indicator) {
  switch (type) {
    case IndicatorMainType::shop:
      return indicator.Add<ShopIndicatorSignal, ShopClaimStarIndicatorSignal, ShopAdsChestIndicatorSignal,
                           ShopDailyChestIndicatorSignal, ShopPremiumChestIndicatorSignal>();
    case IndicatorMainType::achievements: return indicator.Add<AchIndicatorSignal, AchStarSignal, AchAwardSignal>();
    case IndicatorMainType::quests: return AddQuests(indicator);
    case IndicatorMainType::quests_arena: return AddArenaQuests(indicator);
    case IndicatorMainType::quests_clans: return AddClanQuests(indicator);
    case IndicatorMainType::map:
      AddArenaQuests(indicator);
      return indicator.Add<MapBaseAttackSignal, MapMainBaseSignal, MapNewTimeActivitySignal, MapTimeAttackSignal,
                           MapRubyMineSignal, MapArenaFreeTicketsSignal, MapArenaStartSignal, EventFreeJoinSignal,
                           EventNewChestSignal, EventClaimFreeSpinSignal, EventFreeSpinSignal, TowerFreeKeySignal,
                           TowerAwardPathSignal, TowerNewPathSignal, DuelsBattleSignal, DuelsNewRivalSignal>();
    case IndicatorMainType::hero:
      return indicator.Add<
          HeroIndicatorSignal, TalentsIndicatorSignal, AchIndicatorSignal, AchStarSignal, AchAwardSignal,
          GlovesIndicatorSignal, HeroEquipHelmetSignal, HeroEquipArmorSignal, HeroEquipBootsSignal,
          HeroEquipUpHelmetSignal, HeroEquipUpArmorSignal, HeroEquipUpBootsSignal, HeroGadgetFireSignal,
          HeroGadgetIceSignal, HeroGadgetPoisonSignal, HeroGadgetBeastSignal, HeroGadgetElectroSignal,
          HeroGadgetUpFireSignal, HeroGadgetUpIceSignal, HeroGadgetUpPoisonSignal, HeroGadgetUpBeastSignal,
          HeroGadgetUpElectroSignal, HeroJewelryRingSignal, HeroJewelryNecklaceSignal, HeroJewelryBraceletSignal,
          HeroJewelryUpRing1Signal, HeroJewelryUpRing2Signal, HeroJewelryUpNecklaceSignal, HeroJewelryUpBracelet1Signal,
          HeroJewelryUpBracelet2Signal, HeroNewSkinSignal, BannerNewSignal, GlovesNewSignal>();
    case IndicatorMainType::home:
      AddQuests(indicator);
      return indicator.Add<EventFreeJoinSignal, EventNewChestSignal, EventCalendarSignal, EventClaimFreeSpinSignal,
                           EventFreeSpinSignal, DuelsBattleSignal, HomeDamageUpgrade, HomeHealthUpgrade, HomeTopSignal,
                           DuelsNewRivalSignal, BattlepassAwardSignal>();
    case IndicatorMainType::tops: return indicator.Add<HomeTopSignal>();
    case IndicatorMainType::clans:
      AddClanQuests(indicator);
      return indicator.Add<ClanMessageSignal, ClanIndicatorSignal, ClanKickSignal, ClanBuildSignal>();
    default: return;
  }
}
