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
// Returns the kind of keys that the quests give.
ResourceType KeyOf(QuestType type) {
  switch (type) {
    case QuestType::common: return ResourceType::key;
    case QuestType::arena: return ResourceType::key_arena;
    default: return ResourceType::none;
  }
}

// Returns the name under which the ads know the button that gets new quests.
AdsManager::PlacementType RefreshPlacement(QuestType type) {
  using Placement = AdsManager::PlacementType;
  return type == QuestType::arena ? Placement::quest_arena_reset : Placement::quest_reset;
}

// Lets the key of a quest fly to the chest, and then calls `onArrived`.
void FlyKey(ResourceType keyType, const Ref<QuestRow>& quest, const Ref<QuestRow>& chest,
            const std::function<void()>& onArrived) {
  auto key = quest->KeyIcon();
  show(key, false);  // FlyTarget() shows another key, which starts at this place

  constexpr uint64_t keyCount = 1;
  auto chestKey = chest->KeyIcon();
  ResourceBar::FlyTarget(keyType, key->object(), chestKey->object(), keyCount, chest->ProgressBar(), onArrived);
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

// Shows the quests. If the player has claimed the chest for them, shows the time until the next quests.
void QuestPopup::InitPanels() {
  HideContent();
  if (!_questData) return;

  bool isChestClaimed = _questData->GetKeyQuest()->Is(QuestState::complete);
  if (isChestClaimed) ShowWaitPanel();
  else ShowQuestPanel();
}

void QuestPopup::ShowQuestPanel() {
  show(_processQuestSwitch, true);

  auto initRow = [this](QuestRow& row, const Ptr<QuestData>& quest, const Ptr<QuestData>& lastSeen) {
    row.SetClickClaim([this, id = quest->qst_id] { OnClickClaimAward(id); });
    row.Init(quest, lastSeen, /*isAnimated=*/true);
  };
  FillQuestRows(_questRows, _questData->data, _questType, initRow);

  InitKeyQuest();
  StartTimer(*_questTimerItem);
}

// Shows the chest for which the player collects the keys of the quests.
void QuestPopup::InitKeyQuest() {
  auto chest = _questData->GetKeyQuest();
  _keyQuestRows->Init(chest, /*lastSeen=*/nullptr, /*isAnimated=*/false);
  _keyQuestRows->SetClickClaim([this] { CallIfSet(_claimKeyAction, WhileAlive(this, &QuestPopup::InitPanels)); });
  if (chest->Is(QuestState::collect)) _keyQuestRows->SetReviewText(LocalizeKey::GetQuestCollectKey());
}

// Shows the time until the next quests. By watching a video, the player can get them at once.
void QuestPopup::ShowWaitPanel() {
  show(_waitQuestSwitch, true);

  bool canRefresh = CanRefresh();
  show(_adsRefreshButton, canRefresh);
  if (canRefresh) {
    auto refresh = WhileAlive(this, &QuestPopup::OnClickRefresh);
    AdsButton::Create(_adsRefreshButton, refresh, RefreshPlacement(_questType));
  }

  StartTimer(*_waitTimerItem);
}

void QuestPopup::OnClickRefresh() {
  if (_adsRefreshAction) _adsRefreshAction(WhileAlive(this, &QuestPopup::InitPanels));
}

void QuestPopup::StartTimer(TimerItem& timer) {
  timer.SetEndTimeAction([this] {
    if (_endTimerAction) _endTimerAction(/*redraw=*/{});
  });
  timer.Init(_questData->info->GetExpTime());
}

// Returns true if the player may get new quests once more today by watching a video.
bool QuestPopup::CanRefresh() const {
  const auto& global = *AppSettings::Global();
  int usedRefreshes = _questData->info->ads_refresh_cnt;
  switch (_questType) {
    case QuestType::common: return usedRefreshes < global.quests_ads_refresh_day_limit();
    case QuestType::arena: return usedRefreshes < global.quests_ads_refresh_day_limit_arena();
    default: return false;
  }
}

// Animates the key, which flies to the chest. The reward is claimed when the key has arrived.
void QuestPopup::OnClickClaimAward(int id) {
  for (const auto& row : _questRows) row->LockButton(true);

  auto claim = [self = Ref<QuestPopup>(this), id] {
    if (self) self->ClaimAfterFlight(id);
  };
  const auto& chestRow = _keyQuestRows;
  FlyKey(KeyOf(_questType), RowOf(id), chestRow, claim);
}

// Claims the reward after the quest's key has flown to the chest. Then updates the rows of the quest and the chest.
// If the popup was hidden meanwhile, the reward isn't claimed yet. The player can claim it when he comes back.
void QuestPopup::ClaimAfterFlight(int id) {
  auto redraw = [self = Ref<QuestPopup>(this), id] {
    if (self) self->ClaimQuestAward(id);  // only shows the result
  };
  bool canClaim = isActive() && _claimAwardAction;
  if (canClaim) _claimAwardAction(id, redraw);
  else redraw();
}

// Shows the present state of a quest and of the chest, after the player has tried to claim the reward of the
// quest. In spite of its name, this function claims nothing.
void QuestPopup::ClaimQuestAward(int id) {
  for (const auto& row : _questRows) row->LockButton(false);

  auto row = RowOf(id);
  auto quest = _questData->GetById(id);
  if (row && quest) row->Init(quest, /*lastSeen=*/nullptr, /*isAnimated=*/false);
  InitKeyQuest();
}

Ref<QuestRow> QuestPopup::RowOf(int id) const {
  for (const auto& row : _questRows) {
    if (row->IdQuest() == id) return row;
  }
  return nullptr;
}
