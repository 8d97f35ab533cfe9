#include "game/player/indicators/indicator_controller.h"

#include "game/config/app_settings.h"
#include "game/config/saves/save_indicator_setting_data.h"
#include "game/player/indicators/indicator_component.h"
#include "game/player/main_server_data.h"

DESCRIBE_COMPONENT(IndicatorTime);

namespace {
constexpr double secondsBetweenQuestions = 0.2;

// What the server works out anew for each "/main"; all other groups are news, which it may tell only once.
constexpr IndicatorMainType recounted[] = {IndicatorMainType::shop, IndicatorMainType::achievements,
                                           IndicatorMainType::quests, IndicatorMainType::quests_arena,
                                           IndicatorMainType::quests_clans};
}  // namespace

IndicatorController::Available IndicatorController::IsAvailable;

SignalBus& IndicatorController::SignalBus() {
  static auto* bus = new ::SignalBus;
  return *bus;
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

void IndicatorController::SetMainData(const MainPack& main) {
  for (auto group : recounted)
    if (!main.IsIndicator(nameOf(group))) RemoveSave(group);
  AppSettings::IndicatorSave()->Get(main.indicators);
  Update();
  IndicatorTime::Instance().Start();
}

void IndicatorController::Update() {
  for (const auto& [signal, question] : Instance()._questions) question(*MainServerData::Own());
}

void IndicatorController::Ask(std::type_index signal) const {
  if (auto found = _questions.find(signal); found != _questions.end()) found->second(*MainServerData::Own());
}

void IndicatorController::StopTimers() { IndicatorTime::Instance().stopRoutines(); }

void IndicatorTime::Start() {
  stopRoutines();
  start(AskAgain());
}

Task<> IndicatorTime::AskAgain() {
  for (;;) {
    co_await realSeconds(secondsBetweenQuestions);
    IndicatorController::Update();
  }
}

void IndicatorController::AddIndicator(IndicatorMainType type, IndicatorComponent& indicator) {
  auto addQuests = [&] {
    indicator.Add<QuestsIndicatorSignal, QuestsAwardFirstSignal, QuestsAwardSecondSignal, QuestsAwardThirdSignal,
                  QuestsAwardMainSignal, QuestsNewQuestSignal>();
  };
  auto addArenaQuests = [&] {
    indicator.Add<QuestsArenaIndicatorSignal, QuestsArenaAwardFirstSignal, QuestsArenaAwardSecondSignal,
                  QuestsArenaAwardThirdSignal, QuestsArenaAwardMainSignal, QuestsArenaNewQuestSignal>();
  };
  auto addClanQuests = [&] {
    indicator.Add<QuestsClanIndicatorSignal, QuestsClanAwardFirstSignal, QuestsClanAwardMainSignal,
                  QuestsClanNewQuestSignal>();
  };

  switch (type) {
    case IndicatorMainType::shop:
      return indicator.Add<ShopIndicatorSignal, ShopClaimStarIndicatorSignal, ShopAdsChestIndicatorSignal,
                           ShopDailyChestIndicatorSignal, ShopPremiumChestIndicatorSignal>();
    case IndicatorMainType::achievements: return indicator.Add<AchIndicatorSignal, AchStarSignal, AchAwardSignal>();
    case IndicatorMainType::quests: return addQuests();
    case IndicatorMainType::quests_arena: return addArenaQuests();
    case IndicatorMainType::quests_clans: return addClanQuests();
    case IndicatorMainType::map:
      addArenaQuests();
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
      addQuests();
      return indicator.Add<EventFreeJoinSignal, EventNewChestSignal, EventCalendarSignal, EventClaimFreeSpinSignal,
                           EventFreeSpinSignal, DuelsBattleSignal, HomeDamageUpgrade, HomeHealthUpgrade, HomeTopSignal,
                           DuelsNewRivalSignal, BattlepassAwardSignal>();
    case IndicatorMainType::tops: return indicator.Add<HomeTopSignal>();
    case IndicatorMainType::clans:
      addClanQuests();
      return indicator.Add<ClanMessageSignal, ClanIndicatorSignal, ClanKickSignal, ClanBuildSignal>();
    default: return;
  }
}
