// Starts the program as a player does. The player has already given consent and finished the guide, so that the start
// never waits for a tap.
//
// - start/first is the first start on a phone, which downloads all content. start/later is any start after that. Both
//   should take at most 1 s until the main menu is visible.
// - memory measures the program in the main menu. For comparison, it also measures a window that contains nothing but
//   the atlas, because without a graphics card the driver alone needs a lot.
#include <benchmark/benchmark.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <csignal>
#include <filesystem>
#include <fstream>
#include <thread>

#include "game/dev/custom_steps.h"
#include "server/game_server.h"
#include "server/progress/guide.h"
#include "tests/fresh_data.h"

namespace {
constexpr double mebibyte = 1 << 20;
constexpr const char* smallestScene = "Prefabs/UI/dot";
constexpr std::chrono::seconds longestStart(30);
constexpr std::chrono::milliseconds readInterval(1);  // between two looks at the log

// The data folder of a new phone, on which the player has already agreed to the use of his data.
struct Phone : FreshData {
  Phone() { SettleDevice(); }
};

// Runs the program in a process of its own, against a server of its own.
class Program {
 public:
  Program(const Text& scene, const Text& screen, const Phone& phone) {
    finishGuide(server_.player);
    server_.start();

    Text logPath = phone.folder + "/log.txt";
    std::ofstream(logPath, std::ios::trunc).close();
    log_.open(logPath);

    start_ = Clock::now();
    process_ = fork();
    if (process_ == 0) {
      setenv("SDL_VIDEODRIVER", "offscreen", 1);
      auto path = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "kestrow";
      execl(path.c_str(), "kestrow", ("--server=" + server_.url()).c_str(), "--data", phone.folder.c_str(), "--scene",
            scene.c_str(), "--screen", screen.c_str(), nullptr);
      _exit(1);
    }
  }
  ~Program() {
    kill(process_, SIGKILL);
    waitpid(process_, nullptr, 0);
  }

  // Waits until this text is in the log. Returns the milliseconds since the program was started.
  double waitForLog(const char* text) {
    while (!unread_.contains(text)) {
      if (Clock::now() - start_ > longestStart) throw std::runtime_error(Text("the program never came to ") + text);
      std::this_thread::sleep_for(readInterval);
      unread_.append(std::istreambuf_iterator<char>(log_), {});
    }

    unread_.erase(0, unread_.find(text));
    return std::chrono::duration<double, std::milli>(Clock::now() - start_).count();
  }

  double residentMebibytes() const {
    int64_t allPages = 0;
    int64_t residentPages = 0;
    std::ifstream("/proc/" + std::to_string(process_) + "/statm") >> allPages >> residentPages;
    return static_cast<double>(residentPages * sysconf(_SC_PAGESIZE)) / mebibyte;
  }

 private:
  using Clock = std::chrono::steady_clock;

  GameServer server_{{.seasoned = true}};
  Clock::time_point start_;
  pid_t process_;
  std::ifstream log_;
  Text unread_;  // the log after the last text that waitForLog() has found
};

// Measures the time from the start of the program to the end of each step, such as the login.
void start(benchmark::State& state, bool isFirst) {
  Map<Text, double> endsOfSteps;  // milliseconds since the program's start, added up over all iterations
  std::optional<Phone> phone(std::in_place);

  // A later start finds the content on the phone. So the program runs once before the measurement.
  if (!isFirst) Program("Prefabs/StartScene", "1080x1920", *phone).waitForLog("Open: MainPopup");

  for (auto _ : state) {
    if (isFirst) phone.emplace();  // a new phone each time
    Program program("Prefabs/StartScene", "1080x1920", *phone);

    // A step ends when the next one begins. So the settings are loaded when the client sends the login to
    // "/auth/", and the login is done when the client asks for "/main".
    endsOfSteps["1_window"] += program.waitForLog("Open: DownloadPopup");
    endsOfSteps["2_settings"] += program.waitForLog("/auth/");
    endsOfSteps["3_login"] += program.waitForLog("/main\n");
    endsOfSteps["4_menu"] += program.waitForLog("Open: MainPopup");
    double end = program.waitForLog("Loaded\n");
    endsOfSteps["5_shown"] += end;
    state.SetIterationTime(end / 1000);
  }
  for (const auto& [name, sum] : endsOfSteps)
    state.counters[name + "_ms"] = benchmark::Counter(sum, benchmark::Counter::kAvgIterations);
}
BENCHMARK_CAPTURE(start, first, /*isFirst=*/true)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(5);
BENCHMARK_CAPTURE(start, later, /*isFirst=*/false)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(5);

void memory(benchmark::State& state, const char* screen) {
  constexpr int secondsToSettle = 8;  // then the memory no longer changes
  for (auto _ : state) {
    Phone phoneOfEmpty, phoneOfGame;
    Program empty(smallestScene, screen, phoneOfEmpty);
    Program game("Prefabs/StartScene", screen, phoneOfGame);
    game.waitForLog("Open: MainPopup");
    sleep(secondsToSettle);

    state.counters["menu_MB"] = game.residentMebibytes();
    state.counters["window_and_atlas_MB"] = empty.residentMebibytes();
  }
}
BENCHMARK_CAPTURE(memory, small_screen, "540x960")->Iterations(1)->Unit(benchmark::kSecond);
BENCHMARK_CAPTURE(memory, full_screen, "1080x1920")->Iterations(1)->Unit(benchmark::kSecond);
}  // namespace
