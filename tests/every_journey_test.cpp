// Plays every journey, as `kestrow --journey` does. Journeys are files with steps that play the game.
//
//   KESTROW_PICTURES=FOLDER build/tests --gtest_filter='*/NAME'      saves the pictures of a journey
//   KESTROW_SCREEN=1080x2400, KESTROW_NOTCH=iPhoneX                  simulates another phone
//   KESTROW_LANGUAGE=XX                                              plays in XX, a made-up language for tests
//
// `build` is the folder of `./setup Release tests`. After `./setup Debug tests`, write `build-debug` instead.
#include <SDL2/SDL_image.h>
#include <gtest/gtest.h>
#include <sys/wait.h>

#include <fstream>

#include "engine/app/app.h"
#include "game/dev/custom_steps.h"
#include "tests/journeys.h"

namespace {
namespace fs = std::filesystem;

const Vec2 phone{1080, 1920};

Vec2 screen() {
  Vec2 size = phone;
  std::sscanf(environment("KESTROW_SCREEN").c_str(), "%fx%f", &size.x, &size.y);
  return size;
}

// Returns a copy of the journey for other languages. A short pause replaces each `see` step, because these steps
// wait for English texts.
Text withoutReading(const Text& journey, const Text& folder) {
  Text path = folder + "/" + fs::path(journey).filename().string();
  std::ifstream steps(journey);
  std::ofstream copy(path);
  Text step;
  while (std::getline(steps, step)) {
    bool readsText = step.starts_with("see ");
    copy << (readsText ? "pass 0.2" : step) << '\n';
  }
  return path;
}

// Returns whether more than half of the pixels in this row differ from an empty screen. The others may belong to
// outlines, which have the same colour as an empty screen.
bool isFilled(const SDL_Surface& picture, int row) {
  constexpr std::string_view emptyPixel = "\x10\x22\x2D";  // red, green and blue
  const char* firstPixel = static_cast<const char*>(picture.pixels) + row * picture.pitch;
  int emptyPixels = 0;
  for (int x = 0; x < picture.w; ++x) {
    std::string_view pixel(firstPixel + 3 * x, 3);
    if (pixel == emptyPixel) ++emptyPixels;
  }
  return emptyPixels < picture.w / 2;
}

class Journeys : public testing::TestWithParam<Text> {};
}  // namespace

TEST_P(Journeys, LeadsToItsEnd) {
  JourneyBed bed;
  Text journey = GetParam();
  auto language = environment("KESTROW_LANGUAGE");
  if (!language.empty()) {
    ChooseLanguage(language);
    journey = withoutReading(journey, bed.data.folder);
  }
  EXPECT_EQ(app::run({.journey = journey, .pictures = environment("KESTROW_PICTURES"), .pixels = screen()},
                     JourneyBed::openGame),
            0);

  if (!HasFailure()) bed.expectFreeScreen();    // no loading screen or lock covers the game
  if (!HasFailure()) bed.expectServersState();  // the client and the server have the same state of the player
}

INSTANTIATE_TEST_SUITE_P(All, Journeys, testing::ValuesIn(journeys()),
                         [](const auto& info) { return testName(info.param); });

TEST(TallPhone, IsFilledByTheBackground) {
  for (const char* journey : {"tabs", "battle_campaign"}) {
    JourneyBed bed;
    auto path = fmt::format("tests/journeys/{}.txt", journey);
    ASSERT_EQ(app::run({.journey = path, .pictures = bed.data.folder, .pixels = {270, 600}}, JourneyBed::openGame), 0);

    int pictures = 0;
    for (const auto& file : fs::directory_iterator(bed.data.folder)) {
      if (file.path().extension() != ".png") continue;  // the folder also contains the player's data

      auto* picture = IMG_Load(file.path().c_str());
      ASSERT_TRUE(picture) << file.path();
      EXPECT_TRUE(isFilled(*picture, 0) && isFilled(*picture, picture->h - 1)) << file.path();
      SDL_FreeSurface(picture);
      ++pictures;
    }
    EXPECT_GT(pictures, 0) << journey;
  }
}

// Plays a journey with the program that players start.
TEST(Program, PlaysAJourney) {
  FreshData data;
  GameServer server;
  ASSERT_TRUE(server.start());
  auto program = fs::read_symlink("/proc/self/exe").parent_path() / "kestrow";
  auto log = data.folder + "/log";
  auto command = fmt::format(
      "'{}' --server={} --data {}/device --journey tests/journeys/start.txt --pictures {} --screen 540x960 >{} 2>&1",
      program.string(), server.url(), data.folder, data.folder, log);
  int status = std::system(command.c_str());
  EXPECT_TRUE(WIFEXITED(status) && WEXITSTATUS(status) == 0) << readFile(log);
  EXPECT_TRUE(fileExists(data.folder + "/loaded.png"));
}
