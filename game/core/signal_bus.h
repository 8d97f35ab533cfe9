// SignalBus sends a value to all objects that have subscribed to the type of the value:
//
//   bus.Subscribe<ClanKickSignal>(this, &ClanButton::OnKick);        // void OnKick(ClanKickSignal signal);
//   bus.Fire(ClanKickSignal(true));
//
// There is one channel for each type. A channel remembers the last value that was sent, so a new listener can ask
// for it. A subscription ends when its owner is destroyed, or with Clear().
#pragma once
#include <any>
#include <typeindex>

#include "engine/core/action.h"

class SignalBus {
 public:
  // The listeners for one type of value, and the last value that was sent. Don't use this class directly: the
  // functions of SignalBus find the right Signal and call it.
  class Signal {
   public:
    using Typed = std::function<void(const std::any& data)>;

    // Adds a listener. `name` identifies the subscribed method (see Action::key()). If the owner has subscribed
    // this method already, nothing happens.
    void Add(Object* owner, const void* name, Typed action);
    void Add(Object* owner, const void* name, std::function<void()> action);
    void Remove(const Object* owner, const void* name);
    void Clear();

    // Remembers the value, and calls all listeners.
    void Invoke(std::any data);

    const std::any& LastData() const { return _lastData; }
    // Calls one listener with the last value. Does nothing if no value has been sent yet.
    void InvokeLast(const Typed& action) const;
    void InvokeLast(const std::function<void()>& action) const;

   private:
    std::any _lastData;
    Action<const std::any&> _actionsType;        // the listeners that take the value
    Action<> _actions;                           // the listeners that don't need it
  };

  // Sends a value to the listeners of its type.
  template <class T>
  void Fire(const T& data = T()) {
    Channel(typeid(T))->Invoke(data);
  }

  // Calls `method` with each value that is sent from now on. If `lastNotify` is true, it is also called at once
  // with the last value that was sent before.
  template <class T, class Owner, class Value>
  void Subscribe(Owner* owner, void (Owner::*method)(Value), bool lastNotify = false) {
    Signal::Typed action = [owner, method](const std::any& data) { (owner->*method)(*std::any_cast<T>(&data)); };
    AddListener(typeid(T), owner, Action<>::key(method), action, lastNotify);
  }

  // Calls `method`, which has no parameter, whenever a value of type T is sent. If `lastNotify` is true, and a
  // value was sent before, `method` is also called at once. You can ignore the result: it is the new Signal if
  // nobody has subscribed to the type before, and otherwise null.
  template <class T, class Owner>
  Ptr<Signal> Subscribe(Owner* owner, void (Owner::*method)(), bool lastNotify = false) {
    bool isNewChannel = !_listeners.contains(typeid(T));

    std::function<void()> action = [owner, method] { (owner->*method)(); };
    AddListener(typeid(T), owner, Action<>::key(method), action, lastNotify);

    return isNewChannel ? Channel(typeid(T)) : nullptr;
  }

  // Returns the last value that was sent, or null. The pointer is valid until the next value is sent.
  template <class T>
  const T* Get() const {
    return std::any_cast<T>(LastOf(typeid(T)));
  }

  // Removes all listeners, and forgets all values that were sent.
  void Clear();

 private:
  // `Listener` is one of the two function types that Signal::Add() accepts.
  template <class Listener>
  void AddListener(const std::type_info& type, Object* owner, const void* name, const Listener& action,
                   bool lastNotify) {
    Ptr<Signal> channel = Channel(type);
    channel->Add(owner, name, action);
    if (lastNotify) channel->InvokeLast(action);
  }

  Ptr<Signal> Channel(const std::type_info& type);       // creates the channel if necessary
  const std::any* LastOf(const std::type_info& type) const;

  std::map<std::type_index, Ptr<Signal>> _listeners;     // the channels by type
};
