// Gives a test an empty data folder. The destructor deletes this folder, and the program uses the previous one again.
#pragma once
#include <cstdlib>
#include <filesystem>

#include "engine/files/files.h"
#include "engine/files/preferences.h"

class FreshData {
 public:
  FreshData() {
    char name[] = "/tmp/kestrow-test-XXXXXX";
    folder = mkdtemp(name);
    setDataFolder(folder);
  }
  ~FreshData() {
    // Save the preferences now. Otherwise they would be saved later, when the folder no longer exists.
    Preferences::current().save();
    setDataFolder(before_);
    std::error_code error;
    std::filesystem::remove_all(folder, error);
  }

  Text folder;  // the path of the test's own data folder

 private:
  Text before_ = dataFolder();
};
