// A test request that returns some awards, so that developers can see how the game shows them:
//
//   auto answer = co_await TestServerData::RequestTest();      needs no server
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
