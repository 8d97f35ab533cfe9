#include "game/progress/quests/quest_popup.h"

#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/config/files/global_setting_data.h"
#include "game/config/text/localize_key.h"
#include "game/core/call.h"
#include "game/core/while_alive.h"
#include "game/progress/quests/quest_requests.h"
#include "game/services/ads/ads_button.h"
#include "game/ui/resources/resource_bar.h"
#include "game/ui/widgets/progress_bar.h"
#include "game/ui/widgets/timer_item.h"

DESCRIBE_COMPONENT(QuestPopup);

namespace {
ResourceType KeyOf(QuestType type) {
  if (type == QuestType::common) return ResourceType::key;
  return type == QuestType::arena ? ResourceType::key_arena : ResourceType::none;
}
}  // namespace

void QuestPopup::Init(const Ptr<QuestPack>& record, QuestType type) {
  _questData = record;
  _questType = type;
  InitPanels();
}

void QuestPopup::HideContent() {
  show(_waitQuestSwitch, false);
  show(_processQuestSwitch, false);
}

void QuestPopup::InitPanels() {
  HideContent();
  if (!_questData) return;
  if (_questData->GetKeyQuest()->Is(QuestState::complete)) ShowWaitPanel();
  else ShowQuestPanel();
}

void QuestPopup::ShowQuestPanel() {
  show(_processQuestSwitch, true);
  FillQuestRows(_questRows, _questData->data, _questType, [this](QuestRow& row, const auto& quest, const auto& saved) {
    row.SetClickClaim([this, id = quest->qst_id] { OnClickClaimAward(id); });
    row.Init(quest, saved, true);
  });
  InitKeyQuest();
  StartTimer(*_questTimerItem);
}

void QuestPopup::InitKeyQuest() {
  auto chest = _questData->GetKeyQuest();
  _keyQuestRows->Init(chest, nullptr, false);
  _keyQuestRows->SetClickClaim([this] { CallIfSet(_claimKeyAction, WhileAlive(this, &QuestPopup::InitPanels)); });
  if (chest->Is(QuestState::collect)) _keyQuestRows->SetReviewText(LocalizeKey::GetQuestCollectKey());
}

void QuestPopup::ShowWaitPanel() {
  using Placement = AdsManager::PlacementType;
  show(_waitQuestSwitch, true);
  setClick(_adsRefreshButton, this, {});
  show(_adsRefreshButton, CanRefresh());
  auto refresh = [self = Ref<QuestPopup>(this)] {
    if (self && self->_adsRefreshAction) self->_adsRefreshAction(WhileAlive(self.get(), &QuestPopup::InitPanels));
  };
  if (CanRefresh())
    AdsButton::Create(_adsRefreshButton, refresh,
                      _questType == QuestType::arena ? Placement::quest_arena_reset : Placement::quest_reset);
  StartTimer(*_waitTimerItem);
}

void QuestPopup::StartTimer(TimerItem& timer) {
  timer.SetEndTimeAction([this] {
    if (_endTimerAction) _endTimerAction({});
  });
  timer.Init(_questData->info->GetExpTime());
}

bool QuestPopup::CanRefresh() const {
  int used = _questData->info->ads_refresh_cnt;
  if (_questType == QuestType::arena) return used < AppSettings::Global()->quests_ads_refresh_day_limit_arena();
  return _questType == QuestType::common && used < AppSettings::Global()->quests_ads_refresh_day_limit();
}

// The key flies to the chest first.
void QuestPopup::OnClickClaimAward(int id) {
  for (const auto& each : _questRows) each->LockButton(true);
  auto key = RowOf(id)->KeyIcon();
  auto claim = [self = Ref<QuestPopup>(this), id] {
    if (!self) return;
    if (!self->isActive() || !self->_claimAwardAction)
      return self->ClaimQuestAward(id);       // unclaimed, it is drawn as before
    self->_claimAwardAction(id, [self, id] {
      if (self) self->ClaimQuestAward(id);
    });
  };
  show(key, false);
  ResourceBar::FlyTarget(KeyOf(_questType), key->object(), _keyQuestRows->KeyIcon()->object(), 1,
                         _keyQuestRows->ProgressBar(), claim);
}

void QuestPopup::ClaimQuestAward(int id) {
  for (const auto& each : _questRows) each->LockButton(false);
  auto row = RowOf(id);
  auto quest = _questData->GetById(id);
  if (row && quest) row->Init(quest, nullptr, false);
  InitKeyQuest();
}

Ref<QuestRow> QuestPopup::RowOf(int id) const {
  auto found = std::ranges::find(_questRows, id, [](const auto& row) { return row->IdQuest(); });
  return found != _questRows.end() ? *found : nullptr;
}
