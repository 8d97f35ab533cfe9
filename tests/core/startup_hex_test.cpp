#include <gtest/gtest.h>

#include "engine/draw/screen.h"
#include "engine/scene/scene.h"
#include "engine/template/template.h"
#include "engine/ui/input.h"
#include "game/core/hex/hex_grid.h"
#include "tests/frames.h"

namespace {
Ref<HexGrid> Make(const Text& attributes) {
  addTemplate("hex", "<HexGrid " + attributes + "/>");
  return TemplateOf<HexGrid>("hex").instantiate(Scene::current().root());
}
}  // namespace

// For a rectangle, mapWidth and mapHeight are the numbers of columns and rows. For a parallelogram, they are the
// highest indices: with a width of 1, there are the columns 0 and 1. For a triangle and a hexagon, only the larger of
// the two numbers counts, and it is the highest index. A hexagon also has the negative indices.
TEST(Hex, Shapes) {
  Frames frames;
  const std::pair<const char*, size_t> cases[] = {
      {"mapShape='Hexagon' mapWidth='1'", 7},
      {"mapShape='Triangle' mapWidth='1' mapHeight='2'", 6},
      {"mapShape='Parrallelogram' mapWidth='1' mapHeight='1'", 4},  // the enum MapShape spells it like this
      {"mapShape='Rectangle' mapWidth='3' mapHeight='2' hexOrientation='Pointy'", 6},
  };
  for (const auto& [attributes, count] : cases) EXPECT_EQ(Make(attributes)->Tiles().size(), count) << attributes;
}

TEST(Hex, FindsItsWay) {
  Frames frames;
  auto grid = Make("mapShape='Hexagon' mapWidth='2'");
  auto corner = grid->TileAt({2, 0});
  List<Text> names;
  for (const auto& tile : grid->Neighbours(corner)) names.push_back(tile->object().name);
  EXPECT_EQ(names, (List<Text>{"Hex[2,-1,-1]", "Hex[1,-1,0]", "Hex[1,-2,1]"}));
  EXPECT_EQ(grid->TilesInRange(CubeIndex{0, 0}, 1).size(), 7u);
  EXPECT_TRUE(grid->TilesInRange(CubeIndex{5, 5}, 1).empty());

  // Distance() adds up the differences of all three coordinates. So neighbours have the distance 2, although
  // TilesInRange() finds them in the range 1.
  EXPECT_EQ(HexGrid::Distance({0, 0, 0}, {1, -1, 0}), 2);
}

// A tile is 2 units wide and 1.73 units high. It has a corner on the left and one on the right, so there is room
// for other tiles above and below these corners.
TEST(Hex, TilesAreHitInTheirOwnShape) {
  Frames frames;
  auto hit = [](Vec2 place) {
    auto tile = input.at(Screen::current().toPixels(place));
    return tile ? tile->name : "";
  };
  auto grid = Make("mapShape='Hexagon' mapWidth='1'");
  EXPECT_EQ(hit({0.9f, 0}), "Hex[0,0,0]");
  EXPECT_EQ(hit({0.9f, 0.8f}), "Hex[1,0,-1]");
  EXPECT_EQ(hit({2.4f, 0}), "");
  grid->object().destroy();
  Make("mapShape='Hexagon' mapWidth='1' addColliders='false'");
  EXPECT_EQ(hit({0, 0}), "");
}

TEST(Hex, RowsAndColumnsLeadBack) {
  EXPECT_EQ(CubeToEvenFlat({-3, 1, 2}), (OffsetIndex{.row = 1, .col = -3}));
  for (int x = -3; x <= 3; ++x)
    for (int z = -3; z <= 3; ++z) {
      CubeIndex cube{x, z};
      EXPECT_EQ(OddFlatToCube(CubeToOddFlat(cube)), cube);
      EXPECT_EQ(EvenFlatToCube(CubeToEvenFlat(cube)), cube);
      EXPECT_EQ(OddPointyToCube(CubeToOddPointy(cube)), cube);
      EXPECT_EQ(EvenPointyToCube(CubeToEvenPointy(cube)), cube);
    }
}
