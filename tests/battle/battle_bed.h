// The test bed for battles: the whole game runs against a server of its own, and the test plays it by touch.
//
//   struct Blows : BattleBed {};
//
//   TEST_F(Blows, HitTheOpponent) {
//     Begin("level 20|seed 1");       // gives orders to the server, and starts a battle up to the player's first move
//     Do("do play");                  // plays a step of a journey; this one draws the best chain
//     EXPECT_LT(OnServer().opponents[0].health, OnServer().opponents[0].full_health);
//     Do("do play end");              // plays on until the battle is over
//     GoHome();                       // closes the result and the awards, until the main menu is back
//   }
#pragma once
#include <gtest/gtest.h>

#include "engine/app/journey.h"
#include "engine/device/device.h"
#include "engine/template/template.h"
#include "engine/ui/button.h"
#include "engine/ui/slider.h"
#include "game/battle/battle_controller.h"
#include "game/battle/screen/battle_match_popup.h"
#include "game/core/singleton_component.h"
#include "game/core/string_extensions.h"
#include "game/dev/custom_steps.h"
#include "game/events/event_chest.h"
#include "game/hero/items/slot_containers.h"
#include "game/map/tower/tower_chest_popup.h"
#include "game/map/tower/tower_perk_upgrade_popup.h"
#include "game/player/main_server_data.h"
#include "game/shell/main_controller.h"
#include "game/shell/menu/main_popup.h"
#include "game/ui/popups/popup_manager.h"
#include "game/ui/widgets/progress_bar.h"
#include "server/battle/state.h"
#include "tests/frames.h"
#include "tests/fresh_data.h"
#include "tests/online.h"

class BattleBed : public testing::Test {
 protected:
  BattleBed() {
    ResetSingletons();
    Device::reset();
    OfferCustomSteps();
    SettleDevice();  // the player has given his consent, so no popup asks for it
  }
  ~BattleBed() override {
    BattleController::Abandon();
    PopupManager::CloseAll();
    SingletonComponents::DestroyAll();
    ResetSingletons();
  }

  // Gives these orders to the server, with "|" between them.
  void Order(const Text& orders) {
    for (const auto& order : StringExtensions::ToStrings(orders, '|')) server.order(order);
  }
  // Plays these steps of a journey, with "|" between them.
  void Do(const Text& steps) {
    for (const auto& step : StringExtensions::ToStrings(steps, '|')) person.step(step);
  }
  // Runs the game until `isDone` returns true. Returns false if that takes more than `time` seconds.
  template <class Test>
  bool Within(double time, const Test& isDone) {
    double end = gameClock.real + time;
    while (!isDone() && gameClock.real < end) person.pass(1 / 60.0);
    return isDone();
  }

  // Gives these orders to the server, then opens the main menu with the player's new state.
  void OpenMenu(const Text& orders) {
    Order(orders);

    if (!_scene) {
      _scene = Template("Prefabs/StartScene").instantiate(Screen::current().canvas());
    } else {
      PopupManager::CloseAll();
      MainController::Instance().InitMain();
    }

    if (!Within(30, IsInMenu)) throw std::runtime_error("the menu doesn't open");
    person.pass(0.5);
    PopupManager::CloseAll({PopupManager::Get<MainPopup>()});
  }
  // Opens the menu, starts a battle and waits for the player's first move. `kind` is an argument of `do battle`.
  void Begin(const Text& orders, const Text& kind = "campaign") {
    OpenMenu(orders);
    Do("do battle " + kind);
    AwaitMove();
  }
  void AwaitMove() {
    if (!Within(longestWaitForMove, IsMyMove)) throw std::runtime_error("the move doesn't come");
  }

  // After a battle, closes its result and the awards one by one, until only the main menu is open.
  void GoHome() {
    constexpr int mostPopups = 40;
    int closedPopups = 0;
    while (!Within(1, IsInMenu)) {
      if (closedPopups > mostPopups) throw std::runtime_error("the menu doesn't come back");
      ++closedPopups;

      auto top = PopupManager::GetLastPopup();
      if (top) Leave(*top);
    }
  }

  // Returns the charge of each gadget as its progress bar shows it: how many figures of its colour the player has
  // chained on the board.
  static Map<FigureType, long> ShownCharges() {
    Map<FigureType, long> charges;
    for (const auto& [colour, slot] : Client().BattleMatchPopup()->GadgetSlots()->GadgetSlots()) {
      if (slot->IsEmpty()) continue;

      auto fullCharge = static_cast<float>(Client().Pack()->gadgets_load->GetMaxCharget(colour));
      float filledShare = slot->ProgressBar()->object().find("_upSlider")->get<Slider>()->share();
      charges[colour] = std::lround(filledShare * fullCharge);
    }
    return charges;
  }

  static bool IsInMenu() { return !BattleController::Instance && PopupManager::Get<MainPopup>(); }
  static bool IsMyMove() { return BattleController::Instance && BattleController::Instance->IsPlayersMove(); }

  static BattleController& Client() { return *BattleController::Instance; }  // the battle in the client
  Battle& OnServer() { return server.player.state<Battle>(); }               // the same battle in the server
  static MainPack& Own() { return *MainServerData::Own(); }                  // the player's state in the client

  // Within this many seconds, it must be the player's turn again. A rival may move twice first, and fire all
  // gadgets.
  static constexpr double longestWaitForMove = 60;

  FreshData data;
  Frames frames;
  GameServer server;
  Online online{server};
  std::function<void()> eachFrame;  // called before each frame
  bool expectsFault = false;        // if not set, an exception in the log fails the test
  Journey person{[this](double length) {
    if (eachFrame && length > 0) eachFrame();
    gameClock.advance(length);
    Scene::current().frame();
  }};

 private:
  // Taps the button by which the player leaves a popup, or the middle of the popup if there is no such button.
  void Leave(Popup& popup) {
    // Some popups can be closed although they still offer something: more boxes after the free one, or a better perk.
    // Decline these offers.
    bool hasBoxes = popup.get<TowerChestPopup>() || popup.get<EventChestPopup>();
    bool isFreeBoxOpen = hasBoxes && popup.useCloseButton;
    if (isFreeBoxOpen || popup.get<TowerPerkUpgradePopup>()) {
      popup.Close();
      return;
    }

    Ref<SceneObject> target = popup.object();
    for (const auto& button : popup.object().all<Button>()) {
      const Text& name = button->object().name;
      bool leadsOn = name.ends_with("continueButton") || name == "_openButton";
      if (leadsOn) target = button->object();
    }

    auto place = Screen::current().toPixels(target->worldBox().centre());
    input.press(place);
    person.pass(1 / 60.0);
    input.release(place);
  }

  std::shared_ptr<void> _listener = listenToLog(
      [this](LogLevel level, const Text& line) { EXPECT_TRUE(level != LogLevel::exception || expectsFault) << line; });
  Ref<SceneObject> _scene;
};
