// What the server protocol sets off in the layers above it: they join here.
#pragma once
#include "engine/core/action.h"

struct ReceiveData;

struct ServerHooks {
  static Action<> ShowMaintenance;             // the server is closed for maintenance
  static Action<> PartyExpired;                // the running battle is over on the server
  static Action<ReceiveData&> AddOffers;       // offers came with an answer
  static Action<> RemoveOffers;                // a fresh main state brings all offers anew
  static Action<> StateIsOld;  // what is known of the player can't be trusted any more: the hub asks anew
};
