// The game over a phone's line, 100 and 300 ms there and back: how long the first start takes, with all that it fetches
// (at 100 ms at most 3 s), a later one (1.1 s), and a tap that asks the server (120 ms). Nothing is drawn.
#include <benchmark/benchmark.h>
#include <fcntl.h>
#include <sys/wait.h>
#include <unistd.h>

#include "bench/client.h"
#include "tests/phone_line.h"

namespace {
double roundTrip(const benchmark::State& state) { return static_cast<double>(state.range(0)) / 1000; }

// The program itself, until it stands in the main menu.
void play(const PhoneLine& line, const Text& device, const Text& journey) {
  auto process = fork();
  if (process == 0) {
    int nowhere = open("/dev/null", O_WRONLY);
    for (int log : {STDOUT_FILENO, STDERR_FILENO}) dup2(nowhere, log);
    auto path = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "kestrow";
    execl(path.c_str(), "kestrow", ("--server=" + line.url()).c_str(), "--data", device.c_str(), "--journey",
          journey.c_str(), nullptr);
    _exit(1);
  }
  int end = 0;
  waitpid(process, &end, 0);
  if (end != 0) throw std::runtime_error("the program never came to its main menu");
}

void startOverLine(benchmark::State& state, bool isFirst) {
  FreshData data;
  Text device = data.folder + "/device", journey = data.folder + "/journey";
  writeFile(journey, "wait MainHomePage 60");
  GameServer server({.seasoned = true});
  server.start();
  PhoneLine line(server, roundTrip(state));
  if (!isFirst) play(line, device, journey);
  for (auto _ : state) {
    if (isFirst) removePath(device);
    play(line, device, journey);
  }
}

void tapOverLine(benchmark::State& state) {
  Client client;
  PhoneLine line(client.server(), roundTrip(state));
  Const::SERVER_URL(line.url());
  auto buy = [&] { client.person.step("tap _hitpointUpgradeRow/upgrageButton"); };
  buy();  // the first one finds no connection yet
  for (auto _ : state) {
    state.PauseTiming();
    client.person.step("pass 2");
    state.ResumeTiming();
    buy();
  }
}

void overLines(benchmark::internal::Benchmark* benchmark) {
  benchmark->Arg(100)->Arg(300)->ArgName("line_ms")->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(5);
}
BENCHMARK_CAPTURE(startOverLine, first, true)->Apply(overLines);
BENCHMARK_CAPTURE(startOverLine, later, false)->Apply(overLines);
BENCHMARK(tapOverLine)->Apply(overLines);
}  // namespace
