#include "game/progress/achievements/achievements_page.h"

#include "engine/motion/changes.h"
#include "engine/ui/layout.h"
#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/config/assets/icon_setting.h"
#include "game/config/text/localize_key.h"
#include "game/core/call.h"
#include "game/core/while_alive.h"
#include "game/player/indicators/indicator_component.h"
#include "game/progress/achievements/achievement_blocks.h"
#include "game/progress/achievements/achievement_requests.h"
#include "game/ui/resources/resource_bar.h"
#include "game/ui/slots/slot.h"
#include "game/ui/slots/slot_container.h"
#include "game/ui/widgets/hint.h"
#include "game/ui/widgets/progress_bar.h"

DESCRIBE_COMPONENT(AchievementsPage);

namespace {
constexpr float claimAllRoom = 80;         // above the list
constexpr double closingSeconds = 0.3;
}  // namespace

void AchievementsPage::Init(const Ptr<AchievementPack>& answer, bool isMy) {
  _achievementData = answer;
  _isMy = isMy;
  isMy ? InitOwn() : ShowClaimAll(false);
  _container->object().destroyChildren();
  _slots.clear();
  _slotContainers.clear();
  for (auto group : _groups) AddGroup(group);
  auto first = AppSettings::Achievements()->GetGroupByType(_groups.front());
  if (_selectedItem && _slots.contains(_selectedItem->id)) SetSelectBlock(_selectedItem);
  else if (!first.empty() && _slots.contains(first.front()->id)) SetSelectBlock(first.front());
  show(_progressBlock, isMy);
  show(_claimStarBlock, isMy);
}

void AchievementsPage::InitOwn() {
  _starIndicator->Add<AchStarSignal>();
  _claimIndicator->Add<AchAwardSignal>();
  _talentIndicator->Add<TalentsIndicatorSignal>();
  _saveAch = AppSettings::AchievementSave();
  SetClaimAllStars();
  _progressBlock->Init(false);
  setClick(_talentButton, this, [this] { CallIfSet(_clickTalentAction); });
}

// The page was filled while it was hidden: now the bars show what has been gained since the last visit.
void AchievementsPage::OnOpen() {
  for (const auto& [id, slot] : _slots) slot->OverallProgress();
}

void AchievementsPage::AddGroup(AchievementGroupType group) {
  _textPrefab.instantiate(_container->object())
      ->first<Label>(true)
      ->setText(LocalizeKey::GetAchievementMenuName(group));
  auto shelf = _slotContainerPrefab.instantiate(_container->object());
  _slotContainers.push_back(shelf);
  for (const auto& achievement : AppSettings::Achievements()->GetGroupByType(group)) {
    if (!achievement->IsReady()) continue;
    auto slot = _slots[achievement->id] = shelf->Create<Slot>();
    slot->object().name = "achievement_" + std::to_string(achievement->id);
    slot->SetIcon(IconSetting::Icons().achievementIcon.Get(std::to_string(achievement->id)));
    slot->SelectAction.set(this, [this, achievement](Ref<ISlot>) { SetSelectBlock(achievement); });
    UpdateSlot(*slot, *achievement);
  }
}

void AchievementsPage::UpdateSlot(Slot& slot, const Achievement& achievement) {
  auto datum = _achievementData->GetAchDataById(achievement.id);
  int tier = datum ? datum->iteration : 0;
  bool isAward = datum && datum->IsAward();
  slot.SetProgressMaxValue(achievement.GetLimit(tier));
  slot.ShowNotification(isAward && _isMy);
  slot.ShowComplete(isAward && _isMy);
  if (tier >= achievement.GetCount()) slot.ShowProgressBar(false);
  if (!datum) return slot.SetProgress(0);
  if (_isMy && !isAward && !datum->isView) RunUp(slot, *datum);
  else slot.SetProgress(datum->progress);
  datum->isView = true;
}

// From where the player saw the bar last, if that was on the way to the same goal.
void AchievementsPage::RunUp(Slot& slot, const AchDatum& datum) {
  auto saved = _saveAch->GetById(datum.ach_id);
  slot.SetProgress(saved && saved->iteration == datum.iteration && saved->isView ? saved->progress : 0);
  slot.ChangeProgress(datum.progress);
  slot.OverallProgress();
}

void AchievementsPage::SetClaimAllStars() {
  _claimStars = 0;
  for (const auto& achievement : AppSettings::Achievements()->achievements) {
    auto datum = achievement && achievement->IsReady() ? _achievementData->GetAchDataById(achievement->id) : nullptr;
    if (datum) _claimStars += std::max(datum->stars, 0);
  }
  ShowClaimAll(_claimStars > 0);
  _allStarResPad->Init(ResourceType::star, _claimStars);
  setClick(_claimAllStarButton, this, [this] {
    if (!_claimAllStarAction) return;
    _claimAllStarAction([page = Ref(this)] {
      if (page) page->UpdateClaimAllStar(page->_claimStars);
    });
  });
  Hint::Add(_claimAllStarButton, LocalizeKey::GetAlertClaimAllStar(), _claimStars == 0);
}

// Once it has gone, the list closes up gently.
void AchievementsPage::ShowClaimAll(bool state) {
  show(_claimAllStarSwitch, state);
  _roomChange.kill();
  auto setRoom = [this](float room) {
    auto padding = _container->padding();
    padding.top = room;
    _container->setPadding(padding);
  };
  if (state) setRoom(claimAllRoom);
  else _roomChange = animateNumber(this, _container->padding().top, 0, closingSeconds, setRoom);
}

void AchievementsPage::SetSelectBlock(const Ptr<Achievement>& achievement) {
  _selectedItem = achievement;
  for (const auto& shelf : _slotContainers) shelf->ShowSelect(_slots.at(achievement->id));
  ShowSelected(false);
}

void AchievementsPage::ShowSelected(bool isUpdate) {
  if (!_selectedItem) return;
  auto claim = [this](int id) {
    CallIfSet(_claimStarAction, id, WhileAlive(this, &AchievementsPage::UpdateSelectedSlot));
  };
  _selectBlock->Init(_selectedItem, _achievementData->GetAchDataById(_selectedItem->id), claim, isUpdate);
}

void AchievementsPage::UpdateSelectedSlot(int id, int stars) {
  _selectBlock->LockRewardButton();
  UpdateSlot(*_slots.at(id), *AppSettings::Achievements()->GetById(id));
  SetClaimAllStars();
  _lastProgressId = id;
  FlyStars(_selectBlock->AwardResPad(), stars, [this, id] { return _lastProgressId == id; });
}

void AchievementsPage::UpdateClaimAllStar(uint64_t count) {
  _selectBlock->LockRewardButton();
  SetClaimAllStars();
  for (const auto& [id, slot] : _slots) UpdateSlot(*slot, *AppSettings::Achievements()->GetById(id));
  FlyStars(_allStarResPad, count, [] { return true; });
}

// The rank is drawn anew once the last stars have landed in its bar.
void AchievementsPage::FlyStars(const Ref<ResourcePad>& from, uint64_t count, std::function<bool()> isLast) {
  const auto& bar = _progressBlock->ProgressBar();
  ResourceBar::FlyTarget(ResourceType::star, from->IconTransform(), bar->object(), count, bar,
                         [page = Ref(this), isLast] {
                           if (!page) return;
                           page->ShowSelected(true);
                           if (isLast()) page->_progressBlock->Init(false);
                         });
}

void AchievementsPage::SetClickClaimReward(ClaimReward action) {
  _progressBlock->SetClickClaim([action, page = Ref(this)] {
    action([page](uint64_t coins, uint64_t talents) {
      if (page) run(page->UpdateProgressBlock(coins, talents));
    });
  });
}

Task<> AchievementsPage::UpdateProgressBlock(uint64_t coins, uint64_t talents) {
  auto block = _progressBlock;
  block->LockRewardButton();
  co_await all(ResourceBar::FlyToResourceTask(ResourceType::coins, block->CoinsResPad()->IconTransform(), coins),
               ResourceBar::FlyToResourceTask(ResourceType::talents, block->TalentResPad()->IconTransform(), talents));
  if (block) block->Init(true);
}
