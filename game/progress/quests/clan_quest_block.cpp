#include "game/progress/quests/clan_quest_block.h"

#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/config/files/global_setting_data.h"
#include "game/core/while_alive.h"
#include "game/progress/quests/quest_requests.h"
#include "game/ui/resources/resource_button.h"
#include "game/ui/resources/resource_pad.h"
#include "game/ui/widgets/timer_item.h"

DESCRIBE_COMPONENT(ClanQuestBlock);

void ClanQuestBlock::Init(const Ptr<QuestPack>& record) {
  _data = record;
  show(_lockSwitch, record == nullptr);
  show(_questSwitch, record != nullptr);
  ShowQuestPanel();
}

void ClanQuestBlock::HideContent() {
  show(List<Ref<SceneObject>>{_waitQuestSwitch, _processQuestSwitch, _headerSwitch}, false);
  show(_questChestRow, false);
}

// Shows the clan's current quest, or the time until the next one. Also shows the clan's chest.
void ClanQuestBlock::ShowQuestPanel() {
  if (!_data) return;

  bool hasQuest = !_data->data_clans.empty();
  show(_headerSwitch, true);  // HideContent() has hidden it until the quests are loaded
  show(_processQuestSwitch, hasQuest);
  show(_waitQuestSwitch, !hasQuest);

  ShowQuestsLeft();
  ShowResetButton(hasQuest);
  FillRows();
  if (!hasQuest) InitWaitQuest();
  InitChestQuest();
}

// Shows or hides the button that replaces the clan's current quest for rubies.
void ClanQuestBlock::ShowResetButton(bool hasQuest) {
  show(_resetButton, hasQuest);
  _resetPrice->Init(ResourceType::ruby, static_cast<uint64_t>(AppSettings::Global()->clans_quests_change_price));
  setClick(_resetButton, this, [this] { RunAction(_resetQuestAction, /*redraw=*/&ClanQuestBlock::ShowQuestPanel); });
}

// Shows how many quests the clan can still start this week.
void ClanQuestBlock::ShowQuestsLeft() {
  int questsLeft = AppSettings::Global()->clans_quests_week_limit - _data->info_clans->count;
  _questRespad->Init(ResourceType::quests_clan, static_cast<uint64_t>(std::max(questsLeft, 0)));
}

void ClanQuestBlock::FillRows() {
  auto initRow = [this](QuestRow& row, const Ptr<QuestData>& quest, const Ptr<QuestData>& lastSeen) {
    row.SetClickClaim([this, id = quest->qst_id] { OnClickClaimAward(id); });
    row.InitClan(quest, *_data->info_clans, lastSeen, /*isAnimated=*/true);
  };
  FillQuestRows(_questRows, _data->data_clans, QuestType::clans, initRow);
}

// Shows the time until the next quest, and the coins and clan tokens that it will bring. If the next quest can be
// bought, also shows a button for that.
void ClanQuestBlock::InitWaitQuest() {
  int price = AppSettings::Global()->clans_quests_buy_price;
  show(_buyQuestButton, price > 0);
  if (price > 0) SetBuyButton(price);

  if (_coinsAwardResPad) _coinsAwardResPad->Init(ResourceType::coins, _data->info_clans->collect_coins);
  if (_tokenAwardResPad)
    _tokenAwardResPad->Init(ResourceType::clan_tokens, AppSettings::Global()->clans_quests_collect_tokens);

  _timerReset->SetEndTimeAction([this] { ForgetCachedQuests(); });
  _timerReset->Init(_data->info_clans->GetExpTime());
}

// Removes the old list of quests from the cache. The page stays as it is, and shows the new list when it opens
// again.
void ClanQuestBlock::ForgetCachedQuests() {
  if (_endTimerAction) _endTimerAction(/*redraw=*/{});
}

void ClanQuestBlock::SetBuyButton(int price) {
  _buyButtonRespad->Init(ResourceType::ruby, static_cast<uint64_t>(price));
  auto buy = [this] { RunAction(_buyQuestAction, /*redraw=*/&ClanQuestBlock::ShowQuestPanel); };
  ResourceButton::Create(_buyQuestButton, _buyButtonRespad, buy);
}

void ClanQuestBlock::InitChestQuest() {
  if (!_data) return;

  show(_questChestRow, true);
  _questChestRow->Init(_data->ChestOf(QuestType::clans), /*lastSeen=*/nullptr, /*isAnimated=*/false);
  _questChestRow->SetClickClaim([this] { RunAction(_claimChestAction, /*redraw=*/&ClanQuestBlock::InitChestQuest); });
}

// Claims the reward of a quest. The buttons are locked until ShowQuestPanel() runs after the request.
void ClanQuestBlock::OnClickClaimAward(int id) {
  for (const auto& row : _questRows) row->LockButton(true);
  if (_claimAwardAction) _claimAwardAction(id, WhileAlive(this, &ClanQuestBlock::ShowQuestPanel));
}

// Runs the action, and updates the block by `redraw` when the action has finished.
void ClanQuestBlock::RunAction(const QuestAction& action, void (ClanQuestBlock::*redraw)()) {
  if (action) action(WhileAlive(this, redraw));
}
