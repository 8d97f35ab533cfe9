// A red dot: it shows while any of the signals that it listens to is on.
#pragma once
#include "game/player/indicators/indicator_controller.h"

class IndicatorComponent : public Component {
 public:
  COMPONENT(IndicatorComponent, Component);

  // Listens to all that concerns this part of the game.
  void InitType(IndicatorMainType type) { IndicatorController::AddIndicator(type, *this); }
  // Listens to these signals; their present state counts at once.
  template <class... Signals>
  void Add() {
    (AddOne<Signals>(), ...);
  }
  virtual void OnSignal(const IndicatorSignal& signal);

  void destroyed() override { _signals.clear(); }

 private:
  template <class T>
  void AddOne() {
    Listen(typeid(T));
    IndicatorController::IsSignal<T>();      // so that it is told as it is now
    IndicatorController::SignalBus().Subscribe<T>(this, &IndicatorComponent::OnSignal, true);
  }
  void Listen(const std::type_info& signal);

  std::map<std::type_index, bool> _signals;
};

namespace IndicatorExtensions {
void Show(const Ref<IndicatorComponent>& indicator, bool state);
}
