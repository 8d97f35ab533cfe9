// Makes callbacks that do nothing once their owner has been destroyed. Use them for answers that may arrive late:
//
//   SendRequest(WhileAlive(this, &ClanEmblemPopup::CheckSave));
//   SendRequest(WhileAlive(Ref(popup), [](const Answer& answer) { … }));
#pragma once
#include "engine/core/object.h"

// Returns a function that calls this method if the owner still exists.
template <class Owner, class Class, class... Arguments>
auto WhileAlive(Owner* owner, void (Class::*method)(Arguments...)) {
  return [owner = Ref<Owner>(owner), method](Arguments... arguments) {
    if (owner) (*owner.*method)(arguments...);
  };
}

// Returns a function that calls `handler` if the owner still exists.
template <class Owner, class Handler>
auto WhileAlive(Ref<Owner> owner, Handler handler) {
  return [owner, handler](const auto&... arguments) {
    if (owner) handler(arguments...);
  };
}
