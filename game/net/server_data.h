// Requests to the game server. Each endpoint has a class, which names the records of its answer and of its form:
//
//   class BuyCoinsSendServerData : public Mutation<BuyCoinsSendServerData, BuyCoinsPack, BuyCoinsPost> {
//    public:
//     Text Url() const override { return "/shop/buy_coins"; }
//   };
//
//   auto answer = co_await BuyCoinsSendServerData::Request(make<BuyCoinsPost>(…));
//   if (!answer) co_return;  // the request has failed, also after some more tries
//
// Each endpoint class has one instance, which keeps the last form and the last answer.
//
// While a request runs, the screen is locked, so that the player can't tap anything else. Silent
// requests don't lock the screen.
//
// A request that gets no answer is sent again with the same repeat key. If the server has already carried out a
// request with this key, it only repeats its answer. So the player never pays twice.
//
// When the player signs in again, every coroutine that waits for an answer ends with the exception SessionOver.
// If it has to clean up, use a destructor or AtScopeExit.
#pragma once
#include "engine/net/http.h"
#include "engine/task/waits.h"
#include "game/core/singleton.h"
#include "game/net/error_state.h"
#include "game/net/receive_data.h"

// When the player signs in again, all coroutines that wait for an answer of the old session get this exception.
struct SessionOver : Cancelled {};

// What a request does to the player's state. An endpoint derives from the class of its kind: Login, State, Query,
// Mutation or Attempt.
//
// The kind decides which other requests must end before this one is sent. So every answer contains the results of
// everything that the player did before:
//
//   kind       what the server does                              waits for           if the server refuses
//   login      opens a session                                   -                   -
//   state      returns all that the player has                   mutations, attempts -
//   query      returns something else, and changes nothing       mutations, attempts -
//   mutation   does what the state offers: sells, pays, fights   the state           the state is out of date
//   attempt    does what depends on others: joining a clan       the state           the caller tells the player
//
// No request waits for silent mutations and attempts. If the player does something while a query
// runs, the query is sent again.
//
// If a mutation or an attempt gets no answer, the client doesn't know whether the server has carried it out. So
// ServerHooks::StateIsOld requests a new state. If the player taps the same button again before the new state
// arrives, the second request gets the repeat key of the first one, so that the server carries out only one of
// them.
enum class RequestKind { login, state, query, mutation, attempt };

// Returns the fields of a request's Post as they are sent. Fields with the value "" or -1 are left out.
Form FormOf(const void* post, const Type& type);

// The base class of all requests to the game server.
class ServerRequest : public Object {
 public:
  // Ends all requests of the current session. Called before the player signs in again.
  static void EndSession();

  // The endpoint's path, which follows the session id in the address: "/shop/buy_coins".
  virtual Text Url() const = 0;
  // If not empty, this path is used instead of Url(), without a session id before it. Only the login needs this.
  virtual Text UniqueUrl() const { return {}; }

  // How the client reacts to an answer. If `repeat` is true, the request is sent again. Otherwise the caller gets
  // `answer`, which is null if the request has failed.
  struct Reaction {
    Ptr<ReceiveData> answer;
    bool repeat = false;
  };
  static constexpr Reaction again() { return {nullptr, true}; }
  // Decides how the client reacts to an answer. An endpoint can override this to treat some errors differently.
  // `tries` is the number of tries that have failed before this answer.
  virtual Task<Reaction> ErrorHandle(ErrorState errorState, Text json, int tries);

  // Reads an answer, stores it, and passes its offers to the shop. Returns false if the text can't be read.
  bool Deserialize(const Text& json);
  virtual void InitOffersData(ReceiveData& data);

  // Returns the text that RequestTest() uses in place of the server's answer.
  virtual Task<Text> GetDataTest() { return ready(Text()); }

 protected:
  struct Call;

  virtual RequestKind Kind() const = 0;
  virtual const Type* PostType() const { return nullptr; }
  virtual const Type& ReceiveType() const = 0;
  virtual Ptr<ReceiveData> NewReceive() const = 0;

  // These two functions are called for every answer, in this order. KeepAnswer() returns the record that callers
  // get. This is usually `fresh`, the new answer itself. Prepare() completes this record.
  virtual Ptr<ReceiveData> KeepAnswer(Ptr<ReceiveData> fresh) { return fresh; }
  virtual void Prepare(ReceiveData&) {}

  // Sends the request. The request continues even if the caller stops waiting for the answer.
  Later<Ptr<ReceiveData>> Send(std::shared_ptr<void> post, bool isSilent);
  Task<Ptr<ReceiveData>> SendTest(std::shared_ptr<void> post);

  Ptr<ReceiveData> _receive;
  std::shared_ptr<void> _post;

 private:
  Task<> Perform(Ptr<Call> call);
  Task<Ptr<ReceiveData>> Exchange(Ptr<Call> call);
  static Task<bool> WaitForTurn(Ptr<Call> call);
  Task<std::optional<Text>> SendOnce(Ptr<Call> call);
  Task<Reaction> HandleAnswer(Ptr<Call> call, Text json, int tries);
  Text Address() const;
  std::optional<Form> FormToSend() const;

  ErrorState CheckError(const Text& json) const;
  void AfterFailedAction(const Ptr<Call>& call, ErrorState error) const;
  static bool MayHaveBeenCarriedOut(ErrorState error);
  bool ShowsOldState(ErrorState error) const;
};

// An endpoint that sends no fields. Don't derive from this class, but from one of the kinds below, such as Query.
template <class Request_, class Pack_>
class ServerData : public ServerRequest {
 public:
  using Pack = Pack_;

  static Request_& Instance() { return singletons::only<Request_>(); }

  // Sends the request and returns the answer, or null if the request has failed. A silent request doesn't lock
  // the screen.
  static Task<Ptr<Pack>> Request(bool isSilent = false) { return Ask(nullptr, isSilent); }
  // Tries out the game with an invented answer: handles the text of GetDataTest() as if the server had sent it. The
  // form `sendData` is only used if this text is an error after which a request is repeated. The repeated request
  // goes to the real server.
  static Task<Ptr<Pack>> RequestTest(std::shared_ptr<void> sendData = nullptr) {
    co_return std::static_pointer_cast<Pack>(co_await Instance().SendTest(sendData));
  }

  // Returns the last answer: an empty record before the first one and after Reset(), and null after Clear().
  static Ptr<Pack> GetReceive() { return std::static_pointer_cast<Pack>(Instance()._receive); }
  static void Clear() { Instance()._receive = nullptr; }
  static void Reset() { Instance()._receive = Instance().NewReceive(); }

  // Override this to complete an answer, for example to compute further fields. It runs before callers get the
  // answer.
  virtual void PostReceive(Pack&) {}

 protected:
  ServerData() { _receive = make<Pack>(); }
  static Task<Ptr<Pack>> Ask(std::shared_ptr<void> post, bool isSilent) {
    co_return std::static_pointer_cast<Pack>(co_await Instance().Send(post, isSilent));
  }

 private:
  Ptr<ReceiveData> NewReceive() const override { return make<Pack>(); }
  const Type& ReceiveType() const override { return typeOf<Pack>(); }
  void Prepare(ReceiveData& data) override { PostReceive(static_cast<Pack&>(data)); }
};

// An endpoint that sends a form: a record of the type Post_. An endpoint without a Post_ sends no form.
template <class Request_, class Pack_, class Post_ = void>
class SendServerData : public ServerData<Request_, Pack_> {
  using Base = ServerData<Request_, Pack_>;

 public:
  using Post = Post_;

  // If `post` is null, a form with default values is sent.
  static Task<Ptr<Pack_>> Request(Ptr<Post> post = nullptr, bool isSilent = false) {
    return Base::Ask(post ? post : make<Post>(), isSilent);
  }
  // Sends the last request again. If the fields of its Post were changed since then, the new values are sent.
  static Task<Ptr<Pack_>> RetryRequest() { return Request(GetSend()); }
  static Ptr<Post> GetSend() { return std::static_pointer_cast<Post>(Base::Instance()._post); }

 private:
  const Type* PostType() const override { return &typeOf<Post>(); }
};
template <class Request_, class Pack_>
class SendServerData<Request_, Pack_, void> : public ServerData<Request_, Pack_> {};

// The base classes of the endpoints, one for each RequestKind. Their arguments are the endpoint's own class, the
// record of its answer, and the record of its form if it sends one.
template <RequestKind kind, class... Records>
class OfKind : public SendServerData<Records...> {
  RequestKind Kind() const override { return kind; }
};
template <class... Records>
using Login = OfKind<RequestKind::login, Records...>;
template <class... Records>
using State = OfKind<RequestKind::state, Records...>;
template <class... Records>
using Query = OfKind<RequestKind::query, Records...>;
template <class... Records>
using Mutation = OfKind<RequestKind::mutation, Records...>;
template <class... Records>
using Attempt = OfKind<RequestKind::attempt, Records...>;

// An endpoint whose answer is the whole state of a feature, such as the arena. Own() always returns the same
// record, and every answer updates this record. So a screen that keeps the record also shows what the player buys
// on other screens.
template <class Request_, class Pack_, class Endpoint = Query<Request_, Pack_>>
class StateData : public Endpoint {
 public:
  static const Ptr<Pack_>& Own() { return Endpoint::Instance()._state; }

 private:
  using Endpoint::Clear, Endpoint::GetReceive, Endpoint::Reset;

  Ptr<ReceiveData> KeepAnswer(Ptr<ReceiveData> fresh) override {
    *_state = static_cast<const Pack_&>(*fresh);
    return _state;
  }

  Ptr<Pack_> _state = make<Pack_>();
};
