// Battles against the hero of another player, in the arena or in a duel. Both fighters use the same board and
// have two moves in each round.
#include "server/arena.h"
#include "server/battle/fight.h"
#include "server/clans/membership.h"
#include "server/common/other_players.h"
#include "server/duels/duel.h"
#include "server/hero/bonuses.h"

namespace {
constexpr int chainsTried = 16;      // the rival plays the longest of so many random chains
constexpr size_t shortestChain = 2;  // a single figure is no chain

// Returns whether this rival is Grandma Tackle, against whom the player fights in his first arena battles.
bool isForBeginners(int rivalId) { return rivalId == grandmaTackle; }

// Returns a hero as a fighter in a battle between two heroes. Both have more health than in other battles.
Fighter fighterAgainstRival(const MainPack& hero, const BonusPlayer& bonuses) {
  auto fighter = fighterOf(hero, bonuses);
  fighter.full_health = fighter.shareOfHealth(100 + global().pvp_battle_health_up_prcnt);
  fighter.health = fighter.full_health;

  // Only three of the artifacts work against a rival.
  for (auto type : valuesOf<ArtifactType>()) {
    bool works =
        type == ArtifactType::ankh || type == ArtifactType::ritual_knife || type == ArtifactType::healing_potion;
    if (!works) fighter.useUp(type);  // an artifact that is used up has no effect
  }
  return fighter;
}

// Writes the rival's name, look and items to the answer.
void tellRival(const MainPack& rival, BattlePack& answer) {
  const auto& profile = *rival.profile;
  answer.nick_opp = profile.nick;
  answer.skin_opp = profile.Skin();
  answer.gadgets_opp = rival.GetWearingGadgets();
  answer.equipment_opp = rival.GetWearingEquipment();
  answer.gloves_id_opp = std::max(profile.GlovesId(), 0);
  answer.banner_id_opp = std::max(profile.banner_id, 0);
  answer.banner_vis_opp = profile.banner_vis;
  answer.es_helmet_vis_opp = profile.es_helmet_vis;
  answer.es_armor_vis_opp = profile.es_armor_vis;
  answer.es_boots_vis_opp = profile.es_boots_vis;
  answer.battle_data->level_opp = profile.level;
}

// Gives the player the advantage that he has bought for this battle. In the arena, it makes his hero stronger. In
// a duel, it makes the rival weaker.
void giveHeadStart(bool isArena, BonusPlayer& playerBonuses, BonusPlayer& rivalBonuses) {
  if (isArena) playerBonuses.ArenaAddHD(global().arena_add_hd_prcnt);
  else rivalBonuses.ArenaSubHD(global().duels_weaking_hd_prcnt);
}

// Lets each hero's bonuses weaken the other hero. The bonuses that weaken a hero are never lowered themselves, so
// the order of the calls doesn't matter.
void weakenEachOther(BonusPlayer& playerBonuses, BonusPlayer& rivalBonuses) {
  playerBonuses.SetEnemyBonus(rivalBonuses);
  rivalBonuses.SetEnemyBonus(playerBonuses);
}

// Prepares the battle between the player's hero and the rival's. `hasHeadStart` tells whether the player has
// bought an advantage for this battle.
Battle battleAgainst(const Player& player, const MainPack& rival, BattleType type, bool hasHeadStart) {
  auto playerBonuses = bonusesOf(player.main);
  auto rivalBonuses = bonusesOf(rival);
  weakenEachOther(playerBonuses, rivalBonuses);

  bool isArena = type == BattleType::pvp;
  if (hasHeadStart) giveHeadStart(isArena, playerBonuses, rivalBonuses);

  Battle battle{.kind = type, .level = player.level(), .location = isArena ? "arena" : "open_sea"};
  battle.hero = fighterAgainstRival(player.main, playerBonuses);
  battle.opponents = {fighterAgainstRival(rival, rivalBonuses)};
  return battle;
}

// Starts a battle against the player with this id.
void beginAgainstRival(GameServer& server, BattleType type, int id, BattlePack& answer, bool hasHeadStart) {
  auto rival = sheetOf(server.player, id);
  auto battle = battleAgainst(server.player, rival, type, hasHeadStart);
  battle.place = id;
  battle.is_gentle = isForBeginners(id);
  beginBattle(server, battle, answer);
  tellRival(rival, answer);
}

// Lets the rival shoot with one of his charged gadgets, if there is one. `move` is 1 or 2, because the rival has
// two moves in a row. The client needs this number to show the shot in the right move.
void useChargedGadget(Fight& fight, int move) {
  auto& rival = fight.opponent();
  for (auto colour : colours) {
    auto slot = static_cast<size_t>(colour);
    bool isCharged = rival.hasGadget(slot) && rival.charges[slot] >= rival.needs[slot];
    if (!isCharged) continue;

    fight.attackWithGadget(rival, fight.hero, colour, move);
    return;
  }
}

// Writes the rival's chain, and the board after this chain, to the answer. `move` is 1 or 2.
void tellRivalChain(Fight& fight, int move, const Cells& path) {
  auto& answer = fight.answer;
  if (move == 1) {
    answer.path_opp_1 = textOf(path);
    answer.ret_map_opp_1 = fight.grid.map();
  } else {
    answer.path_opp_2 = textOf(path);
    answer.ret_map_opp_2 = fight.grid.map();
  }
}

// Chooses a chain for the rival and attacks the player's hero with it. The rival for beginners cuts each chain down
// to the shortest possible one.
void playRivalChain(Fight& fight, int move) {
  auto path = fight.grid.bestChain(chainsTried, fight.dice);
  if (path.empty()) return;

  if (isForBeginners(fight.battle.rivalId())) path.resize(shortestChain);

  auto chain = fight.grid.take(path);
  fight.grid.settle(fight.dice);
  tellRivalChain(fight, move, path);
  fight.attackWithChain(fight.opponent(), fight.hero, chain, move);
}
}  // namespace

// Plays the two moves of the rival. In each move, he can use a gadget and draws a chain.
void playRivalMoves(Fight& fight) {
  bool missesFirstMove = fight.isActive(BoosterType::clock);
  int firstMove = missesFirstMove ? 2 : 1;
  for (int move = firstMove; move <= movesInRound; ++move) {
    useChargedGadget(fight, move);
    fight.handleKnockout();
    if (!fight.isRunning()) return;

    playRivalChain(fight, move);
    fight.handleKnockout();
    if (!fight.isRunning()) return;
  }
}

void winAgainstRival(Fight& fight) {
  int rivalId = fight.battle.rivalId();
  if (fight.battle.kind == BattleType::duel) {
    fight.answer.trophies_add = global().duels_battle_win_trophy_cnt;
    winInDuel(fight.server);
  } else {
    winInArena(fight.server, rivalId, fight.answer);
  }
}

void loseToRival(GameServer& server, BattleStepPack& answer) {
  const auto& battle = server.player.state<Battle>();
  int rivalId = battle.rivalId();
  if (battle.kind == BattleType::pvp) loseInArena(server, rivalId, answer);
}

ENDPOINT("/battle/pvp_play", GameServer& server, const BattlePVPPost& post, BattlePack& answer) {
  int id = StringExtensions::ToInt(post.id);
  leaveBattle(server);
  enterArena(server, id);
  bool hasHeadStart = useUpBoughtHealth(server.player);
  beginAgainstRival(server, BattleType::pvp, id, answer, hasHeadStart);
}

ENDPOINT("/battle/duel_play", GameServer& server, const NoForm&, BattlePack& answer) {
  auto rival = attackInDuel(server);
  beginAgainstRival(server, BattleType::duel, rival.id, answer, rival.isWeakened);
}
