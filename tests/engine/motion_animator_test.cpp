/*
 * Plays clips and controllers on a small figure and checks how they move parts, call components
 * and change states. The fixture writes JSON files into a content folder of its own, play() hands
 * one to the animator, and the frames that are run by hand move time on. Calls from clips arrive
 * in the ClipListener on the same object. The last two tests write nothing and so use the shipped
 * clips and templates.
 */
#include <gtest/gtest.h>

#include "engine/files/files.h"
#include "engine/motion/animator.h"
#include "engine/motion/check.h"
#include "engine/motion/operation.h"
#include "engine/template/template.h"
#include "tests/frames.h"

ENUM(AnimatorMood, calm, angry);

// Records the calls that clips make.
class ClipListener : public Component {
 public:
  COMPONENT(ClipListener, Component);
  void BattleEvent(const ClipEvent& event) { hear(event.text); }
  void AnimationFinish() { hear("finish"); }
  void BattleWalkBack(float distance) { hear(fmt::format("back {}", distance)); }
  void CameraShake(const Text& strength) { hear(strength); }
  // A clip passes a number, and the enum value with that number arrives: 1 is angry.
  void SetMood(AnimatorMood mood) { hear(nameOf(mood)); }

  List<Text> heard;
  // Called after a call was recorded. A test can use it to change or destroy the animator in the
  // middle of an event.
  std::function<void(const Text&)> react;

 private:
  // Takes its own copy of the text, so `what` stays valid whatever react() does to the clip or the
  // animator.
  void hear(Text what) {
    heard.push_back(what);
    if (react) react(what);
  }
};
DESCRIBE_COMPONENT(ClipListener);
OPERATION(ClipListener, BattleEvent);
OPERATION(ClipListener, AnimationFinish);
OPERATION(ClipListener, BattleWalkBack);
OPERATION(ClipListener, CameraShake);
OPERATION(ClipListener, SetMood);

namespace {
// The order of the members matters. `frames` comes first and is destroyed last, `before` is saved
// before write() can change the content folder, and the animator is added to an object that
// already has its listener.
struct Animators : testing::Test {
  Frames frames;
  Text before = contentFolder(), folder = dataFolder() + "/clips";
  Ref<SceneObject> object = Scene::current().root().addChild("figure"), arm = object->addChild("arm");
  Ref<ClipListener> listener = object->add<ClipListener>();
  Ref<Animator> animator = object->add<Animator>();

  // The content folder is shared by the whole program. Without this, later tests would look for
  // shipped files in the folder of this test.
  ~Animators() override { setContentFolder(before); }

  // Each test needs files with names of their own, because the engine caches what it has read.
  void write(const Text& path, const Text& content) {
    // From the first write on, the engine finds only content of this test. A test that needs
    // shipped files must not call write().
    setContentFolder(folder);
    writeFile(folder + "/builtin/" + path + ".json", content);
  }
  void play(const Text& path) {
    // A path in "Clips" gets a controller made for this single clip. Other paths name a controller
    // file with states of its own.
    animator->setController(path.starts_with("Clips") ? Controller::of(path) : Controller::find(path));
  }
};
}  // namespace

TEST_F(Animators, moveTheirPartsFromWhereTheyLie) {
  write(
      "Clips/swing",
      R"({"parts": [{"part": "arm", "turn": "0: 0, 1: 90 linear, 2: 90", "move": "0: 0 0, 2: 10 20 linear", "active": "0: on, 1.5: off"}]})");
  // The arm doesn't start at zero, because the values of a clip are added to the place where a
  // part lies.
  arm->setPosition({100, 0});
  arm->setRotation(10);
  play("Clips/swing");
  // After 1 s the turn is 10 + 90 = 100. The move is half done, so (5, 10) is added to (100, 0).
  frames.run(2, 0.5);
  EXPECT_FLOAT_EQ(arm->rotation(), 100);
  EXPECT_EQ(arm->position(), Vec2(105, 10));
  // Another 1.5 s lead past the end at 2 s. The part keeps its last values: the full move, and
  // switched off since 1.5 s.
  frames.run(3, 0.5);
  EXPECT_EQ(arm->position(), Vec2(110, 20));
  EXPECT_FALSE(arm->isActiveSelf());
  EXPECT_TRUE(animator->isOver());
}

TEST_F(Animators, callEachEventOnceInOrderOverSkippedFrames) {
  // The events aren't sorted by time here, but they must be called by time. Those at 0.5 s keep
  // the order of the file. A call that no component knows is passed over.
  write("Clips/talk", R"({"length": 1, "loop": true, "events": [
    {"at": 1, "call": "AnimationFinish"}, {"at": 0, "call": "BattleEvent", "text": "a"}, {"at": 0.5, "call": "BattleWalkBack", "value": 1.5},
    {"at": 0.5, "call": "SetMood", "number": 1}, {"at": 0.5, "call": "NobodyHasThis"}]})");
  play("Clips/talk");
  EXPECT_EQ(animator->clip()->countEvents("a"), 1);

  // A single frame plays the clip two and a half times.
  frames.run(1, 2.5);
  // The frame covers 0 to 2.5 s: two full rounds of four calls, then the three calls up to the
  // middle of the third. The end of a round comes before the start of the next.
  const List<Text> expected{"a",     "back 1.5", "angry", "finish",   "a",    "back 1.5",
                            "angry", "finish",   "a",     "back 1.5", "angry"};
  EXPECT_EQ(listener->heard, expected);

  // Many short frames play the clip once more.
  listener->heard.clear();
  for (int i = 0; i < 100; ++i) frames.run(1, 0.01);
  // From 2.5 s to 3.5 s. The events at 2.5 s were called already and must not come again, so the
  // end of the third round is first.
  EXPECT_EQ(listener->heard, (List<Text>{"finish", "a", "back 1.5", "angry"}));
}

TEST_F(Animators, clipsCanBeReadFromATemplate) {
  write("Clips/throw", R"({"length": 2, "events": [{"at": 0.5, "call": "BattleEvent", "text": "projectile"}]})");
  addTemplate("gadget", "<Object><Animator clip='Clips/throw'/></Object>");
  // Looks at the model of the template, without making an object from it. The clips must be known
  // before anything plays.
  auto clips = Template("gadget").model()->first<Animator>(true)->clips();
  ASSERT_EQ(clips.size(), 1u);
  EXPECT_EQ(clips[0]->length, 2);
  EXPECT_EQ(clips[0]->countEvents("projectile"), 1);
}

TEST_F(Animators, eventMayEndWhatPlays) {
  write(
      "Clips/long",
      R"({"length": 2, "events": [{"at": 0.5, "call": "BattleEvent", "text": "stop"}, {"at": 0.6, "call": "BattleEvent", "text": "never"}]})");
  // Each round stops the clip in another way from within its own event: no controller, hidden
  // object, disabled animator, destroyed object. Destruction comes last, because nothing can be
  // played afterwards.
  for (int way = 0; way < 4; ++way) {
    play("Clips/long");
    List<Text> heard;
    listener->react = [&](const Text& what) {
      heard.push_back(what);
      if (what != "stop") return;
      if (way == 0) animator->setController(nullptr);
      if (way == 1) object->setActive(false);
      if (way == 2) animator->setEnabled(false);
      if (way == 3) object->destroy();
    };
    // A single frame of 5 s reaches both events. "never" would be heard if the animator went on
    // with the rest of the frame after "stop".
    frames.run(1, 5);
    EXPECT_EQ(heard, List<Text>{"stop"}) << way;
    if (way == 3) break;
    object->setActive(true);
    animator->setEnabled(true);
  }
}

TEST_F(Animators, followTheirControllerAndSpendTriggers) {
  write("Clips/short", R"({"length": 1})");
  write("Clips/other", R"({"length": 4})");
  // A comma in "when" means that both conditions must hold, and "!" that a flag is off. "enter"
  // names the trigger that leads here from any state, "next" the state that follows when the clip
  // ends.
  write("Animators/plan", R"({
    "parameters": [{"name": "walk", "kind": "whole"}, {"name": "hit", "kind": "trigger"}, {"name": "die", "kind": "trigger"}, {"name": "glove", "kind": "flag"}],
    "layers": [{"states": [
      {"name": "idle", "exits": [{"to": "walk", "when": "walk != 0"}, {"to": "show", "when": "glove, walk = 0"}]},
      {"name": "walk", "clip": "Clips/short", "exits": [{"to": "idle", "when": "walk = 0"}]},
      {"name": "show", "exits": [{"to": "idle", "when": "!glove"}]},
      {"name": "hit", "clip": "Clips/short", "speed": 2, "enter": "hit", "next": "idle"},
      {"name": "dead", "clip": "Clips/short", "enter": "die", "closed": true}]}]})");
  play("Animators/plan");
  // Runs one short frame before it looks, since a changed parameter takes effect only in a frame.
  // Each use therefore allows one change of state.
  auto expect = [&](const char* state) {
    frames.run(1, 0.01);
    EXPECT_EQ(animator->state(), state);
  };

  // A change of a parameter leads to another state.
  expect("idle");
  // A negative number also fulfils "walk != 0". It stays -1 until it is set to 0 below, which is
  // why "walk" returns after "hit".
  animator->setWhole("walk", -1);
  expect("walk");

  // "hit" can be entered from any state. Its clip takes 1 s and runs at double speed.
  animator->setFlag("hit", true);  // does the same as setTrigger("hit")
  expect("hit");
  EXPECT_FALSE(animator->flag("hit")) << "the change of state must reset the trigger";
  EXPECT_FLOAT_EQ(animator->stateLength(), 0.5f);

  // Now the state "hit" plays a clip of 4 s instead of "short". At double speed, it ends after 2 s. Then come
  // "idle" and, right after it, "walk".
  animator->replaceClip("short", AnimationClip::find("Clips/other"));
  // The length follows the new clip at once, without a frame: 4 s at double speed are 2 s.
  EXPECT_FLOAT_EQ(animator->stateLength(), 2);
  frames.run(1, 2);
  expect("walk");

  // The animator changes its state at most once in a frame.
  animator->setWhole("walk", 0);
  // Both changes come before the next frame, yet "show" can't be reached from "walk" directly. The
  // path leads through "idle" and takes two frames.
  animator->setFlag("glove", true);
  expect("idle");
  expect("show");

  // A hidden object keeps its state and its parameters.
  object->setActive(false);
  frames.run(1, 1);
  object->setActive(true);
  expect("show");
  EXPECT_TRUE(animator->flag("glove"));

  // The animator can't leave a closed state. A trigger that has no effect there is reset nevertheless.
  animator->setTrigger("die");
  expect("dead");
  // If the trigger weren't reset here, it would stay set and could fire at some later time.
  animator->setTrigger("hit");
  expect("dead");
  EXPECT_FALSE(animator->flag("hit"));

  EXPECT_TRUE(animator->hasParameter("die"));
  EXPECT_FALSE(animator->hasParameter("fly"));
  animator->setTrigger("fly");  // does nothing
}

TEST_F(Animators, startAClipFromRestWithoutTheLastPoseOfAnEarlierOne) {
  write("Clips/greeting", R"({"length": 1, "parts": [{"part": "arm", "turn": "0: 0, 1: 90 linear"}]})");
  // "still" has no clip, and its fade of 0 puts the arm back to rest at once, within the frame
  // that leaves "greet".
  write("Animators/greeting", R"({
    "parameters": [{"name": "greets", "kind": "flag"}],
    "layers": [{"states": [
      {"name": "still", "fade": 0, "exits": [{"to": "greet", "when": "greets"}]},
      {"name": "greet", "clip": "Clips/greeting", "exits": [{"to": "still", "when": "!greets"}]}]}]})");
  play("Animators/greeting");
  // The second round is the one that matters: the clip was left at about 46 degrees, and none of
  // that may show when it starts again.
  for (int time = 1; time <= 2; ++time) {
    animator->setFlag("greets", true);
    frames.run(1, 0.01);
    // After 0.01 s the turn is about 0.9 degrees. After 0.51 s in total it is about 46, so the
    // limits 2 and 40 leave some room.
    EXPECT_LT(arm->rotation(), 2) << "greeting " << time;
    frames.run(1, 0.5);
    EXPECT_GT(arm->rotation(), 40) << "greeting " << time;
    animator->setFlag("greets", false);
    frames.run(1, 0.01);
    EXPECT_FLOAT_EQ(arm->rotation(), 0) << "greeting " << time;
  }
}

TEST_F(Animators, freezeAtSpeedZeroAndCanBeAwaited) {
  write("Clips/opening", R"({"length": 1, "parts": [{"part": "arm", "turn": "0: 0, 1: 10"}]})");
  play("Clips/opening");
  bool over = false;
  // `this auto` takes the lambda by value, so the task keeps its own copy. The lambda itself is
  // gone after this statement, while the task still waits. `over` is passed as a pointer and must
  // live until the task ends.
  run([](this auto, Ref<Animator> animator, bool* over) -> Task<> {
    co_await animator->untilOver();
    *over = true;
  }(animator, &over));
  animator->setSpeed(0);
  // 10 s pass, ten times the length of the clip, but at speed 0 the clip doesn't come nearer to
  // its end.
  frames.run(10, 1);
  EXPECT_FALSE(over);
  animator->setSpeed(1);
  frames.run(3, 0.5);
  EXPECT_TRUE(over);
}

TEST_F(Animators, findPartsThatCameLater) {
  write("Clips/glow", R"({"loop": true, "length": 1, "parts": [{"part": "late", "move": "0: 5 0"}]})");
  play("Clips/glow");
  // The part "late" doesn't exist yet. The clip has to play without it.
  frames.run(1);
  auto late = arm->addChild("late");
  late->setPosition({1, 1});
  // Finds the new part and also applies the pose at once. No frame runs before the check, which
  // expects the part's own x of 1 plus 5 from the clip.
  animator->rebind();
  EXPECT_EQ(late->position(), Vec2(6, 1));
}

TEST_F(Animators, brokenFilesAreToldAndPlayNothing) {
  // `problem` is a piece of the message that tells what is wrong: a line for broken JSON,
  // otherwise a path, a name or some words.
  struct Case {
    const char* name;
    const char* content;
    const char* problem;
  } cases[] = {
      {"comma", "{\n\"length\": 1,,\n}", "line 2"},
      {"member", "{\"lenght\": 1}", "lenght"},
      {"keys", "{\"parts\": [{\"turn\": \"0: 0, 1\"}]}", "parts[0].turn"},
      {"order", "{\"parts\": [{\"turn\": \"1: 0, 0: 5\"}]}", "parts[0].turn"},
      {"empty", "{}", "length"},
      {"late", "{\"length\": 1, \"events\": [{\"at\": 2, \"call\": \"AnimationFinish\"}]}", "after its end"},
      {"call", "{\"length\": 1, \"events\": [{\"call\": \"NobodyHasThis\"}]}", "NobodyHasThis"},
  };

  for (const auto& [name, content, problem] : cases) write(Text("Clips/broken/") + name, content);
  // This controller names a clip that has no file and a next state that it doesn't have.
  write("Animators/broken", R"({"layers": [{"states": [{"name": "a", "clip": "Clips/missing", "next": "b"}]}]})");

  // checkClips() reports a line for each fault, with the name of the file.
  auto problems = checkClips();
  for (const auto& [name, content, problem] : cases) {
    Text file = Text("Clips/broken/") + name + ".json";
    // File and problem must stand in the same line. Otherwise a message about another file could
    // count for this one.
    bool isReported =
        std::ranges::any_of(problems, [&](const Text& line) { return line.contains(file) && line.contains(problem); });
    EXPECT_TRUE(isReported) << name << ": " << problem;
  }
  // Controllers are reported after the clips, so the last line belongs to the broken one.
  EXPECT_TRUE(problems.back().contains("Animators/broken.json")) << problems.back();

  // The game ignores broken clips and animators. Only checkClips() reports them.
  play("Clips/broken/comma");
  play("Animators/broken");
  frames.run(2);
  // A controller that couldn't be read has no states, so the name of the state is empty, and
  // running frames does no harm.
  EXPECT_EQ(animator->state(), "");
}

TEST_F(Animators, fightersFightWithTheShippedClips) {
  for (const auto& problem : checkClips()) ADD_FAILURE() << problem;
  // The figure brings its own animator. It is disabled, so that only the animator of the fixture
  // moves the parts and the calls reach the listener beside it.
  Template("Prefabs/Characters/male").instantiate(object)->get<Animator>()->setEnabled(false);
  play("Animators/Fighter");
  frames.run(1);
  auto glove = object->find("glove_near");
  ASSERT_TRUE(glove);

  // In a combo, the fighter strikes three times, and his glove moves forward.
  float restingPlace = glove->worldPosition().x;
  // The glove comes back before the combo ends, so the farthest place has to be noted in each
  // frame.
  float farthest = restingPlace;
  animator->setFlag("attack_combo", true);
  for (int i = 0; i < 150; ++i) {
    frames.run(1);
    farthest = std::max(farthest, glove->worldPosition().x);
  }
  EXPECT_GT(farthest, restingPlace + 1);
  EXPECT_EQ(std::count(listener->heard.begin(), listener->heard.end(), "attack"), 3);
  // The combo must be over within the 150 frames: "finish" is the last call, and the state is
  // "idle" again.
  EXPECT_EQ(listener->heard.back(), "finish");
  EXPECT_EQ(animator->state(), "idle");
}

TEST_F(Animators, heroesMoveAndKeepWhatTheyWereToldBeforeTheirFirstShowing) {
  // The object is hidden before the hero is made, so his animator hasn't run at all when the flag
  // is set.
  object->setActive(false);
  auto hero = Template("Prefabs/Characters/male").instantiate(object)->first<Animator>(true);
  hero->setFlag("attack_combo", true);
  EXPECT_TRUE(hero->flag("attack_combo"));
  object->setActive(true);
  auto glove = object->find("glove_near");
  // The place is taken after showing the object but before a frame runs, so it is the place at
  // rest. The flag from before must lead out of "idle" and move the glove within 0.3 s.
  Vec2 rest = glove->worldPosition();
  frames.pass(0.3);
  EXPECT_NE(hero->state(), "idle");
  EXPECT_NE(glove->worldPosition(), rest);
}
