/*
 * Steps a small effect by hand to check how many particles live, when their object is deactivated
 * and where they are drawn, once a test has filled in `emitter` and handed over the `effect` that
 * holds it.
 */
#include <gtest/gtest.h>

#include "engine/draw/draw_list.h"
#include "engine/motion/particles.h"
#include "tests/frames.h"

namespace {
struct ParticleEffects : testing::Test {
  Frames frames;
  Ref<SceneObject> object = Scene::current().root().addChild("effect");
  Ref<Particles> particles = object->add<Particles>();
  Ptr<ParticleEffect> effect = make<ParticleEffect>();
  Emitter& emitter = effect->emitters.emplace_back();
};
}  // namespace

// A burst has one particle unless its `count` says something else. Each particle lives for a second.
TEST_F(ParticleEffects, endAndHideTheirObjectAndStartAnewWhenShown) {
  emitter.bursts = {{}, {}};
  emitter.bursts[0].count = 5;
  emitter.bursts[1].at = 0.5;
  particles->setEffect(effect);
  // 5 particles live at 0.2 s and 5 + 1 at 0.7 s. The last one ends at about 1.5 s, so at 1.7 s
  // the object is hidden.
  for (int round = 0; round < 2; ++round) {
    frames.run(2, 0.1);
    EXPECT_EQ(particles->count(), 5u);
    frames.run(5, 0.1);
    EXPECT_EQ(particles->count(), 6u);
    frames.run(10, 0.1);
    EXPECT_FALSE(object->isActive());
    object->setActive(true);
  }
}

TEST_F(ParticleEffects, streamGoesOnUntilItsLoopIsSwitchedOff) {
  emitter.loop = true;
  emitter.rate = 50;
  emitter.life = {0.5, 0.5};
  particles->setEffect(effect);
  frames.run(500, 0.02);
  // 50 per second, each living for 0.5 s, make 25.
  EXPECT_NEAR(static_cast<double>(particles->count()), 25, 1);
  particles->setLoop(false);
  frames.run(80, 0.02);
  EXPECT_FALSE(object->isActive());
}

TEST_F(ParticleEffects, someStayBehindInTheWorld) {
  emitter.bursts.emplace_back();
  emitter.life = {9, 9};
  emitter.sprite = Sprite("effects/kite");
  for (bool inWorld : {false, true}) {
    emitter.inWorld = inWorld;
    object->setPosition({2, 0});
    particles->setEffect(effect);
    frames.run(2, 0.1);
    object->setPosition({-2, 0});
    DrawList list;
    list.build(Scene::current().root());
    // One particle has four corners. The first round's particle could live for 9 s, so setEffect()
    // has to drop it.
    ASSERT_EQ(list.vertices().size(), 4u);
    float middle = (list.vertices()[0].place.x + list.vertices()[2].place.x) / 2;
    // A particle in the world stays where it was born, near 2. Otherwise it follows the object to
    // -2.
    EXPECT_EQ(middle > 540, inWorld) << middle;
  }
}

TEST_F(ParticleEffects, keepWhatTheyAreToldWhileHidden) {
  emitter.rate = 10;
  object->setActive(false);
  particles->setEffect(effect);
  particles->setLoop(true);
  object->setActive(true);
  frames.pass(5);
  EXPECT_GT(particles->count(), 0u);
}
