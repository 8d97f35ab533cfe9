// The main menu: what it costs while nobody touches it (at most 0.5 ms a frame), and how long the fullest popup holds
// up the frames in which it opens and closes (16 ms at most). Drawing itself isn't counted.
#include <benchmark/benchmark.h>

#include "bench/client.h"

namespace {
void menuAtRest(benchmark::State& state, const char* tab) {
  Client client;
  client.person.step(Text("tap ") + tab);
  client.person.step("pass 3");
  double drawn = 0;
  for (auto _ : state) drawn += client.frame();
  state.counters["drawn"] = benchmark::Counter(drawn, benchmark::Counter::kAvgIterations);
  state.counters["batches"] = static_cast<double>(client.list.batches().size());
}
BENCHMARK_CAPTURE(menuAtRest, home, "homeTab")->Unit(benchmark::kMicrosecond);      // its battle button always moves
BENCHMARK_CAPTURE(menuAtRest, clan, "clanTab")->Unit(benchmark::kMicrosecond);

void openAndCloseSettings(benchmark::State& state) {
  Client client;
  double longest = 0, first = 0, before = threadCpuMilliseconds();
  Journey person([&](double length) {                // input comes between two frames and counts for the second
    client.frame(length);
    longest = std::max(longest, threadCpuMilliseconds() - std::exchange(before, threadCpuMilliseconds()));
  });
  for (auto _ : state) {
    for (const char* step :
         {"tap _settingButton", "wait SettingPopup", "pass 0.5", "tap closeButton", "gone SettingPopup", "pass 0.5"})
      person.step(step);
    if (first == 0) first = std::exchange(longest, 0);
  }
  state.counters["first_longest_ms"] = first;
  state.counters["longest_ms"] = longest;
}
BENCHMARK(openAndCloseSettings)->Unit(benchmark::kMillisecond);
}  // namespace
