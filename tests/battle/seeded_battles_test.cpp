// Plays battles of every kind by touch, with the whole client. Before each move, the board, both health bars, the
// gadgets' charge and the player's resources must equal the server's.
//
//   KESTROW_BATTLES=1000       plays 1000 battles in place of a few
//   KESTROW_BATTLES=200-299    plays the battles with these seeds
//   KESTROW_MISHAPS=300        the same for battles with absences, pauses, lost answers and errors
#include "engine/app/app.h"
#include "engine/ui/ref_helpers.h"
#include "game/battle/boosters/battle_bars.h"
#include "game/battle/screen/battle_lose_panel.h"
#include "game/battle/screen/battle_win_panel.h"
#include "game/board/grid/board.h"
#include "game/config/app_settings.h"
#include "game/dev/auto_player.h"
#include "tests/battle/battle_bed.h"

namespace {
constexpr int usualBattles = 8, usualMishaps = 3;

// The orders that prepare a battle on an event's map. "moon" is the key of an event. Each battle costs a ticket.
const Text openEventMap = "until moon inprogress|give event_tickets:5";

// Returns the seeds that an environment variable asks for. "200-299" are the seeds from 200 to 299, and "300" are
// the first 300 seeds, from 0 to 299. If the variable is missing or empty, returns the first `usualCount` seeds.
List<int> Seeds(const char* variable, int usualCount) {
  const char* value = std::getenv(variable);
  Text wish = value ? value : "";
  int first = 0;
  int last = usualCount - 1;
  if (wish.contains('-')) {
    std::sscanf(wish.c_str(), "%d-%d", &first, &last);
  } else if (!wish.empty()) {
    int count = std::stoi(wish);
    last = count - 1;
  }

  List<int> seeds;
  for (int seed = first; seed <= last; ++seed) seeds.push_back(seed);
  return seeds;
}

// A battle that is chosen by a seed: its kind, and the orders by which the server prepares it.
class Plan {
 public:
  explicit Plan(int seed) : _seed(static_cast<size_t>(seed)), _dice(static_cast<uint64_t>(seed) + 1) {
    const List<void (Plan::*)()> kinds{&Plan::Campaign, &Plan::EventMap, &Plan::Hunt,  &Plan::Arena, &Plan::MapPlace,
                                       &Plan::Duel,     &Plan::EventMap, &Plan::Tower, &Plan::Hunt,  &Plan::EventMap};
    auto prepare = kinds[static_cast<size_t>(seed) % kinds.size()];
    (this->*prepare)();

    for (int artifacts = _dice.below(4); artifacts > 0; --artifacts) {
      Text artifact = Any<ArtifactType>();
      Add(fmt::format("artifact {} {}", artifact, Between(1, 5)));
    }
    Add(fmt::format("give ruby:{}|seed {}", Between(0, 600), seed));
  }

  Text orders, kind;

 private:
  void Campaign() { Begin("campaign", 1); }
  void Tower() { Begin("tower", 20); }
  void Arena() {
    Begin("pvp", 15);
    int rivalLevel = std::max(_level + Between(-8, 2), 2);
    kind += fmt::format(" {}", rivalLevel);
  }
  void Duel() {
    Begin("duel", 25);
    Add("duel");
  }
  void MapPlace() {
    constexpr int levelOfWindmill = 8, levelOfBoss = 11;  // from these levels on, the player can fight there
    if (_dice.below(2)) Begin("globalmap 3", levelOfWindmill, levelOfWindmill);
    else Begin("globalmap 7", levelOfBoss, levelOfBoss);
  }
  void EventMap() {
    Begin("eventmap common_1", 25);

    // Three out of ten seeds choose an event map. Divided by 3, they go through the anomalies one after another.
    auto anomalies = valuesOf<AnomalyType>();  // the first one is `none`
    auto anomaly = anomalies[1 + _seed / 3 % (anomalies.size() - 1)];
    Add(openEventMap + "|anomaly " + nameOf(anomaly));
  }
  void Hunt() {
    Begin("hunt", 25);
    Add(fmt::format("hunt {}", Between(1, 10)));
    for (int tricks = Between(1, 5); tricks > 0; --tricks) Add("trick " + Any<BossBuffType>());
    for (int picks = Between(0, 6); picks > 0; --picks) Add("pick " + Any<PlayerBuffType>());
  }

  // Plans a battle of this kind for a player with a random level from `lowest` to `highest`. The levels up to 59
  // lead through all six locations of the campaign.
  void Begin(const Text& battle, int lowest, int highest = 59) {
    kind = battle;
    _level = Between(lowest, highest);
    orders = fmt::format("level {}", _level);
  }
  void Add(const Text& order) { orders += "|" + order; }
  int Between(int low, int high) { return low + _dice.below(static_cast<size_t>(high - low + 1)); }
  // Returns the name of a random member of an enum. Leaves out the first member, which is `none`.
  template <class T>
  Text Any() {
    auto values = valuesOf<T>();
    return nameOf(values[static_cast<size_t>(Between(1, static_cast<int>(values.size()) - 1))]);
  }

  size_t _seed;
  Dice _dice;
  int _level = 1;
};

class SeededBattle : public BattleBed, public testing::WithParamInterface<int> {
 protected:
  SeededBattle() {
    player.BeforeMove = [this](Board& board) { Compare(board); };
  }

  // Expects that the client shows the battle as it is in the server.
  void Compare(Board& board) {
    if (_mayDiffer) return;

    Scoped noMishaps(eachFrame, nullptr);
    CompareHealth();
    EXPECT_TRUE(Client().IsPlayersMove());

    const auto& battle = OnServer();
    EXPECT_EQ(GameHelper::MapToString(board.Data().BlockTypes()), battle.map);
    EXPECT_EQ(GameHelper::MapToString(board.Data().BlockExtTypes()), battle.marks);
    EXPECT_TRUE(board.CheckMap().empty()) << battle.map;

    CompareCharges();
    EXPECT_EQ(OwnedResources(Own()), OwnedResources(server.player.main));
    if (HasFailure()) throw std::runtime_error("the client has drifted from the server");
  }

  void CompareHealth() {
    const auto& battle = OnServer();
    List<uint64_t> health{static_cast<uint64_t>(battle.hero.health),
                          static_cast<uint64_t>(battle.opponents[battle.index].health)};

    auto screen = Client().BattleMatchPopup();
    auto shownHealth = [&] {
      if (!screen) return List<uint64_t>();
      return List<uint64_t>{screen->PlayerBar()->ShownHealth(), screen->EnemyBar()->ShownHealth()};
    };
    Within(secondsToSettle, [&] { return shownHealth() == health; });
    EXPECT_EQ(shownHealth(), health);
  }

  void CompareCharges() {
    const auto& hero = OnServer().hero;
    for (size_t slot = 0; slot < hero.gadgets.size(); ++slot) {
      const auto& load = *Client().Pack()->gadgets_load;
      auto colour = static_cast<FigureType>(slot);
      EXPECT_EQ(load.GetCount(colour), hero.charges[slot]);
      EXPECT_EQ(load.GetMaxCharget(colour), hero.needs[slot]);
    }

    // Each gadget on the screen must show the charge that it has in the server.
    auto charges = ShownCharges();
    for (auto& [colour, charge] : charges) charge = hero.charges[static_cast<size_t>(colour)];
    Within(secondsToSettle, [&] { return ShownCharges() == charges; });
    EXPECT_EQ(ShownCharges(), charges);
  }

  static List<uint64_t> OwnedResources(const MainPack& main) {
    List<uint64_t> resources;
    for (auto type : {ResourceType::coins, ResourceType::ruby, ResourceType::airstrikes})
      resources.push_back(main.GetResource(type));
    return resources;
  }

  // Gives the hero perks that few players have. Only the server needs to know them.
  void AddRarePerks() {
    using enum BonusesType;
    constexpr double percent = 25;
    Dice dice(static_cast<uint64_t>(GetParam()));
    for (auto perk : {booster_hammer_health_take, booster_aidkit_reduce_opp, booster_heal, booster_shield_reflect,
                      booster_rage_health, booster_vortex_x3_bonus, booster_paint_random, booster_battery_reload_gadget,
                      add_attack, gadget_add_attack, reflection, vampiric_hit, dodge, block})
      if (dice.below(2)) OnServer().hero.perks[static_cast<size_t>(perk)] = percent;
  }

  // Fights to the end. Revives the hero for a video or for rubies as long as that is offered.
  void Fight() {
    do {
      player.PlayToEnd();
    } while (Revive());
  }
  // Returns false if the battle is over, or if no revival is offered that the player can pay.
  bool Revive() {
    person.pass(2);
    if (!BattleController::Instance || Client().IsClosing()) return false;

    auto isOffered = [](const Text& button) {
      return PopupManager::Get<BattleMatchPopup>()->losePanel->object().find(button)->isActive();
    };
    bool canPay = Own().profile->ruby >= AppSettings::Global()->revive_price;
    if (isOffered("_limitAdsButton")) Do("tap _limitAdsButton");
    else if (isOffered("_limitBuyButton") && canPay) Do("tap _limitBuyButton");
    else return false;

    return Within(adSeconds, [] { return !Scene::current().root().first<BattleLosePanel>(); });
  }

  // One in three players draws the best chains. The others choose at random.
  static AutoPlayer::Style StyleOf(int seed) {
    AutoPlayer::Style style{.firesGadgets = true};
    if (seed % 3 != 0) style.seed = static_cast<unsigned>(seed);
    return style;
  }

  static constexpr double adSeconds = 40;
  static constexpr double secondsToSettle = 1.5;  // a bar may need so long to reach its value

  bool _mayDiffer = false;  // the client has given up a request that the server may have carried out
  Plan plan{GetParam()};
  AutoPlayer player{person, StyleOf(GetParam())};
};

// Fights a battle with each anomaly, long enough for the anomaly to act.
class Anomalies : public SeededBattle {
 protected:
  static constexpr int moves = 6;

 private:
  std::shared_ptr<void> _listener =
      listenToLog([](LogLevel level, const Text& line) { EXPECT_LT(level, LogLevel::error) << line; });
};

class Mishaps : public SeededBattle {
 protected:
  // Lets something go wrong every few seconds. A few of these mishaps end the battle.
  void Strike() {
    constexpr int framesBetween = 150;
    if (!BattleController::Instance) return;
    if (_dice.below(framesBetween) != 0) return;

    // Mishaps 0 to 2 end the battle.
    int mishap = _dice.below(60);
    if (mishap <= 2) _mayBeOver = true;

    if (mishap == 0) Client().OnExit();
    else if (mishap == 1) Away(3600);
    else if (mishap == 2) Spoil(ScriptedAnswer::error("party_expired"));
    else if (mishap == 3) server.session.clear();
    else if (mishap < 20) Away(5);
    else if (_losesAnswers) Spoil(ScriptedAnswer{.cut = true});
    else Spoil(ScriptedAnswer::error("unknown"));
  }
  // Pauses the game for this many seconds, as if the player had left it.
  static void Away(double time) {
    app::paused(true);
    gameClock.advance(time);
    app::paused(false);
  }
  // Makes the server give this answer to the next request of each kind that a battle can send.
  void Spoil(const ScriptedAnswer& answer) {
    const List<Text> requests{"turn",           "pvp_turn",        "hunt_turn",   "use_gadget",
                              "pvp_use_gadget", "hunt_use_gadget", "use_booster", "auto_vortex",
                              "airstrike",      "revive",          "exit"};
    server.clearScripts();
    for (const auto& request : requests) server.script("/battle/" + request, answer);
  }

  Dice _dice{static_cast<uint64_t>(GetParam()) + 77};
  // In one battle, either answers are lost or the server sends errors, but never both. After a lost answer, the
  // client repeats the request. If the repeated request got an error, the client couldn't know that the server
  // has carried out the first one.
  bool _losesAnswers = _dice.below(2);
  bool _mayBeOver = false;  // a mishap has ended the battle, or may have ended it

  // How many connections have broken since the last good answer. After too many, the client gives up a request that
  // the server may have carried out. Then the client's battle may differ from the server's.
  int _breaks = 0;
  std::shared_ptr<void> _watch = listenToLog([this](LogLevel, const Text& line) {
    // The client gives up a request when its fourth try has failed. The test is more careful: after three breaks,
    // it no longer expects the same state on both sides.
    constexpr int mostBreaks = 3;

    // Every good answer begins with the list of offers. The answer to a login has a session id ("sid").
    bool isLogin = line.contains(R"("sid")");
    bool isGoodAnswer = line.starts_with(R"(www.result:{"offers")") && !isLogin;
    if (isGoodAnswer) _breaks = 0;

    bool isBreak = line.ends_with("ConnectionError");
    if (!isBreak) return;
    ++_breaks;
    if (_breaks >= mostBreaks) {
      _mayDiffer = true;
      _mayBeOver = true;
    }
  });
};
}  // namespace

TEST_P(SeededBattle, StaysInStepWithTheServer) {
  SCOPED_TRACE(plan.orders + " -> " + plan.kind);
  Begin(plan.orders, plan.kind);
  AddRarePerks();
  Fight();
  EXPECT_NE(OnServer().stage, BattleStage::running);

  // Copies the client's resources in each frame of the battle. The last copy shows them as they were just before
  // the menu loads them again.
  auto resources = OwnedResources(Own());
  eachFrame = [&] {
    if (BattleController::Instance) resources = OwnedResources(Own());
  };
  bool hadBattle = static_cast<bool>(BattleController::Instance);
  GoHome();

  // Only the menu learns how many airstrikes the player has won. They are the last entry.
  resources.back() = Own().GetResource(ResourceType::airstrikes);
  if (hadBattle) EXPECT_EQ(resources, OwnedResources(server.player.main));
  EXPECT_TRUE(server.received("/battle/exit").empty());
  EXPECT_TRUE(server.received("/main/debug_log").empty());
}

TEST_P(Anomalies, StaysInStepWithTheServer) {
  auto anomaly = nameOf(static_cast<AnomalyType>(GetParam()));
  SCOPED_TRACE(anomaly);
  Begin("level 25|" + openEventMap + "|seed 1|anomaly " + anomaly, "eventmap common_1");
  ASSERT_EQ(nameOf(Client().Pack()->AnomalyType()), anomaly);
  EXPECT_EQ(player.Play(moves), moves);
}

TEST_P(Mishaps, NeverHangABattle) {
  SCOPED_TRACE(plan.orders + " -> " + plan.kind);
  OpenMenu(plan.orders);
  eachFrame = [this] { Strike(); };
  Do("do battle " + plan.kind);
  try {
    Fight();
  } catch (const std::exception& error) {
    if (!_mayBeOver) FAIL() << error.what();  // after the battle's end, a step can't work
  }
  GoHome();
  eachFrame = nullptr;
  server.clearScripts();
  person.pass(3);
  EXPECT_TRUE(IsInMenu());
  EXPECT_FALSE(Scene::current().root().find("shakeAnimator")) << "the fighters and the scenery must be gone";
  Do("gone screenPanel 3|gone lockPanel 3");
}

INSTANTIATE_TEST_SUITE_P(Seed, SeededBattle, testing::ValuesIn(Seeds("KESTROW_BATTLES", usualBattles)),
                         testing::PrintToStringParamName());
INSTANTIATE_TEST_SUITE_P(Each, Anomalies, testing::Range(1, static_cast<int>(valuesOf<AnomalyType>().size())),
                         [](const auto& info) { return nameOf(static_cast<AnomalyType>(info.param)); });
INSTANTIATE_TEST_SUITE_P(Seed, Mishaps, testing::ValuesIn(Seeds("KESTROW_MISHAPS", usualMishaps)),
                         testing::PrintToStringParamName());
