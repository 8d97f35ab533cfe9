#include "game/net/session_send_server_data.h"

#include "game/core/const.h"

DESCRIBE(SessionPost);
DESCRIBE(SessionData);

Text SessionSendServerData::UniqueUrl() const { return Text("/auth/") + Const::API_NAME; }

Text SessionSendServerData::Sid() {
  auto session = GetReceive();
  return session ? session->sid : Text();
}

// A login has no session to renew: it is only tried again.
Task<ServerRequest::Reaction> SessionSendServerData::ErrorHandle(ErrorState errorState, Text json, int tries) {
  return SendServerData::ErrorHandle(errorState == ErrorState::get_session ? ErrorState::retry : errorState, json,
                                     tries);
}
