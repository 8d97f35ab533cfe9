// The functions of BattleStepPack, the server's answer to a turn. They prepare the answer for playing: they sort
// the actions by the part of the turn to which they belong, mark the first and the last hit of each attack, and
// collect what the player has won.
#include <ranges>

#include "game/battle/anomaly_table.h"
#include "game/board/fighters/hit_step.h"
#include "game/config/app_settings.h"
#include "game/core/find.h"
#include "game/core/string_extensions.h"
#include "game/pvp/arena/arena_answers.h"

namespace {
using Actions = List<Ptr<BattleArr>>;

// Returns true for the five colours, and false for bonus figures and blocks.
bool IsColour(FigureType figure) { return figure <= FigureType::beast; }

Ptr<BattleArr> First(const Actions& actions, ActionType type) {
  return FindFirst(actions, [type](const BattleArr& action) { return action.ActionType() == type; });
}

Ptr<BattleArr> Last(const Actions& actions, const List<ActionType>& types) {
  for (const auto& action : std::views::reverse(actions))
    if (types.has(action->ActionType())) return action;
  return nullptr;
}

Actions OfType(const Actions& actions, ActionType type) {
  Actions found;
  for (const auto& action : actions)
    if (action->ActionType() == type) found.push_back(action);
  return found;
}

Actions OfMove(const Actions& actions, int move) {
  Actions found;
  for (const auto& action : actions)
    if (action->turn == move) found.push_back(action);
  return found;
}

// Returns true for an action of the battle's anomaly that is shown after the turn.
bool IsAnomalyAfterTurn(const BattleArr& action) { return Anomaly::Of(action).afterTurn.AppliesTo(action); }

void MarkLast(const Actions& hits) {
  if (!hits.empty()) hits.back()->hitStep->isLast = true;
}

void MarkFirstAndLast(const Actions& hits) {
  if (!hits.empty()) hits.front()->hitStep->isFirst = true;
  MarkLast(hits);
}

// Marks the hit that knocks a fighter out: the last action whose type is in `hitTypes`.
void MarkKill(const Actions& actions, const List<ActionType>& hitTypes) {
  auto lastHit = Last(actions, hitTypes);
  if (lastHit && lastHit->hitStep) lastHit->hitStep->isKill = true;
}

// Returns the colour of the figures that have caused a hit. The server sends it as the hit's effect.
FigureType ColourOf(const BattleArr& hit) { return hit.Effect(); }

// Returns the colour of the chain that has caused these actions. This is the colour of the first hit, apart from
// hits by bonus figures, which have no colour.
FigureType ColourOfChain(const Actions& actions) {
  auto isColoured = [](const BattleArr& hit) { return IsColour(ColourOf(hit)); };
  auto hit = FindFirst(OfType(actions, ActionType::hit_my), isColoured);
  return hit ? ColourOf(*hit) : FigureType::none;
}

// Creates the hits of one move in a battle against another player. All of them get the colour of `firstHit`.
void InitMove(const Actions& actions, const Ptr<BattleArr>& firstHit) {
  auto colour = firstHit ? ColourOf(*firstHit) : FigureType::none;
  for (const auto& action : actions) action->Init(colour);
}

// The player attacks once in each move: with a chain or with a gadget.
void InitPlayersMove(const Actions& actions) {
  InitMove(actions, /*firstHit=*/First(actions, ActionType::hit_my));
  MarkFirstAndLast(OfType(actions, ActionType::hit_my));
}

// The rival can attack twice in each move: with a gadget and with a chain.
void InitRivalsMove(const Actions& actions) {
  auto firstHitOfChain = First(actions, ActionType::hit_opp);
  InitMove(actions, firstHitOfChain);
  MarkFirstAndLast(OfType(actions, ActionType::hit_opp));
  MarkFirstAndLast(OfType(actions, ActionType::hit_opp_gadget));

  // Before he hits with a chain, the board shows how he draws it.
  if (firstHitOfChain) firstHitOfChain->IsShowCharge = true;
}
}  // namespace

// Prepares the answer to a turn against bots: creates the hits, and collects what the player receives.
void BattleStepPack::Init() {
  MoveActionsToOtherLists();
  if (!battle_arr.empty()) InitActions();
  FindResult();
  AddMissingAlarm();  // some answers lack the alarm of the anomaly "security system", which empties the noise bar

  // The player receives everything in `items`, so add the awards to this list.
  items.insert(items.end(), awards.begin(), awards.end());
  for (const auto& item : items) item->Init();

  AddTowerLootToAwards();  // not to `items`, because the player hasn't won this loot yet
}

// Prepares the answer to a turn against another player.
void BattleStepPack::InitPVP() {
  if (!battle_arr.empty()) InitRivalActions();
  FindResult();
  for (const auto& item : items) item->Init();
}

// Moves the actions that are played at a fixed point of the turn, such as its end, into lists of their own. The
// others stay in `battle_arr`.
void BattleStepPack::MoveActionsToOtherLists() {
  auto actions = std::exchange(battle_arr, {});
  for (const auto& action : actions) ListFor(*action).push_back(action);
}

// Returns the list for an action. There is one for each point of the turn at which actions are played.
List<Ptr<BattleArr>>& BattleStepPack::ListFor(const BattleArr& action) {
  Actions& beforeFiguresFall = BuffStartTurnBattleArr;
  Actions& beforeBossAttacks = BuffStartBossBattleArr;
  Actions& buffsAfterTurn = BuffEndTurnBattleArr;
  Actions& anomaliesAfterTurn = AnomalyEndTurnBattleArr;
  Actions& duringTurn = battle_arr;

  switch (action.BossBuffType()) {
    // The boss puts crates into the cells that the chain has just emptied, before figures can fall there.
    case BossBuffType::line_x_soft_blocks: return beforeFiguresFall;

    // Here the boss changes the board in his own move.
    case BossBuffType::boss_vortex:
    case BossBuffType::boss_mine_field:
    case BossBuffType::boss_create_soft_blocks: return beforeBossAttacks;
    default: break;
  }

  if (action.PlayerBuffType() == PlayerBuffType::soft_blocks_turn_destroy) return buffsAfterTurn;
  if (IsAnomalyAfterTurn(action)) return anomaliesAfterTurn;
  return duringTurn;
}

// Creates the hits of a turn against bots. Marks the last hit of each fighter, and the hit that beats the opponent.
// If the answer begins with a hit, also marks this hit as the first.
void BattleStepPack::InitActions() {
  using enum ActionType;
  auto chainColour = ColourOfChain(battle_arr);
  for (const auto& action : battle_arr) action->Init(chainColour);

  battle_arr.back()->isLastAction = true;
  auto hitAtStart = battle_arr.front()->hitStep;  // null if the first action isn't a hit
  if (hitAtStart) hitAtStart->isFirst = true;
  MarkLast(OfType(battle_arr, hit_my));
  MarkLast(OfType(battle_arr, hit_opp));

  // An opponent can also be knocked out by his own hit, if the player's fighter has reflected it.
  bool isOpponentBeaten = First(battle_arr, next_opp) || First(battle_arr, you_win);
  if (isOpponentBeaten) MarkKill(battle_arr, {hit_my, hit_opp});
}

// Creates the hits of a battle against another player. Marks the first and the last hit of each attack, and the hit
// that decides the battle.
void BattleStepPack::InitRivalActions() {
  using enum ActionType;
  constexpr int playersMove = 0, rivalsFirstMove = 1, rivalsSecondMove = 2;
  InitPlayersMove(OfMove(battle_arr, playersMove));
  InitRivalsMove(OfMove(battle_arr, rivalsFirstMove));
  InitRivalsMove(OfMove(battle_arr, rivalsSecondMove));

  battle_arr.back()->isLastAction = true;
  bool isOver = First(battle_arr, you_win) || First(battle_arr, you_lose);
  if (isOver) MarkKill(battle_arr, {hit_my, hit_opp, hit_opp_gadget});
}

void BattleStepPack::FindResult() {
  if (First(battle_arr, ActionType::you_lose)) _result = BattleResult::lose;
  else if (First(battle_arr, ActionType::you_win)) _result = BattleResult::win;
}

// In the anomaly "security system", a full noise bar sets off an alarm: a drone makes craters, and the bar is
// emptied. If the server hasn't sent this alarm, adds one without craters, so that at least the bar is emptied.
void BattleStepPack::AddMissingAlarm() {
  auto bar = First(battle_arr, ActionType::secsys_bar);
  bool isTooLoud = bar && bar->noise >= AppSettings::Global()->anomaly_secsys_noise_limit;
  if (!isTooLoud) return;

  constexpr auto securitySystem = static_cast<int32_t>(AnomalyType::security_system);
  bool hasAlarm = FindFirst(AnomalyEndTurnBattleArr, &BattleArr::anomaly, securitySystem) != nullptr;
  if (hasAlarm) return;

  auto alarm = make<BattleArr>();
  alarm->action = nameOf(ActionType::anomaly);
  alarm->anomaly = securitySystem;
  alarm->mode = nameOf(SecSysMode::kill);  // the alarm: a drone attacks the board
  AnomalyEndTurnBattleArr.push_back(alarm);
}

// Adds what the tower's boxes can contain to `awards`, so that TowerChestPopup can show it. The server sends it as
// a text, such as "coins:100;ruby:5".
void BattleStepPack::AddTowerLootToAwards() {
  for (const auto& entry : StringExtensions::ToStrings(tower_box_loot, ';')) {
    if (entry.empty()) continue;

    auto parts = StringExtensions::ToStrings(entry, ':');
    auto type = ListExtensions::GetEnumByInidex<AwardType>(parts, 0);
    uint64_t count = ListExtensions::GetUlongByInidex(parts, 1);
    awards.push_back(make<AwardItem>(type, count));
  }
}

Ptr<BattleArr> BattleStepPack::GetNext() {
  if (battle_arr.empty()) return nullptr;
  auto next = battle_arr.front();
  battle_arr.erase(battle_arr.begin());
  return next;
}

int BattleStepPack::GetRevive() const {
  auto action = First(battle_arr, ActionType::revive);
  return action ? action->revive : 0;
}

void BattleStepPack::AddRivalAwards() {
  AddAwardValorMarks();
  AddAwardTrophies();
  AddLeagueAwards(pvp_awards);
}

void BattleStepPack::AddAwardValorMarks() {
  if (valor_marks_add >= 1) items.push_back(make<AwardItem>(AwardType::valor_marks, "", valor_marks_add));
}

void BattleStepPack::AddAwardTrophies() {
  if (trophies_add >= 1) items.push_back(make<AwardItem>(AwardType::trophies, "", trophies_add));
}

void BattleStepPack::AddAwardStartTicket() {
  items.push_back(make<AwardItem>(AwardType::tickets, "", AppSettings::Global()->arena_init_tickets));
}

void BattleStepPack::AddLeagueAwards(const List<Ptr<LeagueAward>>& leagueAwards) {
  for (const auto& league : leagueAwards)
    for (const auto& award : league->Awards()) items.push_back(award);
}

void BattleStepPack::SetFromArenaBuyRating(const ArenaBuyRatingBoosterPack& answer) {
  rb_used = answer.rb_used;
  rating = answer.rating;
  RatingAddBattleBuy = answer.rating_add;  // kept apart from `rating_add`, the rating for the victory itself
  AddLeagueAwards(answer.awards);
}
