// A component gives a scene object a look or a behaviour. In the header:
//
//   class CloseButton : public Component {
//    public:
//     COMPONENT(CloseButton, Component);
//     void created() override;
//
//    private:
//     FIELD(_sound, Text) = "Click";      // templates can set it: <CloseButton _sound="Bell"/>
//   };
//
// and in the source file:
//
//   DESCRIBE_COMPONENT(CloseButton);
//
// Templates then know the class by its name. Code adds a component by `object.add<CloseButton>()`.
#pragma once
#include "engine/core/log.h"
#include "engine/core/type.h"
#include "engine/scene/scene_object.h"
#include "engine/task/waits.h"

class DrawList;

class Component : public Object {
 public:
  RECORD(Component);

  // Override the functions that you need. They are called in this order. If one throws, the exception is logged.
  virtual void created() {}        // once, when all fields are set, and not before the object is active
  virtual void activated() {}      // each time the component becomes active
  virtual void started() {}        // once, before its first update(); until then, other code can set it up
  virtual void update() {}         // in every frame
  virtual void fixedStep() {}      // every 0.02 seconds of game time
  virtual void deactivated() {}    // each time the component stops being active, also before it is destroyed
  virtual void destroyed() {}      // at the end of its last frame, if created() was called

  // Override this to draw. It is called whenever something on the screen has changed.
  virtual void draw(DrawList&) {}

  // Returns the object to which this component belongs. This also works if both have been destroyed, because a task
  // may still need the object. It is then inactive, and has no parent and no components. Throws MissingReference if
  // the component was never added to an object.
  SceneObject& object() const {
    if (!object_) throwMissing("object");
    return *object_;
  }
  // Returns another component of the same object.
  template <class T>
  Ref<T> get() const {
    return object().get<T>();
  }

  // A component is active if it is enabled and its object is active.
  void setEnabled(bool enabled);
  bool isEnabled() const { return enabled_; }
  bool isActive() const { return running_; }

  // Starts a task that is stopped when this component is deactivated or destroyed. If the component isn't active
  // now, the task runs only up to its first wait.
  Routine start(Task<> task);
  void stopRoutines();
  // Returns a Cancellation that is cancelled when the component is destroyed. Pass it to orCancelled(), so that a
  // wait ends together with the component.
  const Cancellation& untilDestroyed() const { return destroyed_; }

  // Destroys this component, but not its object.
  void destroyComponent();

  // In a template file, an element usually creates an object: <Label/> creates one with a Label. If the class has
  // `joinsParent = true`, the element only adds its component to the object of the element around it.
  static constexpr bool joinsParent = false;
  // If a class has `comesFirst = true`, its component is the first one of the object. Its update() and its other
  // functions are then called before those of the other components.
  static constexpr bool comesFirst = false;

  // Returns the description of the component's own class. COMPONENT overrides this.
  virtual const Type& dynamicType() const { return type(); }

 private:
  friend class SceneObject;
  friend class Scene;

  void createOnce();
  void setRunning(bool running);
  void startRunning();
  void stopRunning();
  void markEnding();
  void end();

  SceneObject* object_ = nullptr;
  Keep<SceneObject> lastObject_;  // keeps the object's memory once the component has been destroyed
  List<Routine> routines_;
  Cancellation destroyed_;
  bool enabled_ = true;
  bool created_ = false;  // created() has been called
  bool running_ = false;
  bool started_ = false;  // started() has been called
};

// The description of a component class, which templates and the scene use. DESCRIBE_COMPONENT creates it.
struct ComponentClass {
  const Type& (*type)();
  Keep<Component> (*make)();        // null for an abstract class
  bool updates, fixedSteps, draws;  // whether the class overrides update(), fixedStep() and draw()
  bool joinsParent, comesFirst;

  static const ComponentClass* find(std::string_view name);  // null if there is no such class
  static const ComponentClass& of(const Component& component);
  static bool add(const char* name, ComponentClass description);
};

#define COMPONENT(T, Base)                                    \
  RECORD(T, Base)                                             \
  const Type& dynamicType() const override { return type(); } \
  static_assert(true)

#define DESCRIBE_COMPONENT(T) DESCRIBE_COMPONENT_AT_(T, __COUNTER__)
#define DESCRIBE_COMPONENT_AT_(T, id) DESCRIBE_COMPONENT_AS_(T, id)
#define DESCRIBE_COMPONENT_AS_(T, id) \
  DESCRIBE(T);                        \
  [[maybe_unused]] static const bool componentClass##id = ComponentClass::add(#T, describe::componentClass<T>())

// ---- Definitions of the templates that are declared above
//
// You needn't know the rest of this file to write a component.

namespace describe {
template <class T>
ComponentClass componentClass() {
  // If T doesn't override update(), the pointer &T::update has the type of a pointer to Component::update().
  ComponentClass result{.type = &T::type,
                        .make = nullptr,
                        .updates = !std::is_same_v<decltype(&T::update), void (Component::*)()>,
                        .fixedSteps = !std::is_same_v<decltype(&T::fixedStep), void (Component::*)()>,
                        .draws = !std::is_same_v<decltype(&T::draw), void (Component::*)(DrawList&)>,
                        .joinsParent = T::joinsParent,
                        .comesFirst = T::comesFirst};
  if constexpr (!std::is_abstract_v<T>) result.make = []() -> Keep<Component> { return makeObject<T>(); };
  return result;
}

// Describes a field of the type Ref<T>, which a template binds to an object or a component.
template <class T>
constexpr bool isDefined<Ref<T>> = isDefined<T>;
template <class T>
struct Of<Ref<T>> {
  static const Type& type() {
    static const Type type{.kind = Type::part,
                           .size = sizeof(Ref<T>),
                           .element = element(),
                           .copy = copier<Ref<T>>(),
                           .get = getObject,
                           .bind = bindTo};
    return type;
  }

 private:
  static constexpr const Type& (*element())() {
    if constexpr (Record<T>) return &typeOf<T>;
    else return nullptr;
  }

  // Returns the object to which the field refers. The caller doesn't know T, but it can cast the result to Object*.
  static void* getObject(const void* part) {
    T* bound = static_cast<const Ref<T>*>(part)->get();
    if constexpr (std::is_base_of_v<Object, T>) return static_cast<Object*>(bound);
    else return dynamic_cast<Object*>(bound);
  }

  // Makes the field refer to `object`, which is always a SceneObject. If T is a component class, the field refers
  // to the object's component of this class. Returns false if there is none.
  static bool bindTo(void* part, Object* object) {
    auto& reference = *static_cast<Ref<T>*>(part);
    auto* sceneObject = static_cast<SceneObject*>(object);
    if constexpr (std::is_same_v<T, SceneObject>) reference = sceneObject;
    else reference = sceneObject->template get<T>();
    return static_cast<bool>(reference);
  }
};
}  // namespace describe

template <class T>
Ref<T> SceneObject::get() const {
  for (const auto& component : components_) {
    if (!component->isAlive()) continue;
    if (auto* found = dynamic_cast<T*>(component.get())) return found;
  }
  return {};
}

template <class T>
Ref<T> SceneObject::add() {
  auto component = makeObject<T>();
  attach(component, T::comesFirst);
  return component;
}

template <class T>
Ref<T> SceneObject::getOrAdd() {
  auto found = get<T>();
  return found ? found : add<T>();
}

template <class T>
void SceneObject::collect(List<Ref<T>>& found, bool alsoHidden) const {
  if (!alsoHidden && !isActive()) return;

  for (const auto& component : components_) {
    if (!component->isAlive()) continue;
    if (auto* match = dynamic_cast<T*>(component.get())) found.push_back(match);
  }
  for (const auto& child : children_) child->collect(found, alsoHidden);
}

template <class T>
List<Ref<T>> SceneObject::all(bool alsoHidden) const {
  List<Ref<T>> found;
  collect(found, alsoHidden);
  return found;
}

template <class T>
Ref<T> SceneObject::first(bool alsoHidden) const {
  if (!alsoHidden && !isActive()) return {};

  if (auto own = get<T>()) return own;
  for (const auto& child : children_) {
    if (auto found = child->first<T>(alsoHidden)) return found;
  }
  return {};
}

template <class T>
Ref<T> SceneObject::above() const {
  for (const auto* object = this; object; object = object->parent()) {
    if (auto found = object->get<T>()) return found;
  }
  return {};
}
