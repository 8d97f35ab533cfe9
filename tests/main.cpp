#include <gtest/gtest.h>

#include "tests/fresh_data.h"

int main(int count, char** values) {
  FreshData data;              // no test ever writes to the player's own files
  testing::InitGoogleTest(&count, values);
  return RUN_ALL_TESTS();
}
