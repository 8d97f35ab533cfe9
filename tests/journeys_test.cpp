// Every journey, played by the game itself against a harbour of its own. To see its pictures: ./play --journey FILE --pictures FOLDER.
#include <gtest/gtest.h>
#include <sys/wait.h>

#include <algorithm>
#include <cstdlib>
#include <filesystem>

#include "engine/files/files.h"
#include "server/game_server.h"
#include "tests/fresh_data.h"

namespace {
namespace fs = std::filesystem;

// Returns bare stems, such as "shop" for tests/journeys/shop.txt, because the test puts the folder
// and ".txt" back.
List<Text> journeys() {
  List<Text> names;
  for (const auto& file : fs::directory_iterator("tests/journeys")) names.push_back(file.path().stem());
  // A directory is listed in no particular order.
  std::sort(names.begin(), names.end());
  return names;
}

class Journeys : public testing::TestWithParam<Text> {};
}  // namespace

TEST_P(Journeys, LeadsToItsEnd) {
  FreshData data;
  GameServer server;
  ASSERT_TRUE(server.start());
  // The game must lie beside this test's own binary, whatever the working directory is.
  auto program = fs::read_symlink("/proc/self/exe").parent_path() / "kestrow";
  auto log = data.folder + "/log";
  auto command = fmt::format("'{}' --server={} --data {}/device --journey tests/journeys/{}.txt --screen 1080x1920 >{} 2>&1", program.string(), server.url(),
                             data.folder, GetParam(), log);
  int status = std::system(command.c_str());
  // The exit code means something only if no signal ended the program. The log is read only on
  // failure.
  EXPECT_TRUE(WIFEXITED(status) && WEXITSTATUS(status) == 0) << readFile(log);
}

// GoogleTest allows only letters, digits and underscores in this name, so the journeys' file names
// must keep to them.
INSTANTIATE_TEST_SUITE_P(All, Journeys, testing::ValuesIn(journeys()), [](const auto& info) { return info.param; });
