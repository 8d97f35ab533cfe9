// One class per endpoint of the game server. A feature fills a form record and awaits its answer:
//
//   auto answer = co_await BuyCoinsSendServerData::Request(make<BuyCoinsPost>(…));
//   if (!answer) co_return;
//
// No answer means that the request failed for good. Each class has one instance, which keeps the last form and answer.
//
// A request belongs to one tap and one session. Through all its tries it keeps its form and its key, so what is paid
// once is paid once, and unless it is silent nothing else can be touched until it has ended. When its session ends, so
// does the flow that waits for it (SessionOver), and what the server has made of it is seen in the player's state,
// which is fetched anew.
//
// If all tries fail, the server may still have done what the player wanted. If he taps again before a new state has
// arrived, the second request is sent with the key of the first, and the server answers it without doing everything
// twice.
//
// Each class derives from the kind that tells what its request does to the player's state:
//
//   kind       what the server does                               waits for               if it is refused
//   Login      opens a session                                    -                       -
//   State      returns all that the player has                    mutations, attempts     -
//   Query      returns something more and changes nothing         mutations, attempts     -
//   Mutation   does what the state offers: sells, pays, fights    the state               the state is old
//   Attempt    does what depends on others: joining a clan        the state               the caller says so
//
// So every state and every answer contains all that the player has done. If the answer to a mutation or an attempt is
// lost, the state is old, too.
#pragma once
#include "engine/net/http.h"
#include "engine/task/waits.h"
#include "game/core/singleton.h"
#include "game/net/error_state.h"
#include "game/net/receive_data.h"

// The session of a request is over. Its flow ends here, and only takes back what it holds.
struct SessionOver : Cancelled {};

enum class RequestKind { login, state, query, mutation, attempt };

// A form field of "" or -1 stays out of the form.
Form FormOf(const void* post, const Type& type);

// What all endpoints share, whatever their records are.
class ServerRequest : public Object {
 public:
  virtual Text Url() const = 0;                       // the path below the session id
  virtual Text UniqueUrl() const { return {}; }       // a path that stands in place of both

  // What is done about an answer: hand it on (or none of it), or send the request again.
  struct Reaction {
    Ptr<ReceiveData> answer;
    bool repeat = false;
  };
  // `tries`: how often this request has been sent in vain before.
  virtual Task<Reaction> ErrorHandle(ErrorState errorState, Text json, int tries);

  // Reads an answer, keeps it, prepares it and hands its offers on. False when the text holds no answer.
  bool Deserialize(const Text& json);
  virtual void InitOffersData(ReceiveData& data);

  // What RequestTest takes for the server's answer.
  virtual Task<Text> GetDataTest() { return ready(Text()); }

  static constexpr Reaction again() { return {nullptr, true}; }

  // The player logs in anew, perhaps as another: nothing that was asked for before is sent again or changes anything.
  static void EndSession();

 protected:
  struct Call;

  virtual RequestKind Kind() const = 0;
  virtual Ptr<ReceiveData> NewReceive() const = 0;
  virtual const Type& ReceiveType() const = 0;
  virtual const Type* PostType() const { return nullptr; }
  virtual void Prepare(ReceiveData&) {}
  // The record that holds an answer from now on; usually the one that was read.
  virtual Ptr<ReceiveData> KeepAnswer(Ptr<ReceiveData> fresh) { return fresh; }

  // It goes on to its end also when nobody waits for the answer any more.
  Later<Ptr<ReceiveData>> Send(std::shared_ptr<void> post, bool isSilent);
  Task<Ptr<ReceiveData>> SendTest(std::shared_ptr<void> post);

  Ptr<ReceiveData> _receive;
  std::shared_ptr<void> _post;

 private:
  Task<> Run(Ptr<Call> call);
  Task<Ptr<ReceiveData>> Exchange(Ptr<Call> call);
  void GiveUp(const Ptr<Call>& call, ErrorState error) const;
  static bool MayBeDone(ErrorState error);
  bool TellsOfOldState(ErrorState error) const;
  ErrorState CheckError(const Text& json) const;
  std::optional<Form> FormToSend() const;
  Text Address() const;
};

template <class Request_, class Pack_>
class ServerData : public ServerRequest {
 public:
  using Pack = Pack_;

  static Request_& Instance() { return singletons::only<Request_>(); }
  static Task<Ptr<Pack>> Request(bool isSilent = false) { return Ask(nullptr, isSilent); }
  // Takes the class's canned answer, and treats it like the server's.
  static Task<Ptr<Pack>> RequestTest(std::shared_ptr<void> sendData = nullptr) {
    co_return std::static_pointer_cast<Pack>(co_await Instance().SendTest(sendData));
  }
  static Ptr<Pack> GetReceive() { return std::static_pointer_cast<Pack>(Instance()._receive); }
  static void Clear() { Instance()._receive = nullptr; }
  static void Reset() { Instance()._receive = Instance().NewReceive(); }

  // Runs once for every answer, before anybody else sees it.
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

// An endpoint that takes a form.
template <class Request_, class Pack_, class Post_ = void>
class SendServerData : public ServerData<Request_, Pack_> {
  using Base = ServerData<Request_, Pack_>;

 public:
  using Post = Post_;

  static Task<Ptr<Pack_>> Request(Ptr<Post> post = nullptr, bool isSilent = false) {
    return Base::Ask(post ? post : make<Post>(), isSilent);
  }
  // Sends the last form again, with what it holds by now.
  static Task<Ptr<Pack_>> RetryRequest() { return Request(GetSend()); }
  static Ptr<Post> GetSend() { return std::static_pointer_cast<Post>(Base::Instance()._post); }

 private:
  const Type* PostType() const override { return &typeOf<Post>(); }
};
template <class Request_, class Pack_>
class SendServerData<Request_, Pack_, void> : public ServerData<Request_, Pack_> {};

// The kinds: class Mend : public Deed<Mend, MendPack, MendPost>, or without the last where it takes no form.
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

// An endpoint that tells the whole state of a feature. Screens hold that, so it is one object for the life of the
// process, which every answer refreshes in place: what is bought on a popup that was open before shows there too.
// Whoever needs it asks for Own().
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
