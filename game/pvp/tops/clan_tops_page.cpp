#include "game/pvp/tops/clan_tops_page.h"

#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/config/text/localize_key.h"
#include "game/player/main_pack.h"
#include "game/pvp/tops/top_answers.h"
#include "game/pvp/tops/top_menu.h"

DESCRIBE_COMPONENT(ClanTopsPage);

namespace {
// If the player's clan is at this place or further down, its row is also pinned below the list.
constexpr int firstPinnedPlace = 10;
}  // namespace

void ClanTopsPage::Init(const Ptr<MainPack>& main) {
  if (ShowsValidTop()) return;  // keeps the leaderboard that the player is reading

  InitPage(main);
  _startTop = main->HasClan() ? TopType::tokens_week : TopType::all;
  show(_topMenu, main->HasClan());
  show(_clanlessHeader, !main->HasClan());
  InitMenu(_topMenu, {TopType::tokens_week, TopType::arenawins_week, TopType::all});
}

void ClanTopsPage::DrawTop(const Ptr<TopPack>& pack) {
  auto type = pack->TopType();
  bool isWeekly = type == TopType::tokens_week || type == TopType::arenawins_week;
  _topMenu->SetMenu(type);
  ShowDescription(LocalizeKey::GetClanTopReview(type));
  show(_awardsButton, isWeekly);
  ShowTimer(isWeekly ? pack->GetExpTime() : 0);

  const auto& settings = *AppSettings::Global();
  int shownPlaces = settings.clans_all_top_limit;  // also large enough for the weekly lists
  int rankedPlaces = isWeekly ? settings.clans_week_top_limit : settings.clans_all_top_limit;
  ShowClans(pack, {.shownPlaces = shownPlaces,
                   .rankedPlaces = rankedPlaces,
                   .ownRowPinnedFrom = firstPinnedPlace,
                   .prizeOf = [type](int place) { return PrestigeMarksFor(place, type); }});
}
