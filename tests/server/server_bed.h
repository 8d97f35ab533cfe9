// The test bed for the server's rules. It sends requests to the server, without a client:
//
//   ServerBed bed;
//   bed.orders("level 20|seed 1");            // orders for the server (docs/server.md), with "|" between them
//   bed.begin();                              // starts a battle of the campaign
//   auto lastStep = bed.playOut();            // plays it to its end
//
// The orders `level`, `fresh` and `seasoned` always begin with a new player.
//
// After each answer in a battle, the bed computes the health of both fighters and the board as the client would. The
// test fails if the server has other values.
#pragma once
#include <gtest/gtest.h>

#include <set>

#include "game/battle/battle_send_server_data.h"
#include "server/battle/grid.h"
#include "server/battle/state.h"
#include "server/common.h"
#include "tests/frames.h"

class ServerBed {
 public:
  void orders(const Text& lines) {
    for (const auto& line : StringExtensions::ToStrings(lines, '|')) server.order(line);
  }
  // Returns the answer to a request. Throws if the server refuses the request.
  template <class Pack>
  Ptr<Pack> ask(const Text& path, const Form& form = {}) {
    auto text = server.ask(path, form);
    if (text.starts_with(R"({"error")")) throw std::runtime_error(path + ": " + text);
    return readAnswer<Pack>(text);
  }
  // Returns why the server refuses a request, or an empty text if the server accepts it.
  Text refusal(const Text& path, const Form& form = {}) {
    // A refusal is, for example, {"error": 1, "type": "no_ruby", "message": ""}.
    auto table = readTable(server.ask(path, form));
    bool isRefusal = table && table->size() == 3 && table->front().first == "error";
    if (!isRefusal) return "";

    const auto& [name, reason] = (*table)[1];
    return reason;
  }

  // ---- The state in the server

  Battle& battle() { return server.player.state<Battle>(); }
  Fighter& opponent() { return battle().opponents[static_cast<size_t>(battle().index)]; }
  Profile& profile() { return *server.player.main.profile; }
  BattleGrid grid() { return BattleGrid(battle().map, battle().marks); }
  bool isRunning() { return battle().stage == BattleStage::running; }

  // ---- Battles

  // Starts a battle. By default, this is the next one of the campaign.
  Ptr<BattlePack> begin(const Text& path = "/battle/play/", const Form& form = {}) {
    auto start = ask<BattlePack>(path, form);

    const auto& data = *start->battle_data;
    myHealth = static_cast<int64_t>(data.health_my);
    opponentHealth = static_cast<int64_t>(data.health_opp);
    map = data.map;

    if (data.type_ == "hunt") prefix_ = "hunt_";
    else if (battle().isAgainstRival()) prefix_ = "pvp_";
    else prefix_ = "";

    playActions(start->battle_arr);
    return start;
  }

  // Draws this chain, for example "0:0,1:0,2:0". A cell is written as "column:row".
  Ptr<BattleStepPack> drawChain(const Text& path) {
    auto step = ask<BattleStepPack>("/battle/" + prefix_ + "turn", {{"path", path}});

    // Against a rival (another player, in the arena or in a duel), the answer can also contain one or two chains of
    // his. The map after the last chain is the current one.
    if (!step->ret_map_opp_2.empty()) map = step->ret_map_opp_2;
    else if (!step->ret_map_opp_1.empty()) map = step->ret_map_opp_1;
    else map = step->ret_map;

    playActions(step->battle_arr);
    return step;
  }
  // Draws the longest of `tries` random chains. With 6 tries, this plays about as well as an average player, and
  // with 3 a little worse.
  Ptr<BattleStepPack> drawAnyChain(int tries = 3) {
    while (true) {
      auto path = grid().bestChain(tries, dice);
      if (!path.empty()) return drawChain(textOf(path));

      // No chain is possible, so the server gives the board new figures.
      map = ask<BattleStepPack>("/battle/auto_vortex")->ret_map;
    }
  }
  Ptr<BattleStepPack> useGadget(const Text& colour) {
    auto step = ask<BattleStepPack>("/battle/" + prefix_ + "use_gadget", {{"slot", colour}});
    playActions(step->battle_arr);
    return step;
  }
  Ptr<BattleStepPack> revive(const Text& currency) {
    auto step = ask<BattleStepPack>("/battle/revive", {{"currency", currency}});
    playActions(step->battle_arr);
    return step;
  }
  Ptr<BattleBoosterPack> useBooster(const Text& keyword, Form form = {}) {
    form.emplace_back("keyword", keyword);
    auto answer = ask<BattleBoosterPack>("/battle/use_booster", form);

    map = answer->ret_map;
    if (keyword == "aidkit" || answer->IsHeal()) myHealth = answer->health_my;
    if (answer->health_opp >= 0) opponentHealth = answer->health_opp;

    playActions(answer->battle_arr);
    return answer;
  }

  // Fires a gadget if one is charged. Otherwise draws a chain.
  Ptr<BattleStepPack> move(int triedChains = 3) {
    const auto& hero = battle().hero;
    for (size_t slot = 0; slot < hero.gadgets.size(); ++slot) {
      bool isCharged = hero.gadgets[slot] > 0 && hero.charges[slot] >= hero.needs[slot];
      if (isCharged) return useGadget(nameOf(static_cast<FigureType>(slot)));
    }
    return drawAnyChain(triedChains);
  }
  // Moves until the battle is over. Returns the answer to the last move.
  Ptr<BattleStepPack> playOut(int triedChains = 3) {
    constexpr int mostMoves = 300;
    for (int moves = 0; moves < mostMoves; ++moves) {
      auto step = move(triedChains);
      if (!isRunning()) return step;
    }
    throw std::runtime_error("the battle doesn't end");
  }

  Frames frames;
  GameServer server;
  Dice dice{1};

  // The state of the battle according to the server's answers.
  int64_t myHealth = 0;
  int64_t opponentHealth = 0;
  Text map;

  std::set<Text> seen;  // the names of all actions, kinds of hits, specials, modes and buffs in the answers

 private:
  // Plays the actions of an answer as the client does, then compares the result with the server's battle.
  void playActions(const List<Ptr<BattleArr>>& actions) {
    using enum ActionType;
    bool isOver = false;
    bool hasHealed = false;
    for (const auto& action : actions) {
      auto type = action->ActionType();
      EXPECT_FALSE(isOver) << action->action << " comes after the end";
      EXPECT_TRUE(isPlayed(type)) << action->action << " in a battle of the kind " << prefix_;
      EXPECT_FALSE(hasHealed && type == hit_opp) << "after a healing, the client doesn't show a hit of the opponent";
      seen.insert(
          {action->action, action->type_, action->special, action->special_opp, action->mode, action->buff_key});

      takeDamage(*action);
      if (action->IsHealthMy()) myHealth = action->health_my;
      if (action->IsHealthOpp()) opponentHealth = action->health_opp;
      if (!action->ret_map.empty()) map = action->ret_map;

      if (type == healing_potion || type == aidkit) hasHealed = true;
      // An answer has no further actions after the hero was revived, except in a battle against a rival.
      bool endsByResurrection = type == resurect_my && prefix_ != "pvp_";
      isOver = type == next_opp || type == you_win || type == you_lose || endsByResurrection;
    }
    expectServersBattle();
  }

  // If the action is a hit, takes its damage from the health of the fighter who is hit.
  void takeDamage(const BattleArr& action) {
    using enum ActionType;
    auto type = action.ActionType();
    auto damage = static_cast<int64_t>(action.damage);
    if (type == hit_my) {  // the hero hits
      EXPECT_FALSE(action.IsHealthOpp());
      opponentHealth = std::max<int64_t>(opponentHealth - damage, 0);
    } else if (type == hit_opp || type == hit_opp_gadget) {
      EXPECT_FALSE(action.IsHealthMy());
      myHealth = std::max<int64_t>(myHealth - damage, 0);
    }
  }

  // Expects that the health and the map that the bed has computed from the answers are those of the server's battle.
  void expectServersBattle() {
    EXPECT_EQ(myHealth, battle().hero.health);
    EXPECT_EQ(opponentHealth, opponent().health);
    EXPECT_EQ(map, battle().map);

    auto board = grid();
    EXPECT_TRUE(board.with(FigureType::none).empty()) << map;
    for (auto at : board.where(&Square::isBlock))
      EXPECT_TRUE(board.hasNoBlockBeside(at) || board[at].token == FigureType::volcano) << map;
  }

  // Returns whether the client can play this action in a battle of this kind. The client ends the
  // playback at any other action.
  bool isPlayed(ActionType type) const {
    using enum ActionType;
    const List<ActionType> always{hit_my,      hit_opp,      you_lose, you_win,
                                  resurect_my, ritual_knife, artifact, healing_potion};
    const List<ActionType> inHunt{revive, boss_buff, aidkit, my_buff, mine};
    const List<ActionType> inCampaign{next_opp,  revive,     anomaly,         antigravity, radia_bar,
                                      radiation, secsys_bar, supermutant_bar, lava_damage, turret};

    if (always.has(type)) return true;
    if (prefix_ == "pvp_") return type == hit_opp_gadget || type == resurect_opp;
    if (prefix_ == "hunt_") return inHunt.has(type);
    return inCampaign.has(type);
  }

  // How the names of the battle's requests begin: "hunt_" in a hunt, "pvp_" against a rival, and "" in the campaign.
  Text prefix_;
};
