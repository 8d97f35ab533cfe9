// Tests the script `./play` with the programs of this build, in a folder of its own.
#include <gtest/gtest.h>
#include <sys/wait.h>

#include <fmt/format.h>

#include "tests/fresh_data.h"

namespace {
namespace fs = std::filesystem;

// The exit codes of `./play`
constexpr int cannotStart = 1;  // for example, because there is no display
constexpr int wrongUsage = 2;

struct Play : testing::Test, FreshData {
  Play() {
    fs::copy_file("play", folder + "/play");
    fs::create_symlink("/bin/true", folder + "/setup");  // `play` calls it to build the game, which is built already
    fs::create_directory_symlink(fs::read_symlink("/proc/self/exe").parent_path(), folder + "/build");
    writeFile(folder + "/save/server.json", "{}");
    writeFile(folder + "/save/device/kept", "kept");
  }

  // Runs shell commands as on a machine without a display. Returns the exit code.
  int Run(const Text& commands) {
    int status = std::system(
        fmt::format("cd '{}'; unset DISPLAY WAYLAND_DISPLAY SDL_VIDEODRIVER KESTROW_SAVE; exec >said 2>&1; {}", folder,
                    commands)
            .c_str());
    said = readFile(folder + "/said");
    return WEXITSTATUS(status);
  }
  bool IsSaveKept() {
    return readFile(folder + "/save/server.json") == "{}" && fileExists(folder + "/save/device/kept");
  }

  Text said;
};
}  // namespace

TEST_F(Play, AMistypedOptionIsNamedAndCostsNoSave) {
  for (const char* options : {"--tpyo", "--tpyo 1", "--screen large", "--order 'level 3' --order tpyo"}) {
    EXPECT_NE(Run(Text("./play --new-player ") + options), 0) << options;
    EXPECT_TRUE(IsSaveKept()) << options;
  }

  EXPECT_EQ(Run("./play --tpyo 1"), wrongUsage);
  EXPECT_TRUE(said.contains("--tpyo")) << said;
}

TEST_F(Play, ASaveHasOneGameAtATime) {
  EXPECT_EQ(Run("flock save/lock ./play --new-player"), cannotStart);
  EXPECT_TRUE(said.contains("Another game")) << said;
  EXPECT_TRUE(IsSaveKept());
}

// KESTROW_SAVE is relative to the folder from which `play` is called, although `play` itself lies elsewhere and is
// called through a link.
TEST_F(Play, TakesPathsFromTheCallersFolder) {
  fs::create_directory(folder + "/elsewhere");
  fs::create_symlink("../play", folder + "/elsewhere/link");
  EXPECT_EQ(Run("cd elsewhere; KESTROW_SAVE=mine timeout 60 ./link"), cannotStart);  // there is no display
  EXPECT_TRUE(fileExists(folder + "/elsewhere/mine/server.json")) << said;
}

// `play` finds out that there is no display only after it has deleted the old player's device.
TEST_F(Play, SaysThatThereIsNoDisplayAfterTheNewPlayerHasBegun) {
  EXPECT_EQ(Run("timeout 60 ./play --new-player"), cannotStart);
  EXPECT_TRUE(said.contains("no display")) << said;
  EXPECT_FALSE(fileExists(folder + "/save/device/kept"));
}

// The server locks the saved game, and the client locks its own folder, until they end. So free locks show that both
// have ended.
TEST_F(Play, ClientAndServerEndWithIt) {
  for (const char* signal : {"TERM", "KILL"})
    EXPECT_EQ(Run(fmt::format(
                  "rm -f save/device/log.txt; SDL_VIDEODRIVER=dummy SDL_AUDIODRIVER=dummy ./play & "
                  "timeout 60 sh -c 'until [ -e save/device/log.txt ]; do sleep 0.1; done' && "
                  "sleep 1 && ! flock --nonblock save/lock true && kill -{} $! && flock --wait 60 save/lock true && "
                  "flock --wait 60 save/device/lock true",
                  signal)),
              0)
        << signal << said;
}
