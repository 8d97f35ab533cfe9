// Events by which game/net tells the rest of the game what the game server has reported. Classes such as
// MainController subscribe to them, because game/net must not depend on these classes:
//
//   ServerHooks::StateIsOld.add(this, [this] { run(Refresh()); });
#pragma once
#include "engine/core/action.h"

struct ReceiveData;

struct ServerHooks {
  // Called when the server is closed for maintenance.
  static Action<> ShowMaintenance;
  // Called when the current battle has already ended on the server. The client then leaves the battle.
  static Action<> PartyExpired;

  // Called after every answer, because any answer may contain offers. The shop then adds them.
  static Action<ReceiveData&> AddOffers;
  // Called when a new state of the player has arrived. The state contains all offers, so the shop removes the
  // earlier ones before AddOffers is called.
  static Action<> RemoveOffers;

  // Called when a purchase or another action of the player got no answer, even after several tries. The server
  // may have carried out the action. The player can safely repeat it, because the server then only repeats its
  // first answer.
  static Action<> AnswerIsLost;
  // Called when the client's data about the player may be out of date, for example because an answer didn't
  // arrive. MainController then loads the player's state again, and every open popup shows the new data.
  static Action<> StateIsOld;
};
