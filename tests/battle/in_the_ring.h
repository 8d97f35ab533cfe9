// The whole game against a server of its own, with a person who fights its battles by touch.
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

// Drives the client and a GameServer by simulated time: `person` passes frames, and its callback
// advances gameClock and runs the scene. Orders prepare the player on the server, and steps act on
// the client. Begin() gives the orders first, opens the menu, starts a battle and waits for the
// player's move, while GoHome() taps its way back to the menu. These waits are limited in game
// time and throw when it runs out, so a client that hangs fails the test.
class InTheRing : public testing::Test {
 protected:
  InTheRing() {
    ResetSingletons();
    Device::reset();
    OfferCustomSteps();
    SettleDevice();
  }
  ~InTheRing() override {
    // This body runs before the members are destroyed, so the server and `person` still exist
    // while the battle and the popups are closed.
    BattleController::Abandon();
    PopupManager::CloseAll();
    SingletonComponents::DestroyAll();
    ResetSingletons();
  }

  // Orders for the server, with "|" between them.
  void Order(const Text& orders) {
    for (const auto& order : StringExtensions::ToStrings(orders, '|')) server.order(order);
  }
  // Steps of a journey, likewise.
  void Do(const Text& steps) {
    for (const auto& step : StringExtensions::ToStrings(steps, '|')) person.step(step);
  }
  template <class Test>
  bool Within(double time, const Test& isDone) {
    // A condition that already holds costs no frame. Otherwise a time of 1 plays about 60 frames,
    // and the result is read once more after the last one.
    for (double end = gameClock.real + time; !isDone() && gameClock.real < end;) person.pass(1 / 60.0);
    return isDone();
  }

  // The menu of the player as the orders have left him.
  void Arrive(const Text& orders) {
    Order(orders);
    // Only the first call creates the scene. Later calls keep it and run InitMain() again, so a
    // test can begin several battles in a row.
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
  void Begin(const Text& orders, const Text& kind = "campaign") {
    Arrive(orders);
    Do("do battle " + kind);
    AwaitMove();
  }
  void AwaitMove() {
    if (!Within(longestStep, IsMyMove)) throw std::runtime_error("the move doesn't come");
  }

  // Through panels and awards, by their buttons.
  void GoHome() {
    constexpr int mostTaps = 40;
    // Every round counts, also one that finds no popup or only closes one. Rounds 0 to 40 may act,
    // and the next one throws.
    for (int taps = 0; !Within(1, IsInMenu); ++taps) {
      if (taps > mostTaps) throw std::runtime_error("the menu doesn't come back");
      auto top = PopupManager::GetLastPopup();
      if (!top) continue;
      // Without a matching button, the tap goes to the centre of the popup itself. If several
      // buttons match, the last one found is tapped.
      Ref<SceneObject> target = top->object();
      for (const auto& button : top->object().all<Button>())
        if (button->object().name.ends_with("continueButton") || button->object().name == "_openButton")
          target = button->object();
      // Boxes are left once the free one is open, and a perk out of one stays as it is.
      bool isBoxes = top->get<TowerChestPopup>() || top->get<EventChestPopup>();
      if ((isBoxes && top->useCloseButton) || top->get<TowerPerkUpgradePopup>()) {
        top->Close();
        continue;
      }
      auto place = Screen::current().toPixels(target->worldBox().centre());
      input.press(place);
      // The frame between press and release lets the game see the button held down.
      person.pass(1 / 60.0);
      input.release(place);
    }
  }

  // How far the gadgets' bars are filled, in figures.
  static Map<FigureType, long> ShownCharges() {
    // Empty slots get no entry. For the others, a share of 0.25 with a need of 36 gives 9, and
    // rounding removes the small error of the float.
    Map<FigureType, long> charges;
    for (const auto& [colour, slot] : Client().BattleMatchPopup()->GadgetSlots()->GadgetSlots()) {
      auto need = static_cast<float>(Client().Pack()->gadgets_load->GetMaxCharget(colour));
      if (!slot->IsEmpty())
        charges[colour] = std::lround(slot->ProgressBar()->object().find("_upSlider")->get<Slider>()->share() * need);
    }
    return charges;
  }

  static bool IsInMenu() { return !BattleController::Instance && PopupManager::Get<MainPopup>(); }
  static bool IsMyMove() { return BattleController::Instance && BattleController::Instance->IsPlayersMove(); }
  // Needs a battle, because it dereferences Instance.
  static BattleController& Client() { return *BattleController::Instance; }
  static MainPack& Own() { return *MainServerData::Own(); }
  // Gives the server's own state, not a copy, so a test can also change the battle through it.
  Battle& OnServer() { return server.player.state<Battle>(); }

  static constexpr double longestStep = 60;      // seconds: two moves of a rival with gadgets and Wilds

  FreshData data;
  Frames frames;
  GameServer server;
  Online online{server};
  std::function<void()> eachFrame;
  bool expectsFault = false;
  Journey person{[this](double length) {
    // The hook runs before the clock moves, and a pass of length 0 skips it.
    if (eachFrame && length > 0) eachFrame();
    gameClock.advance(length);
    Scene::current().frame();
  }};

 private:
  // A logged exception fails the test even if the client has caught it. Lines of other levels pass
  // here.
  std::shared_ptr<void> _listener = listenToLog(
      [this](LogLevel level, const Text& line) { EXPECT_TRUE(level != LogLevel::exception || expectsFault) << line; });
  Ref<SceneObject> _scene;
};
