// The program itself, as a player starts it: how long it takes to the main menu (at most 1 s), for the first time ever, when
// all is fetched and painted, and later on; and the memory that it has there (at most 150 MB), beside that of a window with nothing in it:
// without a graphics card the driver alone needs a lot.
#include <benchmark/benchmark.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <csignal>
#include <filesystem>
#include <fstream>

#include "server/game_server.h"
#include "tests/fresh_data.h"

namespace {
constexpr double mebibyte = 1 << 20;
constexpr const char* smallestScene = "Prefabs/UI/dot";

class Program {
 public:
  Program(const Text& scene, const Text& screen, const Text& data) {
    server_.start();
    int ends[2];
    if (pipe(ends) != 0) throw std::runtime_error("no pipe");
    process_ = fork();
    if (process_ == 0) {
      dup2(ends[1], STDERR_FILENO);
      close(ends[0]);
      setenv("SDL_VIDEODRIVER", "offscreen", 1);
      auto path = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "kestrow";
      execl(path.c_str(), "kestrow", ("--server=" + server_.url()).c_str(), "--data", data.c_str(), "--scene", scene.c_str(), "--screen",
            screen.c_str(), nullptr);
      _exit(1);
    }
    close(ends[1]);
    log_ = fdopen(ends[0], "r");
  }
  ~Program() {
    kill(process_, SIGKILL);
    waitpid(process_, nullptr, 0);
    std::fclose(log_);
  }

  // Milliseconds since the start when the log has a line with this text.
  double reaches(const char* text) {
    char line[4096];
    while (std::fgets(line, sizeof line, log_))
      if (std::strstr(line, text)) return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start_).count();
    throw std::runtime_error(Text("the program never came to ") + text);
  }

  double residentMebibytes() const {
    int64_t pages = 0, resident = 0;
    std::ifstream("/proc/" + std::to_string(process_) + "/statm") >> pages >> resident;
    return static_cast<double>(resident * sysconf(_SC_PAGESIZE)) / mebibyte;
  }

 private:
  GameServer server_{{.seasoned = true}};
  std::chrono::steady_clock::time_point start_ = std::chrono::steady_clock::now();
  pid_t process_;
  FILE* log_;
};

void start(benchmark::State& state, bool isFirst) {
  Map<Text, double> steps;
  FreshData data;
  auto device = data.folder + "/device";
  if (!isFirst) Program("Prefabs/StartScene", "1080x1920", device).reaches("Open: MainPopup");
  for (auto _ : state) {
    if (isFirst) removePath(device);
    Program program("Prefabs/StartScene", "1080x1920", device);
    steps["1_window"] += program.reaches("Open: DownloadPopup");
    steps["2_settings"] += program.reaches("/auth/");
    steps["3_login"] += program.reaches("/main\n");
    double end = program.reaches("Open: MainPopup");
    steps["4_menu"] += end;
    state.SetIterationTime(end / 1000);
  }
  for (const auto& [name, sum] : steps) state.counters[name + "_ms"] = benchmark::Counter(sum, benchmark::Counter::kAvgIterations);
}
BENCHMARK_CAPTURE(start, first, true)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(5);
BENCHMARK_CAPTURE(start, later, false)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(5);

void memory(benchmark::State& state, const char* screen) {
  constexpr int settled = 8;               // seconds
  for (auto _ : state) {
    FreshData data;
    Program empty(smallestScene, screen, data.folder + "/empty"), game("Prefabs/StartScene", screen, data.folder + "/game");
    game.reaches("Open: MainPopup");
    sleep(settled);
    state.counters["menu_MB"] = game.residentMebibytes();
    state.counters["empty_window_MB"] = empty.residentMebibytes();
  }
}
BENCHMARK_CAPTURE(memory, small_screen, "540x960")->Iterations(1)->Unit(benchmark::kSecond);
BENCHMARK_CAPTURE(memory, full_screen, "1080x1920")->Iterations(1)->Unit(benchmark::kSecond);
}  // namespace
