#include "game/services/account/game_center.h"

#include "engine/device/device.h"

void GameCenter::Initialization() {
  Device::current().push.received.set([](const Map<Text, Text>& data) {
    if (MessageReceived) MessageReceived(data);
  });
}

Task<Text> GameCenter::GetToken() {
  if (_token.empty()) _token = co_await Device::current().push.fetchToken();
  co_return _token;
}

bool GameCenter::IsFireBaseSigned() { return !Device::current().cloud.current().empty(); }
bool GameCenter::IsSigned() { return _account && IsFireBaseSigned(); }

Task<bool> GameCenter::SignInSilently() {
  if (!_account && IsFireBaseSigned()) _account = co_await Device::current().signIn.signInSilently();
  co_return IsSigned();
}

Task<bool> GameCenter::SingIn() {
  if (!_account) _account = co_await Device::current().signIn.signIn();
  if (_account && !_account->token.empty()) co_await Device::current().cloud.signIn(_account->token);
  co_return IsSigned();
}

bool GameCenter::Out() {
  Device::current().cloud.signOut();
  return IsSigned();
}
