// The request "/main", which returns the whole state of the player on this device. It is repeated until the server
// answers, because the game can't continue without this state.
//
//   co_await MainServerData::Request();                      // replaces the contents of Own()
//   int level = MainServerData::Own()->profile->level;
#pragma once
#include "game/net/server_data.h"
#include "game/player/main_pack.h"

struct MainPost {
  RECORD(MainPost);
  MainPost();
  FIELD(login, int);  // 1 if "/main" hasn't been answered yet since the program started, else 0
};

class MainServerData : public State<MainServerData, MainPack, MainPost> {
 public:
  using ItemData = ::ItemData;
  using AwardItem = ::AwardItem;

  // Returns the state of the player on this device. It is always the same object and never null. Each answer of
  // "/main" replaces its contents.
  static const Ptr<MainPack>& Own();

  static bool IsFirstLogin;  // no answer has arrived yet since the program started

  MainServerData();

  // The base class calls these functions while the request runs.
  Text Url() const override { return "/main"; }
  void PostReceive(MainPack& pack) override;
  void InitOffersData(ReceiveData& data) override;
  Task<Reaction> ErrorHandle(ErrorState errorState, Text json, int tries) override;

 private:
  Ptr<ReceiveData> KeepAnswer(Ptr<ReceiveData> fresh) override;
};
