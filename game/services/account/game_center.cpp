/*
 * Combines two sign-ins, the Google account kept in `_account` and the session of the cloud
 * service, and reports success only if both exist. A request that throws a std::exception gives an
 * empty result, so success is judged by the state afterwards.
 */
#include "game/services/account/game_center.h"

#include "engine/core/log.h"
#include "engine/device/device.h"
#include "game/core/call.h"
#include "game/core/const.h"

namespace {
// Returns the result of the task. If the task throws an exception, logs it and returns an empty result.
template <class T>
Task<T> ResultOrEmpty(Task<T> task) {
  try {
    co_return co_await task;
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
  // A failed fetch leaves the text empty, so the next call tries again. A received token is kept.
  if (FirebaseToken.empty()) FirebaseToken = co_await ResultOrEmpty(Device::current().push.fetchToken());
  co_return FirebaseToken;
}

bool GameCenter::IsFireBaseSigned() { return !Device::current().cloud.current().empty(); }
bool GameCenter::IsSigned() { return IsGoogleConnected() && IsFireBaseSigned(); }

Task<bool> GameCenter::SignInSilently() {
  bool hasSignedInBefore = IsFireBaseSigned();
  // Fetches only the account, because the cloud session already exists.
  if (!IsGoogleConnected() && hasSignedInBefore)
    _account = co_await ResultOrEmpty(Device::current().signIn.signInSilently());
  co_return IsSigned();
}

Task<bool> GameCenter::SingIn() {
  if (!IsGoogleConnected()) _account = co_await ResultOrEmpty(Device::current().signIn.signIn());

  bool hasToken = IsGoogleConnected() && !GoogleTokenId().empty();
  // The result isn't needed, since IsSigned() asks the cloud service itself.
  if (hasToken) co_await ResultOrEmpty(Device::current().cloud.signIn(GoogleTokenId()));
  co_return IsSigned();
}

bool GameCenter::Out() {
  // `_account` stays, so a later SingIn() skips the account request and uses the same token.
  if (IsFireBaseSigned()) Device::current().cloud.signOut();
  return IsSigned();
}
