#include "game/pvp/arena/arena_tops_page.h"

#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/config/text/json_localization.h"
#include "game/pvp/arena/arena_answers.h"
#include "game/pvp/tops/top_answers.h"
#include "game/pvp/tops/top_menu.h"
#include "game/pvp/tops/top_reward_popup.h"

DESCRIBE_COMPONENT(ArenaTopsPage);

namespace {
constexpr int weekPlaces = 15;  // the number of players in the leaderboard of the week
}

void ArenaTopsPage::Init(const Ptr<ArenaPack>& data, const Ptr<MainPack>& main) {
  if (ShowsValidTop()) return;  // keeps the leaderboard that the player is reading

  _data = data;
  InitPage(main);
  InitMenu(_topMenu, {_startTop, TopType::season});
  InitMenu(_subMenu, {TopType::season, TopType::season_prev});
  _topMenu->SetMenu(_startTop);  // only highlights the tab; OnOpen() requests the leaderboard
  show(_subMenu, false);
}

// Shows the leaderboard of the week, of this season or of the last season, with its tabs and its countdown.
void ArenaTopsPage::DrawTop(const Ptr<TopPack>& pack) {
  bool isWeek = pack->TopType() == TopType::week;
  show(_subMenu, !isWeek);      // its tabs select a season
  show(_awardsButton, isWeek);  // only this leaderboard brings rewards
  if (isWeek) DrawWeek(pack);
  else DrawSeason(pack);
}

void ArenaTopsPage::DrawWeek(const Ptr<TopPack>& pack) {
  _topMenu->SetMenu(TopType::week);
  ShowTimer(pack->GetExpTime());
  ShowDescription(JsonLocalization::Localize("Popup.Arena.week_review"));

  const auto& settings = *AppSettings::Global();
  const auto& awards = settings.arena_week_top_awards;
  ShowPlayers(pack, {.shownPlaces = settings.arena_season_top_place_limit,
                     .rankedPlaces = weekPlaces,
                     .prizeOf = [&awards](int place) { return PrizeFor(place, awards, &ArenaWeekTopAward::tickets); },
                     .goalKey = "Popup.Top.tickets_goal_label"});
  if (_ownPrize) ShowRewardOf(OwnPlace(), awards, *_ownPrize);
}

// Shows the leaderboard of this season or of the last one.
void ArenaTopsPage::DrawSeason(const Ptr<TopPack>& pack) {
  auto type = pack->TopType();
  _topMenu->SetMenu(TopType::season);
  _subMenu->SetMenu(type);

  bool isRunning = type == TopType::season;
  ShowDescription(
      JsonLocalization::Localize(isRunning ? "Popup.Arena.season_prize_label" : "Popup.Arena.last_season_label"));
  ShowTimer(isRunning ? _data->GetSeasonExpTime() : 0);  // 0 hides the countdown

  int places = AppSettings::Global()->arena_season_top_place_limit;
  ShowPlayers(pack, {.shownPlaces = places, .rankedPlaces = places});
}
