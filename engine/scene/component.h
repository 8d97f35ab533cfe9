// A component gives a scene object a look or a behaviour:
//
//   class CloseButton : public Component {
//     COMPONENT(CloseButton, Component);
//     FIELD(_sound, Text) = "Click";
//     void created() override;
//   };
//
// and `DESCRIBE_COMPONENT(CloseButton);` in its source file, which also makes it known to templates.
#pragma once
#include "engine/core/log.h"
#include "engine/core/type.h"
#include "engine/scene/scene_object.h"
#include "engine/task/waits.h"

class DrawList;

class Component : public Object {
 public:
  // In a template, an element of such a class adds a behaviour to the object of the element around it, instead of
  // making an object of its own. Classes say so with the same line and `true`.
  static constexpr bool joinsParent = false;
  // Its class works before the others of its object, such as what changes their colours.
  static constexpr bool comesFirst = false;

  RECORD(Component);
  virtual const Type& dynamicType() const { return type(); }

  // A flow that outlives its screen finds it empty, hidden and without a parent.
  SceneObject& object() const {
    if (!object_) throwMissing("object");
    return *object_;
  }
  template <class T>
  Ref<T> get() const {
    return object().get<T>();
  }

  // Its own switch beside the object's active state.
  void setEnabled(bool enabled);
  bool isEnabled() const { return enabled_; }
  bool isActive() const { return running_; }        // enabled, on an object that is active with all its parents

  // Starts a flow of this component: it ends when the component is switched off, hidden or destroyed.
  Routine start(Task<> task);
  void stopRoutines();
  // Fires when the component is destroyed; cancels waits for shared work.
  const Cancellation& untilDestroyed() const { return destroyed_; }

  // Removes this component alone at the end of the frame.
  void destroyComponent();

  // The life of a component, in this order.
  virtual void created() {}        // once: all parts are bound; for one born hidden, at its first activation
  virtual void activated() {}      // every time it becomes active
  virtual void started() {}        // once, before its first frame, after its creator has filled it
  virtual void update() {}         // every frame
  virtual void fixedStep() {}      // every fixed step of game time
  virtual void deactivated() {}    // at once, whatever the cause
  virtual void destroyed() {}      // at the end of the frame; only for those that were created

  // Adds its picture; called when something on the screen has changed.
  virtual void draw(DrawList&) {}

 private:
  friend class SceneObject;
  friend class Scene;

  void wake();
  void switchTo(bool running);
  void markEnding();
  void end();

  SceneObject* object_ = nullptr;
  Keep<SceneObject> lastObject_;         // from destroy() on; before that the object keeps the component
  List<Routine> routines_;
  Cancellation destroyed_;
  bool enabled_ = true;
  bool created_ = false;
  bool running_ = false;
  bool started_ = false;
};

// What templates and the frame loop need to know of a component class.
struct ComponentClass {
  const Type& (*type)();
  Keep<Component> (*make)();
  bool updates, fixedSteps, draws;
  bool joinsParent, comesFirst;

  static const ComponentClass* find(std::string_view name);
  static const ComponentClass& of(const Component& component);
  static bool add(const char* name, ComponentClass description);
};

#define COMPONENT(T, Base)                                    \
  RECORD(T, Base)                                             \
  const Type& dynamicType() const override { return type(); } \
  static_assert(true)

namespace describe {
// Abstract classes can't be made from a template, but are known for what derives from them.
template <class T>
ComponentClass componentClass() {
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

template <class T>
constexpr bool isDefined<Ref<T>> = isDefined<T>;
template <class T>
struct Of<Ref<T>> {
  static const Type& type() {
    static const Type type{.kind = Type::part,
                           .size = sizeof(Ref<T>),
                           .element = element(),
                           .copy = copier<Ref<T>>(),
                           .get = [](const void* part) -> void* {
                             if constexpr (std::is_base_of_v<Object, T>)
                               return static_cast<Object*>(static_cast<const Ref<T>*>(part)->get());
                             else return dynamic_cast<Object*>(static_cast<const Ref<T>*>(part)->get());
                           },
                           .bind =
                               [](void* part, Object* object) {
                                 auto& reference = *static_cast<Ref<T>*>(part);
                                 if constexpr (std::is_same_v<T, SceneObject>)
                                   reference = static_cast<SceneObject*>(object);
                                 else reference = static_cast<SceneObject*>(object)->template get<T>();
                                 return static_cast<bool>(reference);
                               }};
    return type;
  }
  static constexpr const Type& (*element())() {
    if constexpr (Record<T>) return &typeOf<T>;
    else return nullptr;
  }
};
}  // namespace describe

#define DESCRIBE_COMPONENT(T) DESCRIBE_COMPONENT_AT_(T, __COUNTER__)
#define DESCRIBE_COMPONENT_AT_(T, id) DESCRIBE_COMPONENT_AS_(T, id)
#define DESCRIBE_COMPONENT_AS_(T, id) \
  DESCRIBE(T);                        \
  [[maybe_unused]] static const bool componentClass##id = ComponentClass::add(#T, describe::componentClass<T>())

template <class T>
Ref<T> SceneObject::get() const {
  for (const auto& component : components_)
    if (component->isAlive())
      if (auto* found = dynamic_cast<T*>(component.get())) return found;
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
  for (const auto& component : components_)
    if (component->isAlive())
      if (auto* match = dynamic_cast<T*>(component.get())) found.push_back(match);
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
  for (const auto& child : children_)
    if (auto found = child->first<T>(alsoHidden)) return found;
  return {};
}

template <class T>
Ref<T> SceneObject::above() const {
  for (const auto* place = this; place; place = place->parent())
    if (auto found = place->get<T>()) return found;
  return {};
}
