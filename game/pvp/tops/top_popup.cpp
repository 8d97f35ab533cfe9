#include "game/pvp/tops/top_popup.h"

#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/config/text/localize_key.h"
#include "game/pvp/tops/top_answers.h"
#include "game/pvp/tops/top_menu.h"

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

void GeneralTopsPage::DrawTop(const Ptr<TopPack>& pack) {
  using enum TopType;
  const auto& global = *AppSettings::Global();
  auto type = pack->TopType();
  for (auto [today, ever] : {std::pair{wins_day, wins}, {stars_day, stars}}) {
    if (type != today && type != ever) continue;
    InitMenu(_subMenu, {today, ever});
    _topMenu->SetMenu(today);
    _subMenu->SetMenu(type);
    show(_awardsButton, type == today);
  }
  ShowTimer(pack->GetExpTime());
  ShowPlayers(pack, {.rows = global.arena_season_top_place_limit, .limit = global.tops_place_limit});
}
