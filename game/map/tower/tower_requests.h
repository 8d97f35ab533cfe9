// The requests of the tower. Each returns the server's answer, or null if the request has failed:
//
//   auto answer = co_await TowerPerkUpgradeServerData::Request();
//
// If the definition of the class names a type that ends with "Post", the request needs a form of this type:
//
//   auto form = make<TowerBuyKeyPost>(TowerBuyKeyPost{.currency = "ruby"});
//   auto answer = co_await TowerBuyKeySendServerData::Request(form);
#pragma once
#include "game/core/find.h"
#include "game/core/item_data.h"
#include "game/map/tower/tower_answers.h"
#include "game/net/server_data.h"

// Loads the player's state in the tower.
class TowerServerData : public Query<TowerServerData, TowerPack> {
 public:
  Text Url() const override { return "/tower"; }
  void PostReceive(TowerPack& answer) override {
    if (answer.tower_data) answer.tower_data->Init();
  }
};

inline void InitPrizes(const List<Ptr<AwardItem>>& prizes) {
  for (const auto& prize : prizes) prize->Init();
}

// Opens one of the boxes after a victory.
class TowerBoxOpenSendServerData : public Mutation<TowerBoxOpenSendServerData, TowerBoxOpenPack, TowerBoxOpenPost> {
 public:
  Text Url() const override { return "/tower/box_open"; }
  void PostReceive(TowerBoxOpenPack& answer) override {
    InitPrizes(answer.prize_ret);

    // Stones raise the level of an amplifier ("amp"). The server only sends the level if it is new.
    auto stones = FindFirst(answer.prize_ret, &AwardItem::AwardType, AwardType::amp_resource);
    bool haveReachedLevel = stones && answer.tower_amp_lvl >= 1;
    if (haveReachedLevel) stones->IsCompleteProgress = true;
  }
};

// Buys an upgrade for the perk that the player has found last.
class TowerPerkUpgradeServerData : public Mutation<TowerPerkUpgradeServerData, TowerPerkUpgradePack> {
 public:
  Text Url() const override { return "/tower/last_perk_upgrade"; }
};

class TowerBuyKeySendServerData : public Mutation<TowerBuyKeySendServerData, TowerBuyKeyPack, TowerBuyKeyPost> {
 public:
  Text Url() const override { return "/tower/buy_keys"; }
};

// Chooses the amplifier ("amp") for Sunday. On all other days, the amp is fixed.
class TowerSetSundaySendServerData
    : public Mutation<TowerSetSundaySendServerData, TowerSetSundayPack, TowerSetSundayPost> {
 public:
  Text Url() const override { return "/tower/set_sunday"; }
};

// Collects one reward of the tower path.
class TowerCollectPathSendServerData
    : public Mutation<TowerCollectPathSendServerData, TowerCollectPathPack, TowerCollectPathPost> {
 public:
  Text Url() const override { return "/tower/collect_path"; }
  void PostReceive(TowerCollectPathPack& answer) override { InitPrizes(answer.prize_ret); }
};

// Collects all rewards of the tower path that the player can collect now.
class TowerCollectAllSendServerData : public Mutation<TowerCollectAllSendServerData, TowerCollectAllPack> {
 public:
  Text Url() const override { return "/tower/collect_path_all"; }
  void PostReceive(TowerCollectAllPack& answer) override { InitPrizes(answer.prize_ret); }
};

// Starts the tower path again at its first step.
class TowerResetPathServerData : public Mutation<TowerResetPathServerData, TowerResetPathPack> {
 public:
  Text Url() const override { return "/tower/reset_path"; }
};
