// A red dot on a button. A signal is a reason to show it, for example that a reward is ready. The dot is visible
// while at least one of its signals is on.
//
//   dot->Add<MapRubyMineSignal, TowerFreeKeySignal>();     // single signals
//   dot->InitType(IndicatorMainType::home);                // or a whole group of them
#pragma once
#include "engine/scene/component.h"
#include "game/player/indicators/indicator_controller.h"

class IndicatorComponent : public Component {
 public:
  COMPONENT(IndicatorComponent, Component);

  // Adds all signals of the group `type`, for example those of the shop.
  void InitType(IndicatorMainType type) { IndicatorController::AddIndicator(type, *this); }

  template <class... Signals>
  void Add() {
    (AddOne<Signals>(), ...);
  }

  // Runs when one of the dot's signals has been switched on or off.
  virtual void OnSignal(const IndicatorSignal& signal);

  void destroyed() override { _signals.clear(); }

 private:
  template <class T>
  void AddOne() {
    Listen(typeid(T));
    // IsSignal also updates the signal. Subscribe then reports the new state to OnSignal at once.
    IndicatorController::IsSignal<T>();
    IndicatorController::SignalBus().Subscribe<T>(this, &IndicatorComponent::OnSignal, /*lastNotify=*/true);
  }
  void Listen(const std::type_info& signal);

  std::map<std::type_index, bool> _signals;  // the signals of this dot, and whether they are on
};

namespace IndicatorExtensions {
// Shows or hides a red dot directly, without a signal. Does nothing if `indicator` is null, because some templates
// have no dot.
void Show(const Ref<IndicatorComponent>& indicator, bool state);
}  // namespace IndicatorExtensions
