#include "game/pvp/tops/clan_tops_page.h"

#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/config/text/localize_key.h"
#include "game/player/main_pack.h"
#include "game/pvp/tops/top_answers.h"
#include "game/pvp/tops/top_menu.h"

DESCRIBE_COMPONENT(ClanTopsPage);

namespace {
constexpr int firstPinnedPlace = 10;
}

void ClanTopsPage::Init(const Ptr<MainPack>& main) {
  if (IsRead()) return;
  InitPage(main);
  _startTop = main->HasClan() ? TopType::tokens_week : TopType::all;
  show(_topMenu, main->HasClan());
  show(_clanlessHeader, !main->HasClan());
  InitMenu(_topMenu, {TopType::tokens_week, TopType::arenawins_week, TopType::all});
}

void ClanTopsPage::DrawTop(const Ptr<TopPack>& pack) {
  const auto& global = *AppSettings::Global();
  bool isWeekly = pack->TopType() == TopType::tokens_week || pack->TopType() == TopType::arenawins_week;
  _topMenu->SetMenu(pack->TopType());
  ShowReview(LocalizeKey::GetClanTopReview(pack->TopType()));
  show(_awardsButton, isWeekly);
  ShowTimer(isWeekly ? pack->GetExpTime() : 0);
  int limit = isWeekly ? global.clans_week_top_limit : global.clans_all_top_limit;
  ShowClans(pack, {.rows = global.clans_all_top_limit, .limit = limit, .pinnedFrom = firstPinnedPlace});
}
