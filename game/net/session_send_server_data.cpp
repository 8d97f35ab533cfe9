#include "game/net/session_send_server_data.h"

#include "game/core/const.h"

DESCRIBE(SessionPost);
DESCRIBE(SessionData);

Text SessionSendServerData::UniqueUrl() const { return Text("/auth/") + Const::API_NAME; }

Text SessionSendServerData::Sid() {
  auto session = GetReceive();
  return session ? session->sid : Text();
}

Task<ServerRequest::Reaction> SessionSendServerData::ErrorHandle(ErrorState errorState, Text json, int tries) {
  // If the session has expired, other requests first log in again. This request is the login itself, so it is only
  // repeated.
  if (errorState == ErrorState::get_session) errorState = ErrorState::retry;
  return SendServerData::ErrorHandle(errorState, json, tries);
}
