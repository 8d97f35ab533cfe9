// How long a drawer of 300 gadgets holds up the frames in which it opens (16 ms at most). Painting and drawing count; from
// the second opening on, the sprites lie on the disk.
#include <benchmark/benchmark.h>

#include "bench/client.h"
#include "engine/draw/atlas.h"
#include "engine/draw/renderer.h"
#include "engine/draw/sprite.h"

namespace {
constexpr int gadgets = 300;

void openFullInventory(benchmark::State& state) {
  Client client;
  setSpriteCache(dataFolder() + "/sprites");
  for (int i = 0; i < gadgets; ++i) client.server().order(i % 3 ? "give gadget:common:fire" : "give gadget:rare:fire");
  client.person.step("tap heroTab");
  client.person.step("pass 2");
  double first = 0, longest = 0;
  for (auto _ : state) {
    Atlas::current().clear();
    Renderer renderer({.pixels = Screen::design, .offscreen = true});
    Scene::current().needsDrawing = true;
    renderer.drawScene();
    double before = usedMilliseconds();
    Journey person([&](double length) {
      gameClock.advance(length);
      Scene::current().frame();
      renderer.drawScene();
      longest = std::max(longest, usedMilliseconds() - std::exchange(before, usedMilliseconds()));
    });
    for (const char* step : {"tap _gadgetSlotContainer/SkillGradientSlot#1", "wait InventoryPopup", "pass 0.5"}) person.step(step);
    for (const char* step : {"tap closeButton", "gone InventoryPopup", "pass 0.5"}) client.person.step(step);
    if (first == 0) first = std::exchange(longest, 0);
  }
  state.counters["first_longest_ms"] = first;
  state.counters["longest_ms"] = longest;
}
BENCHMARK(openFullInventory)->Unit(benchmark::kMillisecond)->Iterations(4);
}  // namespace
