// The board with three quests and the chest that their keys open; once that is taken, the wait for the next ones. A
// popup for the day's quests, and a part of the arena's window for its own.
#pragma once
#include "game/progress/quests/quest_row.h"
#include "game/ui/popups/popup.h"

class TimerItem;
struct QuestPack;

class QuestPopup : public Popup {
 public:
  COMPONENT(QuestPopup, Popup);

  void Init(const Ptr<QuestPack>& record, QuestType type);
  void HideContent();
  void InitPanels();
  void ClaimQuestAward(int id);

  void SetClaimAward(QuestClaimAction action) { _claimAwardAction = std::move(action); }
  void SetClaimKey(QuestAction action) { _claimKeyAction = std::move(action); }
  void SetAdsRefresh(QuestAction action) { _adsRefreshAction = std::move(action); }
  void SetEndTimer(QuestAction action) { _endTimerAction = std::move(action); }

 private:
  void ShowQuestPanel();
  void ShowWaitPanel();
  void InitKeyQuest();
  void StartTimer(TimerItem& timer);
  bool CanRefresh() const;
  void OnClickClaimAward(int id);
  Ref<QuestRow> RowOf(int id) const;

  REQUIRED_FIELD(_questTimerItem, Ref<TimerItem>);
  REQUIRED_FIELD(_waitTimerItem, Ref<TimerItem>);
  REQUIRED_FIELD(_questRows, List<Ref<QuestRow>>);
  REQUIRED_FIELD(_keyQuestRows, Ref<QuestRow>);
  REQUIRED_FIELD(_waitQuestSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_processQuestSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_adsRefreshButton, Ref<Button>);

  Ptr<QuestPack> _questData;
  QuestType _questType = QuestType::none;
  QuestClaimAction _claimAwardAction;
  QuestAction _claimKeyAction, _adsRefreshAction, _endTimerAction;
};
