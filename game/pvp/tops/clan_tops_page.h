// The leaderboards of the clans, in the clan tab of the main menu: the most clan tokens of this week, the most
// arena wins of this week, and the most tokens of all time. A player without a clan sees only the last one.
#pragma once
#include "game/pvp/tops/tops_page.h"

class ClanTopsPage : public TopsPage {
 public:
  COMPONENT(ClanTopsPage, TopsPage);

  void Init(const Ptr<MainPack>& main);

 private:
  void DrawTop(const Ptr<TopPack>& pack) override;

  REQUIRED_FIELD(_clanlessHeader, Ref<SceneObject>);  // shown instead of the tabs to a player without a clan
};
