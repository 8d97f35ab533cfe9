// Who makes an object: a function, the platform of this build, or its constructor, once for the whole run.
#pragma once
#include <functional>

#include "engine/core/base.h"

namespace Pellion {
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

template <class T>
class LambdaFactory : public IFactory<T> {
 public:
  explicit LambdaFactory(std::function<T()> factory) : _factory(std::move(factory)) {}
  T Create() const override { return _factory(); }

 private:
  std::function<T()> _factory;
};

template <class T>
class PlatformFactory : public IFactory<T> {
 public:
  using Factory = Ptr<IFactory<T>>;
  PlatformFactory(Factory android, Factory ios, Factory editor) : _android(android), _ios(ios), _editor(editor) {}
  T Create() const override { return (Platform::IsEditor ? _editor : Platform::IsIos ? _ios : _android)->Create(); }

 private:
  Factory _android, _ios, _editor;
};

// The one T of the process, known as a V.
template <class T, class V = T>
struct InstanceTemplate {
  static V& Instance() {
    static T instance;
    return instance;
  }
};
}  // namespace Pellion
