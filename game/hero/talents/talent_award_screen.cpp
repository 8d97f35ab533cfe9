#include "game/hero/talents/talent_award_screen.h"

#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/config/text/localize_key.h"
#include "game/player/main_server_data.h"
#include "game/ui/resources/charge_resource_pad.h"
#include "game/ui/widgets/progress_bar.h"
#include "game/ui/widgets/tooltip.h"

DESCRIBE_COMPONENT(ScreenTalentShardsPopup);

ScreenTalentShardsPopup::Way ScreenTalentShardsPopup::WayOf(uint64_t stock, uint64_t gain, uint64_t whole,
                                                            bool isCounted) {
  if (!isCounted) return {stock, stock + gain};
  if (stock >= gain) return {stock - gain, stock};
  if (whole == 0) return {0, 0};
  uint64_t rest = gain % whole;
  return {(stock < rest ? stock + whole : stock) - rest, whole};
}

void ScreenTalentShardsPopup::Fill(const Ptr<AwardItem>& award) {
  AmountAwardScreen::Fill(award);
  auto whole = static_cast<uint64_t>(std::max(AppSettings::Global()->hunt_peaces_for_talent, 0));
  auto way = WayOf(award->AmountBefore.value_or(MainServerData::Own()->GetResource(ResourceType::tal_pcs)),
                   award->Value(), whole, !award->AmountBefore);
  _progressBar->RunUp(whole, way.from, way.to);
  setClick(_talentButton, this, [this] { Tooltip::Show(_talentButton, LocalizeKey::GetResourceName("one_talent")); });
  CompletePopupAnim(award->Value());
}

void ScreenTalentShardsPopup::CompletePopupAnim(uint64_t gain) {
  _resourcePad->Set(0);
  _resourcePad->CountUp(gain);
}
