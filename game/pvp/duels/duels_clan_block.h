// DuelsClanBlock shows the two clans of a duel, the score between them, and a countdown:
//
//   block->Init(allyClan, enemyClan);
//   if (secondsLeft > 0) block->SetTimer(secondsLeft, "STARTS IN");
//   else block->SetWaitMessage("THE DUEL STARTS IN A MOMENT");
//
// To show only the clans and the score, call ShowTimer(false) in place of the last two.
#pragma once
#include "engine/scene/component.h"

class ClanEmblem;
class Label;
class ProgressBar;
class SquareButtons;
class TimerItem;
struct Clan;

// Shows one of the two clans of a duel.
class DuelsClanItem : public Component {
 public:
  COMPONENT(DuelsClanItem, Component);

  // Hides the item if `clan` is null.
  void Init(const Ptr<Clan>& clan);

 private:
  REQUIRED_FIELD(_clanEmblem, Ref<ClanEmblem>);
  REQUIRED_FIELD(_clanName, Ref<Label>);
  REQUIRED_FIELD(_rating, Ref<Label>);
};

class DuelsClanBlock : public Component {
 public:
  COMPONENT(DuelsClanBlock, Component);

  // Shows both clans. If `enemyClan` is null, the block shows that the server is looking for an opponent.
  void Init(const Ptr<Clan>& allyClan, const Ptr<Clan>& enemyClan);
  // Starts the countdown and shows a caption. If `text` is empty, the caption doesn't change.
  void SetTimer(int expTime, const Text& text);
  // Shows a text instead of the countdown.
  void SetWaitMessage(const Text& text);
  void ShowTimer(bool state);  // shows or hides the part with the countdown; it is visible at first
  void SetClickClan(std::function<void(Text clanId)> action) { _clickClanAction = std::move(action); }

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
