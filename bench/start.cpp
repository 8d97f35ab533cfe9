// The program itself, as a player starts it: how long it takes until the main menu is seen (at most 1 s), for the first
// time ever, when all is fetched, and later on; and the memory that it has there, beside that of a window with nothing
// in it but the atlas: without a graphics card the driver alone needs a lot. The player has consented and knows the
// guide, so that nothing waits for a tap.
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
constexpr std::chrono::seconds patience(30);
constexpr std::chrono::milliseconds betweenLooks(1);

// Nothing is on it but the consent.
struct Phone : FreshData {
  Phone() { SettleDevice(); }
};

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

  // Milliseconds since the start when the log has a line with this text.
  double reaches(const char* text) {
    while (!unread_.contains(text)) {
      if (Clock::now() - start_ > patience) throw std::runtime_error(Text("the program never came to ") + text);
      std::this_thread::sleep_for(betweenLooks);
      unread_.append(std::istreambuf_iterator<char>(log_), {});
    }
    unread_.erase(0, unread_.find(text));
    return std::chrono::duration<double, std::milli>(Clock::now() - start_).count();
  }

  double residentMebibytes() const {
    int64_t pages = 0, resident = 0;
    std::ifstream("/proc/" + std::to_string(process_) + "/statm") >> pages >> resident;
    return static_cast<double>(resident * sysconf(_SC_PAGESIZE)) / mebibyte;
  }

 private:
  using Clock = std::chrono::steady_clock;

  GameServer server_{{.seasoned = true}};
  Clock::time_point start_;
  pid_t process_;
  std::ifstream log_;
  Text unread_;
};

void start(benchmark::State& state, bool isFirst) {
  Map<Text, double> steps;
  std::optional<Phone> phone(std::in_place);
  if (!isFirst) Program("Prefabs/StartScene", "1080x1920", *phone).reaches("Open: MainPopup");
  for (auto _ : state) {
    if (isFirst) phone.emplace();
    Program program("Prefabs/StartScene", "1080x1920", *phone);
    steps["1_window"] += program.reaches("Open: DownloadPopup");
    steps["2_settings"] += program.reaches("/auth/");
    steps["3_login"] += program.reaches("/main\n");
    steps["4_menu"] += program.reaches("Open: MainPopup");
    double end = program.reaches("Loaded\n");
    steps["5_shown"] += end;
    state.SetIterationTime(end / 1000);
  }
  for (const auto& [name, sum] : steps)
    state.counters[name + "_ms"] = benchmark::Counter(sum, benchmark::Counter::kAvgIterations);
}
BENCHMARK_CAPTURE(start, first, true)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(5);
BENCHMARK_CAPTURE(start, later, false)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(5);

void memory(benchmark::State& state, const char* screen) {
  constexpr int settled = 8;  // seconds
  for (auto _ : state) {
    Phone one, other;
    Program empty(smallestScene, screen, one), game("Prefabs/StartScene", screen, other);
    game.reaches("Open: MainPopup");
    sleep(settled);
    state.counters["menu_MB"] = game.residentMebibytes();
    state.counters["window_and_atlas_MB"] = empty.residentMebibytes();
  }
}
BENCHMARK_CAPTURE(memory, small_screen, "540x960")->Iterations(1)->Unit(benchmark::kSecond);
BENCHMARK_CAPTURE(memory, full_screen, "1080x1920")->Iterations(1)->Unit(benchmark::kSecond);
}  // namespace
