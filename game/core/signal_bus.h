// Publish and subscribe by the type of the value. Every channel keeps the last value sent, so that a listener which
// joins late can have it at once. Listeners stay until the whole bus is cleared or their owner is gone.
#pragma once
#include <any>
#include <typeindex>

#include "engine/core/action.h"

class SignalBus {
 public:
  // The channel of one type. There are a hundred of them, so all are of one class.
  class Signal {
   public:
    using Typed = std::function<void(const std::any& data)>;

    // The same `name` of the same owner joins once.
    void Add(Object* owner, const void* name, Typed action);
    void Add(Object* owner, const void* name, std::function<void()> action);
    void Remove(const Object* owner, const void* name);
    void Clear();
    void Invoke(std::any data);
    const std::any& LastData() const { return _lastData; }
    // Hands over the last value, if there was one.
    void InvokeLast(const Typed& action) const;
    void InvokeLast(const std::function<void()>& action) const;

   private:
    std::any _lastData;
    Action<const std::any&> _actionsType;
    Action<> _actions;
  };

  template <class T>
  void Fire(const T& data = T()) {
    Channel(typeid(T))->Invoke(data);
  }

  // `lastNotify`: hand over the last value now, also to a listener that had joined before.
  template <class T, class Owner, class Value>
  void Subscribe(Owner* owner, void (Owner::*method)(Value), bool lastNotify = false) {
    Join(typeid(T), owner, method, &Unpack<T, Value>, lastNotify);
  }
  // For listeners that don't need the value. Gives the channel when this call has made it.
  template <class T, class Owner>
  Ptr<Signal> Subscribe(Owner* owner, void (Owner::*method)(), bool lastNotify = false) {
    bool isNew = !_listeners.contains(typeid(T));
    Join(typeid(T), owner, Action<>::key(method), std::function<void()>([owner, method] { (owner->*method)(); }),
         lastNotify);
    return isNew ? Channel(typeid(T)) : nullptr;
  }

  // The last value, or none; it lasts until the next one.
  template <class T>
  const T* Get() const {
    return std::any_cast<T>(LastOf(typeid(T)));
  }

  void Clear();

 private:
  template <class T, class Value>
  static Value Unpack(const std::any& data) {
    return *std::any_cast<T>(&data);
  }
  template <class Owner, class Value>
  void Join(const std::type_info& type, Owner* owner, void (Owner::*method)(Value), Value (*unpack)(const std::any&),
            bool lastNotify) {
    Signal::Typed action = [owner, method, unpack](const std::any& data) { (owner->*method)(unpack(data)); };
    Join(type, owner, Action<>::key(method), action, lastNotify);
  }
  template <class Listener>
  void Join(const std::type_info& type, Object* owner, const void* name, const Listener& action, bool lastNotify) {
    auto signal = Channel(type);
    signal->Add(owner, name, action);
    if (lastNotify) signal->InvokeLast(action);
  }
  Ptr<Signal> Channel(const std::type_info& type);
  const std::any* LastOf(const std::type_info& type) const;

  std::map<std::type_index, Ptr<Signal>> _listeners;
};
