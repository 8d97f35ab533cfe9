#include "game/player/indicators/indicator_component.h"

#include <algorithm>

DESCRIBE_COMPONENT(IndicatorComponent);

void IndicatorExtensions::Show(const Ref<IndicatorComponent>& indicator, bool state) {
  if (indicator) indicator->object().setActive(state);
}

// Adds a signal, which is off until OnSignal reports it. A dot with signals starts hidden.
void IndicatorComponent::Listen(const std::type_info& signal) {
  bool isFirstSignal = _signals.empty();
  if (isFirstSignal) IndicatorExtensions::Show(this, false);
  _signals.emplace(signal, false);
}

void IndicatorComponent::OnSignal(const IndicatorSignal& signal) {
  if (!isAlive()) return;

  auto entry = _signals.find(typeid(signal));
  if (entry == _signals.end()) return;
  entry->second = signal.state;

  bool isAnyOn = std::ranges::any_of(_signals, [](const auto& other) { return other.second; });
  IndicatorExtensions::Show(this, isAnyOn);
}
