#include "server/battle/fight.h"

#include "game/config/files/talents_setting_data.h"

DESCRIBE(Fighter);
STATE(battle, Battle);
STATE(rigging, Rigging);

namespace {
constexpr int brothBelow = 50, quickWinTurns = 8;

int talentValue(const MainPack& main, int id) {
  for (const auto& talent : TalentData(main.tal_data).talentItems)
    if (talent->id == id && talent->level > 0)
      return StringExtensions::ToInt(config<TalentsSettingData>().GetById(id)->GetValue(talent->level - 1));
  return 0;
}
}  // namespace

Fight::Fight(GameServer& server, BattleStage stage)
    : server(server),
      battle(server.player.state<Battle>()),
      hero(battle.hero),
      dice(battle.dice),
      chance([this](int below) { return dice.below(static_cast<size_t>(below)); }) {
  if (battle.stage != stage) throw Refusal("party_expired");
  grid = BattleGrid(battle.map, battle.marks);
  grid.direction = battle.direction;
  grid.drop = battle.drop;
}

BattleStepPack Fight::finish() {
  battle.map = grid.map();
  battle.marks = grid.marks();
  battle.direction = grid.direction;
  battle.drop = grid.drop;
  if (answer.ret_map.empty()) {
    answer.ret_map = battle.map;
    answer.ret_map_ext = battle.marks;
  }
  auto& load = *answer.gadgets_load;
  for (size_t colour = 0; auto* charge : {&load.fire, &load.poison, &load.ice, &load.electro, &load.beast})
    *charge = hero.charges[colour++];
  answer.coins = stock(server.player, ResourceType::coins) - prizeCoins_;
  answer.new_level = server.player.level();
  answer.cycle = battle.cycle;
  return std::move(answer);
}

double Fight::boosterValue(BoosterType booster) const {
  int talent = config<TalentsSettingData>().GetIdTalentBooster(nameOf(booster));
  return global().GetBooster(booster)->vars[0] + talentValue(server.player.main, talent);
}

BattleResult Fight::rigged() const { return server.player.state<Rigging>().outcome; }

double Fight::latePercent() const {
  const auto& rules = global();
  auto from = [&](int cycle, int start, int add) {
    return battle.cycle < cycle ? 0 : start + add * (battle.cycle - cycle);
  };
  if (battle.isAgainstRival())
    return from(rules.pvp_battle_rage_cycles, rules.pvp_battle_rage_start_damage, rules.pvp_battle_rage_add_damage);
  if (battle.kind != BattleType::hunt) return 0;
  int cycle = trick(battle, BossBuffType::boss_rage_at_start) ? 0 : rules.hunt_battle_rage_cycles;
  return from(cycle, rules.hunt_battle_rage_start_damage, rules.hunt_battle_rage_add_damage);
}

BattleArr& Fight::act(ActionType type) {
  auto& action = *answer.battle_arr.emplace_back(make<BattleArr>());
  action.action = nameOf(type);
  return action;
}

BattleArr& Fight::withBoard(BattleArr& action, const Cells& cells) {
  action.ret_map = grid.map();
  action.ret_map_ext = grid.marks();
  action.data_str = textOf(cells);
  return action;
}

// --- The mechanisms ---

Cells Fight::put(Square piece, int count, int upTo) {
  auto lying = piece.mark == ExtBlockType::none ? grid.with(piece.token) : grid.with(piece.mark);
  count = std::min(count, upTo - static_cast<int>(lying.size()));
  return piece.isEmpty() ? grid.put(piece.mark, count, chance) : grid.put(piece, count, chance);
}

void Fight::clear(const Cells& cells) {
  grid.clear(cells);
  grid.settle(chance);
}

Cells Fight::breakSoftBlocks(int softBlocks) {
  auto cells = grid.where(
      [](const Square& square) { return FigureKind::IsSoftBlock(square.token) && square.mark != ExtBlockType::gold; });
  dice.shuffle(cells);
  cells.resize(std::min(cells.size(), static_cast<size_t>(softBlocks)));
  count(server, Feat::crate, cells.size());
  clear(cells);
  return cells;
}

BattleArr* Fight::sting(ActionType type, double percent) {
  if (percent <= 0 || !bothStand() || hero.health == 1) return nullptr;
  auto& action = act(type);
  action.health_my = hero.health = std::max<int64_t>(hero.health - hero.share(percent), 1);
  return &action;
}

bool Fight::restore(Fighter& who, double percent) {
  if (&who == &hero) percent *= less(trick(battle, BossBuffType::boss_player_heal_weak));
  if (percent <= 0 || who.health == who.full_health) return false;
  who.health = std::min(who.health + who.share(percent), who.full_health);
  return true;
}

BattleArr* Fight::heal(ActionType type, double percent) {
  if (!bothStand() || !restore(hero, percent)) return nullptr;
  auto& action = act(type);
  action.health_my = hero.health;
  return &action;
}

BattleArr* Fight::healOpponent(ActionType type, double percent) {
  if (!bothStand() || !restore(opponent(), percent)) return nullptr;
  auto& action = act(type);
  action.health_opp = opponent().health;
  return &action;
}

void Fight::drinkBroth() {
  if (bothStand() && hero.health < hero.share(brothBelow))
    heal(ActionType::healing_potion, hero.useUp(ArtifactType::healing_potion));
}

// --- Coins ---

uint64_t Fight::earn(double coins, BonusesType perk) {
  if (battle.isAgainstRival()) return 0;
  auto earned = static_cast<uint64_t>(std::ceil(coins * more(hero.perk(perk)) - 1e-9));
  stock(server.player, ResourceType::coins) += earned;
  return earned;
}

void Fight::payFor(const List<Square>& broken) {
  for (const auto& square : broken) {
    if (FigureKind::IsSoftBlock(square.token)) count(server, Feat::crate);
    if (square.mark == ExtBlockType::gold)
      earn(static_cast<double>(coinsOfWin(battle.level)) * goldenBlockShare, BonusesType::none);
  }
}

// The opponents share one half of a battle's coins; the win brings the other.
uint64_t Fight::payForOpponent() {
  count(server, Feat::opponent);
  if (opponent().is_champion) count(server, Feat::champion);
  return earn(static_cast<double>(coinsOfWin(battle.level)) / 2 / static_cast<double>(battle.opponents.size()),
              BonusesType::fight_coins);
}

// --- Who is down ---

bool Fight::getUp(Fighter& who) {
  if (rigged() != BattleResult::none) return false;
  bool isHero = &who == &hero;
  int picked = isHero ? pick(battle, PlayerBuffType::resurect_once) : 0;
  int percent = picked ? picked : who.useUp(ArtifactType::ankh);
  if (percent == 0) return false;
  who.health = who.share(percent);
  auto& action = act(picked ? ActionType::my_buff : isHero ? ActionType::resurect_my : ActionType::resurect_opp);
  (isHero ? action.health_my : action.health_opp) = who.health;
  if (picked) std::erase(battle.picks, action.buff_key = nameOf(PlayerBuffType::resurect_once));
  if (isHero) battle.boosters_used = 0;
  return true;
}

void Fight::nextOpponent() {
  auto& action = act(ActionType::next_opp);
  action.fight_coins = payForOpponent();
  action.fight_idx = ++battle.index;
  action.health_opp = opponent().health;
  restore(hero, hero.perk(BonusesType::healing_between));
  action.health_my = hero.health;
  battle.boosters_used = 0;
}

void Fight::win() {
  auto& action = act(ActionType::you_win);
  battle.stage = BattleStage::won;
  action.fight_coins = payForOpponent();
  action.win_coins = earn(static_cast<double>(coinsOfWin(battle.level)) / 2, BonusesType::win_coins);
  // Who has no premium is shown what it would have brought.
  action.premium_coins = action.win_coins * static_cast<uint64_t>(global().premium_wincoins_prcnt) / 100;
  if (hasPremium(server.player)) stock(server.player, ResourceType::coins) += action.premium_coins;
  action.ads_wincn =
      action.win_coins > 0 && usedToday(server.player, "win_coins") < global().battle_ads_win_coins_day_limit();
  if (action.ads_wincn)
    battle.video_coins = action.win_coins * static_cast<uint64_t>(global().battle_ads_win_coins_prcnt()) / 100;
  count(server, Feat::win);
  if (battle.turns <= quickWinTurns) count(server, Feat::quick_win);

  auto before = stock(server.player, ResourceType::coins);
  auto prizes = battle.isAgainstRival() ? winAgainstRival(*this) : winSpoils(*this);
  append(prizes, promised(server));
  append(battle.isAgainstRival() || battle.kind == BattleType::tower ? answer.items : answer.awards,
         grant(server, prizes));
  prizeCoins_ = stock(server.player, ResourceType::coins) - before;
}

// The battle stays open for getting up.
void Fight::lose() {
  act(ActionType::you_lose);
  battle.stage = BattleStage::lost;
  countLoss(server, answer);
}

bool Fight::settleFall() {
  if (bothStand()) return false;
  bool isLast = battle.index + 1 == std::ssize(battle.opponents) || rigged() == BattleResult::win;
  if (getUp(hero.stands() ? opponent() : hero)) return true;
  if (!hero.stands()) lose();
  else if (isLast) win();
  else nextOpponent();
  if (!isRunning()) server.player.state<Rigging>().outcome = BattleResult::none;
  return true;
}

// The next turn ends the battle.
ORDER("win") { server.player.state<Rigging>().outcome = BattleResult::win; }
ORDER("lose") { server.player.state<Rigging>().outcome = BattleResult::lose; }
