#include <gtest/gtest.h>
#include <unistd.h>

#include "engine/draw/sprite.h"
#include "tests/fresh_data.h"

int main(int count, char** values) {
  FreshData data;              // no test ever writes to the player's own files
  // Sprites are kept by their content, so all tests can share what one has painted.
  setSpriteCache(std::filesystem::temp_directory_path() / ("kestrow-test-sprites-" + std::to_string(getuid())));
  testing::InitGoogleTest(&count, values);
  return RUN_ALL_TESTS();
}
