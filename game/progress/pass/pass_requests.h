// The requests of the battle pass. Request() of each class returns the server's answer, or null after a failure:
//
//   auto list = co_await MainBattlepassServerData::Request();
#pragma once
#include "game/config/files/battlepass_setting_data.h"
#include "game/net/server_data.h"
#include "game/progress/progress_answers.h"

// The levels of the current season, with the server's prizes for this player. The client compares them with the
// prizes in the configuration file. If the server has another prize, the player gets only the server's, for example
// because he already owns the configured skin. If both are the same prize, he gets both amounts together.
struct BattlepassListPack : ReceiveData {
  RECORD(BattlepassListPack, ReceiveData);
  FIELD(battlepass_list, List<Ptr<BattlepassTmplDefault>>);

  Ptr<BattlepassTmplDefault> GetByLevel(int level) const;  // returns null if the answer doesn't contain the level
};

class MainBattlepassServerData : public Query<MainBattlepassServerData, BattlepassListPack> {
 public:
  Text Url() const override { return "/main/battlepass_list"; }
  void PostReceive(BattlepassListPack& answer) override;
};

class BattlepassCollectServerData
    : public Mutation<BattlepassCollectServerData, BattlepassCollectPack, BattlepassCollectPost> {
 public:
  Text Url() const override { return "/main/battlepass_collect"; }
  void PostReceive(BattlepassCollectPack& answer) override;
};

class BattlepassCollectAllServerData : public Mutation<BattlepassCollectAllServerData, BattlepassCollectAllPack> {
 public:
  Text Url() const override { return "/main/battlepass_collect_all"; }
  void PostReceive(BattlepassCollectAllPack& answer) override;
};

class BattlepassLevelBuyServerData : public Mutation<BattlepassLevelBuyServerData, BattlepassLevelBuyPack> {
 public:
  Text Url() const override { return "/main/battlepass_level_buy"; }
};
