// The login request. It sends the player's account and receives a session id. All other requests
// contain this id by themselves.
//
//   auto form = make<SessionPost>();
//   form->auth_id = Const::UniqueIdentifier();
//   form->lang = "EN";
//   form->version = "1.0";
//   auto answer = co_await SessionSendServerData::Request(form);
//   if (!answer) …  // the login has failed
#pragma once
#include "game/net/server_data.h"

struct SessionPost {
  RECORD(SessionPost);
  FIELD(auth_id, Text);  // identifies the device
  FIELD(lang, Text);
  FIELD(version, Text);  // of the game

  // The player's account in a game service. These fields are empty if he isn't signed in to one.
  FIELD(google_id, Text);
  FIELD(google_token, Text);
  FIELD(gamecenter_id, Text);
};

struct SessionData : ReceiveData {
  RECORD(SessionData, ReceiveData);
  FIELD(sid, Text);     // the session id
  FIELD(prf_id, Text);  // the player's profile id
  FIELD(lang, Text);
  FIELD(ab_var, Text);  // the variant of the global settings that this player gets; may be empty
};

class SessionSendServerData : public Login<SessionSendServerData, SessionData, SessionPost> {
 public:
  using PostData = SessionPost;
  using SessionData = ::SessionData;

  // Returns the session id. Empty before the first login.
  static Text Sid();

  Text Url() const override { return {}; }  // not used, because the address of a login contains no session id
  Text UniqueUrl() const override;
  Task<Reaction> ErrorHandle(ErrorState errorState, Text json, int tries) override;
};
