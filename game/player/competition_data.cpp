#include "game/player/competition_data.h"

#include "engine/core/clock.h"
#include "game/config/app_settings.h"
#include "game/config/files/battlepass_setting_data.h"
#include "game/config/files/global_setting_data.h"
#include "game/core/string_extensions.h"
#include "game/core/time_units.h"

DESCRIBE(Battlepass);
DESCRIBE(CurrentBattlepass);
DESCRIBE(DuelData);
DESCRIBE(DuelFinishedData);
DESCRIBE(DuelSeasonFinishedData);
DESCRIBE(DuelSeason);
DESCRIBE(LastArenaSeason);
DESCRIBE(TopWin);
DESCRIBE(AnnounceData);

using StringExtensions::ToInts;

namespace {
// Adds an award to a list that is shown to the player, unless its amount is 0. The award is marked as received,
// because the player's totals from the server already contain it.
void AddReceivedIfAny(List<Ptr<AwardItem>>& awards, AwardType type, uint64_t amount) {
  if (amount == 0) return;

  auto award = make<AwardItem>(type, amount);
  award->IsHowSubResource = true;
  awards.push_back(award);
}
}  // namespace

void Battlepass::Init() {
  FreeLevels = ToInts(free_col_id, ',');
  AdvancedLevels = ToInts(advanced_col_ids, ',');
  LuxuryLevels = ToInts(luxury_col_ids, ',');
}

bool Battlepass::IsCollected(BattlePassType type, int32_t passLevel) const {
  switch (type) {
    case BattlePassType::free: return FreeLevels.has(passLevel);
    case BattlePassType::advanced: return AdvancedLevels.has(passLevel);
    case BattlePassType::luxury: return LuxuryLevels.has(passLevel);
    default: return false;
  }
}

bool Battlepass::Owns(BattlePassType type) const {
  switch (type) {
    case BattlePassType::free: return true;
    case BattlePassType::advanced: return HasAdvanced();
    case BattlePassType::luxury: return HasLuxury();
    default: return false;
  }
}

// Returns whether there is a reward that the player can collect now: he has reached its level, owns its row, and
// hasn't collected it yet.
bool Battlepass::HasAwards() const {
  auto lastPaidLevel = GlobalSettingData::Instance()->battlepass_base_levels;  // later levels have only free rewards

  for (const auto& entry : AppSettings::Battlepass()->BattlepassTemplates) {
    int32_t passLevel = entry->level;
    bool isReached = passLevel <= level;
    if (!isReached) continue;

    if (!IsCollected(BattlePassType::free, passLevel)) return true;
    if (passLevel > lastPaidLevel) continue;
    if (HasAdvanced() && !IsCollected(BattlePassType::advanced, passLevel)) return true;
    if (HasLuxury() && !IsCollected(BattlePassType::luxury, passLevel)) return true;
  }
  return false;
}

void CurrentBattlepass::Init() { _initTime = gameClock.real; }

void DuelData::Init() { InitTime = gameClock.real; }

// Returns whether the menu shows the banner of the duel. It does so during the duel, and on the day before.
bool DuelData::IsOnStatus() const {
  bool isRunning = Status() == DuelStatus::run;
  bool beginsWithinOneDay = Status() == DuelStatus::new_ && TillStartTime() < secondsOfDay;
  return isRunning || beginsWithinOneDay;
}

void DuelSeason::SetClan(const Text& id, const Text& name) {
  cln_id = id;
  cln_name = name;
}

void LastArenaSeason::Init() { AddReceivedIfAny(Awards, AwardType::tickets, tickets); }

List<Ptr<AwardItem>> TopWin::GetAwards() const {
  List<Ptr<AwardItem>> awards;
  AddReceivedIfAny(awards, AwardType::star, stars);
  AddReceivedIfAny(awards, AwardType::ruby, ruby);
  AddReceivedIfAny(awards, AwardType::tickets, tickets);
  AddReceivedIfAny(awards, AwardType::tal_pcs, tal_pcs);
  if (BonusType() == TopBonusType::talent_point_add) AddReceivedIfAny(awards, AwardType::talent_pts, value);
  return awards;
}
