// Tests the pixels that arrive on the screen. The window is hidden.
#include <SDL2/SDL.h>
#include <SDL2/SDL_image.h>
#include <gtest/gtest.h>

#include <filesystem>

#include "engine/core/clock.h"
#include "engine/device/processor.h"
#include "engine/draw/atlas.h"
#include "engine/draw/image.h"
#include "engine/draw/label.h"
#include "engine/draw/renderer.h"
#include "engine/draw/screen.h"
#include "engine/files/files.h"
#include "engine/scene/scene.h"
#include "engine/template/template.h"
#include "tests/fresh_data.h"

namespace {
struct RendererTest : testing::Test {
  Text file = (std::filesystem::temp_directory_path() / fmt::format("picture-{}.png", ::getpid())).string();
  Renderer renderer{{.pixels = {540, 960}, .offscreen = true}};
  SceneObject& canvas = Screen::current().canvas();

  ~RendererTest() override {
    std::filesystem::remove(file);
    Scene::current().clear();
    Screen::current().resize(Screen::design);
  }

  template <class T>
  T& add(Vec2 place, Vec2 size) {
    auto object = canvas.addChild();
    object->place({.position = place, .size = size});
    return *object->add<T>();
  }
  // Returns the screen as rows of 0xRRGGBB.
  std::vector<std::vector<uint32_t>> picture() {
    EXPECT_TRUE(renderer.savePicture(file));
    auto* loaded = IMG_Load(file.c_str());
    auto* surface = SDL_ConvertSurfaceFormat(loaded, SDL_PIXELFORMAT_RGB888, 0);
    std::vector<std::vector<uint32_t>> rows;
    for (int y = 0; y < surface->h; ++y) {
      const auto* row =
          reinterpret_cast<const uint32_t*>(static_cast<const char*>(surface->pixels) + y * surface->pitch);
      auto& copy = rows.emplace_back(row, row + surface->w);
      for (auto& pixel : copy) pixel &= 0xFFFFFF;
    }
    SDL_FreeSurface(loaded);
    SDL_FreeSurface(surface);
    return rows;
  }
};

TEST_F(RendererTest, ColoursArriveWhereTheyBelong) {
  add<ColorBox>({}, {1080, 1920}).setColor(*colorOf("204060"));
  add<ColorBox>({-340, 760}, {400, 400}).setColor({1, 1, 1, 0.5f});
  add<Image>({340, 760}, {400, 400}).setSprite(Sprite("frames/button_primary"));
  auto seen = picture();
  ASSERT_EQ(seen.size(), 960u);
  ASSERT_EQ(seen[0].size(), 540u);
  EXPECT_EQ(seen[900][270], 0x204060u);
  EXPECT_NEAR(static_cast<int>(seen[100][100] & 255), (0x60 + 255) / 2, 1);
  EXPECT_EQ(seen[100][372] >> 16, 0xFFu);  // the yellow front
  EXPECT_EQ(seen[1][341], 0x204060u);  // the cut corner
}

TEST_F(RendererTest, ALargePictureIsCoarseAtFirstAndThenAsItWasPainted) {
  Sprite backdrop("backgrounds/home");
  add<Image>({}, Screen::design).setSprite(backdrop);
  auto sharp = backdrop.picture(0.5f);
  auto coarse = backdrop.standIn();
  ASSERT_TRUE(renderer.drawScene());
  EXPECT_EQ(renderer.list().vertices().size(), 4 * coarse->tiles.size());
  EXPECT_LT(coarse->width, sharp->width);

  // Each frame paints a part of the picture. A row of tiles may take two frames. drawScene() returns true until
  // there is nothing new to draw.
  int frames = 0, mostFrames = 2 * sharp->rows() + 2;
  while (renderer.drawScene()) {
    ++frames;
    ASSERT_LT(frames, mostFrames);
  }
  EXPECT_EQ(renderer.list().vertices().size(), 4 * sharp->tiles.size());

  auto painted = sharp->paint();
  auto seen = picture();
  for (int y = 0; y < painted.height; ++y)
    for (int x = 0; x < painted.width; ++x)
      for (int part = 0; part < 3; ++part)
        ASSERT_NEAR(seen[y][x] >> (16 - 8 * part) & 255, painted.row(y)[x] >> 8 * part & 255, 2) << x << " " << y;
}

// The picture is half transparent. So a gap between two tiles would be darker than the rest, and an overlap lighter.
TEST_F(RendererTest, TilesShowNoSeamsHoweverThePictureIsTurnedOrCut) {
  FreshData data;
  writeFile(data.folder + "/plain.svg",
            R"(<svg viewBox="0 0 1000 1000"><rect width="1000" height="1000" fill="#FFFFFF"/></svg>)");
  addSpriteFolder(data.folder);
  auto& image = add<Image>({}, {3000, 3000});
  image.setSprite(Sprite("plain"));
  image.setColor({1, 1, 1, 0.5f});
  image.setFillAmount(0.999f);

  for (auto fill : {FillMode::whole, FillMode::horizontal, FillMode::radial}) {
    for (float degrees : {180.f, 190.3f, 207.f}) {
      image.setFill(fill);
      image.object().place({.position = {0.37f * degrees, -1000}, .size = {7000, 7000}});
      image.object().setRotation(degrees);
      auto seen = picture();
      seen.resize(600);  // below is the gap of the radial fill itself

      // All pixels of the screen must have the same colour.
      uint32_t firstPixel = seen[0][0];
      for (const auto& row : seen)
        ASSERT_EQ(std::ranges::count(row, firstPixel), 540) << nameOf(fill) << " " << degrees;
      EXPECT_GT(firstPixel, 0x800000u);
    }
  }
}

TEST_F(RendererTest, ASmallerPictureFillsTheScreen) {
  add<ColorBox>({-270, 480}, {540, 960}).setColor(*colorOf("204060"));
  Screen::current().setSharpness(0.5f);
  EXPECT_EQ(Screen::current().pixels(), (Vec2{270, 480}));
  auto seen = picture();
  ASSERT_EQ(seen.size(), 960u);
  EXPECT_EQ(seen[475][265], 0x204060u);
  for (auto [x, y] : {std::pair(275, 475), {265, 485}}) EXPECT_NE(seen[y][x], 0x204060u);
  Screen::current().setSharpness(1);
}

TEST_F(RendererTest, DraggingTheWindowPaintsOnlyAtItsEnd) {
  gameClock.driveByHand();
  Sprite coins("resources/coins");
  auto before = coins.picture(0.5f);
  for (int width = 530; width >= 400; width -= 10) {
    SDL_SetWindowSize(SDL_GL_GetCurrentWindow(), width, 960);
    gameClock.advance(0.1);
    ASSERT_TRUE(renderer.drawScene());
    EXPECT_EQ(coins.picture(0.5f), before);
  }
  gameClock.advance(1);
  EXPECT_TRUE(renderer.drawScene());
  EXPECT_NE(coins.picture(0.5f), before);
}

TEST_F(RendererTest, AScreenThatOpensSlowlyIsPaintedInTheNextFrame) {
  renderer.drawScene();

  Text letters;  // all letters from "À" to "ſ", each of which needs a picture of its own
  for (char first : {'\xC3', '\xC4', '\xC5'})
    for (int second = 0x80; second <= 0xBF; ++second) letters += {first, static_cast<char>(second)};
  add<Label>({}, {1000, 1800}).setText(letters);

  // Use up the time of this frame. The renderer then has no time left to paint so many letters.
  double workEnds = threadCpuMilliseconds() + 10;
  while (threadCpuMilliseconds() < workEnds) {
  }

  EXPECT_FALSE(renderer.drawScene());  // the window keeps its old picture
  EXPECT_TRUE(renderer.drawScene());
  EXPECT_FALSE(Atlas::current().isMissingPictures());
}

// Renderer::rest() closes textures (pages), but only if they go beyond the budget of the screen.
TEST_F(RendererTest, ARestGivesUpOnlyPagesThatTheScreenDoesNotNeed) {
  auto& atlas = Atlas::current();
  auto coins = Sprite("resources/coins").picture(0.5f);
  Screen::current().resize({1536, 2048});  // the budget for this screen is a little more than one page
  atlas.use(coins);
  renderer.rest();
  EXPECT_TRUE(coins->isInAtlas);

  Screen::current().resize({540, 960});  // has a smaller budget
  renderer.rest();
  EXPECT_EQ(atlas.height(), Atlas::budget());
}

TEST_F(RendererTest, LostTexturesComeBack) {
  add<Image>({}, {300, 300}).setSprite(Sprite("resources/coins"));
  add<Label>({0, 400}, {600, 100}).setText("Harbour");
  auto before = picture();
  for (auto type : {SDL_RENDER_TARGETS_RESET, SDL_RENDER_DEVICE_RESET}) {
    SDL_Event event{.type = type};
    SDL_PushEvent(&event);
    EXPECT_TRUE(renderer.drawScene());
    EXPECT_EQ(picture(), before);
    EXPECT_FALSE(renderer.drawScene());  // nothing has changed
  }
}

// Draws the same fighter on both sides of the screen, facing each other.
TEST_F(RendererTest, AMirroredFighterIsTheSameTheOtherWayRound) {
  for (float side : {-1.f, 1.f}) {
    auto figure = Template("Prefabs/Characters/male").instantiate(Screen::current().canvas());
    figure->find("shadow")->destroy();
    figure->setPosition({side * 270, -300});
    figure->setScale({-side * 64, 64});
  }
  auto seen = picture();

  // Compares red, green and blue of each pixel with those of its mirror image. Edges may differ a little.
  constexpr int mostDifference = 24;
  size_t different = 0;
  size_t drawn = 0;
  for (const auto& row : seen) {
    for (size_t x = 0; x < row.size() / 2; ++x) {
      uint32_t pixel = row[x];
      uint32_t mirrored = row[row.size() - 1 - x];
      if (pixel != row[0]) ++drawn;
      for (int shift : {0, 8, 16}) {
        int difference = static_cast<int>(pixel >> shift & 255) - static_cast<int>(mirrored >> shift & 255);
        if (std::abs(difference) > mostDifference) ++different;
      }
    }
  }
  EXPECT_GT(drawn, 20000u);
  EXPECT_LT(different, drawn / 100);

  // The fighter stands on the object's position: the soles end just there, and nothing is drawn below.
  uint32_t background = seen[0][0];
  size_t lowest = 0;
  for (size_t y = 0; y < seen.size(); ++y) {
    bool hasDrawing = std::ranges::any_of(seen[y], [&](uint32_t pixel) { return pixel != background; });
    if (hasDrawing) lowest = y;
  }
  EXPECT_NEAR(static_cast<double>(lowest), 480 + 150, 6);
}
}  // namespace
