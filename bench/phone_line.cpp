// Measures the game with a slow connection: a round trip to the server takes 100 or 300 ms. Nothing is drawn.
//
// The goals with 100 ms:
// - The first start, which downloads all content, takes at most 3 s.
// - A later start takes at most 1.1 s.
// - A tap that sends a request takes at most 120 ms until the answer has arrived.
#include <benchmark/benchmark.h>
#include <fcntl.h>
#include <sys/wait.h>
#include <unistd.h>

#include "bench/client.h"
#include "tests/phone_line.h"

namespace {
double roundTrip(const benchmark::State& state) { return static_cast<double>(state.range(0)) / 1000; }

// Starts the program that players start, and waits until it has played the journey. `device` is its data folder.
void play(const PhoneLine& line, const Text& device, const Text& journey) {
  auto process = fork();
  if (process == 0) {
    int nowhere = open("/dev/null", O_WRONLY);
    dup2(nowhere, STDOUT_FILENO);
    dup2(nowhere, STDERR_FILENO);

    auto path = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "kestrow";
    execl(path.c_str(), "kestrow", ("--server=" + line.url()).c_str(), "--data", device.c_str(), "--journey",
          journey.c_str(), nullptr);
    _exit(1);
  }

  int status = 0;
  waitpid(process, &status, 0);
  if (status != 0) throw std::runtime_error("the program failed to play its journey");
}

// Measures a start of the program over a slow line: the first one on a new device, or a later one on a device
// that has downloaded all content.
void startOverLine(benchmark::State& state, bool isFirst) {
  FreshData data;
  Text device = data.folder + "/device", journey = data.folder + "/journey";
  writeFile(journey, "wait MainHomePage 60");
  GameServer server({.seasoned = true});  // a new player would begin with the guide, not with the main menu
  server.start();
  PhoneLine line(server, roundTrip(state));

  if (!isFirst) play(line, device, journey);  // downloads the content
  for (auto _ : state) {
    if (isFirst) removePath(device);
    play(line, device, journey);
  }
}

// Measures how long a tap takes that buys an upgrade, until the answer of the server has arrived.
void tapOverLine(benchmark::State& state) {
  Client client;
  PhoneLine line(client.server(), roundTrip(state));
  Const::SERVER_URL(line.url());
  auto buy = [&] { client.person.step("tap _hitpointUpgradeRow/upgrageButton"); };
  buy();  // opens the connection, so that this doesn't count below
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
BENCHMARK_CAPTURE(startOverLine, first, /*isFirst=*/true)->Apply(overLines);
BENCHMARK_CAPTURE(startOverLine, later, /*isFirst=*/false)->Apply(overLines);
BENCHMARK(tapOverLine)->Apply(overLines);
}  // namespace
