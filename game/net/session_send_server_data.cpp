#include "game/net/session_send_server_data.h"

#include "game/core/const.h"

DESCRIBE(SessionPost);
DESCRIBE(SessionData);

namespace {
constexpr double growingWaitMs = 2000;
}

Text SessionSendServerData::UniqueUrl() const { return Text("/auth/") + Const::API_NAME; }

Text SessionSendServerData::Sid() {
  auto session = GetReceive();
  return session ? session->sid : Text();
}

Task<ServerRequest::Reaction> SessionSendServerData::ErrorHandle(ErrorState errorState, Text json, int tries) {
  if (errorState != ErrorState::get_session) co_return co_await SendServerData::ErrorHandle(errorState, json, tries);
  co_await milliseconds(growingWaitMs * tries);
  co_return again();
}
