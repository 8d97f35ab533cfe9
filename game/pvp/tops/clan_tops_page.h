// The clans' leaderboards in the clan tab: tokens and arena wins of the week, and all time. Without a clan there is
// only the last.
#pragma once
#include "game/pvp/tops/tops_page.h"

class ClanTopsPage : public TopsPage {
 public:
  COMPONENT(ClanTopsPage, TopsPage);

  void Init(const Ptr<MainPack>& main);

 private:
  void DrawTop(const Ptr<TopPack>& pack) override;

  REQUIRED_FIELD(_clanlessHeader, Ref<SceneObject>);      // in place of the tabs
};
