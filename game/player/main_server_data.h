// "/main": the player's whole state. Unlike other requests it doesn't give up when the connection is bad.
#pragma once
#include "game/net/server_data.h"
#include "game/player/main_pack.h"

struct MainPost {
  RECORD(MainPost);
  MainPost();
  FIELD(login, int);                 // 1 until the first answer of this process
};

class MainServerData : public State<MainServerData, MainPack, MainPost> {
 public:
  using ItemData = ::ItemData;
  using AwardItem = ::AwardItem;

  static bool IsFirstLogin;

  MainServerData();
  Text Url() const override { return "/main"; }
  void PostReceive(MainPack& pack) override;
  void InitOffersData(ReceiveData& data) override;
  Task<Reaction> ErrorHandle(ErrorState errorState, Text json, int tries) override;

  // The player's own state, which every answer refreshes.
  static const Ptr<MainPack>& Own();

 private:
  Ptr<ReceiveData> KeepAnswer(Ptr<ReceiveData> fresh) override;
};
