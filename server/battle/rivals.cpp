// Against another player's hero, in the arena or in a duel: two moves each, on one board.
#include "server/arena.h"
#include "server/battle/fight.h"
#include "server/clans/membership.h"
#include "server/common/other_players.h"
#include "server/duels/duel.h"
#include "server/hero/bonuses.h"

namespace {
constexpr int walksTried = 16;
constexpr size_t grandmasChain = 2;

Fighter rivalFighter(const MainPack& hero, const BonusPlayer& bonuses) {
  auto fighter = fighterOf(hero, bonuses);
  fighter.health = fighter.full_health = fighter.share(100 + global().pvp_battle_health_up_prcnt);
  for (auto type : valuesOf<ArtifactType>())
    if (type != ArtifactType::ankh && type != ArtifactType::ritual_knife && type != ArtifactType::healing_potion)
      fighter.useUp(type);
  return fighter;
}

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

// With a head start the hero is stronger in the arena, and his rival weaker in a duel.
void beginAgainst(GameServer& server, BattleType type, int id, BattlePack& answer, bool hasHeadStart) {
  auto& player = server.player;
  auto rival = sheetOf(player, id);
  auto mine = bonusesOf(player.main), his = bonusesOf(rival);
  mine.SetEnemyBonus(his);
  his.SetEnemyBonus(mine);
  bool isArena = type == BattleType::pvp;
  if (hasHeadStart && isArena) mine.ArenaAddHD(global().arena_add_hd_prcnt);
  if (hasHeadStart && !isArena) his.ArenaSubHD(global().duels_weaking_hd_prcnt);
  Battle battle{.kind = type, .level = player.level(), .place = id, .location = isArena ? "arena" : "open_sea"};
  battle.hero = rivalFighter(player.main, mine);
  battle.opponents = {rivalFighter(rival, his)};
  battle.is_gentle = id == grandmaTackle;
  begin(server, battle, answer);
  tellRival(rival, answer);
}

void fireChargedGadget(Fight& fight, int move) {
  auto& rival = fight.opponent();
  for (auto colour : colours)
    if (auto slot = static_cast<size_t>(colour); rival.gadgets[slot] > 0 && rival.charges[slot] >= rival.needs[slot])
      return fight.fireGadget(rival, fight.hero, colour, move);
}

void drawChain(Fight& fight, int move) {
  auto path = fight.grid.bestChain(walksTried, fight.chance);
  if (path.empty()) return;
  if (fight.battle.is_gentle) path.resize(grandmasChain);
  auto chain = fight.grid.take(path);
  fight.grid.settle(fight.chance);
  (move == 1 ? fight.answer.path_opp_1 : fight.answer.path_opp_2) = textOf(path);
  (move == 1 ? fight.answer.ret_map_opp_1 : fight.answer.ret_map_opp_2) = fight.grid.map();
  fight.strikeChain(fight.opponent(), fight.hero, chain, move);
}
}  // namespace

// The egg timer takes his first move.
void rivalMoves(Fight& fight) {
  for (int move = fight.isOn(BoosterType::clock) ? 2 : 1; move <= 2 && fight.isRunning(); ++move) {
    fireChargedGadget(fight, move);
    fight.settleFall();
    if (!fight.isRunning()) return;
    drawChain(fight, move);
    fight.settleFall();
  }
  fight.drinkBroth();
}

Awards winAgainstRival(Fight& fight) {
  auto& server = fight.server;
  auto& answer = fight.answer;
  if (fight.battle.kind == BattleType::duel) {
    answer.trophies_add = global().duels_battle_win_trophy_cnt;
    winInDuel(server);
    return {};
  }
  winInArena(server, fight.battle.place, answer);
  return {};
}

void loseToRival(GameServer& server, BattleStepPack& answer) {
  const auto& battle = server.player.state<Battle>();
  if (battle.kind == BattleType::pvp) loseInArena(server, battle.place, answer);
}

ENDPOINT("/battle/pvp_play", BattlePVPPost, BattlePack) {
  int id = StringExtensions::ToInt(post.id);
  leaveBattle(server);
  beginAgainst(server, BattleType::pvp, id, answer, enterArena(server, id));
}

ENDPOINT("/battle/duel_play", NoForm, BattlePack) {
  auto rival = attackInDuel(server);
  beginAgainst(server, BattleType::duel, rival.id, answer, rival.isWeakened);
}
