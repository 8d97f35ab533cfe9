// The first tab of DuelsPopup. It shows the two clans. While the duel runs, it also shows the player's next
// rival. Before and after a duel, it shows how long the player has to wait for the next one.
#pragma once
#include "game/ui/popups/popup_page.h"

class Button;
class DuelsActivityPoolBlock;
class DuelsBattleBlock;
class DuelsClanBlock;
class DuelsFinishBlock;
class Label;
class LocalizedText;
struct Clan;
struct DuelsPack;
struct MainPack;

class DuelsStartPage : public PopupPage {
 public:
  using Done = std::function<void()>;
  using Purchase = std::function<void(Done complete)>;  // buys something, and calls `complete` afterwards
  COMPONENT(DuelsStartPage, PopupPage);

  void Init(const Ptr<MainPack>& main, const Ptr<DuelsPack>& data);

  void SetClickBattle(Done action);
  void SetClickChangeRival(Purchase action);  // replaces the next rival by another one
  void SetClickSubHealth(Purchase action);    // weakens the next rival
  void SetClickProfile(const std::function<void(Text playerId)>& action);
  void SetClickClan(const std::function<void(Text clanId)>& action);
  void SetClickStats(Done action);         // lists the battles of this duel
  void SetClickPrevousStats(Done action);  // lists the battles of the previous duel

  void OnOpen() override;
  void OnFront() override;

 private:
  void UpdatePage();
  void ShowRunning();
  void ShowRival(bool isTimeLeft);
  void ShowWaiting();
  void ShowPrizes();
  void ShowRequirements();
  void ShowWaitingClans();
  void ShowWaitingTime();
  bool HasLastDuel() const;

  REQUIRED_FIELD(_nonactiveSwith, Ref<SceneObject>);  // shown while no duel is running
  REQUIRED_FIELD(_forbiddenSwith, Ref<SceneObject>);  // shown if the clan can't take part in duels
  REQUIRED_FIELD(_nonactiveStartSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_nonactiveClansBlock, Ref<DuelsClanBlock>);
  REQUIRED_FIELD(_prevousStatsBlock, Ref<SceneObject>);
  REQUIRED_FIELD(_prevousStatsButton, Ref<Button>);
  REQUIRED_FIELD(_activeSwith, Ref<SceneObject>);  // shown while a duel is running
  REQUIRED_FIELD(_battleBlock, Ref<DuelsBattleBlock>);
  REQUIRED_FIELD(_activeClansBlock, Ref<DuelsClanBlock>);
  REQUIRED_FIELD(_finishAttacksBlock, Ref<DuelsFinishBlock>);
  REQUIRED_FIELD(_statsButton, Ref<Button>);
  REQUIRED_FIELD(_noneInvolvementSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_finishAttacksSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_activityPoolBlock, Ref<DuelsActivityPoolBlock>);
  REQUIRED_FIELD(_lockPlayersText, List<Ref<LocalizedText>>);  // tell how many members a clan needs
  REQUIRED_FIELD(_lockMembersText, Ref<Label>);                // tells how many members the clan has
  REQUIRED_FIELD(_lockFortText, Ref<Label>);                   // "2/3": the fort's level, and the one that it needs
  REQUIRED_FIELD(_winPrizeText, Ref<Label>);                   // the trophies for a won battle
  REQUIRED_FIELD(_victoryPrizeText, Ref<Label>);               // the clan's tokens for a won duel
  REQUIRED_FIELD(_watchPrizeText, Ref<LocalizedText>);         // these tokens, for a player who doesn't take part
  Ptr<DuelsPack> _data;
  Ptr<MainPack> _main;
  Text _hiddenOpponent;  // the id of the opponent in the last duel, which the page no longer shows
};
