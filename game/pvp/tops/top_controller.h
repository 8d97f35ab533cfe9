// The leaderboards of wins and stars: opens their window, fetches them and keeps what has come.
#pragma once
#include "engine/core/object.h"
#include "game/pvp/tops/top_cache.h"

struct MainPack;

class TopController : public Object {
 public:
  static inline Ref<TopController> Instance;
  static inline bool IsUpdate = false;  // the standings may have changed: from then on every opening asks anew

  TopController();

  // Opens them; a player touched there is handed to `playerInfoAction` by his id.
  void Init(const Ptr<MainPack>& main, const std::function<void(Text)>& playerInfoAction);
  Task<> OnClickTopPage(TopType type, TopReceiver completeAction);
  Task<Ptr<TopPack>> GetTopByType(TopType type) { return _topPackages->Get(type); }
  static void OnClickTopReward();
  static void Clear(TopType type);
  // While the game loads: the first opening would otherwise stand still for the podium's large pictures.
  Task<> PaintAhead(Ptr<MainPack> main);

 private:
  Keep<TopCache> _topPackages;
  Ptr<MainPack> _main;
  bool _isPainted = false;
};
