#include "server/game_server.h"

#include <gtest/gtest.h>
#include <netinet/in.h>
#include <unistd.h>

#include "game/net/session_send_server_data.h"
#include "game/player/clan.h"
#include "server/file_service.h"
#include "tests/frames.h"
#include "tests/fresh_data.h"
#include "tests/phone_line.h"

namespace {
struct LanguagePost {
  RECORD(LanguagePost);
  FIELD(lang, Text);
  FIELD(count, int) = -1;
  FIELD(sure, bool) = false;
};
DESCRIBE(LanguagePost);

struct LanguagePack {
  RECORD(LanguagePack);
  FIELD(lang, Text);
  FIELD(count, int) = -1;
  FIELD(left, Ptr<LanguagePost>);
};
DESCRIBE(LanguagePack);

struct ServerTest : testing::Test {
  ServerTest() { start(); }
  // Starts the server, or restarts it with the saved player. If `seasoned` is true, a new player begins, who has played
  // for a long time already.
  void start(bool seasoned = false) {
    server = nullptr;
    server = std::make_unique<GameServer>(GameServer::Settings{
        .save = dataFile("player.json"), .newPlayer = seasoned, .seasoned = seasoned, .remembersRequests = true});
    server->start();
  }
  Text post(const Text& path, Form form = {}) {
    return frames.result(http::post(server->url() + path, std::move(form))).body;
  }
  Text get(const Text& path) {
    auto answer = frames.result(http::get(server->url() + path));
    return answer.status == 200 ? answer.body : std::to_string(answer.status);
  }
  void logIn() {
    auto answer =
        readAnswer<SessionData>(post("/auth/android", {{"auth_id", "phone"}, {"lang", "EN"}, {"version", "1.0.0"}}));
    session = answer->sid;
  }

  static int connectTo(const GameServer& server) {
    sockaddr_in place{.sin_family = AF_INET,
                      .sin_port = htons(static_cast<uint16_t>(server.port())),
                      .sin_addr = {htonl(INADDR_LOOPBACK)}};
    int caller = socket(AF_INET, SOCK_STREAM, 0);
    EXPECT_EQ(connect(caller, reinterpret_cast<sockaddr*>(&place), sizeof(place)), 0);
    return caller;
  }

  FreshData data;
  Frames frames;
  std::unique_ptr<GameServer> server;
  Text session;
};
}  // namespace

// A request for these tests. Depending on its form, the server carries it out, refuses it, or throws an exception.
ENDPOINT("/test/set_language", GameServer& server, const LanguagePost& post, LanguagePack& answer) {
  server.player.main.profile->lang = post.lang;
  if (!post.sure) throw Refusal("not_sure");
  if (post.count == 0) throw std::runtime_error("broken");
  answer.lang = server.player.main.profile->lang;
  answer.count = post.count;
}

TEST_F(ServerTest, AnswersWithinASession) {
  EXPECT_TRUE(post("/test/set_language").starts_with(R"({"error":1,"type":"session_expired")"));
  logIn();
  EXPECT_EQ(server->received().back().address, "//auth/android");  // url() ends with a slash, too
  EXPECT_EQ(post(session + "/test/set_language", {{"lang", "Ж"}, {"count", "-5"}, {"sure", "True"}}),
            R"({"lang":"Ж","count":-5,"left":null})");
  EXPECT_EQ(server->received("/test/set_language").back().session, session);
  EXPECT_EQ(server->player.main.profile->lang, "Ж");

  auto old = session;
  logIn();
  EXPECT_TRUE(
      post(old + "/test/set_language", {{"sure", "True"}}).starts_with(R"({"error":1,"type":"session_expired")"));
}

TEST_F(ServerTest, BadRequestsChangeNothingAndStopNothing) {
  logIn();
  struct {
    Text path;
    Form form;
    const char* type;
  } cases[] = {{"/test/set_language", {{"lang", "XX"}}, "not_sure"},
               {"/test/set_language", {{"lang", "XX"}, {"sure", "True"}, {"count", "0"}}, "server_error"},
               {"/test/set_language", {{"count", "many"}}, "bad_request"},
               {"/test/unknown", {}, "unknown_request"},
               {"/%00%ff/..//", {{"", ""}, {"\"", "\\"}}, "unknown_request"}};
  for (const auto& [path, form, type] : cases) {
    auto answer = post(session + path, form);
    EXPECT_TRUE(answer.starts_with(Text(R"({"error":1,"type":")") + type + '"')) << answer;
    EXPECT_TRUE(readTable(answer)) << answer;
    EXPECT_EQ(server->player.main.profile->lang, "EN");
  }
  EXPECT_EQ(frames.result(http::post(server->url() + session + "/main", {{"login", Text(5 << 20, 'x')}})).status, 413);
  EXPECT_FALSE(GameServer().start(server->port()));
}

TEST_F(ServerTest, ANameIsReadable) {
  logIn();
  for (const Text& nick : {Text("a\0b", 3), Text("ab\xff"), Text("a\nb")})
    EXPECT_TRUE(post(session + "/main/change_nick", {{"nick", nick}}).starts_with(R"({"error")"));
  EXPECT_EQ(server->player.main.profile->nick, "Brave Hero");
}

// The client repeats a request whose answer was lost. The repeated request has the same key, so the server must not
// carry it out again, not even after a new login or a restart.
TEST_F(ServerTest, ARepeatGetsTheSameAnswerAndPaysOnce) {
  start(true);
  logIn();
  auto rename = [&](const Text& key) {
    return frames.result(http::post(server->url() + session + "/main/change_nick", {{"nick", "Wren"}}, key)).body;
  };
  server->script("/main/change_nick", {.cut = true});
  rename("first");
  server->order("forget");  // ends the session, but the server keeps its answers
  EXPECT_TRUE(rename("first").contains("session_expired"));
  logIn();
  EXPECT_TRUE(rename("first").contains(R"("ruby":540)"));
  EXPECT_EQ(server->player.main.profile->ruby, 540u);
  EXPECT_TRUE(rename("second").contains(R"("ruby":440)"));

  start();  // the restarted server must still have its answers
  logIn();
  EXPECT_TRUE(rename("second").contains(R"("ruby":440)"));
  EXPECT_EQ(server->player.main.profile->ruby, 440u);
}

TEST_F(ServerTest, AKeptConnectionThatHasDiedPaysOnce) {
  start(true);
  logIn();
  PhoneLine line(*server, 0);
  auto pay = [&](const Text& key) {
    return frames.result(http::post(line.url() + session + "/main/change_nick", {{"nick", "Wren"}}, key)).body;
  };
  EXPECT_TRUE(pay("first").contains(R"("ruby":540)"));

  // The connection breaks before the answer arrives. The client repeats the request.
  line.setMishap(PhoneLine::Mishap::breaks);
  EXPECT_TRUE(pay("second").contains(R"("ruby":440)"));
  EXPECT_EQ(server->received("/main/change_nick").size(), 3u);

  // The restarted server answers one more request. After that, the connection stays open, but no data arrives.
  int port = server->port();
  server->stop();
  server->start(port);
  line.setMishap(PhoneLine::Mishap::goesSilent);
  EXPECT_TRUE(pay("third").contains(R"("ruby":340)"));
  auto start = std::chrono::steady_clock::now();
  EXPECT_TRUE(pay("fourth").contains(R"("ruby":240)"));
  EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(15))
      << "the client must notice this sooner than after a minute";
  EXPECT_EQ(server->player.main.profile->ruby, 240u);
}

TEST_F(ServerTest, AnswersOnlyToItsOwnNames) {
  logIn();
  auto statusFor = [&](const Text& name) {
    const Text url = fmt::format("http://{}:{}/{}/main/reset_profile", name, server->port(), session);
    return frames.result(http::get(url)).status;
  };
  EXPECT_EQ(statusFor("page.localhost"), 403);
  EXPECT_EQ(statusFor("localhost"), 200);
}

TEST_F(ServerTest, EndlessHeadersAreRefused) {
  constexpr size_t patience = 64 << 20;
  const Text header = "X-Header: " + Text(4000, 'x') + "\r\n";
  for (const Text& endless : {header, Text(4000, 'x')}) {
    int stranger = connectTo(*server);
    Text start = "GET / HTTP/1.1\r\n";
    send(stranger, start.data(), start.size(), MSG_NOSIGNAL);
    size_t sent = 0;
    while (sent < patience && send(stranger, endless.data(), endless.size(), MSG_NOSIGNAL) > 0) sent += endless.size();
    EXPECT_LT(sent, patience) << "the server must not store headers without end";
    close(stranger);
  }
  logIn();
}

TEST_F(ServerTest, IdleConnectionsHoldUpNobody) {
  List<int> idle;
  for (int i = 0; i < 40; ++i) idle.push_back(connectTo(*server));
  auto start = std::chrono::steady_clock::now();
  logIn();
  EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(4));
  for (int each : idle) close(each);
}

// The local server has an account for each player that it invents, such as "sailor-42" for the one of level 42. Whoever
// links the phone to this account goes on playing as that player.
TEST_F(ServerTest, AnotherAccountIsASailorsAndMakesThePlayerHim) {
  logIn();
  Form account{{"google_id", "sailor-42"}, {"google_token", "token"}};
  EXPECT_TRUE(post(session + "/main/check_game_center", account).contains(R"("level":42)"));
  EXPECT_EQ(server->player.level(), 1);
  post(session + "/main/set_game_center_id", account);
  EXPECT_EQ(server->player.level(), 42);
  EXPECT_EQ(server->player.main.profile->id, "42");
}

TEST_F(ServerTest, ASaveWithoutAPlayerAndUnfinishedOnesAreClearedAway) {
  server = nullptr;
  writeFile(dataFile("player.json"), "{}");
  writeFile(dataFile("player.json.2000000000-1.tmp"), "{");
  start();
  EXPECT_EQ(server->player.level(), 1);
  EXPECT_FALSE(fileExists(dataFile("player.json.2000000000-1.tmp")));
}

TEST_F(ServerTest, ThePlayerOutlivesTheServer) {
  logIn();
  post(session + "/test/set_language", {{"lang", "DE"}, {"sure", "True"}});
  start();
  EXPECT_EQ(server->player.main.profile->lang, "DE");
  EXPECT_THROW(GameServer({.save = dataFile("player.json")}), std::runtime_error)
      << "two servers would overwrite each other's saved game";

  // A damaged save is kept under another name, and the player begins anew.
  for (const char* damaged : {"{\"lang\": \"F", "{\"lang\": \"FR"}) {
    server = nullptr;
    ASSERT_TRUE(writeFile(dataFile("player.json"), damaged));
    start();
    EXPECT_EQ(server->player.main.profile->lang, "");
  }
  EXPECT_EQ(readFile(dataFile("player.json.broken")), "{\"lang\": \"F");
  EXPECT_EQ(readFile(dataFile("player.json.broken-2")), "{\"lang\": \"FR");
}

// The system's clock may have been wrong at an earlier start. The player must keep the premium time and the season,
// and the server's time must never go back.
TEST_F(ServerTest, AWrongClockCostsThePlayerNothing) {
  start(true);
  constexpr int64_t away = 60 * 60, year = 365 * 24 * away;
  auto wall = gameClock.readWall;
  auto premium = server->player.main.premium->expire;
  // Before each start, the server is stopped for an hour. The system's clock is right, or wrong by whole years. If
  // the clock is ahead, the server can still use its time of day. If the clock is behind, but wasn't at the last
  // start, the server can't know how long it was stopped, and misses this hour. At the next start, it knows the
  // clock's error, so it misses no further hour.
  struct {
    int64_t error;  // how many seconds the system's clock is ahead of the true time
    int64_t late;  // how many seconds the server's time is behind the true time
  } starts[] = {{0, 0}, {4 * year, 0}, {4 * year, 0}, {0, 0}, {-7 * year, away}, {-7 * year, away},
                {0, 0}, {4 * year, 0}, {0, 0}};
  for (auto [error, late] : starts) {
    server = nullptr;
    frames.run(1, away);
    gameClock.readWall = [=] { return wall() + static_cast<double>(error); };
    start();
    server->change([] {});  // lets the time pass until now, as each request does
    premium -= away;
    EXPECT_EQ(server->now(), static_cast<int64_t>(wall()) - late) << error;
    EXPECT_EQ(server->player.main.premium->expire, premium + late) << error;
  }
}

TEST_F(ServerTest, AfterMonthsAwayThePlayerComesBackToToday) {
  server->player.main.energy->count = 7;
  server->change([] {});  // saves the player
  server = nullptr;
  frames.run(1, 40.0 * 7 * 24 * 60 * 60);
  start();
  server->change([] {});  // lets the time pass until now, as each request does
  EXPECT_EQ(server->now(), static_cast<int64_t>(gameClock.wall()));
  EXPECT_EQ(server->player.main.energy->count, 30);
}

// A folder has the name of the saved game, so the first save fails.
TEST_F(ServerTest, ASaveThatFailedIsWrittenWithTheNextRequest) {
  auto save = dataFile("saves/player.json");
  std::filesystem::create_directories(save + "/in the way");
  server = std::make_unique<GameServer>(GameServer::Settings{.save = save});
  server->start();
  removePath(save);
  logIn();
  EXPECT_TRUE(fileExists(save));
}

TEST_F(ServerTest, ANewPlayersStateFollowsTheClockAndHisLevel) {
  logIn();
  auto main = readAnswer<MainPack>(post(session + "/main", {{"login", "1"}}));
  ASSERT_TRUE(main);
  EXPECT_EQ(main->profile->lang, "EN");
  EXPECT_EQ(main->profile->health, 470u);
  EXPECT_EQ(main->profile->damage, 66u);
  EXPECT_EQ(main->campaign_data->location, "harbour");
  EXPECT_EQ(main->campaign_data->StepCount(), 10);
  EXPECT_EQ(main->campaign_data->next_location, "marsh");
  EXPECT_TRUE(main->clan && main->tower_data && main->duel && !main->premium);

  server->player.main.energy->count = 10;
  server->player.main.profile->airstrike_day_cnt = 3;
  server->player.main.profile->level = 1'000'000;  // higher than the last stage
  frames.run(1, 100 * 60);
  main = readAnswer<MainPack>(post(session + "/main", {{"login", "0"}}));
  EXPECT_NEAR(main->energy->count, 22.5, 0.01);
  EXPECT_EQ(main->campaign_data->location, "cape");
  EXPECT_EQ(main->campaign_data->first_camp, 999'991);  // the last chapter repeats
  EXPECT_EQ(main->campaign_data->last_camp, 1'000'000);
  server->player.main.profile->level = 135;  // in the third round of the campaign
  frames.run(1, 24 * 60 * 60);
  main = readAnswer<MainPack>(post(session + "/main", {{"login", "0"}}));
  EXPECT_EQ(main->energy->count, 30);
  EXPECT_EQ(main->profile->airstrike_day_cnt, 0);
  EXPECT_EQ(main->campaign_data->location, "marsh");
}

TEST_F(ServerTest, ASeasonedPlayerHasSomethingEverywhereAndTimeGoesOn) {
  start(true);
  logIn();
  auto ask = [&] { return readAnswer<MainPack>(post(session + "/main", {{"login", "1"}})); };

  // The player wears an item in each slot, and owns items of each rarity.
  auto main = ask();
  ASSERT_TRUE(main);
  for (auto figure : {FigureType::fire, FigureType::ice, FigureType::poison, FigureType::electro, FigureType::beast})
    EXPECT_TRUE(main->GetEquipGadget(figure));
  for (auto piece : {EquipmentType::helmet, EquipmentType::armor, EquipmentType::boots})
    EXPECT_TRUE(main->GetEquipEquipment(piece));
  for (const auto& items : {main->gadgets, main->equipment, main->jewelry}) {
    for (const char* rarity : {"common", "rare", "legendary"}) {
      bool ownsOne = std::ranges::any_of(items, [rarity](const auto& item) { return item->rarity == rarity; });
      EXPECT_TRUE(ownsOne) << rarity;
    }
  }
  EXPECT_EQ(main->profile->TalentsFree(), 3u);
  EXPECT_TRUE(main->HasClan());
  EXPECT_NE(main->current_event->State(), EventState::none);
  EXPECT_EQ(main->battlepass->level, 9);

  // A mine on the map produces for 5 hours. Each request in between adds what has been produced, and must not
  // drop the fractions.
  constexpr double hour = 60 * 60;
  auto mine = server->player.main.gm_data.back();
  mine->amount = 0;
  for (int i = 0; i < 20; ++i) {
    frames.run(1, hour / 4);
    main = ask();
  }
  EXPECT_NEAR(static_cast<double>(main->gm_data.back()->amount), mine->am_sec * 5 * hour, 1);

  // A room of the clan is finished after some more hours, and the next event begins within a week.
  EXPECT_EQ(main->clan->build_key, "gym_2");
  frames.run(1, 5 * hour);
  EXPECT_EQ(ask()->clan->rooms, "gym_2,fort_2,barracks_1,lab_1");
  auto event = main->current_event->keyword;
  frames.run(1, 7 * 24 * hour);
  main = ask();
  EXPECT_NE(main->current_event->keyword, event);
  EXPECT_EQ(main->tower_data->path_level, 3);  // the player has kept his place on the tower path
}

TEST_F(ServerTest, ServesTheFilesOfTheGame) {
  auto hashes = readTable(get("static/static_hash.json"));
  ASSERT_TRUE(hashes && !hashes->empty());
  for (const auto& [name, hash] : *hashes)
    EXPECT_EQ(hash, std::to_string(contentHash(get("static/" + name + ".json")))) << name;

  for (const char* language : {"English", "Harbourish"}) {
    auto table = get(Text("locale/") + language + "-locale.json");
    EXPECT_GT(readTable(table)->size(), 100u);
    EXPECT_EQ(get(Text("locale/") + language + "-hash.json"),
              "{\"locale\":" + std::to_string(contentHash(table)) + "}");
  }

  // The server refuses files that don't exist, or that lie outside of the folders for clients.
  for (const char* path : {"static/none.json", "static/../locale/English.txt", "static/%2e%2e/locale/English.txt",
                           "locale/Klingon-hash.json", "download/"})
    EXPECT_EQ(get(path), "404") << path;
}

TEST(PseudoLocalized, KeepsPlaceholdersAndTagsAndMakesTextsLonger) {
  EXPECT_TRUE(
      pseudoLocalized("OK {count} <color=#ffd800>a</color>").starts_with("ØK {count} <color=#ffd800>á</color>"));
  const Text english = "Open the chest now";
  EXPECT_GT(pseudoLocalized(english).size(), english.size() + 4);
}
