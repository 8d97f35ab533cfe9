// Plays battles against the server's rules, without a client, and follows every answer as the client would: it
// subtracts what is dealt, takes what is told, and afterwards holds its numbers and its board against the server's own.
#pragma once
#include <gtest/gtest.h>

#include <set>

#include "game/battle/battle_send_server_data.h"
#include "server/battle/grid.h"
#include "server/battle/state.h"
#include "server/common.h"
#include "tests/frames.h"

// The helpers send requests or orders to the server. Those that play a battle hand the listed
// actions to `follow`, which replays them on `myHealth`, `hisHealth` and `map` and then compares
// these with the server's battle. `begin` has to come first, because it sets the starting numbers
// and the prefix that later requests and checks depend on. `move` and `playOut` build on the
// single steps to play a battle without a script.
class Ringside {
 public:
  void orders(const Text& lines) {
    for (const auto& line : StringExtensions::ToStrings(lines, '|')) server.order(line);
  }
  template <class Pack>
  Ptr<Pack> ask(const Text& path, const Form& form = {}) {
    auto text = server.ask(path, form);
    // An error is known by its opening characters alone. Throwing here means that callers only
    // ever get a pack of the type they asked for.
    if (text.starts_with(R"({"error")")) throw std::runtime_error(path + ": " + text);
    return readAnswer<Pack>(text);
  }
  Text refusal(const Text& path, const Form& form = {}) {
    auto table = readTable(server.ask(path, form));
    // A refusal is a table of exactly three entries that starts with "error", and its second entry
    // holds the reason. Anything else gives an empty text, which the tests read as accepted.
    return table && table->size() == 3 && table->front().first == "error" ? (*table)[1].second : "";
  }

  Battle& battle() { return server.player.state<Battle>(); }
  Fighter& opponent() { return battle().opponents[static_cast<size_t>(battle().index)]; }
  Profile& profile() { return *server.player.main.profile; }
  BattleGrid grid() { return BattleGrid(battle().map, battle().marks); }
  bool isRunning() { return battle().stage == BattleStage::running; }

  Ptr<BattlePack> begin(const Text& path = "/battle/play/", const Form& form = {}) {
    auto start = ask<BattlePack>(path, form);
    const auto& data = *start->battle_data;
    myHealth = static_cast<int64_t>(data.health_my);
    hisHealth = static_cast<int64_t>(data.health_opp);
    map = data.map;
    // The prefix must be set before `follow`, which uses it to judge the actions. With "hunt_", a
    // chain goes to "/battle/hunt_turn".
    prefix_ = data.type_ == "hunt" ? "hunt_" : battle().isAgainstRival() ? "pvp_" : "";
    follow(start->battle_arr);
    return start;
  }

  Ptr<BattleStepPack> chain(const Text& path) {
    auto step = ask<BattleStepPack>("/battle/" + prefix_ + "turn", {{"path", path}});
    // The latest board that the answer tells wins. An action may still replace it with its own
    // board in `follow`.
    map = !step->ret_map_opp_2.empty()   ? step->ret_map_opp_2
          : !step->ret_map_opp_1.empty() ? step->ret_map_opp_1
                                         : step->ret_map;
    return follow(step);
  }
  // The longest of so many random ones: six make an average player.
  Ptr<BattleStepPack> chain(int walks = 3) {
    for (;;) {
      // The walks use this class's own dice, which start from a fixed seed, so they draw nothing
      // from the server's.
      auto path = grid().bestChain(walks, [this](int below) { return dice.below(static_cast<size_t>(below)); });
      if (!path.empty()) return chain(textOf(path));
      // Without a chain on the board, the server is asked for another board and the search starts
      // again.
      map = ask<BattleStepPack>("/battle/auto_vortex")->ret_map;
    }
  }
  Ptr<BattleStepPack> gadget(const Text& colour) {
    return follow(ask<BattleStepPack>("/battle/" + prefix_ + "use_gadget", {{"slot", colour}}));
  }
  Ptr<BattleStepPack> revive(const Text& currency) {
    return follow(ask<BattleStepPack>("/battle/revive", {{"currency", currency}}));
  }
  Ptr<BattleBoosterPack> booster(const Text& keyword, Form form = {}) {
    form.emplace_back("keyword", keyword);
    auto answer = ask<BattleBoosterPack>("/battle/use_booster", form);
    map = answer->ret_map;
    // Other boosters leave the player's followed health alone, whatever the answer says. A
    // negative `health_opp` means that the opponent's isn't told.
    if (keyword == "aidkit" || answer->IsHeal()) myHealth = answer->health_my;
    if (answer->health_opp >= 0) hisHealth = answer->health_opp;
    follow(answer->battle_arr);
    return answer;
  }

  // A charged gadget, else a chain.
  Ptr<BattleStepPack> move(int walks = 3) {
    const auto& hero = battle().hero;
    // The slot's number is also its colour's number in `FigureType`. The first charged slot wins,
    // so lower colours go first.
    for (size_t slot = 0; slot < hero.gadgets.size(); ++slot)
      if (hero.gadgets[slot] > 0 && hero.charges[slot] >= hero.needs[slot])
        return gadget(nameOf(static_cast<FigureType>(slot)));
    return chain(walks);
  }
  Ptr<BattleStepPack> playOut(int walks = 3) {
    constexpr int mostMoves = 300;
    // The move is made before the check, so the returned step is the one that ended the battle.
    for (int moves = 0; moves < mostMoves; ++moves)
      if (auto step = move(walks); !isRunning()) return step;
    throw std::runtime_error("the battle doesn't end");
  }

  Frames frames;
  GameServer server;
  Dice dice{1};
  int64_t myHealth = 0, hisHealth = 0;
  Text map;
  std::set<Text> seen;  // actions, kinds of hits, specials, modes and buffs

 private:
  Ptr<BattleStepPack> follow(Ptr<BattleStepPack> step) {
    follow(step->battle_arr);
    return step;
  }

  void follow(const List<Ptr<BattleArr>>& actions) {
    bool isOver = false, hasHealed = false;
    for (const auto& action : actions) {
      using enum ActionType;
      auto type = action->ActionType();
      EXPECT_FALSE(isOver) << action->action << " comes after the end";
      EXPECT_TRUE(isPlayed(type)) << action->action << " in a battle of the kind " << prefix_;
      EXPECT_FALSE(hasHealed && type == hit_opp) << "a heal swallows this blow";
      seen.insert(
          {action->action, action->type_, action->special, action->special_opp, action->mode, action->buff_key});
      auto damage = static_cast<int64_t>(action->damage);
      // `hit_my` is the player's blow and hurts the opponent. The blow must not tell the victim's
      // health, so that it has to follow from the damage: 30 health less 50 damage gives 0, not
      // -20.
      if (type == hit_my) {
        EXPECT_FALSE(action->IsHealthOpp());
        hisHealth = std::max<int64_t>(hisHealth - damage, 0);
      } else if (type == hit_opp || type == hit_opp_gadget) {
        EXPECT_FALSE(action->IsHealthMy());
        myHealth = std::max<int64_t>(myHealth - damage, 0);
      }
      hasHealed |= type == healing_potion || type == aidkit;
      // A health that is told replaces the calculated one, so this has to come after the
      // subtraction.
      if (action->IsHealthMy()) myHealth = action->health_my;
      if (action->IsHealthOpp()) hisHealth = action->health_opp;
      if (!action->ret_map.empty()) map = action->ret_map;
      // `resurect_my` ends the list except against a rival, where more actions may follow it.
      isOver = type == next_opp || type == you_win || type == you_lose || (type == resurect_my && prefix_ != "pvp_");
    }
    // The server's battle already stands at the end of the whole answer, so the comparison has to
    // wait until the last action is replayed.
    EXPECT_EQ(myHealth, battle().hero.health);
    EXPECT_EQ(hisHealth, opponent().health);
    EXPECT_EQ(map, battle().map);
    auto board = grid();
    EXPECT_TRUE(board.with(FigureType::none).empty()) << map;
    for (auto at : board.where(&Square::isBlock))
      EXPECT_TRUE(board.hasRoomForBlock(at) || board[at].token == FigureType::volcano) << map;
  }

  // Any other would end the playback there.
  bool isPlayed(ActionType type) const {
    using enum ActionType;
    // These kinds are allowed in every battle. The lists below add those for a rival, for a hunt
    // and for the remaining battles, whose prefix is empty.
    if (List<ActionType>{hit_my, hit_opp, you_lose, you_win, resurect_my, ritual_knife, artifact, healing_potion}.has(
            type))
      return true;
    if (prefix_ == "pvp_") return type == hit_opp_gadget || type == resurect_opp;
    if (prefix_ == "hunt_") return List<ActionType>{revive, boss_buff, aidkit, my_buff, mine}.has(type);
    return List<ActionType>{next_opp,  revive,     anomaly,         antigravity, radia_bar,
                            radiation, secsys_bar, supermutant_bar, lava_damage, turret}
        .has(type);
  }

  Text prefix_;
};
