// Against another player's hero, in the arena or in a duel: two moves each, on one board.
#include "game/config/files/leagues_setting_data.h"
#include "server/battle/fight.h"
#include "server/harbour/sailors.h"
#include "server/hero/bonuses.h"

STATE(rivals, RivalState);

namespace {
constexpr int walksTried = 16;
constexpr size_t grandmasChain = 2;

Fighter rivalFighter(const MainPack& hero, const BonusPlayer& bonuses) {
  auto fighter = fighterOf(hero, bonuses);
  fighter.health = fighter.full_health = fighter.share(100 + global().pvp_battle_health_up_prcnt);
  for (auto type : valuesOf<ArtifactType>())
    if (type != ArtifactType::ankh && type != ArtifactType::ritual_knife && type != ArtifactType::healing_potion) fighter.useUp(type);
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

void beginAgainst(GameServer& server, BattleType type, int id, BattlePack& answer) {
  auto& player = server.player;
  auto& state = player.state<RivalState>();
  auto rival = heroOf(sailor(id));
  auto mine = bonusesOf(player.main), his = bonusesOf(rival);
  mine.SetEnemyBonus(his);
  his.SetEnemyBonus(mine);
  bool isArena = type == BattleType::pvp;
  if (isArena && std::exchange(state.is_health_up, false)) mine.ArenaAddHD(global().arena_add_hd_prcnt);
  if (!isArena && std::exchange(state.is_weakened, false)) his.ArenaSubHD(global().duels_weaking_hd_prcnt);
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

// The step in which this rating stands.
const LeagueData& stepAt(int rating) {
  const auto& steps = config<LeaguesSettingData>().items;
  return **std::find_if(steps.rbegin(), steps.rend(), [rating](const auto& step) { return step->rating_need <= rating; });
}

void changeRating(Player& player, int by, int marks, BattleStepPack& answer) {
  auto& profile = *player.main.profile;
  player.state<RivalState>().last_rating_add = answer.rating_add = std::max(by, -profile.rating);
  answer.rating = profile.rating += answer.rating_add;
  answer.valor_marks_add = marks;
  stock(player, ResourceType::valor_marks) += static_cast<uint64_t>(marks);
  answer.rating_boosters = static_cast<int32_t>(stock(player, ResourceType::rating_booster));
}

// Every step pays once; the first league brings the first tickets, which the client shows by itself.
void climbLeagues(GameServer& server, int ratingBefore, BattleStepPack& answer) {
  auto& profile = *server.player.main.profile;
  auto& best = server.player.state<RivalState>().best_rating;
  if (profile.league > 0) best = std::max(best, ratingBefore);
  else stock(server.player, ResourceType::tickets) += static_cast<uint64_t>(global().arena_init_tickets);
  for (const auto& step : config<LeaguesSettingData>().items) {
    if (step->rating_need <= best || step->rating_need > profile.rating) continue;
    give(server, step->award_key + ":" + step->award_value);
    answer.pvp_awards.push_back(make<LeagueAward>(LeagueAward{.key = step->award_key, .val = step->award_value}));
  }
  best = std::max(best, profile.rating);
  while (profile.league < stepAt(profile.rating).IdLeague) answer.new_leagues.push_back(++profile.league);
  if (!answer.new_leagues.empty()) announce(server, "arena_league", std::to_string(profile.league));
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
  auto& player = server.player;
  auto& answer = fight.answer;
  if (fight.battle.kind == BattleType::duel) {
    answer.trophies_add = global().duels_battle_win_trophy_cnt;
    stock(player, ResourceType::trophies) += static_cast<uint64_t>(answer.trophies_add);
    count(server, Feat::duel_win);
    return {};
  }
  int before = player.main.profile->rating;
  auto& tailwinds = stock(player, ResourceType::rating_booster);
  answer.rb_used = tailwinds > 0;
  tailwinds -= answer.rb_used;
  int gain = stepAt(before).rating_win + (answer.rb_used ? global().arena_rating_booster_value : 0);
  changeRating(player, gain, global().pvp_battle_valor_marks_win, answer);
  climbLeagues(server, before, answer);
  count(server, Feat::arena_win);
  count(server, Feat::rating, static_cast<uint64_t>(gain));
  reach(server, Feat::arena_streak, static_cast<uint64_t>(++player.state<RivalState>().streak));
  return {};
}

void loseToRival(GameServer& server, BattleStepPack& answer) {
  auto& player = server.player;
  if (player.state<Battle>().kind == BattleType::duel) return;
  player.state<RivalState>().streak = 0;
  changeRating(player, stepAt(player.main.profile->rating).rating_lose, global().pvp_battle_valor_marks_lose, answer);
}

// Grandma Tackle asks for no ticket, and is there only for those without a league.
ENDPOINT("/battle/pvp_play", BattlePVPPost, BattlePack) {
  auto& player = server.player;
  int id = StringExtensions::ToInt(post.id);
  if (player.level() < global().arena_open_level) throw Refusal("low_level");
  if (!isSailor(id) || (id == grandmaTackle && player.main.profile->league > 0)) throw Refusal("invalid_rival", post.id);
  if (id != grandmaTackle) pay(player, ResourceType::tickets, static_cast<uint64_t>(global().arena_play_tickets));
  beginAgainst(server, BattleType::pvp, id, answer);
  count(server, Feat::arena_battle);
}

ENDPOINT("/battle/duel_play", NoForm, BattlePack) {
  auto& player = server.player;
  if (player.main.duel->Status() != DuelStatus::run) throw Refusal("no_duel");
  if (player.main.clan->attack_cnt >= global().duels_attacks_count) throw Refusal("no_attacks");
  ++player.main.clan->attack_cnt;
  int rival = std::exchange(player.state<RivalState>().duel_rival, 0);
  beginAgainst(server, BattleType::duel, rival ? rival : sailorOfLevel(player.level()), answer);
}

// The player is in a crew whose duel is running, with all his attacks left.
ORDER("duel") {
  auto& main = server.player.main;
  if (!main.HasClan()) carryOut(server, "clan member");
  main.clan->level = std::max(main.clan->level, global().duels_clan_min_level);
  main.clan->users = std::max(main.clan->users, global().duels_clan_min_players);
  main.clan->attack_cnt = 0;
  letTimePass(server);
  if (main.duel->Status() != DuelStatus::run) carryOut(server, "until duel run");
}
