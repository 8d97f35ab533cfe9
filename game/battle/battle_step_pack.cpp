// Prepares the answer to a turn for playing: which action belongs to which moment, where an attack begins and ends,
// what was won.
#include "game/battle/battle_anomalies.h"
#include "game/board/fighters/hit_step.h"
#include "game/config/app_settings.h"
#include "game/core/find.h"
#include "game/core/string_extensions.h"
#include "game/pvp/arena/arena_answers.h"

namespace {
using Actions = List<Ptr<BattleArr>>;
constexpr int rivalMoves = 2;

bool IsLineEffect(FigureType figure) { return figure <= FigureType::beast; }

Ptr<BattleArr> First(const Actions& actions, ActionType type) {
  return FindFirst(actions, [type](const BattleArr& action) { return action.ActionType() == type; });
}

// Of one kind, and with rivals of one move.
Actions Hits(const Actions& actions, ActionType type, std::optional<int> move = {}) {
  Actions hits;
  for (const auto& action : actions)
    if (action->ActionType() == type && action->turn == move.value_or(action->turn)) hits.push_back(action);
  return hits;
}

void MarkKill(const Actions& actions, const List<ActionType>& hitTypes) {
  for (auto last = actions.rbegin(); last != actions.rend(); ++last) {
    if (!hitTypes.has((*last)->ActionType())) continue;
    if ((*last)->hitStep) (*last)->hitStep->isKill = true;
    return;
  }
}
}  // namespace

void BattleStepPack::Init() {
  SortOutActions();
  if (!battle_arr.empty()) MarkActions();
  FindResult();
  items.insert(items.end(), awards.begin(), awards.end());
  for (const auto& item : items) item->Init();
  AddMissingAlarm();
  AddTowerLoot();
}

void BattleStepPack::InitPVP() {
  if (!battle_arr.empty()) MarkRivalActions();
  FindResult();
  for (const auto& item : items) item->Init();
}

void BattleStepPack::SortOutActions() {
  using enum BossBuffType;
  for (const auto& action : std::exchange(battle_arr, {})) {
    auto trick = action->BossBuffType();
    if (trick == boss_vortex || trick == boss_mine_field || trick == boss_create_soft_blocks)
      BuffStartBossBattleArr.push_back(action);
    else if (action->PlayerBuffType() == PlayerBuffType::soft_blocks_turn_destroy)
      BuffEndTurnBattleArr.push_back(action);
    else if (trick == line_x_soft_blocks) BuffStartTurnBattleArr.push_back(action);
    else if (Anomaly::Of(*action).afterTurn.Takes(*action)) AnomalyEndTurnBattleArr.push_back(action);
    else battle_arr.push_back(action);
  }
}

void BattleStepPack::MarkActions() {
  using enum ActionType;
  auto coloured = FindFirst(Hits(battle_arr, hit_my), [](const BattleArr& hit) { return IsLineEffect(hit.Effect()); });
  for (const auto& action : battle_arr) action->Init(coloured ? coloured->Effect() : FigureType::none);
  battle_arr.back()->isLastAction = true;
  if (auto first = battle_arr.front()->hitStep) first->isFirst = true;
  for (auto side : {hit_my, hit_opp})
    if (auto hits = Hits(battle_arr, side); !hits.empty()) hits.back()->hitStep->isLast = true;
  if (First(battle_arr, next_opp) || First(battle_arr, you_win)) MarkKill(battle_arr, {hit_my, hit_opp});
}

// Move 0 is the player's chain; the rival's moves follow.
void BattleStepPack::MarkRivalActions() {
  using enum ActionType;
  auto markEnds = [](const Actions& hits) {
    if (hits.empty()) return;
    hits.front()->hitStep->isFirst = true;
    hits.back()->hitStep->isLast = true;
  };
  for (int move = 0; move <= rivalMoves; ++move) {
    auto chain = Hits(battle_arr, move == 0 ? hit_my : hit_opp, move);
    for (const auto& action : battle_arr)
      if (action->turn == move) action->Init(chain.empty() ? FigureType::none : chain.front()->Effect());
    markEnds(chain);
    if (move == 0) continue;
    if (!chain.empty()) chain.front()->IsShowCharge = true;
    markEnds(Hits(battle_arr, hit_opp_gadget, move));
  }
  battle_arr.back()->isLastAction = true;
  if (First(battle_arr, you_win) || First(battle_arr, you_lose))
    MarkKill(battle_arr, {hit_my, hit_opp, hit_opp_gadget});
}

void BattleStepPack::FindResult() {
  if (First(battle_arr, ActionType::you_lose)) _result = BattleResult::lose;
  else if (First(battle_arr, ActionType::you_win)) _result = BattleResult::win;
}

// Noise at its limit sets the alarm off, also when the server doesn't say so.
void BattleStepPack::AddMissingAlarm() {
  constexpr auto securitySystem = static_cast<int32_t>(AnomalyType::security_system);
  auto bar = First(battle_arr, ActionType::secsys_bar);
  if (!bar || bar->noise < AppSettings::Global()->anomaly_secsys_noise_limit) return;
  if (FindFirst(AnomalyEndTurnBattleArr, &BattleArr::anomaly, securitySystem)) return;
  auto alarm = make<BattleArr>();
  alarm->action = nameOf(ActionType::anomaly);
  alarm->anomaly = securitySystem;
  alarm->mode = nameOf(SecSysMode::kill);
  AnomalyEndTurnBattleArr.push_back(alarm);
}

void BattleStepPack::AddTowerLoot() {
  for (const auto& entry : StringExtensions::ToStrings(tower_box_loot, ';')) {
    if (entry.empty()) continue;
    auto parts = StringExtensions::ToStrings(entry, ':');
    awards.push_back(make<AwardItem>(ListExtensions::GetEnumByInidex<AwardType>(parts, 0),
                                     ListExtensions::GetUlongByInidex(parts, 1)));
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
  RatingAddBattleBuy = answer.rating_add;  // beside `rating_add`, which stays what the victory itself has brought
  AddLeagueAwards(answer.awards);
}
