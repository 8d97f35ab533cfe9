// Measures the main menu. While nobody touches it, a frame should take at most 0.5 ms. While the settings, which have
// the most widgets of all popups, open and close, no frame should take more than 16 ms. Drawing isn't counted.
#include <benchmark/benchmark.h>

#include "bench/client.h"

namespace {
void menuAtRest(benchmark::State& state, const char* tab) {
  Client client;
  client.person.step(Text("tap ") + tab);
  client.person.step("pass 3");
  double drawn = 0;  // how many frames had to be drawn, because something had changed
  for (auto _ : state) {
    bool hasChanged = client.frame();
    if (hasChanged) ++drawn;
  }
  state.counters["drawn"] = benchmark::Counter(drawn, benchmark::Counter::kAvgIterations);
  state.counters["batches"] = static_cast<double>(client.list.batches().size());
}
BENCHMARK_CAPTURE(menuAtRest, home, "homeTab")->Unit(benchmark::kMicrosecond);  // the battle button there always moves
BENCHMARK_CAPTURE(menuAtRest, clan, "clanTab")->Unit(benchmark::kMicrosecond);

// Measures the longest frame while the settings open and close. The first opening has a counter of its own, because it
// also creates objects that later openings reuse.
void openAndCloseSettings(benchmark::State& state) {
  Client client;
  constexpr const char* steps[] = {"tap _settingButton", "wait SettingPopup", "pass 0.5",
                                   "tap closeButton",    "gone SettingPopup", "pass 0.5"};

  // Each frame is measured from the end of the one before, because touches are handled between the frames.
  double longest = 0;
  double lastEnd = threadCpuMilliseconds();
  Journey watched([&](double seconds) {
    client.frame(seconds);

    double end = threadCpuMilliseconds();
    longest = std::max(longest, end - lastEnd);
    lastEnd = end;
  });

  List<double> longestFrames;  // of each opening, in milliseconds
  for (auto _ : state) {
    longest = 0;
    for (const char* step : steps) watched.step(step);
    longestFrames.push_back(longest);
  }
  Client::reportOpenings(state, longestFrames);
}
BENCHMARK(openAndCloseSettings)->Unit(benchmark::kMillisecond);
}  // namespace
