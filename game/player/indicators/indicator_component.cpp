#include "game/player/indicators/indicator_component.h"

#include <algorithm>

DESCRIBE_COMPONENT(IndicatorComponent);

void IndicatorExtensions::Show(const Ref<IndicatorComponent>& indicator, bool state) {
  if (indicator) indicator->object().setActive(state);
}

void IndicatorComponent::Listen(const std::type_info& signal) {
  if (_signals.empty()) IndicatorExtensions::Show(this, false);
  _signals.emplace(signal, false);
}

void IndicatorComponent::OnSignal(const IndicatorSignal& signal) {
  auto known = _signals.find(typeid(signal));
  if (!isAlive() || known == _signals.end()) return;
  known->second = signal.state;
  bool isLit = std::any_of(_signals.begin(), _signals.end(), [](const auto& entry) { return entry.second; });
  IndicatorExtensions::Show(this, isLit);
}
