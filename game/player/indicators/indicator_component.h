// A red dot. It is visible while any of its signals is on.
//
//   dot->Add<MapRubyMineSignal, TowerFreeKeySignal>();     // single signals
//   dot->InitType(IndicatorMainType::home);                // or a whole group of them
#pragma once
#include "game/player/indicators/indicator_controller.h"

class IndicatorComponent : public Component {
 public:
  COMPONENT(IndicatorComponent, Component);

  // Adds all signals of a group.
  void InitType(IndicatorMainType type) { IndicatorController::AddIndicator(type, *this); }

  template <class... Signals>
  void Add() {
    (AddOne<Signals>(), ...);
  }

  // Runs when one of the signals has changed.
  virtual void OnSignal(const IndicatorSignal& signal);

  void destroyed() override { _signals.clear(); }

 private:
  template <class T>
  void AddOne() {
    Listen(typeid(T));
    // This brings the signal up to date, so that Subscribe hands over its present state.
    IndicatorController::IsSignal<T>();
    IndicatorController::SignalBus().Subscribe<T>(this, &IndicatorComponent::OnSignal, /*lastNotify=*/true);
  }
  void Listen(const std::type_info& signal);

  std::map<std::type_index, bool> _signals;  // the signals of this dot, and whether they are on
};

namespace IndicatorExtensions {
// Shows or hides a dot. Does nothing if the template has no dot.
void Show(const Ref<IndicatorComponent>& indicator, bool state);
}  // namespace IndicatorExtensions
