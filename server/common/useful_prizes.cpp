/*
 * Checks the player's data to see whether a prize would still bring him anything: isUseful chooses
 * the check by the prize's type, and isWonInEvent adds a condition for scraps.
 */
#include "server/common/useful_prizes.h"

#include "game/config/files/artifacts_setting_data.h"
#include "game/core/find.h"
#include "server/common.h"

namespace {
// Returns whether these gloves don't have all stars yet.
bool canGainStar(const MainPack& main, int32_t glovesId) {
  // Gloves that he doesn't own yet can still gain stars.
  auto owned = FindFirst(main.gloves, &GlovesData::id, glovesId);
  return !owned || owned->lvl < mostStars;
}

bool isArtifactComplete(const MainPack& main) {
  auto artifact = FindFirst(main.artifacts, &ArtifactsData::id, main.current_event->artifact_id);
  // Without an entry, the artifact isn't complete, so its parts stay useful.
  return artifact && artifact->lvl >= highestArtifactLevel;
}

bool hasPass(const MainPack& main, EventPassType pass) {
  // Passes are compared by order, so a higher pass includes the lower ones.
  return main.current_event->event_pass[0] >= static_cast<int32_t>(pass);
}

// `level` is the field with the level of the pier's speed or capacity.
bool canUpgradeHomePier(const MainPack& main, int32_t GmDatum::* level) {
  auto pier = main.GetGmDatumById(homePier);
  // Without this pier, the upgrade is useless, whereas parts of missing gloves are useful.
  return pier && (*pier).*level < highestMineLevel;
}
}  // namespace

bool isUseful(const MainPack& main, const AwardItem& prize) {
  switch (prize.AwardType) {
    case AwardType::gold_parts:
    case AwardType::gloves_resource: return canGainStar(main, main.current_event->GlovesId());
    case AwardType::common_resource: return canGainStar(main, scrapGloves);
    case AwardType::artifact_part: return !isArtifactComplete(main);
    case AwardType::skin: return !main.HasSkin(prize.SkinType());
    case AwardType::hunt_pass_common: return !hasPass(main, EventPassType::event_pass);
    case AwardType::hunt_pass_premium: return !hasPass(main, EventPassType::event_pass_prem);
    case AwardType::path_master: return !main.tower_data->HasMaster();
    case AwardType::mainbase_mine_upg: return canUpgradeHomePier(main, &GmDatum::mine_upg_lvl);
    case AwardType::mainbase_capacity_upg: return canUpgradeHomePier(main, &GmDatum::capacity_upg_lvl);
    // A new type of prize counts as useful until it gets its own case.
    default: return true;
  }
}

bool isWonInEvent(const MainPack& main, const AwardItem& prize) {
  if (!isUseful(main, prize)) return false;

  bool areScraps = prize.AwardType == AwardType::common_resource;
  // If the event's gloves are the scrap gloves themselves, this contradicts the check in isUseful,
  // so no scraps are won.
  return !areScraps || !canGainStar(main, main.current_event->GlovesId());
}
