// The running game, opened at the hero's screen and played as a journey plays it.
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

struct HeroScreen : testing::Test {
  HeroScreen() {
    ResetSingletons();
    Device::reset();
  }
  ~HeroScreen() override {
    PopupManager::CloseAll();
    SingletonComponents::DestroyAll();
    ResetSingletons();
  }

  // The server's orders, with "|" between them.
  void Start(const Text& orders) {
    for (const auto& order : StringExtensions::ToStrings(orders, '|')) server.order(order);
    scene = Template("Prefabs/StartScene").instantiate(Screen::current().canvas());
  }
  void Arrive(const Text& orders) {
    Start(orders);
    Play("wait MainHomePage 20|pass 1|tap heroTab|wait HeroPage");
  }
  // A journey's steps, with "|" between them.
  void Play(const Text& steps) {
    for (const auto& step : StringExtensions::ToStrings(steps, '|')) journey.step(step);
    frames.pass(0.2);
  }
  void Visit(const Text& id) {
    run(MainController::Instance().OnClickHero(id));
    Play("wait HeroPopup");
  }

  static MainPack& Mine() { return *MainServerData::Own(); }
  // Of the top popup.
  static Ref<SceneObject> Part(const Text& name) { return PopupManager::GetLastPopup()->object().find(name); }
  // All that can be read on a part, with "|" between the texts.
  static Text TextsOf(const Text& name) {
    Text texts;
    for (const auto& label : Part(name)->all<Label>()) texts += (texts.empty() ? "" : "|") + label->text();
    return texts;
  }

  FreshData data;
  Frames frames;
  GameServer server;
  Online online{server};
  Journey journey{[this](double seconds) { frames.pass(seconds); }};
  Ref<SceneObject> scene;
};
