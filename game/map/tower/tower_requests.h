// The requests of the tower. Each returns the server's answer, or null if the request has failed:
//
//   auto answer = co_await TowerPerkUpgradeServerData::Request();
#pragma once
#include "game/core/find.h"
#include "game/core/item_data.h"
#include "game/map/tower/tower_answers.h"
#include "game/net/server_data.h"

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

class TowerBoxOpenSendServerData : public Mutation<TowerBoxOpenSendServerData, TowerBoxOpenPack, TowerBoxOpenPost> {
 public:
  Text Url() const override { return "/tower/box_open"; }
  void PostReceive(TowerBoxOpenPack& answer) override {
    InitPrizes(answer.prize_ret);
    // Stones raise the level of an amplifier ("amp"). The server only sends `tower_amp_lvl` if these
    // stones were enough to reach the next level.
    auto stones = FindFirst(answer.prize_ret, &AwardItem::AwardType, AwardType::amp_resource);
    if (stones && answer.tower_amp_lvl >= 1) stones->IsCompleteProgress = true;
  }
};

class TowerPerkUpgradeServerData : public Mutation<TowerPerkUpgradeServerData, TowerPerkUpgradePack> {
 public:
  Text Url() const override { return "/tower/last_perk_upgrade"; }
};

class TowerBuyKeySendServerData : public Mutation<TowerBuyKeySendServerData, TowerBuyKeyPack, TowerBuyKeyPost> {
 public:
  Text Url() const override { return "/tower/buy_keys"; }
};

class TowerSetSundaySendServerData
    : public Mutation<TowerSetSundaySendServerData, TowerSetSundayPack, TowerSetSundayPost> {
 public:
  Text Url() const override { return "/tower/set_sunday"; }
};

class TowerCollectPathSendServerData
    : public Mutation<TowerCollectPathSendServerData, TowerCollectPathPack, TowerCollectPathPost> {
 public:
  Text Url() const override { return "/tower/collect_path"; }
  void PostReceive(TowerCollectPathPack& answer) override { InitPrizes(answer.prize_ret); }
};

class TowerCollectAllSendServerData : public Mutation<TowerCollectAllSendServerData, TowerCollectAllPack> {
 public:
  Text Url() const override { return "/tower/collect_path_all"; }
  void PostReceive(TowerCollectAllPack& answer) override { InitPrizes(answer.prize_ret); }
};

class TowerResetPathServerData : public Mutation<TowerResetPathServerData, TowerResetPathPack> {
 public:
  Text Url() const override { return "/tower/reset_path"; }
};
