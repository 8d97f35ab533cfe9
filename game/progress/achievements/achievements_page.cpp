#include "game/progress/achievements/achievements_page.h"

#include "engine/motion/changes.h"
#include "engine/template/styles.h"
#include "engine/ui/layout.h"
#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/config/assets/icon_setting.h"
#include "game/config/text/json_localization.h"
#include "game/config/text/localize_key.h"
#include "game/core/call.h"
#include "game/core/while_alive.h"
#include "game/player/indicators/indicator_component.h"
#include "game/player/main_server_data.h"
#include "game/progress/achievements/achievement_blocks.h"
#include "game/progress/achievements/achievement_requests.h"
#include "game/ui/resources/resource_bar.h"
#include "game/ui/slots/slot.h"
#include "game/ui/slots/slot_container.h"
#include "game/ui/widgets/hint.h"
#include "game/ui/widgets/progress_bar.h"

DESCRIBE_COMPONENT(AchievementsPage);

namespace {
constexpr float claimAllHeight = 80;
constexpr double closingSeconds = 0.3;

// Shows a red dot and a tick if the player can claim the stars of a completed goal.
void ShowClaimReminder(Slot& slot, bool canClaim) {
  slot.ShowNotification(canClaim);
  slot.ShowComplete(canClaim);
}

// Shows a medal in its colours if the player has made any progress, and pale if he hasn't.
void ShowBegun(Slot& slot, bool isBegun) { setColor(slot.Icon(), isBegun ? Color{} : styleColor("not_owned")); }

// Makes the rows of the grid nearly equally long: 7 medals stand as 4 and 3, not as 5 and 2.
void BalanceRows(Grid& grid, int medalCount) {
  int mostInRow = grid.columns();
  int rows = (medalCount + mostInRow - 1) / mostInRow;
  if (rows > 1) grid.setColumns((medalCount + rows - 1) / rows);
}
}  // namespace

// Shows all achievements in their groups. `isMy` is false for the page of another player, which has no
// buttons to claim stars.
void AchievementsPage::Init(const Ptr<AchievementPack>& answer, bool isMy) {
  _achievementData = answer;
  _isMy = isMy;
  if (isMy) InitOwn();
  else ShowClaimAll(false);  // hides the button that claims the stars of all achievements

  _container->object().destroyChildren();
  _slots.clear();
  _slotContainers.clear();
  for (auto group : _groups) AddGroup(group);
  RestoreSelection();

  show(_progressBlock, isMy);
  show(_claimStarBlock, isMy);  // contains the button that claims the stars of the selected achievement
}

// Says how many stars another player's goals have brought, and how many the player's own.
void AchievementsPage::CompareStars(const MainPack& other) {
  auto ownStars = MainServerData::Own()->ach_info->stars;
  setText(_starsText, JsonLocalization::Localize("Popup.Achievement.compared_label",
                                                 {other.ach_info->stars, ownStars, other.profile->nick}));
}

// Selects the same achievement as before. If the page has just been opened, selects the first achievement. If that
// one is switched off, the player has to select one himself.
void AchievementsPage::RestoreSelection() {
  bool isStillInList = _selectedItem && _slots.contains(_selectedItem->id);
  if (isStillInList) return SetSelectBlock(_selectedItem);

  auto firstGroup = AppSettings::Achievements()->GetGroupByType(_groups.front());
  if (firstGroup.empty()) return;

  auto first = firstGroup.front();
  bool isSwitchedOn = _slots.contains(first->id);  // an achievement that is switched off has no slot
  if (isSwitchedOn) SetSelectBlock(first);
}

// Prepares the parts that only the player's own page has.
void AchievementsPage::InitOwn() {
  _starIndicator->Add<AchStarSignal>();
  _claimIndicator->Add<AchAwardSignal>();
  _talentIndicator->Add<TalentsIndicatorSignal>();

  _saveAch = AppSettings::AchievementSave();
  SetClaimAllStars();
  _progressBlock->Init(/*isShowProgress=*/false);
  setClick(_talentButton, this, [this] { CallIfSet(_clickTalentAction); });
}

// Starts the animation of the progress bars. The page has been filled before, but the player must see how his
// progress has changed since his last visit.
void AchievementsPage::OnOpen() {
  for (const auto& [id, slot] : _slots) slot->OverallProgress();
}

// Adds the heading of a group, and a slot for each of its achievements that is switched on.
void AchievementsPage::AddGroup(AchievementGroupType group) {
  auto heading = _textPrefab.instantiate(_container->object());
  heading->first<Label>(/*alsoHidden=*/true)->setText(LocalizeKey::GetAchievementMenuName(group));

  auto achievements = AppSettings::Achievements()->GetGroupByType(group);
  std::erase_if(achievements, [](const auto& achievement) { return !achievement->IsReady(); });

  auto slotContainer = _slotContainerPrefab.instantiate(_container->object());
  _slotContainers.push_back(slotContainer);
  for (const auto& achievement : achievements) AddSlot(*slotContainer, achievement);
  BalanceRows(*slotContainer->object().get<Grid>(), static_cast<int>(achievements.size()));
}

void AchievementsPage::AddSlot(SlotContainer& slotContainer, const Ptr<Achievement>& achievement) {
  auto id = std::to_string(achievement->id);
  auto slot = slotContainer.Create<Slot>();
  _slots[achievement->id] = slot;
  slot->object().name = "achievement_" + id;
  slot->SetIcon(IconSetting::Icons().achievementIcon.Get(id));
  if (_namePrefab) {
    _namePrefab.instantiate(slot->object())->get<Label>()->setText(LocalizeKey::GetAchievementName(achievement->id));
  }
  slot->SelectAction.set(this, [this, achievement](Ref<ISlot>) { SetSelectBlock(achievement); });
  UpdateSlot(*slot, *achievement);
}

// Shows the progress of an achievement, or that the player can claim its stars.
void AchievementsPage::UpdateSlot(Slot& slot, const Achievement& achievement) {
  auto datum = _achievementData->GetAchDataById(achievement.id);
  int goalsReached = datum ? datum->iteration : 0;
  int nextGoal = goalsReached;  // because goals are numbered from 0
  slot.SetProgressMaxValue(achievement.GetLimit(nextGoal));  // after the last goal, this is still the last limit

  bool canClaim = datum && datum->IsAward() && _isMy;
  ShowClaimReminder(slot, canClaim);

  bool isFinished = goalsReached >= achievement.GetCount();
  slot.SetCollectionSwitch(isFinished);  // shows the ribbon, which only finished medals have
  if (isFinished) slot.ShowProgressBar(false);

  bool hasBegun = datum && (goalsReached > 0 || datum->progress > 0);
  ShowBegun(slot, hasBegun);
  if (datum) ShowProgress(slot, *datum);
  else slot.SetProgress(0);
}

// Shows the progress of an achievement. The bar only moves when the player sees new progress for the first time.
void AchievementsPage::ShowProgress(Slot& slot, AchDatum& datum) {
  bool hasNewProgress = _isMy && !datum.IsAward() && !datum.isView;
  if (hasNewProgress) RunUp(slot, datum);
  else slot.SetProgress(datum.progress);
  datum.isView = true;
}

// Moves the bar from the progress that the player has seen last to the current one. If he has reached a goal
// since then, the bar starts at 0.
void AchievementsPage::RunUp(Slot& slot, const AchDatum& datum) {
  auto saved = _saveAch->GetById(datum.ach_id);
  bool isSameGoal = saved && saved->isView && saved->iteration == datum.iteration;

  // ChangeProgress() sets the new value, and OverallProgress() plays the animation that moves the bar there.
  slot.SetProgress(isSameGoal ? saved->progress : 0);
  slot.ChangeProgress(datum.progress);
  slot.OverallProgress();
}

// Counts the stars that the player can claim, and updates the button that claims them all.
void AchievementsPage::SetClaimAllStars() {
  _claimStars = 0;
  for (const auto& achievement : AppSettings::Achievements()->achievements) {
    if (!achievement || !achievement->IsReady()) continue;
    auto datum = _achievementData->GetAchDataById(achievement->id);
    if (datum) _claimStars += std::max(datum->stars, 0);
  }

  bool canClaim = _claimStars > 0;
  ShowClaimAll(canClaim);
  _allStarResPad->Init(ResourceType::star, _claimStars);
  setClick(_claimAllStarButton, this, [this] { OnClickClaimAll(); });

  // Without stars, the button is hidden. It is locked, too, so that no press can send a claim for 0 stars.
  Hint::Add(_claimAllStarButton, LocalizeKey::GetAlertClaimAllStar(), /*isLock=*/!canClaim);
}

void AchievementsPage::OnClickClaimAll() {
  if (!_claimAllStarAction) return;

  _claimAllStarAction([page = Ref(this)] {
    if (page) page->UpdateClaimAllStar(page->_claimStars);
  });
}

// Shows or hides the button that claims all stars. The list below moves down for the button, and slowly up when
// the button disappears.
void AchievementsPage::ShowClaimAll(bool state) {
  show(_claimAllStarSwitch, state);
  _paddingAnimation.kill();

  auto setTopPadding = [this](float height) {
    auto padding = _container->padding();
    padding.top = height;
    _container->setPadding(padding);
  };
  if (state) setTopPadding(claimAllHeight);
  else _paddingAnimation = animateNumber(this, _container->padding().top, 0, closingSeconds, setTopPadding);
}

void AchievementsPage::SetSelectBlock(const Ptr<Achievement>& achievement) {
  _selectedItem = achievement;
  for (const auto& slotContainer : _slotContainers) slotContainer->ShowSelect(_slots.at(achievement->id));
  ShowSelected(/*isUpdate=*/false);
}

// Shows the details of the selected achievement.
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

  // The player may claim another achievement before the animation of these stars has ended. Then only the
  // animation of the last achievement updates the rank.
  _lastProgressId = id;
  FlyStars(_selectBlock->AwardResPad(), stars, [this, id] { return _lastProgressId == id; });
}

void AchievementsPage::UpdateClaimAllStar(uint64_t count) {
  _selectBlock->LockRewardButton();
  SetClaimAllStars();
  for (const auto& [id, slot] : _slots) UpdateSlot(*slot, *AppSettings::Achievements()->GetById(id));
  FlyStars(_allStarResPad, count, [] { return true; });
}

// Lets the stars fly to the progress bar of the rank. When they have arrived, updates the rank if `mustUpdateRank`
// returns true. That can change during the flight, because the player can claim further stars.
void AchievementsPage::FlyStars(const Ref<ResourcePad>& from, uint64_t count, std::function<bool()> mustUpdateRank) {
  auto onArrived = [page = Ref(this), mustUpdateRank] {
    if (!page) return;
    page->ShowSelected(/*isUpdate=*/true);
    if (mustUpdateRank()) page->_progressBlock->Init(/*isShowProgress=*/false);
  };
  const auto& bar = _progressBlock->ProgressBar();
  ResourceBar::FlyTarget(ResourceType::star, from->IconTransform(), bar->object(), count, bar, onArrived);
}

void AchievementsPage::SetClickClaimReward(ClaimReward action) {
  _progressBlock->SetClickClaim([action, page = Ref(this)] {
    action([page](uint64_t coins, uint64_t talents) {
      if (page) run(page->UpdateProgressBlock(coins, talents));
    });
  });
}

// Lets the coins and talent points fly to their counters. Then shows the player's new achievement rank.
Task<> AchievementsPage::UpdateProgressBlock(uint64_t coins, uint64_t talents) {
  auto block = _progressBlock;
  block->LockRewardButton();

  auto coinsFlight = ResourceBar::FlyToResourceTask(ResourceType::coins, block->CoinsResPad()->IconTransform(), coins);
  auto talentsFlight =
      ResourceBar::FlyToResourceTask(ResourceType::talents, block->TalentResPad()->IconTransform(), talents);
  co_await all(std::move(coinsFlight), std::move(talentsFlight));

  if (block) block->Init(/*isShowProgress=*/true);
}
