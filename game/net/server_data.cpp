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
constexpr double secondsBetweenDoubts = 30;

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

// One request, through all its tries.
struct ServerRequest::Call {
  std::optional<Form> form;
  Text key = http::newRepeatKey();
  bool isSilent = false;
  bool isState = false;
  bool isLogin = false;
  bool isDeed = false;                         // the player's, which changes something at the server
  bool isLook = false;                         // asks in silence how things stand
  bool isOnItsWay = false;
  bool isOvertaken = false;                    // a look, by a deed of which it may not tell
  bool isOld = false;                          // the player's state has arrived, or been asked for again, since it was sent
  bool isOver = false;                         // its session has ended before it did
  std::optional<AtExit> unlock;                // the screen
  Later<Ptr<ReceiveData>> answer;

  struct Calls : Object {
    List<Ptr<Call>> open;
    Map<const ServerRequest*, double> doubts;  // when a request of this kind has last got no answer
  };
  // Those that haven't ended yet.
  static List<Ptr<Call>>& Open() { return singletons::only<Calls>().open; }

  // What was on offer isn't any more, or the server has done it and its answers were lost. A page that asks again whenever the
  // state arrives doesn't go round in a circle with a server that refuses.
  static void Doubt(const ServerRequest& request) {
    auto& last = singletons::only<Calls>().doubts.try_emplace(&request, -secondsBetweenDoubts).first->second;
    if (gameClock.real - last < secondsBetweenDoubts) return;
    last = gameClock.real;
    ServerHooks::Refused();
    ServerHooks::StateIsOld();
  }

  // The state must tell of all that the player has done, so neither is sent while the other is on its way. A look waits for him, too,
  // and he never for a look: that is sent again when he was quicker.
  bool MustWait() const {
    return std::ranges::any_of(Open(), [this](const auto& other) {
      if (isState) return !other->isState && !other->isSilent;
      return isSilent ? isLook && other->isDeed : other->isState && other->isOnItsWay;
    });
  }
};

ErrorState ServerRequest::CheckError(const Text& json) const {
  if (json == NetworkController::cannotConnect) return ErrorState::cannot_connect;
  // Where an answer has members of its own, a blank one would pass for a success, and its zeros for what the player has left.
  bool isBlank = json == "{}" && &ReceiveType() != &typeOf<ReceiveData>();
  if (json.empty() || json == "[]" || isBlank) return ErrorState::empty;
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

Later<Ptr<ReceiveData>> ServerRequest::Send(std::shared_ptr<void> post, bool isSilent) {
  _post = post;
  auto call = make<Call>();
  call->form = FormToSend();
  call->isSilent = isSilent;
  call->isState = IsState();
  call->isLogin = IsLogin();
  call->isDeed = !isSilent && !IsState() && !IsLogin() && !OnlyAsks();
  call->isLook = isSilent && OnlyAsks();
  // A new session ends the one before: whoever finds his over while another logs in anew waits for that.
  if (call->isLogin)
    for (const auto& other : Call::Open())
      if (other->isLogin && other->form == call->form) return other->answer;
  for (const auto& other : Call::Open()) {
    other->isOld |= call->isState && other->isState;
    other->isOvertaken |= call->isDeed && other->isLook && other->isOnItsWay;
  }
  Call::Open().push_back(call);
  if (!isSilent) {
    NetworkController::RequestAction(true);
    call->unlock.emplace([] { NetworkController::RequestAction(false); });
  }
  run(Run(call));
  return call->answer;
}

Task<> ServerRequest::Run(Ptr<Call> call) {
  Ptr<ReceiveData> answer;
  std::exception_ptr error;
  try {
    answer = co_await Exchange(call);
  } catch (...) {
    error = std::current_exception();
  }
  std::erase(Call::Open(), call);
  call->unlock.reset();
  error ? call->answer.fail(error) : call->answer.set(answer);
}

// The address is made anew for every try: a new login has changed it.
Task<Ptr<ReceiveData>> ServerRequest::Exchange(Ptr<Call> call) {
  for (int tries = 0;; ++tries) {
    co_await NetworkController::WaitDisconnect();
    while (!call->isOver && call->MustWait()) co_await nextFrame();
    if (call->isOver && tries == 0) co_return nullptr;
    Text json, session;
    if (!call->isOver) {
      call->isOnItsWay = true;
      session = SessionSendServerData::Sid();
      json = co_await NetworkController::Request(Address(), call->form, true, call->key);
      call->isOnItsWay = false;
    }
    // The server may have done it after it has told the next session's state.
    if (call->isOver && call->isDeed) ServerHooks::StateIsOld();
    if (call->isOver || call->isOld) co_return nullptr;
    if (std::exchange(call->isOvertaken, false)) {
      call->key = http::newRepeatKey();            // or the server would answer as before
      continue;
    }
    auto state = CheckError(json);
    if (call->isState && state == ErrorState::none)
      for (const auto& other : Call::Open()) other->isOld |= other->isOnItsWay && !other->isState;
    if (state == ErrorState::get_session && !call->isLogin && session != SessionSendServerData::Sid()) continue;
    auto reaction = co_await ErrorHandle(state, json, tries);
    if (reaction.repeat) continue;
    bool isExplained = state == ErrorState::maintenance || state == ErrorState::party_expired;
    if (!reaction.answer && call->isDeed && !isExplained) Call::Doubt(*this);
    co_return reaction.answer;
  }
}

void ServerRequest::EndSession() {
  for (const auto& call : std::exchange(Call::Open(), {})) {
    call->isOver = true;
    call->unlock.reset();
    call->answer.fail(std::make_exception_ptr(SessionOver()));
  }
}

Task<Ptr<ReceiveData>> ServerRequest::SendTest(std::shared_ptr<void> post) {
  _post = post;
  Text json = co_await GetDataTest();
  logInfo("test data:" + json);
  auto reaction = co_await ErrorHandle(CheckError(json), json, 0);
  co_return reaction.repeat ? co_await Send(post, false) : reaction.answer;
}

Task<ServerRequest::Reaction> ServerRequest::ErrorHandle(ErrorState errorState, Text json, int tries) {
  switch (errorState) {
    case ErrorState::none: co_return {Deserialize(json) ? _receive : nullptr};
    case ErrorState::retry: co_await milliseconds(growingWaitMs * tries); co_return again();
    case ErrorState::get_session:
      co_await milliseconds(growingWaitMs * tries);
      co_await SessionSendServerData::RetryRequest();
      co_return again();
    case ErrorState::cannot_connect:
      if (tries >= mostReconnects) co_return {};
      co_await realMilliseconds(tries == 0 ? 0 : reconnectWaitMs);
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
