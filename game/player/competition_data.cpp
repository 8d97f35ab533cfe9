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

namespace {}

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
  return type == BattlePassType::free || (type == BattlePassType::advanced && HasAdvanced()) ||
         (type == BattlePassType::luxury && HasLuxury());
}

bool Battlepass::HasAwards() const {
  auto baseLevels = GlobalSettingData::Instance()->battlepass_base_levels;
  for (const auto& entry : AppSettings::Battlepass()->BattlepassTemplates) {
    int32_t passLevel = entry->level;
    if (passLevel > level) continue;
    if (!IsCollected(BattlePassType::free, passLevel)) return true;
    if (passLevel > baseLevels) continue;
    if (HasAdvanced() && !IsCollected(BattlePassType::advanced, passLevel)) return true;
    if (HasLuxury() && !IsCollected(BattlePassType::luxury, passLevel)) return true;
  }
  return false;
}

void CurrentBattlepass::Init() { _initTime = gameClock.real; }

void DuelData::Init() { InitTime = gameClock.real; }
bool DuelData::IsOnStatus() const {
  return Status() == DuelStatus::run || (Status() == DuelStatus::new_ && TillStartTime() < secondsOfDay);
}

void DuelSeason::SetClan(const Text& id, const Text& name) {
  cln_id = id;
  cln_name = name;
}

void LastArenaSeason::Init() {
  if (tickets) Awards.push_back(make<AwardItem>(AwardType::tickets, tickets));
  for (const auto& award : Awards) award->IsHowSubResource = true;
}

List<Ptr<AwardItem>> TopWin::GetAwards() const {
  List<Ptr<AwardItem>> awards;
  auto add = [&](AwardType type, uint64_t amount) {
    if (amount) awards.emplace_back(make<AwardItem>(type, amount))->IsHowSubResource = true;
  };
  add(AwardType::star, stars);
  add(AwardType::ruby, ruby);
  add(AwardType::tickets, tickets);
  add(AwardType::tal_pcs, tal_pcs);
  if (BonusType() == TopBonusType::talent_point_add) add(AwardType::talent_pts, value);
  return awards;
}
