// Publish and subscribe by the type of the value. Every channel keeps the last value sent, so that a listener which
// joins late can have it at once. Listeners stay until the whole bus is cleared or their owner is gone.
#pragma once
#include <typeindex>

#include "engine/core/action.h"

class SignalBus {
 public:
  struct ISignal {
    virtual ~ISignal() = default;
    virtual void Clear() = 0;
  };

  // The channel of one type.
  template <class T>
  class Signal : public ISignal {
   public:
    // The same method of the same object joins once.
    template <class Owner, class Value>
    void Add(Owner* owner, void (Owner::*method)(Value)) {
      auto name = Action<>::key(method);
      if (!_actionsType.has(owner, name)) _actionsType.add(owner, [owner, method](const T& data) { (owner->*method)(data); }, name);
    }
    template <class Owner>
    void Add(Owner* owner, void (Owner::*method)()) {
      if (!_actions.has(owner, method)) _actions.add(owner, method);
    }
    template <class Owner, class Value>
    void Remove(Owner* owner, void (Owner::*method)(Value)) {
      _actionsType.remove(owner, Action<>::key(method));
    }
    template <class Owner>
    void Remove(Owner* owner, void (Owner::*method)()) {
      _actions.remove(owner, method);
    }
    void Clear() override {
      _actionsType.clear();
      _actions.clear();
    }
    void Invoke(const T& data) {
      auto kept = _lastData = make<T>(data);
      _actionsType(*kept);
      _actions();
    }
    const Ptr<T>& LastData() const { return _lastData; }

   private:
    Ptr<T> _lastData;
    Action<const T&> _actionsType;
    Action<> _actions;
  };

  template <class T>
  void Fire(const T& data = T()) {
    channel<T>()->Invoke(data);
  }

  // `lastNotify`: hand over the last value now, also to a listener that had joined before.
  template <class T, class Owner, class Value>
  void Subscribe(Owner* owner, void (Owner::*method)(Value), bool lastNotify = false) {
    auto signal = channel<T>();
    signal->Add(owner, method);
    if (auto last = signal->LastData(); last && lastNotify) (owner->*method)(*last);
  }
  // For listeners that don't need the value. Gives the channel when this call has made it.
  template <class T, class Owner>
  std::shared_ptr<Signal<T>> Subscribe(Owner* owner, void (Owner::*method)(), bool lastNotify = false) {
    bool isNew = !_listeners.contains(typeid(T));
    auto signal = channel<T>();
    signal->Add(owner, method);
    if (signal->LastData() && lastNotify) (owner->*method)();
    return isNew ? signal : nullptr;
  }

  // The last value, or none.
  template <class T>
  Ptr<T> Get() const {
    auto found = _listeners.find(typeid(T));
    return found == _listeners.end() ? nullptr : static_cast<Signal<T>&>(*found->second).LastData();
  }

  void Clear() {
    for (const auto& [type, signal] : std::exchange(_listeners, {})) signal->Clear();
  }

 private:
  template <class T>
  std::shared_ptr<Signal<T>> channel() {
    auto& signal = _listeners[typeid(T)];
    if (!signal) signal = std::make_shared<Signal<T>>();
    return std::static_pointer_cast<Signal<T>>(signal);
  }

  std::map<std::type_index, std::shared_ptr<ISignal>> _listeners;
};
