#include <gtest/gtest.h>

#include "engine/files/folder_lock.h"
#include "engine/files/log_file.h"
#include "tests/fresh_data.h"

TEST(LogFile, StaysSmallAndPrintable) {
  FreshData data;
  auto path = dataFile("log.txt");
  LogFile file(path, 1000);
  for (int i = 0; i < 20; ++i) logInfo(Text(300, 'x'));
  logError("red\x1b[31m\nnext \u009b é");
  EXPECT_LE(fileSize(path), 1000);
  EXPECT_LE(fileSize(path + ".old"), 1000);
  EXPECT_TRUE(readFile(path).ends_with("\nerror: red [31m next   é\n")) << readFile(path);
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
