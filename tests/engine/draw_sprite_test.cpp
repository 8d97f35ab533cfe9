// Sprites from their files, and what is kept of them on disk.
#include <gtest/gtest.h>

#include <filesystem>

#include "engine/core/log.h"
#include "engine/draw/atlas.h"
#include "engine/draw/sprite.h"
#include "engine/files/files.h"

namespace {
namespace fs = std::filesystem;

Text square(const char* color) {
  return fmt::format(
      R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 40 20"><rect x="10" y="5" width="20" height="10" fill="#{}"/></svg>)", color);
}

struct SpriteTest : testing::Test {
  Text folder = (fs::temp_directory_path() / fmt::format("sprites-{}", ::getpid())).string();
  Text cache = folder + "/cache";

  SpriteTest() { setSpriteCache(cache); }
  ~SpriteTest() override {
    setSpriteCache("");
    fs::remove_all(folder);
  }
  static Pixels draw(const char* path) { return Sprite(path).picture(1)->paint(); }
};

TEST_F(SpriteTest, MissingOnesAreReportedOnce) {
  int lines = 0;
  auto listening = listenToLog([&](LogLevel, const Text& text) { lines += text.find("none_such") != text.npos; });
  Sprite missing("resources/none_such");
  EXPECT_TRUE(missing);
  EXPECT_FALSE(missing.exists());
  EXPECT_EQ(missing.size(), Vec2{});
  EXPECT_EQ(missing.picture(1), nullptr);
  EXPECT_EQ(lines, 1);
  EXPECT_FALSE(Sprite(""));
}

TEST_F(SpriteTest, NamesDontLeadOutOfTheFolders) {
  writeFile(folder + "/secret.svg", square("FF0000"));
  fs::create_directories(folder + "/open");
  addSpriteFolder(folder + "/open");
  EXPECT_FALSE(Sprite("../secret").exists());
  EXPECT_FALSE(Sprite(folder + "/secret").exists());
}

TEST_F(SpriteTest, ContentThatArrivesLaterIsFound) {
  Sprite late("late/square");
  EXPECT_FALSE(late.exists());
  writeFile(folder + "/more/late/square.svg", square("FF0000"));
  writeFile(folder + "/more/nine_slice.json", R"({"late/square": 4})");
  addSpriteFolder(folder + "/more");
  EXPECT_TRUE(late.exists());
  EXPECT_EQ(late.size(), (Vec2{40, 20}));
  EXPECT_EQ(late.inset(), 4);
}

TEST_F(SpriteTest, OnePictureServesSimilarSizes) {
  Sprite coins("resources/coins");
  float own = coins.size().x;
  for (auto [scale, width] : {std::pair{1.f, own}, {0.6f, own}, {0.5f, own / 2}, {1.3f, own * 2}, {0.0001f, own / 8}, {1000.f, own * 8}}) {
    auto picture = coins.picture(scale);
    EXPECT_EQ(picture->width, width) << scale;
    EXPECT_EQ(coins.picture(scale * 0.99f), picture) << scale;
  }
}

TEST_F(SpriteTest, BrokenCacheFilesAreDrawnAnew) {
  writeFile(folder + "/cached/cached/square.svg", square("3366CC"));
  addSpriteFolder(folder + "/cached");
  auto fresh = draw("cached/square");
  EXPECT_EQ(fresh.row(10)[20], 0xFFCC6633u);
  EXPECT_EQ(fresh.row(0)[0], 0u);
  auto files = filesIn(cache);
  ASSERT_EQ(files.size(), 1u);
  Text file = cache + "/" + files[0], whole = readFile(file);

  auto changed = [&](size_t place) {
    Text copy = whole;
    copy[place] = static_cast<char>(copy[place] ^ 0x40);
    return copy;
  };
  for (const Text& broken : {Text(), Text("x"), whole.substr(0, 30), whole.substr(0, whole.size() - 4), whole + "more", changed(5),
                             changed(13), changed(20), changed(whole.size() / 2), changed(whole.size() - 1)}) {
    writeFile(file, broken);
    EXPECT_EQ(draw("cached/square").colors, fresh.colors);
    EXPECT_EQ(readFile(file), whole);          // mended on the way
  }
  writeFile(folder + "/cached/cached/square.svg", square("CC6633"));
  EXPECT_EQ(draw("cached/square").row(10)[20], 0xFF3366CCu);
}

TEST_F(SpriteTest, TheCacheKeepsWhatWasUsedLast) {
  for (const char* name : {"resources/coins", "ui/red_dot", "effects/kite"}) draw(name);
  for (const auto& file : fs::directory_iterator(cache)) fs::last_write_time(file, file.last_write_time() - std::chrono::hours(1));
  writeFile(cache + "/huge", "");
  fs::resize_file(cache + "/huge", 200 << 20);
  fs::last_write_time(cache + "/huge", fs::last_write_time(cache + "/huge") - std::chrono::minutes(30));
  draw("ui/red_dot");
  setSpriteCache(cache);                       // the next start
  draw("frames/panel");
  EXPECT_EQ(filesIn(cache).size(), 2u);
}
}  // namespace
