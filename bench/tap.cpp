// How long a tap that buys waits for its answer over a phone's line of 100 and of 300 ms there and back (at most 20 ms more than that).
#include <benchmark/benchmark.h>

#include "bench/client.h"
#include "tests/phone_line.h"

namespace {
void tapThatBuys(benchmark::State& state) {
  Client client;
  PhoneLine line(client.server(), static_cast<double>(state.range(0)) / 1000);
  Const::SERVER_URL(line.url());
  auto buy = [&] { client.person.step("tap _hitpointUpgradeRow/upgrageButton"); };
  buy();                     // the first one finds no connection yet
  for (auto _ : state) {
    state.PauseTiming();
    client.person.step("pass 2");
    state.ResumeTiming();
    buy();
  }
}
BENCHMARK(tapThatBuys)->Arg(100)->Arg(300)->ArgName("line_ms")->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(5);
}  // namespace
