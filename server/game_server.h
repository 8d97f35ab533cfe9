// A stand-in for the game server, for play on one machine and for tests. It speaks the real protocol, serves the
// configuration, language and content files, and keeps one player, whatever device logs in.
//
// What it can be asked stands beside the rules it needs, one function per request:
//
//   ENDPOINT("/shop/buy_coins", BuyCoinsPost, BuyCoinsPack) {
//     if (post.key != "1") throw Refusal("unknown_key");
//     payRubies(server.player, 40, answer);
//     stock(server.player, ResourceType::coins) += answer.coins_add = 1000;
//   }
//
// Either all of a function's changes to the player count or, when it throws, none. server/harbour.h has what such rules
// need.
#pragma once
#include <functional>
#include <memory>

#include "engine/core/json.h"
#include "engine/net/http.h"
#include "server/player.h"

// Sent to the client as {"error": 1, "type": …}.
struct Refusal : std::runtime_error {
  explicit Refusal(const Text& type, const Text& message = "")
      : std::runtime_error(message.empty() ? type : message), type(type) {}
  Text type;
};

// What a test lets the server answer in place of its own answer.
struct ScriptedAnswer {
  std::optional<Text> body;  // the server's own one when there is none
  int status = 200;
  double delay = 0;  // of what the server has done already; real time on the test's clock
  bool cut = false;  // the connection breaks before the answer is complete

  static ScriptedAnswer error(const Text& type) { return {.body = R"({"error":1,"type":")" + type + "\"}"}; }
};

struct ReceivedRequest {
  Text method;
  Text path;  // without what stands before it: "/shop/buy_coins", "/static/global.json"
  Text session;
  Text address;  // as sent, behind the host
  Text body;
  Form fields;
  Text key;  // its Idempotency-Key, which a repeat shares

  Text field(std::string_view name) const;  // empty when it wasn't sent
};

class GameServer {
 public:
  struct Settings {
    Text save;  // file of the player; none: the player ends with the server
    Text content;  // the folder whose static/, locale/ and download/ are served; by default the game's own
    bool newPlayer = false;  // forgets the saved one
    bool seasoned = false;  // who isn't known yet has played for weeks; else he has just arrived
    bool remembersRequests = false;  // for tests: received() lists them
  };
  GameServer();  // for tests
  explicit GameServer(
      Settings settings);  // throws std::runtime_error, in words for the player, when it can't have the save
  GameServer(const GameServer&) = delete;
  ~GameServer();

  // Listens on this machine only; port 0 takes a free one. False when the port is taken.
  bool start(int port = 0);
  void stop();
  int port() const;
  Text url() const;  // the server address for the client

  // Endpoints may use it freely; others only while no exchange is under way.
  Player player;
  Text session;  // of the last login; requests with another one are told to log in again

  int64_t now() const { return player.now; }  // seconds since 1970; it stands still during a request
  double began = 0;  // the date at which this run's own clock stood at 0
  const Text& contentFolder() const { return settings_.content; }

  // Takes the player to some state at once, see server/harbour/orders.h. Throws Refusal.
  void order(const Text& order);
  // Any change by the rules, made as a request makes it.
  void change(const std::function<void()>& rule);
  // The answer to a request of the present session, without the network.
  Text ask(const Text& path, const Form& form = {});

  // For tests. Answers for one path are used up in the order in which they were given, `times` each (0: for good).
  void script(const Text& path, ScriptedAnswer answer, int times = 1);
  // What befalls all other answers, until it is called with nothing; it is asked on the server's threads, one request
  // at a time.
  void setMishap(std::function<ScriptedAnswer(const ReceivedRequest&)> mishap);
  void clearScripts();
  void forgetReceived();
  List<ReceivedRequest> received() const;
  List<ReceivedRequest> received(std::string_view path) const;

 private:
  struct Work;
  friend struct Work;
  Settings settings_;
  std::unique_ptr<Work> work_;
};

struct Endpoint {
  std::string_view path;
  std::function<Text(GameServer& server, const Form& form)> answer;

  Endpoint(std::string_view path, std::function<Text(GameServer&, const Form&)> answer);
  static const Endpoint* find(std::string_view path);
};

// The form of a request that sends none.
struct NoForm {
  RECORD(NoForm);
};

void readForm(const Form& form, void* record, const Type& type);  // throws Refusal

#define ENDPOINT(path, Post, Pack) ENDPOINT_AT_(path, Post, Pack, __COUNTER__)
#define ENDPOINT_AT_(path, Post, Pack, id) ENDPOINT_AS_(path, Post, Pack, id)
#define ENDPOINT_AS_(path, Post, Pack, id)                                                       \
  static void answer##id(GameServer& server, const Post& post, Pack& answer);                    \
  static const Endpoint endpoint##id(path, [](GameServer& server, const Form& form) {            \
    Post post;                                                                                   \
    readForm(form, &post, typeOf<Post>());                                                       \
    Pack answer;                                                                                 \
    answer##id(server, post, answer);                                                            \
    return writeJson(answer);                                                                    \
  });                                                                                            \
  static void answer##id([[maybe_unused]] GameServer& server, [[maybe_unused]] const Post& post, \
                         [[maybe_unused]] Pack& answer)
