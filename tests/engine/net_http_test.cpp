/*
 * Sends real requests over local sockets and checks what goes out, how failures are reported and
 * when answers arrive. Most tests script the answers of `server`, let `frames` run until a result
 * is there, and then look at the requests that the server has recorded. `Stranger` takes its place
 * where an answer has to be malformed, endless or a redirect. Delays are counted on the tests'
 * clock, except for the pauses of `Stranger`, which take real time.
 */
#include "engine/net/http.h"

#include <gtest/gtest.h>
#include <netinet/in.h>
#include <unistd.h>

#include <thread>

#include "engine/core/text.h"
#include "server/game_server.h"
#include "tests/frames.h"
#include "tests/fresh_data.h"

namespace {
// Members are built in this order and destroyed in reverse, so the data folder is there for as
// long as the server.
struct HttpTest : testing::Test {
  HttpTest() { server.start(); }
  FreshData data;
  GameServer server;
  Frames frames;
};

// A server that ignores the requests. It sends the first text to the first client, the second text to the second
// client, and so on. At a "~" in a text, it pauses.
struct Stranger {
  explicit Stranger(List<Text> answers) {
    // The port stays 0, so the system picks a free one. getsockname() then tells which.
    sockaddr_in place{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
    socklen_t size = sizeof(place);
    EXPECT_EQ(bind(listener, reinterpret_cast<sockaddr*>(&place), size), 0);
    listen(listener, 1);
    getsockname(listener, reinterpret_cast<sockaddr*>(&place), &size);
    url = fmt::format("http://127.0.0.1:{}/", ntohs(place.sin_port));
    // The thread gets its own copy of the answers, because it outlives the constructor. Clients
    // can connect before it runs: they wait in the queue of listen().
    talk = std::thread([this, answers] {
      for (const auto& answer : answers) say(answer);
    });
  }
  ~Stranger() {
    // Wakes the thread if it still waits in accept(), or join() would hang when fewer clients came
    // than there are answers. The socket is closed last, so that its number can't be given to
    // something else while the thread uses it.
    shutdown(listener, SHUT_RDWR);
    talk.join();
    close(listener);
  }
  void say(std::string_view answer) const {
    int client = accept(listener, nullptr, nullptr);
    // The request has to be read, though it is ignored. Closing a socket with unread data resets
    // the connection, and the client could lose the answer.
    char request[1000];
    (void)!read(client, request, sizeof(request));
    while (!answer.empty()) {
      auto part = takePart(answer, '~');
      // Without MSG_NOSIGNAL, a client that has already hung up would end the whole test program
      // with SIGPIPE.
      send(client, part.data(), part.size(), MSG_NOSIGNAL);
      if (!answer.empty()) usleep(100'000);
    }
    close(client);
  }

  int listener = socket(AF_INET, SOCK_STREAM, 0);
  Text url;
  std::thread talk;
};

// Takes its parameters by value, because it goes on after the caller's temporaries are gone. A
// good answer has no error, so it leaves just the name.
Task<> collect(Task<HttpAnswer> answer, Text name, Ptr<List<Text>> ended) {
  auto result = co_await answer;
  ended->push_back(name + result.error);
}
}  // namespace

TEST_F(HttpTest, SendsTheFormInItsOrder) {
  server.script("/any", {.body = "{\"done\":true}"});
  auto answer = frames.result(
      http::post(server.url() + "any", {{"nick", "Пип & co=1"}, {"count", "0"}, {"empty", ""}, {"a", "x+y/\n"}}));
  EXPECT_TRUE(answer.isGood());
  EXPECT_EQ(answer.status, 200);
  EXPECT_EQ(answer.body, "{\"done\":true}");
  auto request = server.received().at(0);
  EXPECT_EQ(request.method, "POST");
  // A space becomes "+", so a real plus must become "%2B". Letters outside of ASCII are written
  // byte by byte in UTF-8.
  EXPECT_EQ(request.body, "nick=%D0%9F%D0%B8%D0%BF+%26+co%3D1&count=0&empty=&a=x%2By%2F%0A");
  EXPECT_EQ(request.fields, (Form{{"nick", "Пип & co=1"}, {"count", "0"}, {"empty", ""}, {"a", "x+y/\n"}}));
}

TEST_F(HttpTest, AnEmptyFormIsStillPosted) {
  constexpr int always = 0;
  server.script("/any", {.body = ""}, /*times=*/always);
  auto posted = frames.result(http::post(server.url() + "any", {}));
  auto got = frames.result(http::get(server.url() + "any"));
  EXPECT_TRUE(posted.isGood() && got.isGood());
  EXPECT_EQ(posted.body, "");
  EXPECT_EQ(server.received().at(0).method, "POST");
  EXPECT_EQ(server.received().at(0).body, "");
  EXPECT_EQ(server.received().at(1).method, "GET");
}

TEST_F(HttpTest, FailuresHaveAKindAndAreNeverRepeated) {
  struct {
    ScriptedAnswer answer;
    const char* error;
    int status;
  } cases[] = {{{.body = "{}", .status = 500}, "ProtocolError", 500},
               {{.body = "{}", .status = 404}, "ProtocolError", 404},
               {{.body = "{\"long\": 1}", .cut = true}, "ConnectionError", 200}};
  size_t sent = 0;
  for (const auto& [answer, error, status] : cases) {
    server.script("/any", answer);
    auto result = frames.result(http::post(server.url() + "any", {{"buy", "1"}}));
    EXPECT_EQ(result.error, error);
    EXPECT_EQ(result.status, status);
    // A request that was repeated would raise the count by more than one.
    EXPECT_EQ(server.received().size(), ++sent);
  }
  for (const char* address : {"http://127.0.0.1:1/", "http://no such host/", "file:///etc/passwd", ""})
    EXPECT_EQ(frames.result(http::get(address)).error, "ConnectionError") << address;
}

TEST_F(HttpTest, OnlyThisMachineNeedsNoProxy) {
  setenv("http_proxy", server.url().c_str(), true);
  // The environment belongs to the whole process, so the variable must not stay for other tests.
  AtScopeExit reset([] { unsetenv("http_proxy"); });
  const Text address = "127.0.0.1";
  Text localhost = server.url();
  localhost.replace(localhost.find(address), address.size(), "localhost");
  for (const auto& url : {server.url(), localhost}) EXPECT_TRUE(frames.result(http::get(url + "any")).isGood()) << url;
  EXPECT_EQ(frames.result(http::get("http://harbour.test/any")).status, 403)
      << "the request must go to the proxy. Here the local server stands in for it, and refuses the foreign name";
}

TEST_F(HttpTest, GarbageEndsOneRequest) {
  const Text answers[] = {"",
                          "\n",
                          Text(3000, '\0'),
                          "SSH-2.0-harbour\r\n",
                          "HTTP/1.1 fine\r\n\r\n{}",
                          "HTTP/1.1 200 OK\r\nContent-Length: 900\r\n\r\n{}",
                          "HTTP/1.1 200 OK\r\nContent-Length: -5\r\n\r\n{}",
                          "HTTP/1.1 200 OK\r\nTransfer-Encoding: chunked\r\n\r\nmany\r\n{}"};
  Stranger stranger({std::begin(answers), std::end(answers)});
  // Each request takes the next answer in the list. If one were repeated, it would use up the
  // answer meant for the request after it.
  for (const auto& answer : answers)
    EXPECT_EQ(frames.result(http::get(stranger.url)).error, "ConnectionError") << answer;
  EXPECT_TRUE(frames.result(http::get(server.url() + "any")).isGood());
}

TEST_F(HttpTest, AnAnswerHasLimitsOfSizeAndTime) {
  Scoped limits(http::answerLimits, {.bytes = 1000, .seconds = 0.25});
  // The first body is one byte over the limit. The second takes five pauses of 0.1 s, so it
  // exceeds 0.25 s although no single pause does: the limit is for the whole answer.
  Stranger stranger({"HTTP/1.1 200 OK\r\n\r\n" + Text(1001, 'x'), "HTTP/1.1 200 OK\r\n\r\nx~x~x~x~x~x"});
  EXPECT_EQ(frames.result(http::get(stranger.url)).error, "DataProcessingError");
  EXPECT_EQ(frames.result(http::get(stranger.url)).error, "ConnectionError");
}

// A server may redirect the client to another host, but only for plain files. A request with a key or a form must not
// be sent there, because they are secret.
TEST_F(HttpTest, OnlyFilesMayLieOnAnotherHost) {
  auto redirect = [](const Text& to) {
    return "HTTP/1.1 307 Elsewhere\r\nConnection: close\r\nLocation: " + to + "\r\n\r\n";
  };
  auto elsewhere = redirect(server.url() + "any");
  // The first request uses two answers, as its redirect stays on the same host. Each of the other
  // four uses one. They lead to the same address with another port, which already counts as
  // another host.
  Stranger stranger({redirect("/next"), "HTTP/1.1 200 OK\r\n\r\n{}", elsewhere, elsewhere, elsewhere, elsewhere});
  EXPECT_EQ(frames.result(http::get(stranger.url, "key")).body, "{}");
  EXPECT_FALSE(frames.result(http::get(stranger.url, "key")).isGood());
  EXPECT_FALSE(frames.result(http::post(stranger.url, {{"token", "secret"}})).isGood());
  // It isn't enough that the two requests fail. Nothing of them may have reached the other server.
  EXPECT_TRUE(server.received().empty());
  EXPECT_TRUE(frames.result(http::get(stranger.url)).isGood());
  EXPECT_TRUE(frames.result(http::download(stranger.url, dataFile("file"))).isGood());
}

TEST_F(HttpTest, AFileThatIsKeptIsSentAgainOnlyWhenItHasChanged) {
  auto path = dataFile("any.json"), url = server.url() + "static/any.json";
  auto ask = [&] {
    auto answer = frames.result(http::getNewest(url, path));
    http::keep(answer, path);
    // An answer with 304 has no content of its own, so "one" comes from the kept file.
    return fmt::format("{} {}", answer.status, answer.body);
  };
  server.script("/static/any.json", {.body = "one"}, 4);
  EXPECT_EQ(ask(), "200 one");
  EXPECT_EQ(ask(), "304 one");
  // The server's file is unchanged, so the client has to notice the damage itself and ask for the
  // whole content again.
  writeFile(path, "on");  // the file is damaged
  EXPECT_EQ(ask(), "200 one");
  EXPECT_EQ(ask(), "304 one");
  server.script("/static/any.json", {.body = "two"});
  EXPECT_EQ(ask(), "200 two");
  EXPECT_EQ(readFile(path), "two");
}

TEST_F(HttpTest, ManyExchangesRunAtOnceAndEndInTheirOrder) {
  auto ended = make<List<Text>>();
  for (int i = 0; i < 60; ++i) run(collect(http::get(server.url() + std::to_string(i)), std::to_string(i), ended));
  // All are under way at once, before a single frame has run.
  EXPECT_EQ(http::pending(), 60);
  frames.run(1);  // waits for all answers first
  ASSERT_EQ(ended->size(), 60u);
  for (size_t i = 0; i < 60; ++i) EXPECT_EQ(ended->at(i), std::to_string(i));
}

TEST_F(HttpTest, ARequestNeverWaitsForFiles) {
  constexpr int files = 60;
  auto ended = make<List<Text>>();
  for (int i = 0; i < files; ++i) {
    // The files are still waiting when the test ends. They must not take up all the connections
    // that "tap" could use.
    server.script("/file" + std::to_string(i), {.body = "{}", .delay = 2});
    run(collect(http::download(fmt::format("{}file{}", server.url(), i), dataFile(std::to_string(i))), "file", ended));
  }
  run(collect(http::get(server.url() + "tap"), "tap", ended));
  frames.run(2);
  EXPECT_EQ(*ended, List<Text>{"tap"});
}

TEST_F(HttpTest, ScriptedDelaysRunOnTheTestsClock) {
  server.script("/slow", {.body = "{}", .delay = 2});
  auto ended = make<List<Text>>();
  run(collect(http::get(server.url() + "slow"), "slow", ended));
  run(collect(http::get(server.url() + "quick"), "quick", ended));
  frames.run(1);
  EXPECT_EQ(*ended, List<Text>{"quick"});
  // Stays just short of the 2 s. The next step goes past them.
  frames.pass(1.9);
  EXPECT_EQ(ended->size(), 1u);
  frames.pass(0.15);
  EXPECT_EQ(*ended, (List<Text>{"quick", "slow"}));
}

TEST_F(HttpTest, ADownloadReplacesItsFileOnlyWhenItSucceeds) {
  auto path = dataFile("bots.json");
  Text content(300000, 'x');
  // The second failure breaks off in the middle of the content, so the old file would be lost if
  // the download wrote straight into it.
  for (const auto& failure :
       {ScriptedAnswer{.body = "no", .status = 404}, ScriptedAnswer{.body = content, .cut = true}}) {
    ASSERT_TRUE(writeFile(path, "old"));
    server.script("/bots", failure);
    EXPECT_FALSE(frames.result(http::download(server.url() + "bots", path)).isGood());
    EXPECT_EQ(readFile(path), "old");
  }

  // The download succeeds, and leaves no temporary file.
  server.script("/bots", {.body = content});
  auto transfer = make<Transfer>();
  EXPECT_TRUE(frames.result(http::download(server.url() + "bots", path, transfer)).isGood());
  EXPECT_EQ(readFile(path), content);
  EXPECT_EQ(transfer->received, 300000);
  EXPECT_EQ(filesIn(data.folder), List<Text>{"bots.json"});

  // A file can't be stored outside of the data folder.
  server.script("/bots", {.body = content});
  EXPECT_EQ(frames.result(http::download(server.url() + "bots", dataFile("../bots"))).error, "DataProcessingError");
}
