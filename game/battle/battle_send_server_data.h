// The start of a battle: what the server is asked, and all that it decides beforehand.
#pragma once
#include "game/core/enums.h"
#include "game/net/server_data.h"

struct BattlePost {
  RECORD(BattlePost);
  BattlePost() = default;
  BattlePost(BattleType type, int32_t place) : type_(nameOf(type)), glo_id(place) {}
  FIELD(type_, Text);                      // a BattleType name; empty: the campaign
  FIELD(glo_id, int32_t) = -1;             // the place on the global map
  FIELD(moo_key, Text);                    // the place on an event's map
};

struct BattleData {
  RECORD(BattleData);
  FIELD(type_, Text);
  FIELD(level, int32_t) = 0;

  ::BattleType BattleType = ::BattleType::none;
  Text PopupId;                            // the screen from which it was started
  Text StartBooster;
  int32_t LevelNumber = 0;
  ResourceType CostBattleType = ResourceType::none;
  int32_t CostBattle = 0;

  void SetBattleType(::BattleType type, const Text& popupId, int32_t levelNumber) {
    BattleType = type, PopupId = popupId, LevelNumber = levelNumber;
  }
  void SetStartBooster(const Text& booster) { StartBooster = booster; }
  void SetBattleCost(ResourceType type, int32_t count) { CostBattleType = type, CostBattle = count; }
};

struct BattlePack : ReceiveData {
  using BattleData = ::BattleData;
  RECORD(BattlePack, ReceiveData);
  FIELD(battle_data, Ptr<::BattleData>) = make<::BattleData>();
};

// A battle of the campaign, of the map, of the tower or of an event.
class BattleSendServerData : public SendServerData<BattleSendServerData, BattlePack, BattlePost> {
 public:
  Text Url() const override { return "/battle/play/"; }
};

// A battle in the arena, against a rival chosen by his id.
struct BattlePVPPost {
  RECORD(BattlePVPPost);
  FIELD(id, Text);
};
class BattlePVPSendServerData : public SendServerData<BattlePVPSendServerData, BattlePack, BattlePVPPost> {
 public:
  Text Url() const override { return "/battle/pvp_play"; }
};
