// Plays battles of every kind by touch, with the whole client. Before each move, the board, both health bars, the
// gadgets' charge and the player's resources must equal the server's.
//
//   KESTROW_BATTLES=1000       so many, in place of the usual handful; "200-299" those of these seeds
//   KESTROW_MISHAPS=300        the same for battles with absences, pauses, lost answers and errors
#include "engine/app/app.h"
#include "engine/ui/ref_helpers.h"
#include "game/battle/boosters/battle_bars.h"
#include "game/battle/screen/battle_lose_panel.h"
#include "game/battle/screen/battle_win_panel.h"
#include "game/board/grid/board.h"
#include "game/config/app_settings.h"
#include "game/dev/auto_player.h"
#include "tests/battle/in_the_ring.h"

namespace {
constexpr int usualBattles = 8, usualMishaps = 3;

List<int> Seeds(const char* variable, int usual) {
  const char* wish = std::getenv(variable);
  int first = usual, last = -1;
  if (wish) std::sscanf(wish, "%d-%d", &first, &last);
  if (last < 0) last = std::exchange(first, 0) - 1;
  List<int> seeds;
  for (int seed = first; seed <= last; ++seed) seeds.push_back(seed);
  return seeds;
}

// Chooses a battle by a seed: the orders for the server that prepare it, and its kind.
class Plan {
 public:
  explicit Plan(int seed) : _seed(static_cast<size_t>(seed)), _dice(static_cast<uint64_t>(seed) + 1) {
    const List<void (Plan::*)()> kinds{&Plan::Campaign, &Plan::EventMap, &Plan::Hunt,  &Plan::Arena, &Plan::MapPlace,
                                       &Plan::Duel,     &Plan::EventMap, &Plan::Tower, &Plan::Hunt,  &Plan::EventMap};
    (this->*kinds[static_cast<size_t>(seed) % kinds.size()])();
    for (int artifacts = _dice.below(4); artifacts > 0; --artifacts)
      Add(fmt::format("artifact {} {}", Any<ArtifactType>(), Between(1, 5)));
    Add(fmt::format("give ruby:{}|seed {}", Between(0, 600), seed));
  }

  Text orders, kind;

 private:
  void Campaign() { Begin("campaign", 1); }
  void Tower() { Begin("tower", 20); }
  void Arena() { Begin("pvp", 15), kind += fmt::format(" {}", std::max(_level + Between(-8, 2), 2)); }
  void Duel() { Begin("duel", 25), Add("duel"); }
  void MapPlace() { _dice.below(2) ? Begin("globalmap 3", 8, 8) : Begin("globalmap 7", 11, 11); }
  void EventMap() {
    auto anomalies = valuesOf<AnomalyType>();
    Begin("eventmap common_1", 25);
    Add("until moon inprogress|give event_tickets:5|anomaly " +
        nameOf(anomalies[1 + _seed / 3 % (anomalies.size() - 1)]));
  }
  void Hunt() {
    Begin("hunt", 25);
    Add(fmt::format("hunt {}", Between(1, 10)));
    for (int tricks = Between(1, 5); tricks > 0; --tricks) Add("trick " + Any<BossBuffType>());
    for (int picks = Between(0, 6); picks > 0; --picks) Add("pick " + Any<PlayerBuffType>());
  }

  void Begin(const Text& battle, int lowest, int highest = 59) {
    kind = battle;
    orders = fmt::format("level {}", _level = Between(lowest, highest));
  }
  void Add(const Text& order) { orders += "|" + order; }
  int Between(int low, int high) { return low + _dice.below(static_cast<size_t>(high - low + 1)); }
  template <class T>
  Text Any() {
    auto values = valuesOf<T>();
    return nameOf(values[static_cast<size_t>(Between(1, static_cast<int>(values.size()) - 1))]);
  }

  size_t _seed;
  Dice _dice;
  int _level = 1;
};

class SeededBattle : public InTheRing, public testing::WithParamInterface<int> {
 protected:
  SeededBattle() {
    player.BeforeMove = [this](Board& board) { Compare(board); };
  }

  void Compare(Board& board) {
    constexpr double settling = 1.5;  // seconds that a health bar may need to reach its value
    if (_mayDiffer) return;
    auto& battle = OnServer();
    auto screen = Client().BattleMatchPopup();
    auto shown = [&] {
      return screen ? List<uint64_t>{screen->PlayerBar()->Shown(), screen->EnemyBar()->Shown()} : List<uint64_t>();
    };
    List<uint64_t> health{static_cast<uint64_t>(battle.hero.health),
                          static_cast<uint64_t>(battle.opponents[battle.index].health)};
    Scoped calm(eachFrame, nullptr);
    Within(settling, [&] { return shown() == health; });
    EXPECT_EQ(shown(), health);
    EXPECT_TRUE(Client().IsPlayersMove());
    EXPECT_EQ(GameHelper::MapToString(board.Data().BlockTypes()), battle.map);
    EXPECT_EQ(GameHelper::MapToString(board.Data().BlockExtTypes()), battle.marks);
    EXPECT_TRUE(board.CheckMap().empty()) << battle.map;
    for (size_t slot = 0; slot < battle.hero.gadgets.size(); ++slot) {
      const auto& load = *Client().Pack()->gadgets_load;
      EXPECT_EQ(load.GetCount(static_cast<FigureType>(slot)), battle.hero.charges[slot]);
      EXPECT_EQ(load.GetMaxCharget(static_cast<FigureType>(slot)), battle.hero.needs[slot]);
    }
    auto charges = [&] {
      auto counts = ShownCharges();
      for (auto& [colour, count] : counts) count = battle.hero.charges[static_cast<size_t>(colour)];
      return counts;
    }();
    Within(settling, [&] { return ShownCharges() == charges; });
    EXPECT_EQ(ShownCharges(), charges);
    EXPECT_EQ(OwnedResources(Own()), OwnedResources(server.player.main));
    if (HasFailure()) throw std::runtime_error("the client has drifted from the server");
  }

  static List<uint64_t> OwnedResources(const MainPack& main) {
    List<uint64_t> purse;
    for (auto type : {ResourceType::coins, ResourceType::ruby, ResourceType::airstrikes})
      purse.push_back(main.GetResource(type));
    return purse;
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
    do player.PlayToEnd();
    while (GetUp());
  }
  bool GetUp() {
    person.pass(2);
    auto isOffered = [](const Text& button) {
      return PopupManager::Get<BattleMatchPopup>()->losePanel->object().find(button)->isActive();
    };
    if (!BattleController::Instance || Client().IsClosing()) return false;
    if (isOffered("_limitAdsButton")) Do("tap _limitAdsButton");
    else if (isOffered("_limitBuyButton") && Own().profile->ruby >= AppSettings::Global()->revive_price)
      Do("tap _limitBuyButton");
    else return false;
    return Within(adSeconds, [] { return !Scene::current().root().first<BattleLosePanel>(); });
  }

  static constexpr double adSeconds = 40;

  bool _mayDiffer = false;
  Plan plan{GetParam()};
  AutoPlayer player{person,
                    {.firesGadgets = true, .seed = GetParam() % 3 == 0 ? std::optional<unsigned>() : GetParam()}};
};

// Fights with each anomaly for long enough that it acts.
class Weather : public SeededBattle {
 protected:
  static constexpr int moves = 6;

 private:
  std::shared_ptr<void> _listener =
      listenToLog([](LogLevel level, const Text& line) { EXPECT_LT(level, LogLevel::error) << line; });
};

class Mishaps : public SeededBattle {
 protected:
  // Every few seconds, lets something go wrong. Now and then that ends the battle.
  void Strike() {
    constexpr int framesBetween = 150;
    if (!BattleController::Instance || _dice.below(framesBetween) != 0) return;
    switch (int mishap = _dice.below(60)) {
      case 0: return _isEnded = true, Client().OnExit();
      case 1: return _isEnded = true, Away(3600);
      case 2: return _isEnded = true, Spoil(ScriptedAnswer::error("party_expired"));
      case 3: return server.session.clear();
      default:
        return mishap < 20 ? Away(5)
                           : Spoil(_losesAnswers ? ScriptedAnswer{.cut = true} : ScriptedAnswer::error("unknown"));
    }
  }
  static void Away(double time) {
    app::paused(true);
    gameClock.advance(time);
    app::paused(false);
  }
  void Spoil(const ScriptedAnswer& answer) {
    const List<Text> requests{"turn",           "pvp_turn",        "hunt_turn",   "use_gadget",
                              "pvp_use_gadget", "hunt_use_gadget", "use_booster", "auto_vortex",
                              "airstrike",      "revive",          "exit"};
    server.clearScripts();
    for (const auto& request : requests) server.script("/battle/" + request, answer);
  }

  Dice _dice{static_cast<uint64_t>(GetParam()) + 77};
  // Lost answers and errors don't come in the same battle. If an error replaced a repeated answer, the client
  // couldn't know what the server has done.
  bool _losesAnswers = _dice.below(2);
  bool _isEnded = false;

  // How many connections have broken. After too many, the client gives up a request that the server may have
  // carried out. From then on, the two may differ.
  int _breaks = 0;
  std::shared_ptr<void> _watch = listenToLog([this](LogLevel, const Text& line) {
    constexpr int tries = 3;
    if (line.starts_with(R"(www.result:{"offers")") && !line.contains(R"("sid")")) _breaks = 0;
    if (line.ends_with("ConnectionError") && ++_breaks >= tries) _mayDiffer = _isEnded = true;
  });
};
}  // namespace

TEST_P(SeededBattle, StaysInStepWithTheServer) {
  SCOPED_TRACE(plan.orders + " -> " + plan.kind);
  Begin(plan.orders, plan.kind);
  AddRarePerks();
  Fight();
  EXPECT_NE(OnServer().stage, BattleStage::running);

  // Read now, because the menu loads the resources again.
  auto purse = OwnedResources(Own());
  eachFrame = [&] {
    if (BattleController::Instance) purse = OwnedResources(Own());
  };
  bool wasThere = static_cast<bool>(BattleController::Instance);
  GoHome();
  // The client gets rockets from awards only with the state that the menu loads.
  purse.back() = Own().GetResource(ResourceType::airstrikes);
  if (wasThere) EXPECT_EQ(purse, OwnedResources(server.player.main));
  EXPECT_TRUE(server.received("/battle/exit").empty());
  EXPECT_TRUE(server.received("/main/debug_log").empty());
}

TEST_P(Weather, StaysInStepWithTheServer) {
  auto anomaly = nameOf(static_cast<AnomalyType>(GetParam()));
  SCOPED_TRACE(anomaly);
  Begin("level 25|until moon inprogress|give event_tickets:5|seed 1|anomaly " + anomaly, "eventmap common_1");
  ASSERT_EQ(nameOf(Client().Pack()->AnomalyType()), anomaly);
  EXPECT_EQ(player.Play(moves), moves);
}

TEST_P(Mishaps, NeverHangABattle) {
  SCOPED_TRACE(plan.orders + " -> " + plan.kind);
  Arrive(plan.orders);
  eachFrame = [this] { Strike(); };
  Do("do battle " + plan.kind);
  try {
    Fight();
  } catch (const std::exception& error) {
    if (!_isEnded) FAIL() << error.what();  // if the battle has ended, the step couldn't work
  }
  GoHome();
  eachFrame = nullptr;
  server.clearScripts();
  person.pass(3);
  EXPECT_TRUE(IsInMenu());
  EXPECT_FALSE(Scene::current().root().find("shakeAnimator"));
  Do("gone screenPanel 3|gone lockPanel 3");
}

INSTANTIATE_TEST_SUITE_P(Seed, SeededBattle, testing::ValuesIn(Seeds("KESTROW_BATTLES", usualBattles)),
                         testing::PrintToStringParamName());
INSTANTIATE_TEST_SUITE_P(Each, Weather, testing::Range(1, static_cast<int>(valuesOf<AnomalyType>().size())),
                         [](const auto& info) { return nameOf(static_cast<AnomalyType>(info.param)); });
INSTANTIATE_TEST_SUITE_P(Seed, Mishaps, testing::ValuesIn(Seeds("KESTROW_MISHAPS", usualMishaps)),
                         testing::PrintToStringParamName());
