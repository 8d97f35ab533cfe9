// Measures how long it takes to read templates and to create objects from them.
#include <benchmark/benchmark.h>

#include "engine/draw/screen.h"
#include "engine/scene/scene.h"
#include "engine/template/template.h"

namespace {
// Returns a template of ten rows with five widgets each.
Template fiftyWidgets() {
  // Each row holds five widgets: the Row itself, an Image, a Label, a Button and the Label inside
  // that button. Ten rows make 50, and the Column around them comes on top.
  Text rows;
  for (int i = 0; i < 10; ++i)
    rows += R"(<Row name="row" style="panel_inset" size="0 100" padding="0 32" spacing="20">
                 <Image name="icon" sprite="resources/coins" size="64 64"/>
                 <Label name="title" style="row_title" text="Row title" size="10 60" LayoutElement.grow="1"/>
                 <Button name="button" style="positive" size="180 88"><Label style="button_text" text="Buy"/></Button>
               </Row>)";
  // The name must match the one returned below, through which the caller gets this template.
  addTemplate("bench", "<Column size='900 1500' spacing='16' fill='true'>" + rows + "</Column>");
  return "bench";
}

void instantiateFiftyWidgets(benchmark::State& state) {
  auto screen = fiftyWidgets();
  auto& canvas = Screen::current().canvas();
  for (auto _ : state) {
    auto made = screen.instantiate(canvas);
    state.counters["components"] = static_cast<double>(made->all<Component>().size());
    // Removal isn't part of the measurement, but without it each iteration would add another list
    // to the canvas.
    state.PauseTiming();
    made->destroy();
    Scene::current().frame();
    state.ResumeTiming();
  }
}
BENCHMARK(instantiateFiftyWidgets)->Unit(benchmark::kMicrosecond);

void readMainMenu(benchmark::State& state) {
  Template menu("Prefabs/Main/MainPopup");
  for (auto _ : state) {
    // Part of the measured time. Without it, later iterations could reuse what the first one has
    // read.
    forgetTemplates();
    benchmark::DoNotOptimize(menu.model());
  }
}
BENCHMARK(readMainMenu)->Unit(benchmark::kMicrosecond);

// Measures a frame in which nothing has changed.
void layOutNothing(benchmark::State& state) {
  auto made = fiftyWidgets().instantiate(Screen::current().canvas());
  // Handles the new objects before the measurement, so that the loop sees only frames without
  // changes.
  Scene::current().frame();
  for (auto _ : state) Scene::current().frame();
  made->destroy();
  Scene::current().frame();
}
BENCHMARK(layOutNothing)->Unit(benchmark::kMicrosecond);
}  // namespace
