/*
 * Runs small coroutines and checks how tasks follow frames and clocks, end with the component that
 * started them, and are combined, shared and cancelled. The Worker component supplies the
 * coroutines, which leave their traces in `steps` and `log`. Each test starts some of them, lets
 * frames pass or executes a Command, and then reads the traces. What worker->start() begins ends
 * with the routines of the worker, while what run() begins goes on without them, so the choice
 * between the two decides what a test proves.
 */
#include <gtest/gtest.h>

#include "engine/scene/scene.h"
#include "tests/frames.h"

namespace {
// A coroutine that has a Note adds `text` to the log when it is destroyed.
struct Note {
  // Points into the component, so the component's memory must outlive the coroutine that holds the
  // Note.
  List<Text>* log;
  Text text;
  ~Note() { log->push_back(text); }
};

class Worker : public Component {
 public:
  COMPONENT(Worker, Component);
  List<Text> log;
  int steps = 0;

  Task<> count() {
    // The loop below has no exit, so this entry shows that the suspended coroutine was destroyed.
    Note note{&log, "count ended"};
    for (;;) {
      co_await nextFrame();
      ++steps;
    }
  }
  Task<> outer() {
    Note note{&log, "outer ended"};
    co_await count();
  }
  Task<> stopsItself() {
    co_await nextFrame();
    // Doesn't cut off the step that is running. The routine ends at its next co_await, so `steps`
    // grows by 1 and not by 101.
    stopRoutines();
    ++steps;  // still in the same frame
    co_await nextFrame();
    steps += 100;
  }
  Task<> stoppedByChild() {
    co_await stopsItself();
    steps += 100;
  }
  Task<> finishes(Command go) {
    co_await go;
    ++steps;
  }
  Task<> looksAround(Command go) {
    co_await go;
    // Looks up the object only after the wait, when the component may already be destroyed.
    log.push_back(object().name + (get<Worker>() ? " with worker" : " empty"));
  }
  Task<> fails() {
    co_await nextFrame();
    throw std::runtime_error("broken");
  }
};
DESCRIBE_COMPONENT(Worker);

class Tasks : public testing::Test {
 protected:
  Frames frames;
  Ref<Worker> worker = Scene::current().root().addChild("worker")->add<Worker>();
};

TEST_F(Tasks, RoutinesEndWithTheirComponentWhateverTheCause) {
  // The lambdas read the fixture's `worker` when they are called, so they act on the one that the
  // loop has just assigned.
  List<std::pair<Text, std::function<void()>>> causes{
      {"stopped", [&] { worker->stopRoutines(); }},
      {"hidden", [&] { worker->object().setActive(false); }},
      {"switched off", [&] { worker->setEnabled(false); }},
      {"parent hidden", [&] { worker->object().parent()->setActive(false); }},
      {"destroyed", [&] { worker->object().destroy(); }},
  };
  for (auto& [name, cause] : causes) {
    SCOPED_TRACE(name);
    auto parent = Scene::current().root().addChild();
    worker = parent->addChild()->add<Worker>();
    worker->start(worker->outer());
    frames.run(2);
    EXPECT_EQ(worker->steps, 2);
    cause();
    // No frame has run since the cause, so the routines must have ended at once, the inner one
    // before the one that waits for it.
    EXPECT_EQ(worker->log, (List<Text>{"count ended", "outer ended"}));
    Keep<Worker> memory(worker.getUntilFrameEnd());
    frames.run(2);
    EXPECT_EQ(memory->steps, 2);
  }
}

TEST_F(Tasks, ARoutineMayStopItselfOrItsWaiter) {
  worker->start(worker->stopsItself());
  frames.run(3);
  EXPECT_EQ(worker->steps, 1);
  auto routine = worker->start(worker->stoppedByChild());
  bool ended = false;
  // Started with run(), so stopRoutines() doesn't end it too. `this auto` copies the lambda into
  // the coroutine, which outlives the temporary lambda.
  run([](this auto, Routine routine, bool* ended) -> Task<> {
    co_await routine.ended();
    *ended = true;
  }(routine, &ended));
  frames.run(3);
  EXPECT_EQ(worker->steps, 2);
  EXPECT_TRUE(ended);
}

TEST_F(Tasks, ATaskGoesOnAfterItsObjectIsGoneAndReferencesToTheObjectThrow) {
  Command go;
  run([](this auto, Ref<Worker> worker, Command go) -> Task<> { co_await worker->finishes(go); }(worker, go));
  Keep<Worker> memory(worker.get());
  worker->object().destroy();
  frames.run(1);
  go.execute();
  EXPECT_EQ(memory->steps, 1);
  EXPECT_THROW(worker->steps++, MissingReference);
}

TEST_F(Tasks, ErrorsEndOneTaskAndAreLogged) {
  List<Text> lines;
  auto listener = listenToLog([&](LogLevel, const Text& line) { lines.push_back(line); });
  run(worker->fails());
  // A second task runs beside the failing one. Its two steps in two frames show that the error
  // ended only one task.
  worker->start(worker->count());
  frames.run(2);
  EXPECT_EQ(worker->steps, 2);
  EXPECT_EQ(lines, (List<Text>{"task: broken"}));
}

TEST_F(Tasks, AllRaisesTheFirstErrorWhenEverybodyHasEnded) {
  bool caught = false;
  Command go;
  run([](this auto, Ref<Worker> worker, Command go, bool* caught) -> Task<> {
    try {
      // fails() throws in the first frame, but all() holds the error back until finishes() has
      // ended too, which needs `go`.
      co_await all(worker->fails(), worker->finishes(go));
    } catch (const std::runtime_error&) {
      *caught = true;
    }
  }(worker, go, &caught));
  frames.run(2);
  EXPECT_FALSE(caught);
  go.execute();
  EXPECT_TRUE(caught);
  EXPECT_EQ(worker->steps, 1);
}

TEST_F(Tasks, CommandsLatchAndDoneThingsDontWait) {
  Command command;
  command.execute();
  int value = 0;
  run([](this auto, Command command, int* value) -> Task<> {
    co_await command;
    co_await all(List<Task<>>{});
    *value = 1;
  }(command, &value));
  EXPECT_EQ(value, 1);
}

TEST_F(Tasks, CancellingEndsOneWaiterOfASharedOperation) {
  Later<int> answer;
  auto operation = share([](this auto, Later<int> answer) -> Task<int> { co_return co_await answer; }(answer));
  Cancellation cancellation;
  List<Text> log;
  auto wait = [](this auto, Later<int> operation, Cancellation cancellation, List<Text>* log) -> Task<> {
    try {
      log->push_back(std::to_string(co_await orCancelled(operation, cancellation)));
    } catch (const Cancelled&) {
      log->push_back("cancelled");
    }
  };
  run(wait(operation, cancellation, &log));
  // Nobody cancels this empty Cancellation, so the second waiter still gets the 7 from the
  // operation that the first one has left.
  run(wait(operation, {}, &log));
  cancellation.cancel();
  answer.set(7);
  EXPECT_EQ(log, (List<Text>{"cancelled", "7"}));
}

TEST_F(Tasks, WaitsFollowTheirClocks) {
  List<Text> log;
  auto wait = [](this auto, Text name, task::Wait time, List<Text>* log) -> Task<> {
    co_await std::move(time);
    log->push_back(name);
  };
  // At scale 0, neither game seconds nor fixed steps go by, so only the real wait can end.
  gameClock.scale = 0;
  run(wait("game", seconds(0.05), &log));
  run(wait("real", realSeconds(0.05), &log));
  run(wait("step", nextFixedStep(), &log));
  frames.run(10);
  EXPECT_EQ(log, (List<Text>{"real"}));
  gameClock.scale = 1;
  frames.run(10);
  EXPECT_EQ(log, (List<Text>{"real", "step", "game"}));
}

TEST_F(Tasks, ATaskKeepsItsComponentsObject) {
  Command go;
  Keep<Worker> memory(worker.get());
  run(worker->looksAround(go));
  worker->object().destroy();
  frames.run(2);
  for (int i = 0; i < 20; ++i) Scene::current().root().addChild("usurper");  // could reuse the memory of the object
  go.execute();
  EXPECT_EQ(memory->log, List<Text>{"worker empty"});
}

TEST_F(Tasks, StoppingEndsAllThatIsWaitedFor) {
  auto every = worker->start(all(worker->count(), worker->count(), worker->count()));
  auto either = worker->start(asTask(whenAny(worker->count(), worker->count())));
  frames.run(1);
  every.stop();
  either.stop();
  frames.run(3);
  // Three and two counters made one step each in the single frame before the stop: 3 + 2 = 5. Each
  // one also left a Note.
  EXPECT_EQ(worker->steps, 5);
  EXPECT_EQ(worker->log.size(), 5u);

  // In the next frame, stopsItself() comes before count(). So count() is stopped before it makes a step.
  worker->steps = 0;
  worker->start(all(worker->finishes({}), worker->stopsItself(), worker->count()));
  frames.run(3);
  EXPECT_EQ(worker->steps, 1);
}

TEST_F(Tasks, TheFirstEndsTheWaitAndTheOthersGoOn) {
  Command go;
  // The result is the index of the first to end. `go` isn't executed yet, and 1 s ends before 2 s,
  // so it is 1.
  EXPECT_EQ(frames.result(whenAny(worker->finishes(go), seconds(1), realSeconds(2))), 1u);
  go.execute();
  EXPECT_EQ(worker->steps, 1);
  // `go` has been executed and stays so, which makes this wait done without a frame.
  EXPECT_TRUE(whenAny(seconds(1), go).isDone());
  EXPECT_THROW(frames.result(whenAny(seconds(1), worker->fails())), std::runtime_error);
}

TEST_F(Tasks, ACancellationCanComeAfterSomeRealTime) {
  Cancellation patience;
  patience.cancelAfter(2);
  gameClock.scale = 0;  // game time stands still
  frames.pass(1.9);
  EXPECT_FALSE(patience.isCancelled());
  frames.pass(0.2);
  EXPECT_TRUE(patience.isCancelled());
}
}  // namespace
