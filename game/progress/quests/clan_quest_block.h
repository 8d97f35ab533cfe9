// The block with the clan's quests on the clan's page. It shows the current quest, how many quests are left this
// week, and a chest that opens when the clan has collected enough keys.
//
// QuestController::Show() fills the block. First it sets the five actions for the buttons and the timer, and then
// it calls Init. Each action sends a request, and calls `redraw` after the answer, which updates the block:
//
//   block->SetClickReset([](const std::function<void()>& redraw) { …; redraw(); });
//   …
//   block->Init(quests);
#pragma once
#include "game/progress/quests/quest_actions.h"
#include "game/progress/quests/quest_row.h"

class TimerItem;
struct QuestPack;

class ClanQuestBlock : public Component {
 public:
  COMPONENT(ClanQuestBlock, Component);

  void Init(const Ptr<QuestPack>& record);         // if `record` is null, the block is locked
  void HideContent();                              // hides the quests until they have been loaded

  // Set what the buttons do: replace the current quest by another one, claim its reward, or claim the chest.
  void SetClickReset(QuestAction action) { _resetQuestAction = std::move(action); }
  void SetClaimAward(QuestClaimAction action) { _claimAwardAction = std::move(action); }
  void SetClaimChest(QuestAction action) { _claimChestAction = std::move(action); }
  // Set what happens while the clan has no quest: when the player buys the next one, and when the waiting time
  // for it is over.
  void SetClickBuy(QuestAction action) { _buyQuestAction = std::move(action); }
  void SetEndTimer(QuestAction action) { _endTimerAction = std::move(action); }

 private:
  void ShowQuestPanel();
  void ShowQuestsLeft();
  void ShowResetButton(bool hasQuest);
  void FillRows();
  void InitWaitQuest();
  void SetBuyButton(int price);
  void ForgetCachedQuests();
  void InitChestQuest();
  void OnClickClaimAward(int id);
  void RunAction(const QuestAction& action, void (ClanQuestBlock::*redraw)());

  REQUIRED_FIELD(_lockSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_questSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_headerSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_waitQuestSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_processQuestSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_questRows, List<Ref<QuestRow>>);
  REQUIRED_FIELD(_questChestRow, Ref<QuestRow>);
  REQUIRED_FIELD(_resetButton, Ref<Button>);
  REQUIRED_FIELD(_resetPrice, Ref<ResourcePad>);
  REQUIRED_FIELD(_questRespad, Ref<ResourcePad>);
  REQUIRED_FIELD(_buyQuestButton, Ref<Button>);
  REQUIRED_FIELD(_buyButtonRespad, Ref<ResourcePad>);
  FIELD(_coinsAwardResPad, Ref<ResourcePad>);  // what the quest on sale will bring
  FIELD(_tokenAwardResPad, Ref<ResourcePad>);
  REQUIRED_FIELD(_timerReset, Ref<TimerItem>);

  Ptr<QuestPack> _data;
  QuestClaimAction _claimAwardAction;
  QuestAction _resetQuestAction, _claimChestAction, _buyQuestAction, _endTimerAction;
};
