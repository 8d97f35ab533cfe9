#include "game/core/singleton.h"

#include "engine/scene/scene.h"
#include "game/core/singleton_component.h"

namespace {
List<void (*)()>& made() {
  static List<void (*)()> made;
  return made;
}

std::map<std::type_index, Ref<Component>>& Registry() {
  static auto* registry = new std::map<std::type_index, Ref<Component>>;
  return *registry;
}
}  // namespace

void singletons::add(void (*forget)()) { made().push_back(forget); }

void ResetSingletons() {
  while (!made().empty()) {
    auto forget = made().back();
    made().pop_back();
    forget();
  }
}

// Somebody else may have destroyed the component: then it no longer counts.
Ref<Component> SingletonComponents::Registered(std::type_index type) {
  auto found = Registry().find(type);
  return found != Registry().end() && found->second ? found->second : nullptr;
}

void SingletonComponents::Register(std::type_index type, Component& component) { Registry()[type] = &component; }

SceneObject& SingletonComponents::Root() { return Scene::current().root(); }

void SingletonComponents::DestroyAll() {
  for (const auto& [type, component] : std::exchange(Registry(), {}))
    if (component) component->object().destroy();
}
