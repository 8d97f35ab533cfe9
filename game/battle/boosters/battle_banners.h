// The banners that a battle shows across the screen, and the display that says whose move it is. If a function has
// the parameter `completeAction`, it shows a banner at once, and calls the action when the banner is gone:
//
//   pvpTurnHint->Init(1, next);           // against another player: "Move 1"
//   rageHint->ShowArena(cycle, next);     // against another player: "+20%" damage
//
//   rageHint->InitHunt(pack);             // in a hunt: once, before the first ShowHunt
//   rageHint->ShowHunt(cycle, next);
#pragma once
#include "engine/scene/component.h"

class Label;
struct BattleCharacterData;
struct BattlePack;

// Shows a sentence on a plate of the template Prefabs/Battle/News. The plate hides itself after some seconds.
void ShowNews(SceneObject& plate, const Text& words);

// The base class of banners for which the battle waits. A banner hides itself at the end of its animation. As soon
// as it is hidden, the action that was passed to Announce() runs, so that the battle can go on.
class BattleAnnouncement : public Component {
 public:
  COMPONENT(BattleAnnouncement, Component);
  void deactivated() override { Complete(); }

 protected:
  void Announce(std::function<void()> completeAction);

 private:
  void Complete();

  std::function<void()> _completeAction;
};

// Announces that all hits do more damage now, for example "+20%". This happens when a battle lasts for many rounds.
// The additional damage grows with each further round.
class HintBattleRageMode : public BattleAnnouncement {
 public:
  COMPONENT(HintBattleRageMode, BattleAnnouncement);

  // Announce how much additional damage all hits do in the round `cycle`. If there isn't any yet, or if it has been
  // announced already, show no banner, and run `completeAction` at once.
  void ShowArena(int cycle, std::function<void()> completeAction);
  void InitHunt(const Ptr<BattlePack>& data);
  void ShowHunt(int cycle, std::function<void()> completeAction);

 private:
  struct Rage {
    int startCycle;    // the first round with more damage
    int startPercent;  // the additional damage in that round
    int perCycle;      // how much is added with each further round, in per cent
  };
  void Show(int cycle, Rage rage, std::function<void()> completeAction);

  REQUIRED_FIELD(_percentText, Ref<Label>);
  int showedCycle = -1;
  int _startCycle = 0;                // in a hunt: the first round with more damage
  int _addPercent = 0;                // additional damage in a hunt, from a buff of the player
};

// Announces a move in a battle against another player. Each side has two moves in a row, so the banner shows "1" or
// "2".
class HintBattlePVPTurn : public BattleAnnouncement {
 public:
  COMPONENT(HintBattlePVPTurn, BattleAnnouncement);
  void Init(int turn, std::function<void()> completeAction);  // also shows the banner

 private:
  REQUIRED_FIELD(_turnText, Ref<Label>);
};

// Shows whose move it is in a battle against another player. A plate beside the text tells whether it is the first or
// the second move of this side.
class MatchPVPTurn : public Component {
 public:
  COMPONENT(MatchPVPTurn, Component);

  void Init(const Ptr<BattleCharacterData>& enemy);  // without an enemy, the display is hidden
  void SetTurn(bool isPlayer, int turn);
  void SetWaiting(bool isWaiting);  // shows "Your attack" in place of "Your turn" while the player can't draw

 private:
  void ReplaceTextDuringAttack();

  REQUIRED_FIELD(_turnText, Ref<Label>);
  REQUIRED_FIELD(_playerSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_enemySwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_playerTurnFirstSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_playerTurnSecondSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_enemyTurnFirstSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_enemyTurnSecondSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_fistIndicatorsSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_waitSwitch, Ref<SceneObject>);
  bool _isPlayer = true;
  bool _isWaiting = false;
};
