// Callbacks that tell the features and the hub what the game server has reported. game/net can't call them
// directly, because they belong to higher layers. So they add handlers:
//
//   ServerHooks::StateIsOld.add(this, [this] { run(Refresh()); });
#pragma once
#include "engine/core/action.h"

struct ReceiveData;

struct ServerHooks {
  // The server is closed for maintenance.
  static Action<> ShowMaintenance;
  // The current battle has already ended on the server, so the client has to leave it.
  static Action<> PartyExpired;

  // The client has read an answer, which may contain offers.
  static Action<ReceiveData&> AddOffers;
  // A new main state has arrived. It contains all offers, so the earlier ones are removed first.
  static Action<> RemoveOffers;

  // A purchase or another action of the player got no answer, even after several tries. The server may have
  // carried it out. If the client sends the same request again, the server only repeats its first answer.
  static Action<> AnswerIsLost;
  // The client's data about the player may be out of date, for example because an answer didn't arrive. The hub
  // then requests the main state, and every open popup shows the new data.
  static Action<> StateIsOld;
};
