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

  // All that waits; gives the number of small pictures and tiles.
  int paint() {
    int pieces = 0;
    Atlas::Upload count = [&](int, int, int, const Pixels&) { ++pieces; };
    atlas.paintPlaced(count);
    while (atlas.paintPiece(count)) {}
    return pieces;
  }
  // Only its first rows aren't clear.
  static PicturePtr square(int side, int filledRows = 10'000) {
    return std::make_shared<Picture>(side, side, [filledRows] {
      return [filledRows](Pixels& rows, int top) { std::fill(rows.row(0), rows.row(std::clamp(filledRows - top, 0, rows.height)), ~0u); };
    });
  }
  void show(const List<PicturePtr>& pictures) {
    atlas.startDrawing();
    for (const auto& picture : pictures) atlas.use(picture);
    paint();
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
  EXPECT_GT(paint(), 0);
  Template("ring").instantiate(root)->find("late")->setActive(true);
  for (float size : {15.f, 12.f, 6.f, 40.f}) {
    Screen::current().camera.setSize(size);
    list.build(root);
    EXPECT_EQ(paint(), 0) << size;
    EXPECT_FALSE(list.vertices().empty());
  }
}

TEST_F(Painting, SparksInTheWorldAreAsSmallAsTheyAreShown) {
  auto effect = make<ParticleEffect>();
  effect->emitters.push_back({.sprite = Sprite("effects/kite"), .bursts = {{}}, .size = {0.5f, 0.5f}});
  root.addChild()->add<Particles>()->setEffect(effect);
  frames.run(2);
  list.build(root);
  int highest = atlas.page(list.batches()[0].page).pictures.back()->height;
  EXPECT_GE(highest, 32);
  EXPECT_LE(highest, 64);
}

TEST_F(Painting, TheBudgetHoldsAndSparesWhatIsShown) {
  auto scenery = square(1500), icon = square(100);
  show({scenery, icon});
  for (int frame = 0; frame < 40; ++frame) {
    atlas.startDrawing();
    ASSERT_TRUE(atlas.use(scenery));
    ASSERT_TRUE(icon->isHeld);
    atlas.use(icon);
    for (int i = 0; i < 8; ++i) atlas.use(square(i % 4 ? 250 : 900));
    paint();
    for (auto kind : {Atlas::sprites, Atlas::tiles}) ASSERT_LE(atlas.pageCount(kind), Atlas::budget(kind));
  }
}

TEST_F(Painting, ALargePictureTakesOverTheTilesOfTheOneThatHasRestedLongest) {
  auto oldest = square(1700), older = square(1700), shown = square(1700);      // two of them fit
  for (const auto& picture : {oldest, older, shown}) show({picture});
  EXPECT_EQ(atlas.pageCount(Atlas::tiles), Atlas::budget(Atlas::tiles));
  EXPECT_FALSE(oldest->isHeld);
  EXPECT_TRUE(older->isHeld && shown->isHeld);
}

TEST_F(Painting, ClearTilesTakeNoRoom) {
  atlas.use(square(1024, 200));
  EXPECT_EQ(paint(), 2 * 8);
}

TEST_F(Painting, WhatOneDrawingNeedsStaysEvenBeyondTheBudget) {
  List<PicturePtr> layers{square(2500), square(2500)};
  for (int i = 0; i < 80; ++i) layers.push_back(square(250));
  show(layers);
  for (int frame = 0; frame < 200; ++frame) {
    atlas.startDrawing();
    for (const auto& layer : layers) {
      ASSERT_TRUE(layer->isHeld);
      atlas.use(layer);
    }
  }
}

TEST_F(Painting, WhatIsOnlyExpectedNeitherOpensPagesNorPushesOutWhatIsShown) {
  auto shown = square(2500), expected = square(2500), small = square(300);
  show({shown});
  atlas.expect(expected);
  atlas.expect(small);
  paint();
  EXPECT_EQ(atlas.pageCount(Atlas::tiles), Atlas::budget(Atlas::tiles));
  EXPECT_TRUE(shown->isHeld && small->isHeld);
  EXPECT_FALSE(expected->isHeld || atlas.isExpecting());
}
