// A red dot: it shows while any of the signals that it listens to is on.
#pragma once
#include "game/player/indicators/indicator_controller.h"

class IndicatorComponent : public Component {
 public:
  COMPONENT(IndicatorComponent, Component);

  std::function<void()> EnableAction;      // after every signal that leaves it lit
  std::function<void()> DissableAction;    // after every signal that leaves it dark

  // Listens to all that concerns this part of the game.
  void InitType(IndicatorMainType type) { IndicatorController::AddIndicator(type, *this); }
  // Listens to these signals; a state that was fired before counts at once.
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
    IndicatorController::SignalBus().Subscribe<T>(this, &IndicatorComponent::OnSignal, true);
  }
  void Listen(const std::type_info& signal);

  std::map<std::type_index, bool> _signals;
};

namespace IndicatorExtensions {
void Show(const Ref<IndicatorComponent>& indicator, bool state);
}
