#include "game/player/indicators/indicator_component.h"

#include <algorithm>

DESCRIBE_COMPONENT(IndicatorComponent);

void IndicatorExtensions::Show(const Ref<IndicatorComponent>& indicator, bool state) {
  if (indicator) indicator->object().setActive(state);
}

// Adds a signal to this red dot. Until OnSignal is called for the signal, it counts as off. So the dot is hidden
// at first.
void IndicatorComponent::Listen(const std::type_info& signal) {
  bool isFirstSignal = _signals.empty();
  if (isFirstSignal) IndicatorExtensions::Show(this, false);
  _signals.emplace(signal, false);
}

// Called when a signal has been switched on or off. Shows the red dot while at least one of its signals is on. Each
// signal has a class of its own, so its type is the key.
void IndicatorComponent::OnSignal(const IndicatorSignal& signal) {
  if (!isAlive()) return;

  auto changed = _signals.find(typeid(signal));
  if (changed == _signals.end()) return;
  changed->second = signal.state;

  bool isAnyOn = std::ranges::any_of(_signals, [](const auto& entry) { return entry.second; });
  IndicatorExtensions::Show(/*indicator=*/this, isAnyOn);
}
