// Measures the longest frame while a leaderboard of 100 rows opens and is scrolled to its end. Some of the names are
// long or in foreign scripts. The frame should take at most 16 ms, with painting and drawing.
#include <benchmark/benchmark.h>

#include "bench/client.h"
#include "game/pvp/tops/top_controller.h"

namespace {
constexpr int swipesToTheEnd = 14;

void openLeaderboard(benchmark::State& state) {
  Client client;
  TopController::IsUpdate = true;

  List<Text> steps{"tap _topButton", "wait _playerPlaceRowinfo", "pass 1.5"};
  steps.insert(steps.end(), swipesToTheEnd, "swipe _scrollViewRect 0 800");
  client.measureOpenings(state, steps, {"tap closeButton", "gone TopPopup", "pass 0.5"});
}
BENCHMARK(openLeaderboard)->Unit(benchmark::kMillisecond)->Iterations(4);
}  // namespace
