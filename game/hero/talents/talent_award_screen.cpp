#include "game/hero/talents/talent_award_screen.h"

#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/config/text/localize_key.h"
#include "game/player/main_server_data.h"
#include "game/ui/resources/charge_resource_pad.h"
#include "game/ui/widgets/progress_bar.h"
#include "game/ui/widgets/tooltip.h"

DESCRIBE_COMPONENT(ScreenTalentShardsPopup);

ScreenTalentShardsPopup::Way ScreenTalentShardsPopup::GetBarMovement(uint64_t stock, uint64_t gain, uint64_t whole,
                                                                     bool isCounted) {
  if (!isCounted) return {.from = stock, .to = stock + gain};

  bool isPointComplete = stock < gain;
  if (!isPointComplete) return {.from = stock - gain, .to = stock};
  if (whole == 0) return {.from = 0, .to = 0};

  // The new shards have completed a talent point, so the count in `stock` has started again at 0. Example: a point
  // needs 10 shards, the player had 8, and receives 5. Now `stock` is 3, and the bar moves from 8 to 10. It does the
  // same if he receives 15.
  uint64_t countedGain = gain % whole;
  uint64_t stockBefore = stock >= countedGain ? stock - countedGain : stock + whole - countedGain;
  return {.from = stockBefore, .to = whole};
}

// Shows the new shards, and how the progress towards the next talent point changes.
void ScreenTalentShardsPopup::Fill(const Ptr<AwardItem>& award) {
  AmountAwardScreen::Fill(award);

  auto shardsForPoint = static_cast<uint64_t>(std::max(AppSettings::Global()->hunt_peaces_for_talent, 0));
  uint64_t stockNow = MainServerData::Own()->GetResource(ResourceType::tal_pcs);
  bool isCounted = !award->AmountBefore.has_value();
  auto way = GetBarMovement(award->AmountBefore.value_or(stockNow), award->Value(), shardsForPoint, isCounted);
  _progressBar->RunUp(shardsForPoint, way.from, way.to);

  setClick(_talentButton, this, [this] { Tooltip::Show(_talentButton, LocalizeKey::GetResourceName("one_talent")); });
  CompletePopupAnim(award->Value());
}

// Counts the number of shards up from 0.
void ScreenTalentShardsPopup::CompletePopupAnim(uint64_t gain) {
  _resourcePad->Set(0);
  _resourcePad->CountUp(gain);
}
