// A callback for an answer that may come when the one who asked is gone: then it does nothing.
#pragma once
#include "engine/core/object.h"

template <class Owner, class Class, class... Arguments>
auto WhileAlive(Owner* owner, void (Class::*action)(Arguments...)) {
  return [self = Ref<Owner>(owner), action](Arguments... arguments) {
    if (self) (*self.*action)(arguments...);
  };
}

template <class Owner, class Handler>
auto WhileAlive(Ref<Owner> owner, Handler handler) {
  return [owner, handler](const auto&... arguments) {
    if (owner) handler(arguments...);
  };
}
