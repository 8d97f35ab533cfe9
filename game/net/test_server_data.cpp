/*
 * Invents an answer with two awards, and initialises each parsed award before callers get it.
 */
#include "game/net/test_server_data.h"

DESCRIBE(TestPack);

void TestServerData::PostReceive(TestPack& pack) {
  for (const auto& item : pack.items) item->Init();
}

Task<Text> TestServerData::GetDataTest() {
  co_return R"({"items":[{"type":"coins","value":"500"},{"type":"ruby","value":"5"}]})";
}
