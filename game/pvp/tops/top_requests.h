// The requests for leaderboards. TopCache sends them by their Fetch function.
#pragma once
#include "game/map/tower/tower_answers.h"
#include "game/net/server_data.h"
#include "game/pvp/tops/top_answers.h"

// The base class of the requests for leaderboards. A derived class only adds the address of its request.
template <class Request_, class Post_ = TopPost>
class TopRequest : public Query<Request_, TopPack, Post_> {
 public:
  void PostReceive(TopPack& pack) override { pack.Init(); }

  static Task<Ptr<TopPack>> Fetch(TopType type) {
    auto post = make<Post_>();
    post->key = nameOf(type);
    return Request_::Request(post);
  }
};

class TopSendServerData : public TopRequest<TopSendServerData> {
 public:
  Text Url() const override { return "/tops"; }
};

class ArenaTopsSendServerData : public TopRequest<ArenaTopsSendServerData> {
 public:
  Text Url() const override { return "/tops/arena"; }
};

// Fetch() doesn't choose a TowerType. To ask for the leaderboard of one type, call Request() with a TowerTopPost.
class TowerTopSendServerData : public TopRequest<TowerTopSendServerData, TowerTopPost> {
 public:
  Text Url() const override { return "/tops/tower"; }
};

// The leaderboard of clans in the tower. It has the same address as the clan tab's leaderboards, but needs a
// class of its own, because each class keeps only its last answer.
class TowerClanTopSendServerData : public TopRequest<TowerClanTopSendServerData> {
 public:
  Text Url() const override { return "/clans/tops"; }
};

class DuelsTopsSendServerData : public TopRequest<DuelsTopsSendServerData> {
 public:
  Text Url() const override { return "/duels/tops"; }
};

class ClansTopsSendServerData : public TopRequest<ClansTopsSendServerData> {
 public:
  Text Url() const override { return "/clans/tops"; }
};
