// What clips may call by name on the components beside their animator:
//
//   OPERATION(AnimEvents, BattleEvent);
//
// in the component's source file. The operation takes nothing, a Text, an int, a float, an enumeration or the whole
// event.
#pragma once
#include "engine/motion/clip.h"
#include "engine/scene/component.h"

namespace operation {
using Call = std::function<bool(Component&, const ClipEvent&)>;     // false when it isn't this component's
bool add(const char* name, Call call);
bool isKnown(const Text& name);

// Calls it on every component of the object that has it.
void call(const SceneObject& object, const ClipEvent& event);

template <class T>
T parameter(const ClipEvent& event) {
  if constexpr (std::same_as<T, ClipEvent>) return event;
  else if constexpr (std::same_as<T, Text>) return event.text;
  else if constexpr (std::is_floating_point_v<T>) return event.value;
  else if constexpr (std::is_enum_v<T>)
    return event.text.empty() ? static_cast<T>(event.number) : enumOf<T>(event.text);
  else return static_cast<T>(event.number);
}

template <class T, class Owner, class Result, class... Parameters>
Call callOf(Result (Owner::*method)(Parameters...)) {
  return [method](Component& component, const ClipEvent& event) {
    auto* owner = dynamic_cast<T*>(&component);
    if (owner) (owner->*method)(parameter<std::remove_cvref_t<Parameters>>(event)...);
    return owner != nullptr;
  };
}
}  // namespace operation

#define OPERATION(T, method) \
  [[maybe_unused]] static const bool operationOf##T##method = operation::add(#method, operation::callOf<T>(&T::method))
