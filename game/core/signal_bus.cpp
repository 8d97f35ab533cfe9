#include "game/core/signal_bus.h"

void SignalBus::Signal::Add(Object* owner, const void* name, Typed action) {
  if (!_actionsType.has(owner, name)) _actionsType.add(owner, std::move(action), name);
}

void SignalBus::Signal::Add(Object* owner, const void* name, std::function<void()> action) {
  if (!_actions.has(owner, name)) _actions.add(owner, std::move(action), name);
}

void SignalBus::Signal::Remove(const Object* owner, const void* name) {
  _actionsType.remove(owner, name);
  _actions.remove(owner, name);
}

void SignalBus::Signal::Clear() {
  _actionsType.clear();
  _actions.clear();
}

// Passes the value to all listeners. They get `data`, and not _lastData, because a listener may send the next value,
// which replaces _lastData.
void SignalBus::Signal::Invoke(std::any data) {
  _lastData = data;
  _actionsType(data);
  _actions();
}

void SignalBus::Signal::InvokeLast(const Typed& action) const {
  auto data = _lastData;         // a copy, because the listener may send the next value, which replaces _lastData
  if (data.has_value()) action(data);
}

void SignalBus::Signal::InvokeLast(const std::function<void()>& action) const {
  if (_lastData.has_value()) action();
}

Ptr<SignalBus::Signal> SignalBus::Channel(const std::type_info& type) {
  auto& channel = _listeners[type];
  if (!channel) channel = make<Signal>();
  return channel;
}

const std::any* SignalBus::LastOf(const std::type_info& type) const {
  auto found = _listeners.find(type);
  return found == _listeners.end() ? nullptr : &found->second->LastData();
}

void SignalBus::Clear() {
  auto channels = std::exchange(_listeners, {});
  for (const auto& [type, channel] : channels) channel->Clear();
}
