/*
 * Keeps the platform account in memory; the player counts as signed in only while the cloud's
 * current() isn't empty either.
 */
#include "game/services/game_center.h"

#include "engine/device/device.h"

bool GameCenter::IsSigned() { return _account && !Device::current().cloud.current().empty(); }

// An account already held is reused, without a new request.
Task<bool> GameCenter::SignInSilently() {
  if (!_account && !Device::current().cloud.current().empty()) _account = co_await Device::current().signIn.signInSilently();
  co_return IsSigned();
}
