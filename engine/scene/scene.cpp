#include "engine/scene/scene.h"

namespace {
// After a slow frame, fixed steps catch up with at most so many seconds of game time. More steps would
// make the next frame slow as well.
constexpr double longestCatchUp = 0.25;

// The functions that FrameStep objects have added to a phase.
List<void (*)()>& stepsOf(Phase phase) {
  static List<void (*)()> steps[static_cast<size_t>(Phase::count)];
  return steps[static_cast<size_t>(phase)];
}

void runPhase(Phase phase) {
  for (auto* step : stepsOf(phase)) catchAndLog("frame", step);
}

// Returns where the memory of a component starts. If its class has several base classes, the Component in it may
// start later. A dynamic_cast to void* finds the start of the whole object.
const void* startOf(const Component& component) { return dynamic_cast<const void*>(&component); }

// Returns whether the component's own memory contains this address.
bool contains(const Component& component, const void* address) {
  auto start = reinterpret_cast<uintptr_t>(startOf(component));
  auto end = start + component.dynamicType().size;
  auto wanted = reinterpret_cast<uintptr_t>(address);
  return wanted >= start && wanted < end;
}

// Finds out which field of a component lies at this address, for the error message when an empty Ref was used.
// Returns "ShopPopup._title", or only the name of the class if the field isn't described. Empty if no component
// of `object` or of the objects below it contains the address.
Text nameField(const SceneObject& object, const void* address) {
  for (const auto& component : object.components()) {
    if (!contains(*component, address)) continue;

    const auto& type = component->dynamicType();
    Text name = type.name;
    const void* record = startOf(*component);  // from which the offsets of the fields count
    eachField(type, record, [&](const Field& field, const void* owner) {
      if (field.in(owner) == address) name += "." + field.name;
    });
    return name;
  }

  for (const auto& child : object.children()) {
    Text name = nameField(*child, address);
    if (!name.empty()) return name;
  }
  return "";
}
}  // namespace

FrameStep::FrameStep(Phase phase, void (*run)()) { stepsOf(phase).push_back(run); }

Scene& Scene::current() {
  static auto* scene = new Scene;  // never destroyed, since other static objects may use it at the end of the program
  return *scene;
}

Scene::Scene() : root_(makeObject<SceneObject>("root")) {
  root_->isRoot_ = true;
  root_->active_ = true;
  life::nameField = [](const void* address) { return nameField(current().root(), address); };
}

// The order matters: tasks and update() change the objects, then tweens and animators move them. The layout runs
// after them, so that it uses the final sizes.
void Scene::frame() {
  runPhase(Phase::input);
  runStarts();
  runFixedSteps();

  task::queues.nextFrame.resumeAll();
  task::queues.gameTime.resumeDue(gameClock.game);
  task::queues.realTime.resumeDue(gameClock.now());  // realSeconds() counts from now(), too

  runStarts();  // for components that the tasks have added
  updating_.each([](Component& component) { component.update(); });

  runPhase(Phase::tweens);
  runPhase(Phase::animators);
  runPhase(Phase::camera);
  runPhase(Phase::layout);

  task::queues.endOfFrame.resumeAll();
  runPhase(Phase::endOfFrame);
  endDestroyed();
}

// Calls started() of new components. The list may grow meanwhile, because started() can add further components.
void Scene::runStarts() {
  for (size_t i = 0; i < starting_.size(); ++i) {
    auto component = starting_[i];
    if (!component || !component->running_) continue;
    if (component->started_) continue;  // it was deactivated and activated again, so it is in the list twice

    component->started_ = true;
    catchAndLog(component->dynamicType().name, [&] { component->started(); });
  }
  starting_.clear();
}

void Scene::runFixedSteps() {
  timeToCatchUp_ = std::min(timeToCatchUp_ + gameClock.frame, longestCatchUp);
  while (timeToCatchUp_ >= fixedStepSeconds) {
    timeToCatchUp_ -= fixedStepSeconds;
    fixedStepping_.each([](Component& component) { component.fixedStep(); });
    task::queues.fixedStep.resumeAll();
  }
}

// Calls destroyed() for everything that was destroyed in this frame, and releases it. destroyed() may destroy
// further objects, so this is repeated until none is left.
void Scene::endDestroyed() {
  while (!dyingObjects_.empty() || !dyingComponents_.empty()) {
    endComponents();
    endObjects();
  }
}

void Scene::endComponents() {
  auto components = std::exchange(dyingComponents_, {});
  for (const auto& component : components) component->end();
}

void Scene::endObjects() {
  auto objects = std::exchange(dyingObjects_, {});
  for (const auto& object : objects) object->end();
}

void Scene::clear() {
  root_->destroyChildren();
  endDestroyed();
  starting_.clear();
}
