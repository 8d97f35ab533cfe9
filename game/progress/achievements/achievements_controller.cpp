#include "game/progress/achievements/achievements_controller.h"

#include "game/config/app_settings.h"
#include "game/config/text/localize_key.h"
#include "game/core/analytics/event_controller.h"
#include "game/player/global_stat_data.h"
#include "game/player/indicators/indicator_controller.h"
#include "game/player/main_pack.h"
#include "game/progress/achievements/achievement_requests.h"
#include "game/progress/achievements/achievements_page.h"
#include "game/progress/progress_merges.h"

namespace {
using Claim = AchievementStatData::ActionType;

AchRankProgress ProgressOf(const AchInfo& info) {
  return AppSettings::Achievements()->GetRankProgress(info.rank, info.stars);
}

// Returns the progress for analytics, for example "3/10".
Text Fraction(int earned, int needed) { return std::to_string(earned) + "/" + std::to_string(needed); }

bool HasReachedNextRank(const AchInfo& info) {
  auto [earned, needed] = ProgressOf(info);
  return earned >= needed;
}

// Reports one achievement to analytics after the player has claimed the stars of all achievements at once. `stars`
// are those of this achievement. `info.stars` is the player's total after adding them, and `info.rank` is the rank
// that he had before the claim.
void ReportOneOfAll(const Achievement& achievement, int stars, const AchInfo& info) {
  // If the player needs 10 stars for the next rank and now has 13, this report says "10/10". The other 3 stars
  // count for the rank after it.
  auto [earned, needed] = ProgressOf(info);
  Text progress = Fraction(std::min(earned, needed), needed);
  EventController::AchievementAction.report(LocalizeKey::GetAchievementName(achievement.id),
                                            nameOf(achievement.groupType), stars, info.rank, progress,
                                            Claim::claim_all);
}
}  // namespace

void AchievementsController::Open(const Ptr<MainPack>& main, AchievementsPage& page, const Done& complete) {
  run(Fill(main, &page, complete));
}

// Loads the achievements of the player to whom `main` belongs, and fills the page. If this is another player, the
// page has no buttons to claim stars. `complete` runs only if the page has been filled.
Task<> AchievementsController::Fill(Ptr<MainPack> main, Ref<AchievementsPage> page, Done complete) {
  auto form = make<AchievementPost>();
  if (!main->IsMy) form->id = main->profile->id;
  auto answer = co_await AchievementSendServerData::Request(form);
  if (!answer || !page) co_return;

  if (main->IsMy) {
    IndicatorController::RemoveSave(IndicatorMainType::achievements);  // removes the red dot
    ShowOwn(main, *page, answer);
  } else {
    page->Init(answer, /*isMy=*/false);
    page->CompareStars(*main);
  }
  if (complete) complete();
}

// Updates the player's own page while it is open. The page only changes if his achievements have changed.
Task<> AchievementsController::Refresh(Ptr<MainPack> main, Ref<AchievementsPage> page) {
  auto answer = co_await AchievementSendServerData::Request(make<AchievementPost>(), /*isSilent=*/true);
  if (!answer || !page) co_return;

  IndicatorController::RemoveSave(IndicatorMainType::achievements);
  bool isUnchanged = _achievementData && _achievementData->IsSameAs(*answer);
  if (!isUnchanged) ShowOwn(main, *page, answer);
}

// Shows the player's own achievements, and sets what the buttons of the page do.
void AchievementsController::ShowOwn(const Ptr<MainPack>& main, AchievementsPage& page,
                                     const Ptr<AchievementPack>& answer) {
  // The page animates the progress since the last visit. So it must be filled before the new progress is saved.
  page.Init(answer, /*isMy=*/true);
  AppSettings::AchievementSave()->SetData(answer->ach_data, answer->IsSavedAchDatum);

  _main = main;
  _achievementData = answer;
  GlobalStatData::SetAchComplete(answer->CountReached());
  SetClaims(page);
}

void AchievementsController::SetClaims(AchievementsPage& page) {
  page.SetRefresh([this, page = Ref(&page)] { run(Refresh(_main, page)); });
  page.SetClickClaimStars([this](int id, const auto& complete) { run(OnClickClaimStars(id, complete)); });
  page.SetClickAllStar([this](const auto& complete) { run(OnClickClaimAllStar(complete)); });
  page.SetClickClaimReward([this](const auto& complete) { run(OnClickClaimReward(complete)); });
}

// Claims the stars of one achievement. `complete` gets its id and the number of stars. It doesn't run if the
// request has failed.
Task<> AchievementsController::OnClickClaimStars(int id, std::function<void(int, int)> complete) {
  auto form = make<AchievementClaimStarPost>();
  form->id = id;
  auto answer = co_await AchievementClaimStarSendServerData::Request(form);
  auto datum = _achievementData->GetAchDataById(id);
  if (!answer || !datum) co_return;

  int stars = datum->stars;                            // a copy, because the next line resets the stars
  _achievementData->SetFromAchievementClaimStars(id);  // updates the achievement
  SetFromAchievementClaimStars(*_main, *answer);       // updates the player's stars and rank
  AppSettings::AchievementSave()->ResetView(id);       // the progress bar of the next goal then starts at 0
  AppSettings::AchievementSave()->SaveToFile();

  ReportClaim(id, stars);
  if (complete) complete(id, stars);
}

// Reports to analytics that the player has claimed the stars of one achievement.
void AchievementsController::ReportClaim(int id, int stars) const {
  auto achievement = AppSettings::Achievements()->GetById(id);
  if (!achievement || achievement->name.empty()) return;

  const auto& info = *_main->ach_info;
  auto [earned, needed] = ProgressOf(info);
  EventController::AchievementAction.report(achievement->name, nameOf(achievement->groupType), stars, info.rank,
                                            Fraction(earned, needed), Claim::claim);
}

// Claims the stars of all achievements.
Task<> AchievementsController::OnClickClaimAllStar(Done complete) {
  auto answer = co_await AchievementClaimAllStarServerData::Request();
  if (!answer) co_return;

  // This must come first, because the next steps reset the stars that are reported.
  ReportClaimAll();

  // Forget which progress the player has seen, so that the progress bars of the next goals start at 0.
  for (const auto& datum : _achievementData->ach_data) {
    if (datum->stars > 0) AppSettings::AchievementSave()->ResetView(datum->ach_id);
  }
  _achievementData->SetFromAchievementAllClaimStars();  // updates the achievements
  AppSettings::AchievementSave()->SaveToFile();
  SetFromAchievementClaimAllStars(*_main, *answer);  // updates the player's stars and rank
  if (complete) complete();
}

// Reports each achievement to analytics, as if the player had claimed their stars one after the other.
void AchievementsController::ReportClaimAll() const {
  AchInfo info = *_main->ach_info;  // a copy, which gets the stars of each achievement before its report
  for (const auto& achievement : AppSettings::Achievements()->achievements) {
    if (!achievement) continue;

    auto datum = _achievementData->GetAchDataById(achievement->id);
    bool hasStars = datum && datum->stars > 0;
    if (!hasStars) continue;

    // The report has the new stars, but still the old rank, because it tells how far the player has come on the way
    // to the next one: "10/10". After the report, the rank rises by one at most.
    info.stars += datum->stars;
    ReportOneOfAll(*achievement, datum->stars, info);
    if (HasReachedNextRank(info)) ++info.rank;
  }
}

// Claims the reward for the ranks that the player has reached. `complete` gets the coins and the talent points.
Task<> AchievementsController::OnClickClaimReward(std::function<void(uint64_t, uint64_t)> complete) {
  auto answer = co_await AchievementClaimRewardServerData::Request();
  if (!answer || !answer->done) co_return;

  // The rewards are in the player's `ach_info`, not in the answer. Copy them, because the next step sets them to 0.
  AchInfo claimed = *_main->ach_info;
  SetFromAchievementClaimReward(*_main, _main->ach_info);
  if (complete) complete(claimed.claim_coins, claimed.claim_tal_pts);
}
