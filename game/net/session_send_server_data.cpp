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

Task<ServerRequest::Reaction> SessionSendServerData::ErrorHandle(ErrorState errorState, Text json) {
  if (errorState == ErrorState::get_session) {
    co_await milliseconds(growingWaitMs * _countSessionRetry++);
    co_return again();
  }
  if (errorState == ErrorState::none) _countSessionRetry = 0;
  co_return co_await SendServerData::ErrorHandle(errorState, json);
}
