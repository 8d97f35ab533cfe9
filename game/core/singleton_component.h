// Scene components of which there is one, whatever screen is open: the hub, sound, texts, timers.
//
//   class SoundManager : public SingletonComponent<SoundManager> {
//    public:
//     COMPONENT(SoundManager, Component);
//   SoundManager::Instance().PlayMusic(…);
//
// One that stands in a template registers itself when it is created; one that no template holds is made at its first
// use, on an object of its own at the scene's root. A class that overrides created() calls
// SingletonComponent::created().
#pragma once
#include <typeindex>

#include "engine/scene/component.h"

class SingletonComponents : public Component {
 public:
  // Destroys the scene object of every registered component; the next use makes a fresh one.
  static void DestroyAll();

 protected:
  static Ref<Component> Registered(std::type_index type);
  static void Register(std::type_index type, Component& component);
  static SceneObject& Root();
  static Text NameOf(const Type& type) { return type.name; }
};

template <class T>
class SingletonComponent : public SingletonComponents {
 public:
  static T& Instance() {
    Create();
    return static_cast<T&>(*Registered(typeid(T)));
  }

  static void Create() {
    if (Registered(typeid(T))) return;
    if (auto placed = Root().template first<T>()) return Register(typeid(T), *placed);
    auto component = Root().addChild(NameOf(T::type()))->template add<T>();
    Register(typeid(T), *component);
  }

  void created() override { RegisterSelf(); }

 protected:
  void RegisterSelf() {
    if (!Registered(typeid(T))) Register(typeid(T), *this);
  }
};
