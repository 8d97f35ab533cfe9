#include "engine/scene/scene.h"

namespace {
// After a slow frame, the next one also runs the fixed steps that were missed, but at most for this many seconds of
// game time. More steps would make this frame slow as well.
constexpr double longestCatchUp = 0.25;

// Returns the functions that must be called in this phase of each frame. FrameStep objects add them.
List<void (*)()>& stepsOf(Phase phase) {
  static List<void (*)()> steps[static_cast<size_t>(Phase::count)];
  return steps[static_cast<size_t>(phase)];
}

void runPhase(Phase phase) {
  for (auto* step : stepsOf(phase)) catchAndLog("frame", step);
}

// Returns the address at which the memory of the component starts. It can differ from &component if the class has
// several base classes. A dynamic_cast to void* finds the start of the whole object.
const void* startOf(const Component& component) { return dynamic_cast<const void*>(&component); }

// Returns whether the component's own memory contains this address.
bool contains(const Component& component, const void* address) {
  auto start = reinterpret_cast<uintptr_t>(startOf(component));
  auto end = start + component.dynamicType().size;
  auto wanted = reinterpret_cast<uintptr_t>(address);
  return wanted >= start && wanted < end;
}

// Returns the names of the component's class and of its field at this address, such as "ShopPopup._title". If the
// field has no FIELD declaration, returns only the name of the class.
Text classAndField(const Component& component, const void* address) {
  const auto& type = component.dynamicType();
  Text result = type.name;
  eachField(type, startOf(component), [&](const Field& field, const void* record) {
    bool isWanted = field.in(record) == address;
    if (isWanted) result += "." + field.name;
  });
  return result;
}

// Finds out which component's field is at this address, and returns its name for an error message, such as
// "ShopPopup._title". Searches `object` and all objects below it. If none of their components contains the address,
// returns an empty text.
Text findFieldName(const SceneObject& object, const void* address) {
  for (const auto& component : object.components())
    if (contains(*component, address)) return classAndField(*component, address);

  for (const auto& child : object.children()) {
    Text name = findFieldName(*child, address);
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
  life::nameField = [](const void* address) { return findFieldName(current().root(), address); };
}

// Runs one frame. The order matters: first tasks and update() change the objects, then tweens and animators move
// them, and then the layout uses their final sizes.
void Scene::frame() {
  runPhase(Phase::input);
  runStarts();
  runFixedSteps();

  task::queues.nextFrame.resumeAll();
  task::queues.gameTime.resumeDue(gameClock.game);
  task::queues.realTime.resumeDue(gameClock.now());  // not gameClock.real, because realSeconds() also uses now()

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
    if (component->started_) continue;  // in the list twice, because it was deactivated and activated again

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
