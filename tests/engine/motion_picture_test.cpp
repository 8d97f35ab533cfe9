// With KESTROW_PICTURES set to a folder, the fighters' clips, five moments of each, and all particles are drawn there to be
// looked at.
#include <gtest/gtest.h>

#include "engine/draw/image.h"
#include "engine/draw/label.h"
#include "engine/draw/renderer.h"
#include "engine/draw/screen.h"
#include "engine/motion/animator.h"
#include "engine/motion/particles.h"
#include "engine/motion/puppet.h"
#include "tests/frames.h"

TEST(MotionPicture, fightersClips) {
  constexpr int moments = 5, clipsInARow = 2;
  constexpr Vec2 cell{150, 160};
  const char* folder = std::getenv("KESTROW_PICTURES");
  if (!folder) GTEST_SKIP();
  Frames frames;
  Renderer renderer({.pixels = {2000, 2560}, .offscreen = true});
  auto& canvas = Screen::current().canvas();
  auto back = canvas.addChild();
  back->setSize({4000, 4000});
  back->add<ColorBox>()->setColor(*colorOf("5B9C94"));

  const char* bodies[] = {"fighters/hero", "fighters/brute", "fighters/puffin", "fighters/crab"};
  Vec2 corner = Screen::current().size() * 0.5f * -1;
  int place = 0;
  for (const auto& state : Controller::find("Animators/Fighter")->layers[0].states) {
    auto clip = AnimationClip::find(state.clip);
    ASSERT_TRUE(clip) << state.clip;
    Vec2 row{corner.x + static_cast<float>(place % clipsInARow) * cell.x * moments,
             -corner.y - cell.y * static_cast<float>(place / clipsInARow + 1)};
    for (int moment = 0; moment < moments; ++moment) {
      auto fighter = canvas.addChild("fighter");
      fighter->setPosition(row + Vec2{cell.x * (static_cast<float>(moment) + 0.45f), 20});
      fighter->setScale(Screen::pixelsPerUnit * 0.25f);
      fighter->add<Puppet>()->setBody(bodies[place % 4]);
      auto animator = fighter->add<Animator>();
      animator->setController(Controller::of(state.clip));
      frames.run(1, 0);
      animator->setSpeed(static_cast<float>(moment) / (moments - 1) * 0.999f);
      frames.run(1, clip->length);
      animator->setSpeed(0);
    }
    auto label = canvas.addChild()->add<Label>();
    label->object().setPosition(row + Vec2{cell.x, cell.y - 6});
    label->object().setSize({300, 30});
    label->setFontSize(18);
    label->setText(state.name);
    ++place;
  }
  EXPECT_TRUE(renderer.savePicture(Text(folder) + "/motion.png"));
}

TEST(MotionPicture, particles) {
  const char* folder = std::getenv("KESTROW_PICTURES");
  if (!folder) GTEST_SKIP();
  Frames frames;
  Renderer renderer({.pixels = {1400, 900}, .offscreen = true});
  auto& root = Scene::current().root();
  root.addChild()->add<ColorBox>()->setColor(*colorOf("5B9C94"));
  root.children().back()->setSize({100, 60});
  int place = 0;
  for (const char* name : {"Hit/fire", "Hit/poison", "Hit/ice", "Hit/electro", "Hit/beast", "heal", "mine", "poison", "radiation",
                           "explosion", "Trail/fire", "Trail/electro"}) {
    auto effect = root.addChild();
    effect->setPosition({static_cast<float>(place % 4) * 9 - 14, 9 - static_cast<float>(place / 4) * 9});
    effect->add<Particles>()->setEffect(ParticleEffect::find(Text("Particles/") + name));
    ++place;
  }
  frames.run(9);
  EXPECT_TRUE(renderer.savePicture(Text(folder) + "/particles.png"));
}
