// Tests work that is shared by several cores.
#include "engine/device/processor.h"

#include <gtest/gtest.h>

#include <atomic>
#include <thread>

TEST(WorkTogether, AFailureReachesTheCallerOnceNobodyWorksAnyMore) {
  for (bool isInWork : {false, true}) {
    std::atomic<int> working = 0;
    std::vector<size_t> used;
    auto work = [&](size_t i) {
      if (isInWork && i == 3) throw std::runtime_error("no room");
      ++working;
      std::this_thread::sleep_for(std::chrono::milliseconds(i));
      --working;
    };
    // Gets the results in the order 0, 1, 2, and in the thread that calls workTogether().
    auto useResult = [&](size_t i) {
      if (!isInWork && i == 3) throw std::runtime_error("no room");
      used.push_back(i);
    };
    EXPECT_THROW(workTogether(20, work, useResult), std::runtime_error);
    EXPECT_EQ(working, 0);
    EXPECT_EQ(used, (std::vector<size_t>{0, 1, 2}));
  }
}
