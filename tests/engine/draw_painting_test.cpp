// Tests when sprites are painted, in which size, and how many painted sprites are kept. The atlas keeps them in a
// few large textures. Atlas::budget() is the height that these textures usually have together.
#include <gtest/gtest.h>

#include "engine/app/paint_ahead.h"
#include "engine/draw/atlas.h"
#include "engine/draw/draw_list.h"
#include "engine/draw/image.h"
#include "engine/draw/view.h"
#include "engine/motion/particles.h"
#include "tests/frames.h"

namespace {
struct Painting : testing::Test {
  Painting() { atlas.clear(); }

  // Paints all pictures that aren't painted yet. Returns how many pieces they had: a small picture is one piece,
  // and a larger one consists of several tiles.
  int paint() {
    int pieces = 0;
    Atlas::Upload count = [&](int, int, int, const Pixels&) { ++pieces; };
    atlas.paintPlaced(count);
    while (atlas.paintPiece(count)) {
    }
    return pieces;
  }
  // Returns a white picture. Below `filledRows`, it is transparent.
  static PicturePtr square(int side, int filledRows = 10'000) {
    return std::make_shared<Picture>(side, side, [filledRows] {
      return [filledRows](Pixels& rows, int top) {
        std::fill(rows.row(0), rows.row(std::clamp(filledRows - top, 0, rows.height)), ~0u);
      };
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
  constexpr float units = 0.5f, shownHeight = 32;  // in pixels; a unit has 64
  effect->emitters.push_back({.sprite = Sprite("effects/kite"), .bursts = {{}}, .size = {units, units}});
  root.addChild()->add<Particles>()->setEffect(effect);
  frames.run(2);
  list.build(root);
  int highest = 0;
  atlas.paintPlaced([&](int, int, int, const Pixels& bordered) { highest = bordered.height - 2; });
  EXPECT_GE(highest, shownHeight);
  EXPECT_LE(highest, 2 * shownHeight);
}

TEST_F(Painting, TheAtlasStaysWithinItsBudgetAndKeepsWhatIsShown) {
  auto scenery = square(1500), icon = square(100);
  show({scenery, icon});
  for (int frame = 0; frame < 40; ++frame) {
    atlas.startDrawing();
    ASSERT_TRUE(atlas.use(scenery));
    ASSERT_TRUE(icon->isInAtlas);
    atlas.use(icon);

    // Each frame also shows new pictures, so that the atlas must drop those of earlier frames: two large ones, and
    // six small ones of various sizes.
    for (int i = 0; i < 8; ++i) {
      bool isLarge = i % 4 == 0;
      atlas.use(square(isLarge ? 900 : 10 + frame * i / 2));
    }
    paint();
    ASSERT_LE(atlas.height(), Atlas::budget());
  }
}

TEST_F(Painting, ALargePictureTakesOverTheTilesOfTheOneThatHasRestedLongest) {
  auto oldest = square(2100), older = square(2100), shown = square(2100);  // two of them fit into the atlas
  for (const auto& picture : {oldest, older, shown}) show({picture});
  EXPECT_EQ(atlas.height(), Atlas::budget());
  EXPECT_FALSE(oldest->isInAtlas);
  EXPECT_TRUE(older->isInAtlas && shown->isInAtlas);
}

// Paints 3000 pictures of random sizes into the atlas. Each is filled with its own number. The atlas drops
// pictures that it no longer needs, but all others must still contain their number at the end.
TEST_F(Painting, PicturesThatAreHeldNeverOverlap) {
  std::minstd_rand random(1);
  List<PicturePtr> pictures;

  // Copies of the atlas's pages, as a graphics card would have them.
  std::vector<std::vector<uint32_t>> pages;
  Atlas::Upload upload = [&](int page, int x, int y, const Pixels& pixels) {
    while (static_cast<int>(pages.size()) <= page)
      pages.emplace_back(Atlas::pageWidth * atlas.pageHeights()[pages.size()]);
    for (int row = 0; row < pixels.height; ++row)
      std::copy_n(pixels.row(row), pixels.width, &pages[page][(y + row) * Atlas::pageWidth + x]);
  };

  for (uint32_t number = 1; number <= 3000; ++number) {
    auto side = [&] { return static_cast<int>(random() % (number % 3 ? 70 : 400)) + 1; };
    auto fill = [number](Pixels& rows, int) { std::ranges::fill(rows.colors, number); };
    pictures.push_back(std::make_shared<Picture>(side(), side(), [fill] { return fill; }));

    // Each frame shows the newest picture and a random one.
    atlas.startDrawing();
    atlas.use(pictures.back());
    atlas.use(pictures[random() % pictures.size()]);
    atlas.paintPlaced(upload);
    while (atlas.paintPiece(upload)) {
    }
  }
  EXPECT_TRUE(std::ranges::count(pictures, false, &Picture::isInAtlas)) << "the atlas must have dropped some pictures";

  // Checks the first and the last pixel of each tile.
  for (uint32_t number = 1; const auto& picture : pictures) {
    for (const auto& tile : picture->tiles) {
      Vec2 pageSize{Atlas::pageWidth, static_cast<float>(atlas.pageHeights()[tile.page])};
      Vec2 last = tile.to * pageSize;  // this pixel lies in the border of the tile
      ASSERT_EQ(pages[tile.page][(tile.y - 1) * Atlas::pageWidth + tile.x - 1], number);
      ASSERT_EQ(pages[tile.page][std::lround(last.y) * Atlas::pageWidth + std::lround(last.x)], number);
    }
    ++number;
  }
}

TEST_F(Painting, WhatAnOverlayHidesIsNotDrawnAndCanWait) {
  addTemplate("hidden", R"(
    <Object anchor="stretch">
      <Image sprite="resources/coins" size="100 100"/>
      <Image sprite="resources/ruby" size="100 100"/>
      <ColorBox name="overlay" color="#102030" anchor="stretch" margin="-10"/>
      <Image sprite="resources/ruby" size="100 100"/>
    </Object>)");
  auto overlay = Template("hidden").instantiate(Screen::current().canvas())->find("overlay");
  auto paintedAtOnce = [&] {
    int pieces = 0;
    list.build(root);
    atlas.paintPlaced([&](int, int, int, const Pixels&) { ++pieces; });
    return pieces;
  };
  EXPECT_EQ(paintedAtOnce(), 2);  // the white of all plain boxes, and the visible ruby
  EXPECT_EQ(list.vertices().size(), 2 * 4u);
  EXPECT_TRUE(atlas.isMissingPictures());
  EXPECT_EQ(paintedAtOnce(), 0);

  overlay->get<ColorBox>()->setColor({0, 0, 0, 0.9f});
  EXPECT_EQ(paintedAtOnce(), 1);
  EXPECT_EQ(list.vertices().size(), 4 * 4u);
  EXPECT_FALSE(atlas.isMissingPictures());
}

TEST_F(Painting, AnOverlayCanSortWhatItHolds) {
  auto& canvas = Screen::current().canvas();
  auto addBox = [](SceneObject& parent, float side) {
    auto object = parent.addChild();
    object->place({.size = {side, side}});
    object->add<ColorBox>();
    return object;
  };

  // The overlay hides these boxes. Their empty batches stay in the list, and must not disturb the sorting.
  for (int i = 0; i < 3; ++i) addBox(canvas, 10)->add<SortingRoot>();

  auto overlay = addBox(canvas, 4000);
  overlay->add<SortingRoot>();
  addBox(*overlay, 100)->setSorting(2);
  addBox(*overlay, 200)->setSorting(1);
  list.build(root);
  List<float> lefts;
  for (size_t i = 0; i < list.indices().size(); i += 6)
    lefts.push_back(std::round(list.vertices()[list.indices()[i]].place.x));
  EXPECT_EQ(lefts, (List<float>{540 - 2000, 540 - 100, 540 - 50}));
}

TEST_F(Painting, ClearTilesTakeNoRoom) {
  // A tile has 128 pixels on each side. So the picture has 8 columns of tiles, and 2 rows that aren't transparent.
  constexpr int columns = 8, filledTileRows = 2;
  atlas.use(square(1024, /*filledRows=*/200));
  EXPECT_EQ(paint(), filledTileRows * columns);
}

TEST_F(Painting, WhatOneDrawingNeedsStaysEvenBeyondTheBudgetButNoLonger) {
  List<PicturePtr> layers{square(2800), square(2800)};
  for (int i = 0; i < 80; ++i) layers.push_back(square(150));
  show(layers);
  for (int frame = 0; frame < 200; ++frame) {
    atlas.startDrawing();
    for (const auto& layer : layers) {
      ASSERT_TRUE(layer->isInAtlas);
      atlas.use(layer);
    }
  }
  for (int frame = 0; frame < 1000; ++frame) show({layers[0]});
  EXPECT_EQ(atlas.height(), Atlas::budget());
  EXPECT_TRUE(layers[0]->isInAtlas);
}

TEST_F(Painting, BeyondTheBudgetSomethingNewDoesNotPushOutWhatIsDrawnAfterIt) {
  List<PicturePtr> layers{square(2800), square(2800)};
  show(layers);
  for (int frame = 0; frame < 20; ++frame) {
    atlas.startDrawing();
    atlas.use(square(150));
    for (const auto& layer : layers) ASSERT_TRUE(atlas.use(layer)) << frame;
    paint();
  }
}

// A backdrop hides everything behind it. So pictures behind it are only painted when it has gone.
TEST_F(Painting, WhatLiesBehindANewBackdropIsNotPainted) {
  addTemplate("screens", R"(
    <Object anchor="stretch">
      <Image sprite="resources/coins" size="80"/>
      <ColorBox name="award" isBackdrop="true" color="#0B1E28" anchor="stretch"/>
    </Object>)");
  auto screens = Template("screens").instantiate(Screen::current().canvas());
  list.build(root);
  EXPECT_EQ(paint(), 1);  // the white picture, with which the backdrop is drawn

  screens->find("award")->destroy();
  list.build(root);
  EXPECT_EQ(paint(), 1);  // the coins
}

TEST_F(Painting, WhatIsOnlyExpectedNeitherOpensPagesNorPushesOutWhatIsShown) {
  auto shown = square(2800), expected = square(2800), small = square(300);
  show({shown});
  atlas.expect(expected);
  atlas.expect(small);
  paint();
  EXPECT_EQ(atlas.height(), Atlas::budget());
  EXPECT_TRUE(shown->isInAtlas && small->isInAtlas);
  EXPECT_FALSE(expected->isInAtlas || atlas.isExpecting());
}
