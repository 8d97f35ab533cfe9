// Caches the leaderboards of a controller, one for each TopType. A leaderboard is requested again only when its
// day, week or season has ended.
//
//   Keep<TopCache> _topPackages = makeObject<TopCache>(&ClansTopsSendServerData::Fetch);
//   auto pack = co_await _topPackages->Get(TopType::all);
#pragma once
#include <functional>

#include "engine/core/object.h"
#include "engine/task/task.h"
#include "game/core/enums.h"

struct TopPack;

// A callback that gets the loaded leaderboard.
using TopReceiver = std::function<void(Ptr<TopPack> pack)>;

class TopCache : public Object {
 public:
  using Fetch = std::function<Task<Ptr<TopPack>>(TopType)>;  // sends the request

  explicit TopCache(Fetch fetch) : _fetch(std::move(fetch)) {}

  // Returns the leaderboard from the cache, or requests it. Returns null if the request has failed.
  Task<Ptr<TopPack>> Get(TopType type);
  void Clear() { _packs.clear(); }
  void Clear(TopType type) { _packs.erase(type); }

 private:
  Fetch _fetch;
  Map<TopType, Ptr<TopPack>> _packs;
};

// Reports to analytics that the player has opened a leaderboard, and at which place he or his clan (`ownId`) is.
// With the prefix "pvp_", the type `season` is reported as "pvp_season".
void ReportTopOpened(const Text& prefix, TopType type, const TopPack& pack, const Text& ownId);
