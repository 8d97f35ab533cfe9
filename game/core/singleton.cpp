#include "game/core/singleton.h"

#include "engine/scene/scene.h"
#include "game/core/singleton_component.h"

namespace {
// Each function destroys one singleton. The list is in the order in which the singletons were created.
List<singletons::DestroyFunction>& DestroyFunctions() {
  static List<singletons::DestroyFunction> functions;
  return functions;
}

using ComponentsByType = std::map<std::type_index, Ref<Component>>;

// Returns the component of each class that derives from SingletonComponent.
ComponentsByType& Registry() {
  static auto* registry = new ComponentsByType;  // never destroyed, so that it can be used until the process ends
  return *registry;
}
}  // namespace

void singletons::addDestroyFunction(DestroyFunction destroy) { DestroyFunctions().push_back(destroy); }

void ResetSingletons() {
  auto& functions = DestroyFunctions();

  // The destructor of a singleton may create another singleton. So the loop runs until the list is empty.
  while (!functions.empty()) {
    auto destroyNewest = functions.back();
    functions.pop_back();
    destroyNewest();
  }
}

// Returns null if no component of this type is registered, or if the registered one has been destroyed.
Ref<Component> SingletonComponents::Registered(std::type_index type) {
  auto found = Registry().find(type);
  if (found == Registry().end()) return nullptr;

  const auto& component = found->second;
  return component ? component : nullptr;
}

void SingletonComponents::Register(std::type_index type, Component& component) { Registry()[type] = &component; }

SceneObject& SingletonComponents::Root() { return Scene::current().root(); }

void SingletonComponents::DestroyAll() {
  // The registry is emptied first, because a component that is being destroyed may register a new one.
  auto components = std::exchange(Registry(), {});
  for (const auto& [type, component] : components) {
    if (component) component->object().destroy();
  }
}
