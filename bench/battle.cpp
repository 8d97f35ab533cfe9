// Measures battles on a screen of 1080 × 1920. The time of a frame is the CPU time of the main thread. It includes
// painting sprites and letters into textures, but not drawing.
//
// The goals:
// - to_ring_ms: at most 500 ms from the tap on BATTLE until the battle begins.
// - longest_ms: no frame of a battle takes more than 16 ms, not even in the first battle.
// - usual_ms: a usual frame takes 0.3 ms.
// - screens: a frame draws at most 4 times as many pixels as the screen has.
// - growth_kb: battles leave nothing on the heap.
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

// Estimates how many pixels of a triangle lie inside the clip: the triangle's area times the share of its
// bounding box that lies inside.
double visiblePixels(Vec2 a, Vec2 b, Vec2 c, const Box& clip) {
  Box box{{std::min({a.x, b.x, c.x}), std::min({a.y, b.y, c.y})},
          {std::max({a.x, b.x, c.x}), std::max({a.y, b.y, c.y})}};
  Vec2 boxSize = box.size();
  Vec2 visibleSize = box.shared(clip).size();
  if (visibleSize.x <= 0 || visibleSize.y <= 0) return 0;

  double triangleArea = std::abs((b.x - a.x) * (c.y - a.y) - (b.y - a.y) * (c.x - a.x)) / 2;
  double visibleShare = (visibleSize.x * visibleSize.y) / (boxSize.x * boxSize.y);
  return triangleArea * visibleShare;
}

// Returns how many pixels the list draws, as a multiple of the screen's pixels.
double screensDrawn(const DrawList& list) {
  auto placeOf = [&](int index) {
    auto vertex = list.indices()[static_cast<size_t>(index)];
    return list.vertices()[static_cast<size_t>(vertex)].place;
  };

  double pixels = 0;
  for (const auto& batch : list.batches()) {
    Box clip{{static_cast<float>(batch.clip.left), static_cast<float>(batch.clip.top)},
             {static_cast<float>(batch.clip.right), static_cast<float>(batch.clip.bottom)}};
    int end = batch.firstIndex + batch.count;
    for (int i = batch.firstIndex; i < end; i += 3)
      pixels += visiblePixels(placeOf(i), placeOf(i + 1), placeOf(i + 2), clip);
  }
  return pixels / (Screen::design.x * Screen::design.y);
}

// Fights battles and measures them.
class BattleMeter {
 public:
  BattleMeter() { renderer_.openTextures(); }

  struct Measures {
    double toRing = 0;    // milliseconds until the battle has begun
    double longest = 0;   // the longest frame, in milliseconds
    double screens = 0;   // the most that a frame has drawn, see screensDrawn()
    List<double> frames;  // milliseconds of each frame

    // Returns the median.
    double usual() {
      std::ranges::sort(frames);
      return frames[frames.size() / 2];
    }
  };

  // Fights a battle, and measures it. `orders` prepare the server, for example "level 30|seed 1". `kind` names the
  // battle: "campaign", "hunt", or "pvp 30" for the opponent 30 in the arena.
  Measures fight(const Text& orders, const Text& kind) {
    Measures measures;
    goToMenu(orders);
    startBattle(kind, measures);
    playBattle(measures);
    return measures;
  }

  // Gives the server these orders, and opens the home page of the main menu.
  void goToMenu(const Text& orders) {
    for (const auto& order : StringExtensions::ToStrings(orders, '|')) client_.server().order(order);
    PopupManager::CloseAll();
    // Open the home page. After a battle against a rival, the game would open the arena otherwise.
    MainController::Instance().OpenMain = MainController::OpenMainType::home;
    MainController::Instance().InitMain();
    Journey person([this](double seconds) { frame(seconds); });
    person.step("wait MainPopup 30");
    person.pass(3);
    PopupManager::CloseAll({PopupManager::Get<MainPopup>()});
    person.pass(1);
  }

  // Deletes what the simulated server and device have recorded, so that it doesn't count as growth of the heap.
  void forgetWhatWasSent() {
    client_.server().forgetReceived();
    Device::current().analytics.events.clear();
    Device::current().attribution.events.clear();
  }

  // Frees the pages of the atlas that are beyond its budget. Without a graphics card, these pages are on the heap,
  // and would count as growth.
  void rest() { renderer_.rest(); }

 private:
  // Measures how long it takes until the battle begins. Measures in real time, because loading waits for the
  // server and for other threads.
  void startBattle(const Text& kind, Measures& measures) {
    double lastEnd = wallMilliseconds();
    Journey loading([&](double seconds) {
      frame(seconds);
      double end = wallMilliseconds();

      // On a phone, a frame takes at least this long, because it waits for the display.
      double shortest = seconds > 0 ? frameMilliseconds : 0;
      measures.toRing += std::max(end - lastEnd, shortest);
      lastEnd = end;
    });

    auto start = StartBattleOfKind(kind);
    while (!start.isDone()) loading.pass(1 / 60.0);
  }

  // Plays the battle to its end, and measures each frame.
  void playBattle(Measures& measures) {
    double lastEnd = threadCpuMilliseconds();
    bool hasSearched = false;
    Journey fighting([&](double seconds) {
      double begin = threadCpuMilliseconds();
      bool hasChanged = frame(seconds);
      double end = threadCpuMilliseconds();

      bool isInBattle = BattleController::Instance && !BattleController::Instance->IsClosing();
      if (!isInBattle) return;

      // A frame is measured from the end of the one before, because touches are handled between the frames. But
      // AutoPlayer's search for a chain must not count.
      double countedFrom = hasSearched ? begin : lastEnd;
      hasSearched = false;
      measures.frames.push_back(end - begin);
      measures.longest = std::max(measures.longest, end - countedFrom);
      if (hasChanged) measures.screens = std::max(measures.screens, screensDrawn(renderer_.list()));

      lastEnd = threadCpuMilliseconds();
    });

    AutoPlayer player(fighting, {.firesGadgets = true});
    player.BeforeMove = [&](Board&) { hasSearched = true; };
    player.PlayToEnd();
    fighting.pass(3);
  }

  // Returns whether something has changed on the screen.
  bool frame(double seconds) {
    gameClock.advance(seconds);
    Scene::current().frame();
    return renderer_.prepareScene();
  }

  Renderer renderer_{{.pixels = Screen::design, .offscreen = true}};
  Client client_;
};

// Measures the first battle after the start of the game ("first_…"), and a later one. To measure the first battle,
// run this benchmark alone. Otherwise an earlier benchmark has already painted the sprites.
void battle(benchmark::State& state, const char* orders, const char* kind) {
  BattleMeter meter;
  auto first = meter.fight(orders, kind);
  BattleMeter::Measures later;
  for (auto _ : state) later = meter.fight(orders, kind);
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

// Measures how much the heap grows from the first to the fiftieth battle. About 1 MB is expected, because the
// server's threads allocate tables when they are first used. Most of this happens in the first half. So growth in
// the second half means that battles leak memory.
void fiftyBattles(benchmark::State& state) {
  BattleMeter meter;
  auto heapAfterBattle = [&] {
    meter.fight("level 12|seed 1", "campaign");
    meter.goToMenu("level 12");
    meter.forgetWhatWasSent();
    meter.rest();
    return static_cast<double>(memoryInUse().heap) / 1024;
  };

  double first = heapAfterBattle();
  double last = first;
  List<double> heaps;
  for (auto _ : state) {
    last = heapAfterBattle();
    heaps.push_back(last);
  }
  state.counters["heap_after_first_kb"] = first;
  state.counters["growth_kb"] = last - first;
  state.counters["growth_in_second_half_kb"] = last - heaps[heaps.size() / 2];
}
BENCHMARK(fiftyBattles)->Iterations(49)->Unit(benchmark::kMillisecond);
}  // namespace
