// How long a tap that buys waits for its answer over a phone's line of 100 and of 300 ms there and back (at most 20 ms more than that).
#include <benchmark/benchmark.h>

#include "bench/client.h"
#include "tests/phone_line.h"

namespace {
void tapThatBuys(benchmark::State& state) {
  Client client;
  client.server().order("set main.profile.coins 100000000");
  PhoneLine line(client.server(), static_cast<double>(state.range(0)) / 1000);
  Const::SERVER_URL(line.url());
  client.person.step("tap heroTab");
  client.person.step("pass 2");
  for (auto _ : state) {
    client.person.step("tap _hitpointUpgradeRow/upgrageButton");
    state.PauseTiming();
    client.person.step("pass 2");
    state.ResumeTiming();
  }
}
BENCHMARK(tapThatBuys)->Arg(100)->Arg(300)->ArgName("line_ms")->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(5);
}  // namespace
