// An empty data folder for one test; the former one comes back afterwards.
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
    Preferences::current().save();
    setDataFolder(before_);
    std::error_code error;
    std::filesystem::remove_all(folder, error);
  }

  Text folder;

 private:
  Text before_ = dataFolder();
};
