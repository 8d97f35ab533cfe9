// Draws pictures of particles for people to look at. They go to the folder that KESTROW_PICTURES names. If it isn't
// set, nothing is drawn.
#include <gtest/gtest.h>

#include "engine/draw/image.h"
#include "engine/draw/renderer.h"
#include "engine/draw/screen.h"
#include "engine/motion/particles.h"
#include "tests/frames.h"

TEST(MotionPicture, particles) {
  const char* folder = std::getenv("KESTROW_PICTURES");
  if (!folder) GTEST_SKIP();
  Frames frames;
  Renderer renderer({.pixels = {1400, 900}, .offscreen = true});
  auto& root = Scene::current().root();
  root.addChild()->add<ColorBox>()->setColor(*colorOf("5B9C94"));
  root.children().back()->setSize({100, 60});
  int place = 0;
  for (const char* name : {"Hit/fire", "Hit/poison", "Hit/ice", "Hit/electro", "Hit/beast", "heal", "mine", "poison",
                           "radiation", "explosion", "Trail/fire", "Trail/electro"}) {
    auto effect = root.addChild();
    effect->setPosition({static_cast<float>(place % 4) * 9 - 14, 9 - static_cast<float>(place / 4) * 9});
    effect->add<Particles>()->setEffect(ParticleEffect::find(Text("Particles/") + name));
    ++place;
  }
  frames.run(9);
  EXPECT_TRUE(renderer.savePicture(Text(folder) + "/particles.png"));
}
