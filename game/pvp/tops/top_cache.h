// One answer for each kind of leaderboard: a controller asks again only for what it doesn't hold or
// what is yesterday's.
//
//   Keep<TopCache> _topPackages = makeObject<TopCache>(&ClansTopsSendServerData::Fetch);
#pragma once
#include <functional>

#include "engine/core/object.h"
#include "engine/task/task.h"
#include "game/core/enums.h"

struct TopPack;

// Where a leaderboard goes once it is there.
using TopReceiver = std::function<void(Ptr<TopPack>)>;

class TopCache : public Object {
 public:
  using Fetch = std::function<Task<Ptr<TopPack>>(TopType)>;
  explicit TopCache(Fetch fetch) : _fetch(std::move(fetch)) {}

  // None when the request has failed.
  Task<Ptr<TopPack>> Get(TopType type);
  void Clear() { _packs.clear(); }
  void Clear(TopType type) { _packs.erase(type); }

 private:
  Fetch _fetch;
  Map<TopType, Ptr<TopPack>> _packs;
};

// Tells analytics that a leaderboard is looked at, as `prefix` and its kind, and where `ownId` stands on it.
void ReportTopOpened(const Text& prefix, TopType type, const TopPack& pack, const Text& ownId);
