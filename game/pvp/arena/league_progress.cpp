#include "game/pvp/arena/league_progress.h"

#include "engine/core/language.h"
#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/config/assets/icon_setting.h"
#include "game/config/files/leagues_setting_data.h"
#include "game/config/text/localize_key.h"
#include "game/pvp/arena/arena_answers.h"
#include "game/ui/slots/resource_slot.h"
#include "game/ui/slots/slot_container.h"
#include "game/ui/widgets/progress_bar.h"

DESCRIBE_COMPONENT(LeagueProgress);

void ShowLeague(const Text& keyword, const Ref<Label>& name, const Ref<Image>& icon) {
  setText(name, upperCase(LocalizeKey::GetLeagueName(keyword)));
  showSprite(icon, IconSetting::Icons().leagues.Get(keyword));
}

void ShowLeagueAward(SlotContainer& container, const LeagueData& step, const Ptr<ArenaPack>& data) {
  auto fixed = data ? data->GetAwardCountById(step.id) : 0;
  auto count = fixed ? fixed : step.AwardCount;
  container.RemoveAll();
  if (step.AwardType() == AwardType::booster) container.Create(step.BoosterType, count);
  else if (step.AwardType() == AwardType::chest) container.Create(step.ChestType, step.AwardCount);
  else container.Create(step.AwardType(), count);
}

void ShowStakes(int league, const Ref<Label>& win, const Ref<Label>& lose) {
  auto first = AppSettings::Leagues()->GetById(league);
  if (!first) return;
  setText(win, "+" + std::to_string(first->rating_win));
  setText(lose, std::to_string(first->rating_lose));
}

void LeagueProgress::Init(const Ptr<ArenaPack>& data, int rating, int ratingAdd, bool isOldProgress,
                          std::function<void()> completeAction) {
  const auto& leagues = *AppSettings::Leagues();
  _ratingProgressBar->CompleteOverall();
  show(_unlimitSwitch, false);
  show(_progressSwitch, false);
  int shown = isOldProgress && rating > 0 ? rating - 1 : rating;
  int64_t before = int64_t{rating} - ratingAdd;
  auto step = leagues.GetByRating(shown);
  if (!step) {
    if (completeAction) completeAction();
    return;
  }
  if (!step->IsLastItem || shown < step->rating_need) {
    if (auto keyword = leagues.GetKeywordByRating(shown); !keyword.empty())
      ShowLeague(keyword, _leagueText, _leagueImage);
    ShowStep(data, *step);
    MoveBar(step->BeforeLeague ? step->BeforeLeague->rating_need : 0, step->rating_need, before, rating);
  } else {
    ShowTop(*step, rating);
    auto highest = std::max<int64_t>(before, rating);
    MoveBar(step->rating_need, highest, highest, rating);
  }
  _ratingProgressBar->OverallSlider(std::move(completeAction));
}

void LeagueProgress::ShowStep(const Ptr<ArenaPack>& data, const LeagueData& step) {
  bool isReceived = data && data->IsCollected(step.id);
  bool isNextLeague = step.IsNewLeague() && !isReceived;
  show(_progressSwitch, true);
  show(_checkedSwitch, isReceived);
  show(_nextLeagueSwitch, isNextLeague);
  show(_rewardSlotContainer, !isNextLeague);
  if (isNextLeague) ShowLeague(step.keyword, nullptr, _nextLeagueImage);
  else ShowLeagueAward(*_rewardSlotContainer, step, data);
}

// Beyond the last step there is nothing more to reach.
void LeagueProgress::ShowTop(const LeagueData& last, int rating) {
  show(_unlimitSwitch, true);
  setText(_progressUnlimitText, std::to_string(rating));
  show(_nextLeagueSwitch, false);
  show(_rewardSlotContainer, false);
  show(_checkedSwitch, false);
  ShowLeague(last.keyword, _leagueText, _leagueImage);
}

void LeagueProgress::MoveBar(int64_t lowest, int64_t highest, int64_t from, int64_t to) {
  auto amount = [](int64_t rating) { return static_cast<uint64_t>(std::max<int64_t>(rating, 0)); };
  _ratingProgressBar->Init(amount(highest), true);
  _ratingProgressBar->SetMinValue(amount(lowest));
  _ratingProgressBar->SetValue(amount(from));
  _ratingProgressBar->ChangeValue(amount(to));
}
