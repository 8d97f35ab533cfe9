#include "game/player/main_server_data.h"

#include "game/net/server_hooks.h"

DESCRIBE(MainPost);

namespace {
constexpr double reconnectWaitMs = 2000;
}

bool MainServerData::IsFirstLogin = true;

MainServerData::MainServerData() { _receive = Own(); }

const Ptr<MainPack>& MainServerData::Own() {
  static const auto pack = make<MainPack>();
  return pack;
}

MainPost::MainPost() : login(MainServerData::IsFirstLogin ? 1 : 0) {}

void MainServerData::PostReceive(MainPack& pack) {
  IsFirstLogin = false;
  pack.InitMy();
}

Ptr<ReceiveData> MainServerData::KeepAnswer(Ptr<ReceiveData> fresh) {
  auto& state = static_cast<MainPack&>(*fresh);
  state.ValorMarks = Own()->ValorMarks;            // both are told by the arena alone
  state.RatingBooster = Own()->RatingBooster;
  *Own() = std::move(state);
  return Own();
}

void MainServerData::InitOffersData(ReceiveData& data) {
  ServerHooks::RemoveOffers();
  SendServerData::InitOffersData(data);
}

Task<ServerRequest::Reaction> MainServerData::ErrorHandle(ErrorState errorState, Text json, int tries) {
  switch (errorState) {
    case ErrorState::none:
    case ErrorState::retry:
    case ErrorState::get_session: co_return co_await SendServerData::ErrorHandle(errorState, json, tries);
    case ErrorState::empty: co_return co_await SendServerData::ErrorHandle(ErrorState::retry, json, tries);
    case ErrorState::cannot_connect: co_await realMilliseconds(tries == 0 ? 0 : reconnectWaitMs); co_return again();
    default: co_return {};
  }
}
