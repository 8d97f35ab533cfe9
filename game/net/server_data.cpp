#include "game/net/server_data.h"

#include "engine/core/json.h"
#include "game/core/const.h"
#include "game/net/network_controller.h"
#include "game/net/server_hooks.h"
#include "game/net/session_send_server_data.h"

namespace {
constexpr double retryWaitMs = 2000;  // times the number of tries that have failed
constexpr double reconnectWaitMs = 1000;
constexpr int maxReconnects = 3;

struct ErrorAnswer {
  RECORD(ErrorAnswer);
  FIELD(error, int) = 0;  // 0: the answer is a good one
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

// If a server between the client and the game server has lost the session, it answers with one of these texts.
const List<Text> lostSessionAnswers{"ConnectionError", "ProtocolError"};
}  // namespace

Form FormOf(const void* post, const Type& type) {
  Form form;
  eachField(type, post, [&](const Field& field, const void* record) {
    Text text = textOf(field.in(record), field.type());
    bool isSet = !text.empty() && text != "-1";
    if (isSet) form.emplace_back(field.name, text);
  });
  return form;
}

// ---- The requests that are under way

// One request, from Send() until its answer has come or all its tries have failed.
struct ServerRequest::Call {
  const ServerRequest* request;
  RequestKind kind;
  bool isSilent;
  std::optional<Form> form;
  Text key = http::newRepeatKey();  // tells the server which requests are repeats of one another
  bool isOnItsWay = false;          // sent, but not answered yet
  std::optional<AtScopeExit> unlockScreen;
  Later<Ptr<ReceiveData>> answer;

  struct Calls : Object {
    List<Ptr<Call>> open, unanswered;
  };
  // All calls that haven't ended. A call that is removed from this list is given up: its answer is ignored.
  static List<Ptr<Call>>& Open() { return singletons::only<Calls>().open; }
  // Mutations and attempts that have failed without an answer. The server may have carried them out. No answer since
  // then has shown whether it has.
  static List<Ptr<Call>>& Unanswered() { return singletons::only<Calls>().unanswered; }

  bool IsOpen() const { return std::ranges::count(Open(), this, &Ptr<Call>::get) > 0; }
  bool IsStateOnItsWay() const { return isOnItsWay && kind == RequestKind::state; }

  // Returns true for something that the player has just done, and that changes the state.
  bool IsPlayersAction() const {
    bool changesState = kind == RequestKind::mutation || kind == RequestKind::attempt;
    return changesState && !isSilent;
  }

  // The rules of the table in the header.
  bool MustWait() const {
    switch (kind) {
      case RequestKind::login: return false;
      case RequestKind::state:
      case RequestKind::query: return std::ranges::any_of(Open(), &Call::IsPlayersAction);
      case RequestKind::mutation:
      case RequestKind::attempt: return std::ranges::any_of(Open(), &Call::IsStateOnItsWay);
    }
    return false;
  }

  // Queries that are on their way may bring an answer that is older than the latest change. With a new key they
  // ignore that answer and are sent again.
  static void RestartQueries() {
    for (const auto& other : Open())
      if (other->kind == RequestKind::query) other->key = http::newRepeatKey();
  }

  // If the player repeats something that has failed without an answer, this call takes over the key of the failed
  // one. The server then carries it out only once.
  void RepeatUnanswered() {
    auto isSame = [this](const Ptr<Call>& earlier) { return earlier->request == request && earlier->form == form; };
    auto earlier = std::ranges::find_if(Unanswered(), isSame);
    if (earlier == Unanswered().end()) return;

    key = (*earlier)->key;
    Unanswered().erase(earlier);
    RestartStates();
  }

  // A state that is on its way may already contain what is repeated now. The answer of the repeat would then add the
  // same once more. So the state is requested again after the repeat.
  static void RestartStates() {
    for (const auto& other : Open()) {
      if (!other->IsStateOnItsWay()) continue;
      other->key = http::newRepeatKey();
      other->isOnItsWay = false;
    }
  }

  // Called when this call has got an answer. The unanswered calls are forgotten if it shows what has become of them,
  // so that the same form means a new request again. A state shows that. During a battle no state comes, but there
  // each answer changes the board, and the same move is another one then.
  void ForgetUnanswered() const {
    bool isStateExpected =
        std::ranges::any_of(Open(), [](const auto& other) { return other->kind == RequestKind::state; });
    bool isLatestNews = kind == RequestKind::state || (IsPlayersAction() && !isStateExpected);
    if (isLatestNews) Unanswered().clear();
  }
};

// ---- Sending

Later<Ptr<ReceiveData>> ServerRequest::Send(std::shared_ptr<void> post, bool isSilent) {
  _post = post;
  auto call = make<Call>(this, Kind(), isSilent, FormToSend());
  auto& open = Call::Open();

  // Several requests may find at the same time that the session has expired. One login serves all of them, because
  // each new session ends the one before.
  if (call->kind == RequestKind::login) {
    for (const auto& other : open) {
      bool isSameLogin = other->kind == RequestKind::login && other->form == call->form;
      if (isSameLogin) return other->answer;
    }
  }

  // Only the latest request for the state counts.
  if (call->kind == RequestKind::state)
    std::erase_if(open, [](const auto& other) { return other->kind == RequestKind::state; });

  if (call->IsPlayersAction()) {
    call->RepeatUnanswered();
    Call::RestartQueries();
  }
  open.push_back(call);

  if (!isSilent) {
    NetworkController::RequestAction(true);
    call->unlockScreen.emplace([] { NetworkController::RequestAction(false); });
  }
  run(Run(call));
  return call->answer;
}

// Runs a call and hands its answer, or what it has thrown, to everybody who waits for it.
Task<> ServerRequest::Run(Ptr<Call> call) {
  Ptr<ReceiveData> answer;
  std::exception_ptr error;
  try {
    answer = co_await Exchange(call);
  } catch (...) {
    error = std::current_exception();
  }

  std::erase(Call::Open(), call);
  call->unlockScreen.reset();
  if (error) call->answer.fail(error);
  else call->answer.set(answer);
}

// Sends a call until it has an answer, or until another try would be of no use.
Task<Ptr<ReceiveData>> ServerRequest::Exchange(Ptr<Call> call) {
  for (int tries = 0;; ++tries) {
    co_await NetworkController::WaitDisconnect();
    while (call->IsOpen() && call->MustWait()) co_await nextFrame();

    if (!call->IsOpen()) {
      // The server may carry out an earlier try only after it has sent the state of the next session.
      if (tries > 0 && call->IsPlayersAction()) ServerHooks::StateIsOld();
      co_return nullptr;
    }

    Text session = SessionSendServerData::Sid();
    Text key = call->key;
    call->isOnItsWay = true;
    Text json = co_await NetworkController::Request(Address(), call->form, /*isSilent=*/true, key);
    call->isOnItsWay = false;

    // Meanwhile the call may have been given up, or its answer may be out of date.
    bool isAnswerWanted = call->IsOpen() && key == call->key;
    if (!isAnswerWanted) continue;

    // If another request has logged in meanwhile, this one is sent again with the new session.
    auto error = CheckError(json);
    bool isNewSessionThere = session != SessionSendServerData::Sid();
    if (error == ErrorState::get_session && call->kind != RequestKind::login && isNewSessionThere) continue;

    if (error == ErrorState::none && call->kind == RequestKind::state) Call::RestartQueries();

    auto reaction = co_await ErrorHandle(error, json, tries);
    if (reaction.repeat) continue;

    if (reaction.answer) call->ForgetUnanswered();
    else if (call->IsPlayersAction()) HandleFailure(call, error);
    co_return reaction.answer;
  }
}

// The address contains the session, so it is made anew for every try.
Text ServerRequest::Address() const {
  Text unique = UniqueUrl();
  Text path = unique.empty() ? SessionSendServerData::Sid() + Url() : unique;
  return Const::SERVER_URL() + path;
}

std::optional<Form> ServerRequest::FormToSend() const {
  const auto* type = PostType();
  if (!type || !_post) return {};

  bool hasFields = !type->fields.empty() || type->base;
  if (!hasFields) return {};
  return FormOf(_post.get(), *type);
}

void ServerRequest::EndSession() {
  Call::Unanswered().clear();
  for (const auto& call : std::exchange(Call::Open(), {})) {
    call->unlockScreen.reset();
    call->answer.fail(std::make_exception_ptr(SessionOver()));
  }
}

Task<Ptr<ReceiveData>> ServerRequest::SendTest(std::shared_ptr<void> post) {
  _post = post;
  Text json = co_await GetDataTest();
  logInfo("test data:" + json);

  auto reaction = co_await ErrorHandle(CheckError(json), json, /*tries=*/0);
  if (reaction.repeat) co_return co_await Send(post, /*isSilent=*/false);
  co_return reaction.answer;
}

// ---- Answers and errors

ErrorState ServerRequest::CheckError(const Text& json) const {
  if (json == NetworkController::cannotConnect) return ErrorState::cannot_connect;
  if (json.empty() || json == "[]") return ErrorState::empty;

  // An answer with fields of its own must not be blank. Its fields would all be 0, and the game would take that for
  // what the player has left.
  bool hasOwnFields = &ReceiveType() != &typeOf<ReceiveData>();
  if (json == "{}" && hasOwnFields) return ErrorState::empty;

  if (lostSessionAnswers.has(json)) return ErrorState::get_session;

  ErrorAnswer answer;
  if (!readAnswer(json, answer)) return ErrorState::empty;
  if (answer.error == 0) return ErrorState::none;

  auto known = errorTypes.find(answer.type_);
  return known == errorTypes.end() ? ErrorState::idle : known->second;
}

Task<ServerRequest::Reaction> ServerRequest::ErrorHandle(ErrorState errorState, Text json, int tries) {
  switch (errorState) {
    case ErrorState::none: {
      bool isRead = Deserialize(json);
      co_return {isRead ? _receive : nullptr};
    }

    case ErrorState::retry: co_await milliseconds(retryWaitMs * tries); co_return again();

    case ErrorState::get_session:
      co_await milliseconds(retryWaitMs * tries);
      co_await SessionSendServerData::RetryRequest();
      co_return again();

    case ErrorState::cannot_connect: {
      if (tries >= maxReconnects) co_return {};

      // The first failure often only means that a kept connection had died, so the request is repeated at once.
      double waitMs = tries == 0 ? 0 : reconnectWaitMs;
      co_await realMilliseconds(waitMs);
      co_return again();
    }

    case ErrorState::maintenance: ServerHooks::ShowMaintenance(); co_return {};

    case ErrorState::party_expired: ServerHooks::PartyExpired(); co_return {};

    default: co_return {};
  }
}

// Called when a mutation or an attempt has failed for good.
void ServerRequest::HandleFailure(const Ptr<Call>& call, ErrorState error) const {
  if (MayBeCarriedOut(error)) {
    Call::Unanswered().push_back(call);
    ServerHooks::AnswerIsLost();
  }
  if (ShowsOldState(error)) ServerHooks::StateIsOld();
}

// Returns true if the server may have carried out the request, although no readable answer says so.
bool ServerRequest::MayBeCarriedOut(ErrorState error) {
  return error == ErrorState::none || error == ErrorState::empty || error == ErrorState::cannot_connect;
}

// Returns true if the client's state is out of date. That is also the reason why a server refuses a mutation: what
// the state has offered is gone.
bool ServerRequest::ShowsOldState(ErrorState error) const {
  if (MayBeCarriedOut(error)) return true;
  if (error == ErrorState::maintenance || error == ErrorState::party_expired) return false;
  return Kind() == RequestKind::mutation;
}

bool ServerRequest::Deserialize(const Text& json) {
  _receive = nullptr;
  auto data = NewReceive();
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
