// SingletonComponent is the base of scene components that exist once, whichever screen is open: MainController,
// SoundManager, JsonLocalization.
//
//   class SoundManager : public SingletonComponent<SoundManager> {
//    public:
//     COMPONENT(SoundManager, Component);
//     …
//   };
//   SoundManager::Instance().Initialization();
//
// The component can be part of a template. Otherwise Instance() creates it on a new object below the root of the
// scene. A derived class that overrides created() must call SingletonComponent::created() there.
#pragma once
#include <typeindex>

#include "engine/scene/component.h"

// The part of SingletonComponent that doesn't depend on the type of the component: a registry with one component for
// each type.
class SingletonComponents : public Component {
 public:
  // Destroys the scene objects of all singleton components. Instance() then creates new ones.
  static void DestroyAll();

 protected:
  static Ref<Component> Registered(std::type_index type);
  static void Register(std::type_index type, Component& component);
  static SceneObject& Root();
};

template <class T>
class SingletonComponent : public SingletonComponents {
 public:
  static T& Instance() {
    Create();  // does nothing if the component exists
    return static_cast<T&>(*Registered(typeid(T)));
  }

  // Finds the component in the scene, or creates it. Instance() does this, too.
  static void Create() {
    if (Registered(typeid(T))) return;

    auto componentInScene = Root().template first<T>();
    if (componentInScene) {
      Register(typeid(T), *componentInScene);
      return;
    }

    auto newObject = Root().addChild(T::type().name);
    auto newComponent = newObject->template add<T>();
    Register(typeid(T), *newComponent);
  }

  void created() override { RegisterSelf(); }

 protected:
  // If there are several components of this type, the first one is the singleton.
  void RegisterSelf() {
    if (!Registered(typeid(T))) Register(typeid(T), *this);
  }
};
