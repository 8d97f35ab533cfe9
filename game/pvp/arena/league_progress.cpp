#include "game/pvp/arena/league_progress.h"

#include "engine/core/language.h"
#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/config/assets/icon_setting.h"
#include "game/config/files/leagues_setting_data.h"
#include "game/config/text/json_localization.h"
#include "game/config/text/localize_key.h"
#include "game/core/find.h"
#include "game/pvp/arena/arena_answers.h"
#include "game/ui/slots/resource_slot.h"
#include "game/ui/slots/slot_container.h"
#include "game/ui/widgets/progress_bar.h"

DESCRIBE_COMPONENT(LeagueProgress);

namespace {
constexpr float scaleOfAward = 0.68f;
constexpr float scaleOfOldAward = 0.54f;

// Returns the first step after `present` whose award the player hasn't received yet, or null. If he has lost
// rating, he may already have the awards of some higher steps.
Ptr<LeagueData> NextStepWithNewAward(const ArenaPack& data, const LeagueData& present) {
  return FindFirst(AppSettings::Leagues()->items, [&](const LeagueData& step) {
    bool isHigher = step.rating_need > present.rating_need;
    return isHigher && !data.IsCollected(step.id);
  });
}

uint64_t AtLeastZero(int64_t rating) { return static_cast<uint64_t>(std::max<int64_t>(rating, 0)); }
}  // namespace

void ShowLeague(const Text& keyword, const Ref<Label>& name, const Ref<Image>& icon) {
  setText(name, upperCase(LocalizeKey::GetLeagueName(keyword)));
  showSprite(icon, IconSetting::Icons().leagues.Get(keyword));
}

void ShowLeagueAward(SlotContainer& container, const LeagueData& step, const Ptr<ArenaPack>& data) {
  container.RemoveAll();
  AddLeagueAward(container, step, data);
}

// Shows the award for this step. A count from the server replaces the one from the settings.
void AddLeagueAward(SlotContainer& container, const LeagueData& step, const Ptr<ArenaPack>& data) {
  uint64_t countFromServer = data ? data->GetAwardCountById(step.id) : 0;
  uint64_t count = countFromServer > 0 ? countFromServer : step.AwardCount;

  switch (step.AwardType()) {
    case AwardType::booster: container.Create(step.BoosterType, count); break;
    case AwardType::chest: container.Create(step.ChestType, step.AwardCount); break;  // the server never changes it
    default: container.Create(step.AwardType(), count); break;
  }
}

void ShowRatingChanges(int league, const Ref<Label>& win, const Ref<Label>& lose) {
  auto firstStep = AppSettings::Leagues()->GetById(league);
  if (!firstStep) return;

  setText(win, "+" + std::to_string(firstStep->rating_win));
  setText(lose, std::to_string(firstStep->rating_lose));
}

// Shows the next step above `rating`, and moves the bar that leads there from `rating - ratingAdd` to `rating`. If
// `isOldProgress` is true and the player has just reached a step, the bar leads to this step, and is full.
void LeagueProgress::Init(const Ptr<ArenaPack>& data, int rating, int ratingAdd, bool isOldProgress,
                          std::function<void()> completeAction) {
  _ratingProgressBar->CompleteOverall();  // ends an earlier animation
  show(_unlimitSwitch, false);
  show(_progressSwitch, false);

  // GetByRating() returns the next step above a rating. To find a step that the player has just reached, search
  // with a rating that is lower by one.
  bool mayShowReachedStep = isOldProgress && rating > 0;
  int ratingBelowStep = mayShowReachedStep ? rating - 1 : rating;
  auto step = AppSettings::Leagues()->GetByRating(ratingBelowStep);
  if (!step) {
    if (completeAction) completeAction();
    return;
  }

  int64_t oldRating = int64_t{rating} - ratingAdd;
  bool hasCompletedAll = ratingBelowStep >= step->rating_need;  // GetByRating() then returns the last step
  if (hasCompletedAll) {
    ShowAllCompleted(*step, rating);
    MoveBarAfterLastStep(*step, oldRating, rating, std::move(completeAction));
    return;
  }

  Text league = AppSettings::Leagues()->GetKeywordByRating(ratingBelowStep);
  if (!league.empty()) ShowLeague(league, _leagueText, _leagueImage);
  ShowAward(data, *step, rating);
  MoveBarInStep(*step, oldRating, rating, std::move(completeAction));
}

// Moves the bar, which is empty at the rating of the step before, and full at the rating of this step.
void LeagueProgress::MoveBarInStep(const LeagueData& step, int64_t from, int64_t to, std::function<void()> complete) {
  int64_t ratingOfStepBefore = step.BeforeLeague ? step.BeforeLeague->rating_need : 0;
  SetBarRange(ratingOfStepBefore, step.rating_need);
  MoveBar(from, to, std::move(complete));
}

// After the last step of all, the bar is full. If the player loses rating, the bar moves down. If he gains rating,
// it stays full.
void LeagueProgress::MoveBarAfterLastStep(const LeagueData& lastStep, int64_t from, int64_t to,
                                          std::function<void()> complete) {
  int64_t higherRating = std::max(from, to);
  SetBarRange(lastStep.rating_need, higherRating);
  MoveBar(higherRating, to, std::move(complete));
}

// Says how much rating the player lacks for the award of `goal`.
void LeagueProgress::ShowMissingRating(const Text& key, const LeagueData& goal, int64_t rating) {
  int64_t missing = goal.rating_need - rating;
  show(_missingText, missing > 0);
  _missingText->setText(JsonLocalization::Localize(key, {missing}));
}

// Shows what the player gets when he reaches this step: the award of the step, or the league that begins there.
void LeagueProgress::ShowAward(const Ptr<ArenaPack>& data, const LeagueData& step, int64_t rating) {
  bool isReceived = data && data->IsCollected(step.id);
  show(_progressSwitch, true);
  show(_checkedSwitch, isReceived);

  if (isReceived) ShowReceivedAward(data, step, rating);
  else if (step.IsNewLeague()) ShowNextLeague(step, rating);
  else ShowNewAward(data, step, rating);
}

// Shows an award that the player has received before he lost rating. Also shows the next one that is new for him.
void LeagueProgress::ShowReceivedAward(const Ptr<ArenaPack>& data, const LeagueData& step, int64_t rating) {
  show(_nextLeagueSwitch, false);
  show(_rewardSlotContainer, true);
  ShowLeagueAward(*_rewardSlotContainer, step, data);
  for (const auto& slot : _rewardSlotContainer->GetSlots<ResourceSlot>()) slot->SetCount(0);  // he has it already
  ShowNextNewAward(data, step, rating);
}

// Shows the icon of the league that begins with this step, and how much rating the player lacks for it.
void LeagueProgress::ShowNextLeague(const LeagueData& firstStep, int64_t rating) {
  show(_nextLeagueSwitch, true);
  show(_rewardSlotContainer, false);
  ShowLeague(firstStep.keyword, /*name=*/nullptr, _nextLeagueImage);
  HideNextNewAward();
  ShowMissingRating("Popup.Arena.missing_league_label", firstStep, rating);
}

// Shows an award that the player hasn't received yet, and how much rating he lacks for it.
void LeagueProgress::ShowNewAward(const Ptr<ArenaPack>& data, const LeagueData& step, int64_t rating) {
  show(_nextLeagueSwitch, false);
  show(_rewardSlotContainer, true);
  ShowLeagueAward(*_rewardSlotContainer, step, data);
  HideNextNewAward();
  ShowMissingRating("Popup.Arena.missing_prize_label", step, rating);
}

// Called if the player has received the award of the present step already. Shows the next award that is new for
// him, if there is one, and makes the present award small.
void LeagueProgress::ShowNextNewAward(const Ptr<ArenaPack>& data, const LeagueData& presentStep, int64_t rating) {
  auto nextStep = NextStepWithNewAward(*data, presentStep);
  if (!nextStep) {
    HideNextNewAward();
    show(_missingText, false);
    return;
  }

  _rewardSlotContainer->object().setScale(scaleOfOldAward);
  show(_newPrizeSwitch, true);
  ShowLeagueAward(*_newPrizeContainer, *nextStep, data);
  ShowMissingRating("Popup.Arena.new_prize_label", *nextStep, rating);
}

// Shows only the award of the present step, in its normal size.
void LeagueProgress::HideNextNewAward() {
  _rewardSlotContainer->object().setScale(scaleOfAward);
  show(_newPrizeSwitch, false);
}

// Shows the rating of a player who has completed the last step. There is no further award.
void LeagueProgress::ShowAllCompleted(const LeagueData& lastStep, int64_t rating) {
  show(_unlimitSwitch, true);
  setText(_progressUnlimitText, std::to_string(rating));
  show(_nextLeagueSwitch, false);
  show(_rewardSlotContainer, false);
  show(_checkedSwitch, false);
  show(_newPrizeSwitch, false);
  ShowLeague(lastStep.keyword, _leagueText, _leagueImage);
}

// Sets the ratings at which the bar is empty and full.
void LeagueProgress::SetBarRange(int64_t lowest, int64_t highest) {
  _ratingProgressBar->Init(/*maxValue=*/AtLeastZero(highest));
  _ratingProgressBar->SetMinValue(AtLeastZero(lowest));
}

// Moves the bar from one rating to another. `complete` runs when the bar has stopped.
void LeagueProgress::MoveBar(int64_t from, int64_t to, std::function<void()> complete) {
  _ratingProgressBar->SetValue(AtLeastZero(from));
  _ratingProgressBar->ChangeValue(AtLeastZero(to));
  _ratingProgressBar->OverallSlider(std::move(complete));
}
