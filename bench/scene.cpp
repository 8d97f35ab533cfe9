// Measures a whole frame without drawing, and whether destroyed objects leave memory allocated.
#include <benchmark/benchmark.h>
#include <malloc.h>

#include "engine/draw/draw_list.h"
#include "engine/draw/image.h"
#include "engine/draw/label.h"
#include "engine/draw/screen.h"
#include "engine/motion/changes.h"
#include "engine/scene/scene.h"
#include "engine/ui/layout.h"

// Counts all allocations of the program.
static size_t allocations = 0;

void* operator new(size_t size) {
  ++allocations;
  if (void* memory = std::malloc(size)) return memory;
  throw std::bad_alloc();
}
void operator delete(void* memory) noexcept { std::free(memory); }
void operator delete(void* memory, size_t) noexcept { std::free(memory); }

namespace {
constexpr int rows = 100, partsInARow = 4;

// Shows 100 rows. Each is a frame with four parts: two icons and two texts. If `moving`, one icon and one text of
// each row move to and fro.
void fillPage(bool moving) {
  gameClock.driveByHand();
  Scene::current().clear();
  auto column = Screen::current().canvas().addChild("list");
  column->add<Column>();
  for (int i = 0; i < rows; ++i) {
    auto row = column->addChild("row");
    row->setSize({1000, 15});
    row->add<Image>()->setSprite(Sprite("frames/panel_inset"));
    for (int j = 1; j <= partsInARow; ++j) {
      auto part = row->addChild("part");
      part->place({.position = {static_cast<float>(j * 200 - 500), 0}, .size = {180, 14}});
      bool isIcon = j % 2 == 1;
      if (isIcon) part->add<Image>()->setSprite(Sprite("resources/coins"));
      else part->add<Label>()->setText("Storm mitts");

      bool isInFirstPair = j <= 2;  // the first icon and the first text
      if (moving && isInFirstPair) moveTo(part, {static_cast<float>(j * 200 - 480), 2}, 1).backAndForth();
    }
  }
}

// Measures the time and the memory allocations of a frame that shows 100 rows with four parts each. If `moving` is
// true, 200 of these parts move.
void measureFrames(benchmark::State& state, bool moving) {
  fillPage(moving);
  DrawList list;
  auto runFrame = [&] {
    gameClock.advance(1 / 60.0);
    Scene::current().frame();
    bool hasChanged = std::exchange(Scene::current().needsDrawing, false);
    if (hasChanged) list.build(Scene::current().root());
  };
  constexpr int warmUpFrames = 10;
  for (int i = 0; i < warmUpFrames; ++i) runFrame();

  size_t before = allocations;
  for (auto _ : state) runFrame();
  state.counters["allocations"] =
      benchmark::Counter(static_cast<double>(allocations - before), benchmark::Counter::kAvgIterations);
  Scene::current().clear();
}

void frameOf500WidgetsWith200Tweens(benchmark::State& state) { measureFrames(state, /*moving=*/true); }
void frameOf500WidgetsAtRest(benchmark::State& state) { measureFrames(state, /*moving=*/false); }

// Measures how long it takes to create and destroy many objects, and how much memory isn't freed afterwards.
void openAndClose10000Objects(benchmark::State& state) {
  gameClock.driveByHand();
  auto openAndClose = [] {
    auto parent = Scene::current().root().addChild("parent");
    constexpr int children = 9999;  // 10000 objects with their parent
    for (int i = 0; i < children; ++i) parent->addChild("child")->add<Image>();
    Scene::current().frame();
    parent->destroy();
    Scene::current().frame();
  };

  openAndClose();  // allocates what the engine keeps for the next objects
  auto before = mallinfo2().uordblks;
  for (auto _ : state) openAndClose();
  state.counters["bytes_kept"] = static_cast<double>(mallinfo2().uordblks) - static_cast<double>(before);
}
}  // namespace

BENCHMARK(frameOf500WidgetsWith200Tweens)->Unit(benchmark::kMicrosecond);
BENCHMARK(frameOf500WidgetsAtRest)->Unit(benchmark::kMicrosecond);
BENCHMARK(openAndClose10000Objects)->Unit(benchmark::kMicrosecond);
