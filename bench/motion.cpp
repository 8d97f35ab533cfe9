#include <benchmark/benchmark.h>

#include "engine/motion/animator.h"
#include "engine/motion/changes.h"
#include "engine/motion/puppet.h"
#include "engine/scene/scene.h"

// What 200 running tweens cost in each frame.
static void twoHundredTweens(benchmark::State& state) {
  gameClock.driveByHand();
  auto& root = Scene::current().root();
  for (int i = 0; i < 100; ++i) {
    auto part = root.addChild("part");
    part->addChild("child");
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

// Two fighters that breathe.
static void twoFighters(benchmark::State& state) {
  gameClock.driveByHand();
  for (int i = 0; i < 2; ++i) {
    auto fighter = Scene::current().root().addChild("fighter");
    fighter->add<Puppet>()->setBody("fighters/hero");
    fighter->add<Animator>()->setController(Controller::find("Animators/Fighter"));
  }
  for (auto _ : state) {
    gameClock.advance(1 / 60.0);
    Scene::current().frame();
  }
  Scene::current().clear();
}
BENCHMARK(twoFighters)->Unit(benchmark::kMicrosecond);
