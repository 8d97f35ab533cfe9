/*
 * Runs tweens and sequences on a clock driven by hand and compares the results with values worked
 * out beforehand. A test builds tweens on `part`, then lets frame() advance the clock and the
 * scene together, often by several seconds at once to skip over many steps. Callbacks made by
 * note() write into `seen`, so its content shows which of them ran and in what order.
 */
#include <gtest/gtest.h>

#include "engine/draw/image.h"
#include "engine/motion/changes.h"
#include "engine/motion/sequence.h"
#include "engine/scene/scene.h"

namespace {
struct Tweens : testing::Test {
  Ref<SceneObject> part = Scene::current().root().addChild("part");
  List<Text> seen;

  Tweens() { gameClock.driveByHand(); }
  // The scene is shared between tests. What is left in it would still be there in the next one.
  ~Tweens() override { Scene::current().clear(); }

  // Runs one frame. Without `seconds`, it is the frame in which tweens are started. They don't move in it yet.
  void frame(double seconds = 0) {
    gameClock.advance(seconds);
    Scene::current().frame();
  }
  // Keeps its own copy of the text, so a temporary such as `name + " hits"` can be passed.
  std::function<void()> note(Text text) {
    return [this, text] { seen.push_back(text); };
  }
};
using Eases = Tweens;
}  // namespace

TEST_F(Eases, followTheStandardCourses) {
  // The values follow from the usual formulas. For example, quad_out at 0.25 is 1 - 0.75² =
  // 0.4375. The "back" and "elastic" courses leave the range from 0 to 1 on their way.
  struct Case {
    Ease ease;
    float share, value;
  } cases[] = {
      {Ease::linear, 0.3f, 0.3f},         {Ease::quad_out, 0.25f, 0.4375f},        {Ease::cubic_out, 0.5f, 0.875f},
      {Ease::quint_out, 0.5f, 0.96875f},  {Ease::expo_out, 0.5f, 0.96875f},        {Ease::circ_out, 0.5f, 0.8660254f},
      {Ease::sine_in, 0.5f, 0.2928932f},  {Ease::sine_in_out, 0.25f, 0.1464466f},  {Ease::back_in, 0.5f, -0.0876975f},
      {Ease::back_out, 0.5f, 1.0876975f}, {Ease::back_in_out, 0.25f, -0.0996818f}, {Ease::bounce_out, 0.5f, 0.765625f},
      {Ease::bounce_out, 0.2f, 0.3025f},  {Ease::elastic_out, 0.1f, 1.84614f},     {Ease::circ_in, 0.6f, 0.2f},
      {Ease::quad_in_out, 0.75f, 0.875f},
  };
  for (auto [ease, share, value] : cases)
    EXPECT_NEAR(eased(ease, share), value, 1e-5) << nameOf(ease) << " at " << share;
  for (Ease ease : valuesOf<Ease>()) {
    // The ends must be exact, or a tween would miss its target by a little. The two checks close
    // to the ends make sure that a course doesn't reach them by a jump.
    EXPECT_EQ(eased(ease, 0), 0) << nameOf(ease);
    EXPECT_EQ(eased(ease, 1), 1) << nameOf(ease);
    EXPECT_NEAR(eased(ease, 0.9999f), 1, 0.02) << nameOf(ease);
    EXPECT_NEAR(eased(ease, 0.0001f), 0, 0.02) << nameOf(ease);
  }
}

TEST_F(Eases, canBeDrawnByHand) {
  Curve curve;
  ASSERT_TRUE(parseValue("0 0, 0.5 1.2, 1 1", curve));
  EXPECT_FLOAT_EQ(curve.at(0.5f), 1.2f);
  EXPECT_FLOAT_EQ(curve.at(1), 1);
  EXPECT_GT(curve.at(0.25f), 0.5f);
  ASSERT_TRUE(parseValue("back_out", curve));
  EXPECT_EQ(curve, Curve(Ease::back_out));
  // Two points at the same time, or a point with a single number, don't make a curve.
  for (auto* broken : {"", "back", "0 0, 0 1", "0 0, 1"}) EXPECT_FALSE(parseValue(broken, curve)) << broken;
}

TEST_F(Tweens, goFromWhereTheElementIsWhenTheyBegin) {
  part->setPosition({10, 5});
  moveXTo(part, 30, 1).ease(Ease::linear).delay(0.5);
  frame();
  // The delay isn't over yet, so the tween hasn't read its start. It goes from 20 to 30 and is at
  // 25 halfway.
  part->setPosition({20, 5});
  frame(0.5);
  EXPECT_EQ(part->position(), Vec2(20, 5));
  frame(0.5);
  EXPECT_EQ(part->position(), Vec2(25, 5));
  frame(0.5);
  EXPECT_EQ(part->position(), Vec2(30, 5));
}

TEST_F(Tweens, fromAGivenValueJumpThereAtOnceAndReturnToTheOldValue) {
  part->setScale(1.2f);
  Tween pop = scaleFrom(part, 0, 1).ease(Ease::linear).delay(1).then(note("done"));
  EXPECT_EQ(part->scale(), Vec2(0, 0));
  frame();
  // 1 s of delay and half of the way: 0.6 is half of the old scale, 1.2.
  frame(1.5);
  EXPECT_FLOAT_EQ(part->scale().x, 0.6f);
  frame(0.5);
  EXPECT_EQ(part->scale(), Vec2(1.2f, 1.2f));
  EXPECT_EQ(seen, List<Text>{"done"});
  pop.restart();
  EXPECT_EQ(part->scale(), Vec2(1.2f, 1.2f)) << "after its end, only a tween with keep() can be restarted";
}

TEST_F(Tweens, turnTheShortWayOrAllTheWay) {
  part->setRotation(170);
  // The short way from 170 to -170 is 20 degrees across 180, not 340 degrees back through 0.
  Tween turn = turnTo(part, -170, 1).ease(Ease::linear);
  frame();
  frame(0.5);
  EXPECT_FLOAT_EQ(part->rotation(), 180);
  turn.kill();

  // spinTo() always turns through all degrees. A part that has made whole turns begins at 0 again.
  part->setRotation(-360);
  spinTo(part, -360, 1).ease(Ease::linear).repeat();
  frame();
  frame(0.25);
  EXPECT_FLOAT_EQ(part->rotation(), -90);
  // Ten more whole turns end at the same angle.
  frame(10);
  EXPECT_FLOAT_EQ(part->rotation(), -90);
}

TEST_F(Tweens, swingBackAndForthRelativeToTheirStart) {
  part->setPosition({0, 100});
  moveYTo(part, -8, 2).relative().ease(Ease::linear).backAndForth();
  frame();
  // The target is 100 - 8 = 92, and each way takes 2 s. The checks fall at 1, 3, 4 and 6 s:
  // halfway there, halfway back, at the start, and at the target again.
  for (auto [seconds, y] : {std::pair(1.0, 96.f), {2.0, 96.f}, {1.0, 100.f}, {2.0, 92.f}}) {
    frame(seconds);
    EXPECT_FLOAT_EQ(part->position().y, y);
  }
  // resetAll() puts back the start value as well as ending the tween. Here it is called at 92,
  // away from the start.
  tween::resetAll(part);
  EXPECT_EQ(part->position().y, 100);
  EXPECT_FALSE(tween::isRunning(part));
}

TEST_F(Tweens, changeColoursAndPlainNumbers) {
  auto box = part->add<ColorBox>();
  box->setColor({1, 0, 0, 1});
  fadeTo(box, 0.5f, 1).ease(Ease::linear);
  float shown = 0;
  animateNumber(part.get(), 100, 200, 1, [&](float value) { shown = value; }).ease(Ease::linear);
  // The function gets the first value at once, before any frame.
  EXPECT_EQ(shown, 100);
  frame();
  frame(0.5);
  EXPECT_EQ(box->color(), Color(1, 0, 0, 0.75f));
  EXPECT_EQ(shown, 150);
  tween::killAll(part);  // ends the fading. The number goes on, because its tween doesn't change `part` itself
  tintTo(box, Color{0, 1, 0, 1}, 1);
  frame();
  frame(1);
  EXPECT_EQ(box->color(), Color(0, 1, 0, 1));
  EXPECT_EQ(shown, 200);
}

TEST_F(Tweens, punchAndShakeComeBackExactly) {
  part->setScale(0.9f);
  part->setPosition({3, 4});
  punchScale(part, {0.06f, 0.06f}, 1.3);
  shake(part, 15, 0.5);
  frame();
  float highest = 0, farthest = 0;
  // 90 frames are 1.5 s, longer than both the punch and the shake.
  for (int i = 0; i < 90; ++i) {
    frame(1 / 60.0);
    highest = std::max(highest, part->scale().x);
    farthest = std::max(farthest, (part->position() - Vec2{3, 4}).length());
  }
  // The punch adds at most about 0.06 to 0.9. The limits leave room because frames may miss the
  // peak.
  EXPECT_GT(highest, 0.93f);
  EXPECT_LT(highest, 0.97f);
  EXPECT_GT(farthest, 5);
  EXPECT_LE(farthest, 15.001f);
  // Compared without tolerance: small errors would add up if punches were repeated.
  EXPECT_EQ(part->scale(), Vec2(0.9f, 0.9f));
  EXPECT_EQ(part->position(), Vec2(3, 4));
}

// This sequence moves the numbers that show damage. Some of its steps run at the same time, because of join() or
// a negative delay. Sequence(nullptr) has no owner with which it would end.
TEST_F(Tweens, sequencePlacesStepsByDelayJoinAndAppend) {
  // join() starts a step together with the last appended one. The longest step of the first group
  // ends at 1.5, so the turn with its delay of -1 runs from 0.5 to 0.85, and the joined scaling
  // from 0.5 to 0.9. The spin runs from 0.1 to 1.1.
  Tween numbers = Sequence(nullptr)
                      .append(moveXTo(part, 300, 0.45))
                      .join(scaleTo(part, 1.5f, 0.3).from(0.4f).then(note("grown")))
                      .join(moveYTo(part, 200, 1.5))
                      .join(spinTo(part, 0, 1).from(14).delay(0.1).then(note("upright")))
                      .append(turnTo(part, 18, 0.35).delay(-1).then(note("tilted")))
                      .join(scaleTo(part, 0, 0.4).then(note("gone")))
                      .call(note("end"))
                      .then(note("done"));
  EXPECT_DOUBLE_EQ(numbers.length(), 1.5);
  // Values given by from() apply as soon as the sequence is built, even for the spin, whose delay
  // is 0.1.
  EXPECT_EQ(part->scale(), Vec2(0.4f, 0.4f));
  EXPECT_EQ(part->rotation(), 14);
  frame();
  frame(0.45);
  EXPECT_EQ(part->position().x, 300);
  // At 0.45 the first scaling has ended, and the second doesn't start until 0.5.
  EXPECT_EQ(part->scale(), Vec2(1.5f, 1.5f));
  frame(5);
  EXPECT_EQ(seen, (List<Text>{"grown", "tilted", "gone", "upright", "end", "done"}));
  EXPECT_EQ(part->position(), Vec2(300, 200));
}

TEST_F(Tweens, nestedSequencesCallInTheOrderOfTimeOverSkippedFrames) {
  auto flight = [&](Text name) {
    return Sequence(nullptr)
        .interval(0.2)
        .call(note(name + " hits"))
        .append(moveXTo(part, 1, 0.4))
        .call(note(name + " lands"));
  };
  // "a" hits at 0.3 and lands at 0.7, "b" hits at 0.5 and lands at 0.9. One frame skips all of it,
  // so the calls of both must be merged by time instead of running "a" to its end first.
  Sequence(nullptr).insert(0.1, flight("a")).insert(0.3, flight("b")).then(note("over"));
  frame();
  frame(3);
  EXPECT_EQ(seen, (List<Text>{"a hits", "b hits", "a lands", "b lands", "over"}));
}

TEST_F(Tweens, delayedSequenceCallsInTheOrderOfTime) {
  // The delay moves both calls, to 0.15 and 0.35. The one that was added last still comes first.
  Sequence(nullptr).append(moveXTo(part, 1, 0.3).then(note("moved"))).callAt(0.1, note("called")).delay(0.05);
  frame();
  frame(1);
  EXPECT_EQ(seen, (List<Text>{"called", "moved"}));
}

TEST_F(Tweens, sequenceKilledOnTheWayBackStopsWhereItIs) {
  // Declared before it is built, because the callback refers to it.
  Tween whole;
  bool isOnTheWayBack = false;
  auto killOnTheWayBack = [&] {
    if (isOnTheWayBack) whole.kill();
  };
  whole = Sequence(nullptr)
              .append(moveXTo(part, 10, 2).ease(Ease::linear))
              .join(Sequence(nullptr).interval(1).call(killOnTheWayBack).repeat(2))
              .backAndForth(2);
  frame();
  frame(2);
  isOnTheWayBack = true;
  // Now the sequence is at 1.5 s of its 2, where x is 7.5. The callback lies at 1 s, so it hasn't
  // been passed yet. The next frame would go on to 0.5 s and x = 2.5.
  frame(0.5);
  EXPECT_TRUE(whole.isPlaying());

  // On the way back, the joined sequence runs first. It kills the whole one before the part moves in this frame.
  frame(1);
  EXPECT_FALSE(whole.isPlaying());
  EXPECT_EQ(part->position().x, 7.5f);
}

TEST_F(Tweens, keptSequenceRestartsFromItsStartValues) {
  part->setPosition({0, 50});
  Tween intro = Sequence(nullptr)
                    .append(moveYFrom(part, -100, 1).ease(Ease::linear))
                    .append(scaleTo(part, 2, 1))
                    .keep()
                    .then(note("shown"));
  frame();
  frame(2);
  EXPECT_EQ(part->position().y, 50);
  // Restarting sets the start values of all steps at once, also the scale of the second step,
  // which is 1.
  intro.restart();
  EXPECT_EQ(part->position().y, -100);
  EXPECT_EQ(part->scale().x, 1);
  frame();
  frame(0.5);
  // Halfway from -100 to 50.
  EXPECT_EQ(part->position().y, -25);
  // complete() jumps to the end and calls the callback, which makes the second "shown".
  intro.complete();
  EXPECT_EQ(part->scale().x, 2);
  EXPECT_EQ(seen, (List<Text>{"shown", "shown"}));
  // Killing ends what keep() allows, so the restart after it changes nothing.
  intro.kill();
  intro.restart();
  EXPECT_EQ(part->position().y, 50);
}

TEST_F(Tweens, sequenceRepeatsWithItsCallbacks) {
  Tween blink = Sequence(nullptr)
                    .append(moveXTo(part, 10, 1).ease(Ease::linear))
                    .call(note("top"))
                    .append(moveXTo(part, 4, 1).ease(Ease::linear))
                    .repeat(2);
  frame();
  // repeat(2) means two rounds in all, 2 s each. At 3.5 s the second round is halfway from 10 to
  // 4, and "top" was passed at 1 s and 3 s.
  frame(3.5);
  EXPECT_EQ(part->position().x, 7);
  EXPECT_EQ(seen, (List<Text>{"top", "top"}));
  frame(1);
  EXPECT_FALSE(blink.isPlaying());
}

TEST_F(Tweens, wholeSequenceCanHaveACourse) {
  Sequence(nullptr)
      .append(moveXTo(part, 10, 1).ease(Ease::linear))
      .append(moveXTo(part, 20, 1).ease(Ease::linear))
      .ease(Ease::sine_out);
  frame();
  // At half of the time, sine_out gives about 0.707. This share counts for the 2 s of the whole
  // sequence, so x is about 14.1, inside the second step.
  frame(1);
  EXPECT_NEAR(part->position().x, 20 * std::sin(M_PI / 4), 1e-4);
}

TEST_F(Tweens, pausedOneWaitsUntilItIsPlayed) {
  Tween slide = moveXTo(part, 10, 1).ease(Ease::linear).pause();
  // Time that passes during a pause is lost to the tween: it isn't caught up after play().
  frame(3);
  EXPECT_EQ(part->position().x, 0);
  slide.play();
  frame();
  frame(0.5);
  slide.pause();
  frame(5);
  EXPECT_EQ(part->position().x, 5);
}

TEST_F(Tweens, killedFromTheirOwnCallbackDoNothingMore) {
  Tween all;
  all = Sequence(nullptr)
            .interval(1)
            .call([&] { all.kill(); })
            .call(note("never"))
            .append(moveXTo(part, 5, 1))
            .then(note("never"));
  frame();
  // This frame reaches past the end. The kill must therefore stop the remaining steps within the
  // same frame.
  frame(5);
  EXPECT_EQ(seen, List<Text>{});
  EXPECT_EQ(part->position().x, 0);
}

TEST_F(Tweens, oneThatFailsEndsAlone) {
  int calls = 0;
  auto broken = animateNumber(part.get(), 0, 1, 1, [&](float share) {
    ++calls;
    if (share > 0) throw std::runtime_error("broken");
  });
  float shown = 0;
  animateNumber(part.get(), 0, 1, 1, [&](float share) { shown = share; }).ease(Ease::linear);
  // The broken one is called with 0 at its start and throws at its next call. The exception must
  // not leave frame(), and the other tween still gets all three steps.
  for (int i = 0; i < 3; ++i) frame(0.25);
  EXPECT_FALSE(broken.isPlaying());
  EXPECT_EQ(calls, 2);
  EXPECT_FLOAT_EQ(shown, 0.75f);
}

// A tween doesn't call its callback if its element has been destroyed. A sequence doesn't call its callback if
// its owner or all of its elements have been destroyed.
TEST_F(Tweens, endSilentlyWithTheirElementOrOwner) {
  auto other = Scene::current().root().addChild("other");
  auto owner = makeObject<SceneObject>("owner");
  moveXTo(part, 5, 1).then(note("element"));
  Sequence(nullptr).append(moveXTo(part, 5, 1)).call(note("all its elements")).then(note("all its elements"));
  Sequence(nullptr).append(moveXTo(part, 5, 1)).append(moveXTo(other, 5, 1)).then(note("one of its elements"));
  // The inner sequences count as elements here: the outer one goes on while one of them still has
  // a living element.
  Sequence(nullptr)
      .append(Sequence(nullptr).append(moveXTo(part, 5, 1)))
      .append(Sequence(nullptr).append(moveXTo(other, 5, 1)))
      .then(note("one of its sequences"));
  Sequence(owner.get()).interval(1).then(note("owner"));

  part->destroy();
  // The owner isn't in the scene, so giving up this reference destroys it.
  owner = nullptr;
  frame();
  frame(3);
  EXPECT_EQ(seen, (List<Text>{"one of its elements", "one of its sequences"}));
}

TEST_F(Tweens, canBeAwaited) {
  auto follow = [](this auto, Tween tween, List<Text>* seen) -> Task<> {
    // The result is true if the tween came to its end, and false if it was killed.
    bool done = co_await tween;
    seen->push_back(done ? "done" : "killed");
  };
  Tween first = moveXTo(part, 5, 1), second = moveYTo(part, 5, 1);
  run(follow(first, &seen));
  run(follow(second, &seen));
  second.kill();
  frame();
  frame(1);
  // This one has already ended, so waiting for it returns at once, without another frame.
  run(follow(first, &seen));
  run(follow(Sequence(nullptr), &seen));
  EXPECT_EQ(seen, (List<Text>{"killed", "done", "done"})) << "an empty sequence ends with the next tweens";
  frame();
  EXPECT_EQ(seen.size(), 4u);
}

TEST_F(Tweens, standStillWithTheGame) {
  moveXTo(part, 10, 1);
  frame();
  gameClock.scale = 0;
  frame(5);
  // The clock outlives this test, so its scale has to be put back.
  gameClock.scale = 1;
  EXPECT_EQ(part->position().x, 0);
}
