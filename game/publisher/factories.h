// Three ways to create an object:
//
//   LambdaFactory      calls a function
//   PlatformFactory    uses another factory on each platform
//   InstanceTemplate   creates one object that the whole program shares
#pragma once
#include <functional>

#include "engine/core/base.h"

namespace Pellion {
// The platform of this build. The values are fixed, because this is the Android version of the game. A version for
// another platform would need other values.
struct Platform {
  static constexpr bool IsEditor = false;
  static constexpr bool IsAndroid = true;
  static constexpr bool IsIos = false;
};

template <class T>
struct IFactory {
  virtual ~IFactory() = default;
  virtual T Create() const = 0;
};

// Creates objects by calling a function:
//
//   LambdaFactory<Ptr<Store>> factory([] { return make<Store>(); });
//   Ptr<Store> store = factory.Create();
template <class T>
class LambdaFactory : public IFactory<T> {
 public:
  explicit LambdaFactory(std::function<T()> factory) : _factory(std::move(factory)) {}
  T Create() const override { return _factory(); }

 private:
  std::function<T()> _factory;
};

// Contains a factory for each platform. Create() calls the one for the platform of this build.
template <class T>
class PlatformFactory : public IFactory<T> {
 public:
  using Factory = Ptr<IFactory<T>>;
  PlatformFactory(Factory android, Factory ios, Factory editor) : _android(android), _ios(ios), _editor(editor) {}

  T Create() const override {
    if (Platform::IsEditor) return _editor->Create();
    if (Platform::IsIos) return _ios->Create();
    return _android->Create();
  }

 private:
  Factory _android, _ios, _editor;
};

// If you derive a class from this one, as in `struct Clock : InstanceTemplate<Clock>`, Clock::Instance() returns a
// Clock that the whole program shares. If V is a base class of T, Instance() returns the object as a V.
template <class T, class V = T>
struct InstanceTemplate {
  static V& Instance() {
    static T instance;
    return instance;
  }
};
}  // namespace Pellion
