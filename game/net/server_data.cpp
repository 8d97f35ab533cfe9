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

// One request, through all its tries.
struct ServerRequest::Call {
  const ServerRequest* request;
  RequestKind kind;
  bool isSilent;
  std::optional<Form> form;
  Text key = http::newRepeatKey();
  bool isOnItsWay = false;
  std::optional<AtExit> unlock;                // the screen
  Later<Ptr<ReceiveData>> answer;

  struct Calls : Object {
    List<Ptr<Call>> open, unanswered;
  };
  // Those that haven't ended yet, nor their session.
  static List<Ptr<Call>>& Open() { return singletons::only<Calls>().open; }
  // Deeds and wishes that were given up without an answer. The server may have carried them out, and no state has told
  // so yet.
  static List<Ptr<Call>>& Unanswered() { return singletons::only<Calls>().unanswered; }
  bool IsOpen() const { return std::ranges::count(Open(), this, &Ptr<Call>::get) > 0; }

  // What the player does himself: nothing that is silent holds anybody up, but for the state.
  bool IsHis() const { return !isSilent && (kind == RequestKind::mutation || kind == RequestKind::attempt); }
  bool IsStateOnItsWay() const { return isOnItsWay && kind == RequestKind::state; }

  // As the table in the header says.
  bool MustWait() const {
    switch (kind) {
      case RequestKind::login: return false;
      case RequestKind::state:
      case RequestKind::query: return std::ranges::any_of(Open(), &Call::IsHis);
      case RequestKind::mutation:
      case RequestKind::attempt: return std::ranges::any_of(Open(), &Call::IsStateOnItsWay);
    }
    return false;
  }

  // An answer that is on its way may not tell of what has just changed: whoever asks for it asks again.
  static void Overtake() {
    for (const auto& other : Open())
      if (other->kind == RequestKind::query) other->key = http::newRepeatKey();
  }

  // Takes over the key of an unanswered request if the player repeats it, so that the server carries it out only once.
  void RepeatUnanswered() {
    auto isSame = [this](const Ptr<Call>& earlier) { return earlier->request == request && earlier->form == form; };
    auto earlier = std::ranges::find_if(Unanswered(), isSame);
    if (earlier == Unanswered().end()) return;

    key = (*earlier)->key;
    Unanswered().erase(earlier);
    DropStateOnItsWay();
  }

  // A state that is on its way may contain what is now repeated, and the repeat's answer would add that once more. So
  // the state is fetched again after the repeat.
  static void DropStateOnItsWay() {
    for (const auto& other : Open()) {
      if (!other->IsStateOnItsWay()) continue;
      other->key = http::newRepeatKey();
      other->isOnItsWay = false;
    }
  }

  // After this answer, a form that was sent before means something new. A state tells what has come of everything
  // before it. No state comes during a battle, but there each answer changes the board, so that the same chain is
  // another move.
  void ForgetUnanswered() const {
    bool isStateAwaited =
        std::ranges::any_of(Open(), [](const auto& other) { return other->kind == RequestKind::state; });
    if (kind == RequestKind::state || (IsHis() && !isStateAwaited)) Unanswered().clear();
  }
};

ErrorState ServerRequest::CheckError(const Text& json) const {
  if (json == NetworkController::cannotConnect) return ErrorState::cannot_connect;
  // Where an answer has members of its own, a blank one would pass for a success, and its zeros for what the player has
  // left.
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
  auto call = make<Call>(this, Kind(), isSilent, FormToSend());
  auto& open = Call::Open();
  // A new session ends the one before: whoever finds his over while another logs in anew waits for that.
  if (call->kind == RequestKind::login)
    for (const auto& other : open)
      if (other->kind == RequestKind::login && other->form == call->form) return other->answer;
  if (call->kind == RequestKind::state)
    std::erase_if(open, [](const auto& other) { return other->kind == RequestKind::state; });
  if (call->IsHis()) {
    call->RepeatUnanswered();
    Call::Overtake();
  }
  open.push_back(call);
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
  int tries = 0;
  for (;; ++tries) {
    co_await NetworkController::WaitDisconnect();
    while (call->IsOpen() && call->MustWait()) co_await nextFrame();
    if (!call->IsOpen()) break;
    Text session = SessionSendServerData::Sid(), key = call->key;
    call->isOnItsWay = true;
    Text json = co_await NetworkController::Request(Address(), call->form, true, key);
    call->isOnItsWay = false;
    if (!call->IsOpen() || key != call->key) continue;
    auto state = CheckError(json);
    if (state == ErrorState::get_session && call->kind != RequestKind::login && session != SessionSendServerData::Sid())
      continue;
    if (state == ErrorState::none && call->kind == RequestKind::state) Call::Overtake();
    auto reaction = co_await ErrorHandle(state, json, tries);
    if (reaction.repeat) continue;
    if (reaction.answer) call->ForgetUnanswered();
    else if (call->IsHis()) GiveUp(call, state);
    co_return reaction.answer;
  }
  // The server may have done it after it has told the next session's state.
  if (tries > 0 && call->IsHis()) ServerHooks::StateIsOld();
  co_return nullptr;
}

void ServerRequest::GiveUp(const Ptr<Call>& call, ErrorState error) const {
  if (MayBeDone(error)) Call::Unanswered().push_back(call);
  if (TellsOfOldState(error)) ServerHooks::StateIsOld();
}

// Whether the server may have carried out the request, although no readable answer says so.
bool ServerRequest::MayBeDone(ErrorState error) {
  return error == ErrorState::none || error == ErrorState::empty || error == ErrorState::cannot_connect;
}

// A deed is also refused if what the old state offered is gone.
bool ServerRequest::TellsOfOldState(ErrorState error) const {
  if (MayBeDone(error)) return true;
  if (error == ErrorState::maintenance || error == ErrorState::party_expired) return false;
  return Kind() == RequestKind::mutation;
}

void ServerRequest::EndSession() {
  Call::Unanswered().clear();
  for (const auto& call : std::exchange(Call::Open(), {})) {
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
