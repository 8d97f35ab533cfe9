// Every screen, as the journeys come to it, all in one process at 1080 × 1920. None opens with a frame above 33 ms the
// first time or 16 ms later; it names those that do. A frame is the main thread's work with painting and drawing, and
// its wait for the cores that help to paint; not its sleep, nor what a graphics card would do. What frames put off
// shows as the most of them in a row that were coarse. After all screens the game takes at most 100 MB more than an
// empty window: as it is, after a rest, and at its peak. The local server counts as the game's, and the figures only
// hold when this benchmark runs alone. One journey alone: KESTROW_JOURNEY=FILE. It runs in the project's folder.
#include <benchmark/benchmark.h>
#include <sys/resource.h>

#include <fstream>

#include "bench/client.h"
#include "engine/core/log.h"
#include "engine/device/device.h"
#include "game/dev/custom_steps.h"
#include "game/player/main_server_data.h"
#include "game/ui/loading/screen_loading.h"
#include "tests/journeys.h"

namespace {
constexpr double firstMark = 33, laterMark = 16;
constexpr double feltMilliseconds = 4;  // drawing adds less than this to a frame
constexpr double openingSeconds = 0.5;  // of game time, which stands still while the server is asked
constexpr std::string_view screenEndings[] = {"Popup",     "Page",    "Screen",          "WinPanel",
                                              "LosePanel", "Overlay", "WindowController"};

double residentMebibytes() { return static_cast<double>(memoryInUse().resident) / (1 << 20); }

double peakMebibytes() {
  rusage usage;
  getrusage(RUSAGE_SELF, &usage);
  return static_cast<double>(usage.ru_maxrss) / 1024;
}

class Tour {
 public:
  struct Visits {
    int count = 0;
    double first = 0, later = 0;  // their longest frames
  };
  Map<Text, Visits> screens;
  double emptyWindow = 0, beforeRest = 0;
  int unfinished = 0, mostCoarseFrames = 0;

  Tour() {
    showLogOnTerminal(false);
    Scene::current().clear();
    Template("Prefabs/UI/dot").instantiate(Screen::current().canvas());
    renderer_.drawScene();
    Scene::current().clear();
    double atlas = 4.0 * Atlas::pageWidth * Atlas::current().height() /
                   (1 << 20);  // is the game's, the graphics driver the window's
    emptyWindow = residentMebibytes() - atlas;
  }

  void play(const Text& file, bool thenRests = false) {
    JourneyBed bed;
    startAsNewPlayer();
    JourneyBed::afterFrame = [this] { finishFrame(); };
    Journey person(JourneyBed::frame);
    JourneyBed::openGame();
    std::ifstream steps(file);
    lastEnd_ = threadCpuMilliseconds();
    for (Text step; std::getline(steps, step);) {
      isServersTurn_ = step.starts_with("do server ");
      try {
        person.step(step);
      } catch (const std::exception& error) {
        fmt::print("{} ends early: {}: {}\n", file, step, error.what());
        ++unfinished;
        break;
      }
      if (isServersTurn_) lastEnd_ = threadCpuMilliseconds();
    }
    beforeRest = residentMebibytes();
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
    double used = threadCpuMilliseconds() - lastEnd_;
    coarseFrames_ = Atlas::current().isMissing() && !ScreenLoading::IsShown() ? coarseFrames_ + 1 : 0;
    mostCoarseFrames = std::max(mostCoarseFrames, coarseFrames_);
    if (hasChanged) noteOpenings();
    List<double*> openings;
    for (const auto& [name, opening] : shown_)
      if (gameClock.real < opening.start + openingSeconds) openings.push_back(opening.longest);
    // Without a graphics card pictures take long: only frames that may be a screen's longest are drawn.
    auto mayBeLongest = [&](double* longest) { return used + feltMilliseconds > *longest; };
    if (hasChanged && used > feltMilliseconds && std::ranges::any_of(openings, mayBeLongest)) {
      double before = threadCpuMilliseconds();
      renderer_.showPrepared();
      used += threadCpuMilliseconds() - before;
    }
    if (!isServersTurn_)
      for (double* longest : openings) *longest = std::max(*longest, used);
    lastEnd_ = threadCpuMilliseconds();
  }

  // Coming back from behind another screen is an opening too.
  void noteOpenings() {
    auto before = std::exchange(shown_, {});
    for (const auto& component : Scene::current().root().all<Component>()) {
      std::string_view name = component->dynamicType().name;
      if (std::ranges::none_of(screenEndings, [&](auto ending) { return name.ends_with(ending); }) ||
          shown_.contains(name))
        continue;
      auto& visits = screens[Text(name)];
      shown_[name] = before.contains(name) ? before[name]
                                           : Opening{gameClock.real, visits.count++ ? &visits.later : &visits.first};
    }
  }

  FreshData phone_;
  Renderer renderer_{{.pixels = Screen::design, .offscreen = true}};
  Map<std::string_view, Opening> shown_;
  double lastEnd_ = 0;
  int coarseFrames_ = 0;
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
      fmt::print("{:40} first {:5.1f} ms, later {:5.1f} ms, opened {} times\n", name, visits.first, visits.later,
                 visits.count);
  }
  counters["unfinished_journeys"] = tour.unfinished;
  counters["screens"] = static_cast<double>(tour.screens.size());
  counters["most_coarse_frames"] = tour.mostCoarseFrames;
  counters["above_empty_MB"] = tour.beforeRest - tour.emptyWindow;
  counters["rested_above_empty_MB"] = residentMebibytes() - tour.emptyWindow;
  counters["peak_above_empty_MB"] = peakMebibytes() - tour.emptyWindow;
}
BENCHMARK(everyScreen)->Iterations(1)->Unit(benchmark::kSecond);
}  // namespace
