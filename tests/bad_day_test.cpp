// A bad day: a journey is played up to some moment, and there something goes wrong. Nothing may throw, the player gets
// home, nothing covers the screen, and he owns what the server says. A few cases run by default.
//
//   KESTROW_MISHAP="shop /shop/buy_coins late"
//       plays this one: the journey, the request that is struck when first sent, and how
//   KESTROW_BAD_DAY=FOLDER
//       `EveryRequest` plays every mishap for every request, each in the first journey that claims it in this empty
//       folder. The logs of those that fail stay there.
//   KESTROW_WEATHER=3
//       `WholeJourney` plays every journey from its first step to its last, so many times in each weather: all answers
//       late, all lost at first, all lost until the client gives up and the player taps again, all taps doubled, ten
//       minutes' absence or midnight at some moment while answers are late.
//   KESTROW_TOUCHES=200
//       plays so many runs of 1,000 random taps, each from some moment of a journey
//   KESTROW_FINGERS=5
//       `Fingers` plays so many runs from some moment of every journey
#include <gtest/gtest.h>

#include <random>
#include <sstream>

#include "engine/core/clock.h"
#include "engine/draw/screen.h"
#include "engine/net/http.h"
#include "engine/scene/scene.h"
#include "engine/ui/button.h"
#include "engine/ui/input.h"
#include "game/core/application_pause.h"
#include "game/core/string_extensions.h"
#include "game/shell/main_controller.h"
#include "game/shell/menu/main_popup.h"
#include "game/ui/popups/popup_manager.h"
#include "game/ui/resources/resource_pad.h"
#include "game/ui/widgets/tooltip.h"
#include "tests/journeys.h"

namespace {
namespace fs = std::filesystem;
constexpr double lateSeconds = 5;
constexpr int triesOfRequest = 4;                  // until the client gives up

void closeDialogs() {
  if (auto menu = PopupManager::Get<MainPopup>()) PopupManager::CloseAll({menu});
}

struct Mishap {
  ScriptedAnswer answer;
  int times = 1;
  std::function<void()> meanwhile = [] {};
};

const Map<Text, Mishap> mishaps{
    {"cut", {.answer = {.body = "", .cut = true}, .times = triesOfRequest}},
    {"lost", {.answer = {.cut = true}}},  // the server has done it, and is asked again
    {"unheard",
     {.answer = {.cut = true}, .times = triesOfRequest}},  // the server has done it, but the client never learns so
    {"error", {.answer = ScriptedAnswer::error("unknown")}},
    {"blank", {.answer = {.body = "{}"}}},
    {"garbage", {.answer = {.body = "<html>{\"coins\":\xff"}}},
    {"late", {.answer = {.delay = lateSeconds}, .meanwhile = closeDialogs}},
    {"overtaken", {.answer = {.delay = lateSeconds}, .meanwhile = [] { ApplicationPause::ReloadAction(); }}},
    // The player leaves for ten minutes, or another player logs in, before the client knows whether the request
    // has worked.
    {"away",
     {.answer = {.cut = true}, .times = 2, .meanwhile = [] { Journey(JourneyBed::frame).step("do leave 600"); }}},
    {"relinked", {.answer = {.cut = true}, .times = 2, .meanwhile = [] { MainController::Instance().ResetScena(); }}},
};

class BadDay : public testing::TestWithParam<Text> {
 protected:
  // Plays the journey until `isTime` returns true. Returns false if the journey has ended before.
  bool playUntil(const Text& file, const std::function<bool()>& isTime) {
    struct Interruption {};
    Screen::current().resize({1080, 1920});
    JourneyBed::openGame();
    AtScopeExit unwatched([] { JourneyBed::afterFrame = nullptr; });
    JourneyBed::afterFrame = [&] {
      if (isTime()) throw Interruption();
    };
    try {
      auto problem = player.play(file);
      if (isTime()) return true;
      if (problem) ADD_FAILURE() << *problem;
      return false;
    } catch (const Interruption&) {
      input.cancel();
      return true;
    }
  }

  void expectWayHome() {
    player.pass(lateSeconds + 1);
    player.step("do home");
    bed.expectFreeScreen();
  }

  void expectReload() {
    player.step("do leave 3600");
    expectWayHome();
    bed.expectTruth();
  }

  JourneyBed bed;
  Journey player{JourneyBed::frame};
};

class OneRequest : public BadDay {};
class EveryRequest : public BadDay {};
class WholeJourney : public BadDay {
 protected:
  // Tries a step for a while, as a player would. Returns false if the step stays impossible.
  bool tryStep(const Text& step) {
    constexpr double patience = 6;
    for (double began = gameClock.now(); gameClock.now() < began + patience; player.pass(1)) {
      try {
        player.step(step);
        return true;
      } catch (const std::exception&) {
      }
    }
    return false;
  }
};
class Touches : public BadDay {};
class Fingers : public BadDay {};

// Handles every request, but drops the answers until the client has given up once. Logins are answered at once,
// because nothing can be played without one.
struct UnheardServer {
  std::map<Text, int> tries;  // of each request, by its path and form
  std::atomic<int> givenUp = 0;

  ScriptedAnswer answer(const ReceivedRequest& request) {
    bool isLogin = request.path.starts_with("/auth/");
    if (isLogin || !Endpoint::find(request.path)) return {};

    int count = ++tries[request.path + " " + request.body];
    if (count == triesOfRequest) ++givenUp;
    return {.cut = count <= triesOfRequest};
  }
};

// What the player sees at a place on the screen: an object, and its price if it has one.
struct Sight {
  Ref<SceneObject> thing;
  Text price;
  bool isForTouch = false;

  explicit Sight(Vec2 place) : thing(input.at(place)) {
    if (!thing) return;
    for (const auto& pad : thing->all<ResourcePad>())
      if (!dynamic_cast<RunningText*>(pad.get()))
        price += fmt::format("{} {} ", pad->Count(), nameOf(pad->ResourceType()));
    isForTouch = ::isForTouch(*thing);
  }
  bool operator==(const Sight&) const = default;
  Text words() const { return (thing.getUntilFrameEnd() ? thing->name : "something gone") + " " + price; }
  // Returns whether the player touches something that isn't there for the player: a lock that is still invisible,
  // or the space around a tooltip.
  bool isBehindGlass() const {
    return thing.getUntilFrameEnd() &&
           (thing->name == "lockPanel" || thing->name == "screenPanel" || thing->get<Tooltip>());
  }
};

// A finger that taps at random, mostly on buttons. Every other time it taps the same place again at once.
class Finger {
 public:
  // The finger touches what it saw so many frames ago (180 ms), because people need that time to react.
  static constexpr int glance = 11;

  Finger(int number, std::mt19937& random) : number_(number), random_(random) { choose(0); }

  bool isDue(int frame) const { return frame >= due_; }
  // Updates what the finger wants to touch. The player needs more than one frame to see something. So a list that
  // is empty for one frame counts as unchanged.
  void look(int frame) {
    if (frame == looked_ + 1) next_ = Sight(place_);
  }
  // Touches or releases the screen. Returns false if the touched object isn't the one that the player saw. If
  // there was nothing to touch, any object is right.
  bool act(int frame) {
    Sight now(place_);
    if (!isDown_ && wanted_.isBehindGlass()) return choose(frame), true;
    if (isDown_) {
      input.release(place_, number_);
      if (below(2)) choose(frame);
      else due_ = std::max(frame + 1, touched_ + glance);
    } else {
      isSeen_ = now == wanted_ || now == next_ || (!wanted_.isForTouch && !next_.isForTouch);
      words_ = now.words() + " in place of " + wanted_.words();
      wanted_ = next_ = now;
      touched_ = frame;
      due_ = frame + 1 + below(glance);
      input.press(place_, number_);
    }
    isDown_ = !isDown_;
    return isSeen_;
  }
  const Text& words() const { return words_; }

 private:
  int below(int number) { return static_cast<int>(random_() % static_cast<unsigned>(number)); }
  void choose(int frame) {
    Vec2 size = Screen::current().pixels();
    place_ = {static_cast<float>(below(static_cast<int>(size.x))), static_cast<float>(below(static_cast<int>(size.y)))};
    if (auto buttons = Scene::current().root().all<Button>(); !buttons.empty() && below(4))
      place_ = Screen::current().toPixels(
          buttons[static_cast<size_t>(below(static_cast<int>(buttons.size())))]->object().worldBox().centre());
    wanted_ = next_ = Sight(place_);
    looked_ = frame;
    due_ = frame + glance;
  }

  int number_;
  std::mt19937& random_;
  Vec2 place_;
  Sight wanted_{Vec2{}}, next_{Vec2{}};
  Text words_;
  int due_ = 0, touched_ = 0, looked_ = 0;
  bool isDown_ = false, isSeen_ = false;
};

List<Text> chosenMishaps() {
  if (auto chosen = environment("KESTROW_MISHAP"); !chosen.empty()) return {chosen};
  return {"start /main blank",
          "nick_price /main/change_nick lost",
          "battle_campaign /battle/turn cut",
          "pvp_arena /arena late",
          "hero_talents /hero/talent_upgrade garbage",
          "shop /shop/buy_coins away",
          "shop /shop/buy_coins late",
          "shop /shop/buy_coins cut",
          "shop /shop/buy_coins unheard",
          "shop /shop/buy_chest relinked",
          "battle_campaign /battle/play/ overtaken"};
}

List<Text> seeds() {
  constexpr int usualRuns = 2;
  auto wish = environment("KESTROW_TOUCHES");
  List<Text> all;
  for (int seed = 0; seed < (wish.empty() ? usualRuns : std::stoi(wish)); ++seed) all.push_back(std::to_string(seed));
  return all;
}

List<Text> fingerRuns() {
  auto wish = environment("KESTROW_FINGERS");
  if (wish.empty()) return {"clans_joining 0", "pvp_arena 0", "shop 0"};
  List<Text> all;
  for (const auto& journey : journeys())
    for (int seed = 0; seed < std::stoi(wish); ++seed)
      all.push_back(fmt::format("{} {}", fs::path(journey).stem().string(), seed));
  return all;
}

constexpr const char* weathers[] = {"late", "lost", "unheard", "twice", "away", "midnight"};

List<Text> weatherRuns() {
  auto wish = environment("KESTROW_WEATHER");
  if (wish.empty())
    return {"shop late 0",        "clans_fort lost 0",   "shop unheard 0",        "battle_campaign unheard 0",
            "hero_items twice 0", "map_visitors away 0", "pvp_winners midnight 0"};
  const List<Text> closedDoors{"maintenance", "maintenance_later", "new_version", "spare_screens",
                               "testers_tools"};  // these never lead back to the menu
  List<Text> all;
  for (const auto& file : journeys())
    if (auto journey = fs::path(file).stem().string(); !closedDoors.has(journey))
      for (const char* weather : weathers)
        for (int seed = 0; seed < std::stoi(wish); ++seed)
          all.push_back(fmt::format("{} {} {}", journey, weather, seed));
  return all;
}

Text plainName(Text words) {
  std::ranges::replace_if(words, [](unsigned char letter) { return !std::isalnum(letter); }, '_');
  return words;
}

List<Text> linesOf(const Text& file) { return StringExtensions::ToStrings(readFile(file), '\n'); }
Text fileOf(const Text& journey) { return "tests/journeys/" + journey + ".txt"; }
}  // namespace

TEST_P(OneRequest, CostsNothing) {
  Text journey, path, kind;
  std::istringstream(GetParam()) >> journey >> path >> kind;
  const auto& mishap = mishaps.at(kind);
  if (path == "/main") bed.expectedFault = "hub: Error: get main data!";  // then the game offers another try
  bed.server.script(path, mishap.answer, mishap.times);
  ASSERT_TRUE(playUntil(fileOf(journey), [&] { return !bed.server.received(path).empty(); })) << "it is never sent";
  mishap.meanwhile();
  expectWayHome();
  // After "overtaken", the client learns about the battle that was abandoned only when it loads its state again.
  if (kind != "overtaken") bed.expectTruth();
  expectReload();
  auto sent = bed.server.received(path);
  for (const auto& each : sent)
    if (each.key == sent[0].key)
      EXPECT_EQ(each.session, sent[0].session) << "who plays now pays for what another one wanted";
  if (kind == "lost") EXPECT_TRUE(sent.size() == 1 || sent[1].key == sent[0].key) << "the server can't know the repeat";
}

// The game keeps some state until its process ends. So each case runs in a process of its own.
TEST_P(EveryRequest, SurvivesEveryMishap) {
  playUntil(GetParam(), [] { return false; });
  for (const auto& request : bed.server.received()) {
    auto folder = fs::path(environment("KESTROW_BAD_DAY")) / plainName(request.path);
    if (!Endpoint::find(request.path) || !fs::create_directories(folder)) continue;
    for (const auto& [kind, mishap] : mishaps) {
      auto wish = fmt::format("KESTROW_MISHAP='{} {} {}'", fs::path(GetParam()).stem().string(), request.path, kind);
      Text log = folder / kind, program = fs::read_symlink("/proc/self/exe");
      if (std::system(fmt::format("{} '{}' --gtest_filter='*/OneRequest.*' >'{}' 2>&1", wish, program, log).c_str()) ==
          0)
        fs::remove(log);
      else ADD_FAILURE() << wish << ": see " << log;
    }
  }
}

TEST_P(WholeJourney, CostsNothing) {
  constexpr double untilGivenUp = 2.5;
  Text journey, weather;
  size_t seed = 0;
  std::istringstream(GetParam()) >> journey >> weather >> seed;
  std::set<Text> answered;
  UnheardServer unheard;
  if (weather == "unheard")
    bed.server.setMishap([&](const ReceivedRequest& request) { return unheard.answer(request); });
  else if (weather == "lost")
    bed.server.setMishap([&](const ReceivedRequest& request) {
      return ScriptedAnswer{.cut = Endpoint::find(request.path) && answered.insert(request.key).second};
    });
  else if (weather != "twice")
    bed.server.setMishap([=](const ReceivedRequest& request) -> ScriptedAnswer {
      if (!Endpoint::find(request.path)) return {};
      return {.delay = 1 + static_cast<double>((std::hash<Text>()(request.path) + seed) % 3)};
    });

  auto steps = linesOf(fileOf(journey));
  size_t moment = std::mt19937(static_cast<unsigned>(seed))() % steps.size();
  auto start =
      std::ranges::find_if(steps, [](const Text& step) { return !step.starts_with('#') && !step.starts_with("do "); });
  if (weather == "midnight") steps.insert(start, fmt::format("do server until day -{}", 5 + moment % 60));
  Screen::current().resize({1080, 1920});
  JourneyBed::openGame();
  bool isAstray = false;
  for (size_t i = 0; i < steps.size(); ++i) {
    bool isTap = steps[i].starts_with("tap ");
    if (weather == "twice" && isTap) steps[i].replace(0, 3, "twice");
    int givenUpBefore = unheard.givenUp;
    bool isDone = tryStep(steps[i]);
    if (weather == "unheard" && isTap) {
      player.pass(untilGivenUp);
      bool isInVain = unheard.givenUp > givenUpBefore;
      if (isInVain) isDone = tryStep(steps[i]);
    }
    if (!isDone) {
      fmt::print("{}:{}: {}: not in this weather\n", journey, i + 1, steps[i]);
      isAstray = true;
    }
    // If a step has failed, an order that belongs to it changes the server's state without the client. So the
    // client loads it again.
    if (isAstray && steps[i].starts_with("do server ")) run(MainController::Instance().Refresh());
    if (i == moment && weather == "away") player.step("do leave 600");
  }
  bed.server.setMishap({});
  if (weather == "midnight") player.pass(60);  // midnight may come only now
  player.step("do allow difference clan.");  // members of the clan go on playing
  player.step("do allow difference room: ");
  expectWayHome();
  bed.expectTruth();
  expectReload();
}

TEST_P(Touches, LeadNowhereForGood) {
  // All of these begin in the menu and need no preparation but the player. In the first journey the player is new,
  // in the second experienced.
  const List<Text> starts{"progress_guide",    "shop",         "hero_items",      "pvp_arena",    "clans_captain",
                          "map_visitors",      "tower_stairs", "clans_chat",      "hero_jewelry", "progress_pass",
                          "events_long_round", "hero_talents", "progress_quests", "clans_fort",   "events_bay",
                          "clans_joining",     "shop_offers",  "hero_artifacts",  "events_fair",  "events_map",
                          "duels_tabs"};
  constexpr int mostFrames = 900;
  auto seed = std::stoul(GetParam());
  auto framesLeft = static_cast<int>(std::mt19937(seed)() % mostFrames);
  playUntil(fileOf(starts[seed % starts.size()]),
            [&] { return MainController::IsEndInitialization && --framesLeft < 0; });
  player.step("taps 1000 " + GetParam());
  expectWayHome();
  bed.expectTruth();
  expectReload();
}

// A touch must never send a request for something that the player hadn't seen yet when deciding to touch.
TEST_P(Fingers, GetWhatThePlayerSaw) {
  constexpr int frames = 2000, latestStart = 3600;
  Text journey;
  unsigned seed = 0;
  std::istringstream(GetParam()) >> journey >> seed;
  std::mt19937 random(seed);
  int framesLeft = static_cast<int>(random() % latestStart);
  playUntil(fileOf(journey), [&] { return MainController::IsEndInitialization && --framesLeft < 0; });
  List<Finger> hand{{0, random}, {1, random}, {2, random}};
  for (int frame = 0; frame < frames; ++frame) {
    for (auto& each : hand) each.look(frame);
    auto finger = std::ranges::find_if(hand, [&](const Finger& each) { return each.isDue(frame); });
    bool isSeen = finger == hand.end() || finger->act(frame);
    // Nothing else sends requests between two frames, so this one comes from the touch.
    bool isAsked = http::pending() > 0;
    player.pass(1 / 60.0);
    if (isAsked && !isSeen) ADD_FAILURE() << bed.server.received().back().path << " by " << finger->words();
  }
  input.cancelAll();
}

const auto named = [](const auto& info) { return plainName(info.param); };
INSTANTIATE_TEST_SUITE_P(BadDay, OneRequest, testing::ValuesIn(chosenMishaps()), named);
INSTANTIATE_TEST_SUITE_P(BadDay, WholeJourney, testing::ValuesIn(weatherRuns()), named);
INSTANTIATE_TEST_SUITE_P(BadDay, Touches, testing::ValuesIn(seeds()), named);
INSTANTIATE_TEST_SUITE_P(BadDay, Fingers, testing::ValuesIn(fingerRuns()), named);
INSTANTIATE_TEST_SUITE_P(BadDay, EveryRequest,
                         testing::ValuesIn(environment("KESTROW_BAD_DAY").empty() ? List<Text>() : journeys()),
                         [](const auto& info) { return testName(info.param); });
GTEST_ALLOW_UNINSTANTIATED_PARAMETERIZED_TEST(EveryRequest);
