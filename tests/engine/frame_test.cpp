// Tests what happens in a frame, and in which order.
#include <gtest/gtest.h>

#include "engine/motion/animator.h"
#include "engine/motion/changes.h"
#include "engine/motion/operation.h"
#include "engine/ui/layout.h"
#include "tests/frames.h"

namespace {
// Collects a word for each step, in the order of the calls. The tests compare it as a single text,
// so a test must clear it before the frame that counts.
Text heard;
void say(const Text& what) { heard += what + " "; }

// These two steps are registered for as long as the program runs, so they also speak in the frames
// of other tests in this program.
FrameStep first(Phase::input, [] { say("input"); }), look(Phase::camera, [] { say("camera"); });

class Clockwork : public Layout {
 public:
  COMPONENT(Clockwork, Layout);
  void fixedStep() override { say("fixed"); }
  void update() override { say("update"); }
  void Strike() { say("clip"); }
  void arrange() override { say("layout"); }
  Vec2 contentSize(float) const override { return {}; }
  void destroyed() override { say("destroyed"); }

  // Speaks once among the tasks of the next frame and once at its end. It destroys its object
  // last, so "destroyed" must be the final word.
  Task<> wait() {
    co_await nextFrame();
    say("task");
    co_await endOfFrame();
    say("end");
    object().destroy();
  }
};
DESCRIBE_COMPONENT(Clockwork);
OPERATION(Clockwork, Strike);

class Broken : public Component {
 public:
  COMPONENT(Broken, Component);
  void created() override { fail(); }
  void activated() override { fail(); }
  void started() override { fail(); }
  // Throws in every frame that calls it, which shows that a component isn't switched off after its
  // first fault.
  void update() override { fail(); }
  void fixedStep() override { fail(); }
  void deactivated() override { fail(); }
  void destroyed() override { fail(); }
  void fail() {
    ++faults;
    throw std::runtime_error("broken");
  }
  static inline int faults = 0;
};
DESCRIBE_COMPONENT(Broken);
}  // namespace

TEST(Frame, HasItsOrder) {
  Frames frames;
  auto object = Scene::current().root().addChild();
  auto works = object->add<Clockwork>();
  auto clip = make<AnimationClip>();
  clip->length = 1;
  // The event lies at 0.02 s, and the tween below also takes 0.02 s. The single frame of 0.02 s
  // that is tested therefore reaches both.
  clip->events.push_back({.at = 0.02f, .call = "Strike"});
  auto animator = object->add<Animator>();
  animator->replaceClip("strike", clip);
  animator->setController(Controller::of("strike"));
  animateNumber(works.get(), 0, 1, 0.02, [](float share) {
    if (share == 1) say("tween");
  });

  // In this frame, the clip doesn't reach its event yet. The tween only begins to move in the next frame.
  frames.run(1);
  // Without this request, the frame might have no layout to do, and "layout" would be missing.
  object->relayout();
  works->start(works->wait());
  // Forgets the words of the first frame, which only served to get the clip and the tween going.
  heard.clear();
  frames.run(1, 0.02);
  EXPECT_EQ(heard, "input fixed task update tween clip camera layout end destroyed ");
}

TEST(Frame, AFaultCostsNobodyElse) {
  Frames frames;
  auto object = Scene::current().root().addChild();
  // Broken is added before Clockwork, so its faults come first and could stop the calls to its
  // neighbour.
  object->add<Broken>();
  object->add<Clockwork>();
  frames.run(1, 0.02);
  heard.clear();
  frames.run(1, 0.02);
  // The two words must follow each other directly: Clockwork gets both calls, although Broken
  // throws in both.
  EXPECT_NE(heard.find("fixed update"), Text::npos) << heard;
  object->destroy();
  frames.run(1);
  EXPECT_NE(heard.find("destroyed"), Text::npos);

  // Seven functions fail. All are called once, except update() and fixedStep(), which two frames call.
  EXPECT_EQ(Broken::faults, 7 + 2);
}
