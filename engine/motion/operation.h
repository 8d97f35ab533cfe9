// Operations are methods of components that clips can call by name. A component registers them in
// its source file:
//
//   OPERATION(AnimEvents, BattleEvent);
//
// A clip then calls it on the component beside its animator: {"at": 0.41, "call": "BattleEvent", "text":
// "attack"}. The method has no parameter, or parameters of the types Text, int, float, an enumeration,
// or ClipEvent for the whole event.
#pragma once
#include "engine/motion/clip.h"
#include "engine/scene/component.h"

namespace operation {
// A function that calls a certain operation, such as BattleEvent, on a component. It returns false if the component's
// class doesn't have this operation.
using Call = std::function<bool(Component&, const ClipEvent&)>;

bool add(const char* name, Call call);
bool isKnown(const Text& name);  // some component class has an operation of this name

// Calls the event's operation on every component of the object that has it.
void call(const SceneObject& object, const ClipEvent& event);

// Returns the argument for an operation's parameter of the type T: the event's text, value or number, or the
// whole event.
template <class T>
T parameter(const ClipEvent& event) {
  if constexpr (std::same_as<T, ClipEvent>) return event;
  else if constexpr (std::same_as<T, Text>) return event.text;
  else if constexpr (std::is_floating_point_v<T>) return event.value;
  else if constexpr (std::is_enum_v<T>)
    return event.text.empty() ? static_cast<T>(event.number) : enumOf<T>(event.text);
  else return static_cast<T>(event.number);
}

// Returns a function that calls this method on a component of the class T. `Owner`, the class that declares the
// method, can be a base class of T.
template <class T, class Owner, class Result, class... Parameters>
Call callOf(Result (Owner::*method)(Parameters...)) {
  return [method](Component& component, const ClipEvent& event) {
    auto* owner = dynamic_cast<T*>(&component);
    if (!owner) return false;

    (owner->*method)(parameter<std::remove_cvref_t<Parameters>>(event)...);
    return true;
  };
}
}  // namespace operation

#define OPERATION(T, method) \
  [[maybe_unused]] static const bool operationOf##T##method = operation::add(#method, operation::callOf<T>(&T::method))
