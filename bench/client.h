// The client for benchmarks: the whole game in its main menu, against a server of its own and without a display. Only
// the benchmark moves the clock.
//
//   Client client;
//   client.person.step("tap mapTab");             // a step of a journey
//   for (auto _ : state) client.frame();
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
    Scene::current().clear();
    Screen::current().resize(Screen::design);
    Template("Prefabs/StartScene").instantiate(Screen::current().canvas());
    person.step("wait MainHomePage 30");
    person.step("pass 3");
    PopupManager::CloseAll({PopupManager::Get<MainPopup>()});  // some popups open by themselves
    person.step("pass 1");
  }
  ~Client() {
    http::forgetAll();
    Scene::current().clear();
  }

  // Runs one frame and builds the list of what to draw, but doesn't draw it. Returns false if nothing has changed on
  // the screen.
  bool frame(double seconds = 1 / 60.0) {
    gameClock.advance(seconds);
    Scene::current().frame();
    if (!Scene::current().needsDrawing) return false;

    Scene::current().needsDrawing = false;
    list.build(Scene::current().root());
    return true;
  }

  // Opens a screen by the steps `open` and closes it by the steps `close`, again and again. Draws each frame.
  // Reports the longest frame while the screen opens: first_longest_ms for the first time, longest_ms for the
  // later ones.
  void measureOpenings(benchmark::State& state, const List<Text>& open, const List<Text>& close) {
    List<double> longestFrames;  // of each opening, in milliseconds
    for (auto _ : state) {
      Renderer renderer({.pixels = Screen::design, .offscreen = true});
      renderer.openTextures();
      do {
        renderer.drawScene();
      } while (Atlas::current().isMissingPictures());

      // Each frame is measured from the end of the one before, because touches are handled between the frames.
      double longest = 0;
      double lastEnd = threadCpuMilliseconds();
      Journey watched([&](double seconds) {
        gameClock.advance(seconds);
        Scene::current().frame();
        renderer.drawScene();

        double end = threadCpuMilliseconds();
        longest = std::max(longest, end - lastEnd);
        lastEnd = end;
      });
      for (const auto& step : open) watched.step(step);
      longestFrames.push_back(longest);

      for (const auto& step : close) person.step(step);
    }
    reportOpenings(state, longestFrames);
  }
  // `longestFrames` has one value for each opening of a screen. Reports the first one as first_longest_ms, and
  // the highest of the later ones as longest_ms.
  static void reportOpenings(benchmark::State& state, const List<double>& longestFrames) {
    double longestLater = 0;
    for (size_t i = 1; i < longestFrames.size(); ++i) longestLater = std::max(longestLater, longestFrames[i]);

    state.counters["first_longest_ms"] = longestFrames[0];
    state.counters["longest_ms"] = longestLater;
  }

  GameServer& server() { return server_; }

  DrawList list;  // what the last frame() would draw
  Journey person{[this](double seconds) { frame(seconds); }};

 private:
  struct HandDrivenClock {
    HandDrivenClock() { gameClock.driveByHand(); }
  };

  FreshData data_;
  // The clock must get its fixed date before the server creates the player. If the date jumped later, duels could
  // end, and their results would cover the menu.
  HandDrivenClock clock_;
  GameServer server_{{.seasoned = true}};
  Online online_{server_};
};
