#include "engine/scene/component.h"

#include <unordered_map>

#include "engine/scene/scene.h"

DESCRIBE(Component);

namespace {
Map<Text, ComponentClass>& classes() {
  static Map<Text, ComponentClass> classes;
  return classes;
}
}  // namespace

bool ComponentClass::add(const char* name, ComponentClass description) {
  classes().insert_or_assign(name, description);
  return true;
}

const ComponentClass* ComponentClass::find(std::string_view name) {
  auto found = classes().find(name);
  return found == classes().end() ? nullptr : &found->second;
}

// Returns the description of the component's class. The result is cached for each type, because a search by name
// takes longer.
const ComponentClass& ComponentClass::of(const Component& component) {
  static std::unordered_map<const Type*, const ComponentClass*> known;
  const auto& type = component.dynamicType();
  auto& found = known[&type];
  if (!found) found = find(type.name);
  if (!found) throwMissing(type.name);
  return *found;
}

void Component::setEnabled(bool enabled) {
  enabled_ = enabled;
  if (object_ && object_->isActive()) setRunning(enabled);
}

void Component::createOnce() {
  if (created_) return;
  created_ = true;
  catchAndLog(dynamicType().name, [this] { created(); });
}

// Activates or deactivates the component.
void Component::setRunning(bool running) {
  if (running_ == running) return;
  if (running && !isAlive()) return;

  running_ = running;
  object_->redraw();
  if (running) startRunning();
  else stopRunning();
}

// Adds the component to the lists of the scene, which then calls its started(), update() and fixedStep().
void Component::startRunning() {
  auto& scene = Scene::current();
  const auto& description = ComponentClass::of(*this);
  if (description.updates) scene.updating_.join(this);
  if (description.fixedSteps) scene.fixedStepping_.join(this);
  if (!started_) scene.starting_.push_back(this);
  catchAndLog(dynamicType().name, [this] { activated(); });
}

void Component::stopRunning() {
  auto& scene = Scene::current();
  const auto& description = ComponentClass::of(*this);
  if (description.updates) scene.updating_.leave(this);
  if (description.fixedSteps) scene.fixedStepping_.leave(this);
  stopRoutines();
  catchAndLog(dynamicType().name, [this] { deactivated(); });
}

Routine Component::start(Task<> task) {
  Routine routine(std::move(task));
  std::erase_if(routines_, [](const Routine& old) { return !old.isRunning(); });

  if (!running_) routine.stop();  // the task has already run up to its first wait, and must not continue
  if (routine.isRunning()) routines_.push_back(routine);
  return routine;
}

// The list is emptied first, because a destructor in a stopped task may call start(), which changes the list.
void Component::stopRoutines() {
  auto routines = std::exchange(routines_, {});
  for (auto& routine : routines) routine.stop();
}

void Component::destroyComponent() {
  if (!isAlive()) return;

  markEnding();
  setRunning(false);

  Keep<Component> self(this);  // erase() may remove the last other Keep
  std::erase(object_->components_, self);
  Scene::current().dyingComponents_.push_back(self);  // keeps it until the end of the frame
}

void Component::markEnding() {
  setLife(life::ending);
  lastObject_ = Keep<SceneObject>(object_);
}

// Called at the end of the frame in which the component was destroyed.
void Component::end() {
  if (created_) catchAndLog(dynamicType().name, [this] { destroyed(); });
  destroyed_.cancel();  // ends the waits that use untilDestroyed()
  setLife(life::over);
}
