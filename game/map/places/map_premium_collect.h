// The block of the map's page that shows how many coins all bases of the player contain. If he has premium, a
// button claims all these coins at once. After a click, a countdown replaces the button for `_timerDelay` seconds.
#pragma once
#include "engine/scene/component.h"

class Button;
class Label;
class TimerItem;

class MapPremiumCollect : public Component {
 public:
  COMPONENT(MapPremiumCollect, Component);

  // Call this when the page opens, and again when premium or the bases have changed.
  void Init();
  // `action` must claim the coins of all bases, and then call UpdateAfterCollect with the number of coins.
  void SetClickCollect(std::function<void()> action);
  void UpdateAfterCollect(uint64_t coins);

  void activated() override { StartShowingCoins(); }

  // When the player last claimed all coins, by gameClock.real. Only UpdateAfterCollect() sets this time. -60 means
  // a minute before the start of the game. So the player can claim at once, because he only has to wait
  // `_timerDelay` (59) seconds after a claim.
  static inline double EngineCollectTime = -60;

 private:
  double SecondsUntilNextCollect() const;
  void StartShowingCoins();
  Task<> CountCoins();
  void ShowCoins();

  REQUIRED_FIELD(_collectButton, Ref<Button>);
  REQUIRED_FIELD(_coinsText, Ref<Label>);
  REQUIRED_FIELD(_coinsIcon, Ref<SceneObject>);
  REQUIRED_FIELD(_timerSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_timerItem, Ref<TimerItem>);
  REQUIRED_FIELD(_coinsLabel, Ref<SceneObject>);  // says what the number means, if there is no button that does
  FIELD(_timerDelay, float) = 59;                // seconds between two claims
};
