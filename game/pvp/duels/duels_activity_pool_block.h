// Shows the latest battles of the running duel, one after the other. The winner stands on the left, the loser on
// the right. The battles come from SaveDuelActivityData.
#pragma once
#include "engine/core/color.h"
#include "engine/scene/component.h"

class Label;
class SkinCharacterItem;
class SquareButtons;
struct ActivityPoolData;

class DuelsActivityPoolBlock : public Component {
 public:
  COMPONENT(DuelsActivityPoolBlock, Component);

  // Shows the saved battles, and requests new ones at intervals.
  void Init();
  // Shows the saved battles again from the first one. Call this when the page becomes visible again.
  void StartShowCoroutine();
  void SetClickProfile(std::function<void(Text playerId)> action) { _clickProfileAction = std::move(action); }

 private:
  Task<> Refresh();
  void ShowNewBattles();
  Task<> ShowAll();
  void Show(const ActivityPoolData& battle);
  void ShowPlayers(const ActivityPoolData& battle);
  void SetClick(SquareButtons& button, const Text& id);

  REQUIRED_FIELD(_nickPlayerWin, Ref<Label>);
  REQUIRED_FIELD(_levelPlayerWin, Ref<Label>);
  REQUIRED_FIELD(_skinPlayerWin, Ref<SkinCharacterItem>);
  REQUIRED_FIELD(_nickPlayerLose, Ref<Label>);
  REQUIRED_FIELD(_levelPlayerLose, Ref<Label>);
  REQUIRED_FIELD(_skinPlayerLose, Ref<SkinCharacterItem>);
  FIELD(_allyColor, Color);
  FIELD(_enemyColor, Color);
  REQUIRED_FIELD(_leftButton, Ref<SquareButtons>);
  REQUIRED_FIELD(_rightButton, Ref<SquareButtons>);
  std::function<void(Text)> _clickProfileAction;
  uint64_t _shownTimestamp = 0;  // the timestamp of the battle that is shown
  bool _canGetNewData = true;    // false while Refresh runs, so that it runs only once
};
