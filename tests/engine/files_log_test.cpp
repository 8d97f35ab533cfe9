/*
 * Checks the log and the lock on a data folder by their visible effects: file sizes and content,
 * received lines and thrown exceptions.
 */
#include <gtest/gtest.h>

#include "engine/files/folder_lock.h"
#include "engine/files/log_file.h"
#include "tests/fresh_data.h"

TEST(LogFile, StaysSmallAndPrintable) {
  FreshData data;
  auto path = dataFile("log.txt");
  LogFile file(path, 1000);
  // Twenty lines of 300 letters are over 6000 bytes, far beyond the limit of 1000, so the file has
  // to be replaced on the way.
  for (int i = 0; i < 20; ++i) logInfo(Text(300, 'x'));
  logError("red\x1b[31m\nnext \u009b é");
  EXPECT_LE(fileSize(path), 1000);
  EXPECT_LE(fileSize(path + ".old"), 1000);
  EXPECT_TRUE(readFile(path).ends_with("\nerror: red [31m next   é\n")) << readFile(path);
}

TEST(Log, AListenerMayRemoveItself) {
  List<Text> lines;
  auto captured = std::make_shared<int>();
  std::shared_ptr<void> listening;
  listening = listenToLog([&, captured](LogLevel, const Text& line) {
    // This drops the handle while the function still runs. A count of 2 below, one here and one in
    // the capture, shows that the function outlives the call.
    listening = nullptr;
    lines.push_back(line);
    EXPECT_EQ(captured.use_count(), 2) << "the function is destroyed while it runs";
  });
  logInfo("first");
  logInfo("second");
  EXPECT_EQ(lines, List<Text>{"first"});
}

TEST(FolderLock, RefusesAFolderInUseOrOutOfReach) {
  FreshData data;
  {
    FolderLock first(data.folder);
    EXPECT_THROW(FolderLock{data.folder}, std::runtime_error);
  }
  EXPECT_NO_THROW(FolderLock{data.folder});
  writeFile(dataFile("file"), "");
  EXPECT_THROW(FolderLock{dataFile("file/below")}, std::runtime_error);
}
