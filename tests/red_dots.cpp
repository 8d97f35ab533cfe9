#include "tests/red_dots.h"

#include <gtest/gtest.h>

#include "game/awards/award_screen.h"
#include "game/map/places/map_object_info.h"
#include "game/player/indicators/indicator_component.h"
#include "game/player/main_server_data.h"
#include "game/shell/main_controller.h"
#include "game/ui/popups/popup_manager.h"
#include "server/common.h"

namespace {
constexpr int mostVisits = 500;
constexpr int patience = 15;               // visits to one dot that doesn't go out
constexpr int mostPurchases = 5;           // at one button, before he looks around again
constexpr double loadingSeconds = 0.5;
constexpr double freshSeconds = 2;         // after which the state has come

// What he takes wherever a dot has led him.
constexpr const char* gifts[] = {"_claimAllStarButton",   "_rewardButton",       "QuestRow/_claimButton",
                                 "_claimButton",          "_claimKeyButton",     "_collectAllButton",
                                 "_collectAdeptButton",   "_freeTicketsButton",  "_freeButton",
                                 "_JoinButton",           "upgrageButton",       "_upgaredeButton",
                                 "_openChestButton",      "_footerButton",       "_collectMasterButton",
                                 "_upgradeButton",        "_buildButton",        "_mapResourceCollect/_squareButton",
                                 "AdventBoxItem/_button", "_deleteRequestButton"};

Text pathOf(const SceneObject& dot) {
  Text path;
  for (const auto* object = &dot; object; object = object->parent())
    path = fmt::format("/{}{}{}", object->name, object->siblingIndex(), path);
  return path;
}

// What is on a page comes before its tabs, and these before the menu's.
int distanceOf(const SceneObject& dot) {
  auto path = pathOf(dot);
  return path.contains("/menuSelect") ? 2 : path.contains("/_selectBox") ? 1 : 0;
}

bool isFight(const SceneObject& dot) { return dot.name == "_battleIndicator" || dot.name == "_attackIndicator"; }

template <class... Signals>
bool isAnyOn() {
  return (IndicatorController::IsSignal<Signals>() || ...);
}

template <class... Signals>
void addLit(List<Text>& lit) {
  auto add = [&]<class Signal>(std::type_identity<Signal>) {
    if (IndicatorController::IsSignal<Signal>()) lit.push_back(testing::internal::GetTypeName<Signal>());
  };
  (add(std::type_identity<Signals>()), ...);
}

bool tells(GameServer& server, const Text& path, const Text& what) { return server.ask(path).contains(what); }
}  // namespace

// What his deeds have brought the next state tells.
void RedDots::refresh() {
  run(MainController::Instance().Refresh());
  _journey.pass(freshSeconds);
}

void RedDots::expectNewsLit(GameServer& server) {
  refresh();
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
    EXPECT_TRUE((isAnyOn<QuestsClanIndicatorSignal, QuestsClanAwardFirstSignal, QuestsClanNewQuestSignal>()))
        << "the crew's quest is done";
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
  auto nearest = std::ranges::min_element(lit, {}, [](const auto& dot) { return distanceOf(*dot); });
  return nearest == lit.end() ? nullptr : *nearest;
}

// A dot may stand beside its button in place of on it; then the button is among the gifts.
void RedDots::goTo(const SceneObject& dot) {
  ++_visits[pathOf(dot)];
  auto from = PopupManager::GetLastPopup()->dynamicType().name;
  auto place = dot.above<MapObjectInfo>();             // whose dots stand beside it
  _journey.tryTap(place ? place->object() : dot);
  do _journey.pass(loadingSeconds);
  while (Hands::isCovered());
  auto top = PopupManager::GetLastPopup();
  bool isPlace = top && !top->get<AwardScreen>() && !Hands::isOn("NickConfirmPopup");
  Text here = isPlace ? top->dynamicType().name : from;
  _hands.settle(here);
  for (const char* gift : gifts)
    for (const auto& each : Hands::all(gift))
      for (int i = 0; i < mostPurchases && Hands::isOn(here) && _hands.tap({each}, here); ++i) {
      }
}

// What he finds on the way lights others that he has passed already, so he looks again.
void RedDots::follow() {
  for (int round = 0; round < 2; ++round) {
    _visits.clear();
    _hands.settle();
    for (int visits = 0; next() || !Hands::isOn(Hands::menu); ++visits) {
      if (visits > mostVisits) throw std::runtime_error("the red dots never let him go");
      if (auto dot = next()) goTo(*dot);
      else _hands.settle();                // nothing more in this popup
    }
  }
  _hands.tap("mapTab");                    // activities come by themselves
}

List<Text> RedDots::calling() {
  List<Text> lit;
  addLit<ShopIndicatorSignal, ShopClaimStarIndicatorSignal, ShopAdsChestIndicatorSignal, ShopDailyChestIndicatorSignal,
         ShopPremiumChestIndicatorSignal, AchIndicatorSignal, AchStarSignal, AchAwardSignal, TalentsIndicatorSignal,
         HeroIndicatorSignal, GlovesIndicatorSignal, HeroNewSkinSignal, BannerNewSignal, GlovesNewSignal>(lit);
  addLit<HeroEquipHelmetSignal, HeroEquipArmorSignal, HeroEquipBootsSignal, HeroEquipUpHelmetSignal,
         HeroEquipUpArmorSignal, HeroEquipUpBootsSignal, HeroGadgetFireSignal, HeroGadgetIceSignal,
         HeroGadgetPoisonSignal, HeroGadgetBeastSignal, HeroGadgetElectroSignal, HeroGadgetUpFireSignal,
         HeroGadgetUpIceSignal, HeroGadgetUpPoisonSignal, HeroGadgetUpBeastSignal, HeroGadgetUpElectroSignal,
         HeroJewelryRingSignal, HeroJewelryNecklaceSignal, HeroJewelryBraceletSignal, HeroJewelryUpRing1Signal,
         HeroJewelryUpRing2Signal, HeroJewelryUpNecklaceSignal, HeroJewelryUpBracelet1Signal,
         HeroJewelryUpBracelet2Signal>(lit);
  addLit<MapMainBaseSignal, MapNewTimeActivitySignal, MapRubyMineSignal, MapArenaFreeTicketsSignal, MapArenaStartSignal,
         HomeTopSignal, HomeDamageUpgrade, HomeHealthUpgrade, TowerFreeKeySignal, TowerAwardPathSignal,
         TowerNewPathSignal, BattlepassAwardSignal, EventFreeJoinSignal, EventNewChestSignal, EventCalendarSignal,
         EventFreeSpinSignal, EventClaimFreeSpinSignal>(lit);
  addLit<QuestsIndicatorSignal, QuestsAwardFirstSignal, QuestsAwardSecondSignal, QuestsAwardThirdSignal,
         QuestsAwardMainSignal, QuestsNewQuestSignal, QuestsArenaIndicatorSignal, QuestsArenaAwardFirstSignal,
         QuestsArenaAwardSecondSignal, QuestsArenaAwardThirdSignal, QuestsArenaAwardMainSignal,
         QuestsArenaNewQuestSignal, QuestsClanIndicatorSignal, QuestsClanAwardFirstSignal, QuestsClanAwardMainSignal,
         QuestsClanNewQuestSignal, ClanIndicatorSignal, ClanMessageSignal, ClanKickSignal, ClanBuildSignal>(lit);
  return lit;
}

// His last deed may have brought something, and a member may have written: that goes out when he follows it, too. What
// doesn't, lies.
void RedDots::expectOnlyFightsLeft() {
  refresh();
  auto before = calling();
  if (before.empty()) return;
  follow();
  refresh();
  for (const auto& signal : calling())
    if (before.has(signal)) ADD_FAILURE() << signal << " still calls";
}
