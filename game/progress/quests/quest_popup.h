// Shows a list of three quests, and a chest. The player opens the chest with the keys that he gets for the
// quests. When he has claimed the chest, the popup shows the time until the next list. This class is used as a
// popup for the daily quests, and as a part of the arena's window.
//
// QuestController::Show sets the callbacks and calls Init. Each callback sends a request, and updates the popup
// when the server has answered:
//
//   popup->SetClaimKey([](const QuestRedraw& redraw) { …; CallIfSet(redraw); });
//   popup->SetClaimAward([](int questId, const QuestRedraw& redraw) { …; CallIfSet(redraw); });
//   popup->Init(quests, QuestType::common);
#pragma once
#include "game/progress/quests/quest_actions.h"
#include "game/progress/quests/quest_row.h"
#include "game/ui/popups/popup.h"

class TimerItem;
struct QuestPack;

class QuestPopup : public Popup {
 public:
  COMPONENT(QuestPopup, Popup);

  void Init(const Ptr<QuestPack>& record, QuestType type);
  void HideContent();                              // hides the quests until they have been loaded

  // Set what happens when the player claims the reward of a quest, when he opens the chest with his keys, when he
  // has watched a video to get new quests at once, and when the time for the quests is over.
  void SetClaimAward(QuestClaimAction action) { _claimAwardAction = std::move(action); }
  void SetClaimKey(QuestAction action) { _claimKeyAction = std::move(action); }
  void SetAdsRefresh(QuestAction action) { _adsRefreshAction = std::move(action); }
  void SetEndTimer(QuestAction action) { _endTimerAction = std::move(action); }

 private:
  void InitPanels();  // shows the list again after a change
  void ClaimQuestAward(int id);  // claims nothing; shows the quest and the chest after a claim
  void ShowQuestPanel();
  void ShowWaitPanel();
  void InitKeyQuest();
  void StartTimer(TimerItem& timer);
  bool CanRefresh() const;
  void OnClickRefresh();
  void ClaimAfterFlight(int id);
  void OnClickClaimAward(int id);
  Ref<QuestRow> RowOf(int id) const;

  REQUIRED_FIELD(_questTimerItem, Ref<TimerItem>);
  REQUIRED_FIELD(_waitTimerItem, Ref<TimerItem>);
  REQUIRED_FIELD(_questRows, List<Ref<QuestRow>>);
  REQUIRED_FIELD(_keyQuestRows, Ref<QuestRow>);  // the chest
  REQUIRED_FIELD(_waitQuestSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_processQuestSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_adsRefreshButton, Ref<Button>);

  Ptr<QuestPack> _questData;
  QuestType _questType = QuestType::none;
  QuestClaimAction _claimAwardAction;
  QuestAction _claimKeyAction, _adsRefreshAction, _endTimerAction;
};
