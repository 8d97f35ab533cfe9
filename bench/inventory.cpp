// How long a drawer of 300 gadgets holds up the frames in which it opens (16 ms at most). Painting and drawing count.
#include <benchmark/benchmark.h>

#include "bench/client.h"

namespace {
constexpr int gadgets = 300;

void openFullInventory(benchmark::State& state) {
  Client client;
  for (int i = 0; i < gadgets; ++i) client.server().order(i % 3 ? "give gadget:common:fire" : "give gadget:rare:fire");
  client.person.step("tap heroTab");
  client.person.step("pass 2");
  client.measureOpenings(state, {"tap _gadgetSlotContainer/SkillGradientSlot#1", "wait InventoryPopup", "pass 0.5"},
                         {"tap closeButton", "gone InventoryPopup", "pass 0.5"});
}
BENCHMARK(openFullInventory)->Unit(benchmark::kMillisecond)->Iterations(4);
}  // namespace
