#include "game/player/main_server_data.h"

#include "game/net/server_hooks.h"

DESCRIBE(MainPost);

namespace {
constexpr double reconnectWaitMs = 2000;

// Ends the request. Its caller gets null instead of an answer.
ServerRequest::Reaction giveUp() { return {}; }
}  // namespace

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

// Moves the new answer into the object that Own() returns, so that pointers to this object stay valid.
Ptr<ReceiveData> MainServerData::KeepAnswer(Ptr<ReceiveData> fresh) {
  auto& answer = static_cast<MainPack&>(*fresh);

  // Keep these two values. The answers to arena requests contain them, but the answer of "/main" doesn't.
  answer.ValorMarks = Own()->ValorMarks;
  answer.RatingBooster = Own()->RatingBooster;

  *Own() = std::move(answer);
  return Own();
}

// Replaces all offers. The old ones are removed first, because the answer of "/main" contains
// every current offer.
void MainServerData::InitOffersData(ReceiveData& data) {
  ServerHooks::RemoveOffers();
  SendServerData::InitOffersData(data);
}

// Decides what follows an answer of "/main", the request for the player's state. Without a connection, the
// request is repeated: first at once, and then every two seconds.
Task<ServerRequest::Reaction> MainServerData::ErrorHandle(ErrorState errorState, Text json, int tries) {
  switch (errorState) {
    // The base class handles these cases: it reads a good answer (`none`), and sends the request again after
    // `retry` and `get_session`.
    case ErrorState::none:
    case ErrorState::retry:
    case ErrorState::get_session: co_return co_await SendServerData::ErrorHandle(errorState, json, tries);
    // `empty` means that the answer can't be read. The game can't continue without this answer, so it retries.
    case ErrorState::empty: co_return co_await SendServerData::ErrorHandle(ErrorState::retry, json, tries);
    case ErrorState::cannot_connect: {
      bool isFirstRetry = tries == 0;
      co_await realMilliseconds(isFirstRetry ? 0 : reconnectWaitMs);
      co_return again();
    }
    default: co_return giveUp();
  }
}
