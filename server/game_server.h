// The local server stands in for the real game server, for play on one machine and for tests. It speaks the real
// protocol, serves the configuration, language and content files, and keeps one player, whatever device logs in.
//
//   GameServer server({.save = "save/player.json"});
//   if (server.start(8077)) …                       answers the client's requests until stop()
//
// Each kind of request is answered by a function, which stands in the file of its feature:
//
//   ENDPOINT("/shop/buy_coins", GameServer& server, const BuyCoinsPost& post, BuyCoinsPack& answer) {
//     if (post.key != "1") throw Refusal("unknown_key");
//     payRubies(server.player, 40, answer);
//     answer.coins_add = 1000;
//     stock(server.player, ResourceType::coins) += answer.coins_add;
//   }
//
// If such a function throws, all its changes to the player are undone. server/common.h includes what these
// functions need.
#pragma once
#include <functional>
#include <memory>

#include "engine/core/json.h"
#include "engine/net/http.h"
#include "server/player.h"

// Refuses a request. The client receives {"error": 1, "type": …}.
struct Refusal : std::runtime_error {
  explicit Refusal(const Text& type, const Text& message = "")
      : std::runtime_error(message.empty() ? type : message), type(type) {}
  Text type;
};

// For tests: changes one answer of the server.
struct ScriptedAnswer {
  std::optional<Text> body;  // is sent instead of carrying out the request; without it, the server answers as usual
  int status = 200;
  double delay = 0;                        // seconds until the answer is sent, by the test's clock
  bool cut = false;                        // the connection breaks in the middle of the answer

  static ScriptedAnswer error(const Text& type) { return {.body = R"({"error":1,"type":")" + type + "\"}"}; }
};

// A request as the server has received it.
struct ReceivedRequest {
  Text method;
  Text path;                               // without the session: "/shop/buy_coins", "/static/global.json"
  Text session;
  Text address;                            // everything after the host
  Text body;
  Form fields;
  Text key;  // the Idempotency-Key, which is the same when the client repeats a request

  Text field(std::string_view name) const;  // returns "" if the request doesn't have this field
};

class GameServer {
 public:
  struct Settings {
    Text save;  // the player's file; if it is empty, nothing is saved
    Text content;  // the folder with static/, locale/ and download/; by default the game's own
    bool newPlayer = false;  // replaces the saved player by a new one
    bool seasoned = false;  // a new player has already played for some weeks
    bool remembersRequests = false;  // for tests: received() returns all requests
  };
  GameServer();  // for tests: saves nothing and remembers requests
  // Throws std::runtime_error if the save can't be used. The message is written for the player.
  explicit GameServer(Settings settings);
  GameServer(const GameServer&) = delete;
  ~GameServer();

  // Begins to answer requests, from this machine only. Port 0 takes any free port. Returns false if the port is
  // taken.
  bool start(int port = 0);
  void stop();
  int port() const;
  Text url() const;  // the address that the client needs

  // The saved player, whom requests change. Tests can use this member only while no request is being answered.
  Player player;
  Text session;  // of the last login; requests with another session are refused

  int64_t now() const { return player.now; }  // seconds since 1970; doesn't change during a request
  double dateAtProgramStart = 0;  // the server's date when gameClock.now() was 0

  const Text& contentFolder() const { return settings_.content; }

  // Carries out an order such as "level 27", see server/common/orders.h. Throws a Refusal if that isn't possible.
  void order(const Text& order);
  // Changes the player without a request. First applies what has happened since the last request, for example the
  // end of a day, and then calls `rule`. If `rule` throws, all changes are undone. Otherwise the player is saved.
  void change(const std::function<void()>& rule);
  // Answers a request without the network. It needs no session.
  Text ask(const Text& path, const Form& form = {});

  // --- For tests ---

  // Changes the next `times` answers to requests with this path, or all of them if `times` is 0. Further scripts
  // for the same path take effect after the first.
  void script(const Text& path, ScriptedAnswer answer, int times = 1);
  // Sets a function that can change the answer to any request, unless script() has already changed it. An empty
  // function switches this off. The server calls the function on its own threads, but never twice at the same time.
  void setMishap(std::function<ScriptedAnswer(const ReceivedRequest&)> mishap);
  void clearScripts();

  // Return the requests since the last call of forgetReceived().
  List<ReceivedRequest> received() const;
  List<ReceivedRequest> received(std::string_view path) const;
  void forgetReceived();

 private:
  struct Impl;
  friend struct Impl;
  Settings settings_;
  std::unique_ptr<Impl> impl_;
};

// For requests that send no data.
struct NoForm {
  RECORD(NoForm);
};

// Reads the fields of a form into a record. Throws a Refusal if a value doesn't fit.
void readForm(const Form& form, void* record, const Type& type);

// A function that answers the requests to one path. The macro ENDPOINT registers it.
struct Endpoint {
  std::string_view path;
  std::function<Text(GameServer& server, const Form& form)> answer;  // returns the answer as JSON

  template <class Post, class Pack>
  Endpoint(std::string_view path, void (*function)(GameServer& server, const Post& post, Pack& answer))
      : path(path), answer([function](GameServer& server, const Form& form) {
          Post post;
          readForm(form, &post, typeOf<Post>());
          Pack answer;
          function(server, post, answer);
          return writeJson(answer);
        }) {
    add();
  }
  static const Endpoint* find(std::string_view path);  // null if there is none

 private:
  void add() const;
};

// Begins a function that answers the requests to `path`. The other arguments are the function's parameters: the
// server, the data of the request (`const NoForm&` if it has none), and the answer that the client receives.
#define ENDPOINT(path, Server, Post, Answer) ENDPOINT_AT_(path, Server, Post, Answer, __COUNTER__)
#define ENDPOINT_AT_(path, Server, Post, Answer, id) ENDPOINT_AS_(path, Server, Post, Answer, id)
#define ENDPOINT_AS_(path, Server, Post, Answer, id)     \
  static void answer##id(Server, Post, Answer);          \
  static const Endpoint endpoint##id(path, &answer##id); \
  static void answer##id([[maybe_unused]] Server, [[maybe_unused]] Post, [[maybe_unused]] Answer)
