// Battles at 1080 × 1920, on the main thread's time, with painting sprites and letters and making textures of them, but
// without drawing. From the bell to the result no frame takes more than 16 ms, in the very first battle too, and a
// usual one 0.3 ms; a frame draws at most 4 screens' worth of pixels; from the tap on BATTLE to the ring it is at most
// 0.5 s; battles leave nothing on the heap.
#include <benchmark/benchmark.h>

#include <algorithm>
#include <chrono>

#include "bench/client.h"
#include "engine/device/device.h"
#include "engine/device/memory.h"
#include "engine/draw/atlas.h"
#include "game/battle/battle_controller.h"
#include "game/core/string_extensions.h"
#include "game/dev/auto_player.h"
#include "game/dev/battle_starter.h"
#include "game/shell/main_controller.h"

namespace {
constexpr double frameMilliseconds = 1000 / 60.0;

double wallMilliseconds() {
  return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

// Of a triangle that reaches beyond its clip, the same share counts as of the box around it.
double screensDrawn(const DrawList& list) {
  double pixels = 0;
  for (const auto& batch : list.batches()) {
    Box clip{{static_cast<float>(batch.clip.left), static_cast<float>(batch.clip.top)},
             {static_cast<float>(batch.clip.right), static_cast<float>(batch.clip.bottom)}};
    for (int first = batch.firstIndex; first < batch.firstIndex + batch.count; first += 3) {
      auto corner = [&](int i) {
        return list.vertices()[static_cast<size_t>(list.indices()[static_cast<size_t>(first + i)])].place;
      };
      Vec2 a = corner(0), b = corner(1), c = corner(2);
      Box around{{std::min({a.x, b.x, c.x}), std::min({a.y, b.y, c.y})},
                 {std::max({a.x, b.x, c.x}), std::max({a.y, b.y, c.y})}};
      Vec2 whole = around.size(), seen = around.shared(clip).size();
      if (seen.x <= 0 || seen.y <= 0) continue;
      pixels +=
          std::abs((b.x - a.x) * (c.y - a.y) - (b.y - a.y) * (c.x - a.x)) / 2 * (seen.x * seen.y) / (whole.x * whole.y);
    }
  }
  return pixels / (Screen::design.x * Screen::design.y);
}

class Ring {
 public:
  Ring() { renderer_.reserve(); }

  struct Measures {
    double toRing = 0, longest = 0, screens = 0;
    List<double> frames;

    double usual() {
      std::ranges::sort(frames);
      return frames[frames.size() / 2];
    }
  };

  Measures fight(const Text& orders, const Text& kind) {
    goToMenu(orders);
    Measures measures;
    // A frame that is done early waits for the screen.
    double before = wallMilliseconds();
    Journey loading([&](double length) {
      frame(length);
      double now = wallMilliseconds();
      measures.toRing += std::max(now - std::exchange(before, now), length > 0 ? frameMilliseconds : 0);
    });
    for (auto start = StartBattleOfKind(kind); !start.isDone();) loading.pass(1 / 60.0);

    // Touches come between two frames and count for the second; the search for a chain doesn't.
    double lastEnd = threadCpuMilliseconds();
    bool hasSearched = false;
    Journey fighting([&](double length) {
      double begin = threadCpuMilliseconds();
      bool isDrawn = frame(length);
      double end = threadCpuMilliseconds();
      if (!BattleController::Instance || BattleController::Instance->IsClosing()) return;
      measures.frames.push_back(end - begin);
      measures.longest = std::max(measures.longest, end - (std::exchange(hasSearched, false) ? begin : lastEnd));
      if (isDrawn) measures.screens = std::max(measures.screens, screensDrawn(renderer_.list()));
      lastEnd = threadCpuMilliseconds();
    });
    AutoPlayer player(fighting, {.firesGadgets = true});
    player.BeforeMove = [&](Board&) { hasSearched = true; };
    player.PlayToEnd();
    fighting.pass(3);
    return measures;
  }

  void goToMenu(const Text& orders) {
    for (const auto& order : StringExtensions::ToStrings(orders, '|')) client_.server().order(order);
    PopupManager::CloseAll();
    MainController::Instance().OpenMain =
        MainController::OpenMainType::home;  // a rival's battle would lead back to the arena
    MainController::Instance().InitMain();
    Journey person([this](double length) { frame(length); });
    person.step("wait MainPopup 30");
    person.pass(3);
    PopupManager::CloseAll({PopupManager::Get<MainPopup>()});
    person.pass(1);
  }

  // The stand-ins for the server and for the phone's services remember what they are told.
  void forgetWhatWasSent() {
    client_.server().forgetReceived();
    Device::current().analytics.events.clear();
    Device::current().attribution.events.clear();
  }

  // Without a graphics card, the atlas lies on the heap: pages beyond its budget would pass for growth.
  void rest() { renderer_.rest(); }

 private:
  bool frame(double length) {
    gameClock.advance(length);
    Scene::current().frame();
    return renderer_.prepareScene();
  }

  Renderer renderer_{{.pixels = Screen::design, .offscreen = true}};
  Client client_;
};

// Sprites stay painted within a process: only a benchmark that runs alone has a very first battle.
void battle(benchmark::State& state, const char* orders, const char* kind) {
  Ring ring;
  auto first = ring.fight(orders, kind);
  Ring::Measures later;
  for (auto _ : state) later = ring.fight(orders, kind);
  state.counters["first_to_ring_ms"] = first.toRing;
  state.counters["first_longest_ms"] = first.longest;
  state.counters["to_ring_ms"] = later.toRing;
  state.counters["longest_ms"] = later.longest;
  state.counters["usual_ms"] = later.usual();
  state.counters["screens"] = std::max(first.screens, later.screens);
}
BENCHMARK_CAPTURE(battle, campaign, "level 30|seed 1", "campaign")->Iterations(1)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(battle, rival, "level 30|seed 1", "pvp 30")->Iterations(1)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(battle, hunt, "level 30|hunt 3|trick boss_mine_field|seed 1", "hunt")
    ->Iterations(1)
    ->Unit(benchmark::kMillisecond);

// The server shares this heap: each of its threads builds some tables once, about 1 MB in all.
void fiftyBattles(benchmark::State& state) {
  Ring ring;
  auto heapAfterBattle = [&] {
    ring.fight("level 12|seed 1", "campaign");
    ring.goToMenu("level 12");
    ring.forgetWhatWasSent();
    ring.rest();
    return static_cast<double>(memoryInUse().heap) / 1024;
  };
  double first = heapAfterBattle(), last = first;
  List<double> heaps;
  for (auto _ : state) heaps.push_back(last = heapAfterBattle());
  state.counters["heap_after_first_kb"] = first;
  state.counters["growth_kb"] = last - first;
  state.counters["growth_in_second_half_kb"] = last - heaps[heaps.size() / 2];
}
BENCHMARK(fiftyBattles)->Iterations(49)->Unit(benchmark::kMillisecond);
}  // namespace
