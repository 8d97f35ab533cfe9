// The first tab of DuelsPopup. It shows the two clans. While the duel runs, it also shows the player's next rival.
// Before and after a duel, it shows how long the player has to wait for the next one.
#pragma once
#include "game/ui/popups/popup_page.h"

class Button;
class DuelsActivityPoolBlock;
class DuelsBattleBlock;
class DuelsClanBlock;
class DuelsFinishBlock;
class LocalizedText;
struct Clan;
struct DuelsPack;
struct MainPack;

class DuelsStartPage : public PopupPage {
 public:
  COMPONENT(DuelsStartPage, PopupPage);

  void Init(const Ptr<MainPack>& main, const Ptr<DuelsPack>& data);

  // Set the callbacks of the battle block on this object.
  DuelsBattleBlock& BattleBlock() const;
  void SetClickProfile(const std::function<void(Text)>& action);
  void SetClickClan(const std::function<void(Text)>& action);
  void SetClickStats(std::function<void()> action);
  void SetClickPrevousStats(std::function<void()> action);

  void OnOpen() override;
  void OnFront() override;

 private:
  void UpdatePage();
  void ShowRunning();
  void ShowWaiting();
  void ShowWaitingClans();
  void ShowWaitingTime();
  bool HasLastDuel() const;

  REQUIRED_FIELD(_nonactiveSwith, Ref<SceneObject>);
  REQUIRED_FIELD(_forbiddenSwith, Ref<SceneObject>);
  REQUIRED_FIELD(_nonactiveStartSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_nonactiveClansBlock, Ref<DuelsClanBlock>);
  REQUIRED_FIELD(_prevousStatsBlock, Ref<SceneObject>);
  REQUIRED_FIELD(_prevousStatsButton, Ref<Button>);
  REQUIRED_FIELD(_activeSwith, Ref<SceneObject>);
  REQUIRED_FIELD(_battleBlock, Ref<DuelsBattleBlock>);
  REQUIRED_FIELD(_activeClansBlock, Ref<DuelsClanBlock>);
  REQUIRED_FIELD(_finishAttacksBlock, Ref<DuelsFinishBlock>);
  REQUIRED_FIELD(_statsButton, Ref<Button>);
  REQUIRED_FIELD(_noneInvolvementSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_finishAttacksSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_activityPoolBlock, Ref<DuelsActivityPoolBlock>);
  REQUIRED_FIELD(_lockPlayersText, List<Ref<LocalizedText>>);  // tell how many members a clan needs
  Ptr<DuelsPack> _data;
  Ptr<MainPack> _main;
  Text _hiddenOpponent;  // the id of a clan whose duel is over, and whose result the player has seen
};
