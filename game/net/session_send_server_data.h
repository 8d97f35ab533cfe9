// The login: sends who the player is and receives the session that every other request carries.
#pragma once
#include "game/net/server_data.h"

struct SessionPost {
  RECORD(SessionPost);
  FIELD(auth_id, Text);
  FIELD(lang, Text);
  FIELD(version, Text);
  FIELD(google_id, Text);
  FIELD(google_token, Text);
  FIELD(gamecenter_id, Text);
};

struct SessionData : ReceiveData {
  RECORD(SessionData, ReceiveData);
  FIELD(sid, Text);
  FIELD(prf_id, Text);
  FIELD(lang, Text);
  FIELD(ab_var, Text);               // the variant of the global settings; empty: none
};

class SessionSendServerData : public Login<SessionSendServerData, SessionData, SessionPost> {
 public:
  using PostData = SessionPost;
  using SessionData = ::SessionData;

  Text Url() const override { return {}; }
  Text UniqueUrl() const override;
  Task<Reaction> ErrorHandle(ErrorState errorState, Text json, int tries) override;

  // The session id; empty before the first login.
  static Text Sid();
};
