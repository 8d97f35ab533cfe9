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
  auto type = pack->TopType();
  bool isWeek = type == TopType::week;
  show(_subMenu, !isWeek);  // its tabs select a season
  show(_awardsButton, isWeek);

  if (isWeek) {
    _topMenu->SetMenu(type);
    ShowTimer(pack->GetExpTime());
    ShowReview(JsonLocalization::Localize("Popup.Arena.week_review"));
  } else {
    _topMenu->SetMenu(TopType::season);
    _subMenu->SetMenu(type);
    ShowTimer(type == TopType::season ? _data->GetSeasonExpTime() : 0);  // 0 hides it: the last season is over
    show(_reviewText, false);  // the tabs of the seasons stand in its place
  }

  // The page lists all places of the leaderboard. A player who has none of them sees the last place with a plus,
  // for example "15+" in the leaderboard of the week.
  const auto& settings = *AppSettings::Global();
  int shownPlaces = settings.arena_season_top_place_limit;
  Extent extent{.shownPlaces = shownPlaces, .rankedPlaces = isWeek ? weekPlaces : shownPlaces};
  if (isWeek) extent.prizeOf = [&settings](int place) { return StarsFor(place, settings.arena_week_top_awards); };
  ShowPlayers(pack, extent);
  if (isWeek && _ownPrize) ShowRewardOf(OwnPlace(), settings.arena_week_top_awards, *_ownPrize);
}
