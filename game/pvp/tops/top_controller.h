// TopController opens TopPopup, which shows the players with the most wins and the most stars. It also requests
// and caches these leaderboards.
#pragma once
#include "engine/core/object.h"
#include "game/pvp/tops/top_cache.h"

struct MainPack;

class TopController : public Object {
 public:
  static inline Ref<TopController> Instance;
  // Set this to true when the leaderboards may have changed, for example after the first battle. Nothing sets it
  // back to false, so from then on each Init() empties the cache, and the popup opens with new leaderboards.
  static inline bool IsUpdate = false;

  TopController();

  // Opens TopPopup. `playerInfoAction` gets the id of a player whom the user taps there.
  void Init(const Ptr<MainPack>& main, const std::function<void(Text)>& playerInfoAction);
  // Passes a leaderboard to `completeAction`. If there is no answer, `completeAction` doesn't run.
  Task<> OnClickTopPage(TopType type, TopReceiver completeAction);
  Task<Ptr<TopPack>> GetTopByType(TopType type) { return _topPackages->Get(type); }
  static void OnClickTopReward();
  // Removes a leaderboard from the cache.
  static void Clear(TopType type);
  // Draws the popup once without showing it. Call this while the game is loading. Otherwise the first opening
  // would take too long, because of the large pictures of the podium.
  Task<> PaintAhead(Ptr<MainPack> main);

 private:
  Keep<TopCache> _topPackages;
  Ptr<MainPack> _main;
  bool _isPainted = false;
};
