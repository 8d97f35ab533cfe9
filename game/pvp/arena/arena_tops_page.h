// The leaderboards tab of ArenaPopup. It shows the best players of this week, of this season
// and of the last season.
#pragma once
#include "game/pvp/tops/tops_page.h"

struct ArenaPack;

class ArenaTopsPage : public TopsPage {
 public:
  COMPONENT(ArenaTopsPage, TopsPage);

  void Init(const Ptr<ArenaPack>& data, const Ptr<MainPack>& main);

 private:
  void DrawTop(const Ptr<TopPack>& pack) override;
  void DrawWeek(const Ptr<TopPack>& pack);
  void DrawSeason(const Ptr<TopPack>& pack);

  Ptr<ArenaPack> _data;
};
