#include "game/pvp/arena/arena_leagues_page.h"

#include "engine/ui/layout.h"
#include "engine/ui/ref_helpers.h"
#include "engine/ui/scroll_view.h"
#include "game/config/app_settings.h"
#include "game/config/files/leagues_setting_data.h"
#include "game/config/text/json_localization.h"
#include "game/config/text/localize_key.h"
#include "game/config/text/localized_text.h"
#include "game/core/find.h"
#include "game/player/main_pack.h"
#include "game/pvp/arena/arena_answers.h"
#include "game/pvp/arena/league_progress.h"
#include "game/ui/slots/slot_container.h"
#include "game/ui/widgets/square_buttons.h"
#include "game/ui/widgets/timer_item.h"
#include "game/ui/widgets/tooltip.h"

DESCRIBE_COMPONENT(ArenaAward__Li);
DESCRIBE_COMPONENT(ArenaLeaguesPage);

namespace {
constexpr float shareAboveNextStep = 1.f / 3;  // the next step is shown a third of the page below the upper edge

// Returns how much of the bar between `step` and the step before it is filled, from 0 to 1. Example: there are
// steps at the ratings 100, 200 and 300, and the player has 150. Then the results are 1, 0.5 and 0.
float FilledShare(const LeagueData& step, int rating) {
  int start = step.BeforeLeague ? step.BeforeLeague->rating_need : 0;
  int end = step.rating_need;
  if (rating >= end) return 1;
  if (rating <= start) return 0;
  return static_cast<float>(rating - start) / static_cast<float>(end - start);
}
}  // namespace

// Shows one step of the leagues: its rating, its award, and the part of the progress bar below it.
void ArenaAward__Li::Init(const LeagueData& info, const LeagueData& playersNextStep, int rating,
                          const Ptr<ArenaPack>& data) {
  bool isNextStep = &info == &playersNextStep;
  bool isVeryFirstStep = info.IdLeague == 1 && info.IsNewLeague();
  bool isAboveFirstStepOfLeague = info.BeforeLeague && info.BeforeLeague->IsNewLeague();

  setText(_cupQtyText, std::to_string(info.rating_need));
  setText(_progressBarCupQty, std::to_string(rating));
  show(_checkBox, data->IsCollected(info.id));
  show(_nextSwitch, isNextStep);
  if (isNextStep && _nextText) _nextText->SetValue(std::max(info.rating_need - rating, 0));
  show(_arrowBottom, !isAboveFirstStepOfLeague);  // there is no arrow directly above the first step of a league
  show(_content, !isVeryFirstStep);  // every player begins there, so it has no award
  ShowProgress(FilledShare(info, rating), isNextStep);
  ShowLeagueAward(*_slotContainer, info, data);
  _awardText->setText(JsonLocalization::Localize("Resource." + nameOf(info.AwardType()) + "_name"));

  if (info.IsNewLeague()) ShowNewLeague(info.keyword);
}

// Shows the icon of the league that begins with this step. A tap on the icon shows the league's name.
void ArenaAward__Li::ShowNewLeague(const Text& keyword) {
  ShowLeague(keyword, _leagueText, _leagueImage);
  SquareButtonstExtensions::SetClickDown(
      _leagueButton, [this, keyword] { Tooltip::Show(_leagueImage, LocalizeKey::GetLeagueName(keyword)); });
}

void ArenaAward__Li::MarkOwnLeague() { show(_ownLeagueSwitch, true); }

void ArenaAward__Li::ShowProgress(float share, bool isNextStep) {
  show(_progressBarImage, share > 0 || isNextStep);
  show(_progressIndicator, isNextStep);
  auto place = _progressBarImage->placement();
  place.anchorMax = {1, share};
  _progressBarImage->place(place);
}

void ArenaLeaguesPage::Init(const Ptr<ArenaPack>& data, const MainPack& main) {
  _data = data;
  _rating = main.profile->rating;
  _league = main.profile->league;
  _container->destroyChildren();
  _seasonTimer->Init(data->GetSeasonExpTime());
  ShowRatingChanges(main.profile->league, _ratingWinText, _ratingLoseText);
  ShowNextLeague();
}

void ArenaLeaguesPage::ShowNextLeague() {
  auto next = FindFirst(AppSettings::Leagues()->items,
                        [this](const LeagueData& step) { return step.IsNewLeague() && step.rating_need > _rating; });
  show(_nextLeagueSwitch, next != nullptr);
  if (!next) return;

  ShowLeague(next->keyword, _nextLeagueText, _nextLeagueImage);
  _nextLeagueRatingText->SetValue(next->rating_need);
}

// Builds the list of all steps from the bottom to the top, beginning with the lowest step.
void ArenaLeaguesPage::Build() {
  const auto& leagues = *AppSettings::Leagues();
  auto playersNextStep = leagues.GetByRating(_rating);

  for (const auto& step : leagues.items) {
    AddStep(*step, *playersNextStep);
    if (IsStartOfNextSeason(*step)) AddStartLabel();
  }
}

// Adds a step of the leagues at the top of the list.
void ArenaLeaguesPage::AddStep(const LeagueData& step, const LeagueData& playersNextStep) {
  const auto& prefab = step.IsNewLeague() ? _awardLeagueItemPrefab : _awardItemPrefab;
  auto item = prefab.instantiate(*_container);
  item->object().moveFirst();
  item->Init(step, playersNextStep, _rating, _data);

  bool isNextStep = &step == &playersNextStep;
  if (isNextStep) _currentItem = item;  // OnOpen() scrolls to this step

  bool beginsOwnLeague = step.IsNewLeague() && step.IdLeague == _league;
  if (beginsOwnLeague) item->MarkOwnLeague();
}

// Adds the text "You start here next season" at the top of the list.
void ArenaLeaguesPage::AddStartLabel() { _newLeaguePrefab.instantiate(*_container)->moveFirst(); }

// Returns whether the player begins the next season in the league that starts with this step. Players who have come
// to the league StartLeagueProgress or higher begin there. All others begin in the lowest league. The page doesn't
// mark the lowest league, so this function returns false for it.
bool ArenaLeaguesPage::IsStartOfNextSeason(const LeagueData& step) const {
  bool isStartLeague = step.IdLeague == GlobalSettingData::StartLeagueProgress && step.IsNewLeague();
  return isStartLeague && _data->IsCollected(step.id);  // the player gets the award when he reaches the step
}

// Creates the steps again if Init() has removed them.
void ArenaLeaguesPage::OnRefresh() {
  if (_container->children().empty()) Build();
}

// Scrolls to the step that the player can reach next.
void ArenaLeaguesPage::OnOpen() {
  OnRefresh();
  layoutNow();
  if (!_currentItem) return;

  float itemTop = -_currentItem->object().localPosition().y;  // negated, because y grows upwards
  float distanceFromTop = object().size().y * shareAboveNextStep;
  _scrollView->jumpTo(itemTop - distanceFromTop);
}
