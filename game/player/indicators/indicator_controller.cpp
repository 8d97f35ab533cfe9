#include "game/player/indicators/indicator_controller.h"

#include "game/config/app_settings.h"
#include "game/config/saves/save_indicator_setting_data.h"
#include "game/player/indicators/indicator_component.h"

IndicatorController::Available IndicatorController::IsAvailable;

SignalBus& IndicatorController::SignalBus() {
  static auto* bus = new ::SignalBus;
  return *bus;
}

void IndicatorController::AddSave(IndicatorMainType type) { AppSettings::IndicatorSave()->Add(nameOf(type)); }
void IndicatorController::RemoveSave(IndicatorMainType type) { AppSettings::IndicatorSave()->Remove(nameOf(type)); }
bool IndicatorController::IsExists(IndicatorMainType type) { return AppSettings::IndicatorSave()->IsSave(nameOf(type)); }

void IndicatorController::AddIndicator(IndicatorMainType type, IndicatorComponent& indicator) {
  auto add = [type] { AddSave(type); };
  auto remove = [type] { RemoveSave(type); };
  auto addQuests = [&] {
    indicator.Add<QuestsIndicatorSignal, QuestsAwardFirstSignal, QuestsAwardSecondSignal, QuestsAwardThirdSignal, QuestsAwardMainSignal,
                  QuestsNewQuestSignal>();
  };

  switch (type) {
    case IndicatorMainType::shop:
      indicator.Add<ShopIndicatorSignal, ShopClaimStarIndicatorSignal, ShopAdsChestIndicatorSignal, ShopDailyChestIndicatorSignal,
                    ShopPremiumChestIndicatorSignal>();
      indicator.DissableAction = remove;
      break;
    case IndicatorMainType::achievements:
      indicator.Add<AchIndicatorSignal, AchStarSignal, AchAwardSignal>();
      indicator.DissableAction = remove;
      break;
    case IndicatorMainType::quests:
      addQuests();
      indicator.DissableAction = remove;
      indicator.EnableAction = add;
      break;
    case IndicatorMainType::map:
      indicator.Add<MapBaseAttackSignal, MapMainBaseSignal, MapNewTimeActivitySignal, MapTimeAttackSignal, MapRubyMineSignal,
                    MapArenaFreeTicketsSignal, MapArenaStartSignal, QuestsArenaIndicatorSignal, QuestsArenaNewQuestSignal,
                    EventFreeJoinSignal, EventNewChestSignal, EventClaimFreeSpinSignal, EventFreeSpinSignal, TowerFreeKeySignal,
                    TowerAwardPathSignal, TowerNewPathSignal, DuelsBattleSignal, DuelsNewRivalSignal>();
      break;
    case IndicatorMainType::hero:
      indicator.Add<HeroIndicatorSignal, TalentsIndicatorSignal, AchIndicatorSignal, AchStarSignal, AchAwardSignal, GlovesIndicatorSignal,
                    HeroEquipHelmetSignal, HeroEquipArmorSignal, HeroEquipBootsSignal, HeroEquipUpHelmetSignal, HeroEquipUpArmorSignal,
                    HeroEquipUpBootsSignal, HeroGadgetFireSignal, HeroGadgetIceSignal, HeroGadgetPoisonSignal, HeroGadgetBeastSignal,
                    HeroGadgetElectroSignal, HeroGadgetUpFireSignal, HeroGadgetUpIceSignal, HeroGadgetUpPoisonSignal,
                    HeroGadgetUpBeastSignal, HeroGadgetUpElectroSignal, HeroJewelryRingSignal, HeroJewelryNecklaceSignal,
                    HeroJewelryBraceletSignal, HeroJewelryUpRing1Signal, HeroJewelryUpRing2Signal, HeroJewelryUpNecklaceSignal,
                    HeroJewelryUpBracelet1Signal, HeroJewelryUpBracelet2Signal, HeroNewSkinSignal, BannerNewSignal, GlovesNewSignal>();
      indicator.DissableAction = remove;
      indicator.EnableAction = add;
      break;
    case IndicatorMainType::home:
      addQuests();
      indicator.Add<EventFreeJoinSignal, EventNewChestSignal, EventCalendarSignal, EventClaimFreeSpinSignal, EventFreeSpinSignal,
                    DuelsBattleSignal, HomeDamageUpgrade, HomeHealthUpgrade, HomeTopSignal, DuelsNewRivalSignal, BattlepassAwardSignal>();
      break;
    case IndicatorMainType::tops:
      indicator.Add<HomeTopSignal>();
      indicator.DissableAction = remove;
      break;
    case IndicatorMainType::quests_arena:
      indicator.Add<QuestsArenaIndicatorSignal, QuestsArenaAwardFirstSignal, QuestsArenaAwardSecondSignal, QuestsArenaAwardThirdSignal,
                    QuestsArenaAwardMainSignal, QuestsArenaNewQuestSignal>();
      indicator.DissableAction = remove;
      indicator.EnableAction = add;
      break;
    case IndicatorMainType::clans:
      indicator.Add<ClanMessageSignal, ClanIndicatorSignal, ClanKickSignal, ClanBuildSignal, QuestsClanIndicatorSignal,
                    QuestsClanNewQuestSignal>();
      indicator.DissableAction = [] {
        RemoveSave(IndicatorMainType::clans);
        RemoveSave(IndicatorMainType::clans_msg);
      };
      indicator.EnableAction = add;
      break;
    case IndicatorMainType::quests_clans:
      indicator.Add<QuestsClanIndicatorSignal, QuestsClanAwardFirstSignal, QuestsClanAwardMainSignal, QuestsClanNewQuestSignal>();
      indicator.DissableAction = remove;
      indicator.EnableAction = add;
      break;
    default: break;
  }
}

void IndicatorController::SignalMain(std::string_view key, bool state) {
  switch (enumOf<IndicatorMainType>(key)) {
    case IndicatorMainType::shop: return Fire<ShopIndicatorSignal>(state);
    case IndicatorMainType::achievements: return Fire<AchIndicatorSignal>(state);
    case IndicatorMainType::talents: return Fire<TalentsIndicatorSignal>(state);
    case IndicatorMainType::quests: return Fire<QuestsIndicatorSignal>(state);
    case IndicatorMainType::hero: return Fire<HeroIndicatorSignal>(state);
    case IndicatorMainType::tops: return Fire<HomeTopSignal>(state);
    case IndicatorMainType::quests_arena: return Fire<QuestsArenaIndicatorSignal>(state);
    case IndicatorMainType::clans:
    case IndicatorMainType::clans_msg: return Fire<ClanIndicatorSignal>(state);
    case IndicatorMainType::quests_clans: return Fire<QuestsClanIndicatorSignal>(state);
    default: return;
  }
}

void IndicatorController::AutoSave() { SignalBus().Subscribe<TalentsIndicatorSignal>(this, &IndicatorController::OnTalents, true); }

void IndicatorController::OnTalents(const TalentsIndicatorSignal& signal) {
  if (signal.state) AddSave(IndicatorMainType::talents);
  else RemoveSave(IndicatorMainType::talents);
}
