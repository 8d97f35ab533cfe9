#include "game/clans/clan_requests.h"
#include "game/net/network_controller.h"
#include "game/net/server_hooks.h"
#include "game/net/session_send_server_data.h"
#include "game/player/main_server_data.h"
#include "game/progress/quests/quest_requests.h"
#include "game/settings/setting_requests.h"
#include "tests/frames.h"
#include "tests/fresh_data.h"
#include "tests/online.h"

namespace {
// Two requests that exist only in these tests: "/test/kite" changes something in the server, and "/test/kite_state"
// only asks.
struct KitePost {
  RECORD(KitePost);
  FIELD(name, Text);
  FIELD(count, int) = -1;  // the client doesn't send a field with the value -1
  FIELD(place, int) = 0;
  FIELD(sure, bool) = false;
};
DESCRIBE(KitePost);

struct KitePack : ReceiveData {
  RECORD(KitePack, ReceiveData);
  FIELD(height, int) = -1;
};
DESCRIBE(KitePack);

class KiteSendServerData : public Mutation<KiteSendServerData, KitePack, KitePost> {
 public:
  Text Url() const override { return "/test/kite"; }
  void PostReceive(KitePack& pack) override { pack.height *= 2; }
};

class KiteServerData : public Query<KiteServerData, KitePack> {
 public:
  Text Url() const override { return "/test/kite_state"; }
};

constexpr int triesOfRequest = 4;  // the client sends a request so many times before it gives up
constexpr int forever = 0;         // for GameServer::script(): changes all answers from now on

struct Protocol : testing::Test {
  ~Protocol() { ResetSingletons(); }
  void logIn() {
    auto form = make<SessionPost>();
    form->auth_id = "phone-1234";
    form->lang = "EN";
    form->version = "1.0.0";
    ASSERT_TRUE(frames.result(SessionSendServerData::Request(form)));
  }

  FreshData data;
  Frames frames;
  GameServer server;
  Online online{server};
};

TEST_F(Protocol, ARequestCarriesItsSessionAndFormAndReturnsThePreparedAnswer) {
  server.script("/test/kite", {.body = R"({"height":21})"}, forever);
  server.script("/test/kite_state", {.body = R"({"height":1})"});
  frames.result(KiteSendServerData::Request());
  EXPECT_EQ(server.received().back().address, "//test/kite");  // before the login, the address has no session
  logIn();
  auto login = server.received("/auth/android").back();
  EXPECT_EQ(login.address, "//auth/android");
  EXPECT_EQ(login.body, "auth_id=phone-1234&lang=EN&version=1.0.0");

  auto form = make<KitePost>();
  form->name = "Gull & Co";
  auto answer = frames.result(KiteSendServerData::Request(form));
  EXPECT_EQ(answer->height, 42);
  EXPECT_EQ(KiteSendServerData::GetReceive(), answer);
  auto sent = server.received("/test/kite").back();
  EXPECT_EQ(sent.address, "/" + SessionSendServerData::Sid() + "/test/kite");
  EXPECT_EQ(sent.body, "name=Gull+%26+Co&place=0&sure=False");
  EXPECT_TRUE(frames.result(KiteServerData::Request()));
  EXPECT_EQ(server.received("/test/kite_state").back().method, "GET");
}

// The client repeats a request if the server is down, the connection breaks or the session has expired. Other bad
// answers end the request at once.
TEST_F(Protocol, RetriesAndGivesUp) {
  const Text sessionIsGone = "ProtocolError";  // a proxy answers with this word if it doesn't know the session
  const ScriptedAnswer good{.body = R"({"height":1})"}, down{.status = 500},
      expired = ScriptedAnswer::error("session_expired");
  struct Case {
    const char* name;
    List<ScriptedAnswer> answers;  // one for each time that the client sends the request
    size_t sends;                  // how often the client sends it
    double time;                   // the seconds until the client has a good answer or gives up
    bool succeeds;
  };
  const Case cases[]{
      {"good", {good}, 1, 0, true},
      {"error 0 is none", {{.body = R"({"error":0,"type":"maintenance","height":1})"}}, 1, 0, true},
      {"empty", {{.body = ""}}, 1, 0, false},
      {"[]", {{.body = "[]"}}, 1, 0, false},
      {"{}", {{.body = "{}"}}, 1, 0, false},
      {"no JSON", {{.body = "<html>Portal</html>"}}, 1, 0, false},
      {"unknown error", {{.body = R"({"error":1})"}}, 1, 0, false},
      {"mismatch", {ScriptedAnswer::error("application_mismatch")}, 1, 0, false},
      {"down for a moment", {down, down, good}, 3, 1, true},
      {"cut off", {{.body = R"({"height":1})", .cut = true}, good}, 2, 0, true},
      {"down", {down, down, down, down, good}, 4, 2, false},
      {"session gone twice", {expired, ScriptedAnswer::error("session_die"), good}, 3, 2, true},
      {"session gone on the way", {{.body = sessionIsGone}, good}, 2, 0, true},
  };
  for (const auto& test : cases) {
    SCOPED_TRACE(test.name);
    ResetSingletons();
    logIn();
    server.clearScripts();
    for (const auto& answer : test.answers) server.script("/test/kite", answer);
    size_t before = server.received("/test/kite").size();
    double start = gameClock.real;
    auto answer = frames.result(KiteSendServerData::Request());
    EXPECT_EQ(static_cast<bool>(answer), test.succeeds);
    EXPECT_EQ(server.received("/test/kite").size() - before, test.sends);
    EXPECT_NEAR(gameClock.real - start, test.time, 0.2);
  }
  server.script("/main/o_trigger", {.body = "{}"});
  EXPECT_TRUE(frames.result(ResetOffersServerData::Request())) << "for this request, an empty answer means success";
}

TEST_F(Protocol, OneTapPaysOnceHoweverManyAnswersAreLost) {
  const Text path = "/main/change_nick";
  server.order("set main.profile.nick_chg_cnt 1");  // only the first change of the name is free
  server.order("set main.profile.ruby 500");
  logIn();
  auto rename = [&] {
    return frames.result(ChangeNickSendServerData::Request(make<ChangeNickPost>(ChangeNickPost{.nick = "Wren"})));
  };
  server.script(path, {.cut = true}, 2);
  server.script(path, ScriptedAnswer::error("session_expired"));

  // Counts how often the screen is unlocked.
  int locks = 0;
  int unlocked = 0;
  NetworkController::RequestAction.set([&](bool isRunning) {
    locks += isRunning ? 1 : -1;
    if (locks == 0) ++unlocked;
  });
  ASSERT_TRUE(rename());
  EXPECT_EQ(unlocked, 1) << "between two tries the player can't tap again";
  NetworkController::RequestAction.clear();
  auto tries = server.received(path);
  ASSERT_EQ(tries.size(), 4u);
  for (const auto& request : tries) EXPECT_EQ(request.key + request.body, tries[0].key + "nick=Wren");
  EXPECT_EQ(server.player.main.profile->ruby, 400u);

  ASSERT_TRUE(rename());
  EXPECT_EQ(server.player.main.profile->ruby, 300u) << "another tap is another purchase";
}

TEST_F(Protocol, ASecondTapAfterALostAnswerPaysOnce) {
  const Text path = "/main/change_nick";
  server.order("set main.profile.nick_chg_cnt 1");  // only the first change of the name is free
  server.order("set main.profile.ruby 500");
  logIn();
  auto rename = [&] {
    return frames.result(ChangeNickSendServerData::Request(make<ChangeNickPost>(ChangeNickPost{.nick = "Wren"})));
  };

  // The server has changed the name for 100 rubies, but the answers to two taps are lost.
  server.script(path, {.cut = true}, 2 * triesOfRequest);
  EXPECT_FALSE(rename());
  EXPECT_FALSE(rename());
  EXPECT_EQ(server.player.main.profile->ruby, 400u);

  auto answer = rename();
  ASSERT_TRUE(answer);
  EXPECT_EQ(answer->ruby, 400u);
  EXPECT_EQ(server.player.main.profile->ruby, 400u);

  ASSERT_TRUE(rename());
  EXPECT_EQ(server.player.main.profile->ruby, 300u) << "this tap follows an answer, so it is another purchase";
}

// The client sends the same form twice, because the first answer is lost. Each case tells what happens in
// between, and whether the server must treat both as one request. If the client has learned in between what the
// server has done, or has begun a new session, the second request is a new one.
TEST_F(Protocol, ALostRequestIsRepeatedUntilAnAnswerShowsWhatTheServerHasDone) {
  const Text path = "/test/kite";
  auto fly = [&](const char* name) {
    return frames.result(KiteSendServerData::Request(make<KitePost>(KitePost{.name = name})));
  };
  struct Case {
    const char* name;
    std::function<void()> between;
    bool isRepeat;
  };
  const Case cases[]{
      {"nothing", [] {}, true},
      {"a look", [&] { frames.result(KiteServerData::Request()); }, true},
      {"a refusal of something else",
       [&] {
         server.script(path, ScriptedAnswer::error("unknown"));
         fly("wren");
       },
       true},
      {"another deed, as in a battle",
       [&] {
         server.script(path, {.body = R"({"height":1})"});
         fly("wren");
       },
       false},
      {"a state", [&] { frames.result(MainServerData::Request()); }, false},
      {"another session",
       [&] {
         ServerRequest::EndSession();
         logIn();
       },
       false},
  };
  logIn();
  for (const auto& test : cases) {
    SCOPED_TRACE(test.name);
    server.clearScripts();
    server.script("/test/kite_state", {.body = R"({"height":1})"}, forever);

    server.script(path, {.body = R"({"height":1})", .cut = true}, triesOfRequest);
    EXPECT_FALSE(fly("gull"));
    Text keyBefore = server.received(path).back().key;

    test.between();

    server.script(path, {.body = R"({"height":1})"}, forever);
    EXPECT_TRUE(fly("gull"));
    bool hasSameKey = server.received(path).back().key == keyBefore;
    EXPECT_EQ(hasSameKey, test.isRepeat);
  }
}

// The client repeats a purchase while it loads the player's state. It can't know whether this state already
// contains the purchase, and might add it a second time. So it must load the state once more.
TEST_F(Protocol, AStateThatARepeatOvertakesIsAskedForAgain) {
  const Text path = "/test/kite";
  logIn();
  server.script(path, {.body = R"({"height":1})", .cut = true}, triesOfRequest);
  server.script(path, {.body = R"({"height":1})"}, forever);
  server.script("/main", {.body = R"({"my_top_place":3})", .delay = 2});
  server.script("/main", {.body = R"({"my_top_place":4})"});
  EXPECT_FALSE(frames.result(KiteSendServerData::Request()));
  auto state = MainServerData::Request(nullptr, true);
  frames.pass(1);
  EXPECT_TRUE(frames.result(KiteSendServerData::Request(), 0.5)) << "the request needn't wait for the state";
  EXPECT_EQ(frames.result(std::move(state))->my_top_place, 4);
}

// Two requests are repeated over a bad connection. Each must keep its key, so that the server carries it out only
// once.
TEST_F(Protocol, ARepeatIsTheRequestThatItRepeats) {
  logIn();
  server.script("/test/kite", {.cut = true}, 3);
  server.script("/test/kite", {.body = R"({"height":1})"}, forever);
  auto ask = [](const char* name) { return KiteSendServerData::Request(make<KitePost>(KitePost{.name = name})); };
  run(ask("hammer"));
  run(ask("clock"));
  frames.pass(5);
  std::map<Text, std::set<Text>> forms;
  for (const auto& sent : server.received("/test/kite")) forms[sent.key].insert(sent.field("name"));
  ASSERT_EQ(forms.size(), 2u);
  for (const auto& [key, names] : forms) EXPECT_EQ(names.size(), 1u);
}

// The client sends several requests at once after their session has expired. They must share one login, because
// each further login would end the session of the one before.
TEST_F(Protocol, OneLoginServesAll) {
  logIn();
  server.session = "another";
  server.forgetReceived();
  server.script("/quests", {.delay = 1});  // this answer is the last to say that the session has expired
  int answers = 0;
  auto count = [&](auto request) {
    run([](this auto, decltype(request) request, int* answers) -> Task<> { *answers += co_await request != nullptr; }(
                                                                   std::move(request), &answers));
  };
  count(ResetOffersServerData::Request());
  count(QuestServerData::Request());
  count(ChangeNickSendServerData::Request(make<ChangeNickPost>(ChangeNickPost{.nick = "Wren"})));
  frames.pass(10);
  EXPECT_EQ(answers, 3);
  EXPECT_EQ(server.received("/auth/android").size(), 1u);
}

TEST_F(Protocol, RequestsEndWithTheirSession) {
  logIn();
  bool isLocked = false;
  int reloads = 0;
  List<Text> exceptions;
  auto listener = listenToLog([&](LogLevel level, const Text& line) {
    if (level == LogLevel::exception) exceptions.push_back(line);
  });
  NetworkController::RequestAction.set([&](bool state) { isLocked = state; });
  ServerHooks::StateIsOld.set([&] { ++reloads; });

  // A task waits for an answer when the session ends. The task must be destroyed without continuing.
  server.script("/test/kite", {.body = R"({"height":21})", .delay = 3});
  bool exists = true;
  bool hasContinued = false;
  run([](this auto, bool* exists, bool* hasContinued) -> Task<> {
    AtScopeExit destroyed([exists] { *exists = false; });
    co_await KiteSendServerData::Request();
    *hasContinued = true;
  }(&exists, &hasContinued));
  frames.pass(1);
  EXPECT_TRUE(isLocked && exists);
  ServerRequest::EndSession();
  EXPECT_FALSE(isLocked || exists || hasContinued);

  EXPECT_EQ(reloads, 0);
  frames.pass(3);
  EXPECT_EQ(reloads, 1) << "the client must load the state, because the server has carried out the request";
  EXPECT_NE(KiteSendServerData::GetReceive()->height, 42);

  // A request that couldn't be sent is never sent later.
  http::decideOnline(false);
  run(KiteSendServerData::Request());
  ServerRequest::EndSession();
  http::decideOnline(true);
  frames.pass(3);
  EXPECT_EQ(server.received("/test/kite").size(), 1u);
  EXPECT_EQ(exceptions, List<Text>());
  NetworkController::RequestAction.clear();
  ServerHooks::StateIsOld.clear();
}

// A purchase and a load of the player's state never run at the same time, unless the purchase repeats an unanswered
// one. So the state always contains the purchases before it, and none of those after it.
TEST_F(Protocol, TheStateHoldsAllThatThePlayerHasDone) {
  logIn();
  auto sent = [&](const Text& path) { return server.received(path).size(); };
  server.script("/test/kite", {.body = R"({"height":1})", .delay = 2}, forever);
  server.script("/main", {.body = R"({"my_top_place":3})", .delay = 2}, forever);

  run(KiteSendServerData::Request());
  run(MainServerData::Request(nullptr, true));
  frames.pass(1);
  EXPECT_EQ(sent("/main"), 0u) << "the purchase must be sent before the state is loaded";
  frames.pass(1.5);
  EXPECT_EQ(sent("/main"), 1u);

  auto tap = KiteSendServerData::Request();
  frames.pass(1);
  EXPECT_EQ(sent("/test/kite"), 1u) << "the state first";
  EXPECT_TRUE(frames.result(std::move(tap)));
}

// The player claims a prize on a page that is just loading its data again. The data that arrive must already show
// that the prize was claimed.
TEST_F(Protocol, WhatIsAskedTellsOfHisDeeds) {
  logIn();
  server.script("/test/kite_state", {.body = R"({"height":1})", .delay = 2});
  server.script("/test/kite_state", {.body = R"({"height":2})"}, forever);
  server.script("/test/kite", {.body = R"({"height":1})", .delay = 3}, forever);

  // The first answer to the query has height 1. The server gave it before the change, so the client must ask
  // again.
  auto query = KiteServerData::Request(true);
  frames.pass(1);
  auto change = KiteSendServerData::Request();
  frames.pass(1.5);
  EXPECT_EQ(server.received("/test/kite_state").size(), 1u) << "the change must be sent before the query is repeated";
  EXPECT_EQ(frames.result(std::move(query))->height, 2);
  EXPECT_TRUE(frames.result(std::move(change)));
  auto queries = server.received("/test/kite_state");
  ASSERT_EQ(queries.size(), 2u);
  EXPECT_NE(queries[0].key, queries[1].key) << "the server would answer as before";

  // If the player's whole state is loaded while the query runs, the query's answer may be older than this state.
  // So the client must send the query again.
  server.clearScripts();
  server.script("/test/kite_state", {.body = R"({"height":3})", .delay = 2});
  server.script("/test/kite_state", {.body = R"({"height":4})"});
  query = KiteServerData::Request(true);
  frames.pass(1);
  EXPECT_TRUE(frames.result(MainServerData::Request(nullptr, true)));
  EXPECT_EQ(frames.result(std::move(query))->height, 4)
      << "an answer that is older than the state would undo the change";
}

// After a bad answer, the client must load the player's state if the request may have changed something. The same
// holds if the server refuses a purchase, because the state has offered it. But whether a clan is full isn't in the
// state.
TEST_F(Protocol, TheStateIsOldWhereAnAnswerIsLostOrAnOfferGone) {
  logIn();
  int reloads = 0;
  ServerHooks::StateIsOld.set([&] { ++reloads; });
  const ScriptedAnswer refused = ScriptedAnswer::error("unknown");
  const ScriptedAnswer lost{.status = 500};
  const ScriptedAnswer garbled{.body = "<html>"};

  // Returns how often the client wants to load the state after this answer.
  auto reloadsAfter = [&](const ScriptedAnswer& answer, const Text& path, auto request) {
    server.clearScripts();
    server.script(path, answer, triesOfRequest);
    reloads = 0;
    EXPECT_FALSE(frames.result(request()));
    return reloads;
  };
  for (const auto& answer : {refused, lost, garbled}) {
    bool isLost = answer.body != refused.body;
    EXPECT_EQ(reloadsAfter(answer, "/test/kite", [] { return KiteSendServerData::Request(); }), 1);
    EXPECT_EQ(reloadsAfter(answer, "/clans/join", [] { return ClansJoinServerData::Request(); }), isLost)
        << "the server refuses because the clan is full";
    EXPECT_EQ(reloadsAfter(answer, "/test/kite_state", [] { return KiteServerData::Request(); }), 0);
  }
  ServerHooks::StateIsOld.clear();
}

TEST_F(Protocol, WaitsForTheConnectionAndTellsTheScreen) {
  logIn();
  List<bool> lockChanges;
  int offline = 0;
  NetworkController::RequestAction.set([&](bool started) { lockChanges.push_back(started); });
  NetworkController::OfflineAction.set([&] { ++offline; });
  server.script("/test/kite", {.body = R"({"height":1})"}, forever);

  // Without a network, two requests wait. Only `loud` locks the screen, because `silent` runs in the background.
  http::decideOnline(false);
  auto loud = KiteSendServerData::Request();
  auto silent = KiteSendServerData::Request(make<KitePost>(), true);
  frames.pass(3.5);
  EXPECT_TRUE(server.received("/test/kite").empty());
  EXPECT_EQ(lockChanges, (List<bool>{true}));
  EXPECT_EQ(offline, 2 * 4) << "each request looks for a network after 0, 1, 2 and 3 seconds";

  http::decideOnline(true);
  EXPECT_TRUE(frames.result(std::move(loud)));
  EXPECT_TRUE(frames.result(std::move(silent)));
  EXPECT_EQ(lockChanges, (List<bool>{true, false}));
  NetworkController::RequestAction.clear();
  NetworkController::OfflineAction.clear();
}

// The screen that has sent a request closes before the answer arrives. The client must still read the answer.
TEST_F(Protocol, AnAnswerCountsEvenWhenTheScreenThatAskedIsGone) {
  logIn();
  List<bool> lockChanges;
  NetworkController::RequestAction.set([&](bool started) { lockChanges.push_back(started); });
  server.script("/test/kite", {.body = R"({"height":21})"});
  Routine screen([](this auto) -> Task<> { co_await KiteSendServerData::Request(); }());
  screen.stop();
  frames.pass(0.1);
  EXPECT_EQ(KiteSendServerData::GetReceive()->height, 42);
  EXPECT_EQ(lockChanges, (List<bool>{true, false}));
  NetworkController::RequestAction.clear();
}

TEST_F(Protocol, MaintenanceAndExpiredBattlesReachTheLayersAbove) {
  logIn();
  Text heard;
  ServerHooks::ShowMaintenance.set([&] { heard += "maintenance "; });
  ServerHooks::PartyExpired.set([&] { heard += "party "; });
  server.script("/test/kite", ScriptedAnswer::error("maintenance"));
  server.script("/test/kite", ScriptedAnswer::error("party_expired"));
  EXPECT_FALSE(frames.result(KiteSendServerData::Request()));
  EXPECT_FALSE(frames.result(KiteSendServerData::Request()));
  EXPECT_EQ(heard, "maintenance party ");
  ServerHooks::ShowMaintenance.clear();
  ServerHooks::PartyExpired.clear();
}

TEST_F(Protocol, TheMainStateIsAskedForUntilItComes) {
  logIn();
  MainServerData::IsFirstLogin = true;
  const ScriptedAnswer down{.status = 503};
  const ScriptedAnswer useless{.body = "[]"};
  const ScriptedAnswer good{.body = R"({"profile":{"nick":"Pip"},"my_top_place":3})"};
  for (const auto& answer : {down, down, useless, good, good}) server.script("/main", answer);

  // The pauses between the tries are 0, 2 and 4 seconds.
  double start = gameClock.real;
  auto first = frames.result(MainServerData::Request());
  ASSERT_TRUE(first);
  EXPECT_NEAR(gameClock.real - start, 0 + 2 + 4, 0.2);
  EXPECT_TRUE(first->IsMy);

  auto second = frames.result(MainServerData::Request());
  EXPECT_EQ(first, second);  // all callers get the same object

  // The server is told which request is the first one after the start of the game.
  auto sent = server.received("/main");
  EXPECT_EQ(sent[3].body, "login=1");
  EXPECT_EQ(sent[4].body, "login=0");

  // A refusal ends the tries, and the old state stays.
  server.script("/main", ScriptedAnswer::error("maintenance"));
  EXPECT_FALSE(frames.result(MainServerData::Request()));
  EXPECT_EQ(MainServerData::Own()->my_top_place, 3);
}

// The client loads the player's state twice, and the second answer arrives first. The late one must be dropped.
TEST_F(Protocol, AnAbandonedLoadLeavesTheStateAlone) {
  logIn();
  server.script("/main", {.body = R"({"profile":{"coins":555}})", .delay = 3});
  server.script("/main", {.body = R"({"profile":{"coins":111}})"});
  run(MainServerData::Request());
  frames.run(1);  // one frame between the two requests
  frames.result(MainServerData::Request());
  frames.pass(4);
  EXPECT_EQ(MainServerData::Own()->profile->coins, 111u);
}

TEST_F(Protocol, AStoppedRequestUnlocksTheScreen) {
  bool isLocked = false;
  NetworkController::RequestAction.set([&](bool state) { isLocked = state; });
  server.script("/slow", {.body = "{}", .delay = 3});
  Routine asking([](this auto, Text url) -> Task<> {
    co_await NetworkController::Request(url, {}, false);
  }(server.url() + "slow"));
  EXPECT_TRUE(isLocked);
  asking.stop();
  EXPECT_FALSE(isLocked);
  NetworkController::RequestAction.clear();
}

// Anyone who knows a session's id can play as its player. So the log must not show this id, whether the server
// writes it as a number, as a text, or with an escaped letter.
TEST_F(Protocol, ASessionIsMaskedHoweverItIsSpelled) {
  for (auto [spelled, trace] :
       {std::pair{R"("sid":90817263)", "90817263"}, {R"("sid":"zq")", "zq"}, {R"("SID":"wxyz\u0077xyz")", "wxyz"}}) {
    Text lines;
    auto listener = listenToLog([&](LogLevel, const Text& line) { lines += line + "\n"; });
    server.script("/auth/android", {.body = Text("{") + spelled + "}"});
    logIn();
    server.session = SessionSendServerData::Sid();
    server.script("/test/kite", {.body = "{}"});
    frames.result(KiteSendServerData::Request());
    EXPECT_FALSE(lines.contains(trace)) << lines;
  }
}

TEST_F(Protocol, AnUnreadableLoginLeavesNoSessionInTheLog) {
  Text lines;
  auto listener = listenToLog([&](LogLevel, const Text& line) { lines += line + "\n"; });
  server.script("/auth/android", {.body = R"({"sid":"90817263","prf_id")"});
  EXPECT_FALSE(frames.result(SessionSendServerData::Request(make<SessionPost>())));
  EXPECT_FALSE(lines.contains("90817263")) << lines;
  EXPECT_TRUE(lines.contains("www.result:unreadable")) << lines;
}

TEST_F(Protocol, SecretsDontReachTheLog) {
  Text lines;
  auto listener = listenToLog([&](LogLevel, const Text& line) { lines += line + "\n"; });
  logIn();
  auto account = make<SessionPost>();
  account->auth_id = "phone-1234";
  account->google_token = "4/a+b=";
  frames.result(SessionSendServerData::Request(account));
  server.script("/test/kite", {.body = "{}"});
  frames.result(KiteSendServerData::Request());
  EXPECT_EQ(lines.find("phone-1234"), Text::npos);
  EXPECT_EQ(lines.find("4%2Fa"), Text::npos);
  EXPECT_EQ(lines.find(SessionSendServerData::Sid()), Text::npos);
  EXPECT_NE(lines.find("/***/test/kite"), Text::npos);
}
}  // namespace
