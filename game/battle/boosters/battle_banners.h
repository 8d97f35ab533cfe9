// What a battle announces across the screen, and whose move it is.
#pragma once
#include "engine/scene/component.h"

class Gadget;
class Image;
class Label;
struct BattleCharacterData;
struct BattlePack;

// It hides itself after a moment; however it goes, the battle then goes on.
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

// It is getting late: everybody hits harder, and with each round more so.
class HintBattleRageMode : public BattleAnnouncement {
 public:
  COMPONENT(HintBattleRageMode, BattleAnnouncement);

  // Once for each late round; otherwise the action runs at once.
  void ShowArena(int cycle, std::function<void()> completeAction);
  void InitHunt(const Ptr<BattlePack>& data);
  void ShowHunt(int cycle, std::function<void()> completeAction);

 private:
  struct Rage {
    int startCycle, startPercent, perCycle;
  };
  void Show(int cycle, Rage rage, std::function<void()> completeAction);

  REQUIRED_FIELD(_percentText, Ref<Label>);
  int showedCycle = -1;
  int _startCycle = 0, _addPercent = 0;
};

class HintBattlePVPTurn : public BattleAnnouncement {
 public:
  COMPONENT(HintBattlePVPTurn, BattleAnnouncement);
  void Init(int turn, std::function<void()> completeAction);

 private:
  REQUIRED_FIELD(_turnText, Ref<Label>);
};

// Against another player: who moves, and a glove for each move that he has left.
class MatchPVPTurn : public Component {
 public:
  COMPONENT(MatchPVPTurn, Component);

  void Init(const Ptr<BattleCharacterData>& enemy);        // hidden without one
  void SetTurn(bool isPlayer, int turn);

 private:
  REQUIRED_FIELD(_turnText, Ref<Label>);
  REQUIRED_FIELD(_playerSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_enemySwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_playerTurnFirstSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_playerTurnSecondSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_enemyTurnFirstSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_enemyTurnSecondSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_fistIndicatorsSwitch, Ref<SceneObject>);
};

// A gadget, large, before the colours of its element.
class BattleGadgetScreen : public Component {
 public:
  COMPONENT(BattleGadgetScreen, Component);

  void Init() { Hide(); }
  void ShowBack(const Gadget& gadget);
  void Hide() { _screenSwitch->setActive(false); }

 private:
  REQUIRED_FIELD(_screenSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_gadgetIcon, Ref<Image>);
  REQUIRED_FIELD(_fireBack, Ref<SceneObject>);
  REQUIRED_FIELD(_poisonBack, Ref<SceneObject>);
  REQUIRED_FIELD(_iceBack, Ref<SceneObject>);
  REQUIRED_FIELD(_electroBack, Ref<SceneObject>);
  REQUIRED_FIELD(_beastBack, Ref<SceneObject>);
  FIELD(_soundGadgetPopup, Text) = "Gadget_Popup";
};
