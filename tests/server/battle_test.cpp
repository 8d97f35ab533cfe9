// Tests the server's battles. With KESTROW_BALANCE=N, it also plays N stages at several levels and prints how many
// tries they took.
#include "game/core/find.h"
#include "tests/server/server_bed.h"

namespace {
struct ServerBattle : testing::Test, ServerBed {
  // Expects that the answers of the server have contained all these names, for example of actions or perks.
  void expectSeen(std::initializer_list<const char*> names) {
    for (const char* name : names) EXPECT_TRUE(seen.contains(name)) << name << " never came";
  }
  // Returns the first action of this type in an answer, or null.
  static Ptr<BattleArr> find(const BattleStepPack& step, ActionType type) {
    return FindFirst(step.battle_arr, &BattleArr::action, nameOf(type));
  }
  // Returns the damage of the opponent's hit in an answer.
  static int64_t opponentsDamage(const BattleStepPack& step) {
    return static_cast<int64_t>(find(step, ActionType::hit_opp)->damage);
  }
  // Returns the types of the awards, for example "coins premium ".
  static Text kinds(const Awards& awards) {
    Text text;
    for (const auto& award : awards) text += award->type_ + " ";
    return text;
  }
  // Begins a battle at this place and wins it with one chain. Returns the server's last answer.
  Ptr<BattleStepPack> winAt(const Form& place) {
    begin("/battle/play/", place);
    orders("win");
    return drawAnyChain();
  }
  void takeAllArtifacts() {
    for (auto type : valuesOf<ArtifactType>())
      if (type != ArtifactType::none) orders("artifact " + nameOf(type) + " 3");
  }
};

// This board has five fire figures in the top row, then a Wild (X5), which fits every colour.
constexpr const char* fireBoard = "board 1,1,1,1,1,X5,2,3,2,3,2,3,4,5,4,5,4,5,2,3,2,3,2,3,4,5,4,5,4,5,2,3,2,3,2,3";
constexpr const char* fiveFire = "0:0,1:0,2:0,3:0,4:0";
}  // namespace

TEST_F(ServerBattle, TheFirstOneCannotBeLostAndOpensTheFirstSlot) {
  auto start = begin();
  EXPECT_EQ(start->battle_data->bots, "deckhand,chip_gull");
  EXPECT_EQ(server.player.main.energy->count, 35);
  EXPECT_TRUE(drawChain("1:3,2:3,3:3,3:4,2:4,2:5")->ret_map.contains("X3"));

  // The hero always wins the first battle, even if he is almost dead and draws only short chains.
  battle().hero.health = 2;
  myHealth = 2;
  auto last = playOut(1);
  auto win = find(*last, ActionType::you_win);
  ASSERT_TRUE(win);
  EXPECT_EQ(win->win_coins, 60u);
  EXPECT_EQ(win->fight_coins, 30u);
  EXPECT_EQ(last->new_level, 2);
  EXPECT_EQ(last->coins, profile().coins);
  EXPECT_EQ(last->awards.at(0)->data->slot, "fire");

  // After the victory, the player can get more coins for one video.
  EXPECT_EQ(ask<AdsWinPack>("/battle/ads_win_coins")->coins_add, 30u);
  EXPECT_EQ(refusal("/battle/ads_win_coins"), "no_win");

  // The battle takes no more moves.
  EXPECT_EQ(refusal("/battle/turn", {{"path", fiveFire}}), "party_expired");
  EXPECT_EQ(refusal("/battle/exit"), "");
}

TEST_F(ServerBattle, AChainThatIsNoneChangesNothing) {
  orders(Text("level 5|") + fireBoard);
  begin();
  auto before = writeSave(server.player);
  for (const char* path : {"", "0:0", "0:0,0:0", "0:0,2:0", "0:0,0:1", "0:0,-1:0", "0:0,1:0,x"}) {
    auto step = drawChain(path);
    EXPECT_FALSE(step->valid) << path;
    EXPECT_EQ(step->invalid, battle().map);
  }
  EXPECT_EQ(refusal("/battle/use_gadget", {{"slot", "fire"}}), "not_charged");
  EXPECT_EQ(refusal("/battle/hunt_turn", {{"path", fiveFire}}), "party_expired");
  EXPECT_EQ(refusal("/battle/airstrike"), "no_airstrike");
  EXPECT_EQ(writeSave(server.player), before);
}

// The player draws five fire figures and a Wild, which repeats the whole damage. Then the opponent strikes back.
TEST_F(ServerBattle, HitsFollowElementsWildsAndBoosters) {
  struct {
    const char* weakTo;     // a colour that hurts the opponent twice as much
    List<Text> resists;     // colours that hurt the opponent half as much
    const char* booster;    // the booster that the player uses before the chain
    double hitFactor;       // for the player's damage
    double blowFactor;      // for the opponent's damage
  } cases[] = {{"", {}, "", 1, 1},
               {"fire", {}, "", 2, 1},
               {"", {"ice", "fire"}, "", 0.5, 1},
               {"", {}, "rage", 1.5, 1},
               {"", {}, "shield", 1, 0.3}};
  for (const auto& test : cases) {
    orders(Text("level 30|") + fireBoard);
    begin();
    battle().hero.perks.clear();  // so that only the spread of the damage is random
    opponent().weak_to = test.weakTo;
    opponent().resists = test.resists;

    // The opponent must survive the chain.
    opponentHealth = 100000;
    opponent().health = opponentHealth;
    opponent().full_health = opponentHealth;

    bool usesBooster = *test.booster != '\0';
    if (usesBooster) useBooster(test.booster);
    auto step = drawChain(Text(fiveFire) + ",5:0");

    double hit = battle().hero.damage / 5 * test.hitFactor;
    double blow = opponent().damage * test.blowFactor;
    EXPECT_NEAR(static_cast<double>(step->battle_arr[0]->damage), hit, hit * 0.05 + 1);
    EXPECT_NEAR(static_cast<double>(step->battle_arr[5]->damage), 5 * hit, hit * 0.25 + 1);
    EXPECT_EQ(step->battle_arr[5]->bonus_coins, 4u) << "a Wild brings a 200th of the 700 coins for a victory";
    EXPECT_NEAR(static_cast<double>(opponentsDamage(*step)), blow, blow * 0.05 + 1);
    EXPECT_EQ(step->gadgets_load->fire, 6);
    EXPECT_TRUE(battle().boosters_on.empty());
  }
}

TEST_F(ServerBattle, BoostersComeFromStockOrAtTheirPriceOnceBetweenBlows) {
  orders("level 30|give booster:clock:1|set main.profile.ruby 100");
  begin();
  EXPECT_EQ(useBooster("clock")->ruby, -1);
  EXPECT_FALSE(find(*drawAnyChain(1), ActionType::hit_opp));
  EXPECT_EQ(refusal("/battle/use_booster", {{"keyword", "battery"}, {"slot", "ice"}}), "booster_limit");
  drawAnyChain(1);
  while (server.player.main.booster_discount_keyword != "battery") orders("until day");
  auto charged = useBooster("battery", {{"slot", "ice"}});
  constexpr int discountedPrice = 8;  // half of 15 rubies
  EXPECT_EQ(charged->ruby, 100 - discountedPrice);
  EXPECT_EQ(charged->bd_day_count, 1);
  EXPECT_EQ(charged->gadgets_load->ice, 12);
  EXPECT_EQ(useGadget("ice")->gadgets_load->ice, 0);
}

TEST_F(ServerBattle, GettingUpHasItsLimitsAndALostTryWeakensTheStage) {
  orders("level 30|give premium:1");
  auto opponentHealthBefore = static_cast<double>(begin()->battle_data->health_opp);
  auto loseAllHealth = [&] {
    orders("lose");
    EXPECT_TRUE(find(*drawAnyChain(), ActionType::you_lose));
  };
  EXPECT_EQ(refusal("/battle/revive", {{"currency", "ads"}}), "party_expired") << "the hero is still standing";

  // The hero can be revived for a video, then for rubies, and after that only with premium.
  loseAllHealth();
  EXPECT_EQ(revive("ads")->ads_revive_day_cnt, 1);
  EXPECT_NEAR(myHealth, battle().hero.full_health / 2, 1);
  loseAllHealth();
  auto rubies = static_cast<int64_t>(profile().ruby);
  EXPECT_EQ(revive("ruby")->ruby, rubies - 20);
  loseAllHealth();
  EXPECT_EQ(refusal("/battle/revive", {{"currency", "ruby"}}), "revive_limit");
  EXPECT_EQ(revive("premium")->battle_arr[0]->revive, 3);

  // The player gives up and tries again. His opponent is a little weaker now.
  EXPECT_NEAR(static_cast<double>(begin()->battle_data->health_opp), opponentHealthBefore * 0.99, 1);
}

TEST_F(ServerBattle, TheRocketMayWinTheBattle) {
  orders("level 33|prize coins:1000");
  begin();
  battle().index = 3;  // the fourth and last opponent, the only one against whom the player can use a rocket
  opponent().health = 5;
  auto rubies = static_cast<int64_t>(profile().ruby);
  auto rocket = ask<BattleAirstrikePack>("/battle/airstrike");
  EXPECT_EQ(rocket->health_opp, 0);
  constexpr int discountedPrice = 8;  // the first rocket of a day costs half of 15 rubies
  EXPECT_EQ(rocket->ruby, rubies - discountedPrice);
  EXPECT_EQ(rocket->battle_arr.at(0)->action, "you_win");
  EXPECT_EQ(kinds(rocket->awards), "coins ");
  EXPECT_EQ(rocket->coins + 1000, profile().coins);  // the client adds the prize itself when it shows it
}

// The player lacks one piece for the last star of his gloves. Among six boxes, only one may contain such a piece.
TEST_F(ServerBattle, AWorkshopsBoxThatFinishesTheGlovesLeavesCoinsInTheOthers) {
  orders("level 40|give gloves:6;gloves:6;common_resource:29;ruby:500|until visit enemy_workshop");
  auto workshop = FindFirst(server.player.main.time_activities_new, &TimeActivity::type_, "enemy_workshop");
  winAt({{"type", "globalmap"}, {"glo_id", std::to_string(workshop->glo_id)}});
  Map<Text, int> won;
  for (const char* method : {"free", "ads", "ruby", "ruby", "ruby", "ruby"})
    for (const auto& prize : ask<ChestPartPack>("/battle/box_open", {{"method", method}})->prize_ret)
      ++won[prize->type_];

  // The gloves come with the piece that finishes them.
  EXPECT_EQ(won, (Map<Text, int>{{"common_resource", 1}, {"gloves", 1}, {"coins", 4}, {"booster", 1}}));
}

TEST_F(ServerBattle, EveryPlaceHasItsSpoils) {
  auto placeOnMap = [](int id) { return Form{{"type", "globalmap"}, {"glo_id", std::to_string(id)}}; };
  // Waits until a visitor of this kind is on the map, and wins against him. Then he is gone.
  auto beatVisitor = [&](const Text& kind) {
    orders("until visit " + kind);
    int id = FindFirst(server.player.main.time_activities_new, &TimeActivity::type_, kind)->glo_id;
    auto step = winAt(placeOnMap(id));
    EXPECT_EQ(refusal("/battle/play/", placeOnMap(id)), "unknown_place");
    return step;
  };

  // The awards for battles in the campaign, at places on the map, and against visitors.
  orders("level 40");
  EXPECT_TRUE(kinds(winAt({})->awards).ends_with("premium airstrikes "));
  EXPECT_EQ(kinds(winAt(placeOnMap(10))->awards).substr(0, 4), "ruby");
  EXPECT_TRUE(server.player.main.GetGmDatumById(10));
  EXPECT_EQ(refusal("/battle/play/", placeOnMap(13)), "low_level");
  EXPECT_EQ(kinds(beatVisitor("gold_mine")->awards), "coins ");
  EXPECT_EQ(beatVisitor("jewelry")->jewelry_box.free_open, 1);

  // After this battle, the player opens one box for free and one for a video.
  EXPECT_TRUE(beatVisitor("enemy_workshop")->box_mode);
  for (const char* method : {"free", "ads"}) {
    EXPECT_EQ(ask<ChestPartPack>("/battle/box_open", {{"method", method}})->prize_ret.size(), 1u);
    EXPECT_NE(refusal("/battle/box_open", {{"method", method}}), "");
  }

  // The tower. The opponents on the first floor have level 10, and with each floor their level rises by 2.
  EXPECT_EQ(winAt({{"type", "tower"}})->tower_box_free_open_add, 1);
  EXPECT_EQ(begin("/battle/play/", {{"type", "tower"}})->battle_data->level, 12);

  // The event map. Its battles can't be played before the event has begun.
  orders("until volcano announce|give event_tickets:3");
  EXPECT_TRUE(ask<BattlePack>("/battle/play/", {{"type", "eventmap"}, {"moo_key", "common_1"}})->no_event);
  orders("until volcano inprogress|set event_map.common_id 2");
  EXPECT_TRUE(
      kinds(winAt({{"type", "eventmap"}, {"moo_key", "common_3"}})->awards).ends_with("hunt_pass_common free_open "));
  EXPECT_EQ(begin("/battle/play/", {{"type", "eventmap"}, {"moo_key", "eventpass_1"}})->AnomalyType(),
            AnomalyType::volcano);
  EXPECT_EQ(begin("/battle/play/", {{"type", "eventmap"}, {"moo_key", "common_4"}})->AnomalyType(), AnomalyType::lava);
}

// The base class ServerBed checks after each answer that the client would show the right health and board.
TEST_F(ServerBattle, TheClientCanFollowAllAnomaliesAndArtifacts) {
  for (auto anomaly : valuesOf<AnomalyType>())
    for (int seed = 1; seed <= 2; ++seed) {
      SCOPED_TRACE(nameOf(anomaly));
      orders(fmt::format("seasoned|seed {}|anomaly {}", seed, nameOf(anomaly)));
      if (seed == 2) takeAllArtifacts();
      begin();
      useBooster(dice.pick(List<Text>{"hammer", "vortex", "paint", "aidkit"}), {{"from", "fire"}, {"to", "ice"}});
      playOut(seed);
    }
  expectSeen({"next_opp",       "you_win",     "you_lose",   "resurect_my",  "radia_bar",
              "radiation",      "antigravity", "secsys_bar", "ritual_knife", "supermutant_bar",
              "healing_potion", "lava_damage", "turret",     "artifact",     "crit",
              "bonus",          "supermutant", "block",      "dodge",        "kill",
              "scan",           "init",        "refresh",    "heal",         "recovery",
              "tick_and_deton", "spawn",       "dynamit_hp"});
}

// A chain defeats the first opponent while the bar of the anomaly "radiation" is full.
TEST_F(ServerBattle, AFullRadiationBarIsEmptyForTheNextOpponent) {
  orders(Text("level 30|anomaly radiation|") + fireBoard);
  begin();
  battle().bar = global().anomaly_radiation_limit;
  opponent().health = 1;
  opponentHealth = 1;
  auto step = drawChain(fiveFire);
  EXPECT_TRUE(find(*step, ActionType::next_opp));

  int shownBar = -1;
  for (const auto& action : step->battle_arr)
    if (action->ActionType() == ActionType::radia_bar) shownBar = action->radiation;
  EXPECT_EQ(shownBar, 0);
  EXPECT_EQ(battle().bar, 0);
}

// In a hunt, the boss has tricks, and the player picks perks against them. ServerBed checks each answer here, too.
TEST_F(ServerBattle, TheClientCanFollowAllTricksAndPicks) {
  auto tricks = valuesOf<BossBuffType>();
  auto picks = valuesOf<PlayerBuffType>();
  for (size_t round = 1; round < picks.size(); ++round) {
    auto trick = nameOf(tricks[1 + round % (tricks.size() - 1)]);
    SCOPED_TRACE(trick + " against " + nameOf(picks[round]));
    orders(fmt::format("level 30|hunt {}|trick boss_health 3|trick {} 2|pick {} 2", 1 + round % 10, trick,
                       nameOf(picks[round])));
    EXPECT_TRUE(begin("/battle/hunt_play")->GetCountBossBuff(enumOf<BossBuffType>(trick)));
    playOut();
  }

  // All of them at once.
  orders("hunt 10");
  for (size_t i = 1; i < tricks.size(); ++i) orders("trick " + nameOf(tricks[i]));
  for (size_t i = 1; i < picks.size(); ++i) orders("pick " + nameOf(picks[i]));
  begin("/battle/hunt_play");
  playOut();
  expectSeen({"boss_vortex", "line_x_soft_blocks", "boss_mine_field", "mine", "boss_create_soft_blocks",
              "boss_poison_blocks", "aidkit", "boss_turn_health_recovery", "boss_rage_health_recovery",
              "soft_blocks_start_destroy", "soft_blocks_turn_destroy", "vampiric", "reflection"});
}

// The boss has two tricks, Payback (`boss_hits_to_serial`) and the Big One (`boss_crushing_hit`), and a counter
// for each of them. The client shows the counters, and resets them by the same rules as the server.
TEST_F(ServerBattle, PaybackAndTheBigOneComeWhenTheirCountersAreFull) {
  orders(Text("level 30|hunt 1|trick boss_hits_to_serial|trick boss_crushing_hit|") + fireBoard);
  begin("/battle/hunt_play");
  battle().hero.perks.clear();  // so that only the spread of the damage is random

  // Payback is due after 15 hits of the player, and the Big One after four turns of the boss. So with the five hits
  // of this chain, both come now.
  battle().payback_count = 10;
  battle().crush_count = 4;
  auto step = drawChain(fiveFire);
  ASSERT_EQ(step->battle_arr.size(), 7u);
  const auto& bigOne = *step->battle_arr[5];
  const auto& payback = *step->battle_arr[6];
  EXPECT_NEAR(static_cast<double>(bigOne.damage) / opponent().damage, 1.5, 0.08);
  EXPECT_NEAR(static_cast<double>(payback.damage) / opponent().damage, 0.5, 0.03);

  // A turn that ends with the Big One wouldn't be counted. But this turn ends with Payback, so it is the first of
  // the next four.
  EXPECT_EQ(battle().payback_count, 0);
  EXPECT_EQ(battle().crush_count, 1);
  EXPECT_EQ(step->cycle, 1);
}

TEST_F(ServerBattle, RivalsAnswerTheSecondMoveWithTwoOfTheirOwn) {
  orders("level 14");
  auto start = begin("/battle/pvp_play", {{"id", "1"}});
  EXPECT_EQ(start->nick_opp, "Grandma Tackle");
  EXPECT_EQ(start->es_helmet_vis_opp, 0) << "the helmet would hide her face";

  // After the player's second move, the rival draws two chains. The board changes after each, and the next chain
  // must be possible on the new board.
  EXPECT_EQ(drawAnyChain()->path_opp_1, "");
  auto second = drawAnyChain();
  auto board = BattleGrid(second->ret_map);
  EXPECT_EQ(second->turn, 2);
  EXPECT_TRUE(board.isChain(cellsOf(second->path_opp_1)));
  EXPECT_TRUE(BattleGrid(second->ret_map_opp_1).isChain(cellsOf(second->path_opp_2)));

  auto last = playOut();
  EXPECT_TRUE(last->IsFistLeague());
  EXPECT_EQ(last->rating, 25);
  EXPECT_EQ(server.player.main.arena_tickets, 5u);

  // Whoever leaves a battle loses rating.
  begin("/battle/pvp_play", {{"id", "20"}});
  server.ask("/battle/exit");
  EXPECT_EQ(profile().rating, 15);

  // In duels, both sides have gadgets and artifacts. A victory brings trophies.
  for (int seed = 1; seed <= 4; ++seed) {
    orders(fmt::format("seed {}|level 40|duel", seed));
    takeAllArtifacts();
    begin("/battle/duel_play");
    opponent().artifacts[static_cast<size_t>(ArtifactType::ankh)] = 20;
    EXPECT_EQ(playOut()->trophies_add > 0, battle().stage == BattleStage::won);
  }
  expectSeen({"hit_opp_gadget", "resurect_opp", "resurect_my"});
}

TEST_F(ServerBattle, TheSameSeedGivesTheSameGame) {
  auto play = [&](int seed) {
    dice = Dice(1);
    orders(fmt::format("seed {}|level 20", seed));
    begin();
    return writeJson(*playOut());
  };
  EXPECT_EQ(play(5), play(5));
  EXPECT_NE(play(5), play(6));
}

// Plays stages of the campaign until the player wins them. Each chain is the longest of `triedChains` random ones: 6
// for an average player, and 60 for a very good one.
TEST_F(ServerBattle, AsStagesGetHarderEachCanStillBeWon) {
  const char* asked = std::getenv("KESTROW_BALANCE");
  int stages = asked ? std::atoi(asked) : 3;
  List<int> levels{1, 10, 30};
  if (asked) levels = {1, 5, 9, 10, 19, 20, 29, 30, 49, 50, 59, 60};

  for (int level : levels) {
    for (int triedChains : {6, 60}) {
      int battles = 0;
      int turns = 0;
      int wonAtFirstTry = 0;
      uint64_t figures = 0;
      for (int stage = 0; stage < stages; ++stage) {
        orders(fmt::format("seed {}|level {}", stage, level));

        // Fight until the player wins a battle, which raises his level.
        constexpr int mostTries = 59;  // far more than players need; a stage that can't be won must end the test
        int tries = 0;
        while (profile().level == level) {
          ++tries;
          ASSERT_LE(tries, mostTries);
          server.player.main.energy->count = 30;
          begin();
          playOut(triedChains);
          turns += battle().turns;
        }
        battles += tries;
        if (tries == 1) ++wonAtFirstTry;
        figures += tally(server.player, Feat::figure, Period::ever);
      }

      if (asked)
        fmt::print(
            "level {:2} hero {}/{:.0f} chains tried {:2}: {:.1f} tries, {} % at the first, {:.0f} turns, {:.1f} "
            "figures a "
            "chain\n",
            level, battle().hero.full_health, battle().hero.damage, triedChains, 1.0 * battles / stages,
            100 * wonAtFirstTry / stages, 1.0 * turns / battles, static_cast<double>(figures) / turns);

      // A player of level 1 always wins, so he needs only one battle for each stage.
      if (level == 1) EXPECT_EQ(battles, stages);
    }
  }
}
