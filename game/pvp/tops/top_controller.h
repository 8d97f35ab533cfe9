// TopController opens TopPopup, which shows the players with the most wins and the most stars. It also requests
// and caches these leaderboards.
#pragma once
#include "engine/core/object.h"
#include "game/pvp/tops/top_cache.h"

struct MainPack;

class TopController : public Object {
 public:
  static inline Ref<TopController> Instance;
  // Set this to true when the player has changed the leaderboards, for example by a battle. From then on, the popup
  // requests new leaderboards whenever it opens. Only switching between its tabs uses the cache.
  static inline bool IsUpdate = false;

  TopController();

  // Opens TopPopup. `playerInfoAction` runs when the user taps a player there.
  void Init(const Ptr<MainPack>& main, const std::function<void(Text playerId)>& playerInfoAction);
  // Removes a leaderboard from the cache. At present, nothing calls this.
  static void Clear(TopType type);
  // Draws the popup once without showing it. Call this while the game is loading. Otherwise the first opening
  // would take too long, because of the large pictures of the podium.
  Task<> PaintAhead(Ptr<MainPack> main);

 private:
  // Loads a leaderboard and passes it to `completeAction`. If the request fails, `completeAction` doesn't run.
  Task<> OnClickTopPage(TopType type, TopReceiver completeAction);
  Task<Ptr<TopPack>> GetTopByType(TopType type) { return _topPackages->Get(type); }
  static void OnClickTopReward();

  Keep<TopCache> _topPackages;
  Ptr<MainPack> _main;
  bool _isPainted = false;
};
