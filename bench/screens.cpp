// Every screen, as the journeys come to it, all in one process at 1080 × 1920. None opens with a frame above 33 ms the first time
// or 16 ms later, on the main thread's time with painting and drawing. Neither between them nor after all of them does the
// game take more than 100 MB above an empty window, which only holds when this benchmark runs alone. It names the screens that miss their
// marks. One journey alone: KESTROW_JOURNEY=FILE. It runs in the project's folder.
#include <benchmark/benchmark.h>

#include <fstream>

#include "bench/client.h"
#include "engine/core/log.h"
#include "engine/device/device.h"
#include "game/dev/deeds.h"
#include "game/player/main_server_data.h"
#include "tests/journeys.h"

namespace {
constexpr double firstMark = 33, laterMark = 16;
constexpr double feltMilliseconds = 4;  // drawing adds less than this to a frame
constexpr double openingSeconds = 0.5;  // of game time, which stands still while the server is asked
constexpr std::string_view screenEndings[] = {"Popup", "Page", "Screen", "WinPanel", "LosePanel", "Overlay", "WindowController"};

double residentMebibytes() { return static_cast<double>(memoryInUse().resident) / (1 << 20); }

class Tour {
 public:
  struct Visits {
    int count = 0;
    double first = 0, later = 0;  // their longest frames
  };
  Map<Text, Visits> screens;
  double emptyWindow = 0, mostMemory = 0;
  int unfinished = 0;

  Tour() {
    showLogOnTerminal(false);
    Scene::current().clear();
    Template("Prefabs/UI/dot").instantiate(Screen::current().canvas());
    renderer_.drawScene();
    Scene::current().clear();
    double atlas = 4.0 * Atlas::pageWidth * Atlas::current().height() / (1 << 20);  // is the game's, the graphics driver the window's
    emptyWindow = residentMebibytes() - atlas;
  }

  void play(const Text& file, bool thenRests = false) {
    JourneyBed bed;
    startAsNewPlayer();
    JourneyBed::afterFrame = [this] { finishFrame(); };
    Journey person(JourneyBed::frame);
    JourneyBed::openGame();
    std::ifstream steps(file);
    lastEnd_ = usedMilliseconds();
    for (Text step; std::getline(steps, step);) {
      isServersTurn_ = step.starts_with("do server ");
      try {
        person.step(step);
      } catch (const std::exception& error) {
        fmt::print("{} ends early: {}: {}\n", file, step, error.what());
        ++unfinished;
        break;
      }
      if (isServersTurn_) lastEnd_ = usedMilliseconds();
    }
    mostMemory = std::max(mostMemory, residentMebibytes());
    if (thenRests) renderer_.rest();
    shown_.clear();
  }

 private:
  struct Opening {
    double start;
    double* longest;
  };

  // What has been downloaded stays where it is, as on one phone.
  void startAsNewPlayer() {
    for (const auto& file : filesIn(phone_.folder, true))
      if (!file.starts_with("content/")) removePath(phone_.folder + "/" + file);
    setDataFolder(phone_.folder);
    ResetSingletons();
    *MainServerData::Own() = MainPack();
    Const::chosenLanguage = {};
    Const::is_dev = false;
    Device::reset();
    SettleDevice();
  }

  // Touches come between two frames and count for the second.
  void finishFrame() {
    bool hasChanged = renderer_.prepareScene();
    double used = usedMilliseconds() - lastEnd_;
    auto openings = hasChanged ? noteOpenings() : List<double*>();
    // Without a graphics card pictures take long: only frames that may be a screen's longest are drawn.
    if (used > feltMilliseconds && std::ranges::any_of(openings, [&](double* longest) { return used + feltMilliseconds > *longest; })) {
      double before = usedMilliseconds();
      renderer_.showPrepared();
      used += usedMilliseconds() - before;
    }
    if (!isServersTurn_)
      for (double* longest : openings) *longest = std::max(*longest, used);
    lastEnd_ = usedMilliseconds();
  }

  // The longest frames of the screens that are just opening. Coming back from behind another one is an opening too.
  List<double*> noteOpenings() {
    List<double*> openings;
    auto before = std::exchange(shown_, {});
    for (const auto& component : Scene::current().root().all<Component>()) {
      std::string_view name = component->dynamicType().name;
      if (std::ranges::none_of(screenEndings, [&](auto ending) { return name.ends_with(ending); }) || shown_.contains(name)) continue;
      auto& visits = screens[Text(name)];
      auto opening = before.contains(name) ? before[name] : Opening{gameClock.real, visits.count++ ? &visits.later : &visits.first};
      shown_[name] = opening;
      if (gameClock.real < opening.start + openingSeconds) openings.push_back(opening.longest);
    }
    return openings;
  }

  FreshData phone_;
  Renderer renderer_{{.pixels = Screen::design, .offscreen = true}};
  Map<std::string_view, Opening> shown_;
  double lastEnd_ = 0;
  bool isServersTurn_ = false;  // it follows an order on this thread
};

void everyScreen(benchmark::State& state) {
  keepFreedMemory();
  Tour tour;
  for (auto _ : state)
    for (const auto& file : journeys()) tour.play(file);
  tour.play("tests/journeys/tabs.txt", true);
  auto& counters = state.counters;
  for (const auto& [name, visits] : tour.screens) {
    counters["first_longest_ms"] = std::max<double>(counters["first_longest_ms"], visits.first);
    counters["longest_ms"] = std::max<double>(counters["longest_ms"], visits.later);
    counters["first_missed"] += visits.first > firstMark;
    counters["later_missed"] += visits.later > laterMark;
    if (visits.first > firstMark || visits.later > laterMark)
      fmt::print("{:40} first {:5.1f} ms, later {:5.1f} ms, opened {} times\n", name, visits.first, visits.later, visits.count);
  }
  counters["unfinished_journeys"] = tour.unfinished;
  counters["screens"] = static_cast<double>(tour.screens.size());
  counters["above_empty_MB"] = residentMebibytes() - tour.emptyWindow;
  counters["most_above_empty_MB"] = tour.mostMemory - tour.emptyWindow;
}
BENCHMARK(everyScreen)->Iterations(1)->Unit(benchmark::kSecond);
}  // namespace
