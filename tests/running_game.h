// The test bed for screens: the whole game runs against a server of its own. The test plays it by the steps that
// engine/app/journey.h explains, and changes the player's state by the orders in docs/server.md.
//
//   struct Shop : RunningGame {};
//
//   TEST_F(Shop, SellsCoins) {
//     Start("level 20|give ruby:500");            // orders for the server
//     Play("wait MainHomePage 20|tap shopTab");   // steps of a journey
//     EXPECT_EQ(TextsOf("_priceLabel"), "40");
//   }
#pragma once
#include <gtest/gtest.h>

#include "engine/app/journey.h"
#include "engine/device/device.h"
#include "engine/draw/label.h"
#include "engine/draw/screen.h"
#include "engine/template/template.h"
#include "game/core/singleton_component.h"
#include "game/core/string_extensions.h"
#include "game/player/main_server_data.h"
#include "game/shell/main_controller.h"
#include "game/ui/popups/popup_manager.h"
#include "tests/frames.h"
#include "tests/fresh_data.h"
#include "tests/online.h"

struct RunningGame : testing::Test {
  RunningGame() {
    ResetSingletons();
    Device::reset();
  }
  ~RunningGame() override {
    PopupManager::CloseAll();
    SingletonComponents::DestroyAll();
    ResetSingletons();
  }

  // Gives the server these orders, which are separated by "|". Then starts the game.
  void Start(const Text& orders) {
    for (const auto& order : StringExtensions::ToStrings(orders, '|')) server.order(order);
    scene = Template("Prefabs/StartScene").instantiate(Screen::current().canvas());
  }
  // Starts the game like Start(), then opens the hero's page.
  void StartOnHeroPage(const Text& orders) {
    Start(orders);
    Play("wait MainHomePage 20|pass 1|tap heroTab|wait HeroPage");
  }
  // Plays these steps of a journey, with "|" between them.
  void Play(const Text& steps) {
    for (const auto& step : StringExtensions::ToStrings(steps, '|')) journey.step(step);
    frames.pass(0.2);
  }
  // Opens the popup about the player with this id.
  void Visit(const Text& id) {
    run(MainController::Instance().OnClickHero(id));
    Play("wait HeroPopup");
  }

  // Returns the player's state in the client.
  static MainPack& Mine() { return *MainServerData::Own(); }

  // Finds an object of the top popup by its name.
  static Ref<SceneObject> Part(const Text& name) { return PopupManager::GetLastPopup()->object().find(name); }
  // Returns all texts on an object of the top popup, with "|" between them.
  static Text TextsOf(const Text& name) {
    Text texts;
    for (const auto& label : Part(name)->all<Label>()) {
      if (!texts.empty()) texts += "|";
      texts += label->text();
    }
    return texts;
  }

  FreshData data;
  Frames frames;
  GameServer server;
  Online online{server};
  Journey journey{[this](double seconds) { frames.pass(seconds); }};
  Ref<SceneObject> scene;
};
