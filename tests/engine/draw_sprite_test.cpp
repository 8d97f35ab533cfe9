// Tests how sprites are read from their files.
#include <gtest/gtest.h>

#include <filesystem>

#include "engine/core/log.h"
#include "engine/draw/atlas.h"
#include "engine/draw/sprite.h"
#include "engine/draw/svg.h"
#include "engine/files/files.h"

namespace {
namespace fs = std::filesystem;

// Checks how Sprite finds its files, which picture it chooses for a scale, and what is painted
// into it. Several tests write drawings from square() into a temporary folder and make it known
// with addSpriteFolder(), while others use the game's own content. square() fills x 10 to 30 and y
// 5 to 15 of a 40 by 20 drawing, so row 10, column 20 lies well inside the colour at scale 1.
Text square(const char* color) {
  return fmt::format(
      R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 40 20"><rect x="10" y="5" width="20" height="10" fill="#{}"/></svg>)",
      color);
}

struct SpriteTest : testing::Test {
  // The process number in the name keeps test programs that run at the same time out of each
  // other's files.
  Text folder = (fs::temp_directory_path() / fmt::format("sprites-{}", ::getpid())).string();

  ~SpriteTest() override { fs::remove_all(folder); }
};

TEST_F(SpriteTest, MissingOnesAreReportedOnce) {
  int lines = 0;
  auto listening = listenToLog([&](LogLevel, const Text& text) { lines += text.find("none_such") != text.npos; });
  Sprite missing("resources/none_such");
  EXPECT_TRUE(missing);  // it has a path, although there is no such file
  EXPECT_FALSE(missing.exists());
  EXPECT_EQ(missing.size(), Vec2{});
  EXPECT_EQ(missing.picture(1), nullptr);
  EXPECT_EQ(lines, 1);
  EXPECT_FALSE(Sprite("")) << "a sprite without a path is empty";
}

TEST_F(SpriteTest, NamesDontLeadOutOfTheFolders) {
  // The file must exist just above the open folder. Otherwise both names below would fail for the
  // wrong reason.
  writeFile(folder + "/secret.svg", square("FF0000"));
  fs::create_directories(folder + "/open");
  addSpriteFolder(folder + "/open");
  EXPECT_FALSE(Sprite("../secret").exists());
  EXPECT_FALSE(Sprite(folder + "/secret").exists());
}

TEST_F(SpriteTest, ContentThatArrivesLaterIsFound) {
  // The sprite is asked once before its folder is known, so a remembered failure must not outlive
  // addSpriteFolder().
  Sprite late("late/square");
  EXPECT_FALSE(late.exists());
  writeFile(folder + "/more/late/square.svg", square("FF0000"));
  writeFile(folder + "/more/nine_slice.json", R"({"late/square": 4})");
  addSpriteFolder(folder + "/more");
  EXPECT_TRUE(late.exists());
  EXPECT_EQ(late.size(), (Vec2{40, 20}));
  EXPECT_EQ(late.inset(), 4);
  EXPECT_EQ(late.picture(1)->paint().row(10)[20], 0xFF0000FFu);
}

TEST_F(SpriteTest, AnIconThatIsShownLargeTakesItsLargeDrawing) {
  writeFile(folder + "/sizes/late/ticket.svg", square("FF0000"));
  writeFile(folder + "/sizes/late/ticket_large.svg", square("0000FF"));
  addSpriteFolder(folder + "/sizes");
  Sprite ticket("late/ticket");
  constexpr uint32_t red = 0xFF0000FF, blue = 0xFFFF0000;  // as 0xAABBGGRR
  // The last case returns to scale 1, to show that the large drawing doesn't stick once it was
  // used.
  for (auto [scale, color] : {std::pair{1.f, red}, {2.f, red}, {3.f, blue}, {1.f, red}}) {
    auto pixels = ticket.picture(scale)->paint();
    EXPECT_EQ(pixels.row(pixels.height / 2)[pixels.width / 2], color) << scale;
  }
}

TEST_F(SpriteTest, InGreysOnlyWhatIsWhiteStaysLight) {
  writeFile(folder + "/greys/late/red.svg", square("FF0000"));
  writeFile(folder + "/greys/late/white.svg", square("FFFFFF"));
  addSpriteFolder(folder + "/greys");
  for (auto [name, color] : {std::pair{"late/red", 0xFF5F5F5Fu}, {"late/white", 0xFFFFFFFFu}}) {
    Sprite sprite(name);
    EXPECT_EQ(sprite.grey().picture(1)->paint().row(10)[20], color) << name;
    EXPECT_EQ(sprite.grey(), sprite.grey().grey());
    EXPECT_NE(sprite.grey(), sprite);
  }
}

TEST_F(SpriteTest, OnePictureServesSimilarSizes) {
  Sprite coins("resources/coins");
  float own = coins.size().x;
  // The scale is rounded up to a power of two, from 1/8 to 8: 0.6 becomes 1, and 1.3 becomes 2.
  // One percent less, as in 0.495 for 0.5, still gives the same picture.
  for (auto [scale, width] :
       {std::pair{1.f, own}, {0.6f, own}, {0.5f, own / 2}, {1.3f, own * 2}, {0.0001f, own / 8}, {1000.f, own * 8}}) {
    auto picture = coins.picture(scale);
    EXPECT_EQ(picture->width, width) << scale;
    EXPECT_EQ(coins.picture(scale * 0.99f), picture) << scale;
  }
}

TEST_F(SpriteTest, EveryOneOfTheGameCanBePainted) {
  for (const auto& file : filesIn(contentFolder(), true)) {
    if (!file.ends_with(".svg")) continue;
    SvgDrawing drawing(readFile(contentFolder() + "/" + file), 64, 64);
    EXPECT_EQ(drawing.problem, std::nullopt) << file;
    Pixels pixels(64, 64);
    drawing.paint(pixels);
    // std::identity makes each colour its own condition, so one pixel that isn't zero is enough.
    EXPECT_TRUE(std::ranges::any_of(pixels.colors, std::identity())) << file;
  }
}
}  // namespace
