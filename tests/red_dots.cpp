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
constexpr int mostSteps = 500;
constexpr int mostVisitsToOneDot = 15;     // then the dot is left out, even if it is still lit
constexpr int mostTapsOnOneButton = 5;     // in one visit
constexpr double loadingSeconds = 0.5;
constexpr double refreshSeconds = 2;       // after so long, the server's new state has arrived

// After a tap on a dot, goTo() taps these buttons, because the dot goes out only when the player has done what it
// points at: taken a reward, joined an event, upgraded something or deleted a notice. The buttons are in the popup
// that has opened, or beside the dot if the tap has opened nothing.
constexpr const char* buttonsBehindDots[] = {
    "_claimAllStarButton",   "_rewardButton",       "QuestRow/_claimButton",
    "_claimButton",          "_claimKeyButton",     "_collectAllButton",
    "_collectAdeptButton",   "_freeTicketsButton",  "_freeButton",
    "_JoinButton",           "upgrageButton",       "_upgaredeButton",
    "_openChestButton",      "_footerButton",       "_collectMasterButton",
    "_upgradeButton",        "_buildButton",        "_mapResourceCollect/_squareButton",
    "AdventBoxItem/_button", "_deleteRequestButton"};

// Returns a path that is unique in the scene.
Text pathOf(const SceneObject& dot) {
  Text path;
  for (const auto* object = &dot; object; object = object->parent())
    path = fmt::format("/{}{}{}", object->name, object->siblingIndex(), path);
  return path;
}

// Returns the rank of a red dot in the order of taps: 0 on the open page, 1 on the page's tabs, and 2 on the tabs
// of the main menu.
int tapRankOf(const SceneObject& dot) {
  auto path = pathOf(dot);
  if (path.contains("/menuSelect")) return 2;
  if (path.contains("/_selectBox")) return 1;
  return 0;
}

bool isFight(const SceneObject& dot) {
  return dot.name == "_battleIndicator" || dot.name == "_attackIndicator" || dot.name == "fightSign";
}

// Returns whether at least one of these signals is on.
template <class... Signals>
bool isAnyOn() {
  return (IndicatorController::IsSignal<Signals>() || ...);
}

template <class Signal>
void addNameIfOn(List<Text>& names) {
  if (IndicatorController::IsSignal<Signal>()) names.push_back(testing::internal::GetTypeName<Signal>());
}

// Adds the names of those `Signals` that are on.
template <class... Signals>
void addNamesOfLit(List<Text>& names) {
  (addNameIfOn<Signals>(names), ...);
}

bool answerContains(GameServer& server, const Text& path, const Text& text) { return server.ask(path).contains(text); }

// Returns the name of the popup that a tap has opened. Popups that show an award or ask for the player's name
// don't count: goTo() closes them, and then `popupBefore` is on top again.
Text popupAfterTap(const Text& popupBefore) {
  auto top = PopupManager::GetLastPopup();
  if (!top) return popupBefore;

  bool closesAgain = top->get<AwardScreen>() || Hands::isOn("NickConfirmPopup");
  return closesAgain ? popupBefore : Text(top->dynamicType().name);
}
}  // namespace

// Loads the player's state from the server. Some dots depend on what only the server counts.
void RedDots::refresh() {
  run(MainController::Instance().Refresh());
  _journey.pass(refreshSeconds);
}

void RedDots::expectNewsLit(GameServer& server) {
  refresh();

  // Red dots exist only in the menu, once the player's state has been loaded.
  bool isStateLoaded = MainServerData::Own()->IsMy;  // false before the first answer
  bool isInMenu = static_cast<bool>(MainController::Instance().Menu());
  if (!isStateLoaded || !isInMenu) return;

  const auto& main = server.player.main;
  const Text finishedQuest = R"("state":1)";
  if (answerContains(server, "/quests", finishedQuest)) {
    EXPECT_TRUE((isAnyOn<QuestsIndicatorSignal, QuestsAwardFirstSignal, QuestsAwardSecondSignal, QuestsAwardThirdSignal,
                         QuestsNewQuestSignal>()))
        << "a quest is done";
  }

  if (main.profile->league > 0 && answerContains(server, "/quests/arena", finishedQuest)) {
    EXPECT_TRUE((isAnyOn<QuestsArenaIndicatorSignal, QuestsArenaAwardFirstSignal, QuestsArenaAwardSecondSignal,
                         QuestsArenaAwardThirdSignal, QuestsArenaNewQuestSignal>()))
        << "a quest of the arena is done";
  }

  if (main.HasClan() && answerContains(server, "/quests/clans", finishedQuest)) {
    EXPECT_TRUE((isAnyOn<QuestsClanIndicatorSignal, QuestsClanAwardFirstSignal, QuestsClanNewQuestSignal>()))
        << "the clan's quest is done";
  }

  bool isShopOpen = main.profile->level >= global().shop_open_level;
  const Text waitingChest = R"("daily_chest":0)";
  if (isShopOpen && answerContains(server, "/shop", waitingChest)) {
    EXPECT_TRUE((isAnyOn<ShopIndicatorSignal, ShopDailyChestIndicatorSignal>())) << "the daily chest waits";
  }
}

Ref<SceneObject> RedDots::dotToTap() const {
  auto top = PopupManager::GetLastPopup();
  if (!top) return {};

  // Buttons have an IndicatorComponent as their red dot. Tabs and the slots of items show a plain object instead.
  // Both searches find only visible objects, and so only dots that are lit.
  List<Ref<SceneObject>> dots = Journey::findAll(top->object(), "_notificationSwitch");
  for (const auto& dot : top->object().all<IndicatorComponent>()) dots.push_back(dot->object());

  // The dot of a fight stays lit as long as there is an opponent, so it is left out.
  std::erase_if(dots, [this](const auto& dot) {
    auto visits = _visits.find(pathOf(*dot));
    bool isGivenUp = visits != _visits.end() && visits->second >= mostVisitsToOneDot;
    return isGivenUp || isFight(*dot);
  });

  // Dots on tabs come last, because a tap on them leaves the page.
  auto first = std::ranges::min_element(dots, {}, [](const auto& dot) { return tapRankOf(*dot); });
  if (first == dots.end()) return nullptr;
  return *first;
}

// Taps a dot, then all `buttonsBehindDots` in the popup to which it leads.
void RedDots::goTo(SceneObject& dot) {
  ++_visits[pathOf(dot)];
  Text popupBefore = PopupManager::GetLastPopup()->dynamicType().name;

  tapMarkedObject(dot);
  do {
    _journey.pass(loadingSeconds);
  } while (Hands::isCovered());

  Text popup = popupAfterTap(popupBefore);  // `popupBefore` if the tap has opened nothing
  _hands.settle(popup);  // closes everything above this popup
  for (const char* name : buttonsBehindDots)
    for (const auto& button : Hands::all(name)) tapWhilePossible(button, popup);
}

// Taps the object that a red dot marks. Usually the dot lies on this object, so a tap on the dot is enough. On
// the map, such a tap does nothing, so this function taps the map object itself.
void RedDots::tapMarkedObject(SceneObject& dot) {
  auto mapObject = dot.above<MapObjectInfo>();
  if (!mapObject) {
    _journey.tryTap(dot);
    return;
  }

  // A bubble above the object holds what it has produced. For a locked ruby mine, only a tap on the bubble takes
  // the rubies, because the mine's popup has no button for them.
  auto bubbles = Journey::findAll(mapObject->object(), "_mapResourceCollect/_squareButton");
  if (!bubbles.empty() && _journey.tryTap(*bubbles.front())) _hands.settle();

  // The client may have loaded the map again after the tap. Then this object no longer exists.
  bool isStillThere = static_cast<bool>(mapObject);
  if (isStillThere) _journey.tryTap(mapObject->object());
}

void RedDots::tapWhilePossible(const Ref<SceneObject>& button, const Text& popup) {
  for (int taps = 0; taps < mostTapsOnOneButton; ++taps) {
    if (!Hands::isOn(popup)) return;
    if (!_hands.tap({button}, popup)) return;
  }
}

void RedDots::tapAll() {
  // Rewards can light dots that were tapped before, so the second round taps those again.
  for (int round = 0; round < 2; ++round) {
    _visits.clear();
    _hands.settle();

    int steps = 0;
    while (true) {
      auto dot = dotToTap();
      bool isDone = !dot && Hands::isOn(Hands::menu);
      if (isDone) break;

      if (steps > mostSteps) throw std::runtime_error("the red dots never go out");
      ++steps;
      if (dot) goTo(*dot);
      else _hands.settle();  // no dot is left in this popup, so go back to the menu
    }
  }

  // New activities can appear on the map at any time. Open the map, because only that puts out their red dot.
  _hands.tap("mapTab");
}

List<Text> RedDots::litSignals() {
  List<Text> lit;
  addNamesOfLit<ShopIndicatorSignal, ShopClaimStarIndicatorSignal, ShopAdsChestIndicatorSignal,
                ShopDailyChestIndicatorSignal, ShopPremiumChestIndicatorSignal, AchIndicatorSignal, AchStarSignal,
                AchAwardSignal, TalentsIndicatorSignal, HeroIndicatorSignal, GlovesIndicatorSignal, HeroNewSkinSignal,
                BannerNewSignal, GlovesNewSignal>(lit);
  addNamesOfLit<HeroEquipHelmetSignal, HeroEquipArmorSignal, HeroEquipBootsSignal, HeroEquipUpHelmetSignal,
                HeroEquipUpArmorSignal, HeroEquipUpBootsSignal, HeroGadgetFireSignal, HeroGadgetIceSignal,
                HeroGadgetPoisonSignal, HeroGadgetBeastSignal, HeroGadgetElectroSignal, HeroGadgetUpFireSignal,
                HeroGadgetUpIceSignal, HeroGadgetUpPoisonSignal, HeroGadgetUpBeastSignal, HeroGadgetUpElectroSignal,
                HeroJewelryRingSignal, HeroJewelryNecklaceSignal, HeroJewelryBraceletSignal, HeroJewelryUpRing1Signal,
                HeroJewelryUpRing2Signal, HeroJewelryUpNecklaceSignal, HeroJewelryUpBracelet1Signal,
                HeroJewelryUpBracelet2Signal>(lit);
  addNamesOfLit<MapMainBaseSignal, MapNewTimeActivitySignal, MapRubyMineSignal, MapArenaFreeTicketsSignal,
                MapArenaStartSignal, HomeTopSignal, HomeDamageUpgrade, HomeHealthUpgrade, TowerFreeKeySignal,
                TowerAwardPathSignal, TowerNewPathSignal, BattlepassAwardSignal, EventFreeJoinSignal,
                EventNewChestSignal, EventCalendarSignal, EventFreeSpinSignal, EventClaimFreeSpinSignal>(lit);
  addNamesOfLit<QuestsIndicatorSignal, QuestsAwardFirstSignal, QuestsAwardSecondSignal, QuestsAwardThirdSignal,
                QuestsAwardMainSignal, QuestsNewQuestSignal, QuestsArenaIndicatorSignal, QuestsArenaAwardFirstSignal,
                QuestsArenaAwardSecondSignal, QuestsArenaAwardThirdSignal, QuestsArenaAwardMainSignal,
                QuestsArenaNewQuestSignal, QuestsClanIndicatorSignal, QuestsClanAwardFirstSignal,
                QuestsClanAwardMainSignal, QuestsClanNewQuestSignal, ClanIndicatorSignal, ClanMessageSignal,
                ClanKickSignal, ClanBuildSignal>(lit);
  return lit;
}

// A message in the clan's chat, for example, can light a new dot at any time.
void RedDots::expectOnlyFightsLeft() {
  refresh();
  auto litBefore = litSignals();
  if (litBefore.empty()) return;

  tapAll();
  refresh();
  for (const auto& signal : litSignals())  // may have new signals, which aren't faults
    if (litBefore.has(signal)) ADD_FAILURE() << signal << " is still on";
}
