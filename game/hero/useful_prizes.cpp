/*
 * Decides from the player's progress whether a prize can still help him. IsUseful() picks one
 * check by the prize's type, and types without a check count as useful. Checks for the event's
 * gloves, artifact and passes read `current_event`, so it must be set.
 */
#include "game/hero/useful_prizes.h"

#include "game/config/files/global_setting_data.h"
#include "game/core/find.h"
#include "game/hero/trophies.h"

namespace {
// Gloves that the player doesn't own yet can grow too.
bool CanGrow(const MainPack& main, int32_t gloves) {
  auto owned = FindFirst(main.gloves, &GlovesData::id, gloves);
  return !owned || owned->lvl < mostStars;
}

bool IsArtifactComplete(const MainPack& main, const GlobalSettingData& global) {
  auto artifact = FindFirst(main.artifacts, &ArtifactsData::id, main.current_event->artifact_id);
  return artifact && artifact->lvl >= global.HighestArtifactLevel();
}

// A stored pass with a higher number also counts as the lower one.
bool HasPass(const MainPack& main, EventPassType pass) { return main.current_event->event_pass[0] >= static_cast<int32_t>(pass); }

// `level` selects which field of the pier is compared. Without a pier, neither upgrade is useful.
bool CanUpgradePier(const MainPack& main, int32_t GmDatum::* level) {
  auto pier = main.GetGmDatumById(homePier);
  return pier && (*pier).*level < highestMineLevel;
}
}  // namespace

bool IsUseful(const MainPack& main, const AwardItem& prize, const GlobalSettingData& global) {
  switch (prize.AwardType) {
    case AwardType::gold_parts:
    case AwardType::gloves_resource: return CanGrow(main, main.current_event->GlovesId());
    case AwardType::common_resource: return CanGrow(main, scrapGloves);
    case AwardType::artifact_part: return !IsArtifactComplete(main, global);
    case AwardType::skin: return !main.HasSkin(prize.SkinType());
    case AwardType::hunt_pass_common: return !HasPass(main, EventPassType::event_pass);
    case AwardType::hunt_pass_premium: return !HasPass(main, EventPassType::event_pass_prem);
    case AwardType::path_master: return !main.tower_data->HasMaster();
    case AwardType::mainbase_mine_upg: return CanUpgradePier(main, &GmDatum::mine_upg_lvl);
    case AwardType::mainbase_capacity_upg: return CanUpgradePier(main, &GmDatum::capacity_upg_lvl);
    default: return true;
  }
}

// While the event's gloves can grow, scraps are refused even if the scrap gloves could still use
// them.
bool IsWonInEvent(const MainPack& main, const AwardItem& prize, const GlobalSettingData& global) {
  bool areScraps = prize.AwardType == AwardType::common_resource;
  return IsUseful(main, prize, global) && !(areScraps && CanGrow(main, main.current_event->GlovesId()));
}
