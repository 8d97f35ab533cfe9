// The form in which a phone's key store can keep the player's ids. This build has no key store, so nothing uses it.
#pragma once
#include "engine/core/type.h"

struct KeychainData {
  RECORD(KeychainData);
  FIELD(userId, Text);
  FIELD(uuid, Text);
};
