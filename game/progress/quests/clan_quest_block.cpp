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

void ClanQuestBlock::ShowQuestPanel() {
  if (!_data) return;
  bool hasQuests = !_data->data_clans.empty();
  int left = AppSettings::Global()->clans_quests_week_limit - _data->info_clans->count;
  show(_headerSwitch, true);
  show(_processQuestSwitch, hasQuests);
  show(_waitQuestSwitch, !hasQuests);
  _questRespad->Init(ResourceType::quests_clan, static_cast<uint64_t>(std::max(left, 0)));
  show(_resetButton, hasQuests);
  setClick(_resetButton, this, [this] { Do(_resetQuestAction, &ClanQuestBlock::ShowQuestPanel); });
  FillQuestRows(_questRows, _data->data_clans, QuestType::clans,
                [this](QuestRow& row, const auto& quest, const auto& saved) {
                  row.SetClickClaim([this, id = quest->qst_id] { OnClickClaimAward(id); });
                  row.InitClan(quest, *_data->info_clans, saved, true);
                });
  if (!hasQuests) InitWaitQuest();
  InitChestQuest();
}

void ClanQuestBlock::InitWaitQuest() {
  int price = AppSettings::Global()->clans_quests_buy_price;
  show(_buyQuestButton, price > 0);
  if (price > 0) {
    _buyButtonRespad->Init(ResourceType::ruby, static_cast<uint64_t>(price));
    ResourceButton::Create(_buyQuestButton, _buyButtonRespad,
                           [this] { Do(_buyQuestAction, &ClanQuestBlock::ShowQuestPanel); });
  }
  _timerReset->SetEndTimeAction([this] {
    if (_endTimerAction) _endTimerAction({});
  });
  _timerReset->Init(_data->info_clans->GetExpTime());
}

void ClanQuestBlock::InitChestQuest() {
  if (!_data) return;
  show(_questChestRow, true);
  _questChestRow->Init(_data->ChestOf(QuestType::clans), nullptr, false);
  _questChestRow->SetClickClaim([this] { Do(_claimChestAction, &ClanQuestBlock::InitChestQuest); });
}

// The redraw unlocks the rows.
void ClanQuestBlock::OnClickClaimAward(int id) {
  for (const auto& row : _questRows) row->LockButton(true);
  if (_claimAwardAction) _claimAwardAction(id, WhileAlive(this, &ClanQuestBlock::ShowQuestPanel));
}

void ClanQuestBlock::Do(const QuestAction& action, void (ClanQuestBlock::*draw)()) {
  if (action) action(WhileAlive(this, draw));
}
