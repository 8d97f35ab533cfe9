// Measures the longest frame while an inventory of 300 gadgets opens. It should take at most 16 ms, with painting and
// drawing.
#include <benchmark/benchmark.h>

#include "bench/client.h"

namespace {
constexpr int gadgets = 300;

void openFullInventory(benchmark::State& state) {
  Client client;
  for (int i = 0; i < gadgets; ++i) {
    bool isCommon = i % 3 != 0;  // the others are rare, so that slots with different frames are painted
    client.server().order(isCommon ? "give gadget:common:fire" : "give gadget:rare:fire");
  }

  client.person.step("tap heroTab");
  client.person.step("pass 2");
  client.measureOpenings(state, {"tap _gadgetSlotContainer/SkillGradientSlot#1", "wait InventoryPopup", "pass 0.5"},
                         {"tap closeButton", "gone InventoryPopup", "pass 0.5"});
}
BENCHMARK(openFullInventory)->Unit(benchmark::kMillisecond)->Iterations(4);
}  // namespace
