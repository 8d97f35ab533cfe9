// The corner of the map that counts the coins of Home Pier and all windmills. With premium one button fetches them all,
// and then rests for a minute.
#pragma once
#include "engine/scene/component.h"

class Button;
class Label;
class TimerItem;

class MapPremiumCollect : public Component {
 public:
  COMPONENT(MapPremiumCollect, Component);

  static inline double EngineCollectTime = -60;  // when it was last pressed, in real time

  void Init();
  void SetClickCollect(std::function<void()> action);
  void UpdateAfterCollect(uint64_t coins);

  void activated() override;

 private:
  Task<> CountCoins();

  REQUIRED_FIELD(_collectButton, Ref<Button>);
  REQUIRED_FIELD(_coinsText, Ref<Label>);
  REQUIRED_FIELD(_coinsIcon, Ref<SceneObject>);
  REQUIRED_FIELD(_timerSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_timerItem, Ref<TimerItem>);
  REQUIRED_FIELD(_notPremiumSwitch, Ref<SceneObject>);
  FIELD(_timerDelay, float) = 59;
};
