// Events of the server protocol. game/net can't call the features and the hub, which lie in higher layers. They add
// handlers instead:
//
//   ServerHooks::StateIsOld.add(this, [this] { run(Refresh()); });
#pragma once
#include "engine/core/action.h"

struct ReceiveData;

struct ServerHooks {
  // The server is closed for maintenance.
  static Action<> ShowMaintenance;
  // The current battle is over on the server, so the client has to leave it.
  static Action<> PartyExpired;

  // An answer has been read, which may contain offers.
  static Action<ReceiveData&> AddOffers;
  // A new main state has arrived. It contains all offers, so the earlier ones are removed first.
  static Action<> RemoveOffers;

  // Something that the player has done got no answer, also after some more tries. The server may have carried it out.
  // If the same request is sent again, the server answers as it did the first time.
  static Action<> AnswerIsLost;
  // The client can't know any more what the player has, for example because an answer was lost. The hub then fetches
  // the main state, and every open popup shows what has changed.
  static Action<> StateIsOld;
};
