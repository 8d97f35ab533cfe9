// The local server stands in for the real game server, for play on one machine and for tests. It speaks the real
// protocol, serves the configuration, language and content files, and keeps one player, whatever device logs in.
//
//   GameServer server({.save = "save/player.json"});
//   if (server.start(8077)) …                       answers the client's requests until stop()
//
// Each request has a function, which stands in the file of its feature:
//
//   ENDPOINT("/shop/buy_coins", BuyCoinsPost, BuyCoinsPack) {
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
  std::optional<Text> body;  // is sent in place of the server's own answer; without it, the request is carried out
  int status = 200;
  double delay = 0;                        // seconds until the answer is sent, by the test's clock
  bool cut = false;                        // the connection breaks in the middle of the answer

  static ScriptedAnswer error(const Text& type) { return {.body = R"({"error":1,"type":")" + type + "\"}"}; }
};

struct ReceivedRequest {
  Text method;
  Text path;                               // without the session: "/shop/buy_coins", "/static/global.json"
  Text session;
  Text address;                            // the whole address behind the host
  Text body;
  Form fields;
  Text key;  // the Idempotency-Key, which is the same when the client repeats a request

  Text field(std::string_view name) const;  // empty if the request doesn't have it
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

  // The functions that answer requests read and change the player. Tests can do this only while no request is
  // being answered.
  Player player;
  Text session;  // from the last login; requests with another session are refused

  int64_t now() const { return player.now; }  // seconds since 1970; doesn't change during a request
  double dateAtProgramStart = 0;  // the server's date when gameClock.now() was 0

  const Text& contentFolder() const { return settings_.content; }

  // Carries out an order such as "level 27", see server/common/orders.h. Throws a Refusal if that isn't possible.
  void order(const Text& order);
  // Changes the player as a request does: lets time pass, and then calls `rule`. If `rule` throws, all changes
  // are undone. Otherwise the player is saved.
  void change(const std::function<void()>& rule);
  // Answers a request without the network. It needs no session.
  Text ask(const Text& path, const Form& form = {});

  // --- For tests ---

  // Changes the next `times` answers to this path. 0 changes all of them. If a path has several scripts, they are
  // used one after the other.
  void script(const Text& path, ScriptedAnswer answer, int times = 1);
  // Sets a function that returns the ScriptedAnswer to each request without a script. An empty function ends
  // that. The server calls it on its own threads, but never twice at the same time.
  void setMishap(std::function<ScriptedAnswer(const ReceivedRequest&)> mishap);
  void clearScripts();

  List<ReceivedRequest> received() const;
  List<ReceivedRequest> received(std::string_view path) const;
  void forgetReceived();

 private:
  struct Impl;
  friend struct Impl;
  Settings settings_;
  std::unique_ptr<Impl> impl_;
};

// What the macro ENDPOINT registers.
struct Endpoint {
  std::string_view path;
  std::function<Text(GameServer& server, const Form& form)> answer;

  Endpoint(std::string_view path, std::function<Text(GameServer&, const Form&)> answer);
  static const Endpoint* find(std::string_view path);
};

// For requests that send no data.
struct NoForm {
  RECORD(NoForm);
};

// Reads the fields of a form into a record. Throws a Refusal if a value doesn't fit.
void readForm(const Form& form, void* record, const Type& type);

// Begins the function that answers requests to `path`. In its body, `post` is the request's data, `answer` is
// what the client receives, and `server` is the GameServer.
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
