#include "tests/red_dots.h"

#include <gtest/gtest.h>

#include "game/awards/award_screen.h"
#include "game/player/indicators/indicator_component.h"
#include "game/player/main_server_data.h"
#include "game/shell/main_controller.h"
#include "game/ui/popups/popup_manager.h"
#include "server/harbour.h"

namespace {
constexpr int mostVisits = 200;
constexpr int patience = 3;                // visits to one dot that doesn't go out
constexpr double loadingSeconds = 0.5;

// What he takes wherever a dot has led him.
constexpr const char* gifts[] = {"_claimAllStarButton", "_rewardButton",   "QuestRow/_claimButton", "_claimButton",
                                 "_claimKeyButton",     "_collectAllButton", "_collectAdeptButton", "_freeTicketsButton",
                                 "_freeButton",         "_JoinButton",       "upgrageButton",       "_upgaredeButton"};

Text pathOf(const SceneObject& dot) {
  Text path;
  for (const auto* object = &dot; object; object = object->parent())
    if (!object->name.empty()) path = object->name + "/" + path;
  return path;
}

bool isFight(const SceneObject& dot) {
  auto path = pathOf(dot);
  return path.contains("attle") || path.contains("_attackIndicator");
}

template <class... Signals>
bool isAnyOn() {
  return (IndicatorController::IsSignal<Signals>() || ...);
}

template <class Signal>
void expectOneOff() {
  EXPECT_FALSE(IndicatorController::IsSignal<Signal>()) << testing::internal::GetTypeName<Signal>() << " still calls";
}
template <class... Signals>
void expectOff() {
  (expectOneOff<Signals>(), ...);
}

bool tells(GameServer& server, const Text& path, const Text& what) { return server.ask(path).contains(what); }
}  // namespace

void RedDots::expectNewsLit(GameServer& server) {
  if (!MainServerData::Own()->IsMy || !MainController::Instance().Menu()) return;
  const auto& main = server.player.main;
  const Text waits = R"("state":1)";
  if (tells(server, "/quests", waits)) {
    EXPECT_TRUE((isAnyOn<QuestsIndicatorSignal, QuestsAwardFirstSignal, QuestsAwardSecondSignal, QuestsAwardThirdSignal,
                         QuestsNewQuestSignal>()))
        << "a quest is done";
  }
  if (main.profile->league > 0 && tells(server, "/quests/arena", waits)) {
    EXPECT_TRUE((isAnyOn<QuestsArenaIndicatorSignal, QuestsArenaAwardFirstSignal, QuestsArenaAwardSecondSignal,
                         QuestsArenaAwardThirdSignal, QuestsArenaNewQuestSignal>()))
        << "a quest of the ring is done";
  }
  if (main.HasClan() && tells(server, "/quests/clans", waits)) {
    EXPECT_TRUE((isAnyOn<QuestsClanIndicatorSignal, QuestsClanAwardFirstSignal, QuestsClanNewQuestSignal>())) << "the crew's quest is done";
  }
  if (main.profile->level >= global().shop_open_level && tells(server, "/shop", R"("daily_chest":0)")) {
    EXPECT_TRUE((isAnyOn<ShopIndicatorSignal, ShopDailyChestIndicatorSignal>())) << "the daily chest waits";
  }
}

Ref<SceneObject> RedDots::next() const {
  auto top = PopupManager::GetLastPopup();
  if (!top) return {};
  List<Ref<SceneObject>> lit = Journey::findAll(top->object(), "_notificationSwitch");
  for (const auto& dot : top->object().all<IndicatorComponent>()) lit.push_back(dot->object());
  std::erase_if(lit, [this](const auto& dot) {
    auto known = _visits.find(pathOf(*dot));
    return isFight(*dot) || (known != _visits.end() && known->second >= patience);
  });
  // The tabs come last: what they lead to may be here already.
  return lit.empty() ? nullptr : lit.back();
}

// A dot may stand beside its button in place of on it; then the button is among the gifts.
void RedDots::goTo(const SceneObject& dot) {
  ++_visits[pathOf(dot)];
  auto from = PopupManager::GetLastPopup()->dynamicType().name;
  _journey.tryTap(dot);
  do _journey.pass(loadingSeconds);
  while (Hands::isCovered());
  auto top = PopupManager::GetLastPopup();
  Text here = top && !top->get<AwardScreen>() ? top->dynamicType().name : from;
  _hands.settle(here);
  for (const char* gift : gifts) _hands.tapAll(gift, here);
}

void RedDots::follow() {
  _hands.settle();
  for (int visits = 0; visits < mostVisits; ++visits) {
    auto dot = next();
    if (dot) goTo(*dot);
    else if (Hands::isOn(Hands::menu)) return;
    else _hands.settle();                  // nothing more in this dialog
  }
  ADD_FAILURE() << "the red dots never let him go";
}

void RedDots::expectOnlyFightsLeft() {
  expectOff<ShopIndicatorSignal, ShopClaimStarIndicatorSignal, ShopAdsChestIndicatorSignal, ShopDailyChestIndicatorSignal,
            ShopPremiumChestIndicatorSignal, AchIndicatorSignal, AchStarSignal, AchAwardSignal, TalentsIndicatorSignal, HeroIndicatorSignal,
            GlovesIndicatorSignal, HeroNewSkinSignal, BannerNewSignal, GlovesNewSignal>();
  expectOff<HeroEquipHelmetSignal, HeroEquipArmorSignal, HeroEquipBootsSignal, HeroEquipUpHelmetSignal, HeroEquipUpArmorSignal,
            HeroEquipUpBootsSignal, HeroGadgetFireSignal, HeroGadgetIceSignal, HeroGadgetPoisonSignal, HeroGadgetBeastSignal,
            HeroGadgetElectroSignal, HeroGadgetUpFireSignal, HeroGadgetUpIceSignal, HeroGadgetUpPoisonSignal, HeroGadgetUpBeastSignal,
            HeroGadgetUpElectroSignal, HeroJewelryRingSignal, HeroJewelryNecklaceSignal, HeroJewelryBraceletSignal,
            HeroJewelryUpRing1Signal, HeroJewelryUpRing2Signal, HeroJewelryUpNecklaceSignal, HeroJewelryUpBracelet1Signal,
            HeroJewelryUpBracelet2Signal>();
  expectOff<MapMainBaseSignal, MapNewTimeActivitySignal, MapRubyMineSignal, MapArenaFreeTicketsSignal, MapArenaStartSignal, HomeTopSignal,
            HomeDamageUpgrade, HomeHealthUpgrade, TowerFreeKeySignal, TowerAwardPathSignal, TowerNewPathSignal, BattlepassAwardSignal,
            EventFreeJoinSignal, EventNewChestSignal, EventCalendarSignal, EventFreeSpinSignal, EventClaimFreeSpinSignal>();
  expectOff<QuestsIndicatorSignal, QuestsAwardFirstSignal, QuestsAwardSecondSignal, QuestsAwardThirdSignal, QuestsAwardMainSignal,
            QuestsNewQuestSignal, QuestsArenaIndicatorSignal, QuestsArenaAwardFirstSignal, QuestsArenaAwardSecondSignal,
            QuestsArenaAwardThirdSignal, QuestsArenaAwardMainSignal, QuestsArenaNewQuestSignal, QuestsClanIndicatorSignal,
            QuestsClanAwardFirstSignal, QuestsClanAwardMainSignal, QuestsClanNewQuestSignal, ClanIndicatorSignal, ClanMessageSignal,
            ClanKickSignal, ClanBuildSignal>();
}
