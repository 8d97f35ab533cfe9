// Measures the map of a player who has opened nearly everything on it. While it opens, no frame should take more than
// 33 ms. While it scrolls, a frame should take 0.3 ms.
#include <benchmark/benchmark.h>

#include "bench/client.h"
#include "engine/ui/scroll_view.h"

namespace {
void openMap(benchmark::State& state) {
  Client client;
  client.measureOpenings(state, {"tap mapTab", "wait MainMapPage", "pass 1"}, {"tap homeTab", "wait MainHomePage"});
}
BENCHMARK(openMap)->Unit(benchmark::kMillisecond)->Iterations(3);

void scrollMap(benchmark::State& state) {
  constexpr float radius = 0.4f;           // the view scrolls in a circle; 1 is the whole width
  Client client;
  client.person.step("tap mapTab");
  client.person.step("pass 1");
  auto view = Scene::current().root().find("mapPage")->first<ScrollView>();
  float degrees = 0;
  for (auto _ : state) {
    ++degrees;
    view->setShare(Vec2{0.5f, 0.5f} + direction(degrees) * radius);
    client.frame();
  }
  state.counters["batches"] = static_cast<double>(client.list.batches().size());
}
BENCHMARK(scrollMap)->Unit(benchmark::kMicrosecond);
}  // namespace
