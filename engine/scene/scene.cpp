#include "engine/scene/scene.h"

namespace {
// After a long pause the fixed steps don't try to catch up for longer than this.
constexpr double longestCatchUp = 0.25;

List<void (*)()>& steps(Phase phase) {
  static List<void (*)()> steps[static_cast<size_t>(Phase::count)];
  return steps[static_cast<size_t>(phase)];
}

void runPhase(Phase phase) {
  for (auto* step : steps(phase)) guarded("frame", step);
}

Text nameField(const SceneObject& object, const void* address) {
  for (const auto& component : object.components()) {
    const auto& type = component->dynamicType();
    auto* record = dynamic_cast<const void*>(component.get());
    if (reinterpret_cast<uintptr_t>(address) - reinterpret_cast<uintptr_t>(record) >= type.size) continue;
    Text name = type.name;
    eachField(type, record, [&](const Field& field, const void* owner) {
      if (field.in(owner) == address) name += "." + field.name;
    });
    return name;
  }
  for (const auto& child : object.children())
    if (auto name = nameField(*child, address); !name.empty()) return name;
  return "";
}
}  // namespace

FrameStep::FrameStep(Phase phase, void (*run)()) { steps(phase).push_back(run); }

Scene& Scene::current() {
  static auto* scene = new Scene;      // lives as long as the process, whatever ends last
  return *scene;
}

Scene::Scene() : root_(makeObject<SceneObject>("root")) {
  root_->isRoot_ = true;
  root_->active_ = true;
  life::nameField = [](const void* address) { return nameField(current().root(), address); };
}

void Scene::frame() {
  runPhase(Phase::input);
  runStarts();
  runFixedSteps();
  task::queues.nextFrame.resumeAll();
  task::queues.gameTime.resumeDue(gameClock.game);
  task::queues.realTime.resumeDue(gameClock.now());
  runStarts();
  updating_.each([](Component& component) { component.update(); });
  runPhase(Phase::tweens);
  runPhase(Phase::animators);
  runPhase(Phase::camera);
  runPhase(Phase::layout);
  task::queues.endOfFrame.resumeAll();
  runPhase(Phase::endOfFrame);
  bury();
}

void Scene::runStarts() {
  for (size_t i = 0; i < starting_.size(); ++i) {
    auto component = starting_[i];
    if (!component || !component->running_ || std::exchange(component->started_, true)) continue;
    guarded(component->dynamicType().name, [&] { component->started(); });
  }
  starting_.clear();
}

void Scene::runFixedSteps() {
  fixedTime_ = std::min(fixedTime_ + gameClock.frame, longestCatchUp);
  while (fixedTime_ >= fixedStepSeconds) {
    fixedTime_ -= fixedStepSeconds;
    fixedStepping_.each([](Component& component) { component.fixedStep(); });
    task::queues.fixedStep.resumeAll();
  }
}

void Scene::bury() {
  while (!dyingObjects_.empty() || !dyingComponents_.empty()) {
    for (const auto& component : std::exchange(dyingComponents_, {})) component->end();
    for (const auto& object : std::exchange(dyingObjects_, {})) object->end();
  }
}

void Scene::clear() {
  root_->destroyChildren();
  bury();
  starting_.clear();
}
