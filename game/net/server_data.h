// Requests to the game server. Each endpoint has a class, which names the records of its answer and of its form:
//
//   class BuyCoinsSendServerData : public Mutation<BuyCoinsSendServerData, BuyCoinsPack, BuyCoinsPost> {
//    public:
//     Text Url() const override { return "/shop/buy_coins"; }
//   };
//
//   auto answer = co_await BuyCoinsSendServerData::Request(make<BuyCoinsPost>(…));
//   if (!answer) co_return;      // the request has failed, also after some more tries
//
// There is one instance of each class. It keeps the last form and the last answer.
//
// While a request runs, the screen is locked, so that the player can't tap anything else. Only silent requests leave
// it free.
//
// A request that gets no answer is sent again with the same repeat key. By this key the server knows what it has
// carried out already, and only repeats its answer. So the player never pays twice.
//
// When the player signs in anew, every flow that still waits for an answer ends with the exception SessionOver.
// Anything that such a flow must clean up belongs into an object of its scope, such as AtScopeExit.
#pragma once
#include "engine/net/http.h"
#include "engine/task/waits.h"
#include "game/core/singleton.h"
#include "game/net/error_state.h"
#include "game/net/receive_data.h"

// Thrown to a flow that waits for a request whose session has ended.
struct SessionOver : Cancelled {};

// What a request does to the player's state. An endpoint derives from the class of its kind: Login, State, Query,
// Mutation or Attempt. The kind decides which other requests it waits for, so that every answer contains all that the
// player has done before:
//
//   kind       what the server does                              waits for               if the server refuses
//   login      opens a session                                   -                       -
//   state      returns all that the player has                   mutations, attempts     -
//   query      returns something else, and changes nothing       mutations, attempts     -
//   mutation   does what the state offers: sells, pays, fights   the state               the state is out of date
//   attempt    does what depends on others: joining a clan       the state               the caller tells the player
//
// Nothing waits for silent mutations and attempts. If the player does something while a query is on its way, the
// query is sent again.
//
// If no answer comes to a mutation or an attempt, nobody knows whether the server has carried it out, and the state
// is out of date, too. ServerHooks::StateIsOld then asks for a new one. If the player taps again before that
// arrives, the new request gets the repeat key of the failed one.
enum class RequestKind { login, state, query, mutation, attempt };

// Returns the fields of a form record as they are sent. Fields with the value "" or -1 are left out.
Form FormOf(const void* post, const Type& type);

// The common base of all endpoints, whatever their records are.
class ServerRequest : public Object {
 public:
  // Ends all requests of the current session. Called before the player signs in anew.
  static void EndSession();

  // The address of the endpoint, which follows the session id: "/shop/buy_coins".
  virtual Text Url() const = 0;
  // An address without a session id, in place of Url(). Only the login has one.
  virtual Text UniqueUrl() const { return {}; }

  // What happens after an answer: the caller gets `answer`, which may be null, or the request is sent again.
  struct Reaction {
    Ptr<ReceiveData> answer;
    bool repeat = false;
  };
  static constexpr Reaction again() { return {nullptr, true}; }
  // Decides about an answer. Endpoints override this to react to some errors in their own way. `tries` is the number
  // of earlier tries that have failed.
  virtual Task<Reaction> ErrorHandle(ErrorState errorState, Text json, int tries);

  // Reads an answer, stores it, and passes its offers on. Returns false if the text can't be read.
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

  // These run for every answer, in this order. KeepAnswer returns the record that is stored, which is usually the one
  // that has just been read.
  virtual Ptr<ReceiveData> KeepAnswer(Ptr<ReceiveData> fresh) { return fresh; }
  virtual void Prepare(ReceiveData&) {}

  // Sends the request. It runs to its end, even if the caller stops waiting for the answer.
  Later<Ptr<ReceiveData>> Send(std::shared_ptr<void> post, bool isSilent);
  Task<Ptr<ReceiveData>> SendTest(std::shared_ptr<void> post);

  Ptr<ReceiveData> _receive;
  std::shared_ptr<void> _post;

 private:
  Task<> Run(Ptr<Call> call);
  Task<Ptr<ReceiveData>> Exchange(Ptr<Call> call);
  Text Address() const;
  std::optional<Form> FormToSend() const;

  ErrorState CheckError(const Text& json) const;
  void HandleFailure(const Ptr<Call>& call, ErrorState error) const;
  static bool MayBeCarriedOut(ErrorState error);
  bool ShowsOldState(ErrorState error) const;
};

// An endpoint without a form. Derive from one of the kinds below, not from this class.
template <class Request_, class Pack_>
class ServerData : public ServerRequest {
 public:
  using Pack = Pack_;

  static Request_& Instance() { return singletons::only<Request_>(); }

  // Sends the request and returns the answer, or null if the request has failed.
  static Task<Ptr<Pack>> Request(bool isSilent = false) { return Ask(nullptr, isSilent); }
  // The same with the text of GetDataTest() as the server's answer.
  static Task<Ptr<Pack>> RequestTest(std::shared_ptr<void> sendData = nullptr) {
    co_return std::static_pointer_cast<Pack>(co_await Instance().SendTest(sendData));
  }

  // Returns the last answer: an empty record before the first one and after Reset(), and null after Clear().
  static Ptr<Pack> GetReceive() { return std::static_pointer_cast<Pack>(Instance()._receive); }
  static void Clear() { Instance()._receive = nullptr; }
  static void Reset() { Instance()._receive = Instance().NewReceive(); }

  // Endpoints override this to prepare an answer. It runs before anybody else sees the answer.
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

// An endpoint that sends a form. Without a Post_, it is the same as ServerData.
template <class Request_, class Pack_, class Post_ = void>
class SendServerData : public ServerData<Request_, Pack_> {
  using Base = ServerData<Request_, Pack_>;

 public:
  using Post = Post_;

  // Without a form, one with the default values is sent.
  static Task<Ptr<Pack_>> Request(Ptr<Post> post = nullptr, bool isSilent = false) {
    return Base::Ask(post ? post : make<Post>(), isSilent);
  }
  // Sends the last form again, with the values that it has now.
  static Task<Ptr<Pack_>> RetryRequest() { return Request(GetSend()); }
  static Ptr<Post> GetSend() { return std::static_pointer_cast<Post>(Base::Instance()._post); }

 private:
  const Type* PostType() const override { return &typeOf<Post>(); }
};
template <class Request_, class Pack_>
class SendServerData<Request_, Pack_, void> : public ServerData<Request_, Pack_> {};

// The kinds, from which the endpoints derive. Records are the endpoint's own class, the record of its answer, and the
// record of its form, if it sends one.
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

// An endpoint whose answer is the whole state of a feature, such as the arena. Own() always returns the same record,
// and every answer updates it. So screens can keep the record, and see what was bought on another screen.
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
