// When sprites are painted, how large, and how much of them is held.
#include <gtest/gtest.h>

#include "engine/app/paint_ahead.h"
#include "engine/draw/atlas.h"
#include "engine/draw/draw_list.h"
#include "engine/motion/particles.h"
#include "tests/frames.h"

namespace {
struct Painting : testing::Test {
  Painting() { atlas.clear(); }

  // All pictures that have a place.
  List<PicturePtr> held() const {
    List<PicturePtr> all;
    for (int i = 0; i < static_cast<int>(atlas.pageCount()); ++i)
      for (const auto& picture : atlas.page(i).pictures) all.push_back(picture);
    return all;
  }
  List<PicturePtr> draw() {
    list.build(root);
    return held();
  }
  PicturePtr use(int side) {
    auto picture = std::make_shared<Picture>(side, side, nullptr);
    atlas.use(picture);
    return picture;
  }

  Frames frames;
  Atlas& atlas = Atlas::current();
  SceneObject& root = Scene::current().root();
  DrawList list;
};
}  // namespace

TEST_F(Painting, WhatWasPaintedAheadServesEveryZoom) {
  addTemplate("ring", R"(
    <Object>
      <SpriteView sprite="chests/chest_wood" scale="1.5"/>
      <SpriteView name="late" sprite="resources/coins" active="false"/>
      <Object template="Prefabs/Characters/male"/>
    </Object>)");
  frames.result(paintAhead(Template("ring"), root));
  auto ahead = held();
  Template("ring").instantiate(root)->find("late")->setActive(true);
  for (float size : {15.f, 12.f, 6.f, 40.f}) {
    Screen::current().camera.setSize(size);
    EXPECT_EQ(draw().size(), ahead.size()) << size;
    EXPECT_FALSE(list.vertices().empty());
  }
}

TEST_F(Painting, SparksInTheWorldAreAsSmallAsTheyAreShown) {
  auto effect = make<ParticleEffect>();
  effect->emitters.push_back({.sprite = Sprite("effects/kite"), .bursts = {{}}, .size = {0.5f, 0.5f}});
  root.addChild()->add<Particles>()->setEffect(effect);
  frames.run(2);
  int highest = draw().back()->height;
  EXPECT_GE(highest, 32);
  EXPECT_LE(highest, 64);
}

TEST_F(Painting, TheBudgetHoldsAndSparesWhatIsShown) {
  auto scenery = use(2000);
  for (int frame = 0; frame < 100; ++frame) {
    atlas.startDrawing();
    ASSERT_GE(scenery->page, 0);
    atlas.use(scenery);
    for (int i = 0; i < 10; ++i) use(i % 2 ? 900 : 400);
    ASSERT_LE(atlas.pixels(Atlas::sprites), Atlas::budget(Atlas::sprites));
  }
  for (int second = 0; second < 40; ++second) {
    gameClock.advance(1);
    atlas.startDrawing();
    ASSERT_GE(scenery->page, 0);
    atlas.use(scenery);
  }
  EXPECT_LE(atlas.pixels(Atlas::sprites), Atlas::budget(Atlas::sprites) / 3);
}

TEST_F(Painting, ALargePictureTakesOverThePageOfAnIdleOne) {
  auto idle = use(1200), shown = use(1200);
  for (int second = 0; second < 3; ++second) {
    gameClock.advance(1);
    atlas.startDrawing();
    atlas.use(shown);
  }
  size_t before = atlas.pixels(Atlas::sprites);
  auto next = use(900);
  EXPECT_EQ(atlas.pixels(Atlas::sprites), before);
  EXPECT_EQ(next->to, (Vec2{0.75f, 0.75f}));
  EXPECT_LT(idle->page, 0);
  use(900);
  EXPECT_GE(shown->page, 0);
  EXPECT_GE(next->page, 0);
}

TEST_F(Painting, WhatOneDrawingNeedsStaysEvenBeyondTheBudget) {
  List<PicturePtr> layers{use(4000), use(4000)};
  for (int frame = 0; frame < 200; ++frame) {
    atlas.startDrawing();
    for (const auto& layer : layers) {
      ASSERT_GE(layer->page, 0);
      atlas.use(layer);
    }
  }
}
