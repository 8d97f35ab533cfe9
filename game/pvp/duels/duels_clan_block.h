// The two clans of a duel, each on the sail of its boat, with the score between them and a countdown.
#pragma once
#include "engine/scene/component.h"

class ClanEmblem;
class Label;
class ProgressBar;
class SquareButtons;
class TimerItem;
struct Clan;

class DuelsClanItem : public Component {
 public:
  COMPONENT(DuelsClanItem, Component);

  void Init(const Ptr<Clan>& clan);                        // hidden without one

 private:
  REQUIRED_FIELD(_clanEmblem, Ref<ClanEmblem>);
  REQUIRED_FIELD(_clanName, Ref<Label>);
  REQUIRED_FIELD(_rating, Ref<Label>);
};

class DuelsClanBlock : public Component {
 public:
  COMPONENT(DuelsClanBlock, Component);

  // Without an enemy one is being looked for.
  void Init(const Ptr<Clan>& allyClan, const Ptr<Clan>& enemyClan);
  void SetTimer(int expTime, const Text& text);            // an empty text leaves the caption as it is
  void SetWaitMessage(const Text& text);                   // in place of the countdown
  void ShowTimer(bool state);
  void SetClickClan(std::function<void(Text)> action) { _clickClanAction = std::move(action); }

 private:
  void SetClick(SquareButtons& button, const Ptr<Clan>& clan);
  void ShowScore(int allyWins, int enemyWins);

  REQUIRED_FIELD(_allyOpponentItem, Ref<DuelsClanItem>);
  REQUIRED_FIELD(_enemyOpponentItem, Ref<DuelsClanItem>);
  REQUIRED_FIELD(_searchSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_progressBar, Ref<ProgressBar>);
  REQUIRED_FIELD(_allyWins, Ref<Label>);
  REQUIRED_FIELD(_enemyWins, Ref<Label>);
  REQUIRED_FIELD(_timerItem, Ref<TimerItem>);
  REQUIRED_FIELD(_timerText, Ref<Label>);
  REQUIRED_FIELD(_timerSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_allyWinnerSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_enemyWinnerSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_messageTimerText, Ref<Label>);
  REQUIRED_FIELD(_enemyClanButton, Ref<SquareButtons>);
  REQUIRED_FIELD(_allyClanButton, Ref<SquareButtons>);
  std::function<void(Text)> _clickClanAction;
};
