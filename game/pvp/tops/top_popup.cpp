#include "game/pvp/tops/top_popup.h"

#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/config/text/localize_key.h"
#include "game/pvp/tops/top_answers.h"
#include "game/pvp/tops/top_menu.h"
#include "game/pvp/tops/top_reward_popup.h"

DESCRIBE_COMPONENT(GeneralTopsPage);
DESCRIBE_COMPONENT(TopPopup);

void GeneralTopsPage::Init(const Ptr<MainPack>& main) {
  using enum TopType;
  InitPage(main);
  setText(_headerText, LocalizeKey::GetTopHeader(AppSettings::Global()->tops_place_limit));
  InitMenu(_topMenu, {_startTop, stars_day});
  InitMenu(_subMenu, {_startTop, wins});
  _topMenu->SetMenu(_startTop);
}

// Shows the leaderboard with its tabs and its countdown.
void GeneralTopsPage::DrawTop(const Ptr<TopPack>& pack) {
  using enum TopType;
  auto type = pack->TopType();
  bool ranksStars = type == stars_day || type == stars;
  if (ranksStars) ShowMenus(type, /*today=*/stars_day, /*allTime=*/stars);
  else ShowMenus(type, /*today=*/wins_day, /*allTime=*/wins);
  show(_starsHint, ranksStars);

  ShowTimer(pack->GetExpTime());

  // The list doesn't show all players whom the leaderboard ranks. It is as long as the list in the arena.
  const auto& settings = *AppSettings::Global();
  bool isOfToday = type == wins_day || type == stars_day;  // only these leaderboards have rewards
  ListOptions options{.shownPlaces = settings.arena_season_top_place_limit, .rankedPlaces = settings.tops_place_limit};
  if (isOfToday) {
    options.prizeOf = [&settings](int place) { return PrizeFor(place, settings.tops_awards, &TopsAward::ruby); };
    options.goalKey = "Popup.Top.rubies_goal_label";
  }
  ShowPlayers(pack, options);

  show(_allTimeHint, !isOfToday);
  if (isOfToday && _ownPrize) ShowRewardOf(OwnPlace(), settings.tops_awards, *_ownPrize);
}

// Selects the tabs for the leaderboard `shown`, which is either `today` or `allTime`. The upper tabs switch between
// wins and stars, and the lower tabs between today and all time.
void GeneralTopsPage::ShowMenus(TopType shown, TopType today, TopType allTime) {
  InitMenu(_subMenu, {today, allTime});
  _topMenu->SetMenu(today);  // an upper tab has the type of the leaderboard that it opens first: today's
  _subMenu->SetMenu(shown);
  show(_awardsButton, shown == today);  // only the leaderboards of today have rewards
}
