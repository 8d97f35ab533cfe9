// Tests bad days: a journey is played up to some moment, and there something goes wrong. A journey is a text file
// with the steps of a player (tests/journeys). Nothing may throw, the player must get back to the menu, nothing may
// cover the screen, and the client's state must equal the server's.
//
// A few cases run by default. These variables choose others:
//
//   KESTROW_MISHAP="shop /shop/buy_coins late"
//       `OneRequest` plays this case: a journey, the request that goes wrong when it is first sent, and a mishap
//   KESTROW_BAD_DAY=FOLDER
//       `EveryRequest` plays every mishap for every request. The folder must be empty at the beginning. It keeps the
//       logs of the cases that fail. If several journeys send a request, only the first of them plays it.
//   KESTROW_WEATHER=3
//       `WholeJourney` plays every journey from its first step to its last, 3 times in each "weather":
//       late        all answers are late
//       lost        the first answer to each request is lost
//       unheard     answers are lost until the client gives up, then the player taps again
//       twice       the player taps everything twice
//       away        all answers are late, and the player leaves for ten minutes
//       midnight    all answers are late, and a new day begins
//   KESTROW_TOUCHES=200
//       `Touches` plays 200 runs of 1,000 random taps, each from some moment of a journey
//   KESTROW_FINGERS=5
//       `Fingers` plays 5 runs of every journey: at some moment, three fingers begin to tap at random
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
constexpr int triesOfRequest = 4;  // the client sends a request so many times before it gives up
constexpr double secondsUntilGivenUp = 2.5;  // how long these tries take if all answers are lost

void closePopups() {
  if (auto menu = PopupManager::Get<MainPopup>()) PopupManager::CloseAll({menu});
}

// What goes wrong with a request. The comments in `mishaps` explain each kind.
struct Mishap {
  ScriptedAnswer answer;
  int times = 1;  // how many answers are replaced by `answer`
  std::function<void()> meanwhile = [] {};  // what else happens while the client waits
};

const Map<Text, Mishap> mishaps{
    // The connection breaks at every try, until the client gives up. The server never carries out the request: if
    // `body` is set, even to an empty text, the server only sends this text.
    {"cut", {.answer = {.body = "", .cut = true}, .times = triesOfRequest}},
    // The server has carried out the request, but its first answer is lost.
    {"lost", {.answer = {.cut = true}}},
    // The server has carried out the request, but all answers are lost until the client gives up.
    {"unheard", {.answer = {.cut = true}, .times = triesOfRequest}},
    // The server refuses the request, or answers with something that the client can't use.
    {"error", {.answer = ScriptedAnswer::error("unknown")}},
    {"blank", {.answer = {.body = "{}"}}},
    {"garbage", {.answer = {.body = "<html>{\"coins\":\xff"}}},
    // The answer arrives late. Meanwhile the player has closed all popups.
    {"late", {.answer = {.delay = lateSeconds}, .meanwhile = closePopups}},
    // The answer arrives late. Meanwhile the client has signed in again.
    {"overtaken", {.answer = {.delay = lateSeconds}, .meanwhile = [] { ApplicationPause::ReloadAction(); }}},
    // Two answers are lost. Meanwhile the player leaves the game for ten minutes.
    {"away",
     {.answer = {.cut = true}, .times = 2, .meanwhile = [] { Journey(JourneyBed::frame).step("do leave 600"); }}},
    // Two answers are lost. Meanwhile the phone is linked to another player: the client forgets the old one, and
    // the new one logs in.
    {"relinked", {.answer = {.cut = true}, .times = 2, .meanwhile = [] { MainController::Instance().ResetScena(); }}},
};

class BadDay : public testing::TestWithParam<Text> {
 protected:
  // Plays the journey until `isTime` returns true. Returns false if the journey has ended before.
  bool playUntil(const Text& file, const std::function<bool()>& isTime) {
    struct Interruption {};  // is thrown to leave Journey::play() in the middle of a step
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

  // Plays the journey until this many frames have passed since the game was loaded, or to its end.
  void playFrames(const Text& file, int frames) {
    playUntil(file, [&] {
      if (!MainController::IsEndInitialization) return false;
      --frames;
      return frames < 0;
    });
  }

  // Expects that the player can get back to the menu.
  void expectWayHome() {
    player.pass(lateSeconds + 1);
    player.step("do home");
    bed.expectFreeScreen();
  }

  // Expects that everything is still right after the client has loaded its state again.
  void expectReload() {
    player.step("do leave 3600");
    expectWayHome();
    bed.expectServersState();
  }

  JourneyBed bed;
  Journey player{JourneyBed::frame};
};

// Returns whether the client only downloads a file, such as "/static/global.json". These tests don't disturb
// downloads, because they don't concern the player's state.
bool isDownload(const ReceivedRequest& request) { return !Endpoint::find(request.path); }

// Carries out every request, but drops the answers until the client has given up once. Only logins get their
// answer at once, because the game can't go on without a login.
struct UnheardServer {
  std::map<Text, int> tries;  // of each request, by its path and form
  std::atomic<int> givenUp = 0;

  ScriptedAnswer answer(const ReceivedRequest& request) {
    bool isLogin = request.path.starts_with("/auth/");
    if (isLogin || isDownload(request)) return {};

    int count = ++tries[request.path + " " + request.body];
    if (count == triesOfRequest) ++givenUp;
    return {.cut = count <= triesOfRequest};
  }
};

class OneRequest : public BadDay {
 protected:
  // If the client repeats a request after another player has logged in, that player must not pay for it.
  static void expectSamePayer(const List<ReceivedRequest>& sent) {
    for (const auto& request : sent) {
      bool isRepeat = request.key == sent[0].key;
      if (isRepeat) EXPECT_EQ(request.session, sent[0].session) << "this player pays for what another one wanted";
    }
  }
};

class EveryRequest : public BadDay {};

class WholeJourney : public BadDay {
 protected:
  // Plays a step of the journey. If the answers to a tap are lost until the client gives up, the player taps
  // again. Returns false if the step is impossible.
  bool playStep(const Text& step, const Text& weather) {
    int givenUpBefore = unheard.givenUp;
    bool isDone = tryStep(step);
    bool mayNeedSecondTap = weather == "unheard" && step.starts_with("tap ");
    if (!mayNeedSecondTap) return isDone;

    player.pass(secondsUntilGivenUp);
    bool hasGivenUp = unheard.givenUp > givenUpBefore;
    return hasGivenUp ? tryStep(step) : isDone;
  }

  // Tries a step for a while, as a player would. Returns false if the step stays impossible.
  bool tryStep(const Text& step) {
    constexpr double patience = 6;
    double end = gameClock.now() + patience;
    while (gameClock.now() < end) {
      try {
        player.step(step);
        return true;
      } catch (const std::exception&) {
        // The next try comes a second later.
      }
      player.pass(1);
    }
    return false;
  }

  // Sets what goes wrong with the server's answers from now on. `weather` is a word from the list at the top of
  // this file, such as "late" or "lost".
  void setWeather(const Text& weather, size_t seed) {
    if (weather == "twice") return;  // no answer goes wrong; doubleTaps() changes the steps instead

    bed.server.setMishap([this, weather, seed](const ReceivedRequest& request) {
      if (weather == "unheard") return unheard.answer(request);
      if (weather == "lost") return loseFirstAnswer(request);
      return answerLate(request, seed);
    });
  }

  UnheardServer unheard;

 private:
  ScriptedAnswer loseFirstAnswer(const ReceivedRequest& request) {
    if (isDownload(request)) return {};

    bool isFirstTry = answered_.insert(request.key).second;
    return {.cut = isFirstTry};
  }
  static ScriptedAnswer answerLate(const ReceivedRequest& request, size_t seed) {
    if (isDownload(request)) return {};

    // Each answer is delayed by 1 to 3 seconds, so that answers can overtake each other.
    size_t extraSeconds = (std::hash<Text>()(request.path) + seed) % 3;
    return {.delay = 1 + static_cast<double>(extraSeconds)};
  }

  std::set<Text> answered_;  // the keys of the requests whose first answer was lost
};

class Touches : public BadDay {};
class Fingers : public BadDay {};

// What the player sees at a place on the screen: an object, and its price if it has one.
struct Sight {
  Ref<SceneObject> thing;
  Text price;
  bool isForTouch = false;  // `thing` is a control, such as a button

  explicit Sight(Vec2 place) : thing(input.at(place)) {
    if (!thing) return;
    for (const auto& pad : thing->all<ResourcePad>()) {
      // A pad that counts up or down shows what the player has or wins, and no price.
      bool countsUpOrDown = dynamic_cast<RunningText*>(pad.get()) != nullptr;
      if (!countsUpOrDown) price += fmt::format("{} {} ", pad->Count(), nameOf(pad->ResourceType()));
    }
    isForTouch = ::isForTouch(*thing);
  }
  bool operator==(const Sight&) const = default;
  Text words() const { return (thing.getUntilFrameEnd() ? thing->name : "something gone") + " " + price; }
  // Returns whether `thing` is invisible and only catches touches: a lock, or the space around a tooltip.
  bool isGlass() const {
    if (!thing.getUntilFrameEnd()) return false;
    return thing->name == "lockPanel" || thing->name == "screenPanel" || thing->get<Tooltip>();
  }
};

// A finger that taps at random, mostly on buttons. After half of its taps, it taps the same place again.
class Finger {
 public:
  // People need 180 ms to react. So the finger touches what was on the screen this many frames ago.
  static constexpr int reactionFrames = 11;

  Finger(int number, std::mt19937& random) : number_(number), random_(random) { choose(0); }

  bool isDue(int frame) const { return frame >= nextActionFrame_; }
  // Call this in every frame. In the frame after choose(), looks at the chosen place again, because a list may be
  // empty for a single frame while it is filled.
  void look(int frame) {
    if (frame == chosenFrame_ + 1) seenNext_ = Sight(place_);
  }
  // Presses or releases the screen. Returns false if the finger has chosen a control, but now something else is at
  // this place.
  bool act(int frame) {
    if (isDown_) {
      release(frame);
      return hitsWhatWasSeen_;
    }

    if (seen_.isGlass()) {
      choose(frame);
      return true;
    }
    press(frame);
    return hitsWhatWasSeen_;
  }
  // Describes the last touch, for the message of a failure.
  const Text& words() const { return words_; }

 private:
  int below(int number) { return static_cast<int>(random_() % static_cast<unsigned>(number)); }

  void press(int frame) {
    Sight now(place_);
    bool sawNoControl = !seen_.isForTouch && !seenNext_.isForTouch;  // so the press is meant for no other control
    hitsWhatWasSeen_ = now == seen_ || now == seenNext_ || sawNoControl;
    words_ = now.words() + " in place of " + seen_.words();

    seen_ = now;
    seenNext_ = now;
    pressFrame_ = frame;
    nextActionFrame_ = frame + 1 + below(reactionFrames);
    input.press(place_, number_);
    isDown_ = true;
  }

  void release(int frame) {
    input.release(place_, number_);
    isDown_ = false;

    bool movesOn = below(2) != 0;
    if (movesOn) choose(frame);
    else nextActionFrame_ = std::max(frame + 1, pressFrame_ + reactionFrames);
  }

  // Chooses the next place to touch. In three of four cases, this is a button. In the fourth case, it can be any
  // place on the screen.
  void choose(int frame) {
    Vec2 size = Screen::current().pixels();
    int x = below(static_cast<int>(size.x));
    int y = below(static_cast<int>(size.y));
    place_ = {static_cast<float>(x), static_cast<float>(y)};

    auto buttons = Scene::current().root().all<Button>();
    bool takesButton = !buttons.empty() && below(4) != 0;
    if (takesButton) {
      int index = below(static_cast<int>(buttons.size()));
      const auto& button = buttons[static_cast<size_t>(index)];
      place_ = Screen::current().toPixels(button->object().worldBox().centre());
    }

    seen_ = Sight(place_);
    seenNext_ = seen_;
    chosenFrame_ = frame;
    nextActionFrame_ = frame + reactionFrames;
  }

  int number_;
  std::mt19937& random_;
  Vec2 place_;
  Sight seen_{Vec2{}};  // what was at the place when the finger chose it
  Sight seenNext_{Vec2{}};  // what was there one frame later
  Text words_;
  int nextActionFrame_ = 0;  // the frame in which the finger acts again
  int pressFrame_ = 0;  // the frame of the last press
  int chosenFrame_ = 0;  // the frame in which the finger chose its place
  bool isDown_ = false;
  bool hitsWhatWasSeen_ = false;  // the last press wasn't meant for another control
};

// Returns the cases for the test `OneRequest`. Each case names a journey, a request and a key of `mishaps`.
List<Text> chosenMishaps() {
  auto chosen = environment("KESTROW_MISHAP");
  if (!chosen.empty()) return {chosen};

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
          "battle_campaign /battle/play/ overtaken"};  // only this request ends with a slash
}

// Returns the seeds for the test `Touches`, one for each run.
List<Text> seeds() {
  constexpr int usualRuns = 2;
  auto wish = environment("KESTROW_TOUCHES");
  int runs = wish.empty() ? usualRuns : std::stoi(wish);
  List<Text> all;
  for (int seed = 0; seed < runs; ++seed) all.push_back(std::to_string(seed));
  return all;
}

// Returns the cases for the test `Fingers`. Each case names a journey and a seed.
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

// Returns the cases for the test `WholeJourney`. Each case names a journey, a weather and a seed, for example
// "shop late 0". The weather says what goes wrong with the requests, see the top of this file. KESTROW_WEATHER is
// the number of seeds.
List<Text> weatherRuns() {
  auto wish = environment("KESTROW_WEATHER");
  if (wish.empty())
    return {"shop late 0",        "clans_fort lost 0",   "shop unheard 0",        "battle_campaign unheard 0",
            "hero_items twice 0", "map_visitors away 0", "pvp_winners midnight 0"};

  // These journeys never lead back to the menu, so they are left out.
  const List<Text> leftOut{"maintenance", "maintenance_later", "new_version", "spare_screens", "testers_tools"};
  int seedCount = std::stoi(wish);
  List<Text> all;
  for (const auto& file : journeys()) {
    Text journey = fs::path(file).stem().string();
    if (leftOut.has(journey)) continue;

    for (const char* weather : weathers)
      for (int seed = 0; seed < seedCount; ++seed) all.push_back(fmt::format("{} {} {}", journey, weather, seed));
  }
  return all;
}

Text plainName(Text words) {
  std::ranges::replace_if(words, [](unsigned char letter) { return !std::isalnum(letter); }, '_');
  return words;
}

List<Text> linesOf(const Text& file) { return StringExtensions::ToStrings(readFile(file), '\n'); }
Text fileOf(const Text& journey) { return "tests/journeys/" + journey + ".txt"; }

void doubleTaps(List<Text>& steps) {
  for (auto& step : steps)
    if (step.starts_with("tap ")) step.replace(0, 3, "twice");
}

// A new day begins at a random time after the start of the game: after 5 seconds at least, or up to a minute later.
constexpr size_t earliestMidnight = 5, midnightRange = 60;  // seconds

// Adds a step that lets a new day begin this many seconds after the game has started. The step is inserted before
// the player's first action. "until day -20" sets the server's clock to 20 seconds before midnight.
void addMidnight(List<Text>& steps, size_t seconds) {
  auto firstAction =
      std::ranges::find_if(steps, [](const Text& step) { return !step.starts_with('#') && !step.starts_with("do "); });
  steps.insert(firstAction, fmt::format("do server until day -{}", seconds));
}
}  // namespace

// Plays a journey until it sends a certain request, and lets this request go wrong. Afterwards the client must
// have the same state as the server, and nobody may have paid for something unwanted.
TEST_P(OneRequest, LeavesClientAndServerInTheSameState) {
  Text journey, path, kind;
  std::istringstream(GetParam()) >> journey >> path >> kind;
  const auto& mishap = mishaps.at(kind);

  // Without an answer to "/main", the client logs this fault and offers to try again.
  if (path == "/main") bed.expectedFault = "hub: Error: get main data!";

  bed.server.script(path, mishap.answer, mishap.times);
  bool isSent = playUntil(fileOf(journey), [&] { return !bed.server.received(path).empty(); });
  ASSERT_TRUE(isSent) << "the journey doesn't send this request";
  mishap.meanwhile();
  expectWayHome();

  // After the mishap "overtaken", a battle may be running only in the server, until expectReload() makes the
  // client load its state again.
  if (kind != "overtaken") bed.expectServersState();
  expectReload();

  auto sent = bed.server.received(path);
  expectSamePayer(sent);

  // A request that was cancelled in the meantime isn't repeated.
  if (kind == "lost")
    EXPECT_TRUE(sent.size() == 1 || sent[1].key == sent[0].key)
        << "the repeated request must have the key of the first one";
}

// Plays the journey once to find out which requests it sends. Then runs `OneRequest` for each request and mishap,
// each time in a process of its own, because the game keeps some state until its process ends.
TEST_P(EveryRequest, SurvivesEveryMishap) {
  playUntil(GetParam(), [] { return false; });
  for (const auto& request : bed.server.received()) {
    if (isDownload(request)) continue;

    // If the folder exists, this request has already been tested, maybe by another journey at the same time.
    auto folder = fs::path(environment("KESTROW_BAD_DAY")) / plainName(request.path);
    bool isNew = fs::create_directories(folder);
    if (!isNew) continue;

    for (const auto& [kind, mishap] : mishaps) {
      auto wish = fmt::format("KESTROW_MISHAP='{} {} {}'", fs::path(GetParam()).stem().string(), request.path, kind);
      Text log = folder / kind;
      Text program = fs::read_symlink("/proc/self/exe");
      auto command = fmt::format("{} '{}' --gtest_filter='*/OneRequest.*' >'{}' 2>&1", wish, program, log);
      bool hasPassed = std::system(command.c_str()) == 0;
      if (hasPassed) fs::remove(log);
      else ADD_FAILURE() << wish << ": see " << log;
    }
  }
}

// Plays a whole journey while something goes wrong again and again. Steps may fail, but afterwards the client's
// state must equal the server's.
TEST_P(WholeJourney, LeavesClientAndServerInTheSameState) {
  Text journey, weather;
  size_t seed = 0;
  std::istringstream(GetParam()) >> journey >> weather >> seed;
  setWeather(weather, seed);

  auto steps = linesOf(fileOf(journey));
  size_t randomStep = std::mt19937(static_cast<unsigned>(seed))() % steps.size();
  if (weather == "midnight") {
    size_t randomNumber = randomStep;  // any will do
    addMidnight(steps, earliestMidnight + randomNumber % midnightRange);
  }
  if (weather == "twice") doubleTaps(steps);

  Screen::current().resize({1080, 1920});
  JourneyBed::openGame();
  bool hasStepFailed = false;  // then the player may be somewhere else than the journey expects
  for (size_t i = 0; i < steps.size(); ++i) {
    bool isDone = playStep(steps[i], weather);
    if (!isDone) {
      fmt::print("{}:{}: {}: not in this weather\n", journey, i + 1, steps[i]);
      hasStepFailed = true;
    }

    // "do server" changes the player's state only in the server. Usually, a later step lets the client load it.
    // After a failed step, the later one may fail too, so load the state now.
    if (hasStepFailed && steps[i].starts_with("do server ")) run(MainController::Instance().Refresh());

    if (i == randomStep && weather == "away") player.step("do leave 600");
  }

  bed.server.setMishap({});
  if (weather == "midnight") player.pass(midnightRange);  // the journey may have ended before midnight

  // The members of the clan go on playing. So the clan has more tokens, for example, and a new room.
  player.step("do allow difference clan.");
  player.step("do allow difference room: ");
  expectWayHome();
  bed.expectServersState();
  expectReload();
}

// Interrupts a journey at a random frame, then taps 1,000 times at random.
TEST_P(Touches, AlwaysLeaveAWayBackToTheMenu) {
  // The seed chooses one of these journeys. By default, only the first two are played: "progress_guide" by a new
  // player, and "shop" by an experienced one.
  const List<Text> starts{"progress_guide",    "shop",         "hero_items",      "pvp_arena",    "clans_captain",
                          "map_visitors",      "tower_stairs", "clans_chat",      "hero_jewelry", "progress_pass",
                          "events_long_round", "hero_talents", "progress_quests", "clans_fort",   "events_bay",
                          "clans_joining",     "shop_offers",  "hero_artifacts",  "events_fair",  "events_map",
                          "duels_tabs"};
  constexpr int mostFrames = 900;
  auto seed = std::stoul(GetParam());
  auto frames = static_cast<int>(std::mt19937(seed)() % mostFrames);
  playFrames(fileOf(starts[seed % starts.size()]), frames);
  player.step("taps 1000 " + GetParam());
  expectWayHome();
  bed.expectServersState();
  expectReload();
}

// Interrupts a journey at a random frame, then lets three fingers tap at random. A tap that was meant for one
// button must never send the request of another one that has appeared there too late for the player to react.
TEST_P(Fingers, GetWhatThePlayerSaw) {
  constexpr int frames = 2000, latestStart = 3600;
  Text journey;
  unsigned seed = 0;
  std::istringstream(GetParam()) >> journey >> seed;
  std::mt19937 random(seed);
  playFrames(fileOf(journey), static_cast<int>(random() % latestStart));

  List<Finger> hand{{0, random}, {1, random}, {2, random}};
  for (int frame = 0; frame < frames; ++frame) {
    for (auto& finger : hand) finger.look(frame);

    // At most one finger acts in a frame.
    auto finger = std::ranges::find_if(hand, [&](const Finger& candidate) { return candidate.isDue(frame); });
    bool hitsWhatWasSeen = true;
    if (finger != hand.end()) hitsWhatWasSeen = finger->act(frame);

    // Nothing else runs between two frames. So if a request is pending now, the finger has sent it.
    bool hasSentRequest = http::pending() > 0;
    player.pass(1 / 60.0);
    if (hasSentRequest && !hitsWhatWasSeen)
      ADD_FAILURE() << bed.server.received().back().path << " by " << finger->words();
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
