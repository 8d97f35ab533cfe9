// Plays all journeys in one process, on a screen of 1080 × 1920, and measures each screen while it opens and how much
// memory the game needs. Run it alone and in the project's folder. KESTROW_JOURNEY=FILE plays only one journey.
//
// The goals:
// - No frame takes more than 33 ms when a screen opens for the first time, or 16 ms later. The benchmark prints the
//   screens that miss this.
// - The game takes at most 100 MB more than an empty window: after all journeys, after Renderer::rest(), and at its
//   peak. The memory of the local server is included.
//
// The time of a frame is the CPU time of the main thread, with painting and drawing, and with its wait for other
// threads that help to paint. It doesn't include sleep, nor the work of a graphics card.
//
// If a frame has no time to paint a sprite, it shows the sprite coarsely, and a later frame paints it. The counter
// most_coarse_frames says how many such frames came in a row at most.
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
constexpr double mostFirstMilliseconds = 33;  // for a frame while a screen opens for the first time
constexpr double mostLaterMilliseconds = 16;
constexpr double mostDrawingMilliseconds = 4;  // drawing adds less than this to a frame
constexpr double openingSeconds = 0.5;  // game time, which stands still while the client waits for an answer

// A component whose class name ends with one of these is a screen.
constexpr std::string_view screenEndings[] = {"Popup",     "Page",    "Screen",          "WinPanel",
                                              "LosePanel", "Overlay", "WindowController"};

double residentMebibytes() { return static_cast<double>(memoryInUse().resident) / (1 << 20); }

bool isScreen(std::string_view className) {
  return std::ranges::any_of(screenEndings, [&](auto ending) { return className.ends_with(ending); });
}

double peakMebibytes() {
  rusage usage;
  getrusage(RUSAGE_SELF, &usage);
  return static_cast<double>(usage.ru_maxrss) / 1024;
}

// Plays journeys one after the other, and collects what the benchmark reports.
class Tour {
 public:
  struct Visits {
    int count = 0;
    double firstMilliseconds = 0;  // the longest frame when the screen opened for the first time
    double laterMilliseconds = 0;  // the longest frame of all later times
  };
  Map<Text, Visits> screens;       // by class name
  double emptyWindow = 0;          // the memory that an empty window needs, in MB
  double afterJourney = 0;         // the memory after the last journey, before Renderer::rest()
  int unfinished = 0;              // how many journeys ended early, because a step failed
  int mostCoarseFrames = 0;        // how many frames in a row showed a sprite coarsely, at most

  Tour() {
    showLogOnTerminal(false);
    Scene::current().clear();
    Template("Prefabs/UI/dot").instantiate(Screen::current().canvas());
    renderer_.drawScene();
    Scene::current().clear();

    // Subtract the atlas. The renderer has already allocated it, but an empty window wouldn't need it.
    constexpr double bytesPerPixel = 4;
    double atlas = bytesPerPixel * Atlas::pageWidth * Atlas::current().height() / (1 << 20);
    emptyWindow = residentMebibytes() - atlas;
  }

  // Plays a journey as a new player. If `thenRests`, the game frees unused memory afterwards.
  void play(const Text& file, bool thenRests = false) {
    // The client shows news about other players at most once in half an hour. Each journey may wait for some.
    constexpr double secondsBetweenJourneys = 3600;
    gameClock.advance(secondsBetweenJourneys);

    JourneyBed bed;
    startAsNewPlayer();
    JourneyBed::afterFrame = [this] { finishFrame(); };
    Journey person(JourneyBed::frame);
    JourneyBed::openGame();

    std::ifstream steps(file);
    Text step;
    lastEnd_ = threadCpuMilliseconds();
    while (std::getline(steps, step)) {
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

    afterJourney = residentMebibytes();
    if (thenRests) renderer_.rest();
    shown_.clear();
  }

 private:
  struct VisibleScreen {
    double openedAt;               // in game time
    double* longest;               // where the time of its longest frame is stored: a member of Visits
  };

  // Deletes the player's data, but keeps the content that has been downloaded.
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

  void finishFrame() {
    // The frame in which a screen opens counts even if the renderer leaves the painting to the next frame.
    const auto& scene = Scene::current();
    bool hasChanged = scene.needsDrawing && !scene.keepsPicture;
    bool mustBeShown = renderer_.prepareScene();

    // Each frame is measured from the end of the one before, because touches are handled between the frames.
    double used = threadCpuMilliseconds() - lastEnd_;

    countCoarseFrames();
    if (hasChanged) noteOpenings();
    List<double*> longestFrames = longestFramesOfOpenings();

    // For each screen, only the longest frame while it opens is reported. Without a graphics card, drawing is
    // slow, so frames that can't be the longest aren't drawn.
    bool mayBeLongest = std::ranges::any_of(
        longestFrames, [&](const double* longest) { return used + mostDrawingMilliseconds > *longest; });
    if (mustBeShown && used > mostDrawingMilliseconds && mayBeLongest) {
      double before = threadCpuMilliseconds();
      renderer_.showPrepared();
      used += threadCpuMilliseconds() - before;
    }

    if (!isServersTurn_)
      for (double* longest : longestFrames) *longest = std::max(*longest, used);
    lastEnd_ = threadCpuMilliseconds();
  }

  void countCoarseFrames() {
    bool isCoarse = Atlas::current().isMissingPictures() && !ScreenLoading::IsShown();
    if (isCoarse) ++coarseFrames_;
    else coarseFrames_ = 0;
    mostCoarseFrames = std::max(mostCoarseFrames, coarseFrames_);
  }

  // Returns, for each screen that is just opening, a pointer to the time of its longest frame. The caller updates
  // these times.
  List<double*> longestFramesOfOpenings() const {
    List<double*> longestFrames;
    for (const auto& [name, screen] : shown_) {
      bool isOpening = gameClock.real < screen.openedAt + openingSeconds;
      if (isOpening) longestFrames.push_back(screen.longest);
    }
    return longestFrames;
  }

  // Finds the screens that are visible now. A screen that was hidden behind another one counts as opened again.
  void noteOpenings() {
    auto shownBefore = std::exchange(shown_, {});
    for (const auto& component : Scene::current().root().all<Component>()) {
      std::string_view name = component->dynamicType().name;
      if (!isScreen(name) || shown_.contains(name)) continue;

      auto& visits = screens[Text(name)];
      if (shownBefore.contains(name)) {
        shown_[name] = shownBefore[name];
        continue;
      }

      bool isFirst = visits.count == 0;
      ++visits.count;
      shown_[name] = VisibleScreen{gameClock.real, isFirst ? &visits.firstMilliseconds : &visits.laterMilliseconds};
    }
  }

  FreshData phone_;
  Renderer renderer_{{.pixels = Screen::design, .offscreen = true}};
  Map<std::string_view, VisibleScreen> shown_;  // by class name
  double lastEnd_ = 0;             // of the last frame, in CPU time
  int coarseFrames_ = 0;           // how many frames until now have shown a sprite coarsely, without a break
  bool isServersTurn_ = false;     // the server carries out an order on this thread, so the frame doesn't count
};

void printIfMissed(const Text& name, const Tour::Visits& visits) {
  bool hasMissed = visits.firstMilliseconds > mostFirstMilliseconds || visits.laterMilliseconds > mostLaterMilliseconds;
  if (!hasMissed) return;
  fmt::print("{:40} first {:5.1f} ms, later {:5.1f} ms, opened {} times\n", name, visits.firstMilliseconds,
             visits.laterMilliseconds, visits.count);
}

// Reports the longest frames of all screens, and how many screens have a frame that takes longer than allowed.
void reportFrames(benchmark::UserCounters& counters, const Tour& tour) {
  int missedFirst = 0;
  int missedLater = 0;
  for (const auto& [name, visits] : tour.screens) {
    counters["first_longest_ms"] = std::max<double>(counters["first_longest_ms"], visits.firstMilliseconds);
    counters["longest_ms"] = std::max<double>(counters["longest_ms"], visits.laterMilliseconds);
    if (visits.firstMilliseconds > mostFirstMilliseconds) ++missedFirst;
    if (visits.laterMilliseconds > mostLaterMilliseconds) ++missedLater;
    printIfMissed(name, visits);
  }
  counters["first_missed"] = missedFirst;
  counters["later_missed"] = missedLater;

  // A coarse frame shows a sprite coarsely, because there was no time to paint it.
  counters["most_coarse_frames"] = tour.mostCoarseFrames;
}

// Reports how much more memory the game needs than an empty window.
void reportMemory(benchmark::UserCounters& counters, const Tour& tour) {
  counters["above_empty_MB"] = tour.afterJourney - tour.emptyWindow;
  counters["rested_above_empty_MB"] = residentMebibytes() - tour.emptyWindow;
  counters["peak_above_empty_MB"] = peakMebibytes() - tour.emptyWindow;
}

// Plays all journeys, then reports the longest frames and the memory.
void everyScreen(benchmark::State& state) {
  keepFreedMemory();  // as the game does at its start
  Tour tour;
  for (auto _ : state)
    for (const auto& file : journeys()) tour.play(file);

  // The game frees unused memory when the player hasn't touched the screen for a while. So the last journey ends
  // with such a rest.
  tour.play("tests/journeys/tabs.txt", /*thenRests=*/true);

  state.counters["screens"] = static_cast<double>(tour.screens.size());
  state.counters["unfinished_journeys"] = tour.unfinished;
  reportFrames(state.counters, tour);
  reportMemory(state.counters, tour);
}
BENCHMARK(everyScreen)->Iterations(1)->Unit(benchmark::kSecond);
}  // namespace
