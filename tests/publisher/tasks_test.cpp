// Tests waits, timers and the identity of the device.
#include <gtest/gtest.h>

#include <thread>

#include "engine/device/device.h"
#include "game/core/const.h"
#include "game/core/singleton.h"
#include "game/publisher/disposable.h"
#include "game/publisher/identity/application_identity.h"
#include "game/publisher/identity/identity.h"
#include "game/publisher/tasks/awaiters.h"
#include "game/publisher/tasks/link_to.h"
#include "game/publisher/tasks/resource_request.h"
#include "game/publisher/tasks/timer.h"
#include "tests/frames.h"
#include "tests/fresh_data.h"

using namespace Pellion;

namespace {
struct Library : testing::Test, FreshData, Frames {
  ~Library() override { ResetSingletons(); }

  Text log;
  // Lines are collected as long as this handle lives. It is declared after `log` and so destroyed
  // before it, which keeps the listener from writing into a dead text.
  std::shared_ptr<void> listening = listenToLog([this](LogLevel, const Text& line) { log += line + "\n"; });
};

// Returns `result` after this time.
Task<int> After(double seconds, int result) {
  co_await realSeconds(seconds);
  co_return result;
}
Task<int> Fail() {
  // The wait comes first, so the exception arises in a task that was resumed, not during the call.
  co_await realSeconds(0);
  throw std::runtime_error("torn");
}

struct Rope {
  RECORD(Rope);
  FIELD(length, int) = 0;
};
DESCRIBE(Rope);

bool Always() { return true; }
}  // namespace

TEST_F(Library, AWaitEndsByItsConditionItsTimeOrItsToken) {
  // The condition is checked before the time. Since it already holds, even a timeout of 0 is no
  // failure, and no frame is needed.
  EXPECT_TRUE(Tasks::WaitUntil(Always, {.timeout = 0}).isDone());

  // A wait ends after its timeout.
  try {
    result(Tasks::WaitWhile(Always, {.timeout = 2}));
    FAIL();
  } catch (const TimedOut& error) {
    EXPECT_STREQ(error.what(), "[WaitWhile]: Timeout threshold [00:00:02] reached");
  }

  // A wait also ends if one of two linked tokens is cancelled. The first wait here reaches its timeout of 0.5 s.
  // The second could take 5 s, but `caller` is cancelled 1 s after the start.
  Cancellation caller, other;
  auto linked = LinkTo(other, caller);
  caller.cancelAfter(1);
  // Unlike WaitWhile, this wait reports its timeout or cancellation in the result instead of
  // throwing.
  EXPECT_EQ(result(Tasks::WaitWhileOrTimeout(Always, {0.5, linked})), Tasks::WaitOutcome{.IsTimeout = true});
  EXPECT_EQ(result(Tasks::WaitWhileOrTimeout(Always, {5, linked})), Tasks::WaitOutcome{.IsCancelled = true});
  // Cancellation goes from a source to the linked token, but not on to the other source.
  EXPECT_FALSE(other.isCancelled());
}

TEST_F(Library, ACancelledTaskThrowsUnlessItHasEnded) {
  Cancellation cancelled;
  cancelled.cancel();
  // The task has already ended, so its value counts although the token was cancelled before. The
  // next task still has 9 s to go and is given up.
  EXPECT_EQ(result(Tasks::WithCancellation(ready(3), cancelled)), 3);
  EXPECT_THROW(result(Tasks::WithCancellation(After(9, 3), cancelled)), Cancelled);
}

TEST_F(Library, TheSecondTaskCountsOnlyIfTheFirstIsLateOrCancelled) {
  constexpr int first = 1, second = 2;
  constexpr double timeout = 2;
  // The second task is ready at once, but the first ends after 1 s, within its 2 s, and so wins.
  EXPECT_EQ(result(Tasks::PrimaryOrSecondary(After(1, first), After(0, second), timeout)), first);
  // The first task misses its 2 s. From then on only the second counts, even though the first ends
  // at 3 s and the second at 4 s.
  EXPECT_EQ(result(Tasks::PrimaryOrSecondary(After(3, first), After(4, second), timeout)), second);

  Cancellation cancelled;
  cancelled.cancel();
  // The first task would be in time, but the cancelled token rules it out. The second one is still
  // awaited.
  EXPECT_EQ(result(Tasks::PrimaryOrSecondary(After(1, first), After(0, second), timeout, cancelled)), second);
}

TEST_F(Library, CatchLogsExceptionsButNoCancellations) {
  Cancellation cancelled;
  cancelled.cancel();
  // A task that gives no value yields the default of its type, here 0.
  EXPECT_EQ(result(Tasks::Catch(Tasks::WithCancellation(After(9, 3), cancelled))), 0);
  EXPECT_EQ(log, "");
  EXPECT_EQ(result(Tasks::Catch(Fail())), 0);
  EXPECT_EQ(log, "task: torn\n");
}

TEST_F(Library, BarriersAndLoadsCanBeAwaited) {
  AsyncBarrier barrier;
  EXPECT_TRUE(barrier.GetAwaiter().IsCompleted());
  barrier.Lock();
  auto waiting = asTask(barrier);
  pass(1);
  EXPECT_FALSE(waiting.isDone());
  // The barrier may be opened on any thread. The waiting task goes on in one of the next frames.
  std::thread([&] { barrier.Unlock(); }).join();
  run(2);
  EXPECT_TRUE(waiting.isDone());

  // A missing file gives an empty result and no message, so the caller has to check for it.
  EXPECT_FALSE(ToTask<Rope>(make<ResourceRequest>("Settings/Nothing")).GetAwaiter().await_resume());
  EXPECT_EQ(log, "");

  // This file exists, but its fields are unknown to a Rope.
  EXPECT_FALSE(ToTask<Rope>(make<ResourceRequest>("Settings/GameSetting")).GetAwaiter().await_resume());
  EXPECT_TRUE(log.contains("is unknown"));
}

TEST_F(Library, WhatIsTemporaryBecomesUndefined) {
  Timer timer(1);
  Lifetime lifetime(1);
  Temporary temporary(1);
  EXPECT_TRUE(Timer(0).IsElapsed());
  EXPECT_TRUE(temporary.IsAvailable() && !temporary.IsUndefined() && !lifetime.IsExpired());
  // The time is now exactly at the limit, which already counts as expired.
  gameClock.advance(1);
  EXPECT_TRUE(!temporary.IsAvailable() && temporary.IsUndefined() && lifetime.IsExpired());
  timer.Reset();
  EXPECT_TRUE(timer.IsWorking());
}

TEST_F(Library, AFailedReleaseIsNotRepeated) {
  struct Knot : Disposable {
    void OnDispose() override { throw std::runtime_error("stuck"); }
  } knot;
  EXPECT_THROW(knot.Dispose(), std::runtime_error);
  // The first call counts as the release even though it threw. If OnDispose were called again, it
  // would throw again.
  EXPECT_NO_THROW(knot.Dispose());
}

TEST_F(Library, NamesAndResultsReadAsText) {
  // The parts are trimmed, and the blank one is left out. Spaces, dots and hyphens become
  // underscores, and the first argument goes to the end.
  EXPECT_EQ(Identity::GetUniqueId("Game.Core-Save", " x 2 ", "  "), "x_2_Tarvel_Kestrow_Game_Core_Save");
  EXPECT_EQ(OperationResult<>::Failure("abc").ToString(), "IsSuccess: False, Message: abc");
  EXPECT_EQ(OperationResult<int>{4}.ToString(), "OperationResult { IsSuccess = True, Message = , Result = 4 }");
}

// The phone's plugin gives the player an identity by calling `yes`, or reports a failure by calling `no`. After
// three failures, the id of the phone is used instead.
TEST_F(Library, EverybodyEndsWithAnIdentity) {
  using Answer = Device::Answer;
  struct Case {
    std::function<void(Answer yes, Answer no)> plugin;
    const char* identity;
    const char* logged;
    double seconds;  // how long the request takes
  };
  // Only the first answer counts, so "late" must not spoil the identity. The answers come from
  // another thread, which is joined to keep their order fixed.
  auto answerTwice = [](Answer yes, Answer no) {
    std::thread otherThread([=] {
      yes("app-set-7");
      no("late");
    });
    otherThread.join();
  };
  // Three timeouts of 0.5 s make 1.5 s. The other 0.2 s of that case are the pauses between the
  // attempts, which are all that the cases with an immediate failure need.
  const Case cases[] = {{answerTwice, "app-set-7", "Time to retrieve", 0},
                        {[](Answer yes, Answer) { yes("0000-00\u201100"); }, "this-phone",
                         "(3) Invalid identity [0000-00\u201100] received", 0.2},
                        {[](Answer, Answer no) { no(" "); }, "this-phone", "(1) Unknown error", 0.2},
                        {[](Answer, Answer) {}, "this-phone", "(3) Timeout (00:00:00.5000000)", 1.7},
                        {nullptr, "this-phone", "after 3 attempts. [RegularIdentity] was requested as fallback", 0.2}};
  // This sets the id that serves as the fallback. It isn't part of a singleton that the fixture
  // resets, hence the Reset at the end.
  Const::UniqueIdentifier("this-phone");
  for (const auto& [plugin, identity, logged, seconds] : cases) {
    Device::current().appIdProviders["com.pellion.application.identity.provider.AppIdProvider"] = plugin;
    log.clear();
    double start = gameClock.real;
    EXPECT_EQ(result(ApplicationIdentity::RequestAsync()), IdentityResult{identity});
    EXPECT_NEAR(gameClock.real - start, seconds, 0.1);
    EXPECT_TRUE(log.contains(logged)) << log;
    // The identity belongs to the player, so it must not appear in the log.
    EXPECT_FALSE(log.contains(identity));
  }
  Const::Reset();
}
