#include "game/services/account/game_center.h"

#include "engine/core/log.h"
#include "engine/device/device.h"
#include "game/core/call.h"
#include "game/core/const.h"

namespace {
// A service that fails leaves things as they were.
template <class T>
Task<T> OrNone(Task<T> asking) {
  try {
    co_return co_await asking;
  } catch (const std::exception& error) {
    logError(error.what());
  }
  co_return T();
}
}  // namespace

void GameCenter::Initialization() {
  _account.reset();
  auto& device = Device::current();
  device.push.received.set([](const Map<Text, Text>& data) { CallIfSet(MessageReceived, data); });
  if (!device.signIn.settings)
    device.signIn.settings = {.clientId = Const::signInClientId, .asksForMail = true, .asksForToken = true};
}

bool GameCenter::HasNotifications() { return Device::current().push.isDelivered; }

Task<Text> GameCenter::GetToken() {
  if (FirebaseToken.empty()) FirebaseToken = co_await OrNone(Device::current().push.fetchToken());
  co_return FirebaseToken;
}

bool GameCenter::IsFireBaseSigned() { return !Device::current().cloud.current().empty(); }
bool GameCenter::IsSigned() { return IsGoogleConnected() && IsFireBaseSigned(); }

Task<bool> GameCenter::SignInSilently() {
  if (!IsGoogleConnected() && IsFireBaseSigned()) _account = co_await OrNone(Device::current().signIn.signInSilently());
  co_return IsSigned();
}

Task<bool> GameCenter::SingIn() {
  if (!IsGoogleConnected()) _account = co_await OrNone(Device::current().signIn.signIn());
  if (IsGoogleConnected() && !GoogleTokenId().empty()) co_await OrNone(Device::current().cloud.signIn(GoogleTokenId()));
  co_return IsSigned();
}

bool GameCenter::Out() {
  if (IsFireBaseSigned()) Device::current().cloud.signOut();
  return IsSigned();
}
