#include "game/net/server_data.h"

#include "engine/core/json.h"
#include "game/core/const.h"
#include "game/net/network_controller.h"
#include "game/net/server_hooks.h"
#include "game/net/session_send_server_data.h"

namespace {
constexpr double growingWaitMs = 2000;          // times the number of failures before
constexpr double reconnectWaitMs = 1000;
constexpr int mostReconnects = 3;

struct ErrorAnswer {
  RECORD(ErrorAnswer);
  FIELD(error, int) = 0;
  FIELD(type_, Text);
};
DESCRIBE(ErrorAnswer);

const Map<Text, ErrorState> errorTypes{
    {"session_expired", ErrorState::get_session},
    {"session_die", ErrorState::get_session},
    {"clan_superusers_limit", ErrorState::clan_superusers_limit},
    {"invalid_rival", ErrorState::reset},
    {"party_expired", ErrorState::party_expired},
    {"authorization_failed", ErrorState::authorization_failed},
    {"maintenance", ErrorState::maintenance},
};

// What servers on the way answer in place of the game server when they have lost its session.
const List<Text> sessionLost{"ConnectionError", "ProtocolError"};
}  // namespace

Form FormOf(const void* post, const Type& type) {
  Form form;
  eachField(type, post, [&](const Field& field, const void* record) {
    Text text = textOf(field.in(record), field.type());
    if (!text.empty() && text != "-1") form.emplace_back(field.name, text);
  });
  return form;
}

ErrorState CheckError(const Text& json) {
  if (json == NetworkController::cannotConnect) return ErrorState::cannot_connect;
  // A blank record would pass for a success, and its zeros for what the player has left.
  if (json.empty() || json == "[]" || json == "{}") return ErrorState::empty;
  if (sessionLost.has(json)) return ErrorState::get_session;
  ErrorAnswer answer;
  if (!readAnswer(json, answer)) return ErrorState::empty;
  if (answer.error == 0) return ErrorState::none;
  auto found = errorTypes.find(answer.type_);
  return found == errorTypes.end() ? ErrorState::idle : found->second;
}

Text ServerRequest::Address() const {
  Text unique = UniqueUrl();
  return Const::SERVER_URL() + (unique.empty() ? SessionSendServerData::Sid() + Url() : unique);
}

std::optional<Form> ServerRequest::FormToSend() const {
  const auto* type = PostType();
  if (!type || !_post || (type->fields.empty() && !type->base)) return {};
  return FormOf(_post.get(), *type);
}

// The address and the form are made anew for every try: a new login has changed the one, the feature perhaps the other.
Task<Ptr<ReceiveData>> ServerRequest::Send(std::shared_ptr<void> post, bool isSilent) {
  _post = post;
  auto repeatKey = http::newRepeatKey();
  auto turn = ++_countSent;
  for (;; isSilent = false) {
    Text json = co_await NetworkController::Request(Address(), FormToSend(), isSilent, repeatKey);
    if (OnlyLatestCounts() && turn != _countSent) co_return nullptr;
    auto reaction = co_await ErrorHandle(CheckError(json), json);
    if (!reaction.repeat) co_return reaction.answer;
  }
}

Task<Ptr<ReceiveData>> ServerRequest::SendTest(std::shared_ptr<void> post) {
  _post = post;
  Text json = co_await GetDataTest();
  logInfo("test data:" + json);
  auto reaction = co_await ErrorHandle(CheckError(json), json);
  co_return reaction.repeat ? co_await Send(post, false) : reaction.answer;
}

Task<ServerRequest::Reaction> ServerRequest::ErrorHandle(ErrorState errorState, Text json) {
  switch (errorState) {
    case ErrorState::none: _countRetryRequest = 0; co_return {Deserialize(json) ? _receive : nullptr};
    case ErrorState::retry: co_await milliseconds(growingWaitMs * _countRetryRequest++); co_return again();
    case ErrorState::get_session:
      co_await milliseconds(growingWaitMs * _countRetryRequest++);
      co_await SessionSendServerData::RetryRequest();
      co_return again();
    case ErrorState::cannot_connect:
      if (_countRetryRequest >= mostReconnects) {
        _countRetryRequest = 0;
        co_return {};
      }
      co_await realMilliseconds(_countRetryRequest++ == 0 ? 0 : reconnectWaitMs);
      co_return again();
    case ErrorState::maintenance: ServerHooks::ShowMaintenance(); co_return {};
    case ErrorState::party_expired: ServerHooks::PartyExpired(); co_return {};
    default: co_return {};
  }
}

bool ServerRequest::Deserialize(const Text& json) {
  auto data = NewReceive();
  _receive = nullptr;
  if (!readAnswer(json, data.get(), ReceiveType())) return false;
  _receive = KeepAnswer(data);
  Prepare(*_receive);
  InitOffersData(*_receive);
  return true;
}

void ServerRequest::InitOffersData(ReceiveData& data) {
  for (const auto& offer : data.offers)
    if (offer) offer->Init();
  data.event_offers.Init();
  ServerHooks::AddOffers(data);
}
