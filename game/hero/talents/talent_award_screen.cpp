#include "game/hero/talents/talent_award_screen.h"

#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/config/text/localize_key.h"
#include "game/player/main_server_data.h"
#include "game/ui/resources/charge_resource_pad.h"
#include "game/ui/widgets/progress_bar.h"
#include "game/ui/widgets/tooltip.h"

DESCRIBE_COMPONENT(ScreenTalentShardsPopup);

namespace {
using Way = ScreenTalentShardsPopup::Way;

// Returns how many shards the player had before he received `gain` shards and got a talent point for them.
// Example: 10 shards make a point. He received 5 shards, and 3 remain. So he had 8.
uint64_t ShardsBeforePoint(uint64_t remaining, uint64_t gain, uint64_t shardsForPoint) {
  if (shardsForPoint == 0) return 0;

  uint64_t gainBeyondPoints = gain % shardsForPoint;      // 10 more shards give one more point, and the same rest
  if (remaining >= gainBeyondPoints) return remaining - gainBeyondPoints;
  return remaining + shardsForPoint - gainBeyondPoints;
}

// Returns how the bar moves if the player has `shardsNow` shards after the gain.
Way MovementUntilNow(uint64_t shardsNow, uint64_t gain, uint64_t shardsForPoint) {
  // When the player has enough shards, they become a talent point. He then has fewer shards than he has just got.
  bool hasNewPoint = shardsNow < gain;
  if (!hasNewPoint) return {.from = shardsNow - gain, .to = shardsNow};

  uint64_t endOfBar = shardsForPoint;  // the bar stops here, and doesn't show the shards that are left
  return {.from = ShardsBeforePoint(shardsNow, gain, shardsForPoint), .to = endOfBar};
}
}  // namespace

// Returns from where to where the progress bar moves. `includesGain` says whether `shards` already contains the
// gain.
Way ScreenTalentShardsPopup::GetBarMovement(uint64_t shards, uint64_t gain, uint64_t shardsForPoint,
                                            bool includesGain) {
  if (includesGain) return MovementUntilNow(shards, gain, shardsForPoint);
  return {.from = shards, .to = shards + gain};
}

// Shows the new shards, and how the progress towards the next talent point changes.
void ScreenTalentShardsPopup::Fill(const Ptr<AwardItem>& award) {
  AmountAwardScreen::Fill(award);

  auto shardsForPoint = static_cast<uint64_t>(std::max(AppSettings::Global()->hunt_peaces_for_talent, 0));
  uint64_t shardsNow = MainServerData::Own()->GetResource(ResourceType::tal_pcs);
  bool isAmountBeforeKnown = award->AmountBefore.has_value();
  uint64_t shards = isAmountBeforeKnown ? *award->AmountBefore : shardsNow;
  auto way = GetBarMovement(shards, award->Value(), shardsForPoint, /*includesGain=*/!isAmountBeforeKnown);
  _progressBar->RunUp(shardsForPoint, way.from, way.to);

  setClick(_talentButton, this, [this] { Tooltip::Show(_talentButton, LocalizeKey::GetResourceName("one_talent")); });
  CompletePopupAnim(award->Value());
}

// Counts the number of shards up from 0.
void ScreenTalentShardsPopup::CompletePopupAnim(uint64_t gain) {
  _resourcePad->Set(0);
  _resourcePad->CountUp(gain);
}
