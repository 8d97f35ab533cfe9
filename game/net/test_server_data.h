// The smallest request: some awards, for trying out their screens.
#pragma once
#include "game/core/item_data.h"
#include "game/net/server_data.h"

struct TestPack : ReceiveData {
  RECORD(TestPack, ReceiveData);
  FIELD(items, List<Ptr<AwardItem>>);
};

class TestServerData : public Query<TestServerData, TestPack> {
 public:
  Text Url() const override { return "/main/test"; }
  void PostReceive(TestPack& pack) override;
  Task<Text> GetDataTest() override;
};
