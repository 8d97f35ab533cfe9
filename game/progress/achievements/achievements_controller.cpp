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
}  // namespace

void AchievementsController::Open(const Ptr<MainPack>& main, AchievementsPage& page, const Done& complete) {
  run(Fill(main, &page, complete));
}

// Loads the achievements of a player and fills the page. A silent request updates a page that is open. It changes
// the page only if the achievements have changed.
Task<> AchievementsController::Fill(Ptr<MainPack> main, Ref<AchievementsPage> page, Done complete, bool isSilent) {
  auto form = make<AchievementPost>();
  if (!main->IsMy) form->id = main->profile->id;
  auto answer = co_await AchievementSendServerData::Request(form, isSilent);
  if (!answer || !page) co_return;

  if (main->IsMy) IndicatorController::RemoveSave(IndicatorMainType::achievements);
  bool isUnchanged = _achievementData && _achievementData->IsSameAs(*answer);
  if (isSilent && isUnchanged) co_return;

  page->Init(answer, main->IsMy);

  if (main->IsMy) {
    _main = main;
    _achievementData = answer;
    GlobalStatData::SetAchComplete(answer->CountReached());
    // This must be the last step, because the page compares the answer with the saved data.
    AppSettings::AchievementSave()->SetData(answer->ach_data, answer->IsSavedAchDatum);
    SetClaims(*page);
  }
  if (complete) complete();
}

void AchievementsController::SetClaims(AchievementsPage& page) {
  page.SetRefresh([this, page = Ref(&page)] { run(Fill(_main, page, {}, true)); });
  page.SetClickClaimStars([this](int id, const auto& complete) { run(OnClickClaimStars(id, complete)); });
  page.SetClickAllStar([this](const auto& complete) { run(OnClickClaimAllStar(complete)); });
  page.SetClickClaimReward([this](const auto& complete) { run(OnClickClaimReward(complete)); });
}

// Claims the stars of one achievement. `complete` gets its id and the number of stars. It doesn't run if the request
// has failed.
Task<> AchievementsController::OnClickClaimStars(int id, std::function<void(int, int)> complete) {
  auto form = make<AchievementClaimStarPost>();
  form->id = id;
  auto answer = co_await AchievementClaimStarSendServerData::Request(form);
  auto datum = _achievementData->GetAchDataById(id);
  if (!answer || !datum) co_return;

  int stars = datum->stars;      // a copy, because SetFromAchievementClaimStars() resets the stars
  _achievementData->SetFromAchievementClaimStars(id);
  SetFromAchievementClaimStars(*_main, *answer);
  AppSettings::AchievementSave()->ResetView(id);
  AppSettings::AchievementSave()->SaveToFile();

  auto achievement = AppSettings::Achievements()->GetById(id);
  if (achievement && !achievement->name.empty()) {
    auto [earned, needed] = ProgressOf(*_main->ach_info);
    EventController::AchievementAction.report(achievement->name, nameOf(achievement->groupType), stars,
                                              _main->ach_info->rank, Fraction(earned, needed), Claim::claim);
  }
  if (complete) complete(id, stars);
}

// Claims the stars of all achievements.
Task<> AchievementsController::OnClickClaimAllStar(Done complete) {
  auto answer = co_await AchievementClaimAllStarServerData::Request();
  if (!answer) co_return;

  // This must come first, because the next steps reset the stars that are reported.
  ReportClaimAll();

  for (const auto& datum : _achievementData->ach_data) {
    if (datum->stars > 0) AppSettings::AchievementSave()->ResetView(datum->ach_id);
  }
  _achievementData->SetFromAchievementAllClaimStars();
  AppSettings::AchievementSave()->SaveToFile();
  SetFromAchievementClaimAllStars(*_main, *answer);
  if (complete) complete();
}

// Reports all achievements to analytics as if the player had claimed them one after the other. `info` contains the
// stars and the rank that he would have had after each of them.
void AchievementsController::ReportClaimAll() const {
  AchInfo info = *_main->ach_info;
  for (const auto& achievement : AppSettings::Achievements()->achievements) {
    if (!achievement) continue;
    auto datum = _achievementData->GetAchDataById(achievement->id);
    if (!datum || datum->stars <= 0) continue;

    info.stars += datum->stars;
    auto [earned, needed] = ProgressOf(info);
    EventController::AchievementAction.report(LocalizeKey::GetAchievementName(achievement->id),
                                              nameOf(achievement->groupType), datum->stars, info.rank,
                                              Fraction(std::min(earned, needed), needed), Claim::claim_all);
    if (earned >= needed) ++info.rank;
  }
}

Task<> AchievementsController::OnClickClaimReward(std::function<void(uint64_t, uint64_t)> complete) {
  auto answer = co_await AchievementClaimRewardServerData::Request();
  if (!answer || !answer->done) co_return;

  AchInfo claimed = *_main->ach_info;      // a copy, because SetFromAchievementClaimReward() resets the rewards
  SetFromAchievementClaimReward(*_main, _main->ach_info);
  if (complete) complete(claimed.claim_coins, claimed.claim_tal_pts);
}
