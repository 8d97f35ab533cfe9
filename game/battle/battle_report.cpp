/*
 * Fills the statistics records that BattlePack::InitStats() creates and hands them to
 * EventController. Events during a fight go into two finish records at once: the stage record is
 * cleared after each fight, while the level record runs on to the end of the battle. The result
 * window's record then takes over data from the level record. The pack therefore needs its battle
 * data and records before any report that reads them.
 */
#include "game/battle/battle_report.h"

#include "game/config/app_settings.h"
#include "game/config/files/map_setting_data.h"
#include "game/config/saves/battle_stat_data.h"
#include "game/core/analytics/event_controller.h"

namespace {
// A missing fighter is reported with 0 health, so callers can pass Opponent() without checking it.
int64_t HealthOf(const Ptr<BattleCharacterData>& fighter) {
  return fighter ? static_cast<int64_t>(fighter->Hitpoint()) : 0;
}
bool IsBoss(const Ptr<BattleCharacterData>& fighter) { return fighter && fighter->isBoss; }
}  // namespace

// Runs `change` twice, so it should alter only the record it is given; any other effect would
// happen twice.
template <class Change>
void BattleReport::ForStageAndLevel(const Change& change) {
  change(*_pack->StageFinishStat);
  change(*_pack->LevelFinishStat);
}

template <class Record>
void BattleReport::SetLevelType(Record& record) const {
  const auto& battle = *_pack->battle_data;
  record.SetLevelType(battle.BattleType, battle.PopupId, battle.StartBooster, battle.LevelNumber);
}

void BattleReport::StatLevelStart() {
  auto& start = *_pack->LevelStartStat;
  SetLevelType(start);
  start.AddSpend(_pack->battle_data->CostBattleType, _pack->battle_data->CostBattle);
  EventController::LevelStartAction(start);
  // The finish record gets its level type here, since StatLevelFinish() doesn't set it.
  SetLevelType(*_pack->LevelFinishStat);
}

// Call this after BattleData::InitBot(), which sets fight_idx and the bot's health; before it, the
// previous opponent would be reported.
void BattleReport::StatStageStart() {
  const auto& battle = *_pack->battle_data;
  auto& start = *_pack->StageStartStat;
  SetLevelType(start);
  start.AddData(battle.fight_idx, IsBoss(battle.Opponent()), HealthOf(battle.Player), HealthOf(battle.Opponent()));
  EventController::StageStartAction(start);
  // Repeated for every fight, because StatStageFinish() calls Clear() on this record.
  SetLevelType(*_pack->StageFinishStat);
  _pack->StageFinishStat->SetStartData(battle.fight_idx, IsBoss(battle.Opponent()));
}

// `index` comes from the caller, but the boss flag and the health come from the present opponent.
// Call this before InitBot() moves on: once fight_idx is 1, the end of fight 0 would be sent with
// the second bot's health.
void BattleReport::StatStageFinish(int index, BattleResult result) {
  const auto& battle = *_pack->battle_data;
  auto& finish = *_pack->StageFinishStat;
  finish.SetFinishData(index, IsBoss(battle.Opponent()), HealthOf(battle.Player), HealthOf(battle.Opponent()), result);
  EventController::StageFinishAction(finish);
  finish.Clear();
}

void BattleReport::StatLevelFinish(BattleResult result) {
  // After a victory, the end of the last fight has been reported already.
  bool isLastFightReported = result == BattleResult::win;
  // For any result but a win, the present fight is closed here, so the caller must not also call
  // StatStageFinish() for it.
  if (!isLastFightReported) StatStageFinish(_pack->battle_data->fight_idx, result);

  // GetBattleTime() rounds the time since StartBattleTime() to a whole number, so 61.6 is sent as
  // 62.
  _pack->LevelFinishStat->SetFinishData(result, _pack->GetBattleTime(), HealthOf(_pack->battle_data->Opponent()));
  EventController::LevelFinishAction(*_pack->LevelFinishStat);
}

void BattleReport::StatResultWindow() {
  auto& window = *_pack->ResultBattleStat;
  window.SetLevelType(_pack->battle_data->BattleType, _pack->battle_data->LevelNumber);
  // Reads the level record, so StatLevelFinish() has to fill it first.
  window.SetFinishData(*_pack->LevelFinishStat);
  EventController::ResultWindowAction(window);
}

void BattleReport::MapProgress(BattleResult result) {
  const auto& battle = *_pack->battle_data;
  bool isForPlaceOnMap = battle.BattleType == BattleType::globalmap && battle.glo_id != 0;
  if (!isForPlaceOnMap) return;

  auto place = AppSettings::Map()->GetById(battle.glo_id);
  if (place) EventController::MapProgress.report(place->level, place->MapType(), result);
}

void BattleReport::AddChain(const List<FigureType>& figures) {
  ForStageAndLevel([&](FinishStatData& stat) {
    // The length counts bonus figures too: a chain of five with one X3 gives AddLine(5) and one
    // AddBonus(X3) in both records.
    stat.AddLine(static_cast<int32_t>(figures.size()));
    for (auto figure : figures) {
      bool isBonus = figure == FigureType::X3 || figure == FigureType::X5 || figure == FigureType::X9;
      if (isBonus) stat.AddBonus(figure);
    }
  });
}

void BattleReport::AddSkill(FigureType gadget) {
  ForStageAndLevel([=](FinishStatData& stat) { stat.AddSkill(gadget); });
}

void BattleReport::AddBooster(BoosterType type, uint64_t price, BoosterUseType useType) {
  ForStageAndLevel([=](FinishStatData& stat) { stat.AddUseBooster(type); });
  // The price is added whatever `useType` is, and even if the booster has no config; only the
  // payment report depends on those.
  AddExpense(price);

  // For analytics, a booster that the player gets for a video is a purchase, too.
  bool isPurchase = useType == BoosterUseType::buy || useType == BoosterUseType::ads;
  auto config = AppSettings::Global()->GetBoostersConfigByType(type);
  if (isPurchase && config)
    EventController::VirtualCurrencyPayment.report("Boosters", config->keyword, 1, config->BuyType(), price);
}

void BattleReport::AddExpense(uint64_t price) {
  ForStageAndLevel([=](FinishStatData& stat) { stat.SpendRuby(price); });
}

// With 50 rubies, the payment is reported as 50 and added to the expenses. Any other resource is
// reported as 1 and leaves the expenses alone, so they don't mix rubies with videos.
void BattleReport::PayRevive(ResourceType paidWith, uint64_t rubies) {
  bool costsRubies = paidWith == ResourceType::ruby;
  uint64_t price = costsRubies ? rubies : 1;  // a video, or one use of premium
  EventController::VirtualCurrencyPayment.report("Revive", nameOf(paidWith), 1, paidWith, price);
  if (costsRubies) AddExpense(rubies);
}

void BattleReport::AddRevive() {
  ForStageAndLevel([](auto& stat) { stat.AddRevive(); });
}

// With 100 coins for the win and 20 for premium, the level record gets 100 and the result window
// 120.
void BattleReport::AddWinCoins(const BattleArr& win) {
  _pack->LevelFinishStat->AddResource(ResourceType::coins, win.win_coins);
  _pack->ResultBattleStat->AddResource(ResourceType::coins, win.win_coins + win.premium_coins);
}

void BattleReport::AddAwards(const List<Ptr<AwardItem>>& atBattleEnd, const List<Ptr<AwardItem>>& afterPanel) {
  _pack->LevelFinishStat->AddAwards(atBattleEnd);
  _pack->ResultBattleStat->AddAwards(afterPanel);
}

// Leaves the level record alone, so this can follow StatLevelFinish(), but it must precede
// StatResultWindow().
void BattleReport::AddAdsCoins(uint64_t coins) {
  _pack->ResultBattleStat->AddResource(ResourceType::coins, coins);
  _pack->ResultBattleStat->SetViewAd();
}

// From 100 to 150 coins gives 50. If the total has fallen to 90, the unsigned difference wraps,
// and the cast turns it back into -10.
void BattleReport::EventWinCoins(uint64_t total, uint64_t atStart) {
  EventController::ResourceChangeAction.report(ResourceType::coins, CategoryType::reward, ReasonType::battle_win,
                                               static_cast<int64_t>(total - atStart));
}
