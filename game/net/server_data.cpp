#include "game/net/server_data.h"

#include "engine/core/json.h"
#include "game/core/const.h"
#include "game/net/network_controller.h"
#include "game/net/server_hooks.h"
#include "game/net/session_send_server_data.h"

namespace {
constexpr double retryWaitMs = 2000;  // multiplied by the number of failed tries
constexpr double reconnectWaitMs = 1000;
constexpr int maxReconnects = 3;

// In spite of its name, `idle` stands for all errors that have no value of their own.
constexpr ErrorState otherError = ErrorState::idle;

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

// A proxy between the client and the game server answers with one of these texts if it doesn't know the session.
const List<Text> lostSessionAnswers{"ConnectionError", "ProtocolError"};

// Returns true if the answer lacks the data that the client expects. "{}" is only a good answer if the type
// `expected` has no fields of its own. Otherwise all fields would be 0, and the game would show that the player
// has 0 coins.
bool IsEmptyAnswer(const Text& json, const Type& expected) {
  if (json.empty() || json == "[]") return true;

  bool hasOwnFields = &expected != &typeOf<ReceiveData>();
  return json == "{}" && hasOwnFields;
}

// Called when the server couldn't be reached. Waits, and then lets the request be sent again. After maxReconnects
// tries, the request fails.
Task<ServerRequest::Reaction> Reconnect(int tries) {
  if (tries >= maxReconnects) co_return {};

  // The first try often fails only because the server has closed an idle connection. So the second try follows at
  // once. The wait uses real time, because game time stands still while the game is paused.
  double waitMs = tries == 0 ? 0 : reconnectWaitMs;
  co_await realMilliseconds(waitMs);
  co_return ServerRequest::again();
}

// Waits longer after each failed try. The first repeat follows at once, because `tries` is 0 then.
Task<> WaitBeforeRetry(int tries) { co_await milliseconds(retryWaitMs * tries); }

// Opens a new session by sending the last login once more.
Task<Ptr<SessionData>> LogInAgain() { return SessionSendServerData::RetryRequest(); }
}  // namespace

Form FormOf(const void* post, const Type& type) {
  Form form;
  eachField(type, post, [&](const Field& field, const void* record) {
    Text text = textOf(field.in(record), field.type());
    bool isSet = !text.empty() && text != "-1";  // -1 marks a number that the request doesn't use
    if (isSet) form.emplace_back(field.name, text);
  });
  return form;
}

// ---- Open requests

// One request, from Send() until it has got an answer or all its tries have failed.
struct ServerRequest::Call {
  const ServerRequest* request;
  RequestKind kind;
  bool isSilent;
  std::optional<Form> form;
  Text repeatKey = http::newRepeatKey();  // by this key, the server recognises a repeated request
  Text session;                           // the session id with which the call was sent last
  bool isOnItsWay = false;                // sent, but not answered yet
  std::optional<AtScopeExit> unlockScreen;
  Later<Ptr<ReceiveData>> answer;

  struct Calls : Object {
    List<Ptr<Call>> open, unanswered;
  };
  // All calls that haven't ended. Removing a call from this list cancels it: its answer is ignored.
  static List<Ptr<Call>>& OpenCalls() { return singletons::only<Calls>().open; }
  // Purchases and other actions of the player that got no answer. The client doesn't know whether the server has
  // carried them out. The list is cleared as soon as a later answer contains the present state.
  static List<Ptr<Call>>& UnansweredActions() { return singletons::only<Calls>().unanswered; }

  bool IsOpen() const { return std::ranges::count(OpenCalls(), this, &Ptr<Call>::get) > 0; }
  bool IsStateOnItsWay() const { return isOnItsWay && kind == RequestKind::state; }

  // Returns true for an action of the player that changes his state, such as a purchase. Silent calls don't
  // count, because the client sends them by itself.
  bool IsPlayersAction() const {
    bool changesState = kind == RequestKind::mutation || kind == RequestKind::attempt;
    return changesState && !isSilent;
  }

  // Returns true while another request must end before this one is sent. RequestKind lists the rules.
  bool MustWait() const {
    switch (kind) {
      case RequestKind::login: return false;
      case RequestKind::state:
      case RequestKind::query: return std::ranges::any_of(OpenCalls(), &Call::IsPlayersAction);
      case RequestKind::mutation:
      case RequestKind::attempt: return std::ranges::any_of(OpenCalls(), &Call::IsStateOnItsWay);
    }
    return false;
  }

  // Cancels the open requests that load the player's whole state.
  static void CancelStateRequests() {
    std::erase_if(OpenCalls(), [](const auto& other) { return other->kind == RequestKind::state; });
  }

  // Makes the client send this call again if it is on its way, and ignore the first answer. SendOnce() does this
  // for a call whose key has changed.
  void Restart() { repeatKey = http::newRepeatKey(); }

  static void RestartQueries() {
    for (const auto& other : OpenCalls())
      if (other->kind == RequestKind::query) other->Restart();
  }

  // If the player repeats a purchase that got no answer, this call takes the key of the first one. By this key, the
  // server recognises the purchase and doesn't carry it out twice.
  void PreventDoublePurchase() {
    auto isSame = [this](const Ptr<Call>& earlier) { return earlier->request == request && earlier->form == form; };
    auto earlier = std::ranges::find_if(UnansweredActions(), isSame);
    if (earlier == UnansweredActions().end()) return;

    repeatKey = (*earlier)->repeatKey;
    UnansweredActions().erase(earlier);
    RestartStateRequests();
  }

  // Called when the player repeats a purchase that got no answer. If his state is on its way, requests the state
  // again. The first answer may already contain the bought coins, and the answer to the purchase would add them
  // once more.
  static void RestartStateRequests() {
    for (const auto& other : OpenCalls()) {
      if (!other->IsStateOnItsWay()) continue;
      other->Restart();
      other->isOnItsWay = false;
    }
  }

  // If a purchase or a move got no answer, the client doesn't know whether the server has carried it out. Returns
  // true if the answer to this call shows it. The player's whole state does. In a battle, the client doesn't
  // request this state. There, the answer to the next move is enough, because it contains the present board.
  bool ShowsWhatServerHasDone() const {
    if (kind == RequestKind::state) return true;

    bool isStateRequested =
        std::ranges::any_of(OpenCalls(), [](const auto& other) { return other->kind == RequestKind::state; });
    return IsPlayersAction() && !isStateRequested;
  }

  // Returns true if this call needs a session, and the player has got a new one since the call was sent.
  bool WasSentInOldSession() const {
    bool needsSession = kind != RequestKind::login;
    return needsSession && session != SessionSendServerData::Sid();
  }

  // Locks the screen until the call has ended.
  void LockScreen() {
    NetworkController::RequestAction(true);
    unlockScreen.emplace([] { NetworkController::RequestAction(false); });
  }

  // Returns an open login that sends the same data as this call. Returns null if there is none, or if this call
  // isn't a login.
  Ptr<Call> FindSameLogin() const {
    if (kind != RequestKind::login) return nullptr;

    for (const auto& other : OpenCalls())
      if (other->kind == RequestKind::login && other->form == form) return other;
    return nullptr;
  }
};

// ---- Sending

// Begins to send the request. The result is set when the answer arrives.
Later<Ptr<ReceiveData>> ServerRequest::Send(std::shared_ptr<void> post, bool isSilent) {
  _post = post;
  auto call = make<Call>(this, Kind(), isSilent, FormToSend());

  // A second login would end the session that the first one opens. So both get the same answer.
  auto sameLogin = call->FindSameLogin();
  if (sameLogin) return sameLogin->answer;

  // A request of the kind `state` loads all that the player has. Only the answer to the newest one is needed.
  if (call->kind == RequestKind::state) Call::CancelStateRequests();

  if (call->IsPlayersAction()) {
    call->PreventDoublePurchase();
    Call::RestartQueries();  // because this action may change their answers
  }

  Call::OpenCalls().push_back(call);
  if (!isSilent) call->LockScreen();
  run(Perform(call));
  return call->answer;
}

// Runs a call and passes its answer, or the exception that it has thrown, to all callers that wait for it.
Task<> ServerRequest::Perform(Ptr<Call> call) {
  Ptr<ReceiveData> answer;
  std::exception_ptr error;
  try {
    answer = co_await Exchange(call);
  } catch (...) {
    error = std::current_exception();
  }

  std::erase(Call::OpenCalls(), call);
  call->unlockScreen.reset();
  if (error) call->answer.fail(error);
  else call->answer.set(answer);
}

// Sends a call, and repeats it as long as HandleAnswer() asks for that. Returns null if the call has failed or was
// cancelled.
Task<Ptr<ReceiveData>> ServerRequest::Exchange(Ptr<Call> call) {
  int tries = 0;
  while (co_await WaitForTurn(call)) {
    auto json = co_await SendOnce(call);
    if (json) {
      auto reaction = co_await HandleAnswer(call, *json, tries);
      if (!reaction.repeat) co_return reaction.answer;  // it has succeeded, or has failed for good
    }
    ++tries;
  }

  // WaitForTurn() has returned false, so the call was cancelled. If it is a purchase that was sent before, the
  // server may still carry it out. The client's copy of the player's state is then out of date.
  bool wasSent = tries > 0;
  if (wasSent && call->IsPlayersAction()) ServerHooks::StateIsOld();
  co_return nullptr;
}

// Waits until the device is online, and until all calls that must go first have ended. Returns false if the call
// was cancelled meanwhile.
Task<bool> ServerRequest::WaitForTurn(Ptr<Call> call) {
  co_await NetworkController::WaitDisconnect();
  while (call->IsOpen() && call->MustWait()) co_await nextFrame();
  co_return call->IsOpen();
}

// Reads the answer to a call. Decides whether the call has succeeded, has failed or must be repeated.
Task<ServerRequest::Reaction> ServerRequest::HandleAnswer(Ptr<Call> call, Text json, int tries) {
  auto error = CheckError(json);

  // If another call has already logged in again, this one only needs the new session id.
  bool isSessionExpired = error == ErrorState::get_session;
  if (isSessionExpired && call->WasSentInOldSession()) co_return again();

  // Queries that are still open began before this new state, so their answers may not fit it.
  bool isNewState = error == ErrorState::none && call->kind == RequestKind::state;
  if (isNewState) Call::RestartQueries();

  // In spite of its name, ErrorHandle() handles all answers, and also reads the good ones.
  auto reaction = co_await ErrorHandle(error, json, tries);
  if (reaction.repeat) co_return reaction;

  bool hasSucceeded = reaction.answer != nullptr;
  if (!hasSucceeded && call->IsPlayersAction()) AfterFailedAction(call, error);

  // If this answer contains the present state, the client now knows what has become of the actions that got no
  // answer. So it can forget all of them.
  if (hasSucceeded && call->ShowsWhatServerHasDone()) Call::UnansweredActions().clear();
  co_return reaction;
}

// Sends a call once, and returns the text of the answer. Returns nothing if the answer must be ignored, because the
// call was cancelled or restarted meanwhile.
Task<std::optional<Text>> ServerRequest::SendOnce(Ptr<Call> call) {
  // By this key, the server recognises a repeated request. The key changes if the call is restarted.
  Text sentKey = call->repeatKey;
  call->session = SessionSendServerData::Sid();
  call->isOnItsWay = true;

  // The request is silent, because Send() has already locked the screen if necessary.
  Text json = co_await NetworkController::Request(Address(), call->form, /*isSilent=*/true, sentKey);
  call->isOnItsWay = false;

  bool isCancelled = !call->IsOpen();
  bool isRestarted = call->repeatKey != sentKey;
  if (isCancelled || isRestarted) co_return std::nullopt;
  co_return json;
}

// Returns the address with the current session id. Each try needs a new address, because the session may have
// changed.
Text ServerRequest::Address() const {
  Text unique = UniqueUrl();
  Text path = unique.empty() ? SessionSendServerData::Sid() + Url() : unique;
  return Const::SERVER_URL() + path;
}

// Returns the form of a POST request. Returns nothing if the request is a GET.
std::optional<Form> ServerRequest::FormToSend() const {
  const auto* type = PostType();
  if (!type || !_post) return {};

  bool hasFields = !type->fields.empty() || type->base;
  if (!hasFields) return {};
  return FormOf(_post.get(), *type);
}

// Cancels all open requests. Their callers get the exception SessionOver.
void ServerRequest::EndSession() {
  Call::UnansweredActions().clear();
  for (const auto& call : std::exchange(Call::OpenCalls(), {})) {
    call->unlockScreen.reset();
    call->answer.fail(std::make_exception_ptr(SessionOver()));
  }
}

Task<Ptr<ReceiveData>> ServerRequest::SendTest(std::shared_ptr<void> post) {
  _post = post;
  Text json = co_await GetDataTest();
  logInfo("test data:" + json);

  auto reaction = co_await ErrorHandle(CheckError(json), json, /*tries=*/0);
  if (reaction.repeat) co_return co_await Send(post, /*isSilent=*/false);  // only the server can answer a repeat
  co_return reaction.answer;
}

// ---- Answers and errors

// Returns which error an answer reports, or `none` if it is good.
ErrorState ServerRequest::CheckError(const Text& json) const {
  if (json == NetworkController::cannotConnect) return ErrorState::cannot_connect;
  if (IsEmptyAnswer(json, ReceiveType())) return ErrorState::empty;
  if (lostSessionAnswers.has(json)) return ErrorState::get_session;

  ErrorAnswer answer;
  if (!readAnswer(json, answer)) return ErrorState::empty;
  if (answer.error == 0) return ErrorState::none;

  auto known = errorTypes.find(answer.type_);
  return known == errorTypes.end() ? otherError : known->second;
}

// Decides what follows an answer. Returns the answer if it is good, {} if the request has failed, and again() if
// it must be repeated. Waits before a repeat.
Task<ServerRequest::Reaction> ServerRequest::ErrorHandle(ErrorState errorState, Text json, int tries) {
  switch (errorState) {
    case ErrorState::none: {
      bool isRead = Deserialize(json);
      if (!isRead) co_return {};  // the request counts as failed
      co_return {_receive};
    }

    case ErrorState::retry: co_await WaitBeforeRetry(tries); co_return again();

    case ErrorState::get_session:
      co_await WaitBeforeRetry(tries);
      co_await LogInAgain();
      co_return again();

    case ErrorState::cannot_connect: co_return co_await Reconnect(tries);
    case ErrorState::maintenance: ServerHooks::ShowMaintenance(); co_return {};

    // The move was for a battle ("party") that has already ended on the server.
    case ErrorState::party_expired: ServerHooks::PartyExpired(); co_return {};
    default: co_return {};
  }
}

// Called when an action of the player, such as a purchase, has failed even after several tries. The server may have
// carried out the action anyway. If so, stores the call, so that a repeated purchase doesn't count twice.
void ServerRequest::AfterFailedAction(const Ptr<Call>& call, ErrorState error) const {
  if (MayHaveBeenCarriedOut(error)) {
    Call::UnansweredActions().push_back(call);
    ServerHooks::AnswerIsLost();
  }
  if (ShowsOldState(error)) ServerHooks::StateIsOld();
}

// Returns true if the server may have carried out the request in spite of this error, because the client got no
// answer or couldn't read it.
bool ServerRequest::MayHaveBeenCarriedOut(ErrorState error) {
  bool isUnreadable = error == ErrorState::none;  // the answer reports no error, but the request has failed
  return isUnreadable || error == ErrorState::empty || error == ErrorState::cannot_connect;
}

// Returns true if the client must load the player's state again after this error.
bool ServerRequest::ShowsOldState(ErrorState error) const {
  if (MayHaveBeenCarriedOut(error)) return true;
  if (error == ErrorState::maintenance || error == ErrorState::party_expired) return false;

  // The game offers a mutation, such as a purchase, only if the player's state allows it. So if the server
  // refuses the mutation, the game's copy of this state is out of date.
  return Kind() == RequestKind::mutation;
}

// Reads an answer into `_receive`. Returns false if the text can't be read.
bool ServerRequest::Deserialize(const Text& json) {
  _receive = nullptr;
  auto fresh = NewReceive();
  bool isRead = readAnswer(json, fresh.get(), ReceiveType());
  if (!isRead) return false;

  _receive = KeepAnswer(fresh);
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
