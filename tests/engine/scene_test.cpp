#include <gtest/gtest.h>

#include "engine/core/action.h"
#include "tests/frames.h"

namespace {
List<Text> log;

// Writes the calls of its virtual functions into `log`, each with the name of its object.
class Witness : public Component {
 public:
  COMPONENT(Witness, Component);
  void created() override { say("created"); }
  void activated() override { say("activated"); }
  void started() override { say("started"); }
  void update() override { updates++; }
  void deactivated() override { say("deactivated"); }
  void destroyed() override { say("destroyed"); }
  void say(const Text& what) { log.push_back(object().name + " " + what); }
  int updates = 0;
  FIELD(partner, Ref<Witness>);
};
DESCRIBE_COMPONENT(Witness);

class Scenes : public testing::Test {
 protected:
  Scenes() { log.clear(); }
  // Returns the calls since the last said(), for example "a created".
  List<Text> said() { return std::exchange(log, {}); }
  Frames frames;
  SceneObject& root = Scene::current().root();
};

TEST_F(Scenes, TheLifeOfAComponent) {
  auto witness = root.addChild("a")->add<Witness>();
  EXPECT_EQ(said(), (List<Text>{"a created", "a activated"}));
  frames.run(1);
  EXPECT_EQ(said(), (List<Text>{"a started"}));
  witness->object().setActive(false);
  frames.run(1);
  witness->object().setActive(true);
  frames.run(1);
  EXPECT_EQ(witness->updates, 2);
  EXPECT_EQ(said(), (List<Text>{"a deactivated", "a activated"}));
  witness->object().destroy();
  EXPECT_FALSE(witness);
  EXPECT_EQ(witness->updates, 2);  // a destroyed object can be reached until the frame ends
  EXPECT_EQ(said(), (List<Text>{"a deactivated"}));
  EXPECT_TRUE(root.children().empty());
  frames.run(1);
  EXPECT_EQ(said(), (List<Text>{"a destroyed"}));
  EXPECT_THROW(witness->updates++, MissingReference);
}

TEST_F(Scenes, BornHiddenMeansCreatedAtTheFirstActivation) {
  auto parent = root.addChild("parent");
  parent->setActive(false);
  auto child = parent->addChild("child");
  child->add<Witness>();
  frames.run(1);
  EXPECT_TRUE(said().empty());
  parent->setActive(true);
  EXPECT_EQ(said(), (List<Text>{"child created", "child activated"}));
  parent->setActive(false);
  child->destroy();
  frames.run(1);
  EXPECT_EQ(said(), (List<Text>{"child deactivated", "child destroyed"}));
}

TEST_F(Scenes, ClearedContainersAreEmptyAtOnce) {
  auto box = root.addChild();
  auto old = box->addChild("old");
  box->destroyChildren();
  auto fresh = box->addChild("new");
  EXPECT_EQ(box->children().size(), 1u);
  EXPECT_EQ(fresh->siblingIndex(), 0u);
  EXPECT_EQ(old, nullptr);
}

TEST_F(Scenes, AnEntryOfTheChildrenCanBeAddedToAnotherObject) {
  auto oldParent = root.addChild();
  auto newParent = root.addChild();
  oldParent->addChild("first");
  oldParent->addChild("second");
  newParent->addChild(oldParent->children()[0]);
  EXPECT_EQ(newParent->children()[0]->name, "first");
  EXPECT_EQ(newParent->children()[0]->parent(), newParent.get());
  EXPECT_EQ(oldParent->children()[0]->parent(), oldParent.get());
}

TEST_F(Scenes, PlacesFollowTheirParents) {
  auto parent = root.addChild();
  parent->place({.position = {10, 20}, .size = {100, 200}, .scale = {2, 2}, .rotation = 90});
  auto child = parent->addChild();

  // The position is counted from the upper right corner of the parent.
  child->place({.anchorMin = {1, 1}, .anchorMax = {1, 1}, .position = {-10, 0}});
  EXPECT_TRUE(samePlace(child->worldPosition(), {10 - 200, 20 + 80}));
  parent->setPosition({0, 0});
  EXPECT_TRUE(samePlace(child->worldPosition(), {-200, 80}));

  // The child gets a new parent, but keeps its place in the world.
  auto other = root.addChild();
  child->setParent(*other, true);
  EXPECT_TRUE(samePlace(child->worldPosition(), {-200, 80}));
  EXPECT_TRUE(samePlace(child->worldScale(), {2, 2}));
  EXPECT_FLOAT_EQ(child->rotation(), 90);

  // The child keeps a margin of 10 on each side, whatever size the parent has.
  child->place({.anchorMin = {0, 0}, .anchorMax = {1, 1}, .size = {-20, -20}});
  other->setSize({100, 50});
  EXPECT_EQ(child->size(), (Vec2{80, 30}));
}

// A listener may add and remove listeners while the event calls it. Such changes count only from the next event on.
TEST_F(Scenes, EventsWalkASnapshot) {
  Action<int> event;
  auto owner = root.addChild("owner");
  List<int> heard;
  auto hear = [&](int value) { heard.push_back(value); };
  event.add(owner.get(), [&](int value) {
    heard.push_back(value);
    event.remove(owner.get());
    event.add(owner.get(), [&](int value) { heard.push_back(-value); });
    event.add(hear);
    owner->destroy();
  });
  event.add([](int) { throw std::runtime_error("a listener's own fault"); });
  event.add(hear);
  event(1);
  EXPECT_EQ(heard, (List<int>{1, 1}));
  frames.run(1);
  event(2);  // the listeners of the owner are gone, but `hear` was added a second time
  EXPECT_EQ(heard, (List<int>{1, 1, 2, 2}));
  event.set(hear);
  event(3);
  EXPECT_EQ(heard.size(), 5u);
}

// If the same lambda is added again for the same owner, it replaces the first one.
TEST_F(Scenes, EachHandlerOfAnOwnerJoinsOnce) {
  Action<> event;
  auto* owner = root.addChild().get();
  Text heard;
  for (char round : {'a', 'b'}) event.add(owner, [&heard, round] { heard += round; });
  event.add(owner, [&] { heard += "c"; });
  event();
  event.replace(owner, [&] { heard += "d"; });
  event();
  event.remove(owner);
  event();
  EXPECT_EQ(heard, "bcd");
}

// `owner` is destroyed, and a new object is created at the same address.
TEST_F(Scenes, ANewOwnerIsNotTakenForOneThatLivedAtItsAddress) {
  Action<> event;
  std::optional<SceneObject> owner(std::in_place);
  event.add(&*owner, [] {});
  EXPECT_TRUE(event.has(&*owner));
  owner.emplace();
  EXPECT_FALSE(event.has(&*owner));
  EXPECT_TRUE(event.empty());
}

TEST_F(Scenes, NothingLivesBelowTheDeadAndNothingDeadBelowTheLiving) {
  auto home = root.addChild(), dead = root.addChild();
  dead->destroy();
  dead->setParent(*home, true);
  EXPECT_TRUE(home->children().empty());
  auto late = dead->addChild();
  auto witness = late->add<Witness>();
  EXPECT_FALSE(late || witness);
  frames.run(1);
}

TEST_F(Scenes, AnEmptyReferenceSaysWhoseItIs) {
  auto witness = root.addChild()->add<Witness>();
  try {
    witness->partner->say("nothing");
    FAIL();
  } catch (const MissingReference& missing) {
    EXPECT_TRUE(Text(missing.what()).ends_with("Witness in Witness.partner")) << missing.what();
  }
}
}  // namespace
