// Measures tweens and animation clips. Nothing is drawn.
#include <benchmark/benchmark.h>

#include "engine/motion/changes.h"
#include "engine/scene/scene.h"
#include "engine/template/template.h"

// Measures a frame in which 200 tweens run.
static void twoHundredTweens(benchmark::State& state) {
  gameClock.driveByHand();
  auto& root = Scene::current().root();
  for (int i = 0; i < 100; ++i) {
    auto part = root.addChild("part");
    part->addChild("child");  // so that each tween also moves an object below
    moveTo(part, {100, 50}, 2).backAndForth();
    scaleTo(part, 1.5f, 1).ease(Ease::back_out).backAndForth();
  }
  for (auto _ : state) {
    gameClock.advance(1 / 60.0);
    Scene::current().frame();
  }
  Scene::current().clear();
}
BENCHMARK(twoHundredTweens)->Unit(benchmark::kMicrosecond);

// Measures a frame in which two fighters play the clip in which they stand and breathe.
static void twoFighters(benchmark::State& state) {
  gameClock.driveByHand();
  for (int i = 0; i < 2; ++i) Template("Prefabs/Characters/male").instantiate(Scene::current().root());
  for (auto _ : state) {
    gameClock.advance(1 / 60.0);
    Scene::current().frame();
  }
  Scene::current().clear();
}
BENCHMARK(twoFighters)->Unit(benchmark::kMicrosecond);
