// The game in its main menu, against a server of its own. It runs frame by frame on a clock that only the benchmark
// moves, and without a display.
#pragma once
#include <benchmark/benchmark.h>

#include "engine/app/journey.h"
#include "engine/core/log.h"
#include "engine/device/memory.h"
#include "engine/device/processor.h"
#include "engine/draw/atlas.h"
#include "engine/draw/draw_list.h"
#include "engine/draw/renderer.h"
#include "engine/draw/screen.h"
#include "engine/net/http.h"
#include "engine/scene/scene.h"
#include "engine/template/template.h"
#include "game/shell/menu/main_popup.h"
#include "game/ui/popups/popup_manager.h"
#include "tests/fresh_data.h"
#include "tests/online.h"

class Client {
 public:
  Client() {
    keepFreedMemory();
    showLogOnTerminal(false);
    gameClock.driveByHand();
    Scene::current().clear();
    Screen::current().resize(Screen::design);
    Template("Prefabs/StartScene").instantiate(Screen::current().canvas());
    person.step("wait MainHomePage 30");
    person.step("pass 3");
    PopupManager::CloseAll({PopupManager::Get<MainPopup>()});      // such as the day's quests
    person.step("pass 1");
  }
  ~Client() {
    http::forgetAll();
    Scene::current().clear();
  }

  // All of a frame but the drawing itself. True when there is something to draw.
  bool frame(double length = 1 / 60.0) {
    gameClock.advance(length);
    Scene::current().frame();
    if (!std::exchange(Scene::current().needsDrawing, false)) return false;
    list.build(Scene::current().root());
    return true;
  }

  // The longest frame, painted and drawn, while a screen is opened: the first time, and the later ones.
  void measureOpenings(benchmark::State& state, const List<Text>& open, const List<Text>& close) {
    double first = 0, longest = 0;
    for (auto _ : state) {
      Renderer renderer({.pixels = Screen::design, .offscreen = true});
      renderer.reserve();
      do renderer.drawScene();
      while (Atlas::current().isMissing());
      double before = threadCpuMilliseconds();
      Journey watched([&](double length) {
        gameClock.advance(length);
        Scene::current().frame();
        renderer.drawScene();
        longest = std::max(longest, threadCpuMilliseconds() - std::exchange(before, threadCpuMilliseconds()));
      });
      for (const auto& step : open) watched.step(step);
      for (const auto& step : close) person.step(step);
      if (first == 0) first = std::exchange(longest, 0);
    }
    state.counters["first_longest_ms"] = first;
    state.counters["longest_ms"] = longest;
  }

  GameServer& server() { return server_; }

  DrawList list;
  Journey person{[this](double length) { frame(length); }};

 private:
  FreshData data_;
  GameServer server_{{.seasoned = true}};
  Online online_{server_};
};
