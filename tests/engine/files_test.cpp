/*
 * Runs the file functions, the delayed writes and the preferences against a real folder and then
 * looks at what lies on the disk. FreshData supplies the folder, and dataFile() turns a name into
 * a path in it. The preference tests also hold a Frames, because changed preferences reach the
 * disk only when frames run.
 */
#include "engine/files/files.h"

#include <sys/resource.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <random>

#include <gtest/gtest.h>

#include "engine/files/preferences.h"
#include "engine/files/write_soon.h"
#include "tests/frames.h"
#include "tests/fresh_data.h"

TEST(Files, WritingReplacesTheWholeFile) {
  FreshData data;
  auto path = dataFile("saves/one.json");
  EXPECT_EQ(readFile(path), "");
  EXPECT_FALSE(fileExists(path));
  // The explicit length of 13 (5 letters, a zero byte, 7 letters) keeps what follows the zero
  // byte. Without it, the text would end at "first".
  Text longer("first\0content", 13);
  ASSERT_TRUE(writeFile(path, longer));
  EXPECT_EQ(readFile(path), longer);
  ASSERT_TRUE(writeFile(path, "new"));
  EXPECT_EQ(readFile(path), "new");
  EXPECT_EQ(fileSize(path), 3);
  // The list must have this one name, so a replaced file leaves no helper file beside it.
  EXPECT_EQ(filesIn(data.folder + "/saves"), List<Text>{"one.json"});
}

TEST(Files, AFailedWriteLeavesTheOldFile) {
  FreshData data;
  auto path = dataFile("save.json");
  ASSERT_TRUE(writeFile(path, "old"));

  // For this process, the disk is full now.
  rlimit before{};
  getrlimit(RLIMIT_FSIZE, &before);
  // By default, this signal ends the process when a write passes the size limit. Ignored, it lets
  // the write fail with an error that writeFile() can report.
  auto* handler = std::signal(SIGXFSZ, SIG_IGN);
  // Only the soft limit drops to 1000 bytes. The hard limit stays, because a process without
  // privileges couldn't raise it again afterwards.
  rlimit full{1000, before.rlim_max};
  setrlimit(RLIMIT_FSIZE, &full);
  bool written = writeFile(path, Text(5000, 'x'));
  // The limit and the handler belong to the whole process, so both are restored before the first
  // check can end or report anything.
  setrlimit(RLIMIT_FSIZE, &before);
  std::signal(SIGXFSZ, handler);

  EXPECT_FALSE(written);
  EXPECT_EQ(readFile(path), "old");
  {
    // The NewFile is destroyed right after its write, without a further call. The old content must
    // stay, and no unfinished file may be left.
    NewFile(path).write("half");
  }
  EXPECT_EQ(readFile(path), "old");
  EXPECT_EQ(filesIn(data.folder), List<Text>{"save.json"});
  EXPECT_FALSE(writeFile(data.folder, "a folder stands here"));
}

TEST(Files, WhatIsWrittenSoonKeepsItsPlaceAmongReadsAndWrites) {
  FreshData data;
  auto path = dataFile("save.json");
  // The read that follows must see the 50th text, although nothing here waits for the delayed
  // writes.
  for (int move = 1; move <= 50; ++move) writeFileSoon(path, std::to_string(move));
  EXPECT_EQ(readFile(path), "50");
  writeFileSoon(path, "earlier");
  ASSERT_TRUE(writeFile(path, "later"));
  EXPECT_EQ(readFile(path), "later");
  writeFileSoon(path, "last");
  // A write that is still waiting must not bring the file back after its folder was removed.
  removePath(data.folder);
  EXPECT_EQ(readFile(path), "");
}

// Kills a process again and again while it saves. The file must then have what was saved last, or what was there
// before.
TEST(Files, AKilledProcessLeavesTheOldSaveOrTheNewOne) {
  FreshData data;
  auto path = dataFile("save.json");
  // The two saves differ in length and in their letter, so a mixture or a shortened save equals
  // neither of them.
  const Text saves[] = {Text(300'000, 'a'), Text(200'000, 'b')};
  ASSERT_TRUE(writeFile(path, saves[0]));
  std::minstd_rand random(1);
  Map<char, int> found;
  // At least 40 rounds run, and more until both saves were found. Otherwise the test could pass
  // although every kill came before the first finished save.
  for (unsigned round = 1; round <= 40 || found.size() < 2; ++round) {
    auto process = fork();
    // The child stays in this endless loop until it is killed, so it never reaches the checks. It
    // begins with saves[1], because saves[0] is already in the file.
    if (process == 0)
      for (size_t i = 1;; ++i) writeFile(path, saves[i % 2]);
    usleep(random() % (round * 1000));  // with each round, the process gets more time, in case the disk is slow
    kill(process, SIGKILL);
    waitpid(process, nullptr, 0);
    auto save = readFile(path);
    ASSERT_TRUE(save == saves[0] || save == saves[1]) << save.size() << " bytes";
    ++found[save[0]];
  }
  setDataFolder(data.folder);  // the next start deletes unfinished files
  EXPECT_EQ(filesIn(data.folder), List<Text>{"save.json"});
}

TEST(Files, NamesFromOutsideStayInTheFolder) {
  for (const char* name : {"global", "ab_b2", "English-locale.json", "a/b-1/c_2.json"})
    EXPECT_TRUE(isSafePath(name)) << name;
  // One bad part is enough to refuse a name: an empty part as in "a//b", a part of dots, a space,
  // a backslash or a letter beyond ASCII. dataFile() answers such names with an empty path, and
  // reading or writing with that path fails quietly.
  for (const char* name :
       {"", "..", "../x", "a/../b", "a..b", "/etc/passwd", "a//b", "a/", "a b", "a\\b", "a\nb", ".", "a/./b", "Я"}) {
    EXPECT_FALSE(isSafePath(name)) << name;
    EXPECT_EQ(dataFile(name), "") << name;
  }
  EXPECT_FALSE(isSafeFileName("a/b"));
  EXPECT_FALSE(writeFile(dataFile("../x"), "x"));
  EXPECT_EQ(readFile(dataFile("../x")), "");
}

TEST(Files, ResourcesAreFoundByName) {
  EXPECT_TRUE(resourceFile("sprites/chests/chest_wood", ".svg").ends_with("/builtin/sprites/chests/chest_wood.svg"));
  EXPECT_EQ(resourceFile("sprites/chests/chest_wood"), resourceFile("sprites/chests/chest_wood", ".svg"));
  EXPECT_EQ(resourceFile("sprites/chests/chest_wood", ".xml"), "");
  EXPECT_EQ(resourceFile("sprites/../sprites/chests/chest_wood"), "");
}

TEST(Preferences, OutliveTheRun) {
  Frames frames;
  FreshData data;
  auto& preferences = Preferences::current();
  EXPECT_EQ(preferences.getInt("TopPlace", 7), 7);
  // The lowest int is written as a subtraction, because 2147483648 doesn't fit into an int and so
  // can't simply be negated.
  preferences.setInt("TopPlace", -2147483647 - 1);
  preferences.setFloat("MusicVolume", 0.1f);
  preferences.setText(" ClanSpendRuby", "\"ключ\"");  // the game uses this key, with the space
  preferences.setInt("gone", 1);
  preferences.erase("gone");
  // Setting a value writes nothing yet. The file comes with the next frame.
  EXPECT_FALSE(fileExists(dataFile("preferences.json")));
  frames.run(1);
  {
    // While another data folder is in use, its preferences count. When `other` ends, the values of
    // the first folder must be back, which also shows that they were read from its file.
    FreshData other;
    EXPECT_FALSE(preferences.has("TopPlace"));
  }
  EXPECT_EQ(preferences.getInt("TopPlace"), -2147483647 - 1);
  EXPECT_EQ(preferences.getFloat("MusicVolume"), 0.1f);
  EXPECT_EQ(preferences.getText(" ClanSpendRuby"), "\"ключ\"");
  EXPECT_EQ(preferences.getInt("gone", 3), 3);

  preferences.eraseAll();
  frames.run(1);
  EXPECT_EQ(readFile(dataFile("preferences.json")), "{}");
}

TEST(Preferences, AreWrittenLaterWhenTheDiskRefusesThem) {
  Frames frames;
  FreshData data;
  constexpr double secondsUntilRetry = 10;
  auto path = dataFile("preferences.json");
  Preferences::current().setInt("TopPlace", 3);
  // A folder with the name of the file makes the write in the next frame fail.
  std::filesystem::create_directory(path);
  frames.run(1);
  removePath(path);
  // After 9 s, the retry isn't due yet. The 2 s below lead past the 10 s, and the file appears
  // without another change.
  frames.pass(secondsUntilRetry - 1);
  EXPECT_EQ(readFile(path), "");
  frames.pass(2);
  EXPECT_TRUE(readFile(path).contains("TopPlace"));
}
