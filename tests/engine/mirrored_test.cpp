// Tests sprites that are repeated as mirror images beyond their edges.
#include "engine/ui/mirrored.h"

#include <gtest/gtest.h>

#include "engine/draw/image.h"
#include "engine/scene/scene.h"

TEST(MirroredPicture, GoesOnAtBothSidesWithTheSpriteThatItGetsLater) {
  auto scenery = Scene::current().root().addChild();
  scenery->setSize({1000, 400});
  auto picture = scenery->add<Image>();
  scenery->add<Mirrored>();
  // In this first frame the picture has no sprite yet. The mirror images must follow when one is
  // set later.
  Scene::current().frame();
  picture->setSprite(Sprite("backgrounds/ranks"));
  Scene::current().frame();

  float sides = 0;
  EXPECT_EQ(scenery->children().size(), 2u);
  for (const auto& side : scenery->children()) {
    EXPECT_TRUE(side->get<Image>()->sprite() == picture->sprite());
    EXPECT_EQ(side->placement().scale, (Vec2{-1, 1}));
    // The scenery is 1000 wide, so a distance of 1000 would only make the edges touch. From 995 to
    // 999, a narrow overlap hides the seam.
    EXPECT_NEAR(std::abs(side->localPosition().x), 997, 2) << "the pictures must overlap a little";
    sides += side->localPosition().x;
  }
  // One image lies left and one right at the same distance, so their places cancel out.
  EXPECT_NEAR(sides, 0, 0.01);
  Scene::current().clear();
}
