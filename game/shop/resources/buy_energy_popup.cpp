#include "game/shop/resources/buy_energy_popup.h"

#include "engine/motion/animator.h"
#include "engine/motion/changes.h"
#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/config/text/localize_key.h"
#include "game/config/text/localized_text.h"
#include "game/core/call.h"
#include "game/player/main_pack.h"
#include "game/services/ads/video_limit.h"
#include "game/shop/shelves/shop_slot.h"
#include "game/ui/resources/resource_button.h"
#include "game/ui/resources/resource_pad.h"
#include "game/ui/widgets/timer_item.h"

DESCRIBE_COMPONENT(BuyEnergyPopup);

namespace {
// If the player has no energy, the arrow of the gauge stands at `emptyAngle`. At `fullGaugeEnergy` or more, it has
// turned by `gaugeAngle`.
constexpr uint64_t fullGaugeEnergy = 100;
constexpr float emptyAngle = 90;   // degrees
constexpr float gaugeAngle = 180;  // degrees
constexpr float turnSeconds = 1.3f;
}  // namespace

void BuyEnergyPopup::Init(const Ptr<MainPack>& main) {
  _main = main;
  if (!main->energy) return;

  const auto& global = *AppSettings::Global();
  uint64_t addedEnergy = global.energy_buy_value();
  uint64_t energyPerBattle = std::max<uint64_t>(global.energy_price_arr().campaign, 1);
  _addEnergyResPad->Init(ResourceType::energy, addedEnergy);
  _useText->SetValue(addedEnergy / energyPerBattle);
  _priceResPad->Init(ResourceType::ruby, global.energy_ruby_price());
  ResourceButton::Create(_buyButton, _priceResPad, [this] { CallIfSet(_clickBuyAction, ResourceType::ruby); });

  ShowEnergy();
  main->ChangeResourceAction.add(this, &BuyEnergyPopup::ChangeResource);
}

void BuyEnergyPopup::ChangeResource(ResourceType type, uint64_t) {
  if (type != ResourceType::energy || !_main->energy) return;
  ShowEnergy();
  _animator->setTrigger("charge");
}

void BuyEnergyPopup::ShowEnergy() {
  const auto& energy = *_main->energy;
  bool isFull = energy.GetEnergy() >= energy.Limit();
  show(_timerSwitch, !isFull);
  if (!isFull) {
    _nextEnergytimer->SetEndTimeAction([this] { ShowEnergy(); });
    _nextEnergytimer->Init(energy.GetExpNextEnegry());
  }

  _energyResPad->SetMaximum(energy.Limit());
  _energyResPad->Init(ResourceType::energy, energy.GetEnergy());
  ShowAdsButton(isFull);
  TurnArrow(energy.GetEnergy());
}

// Shows the button that gives energy for a video. If the player can't get any now, a tap on the button tells why.
void BuyEnergyPopup::ShowAdsButton(bool isFull) {
  int dayLimit = AppSettings::Global()->energy_ads_day_limit();
  bool hasVideos = dayLimit > 0;
  show(_adsButtonSwitch, hasVideos);
  if (!hasVideos) return;

  if (isFull) return RefuseVideo(_adsButton, LocalizeKey::GetAlertAdsMaximumEnergy());
  bool isLimitReached = _main->energy->ads_cnt >= dayLimit;
  if (isLimitReached) return RefuseVideo(_adsButton, LocalizeKey::GetAlertDayAdsLimit(dayLimit));

  OfferVideo(_adsButton, AdsManager::PlacementType::ad_energy,
             [this] { CallIfSet(_clickBuyAction, ResourceType::ads); });
}

// Points the arrow of the gauge at the player's energy.
void BuyEnergyPopup::TurnArrow(uint64_t energy) {
  float share = static_cast<float>(std::min(energy, fullGaugeEnergy)) / fullGaugeEnergy;
  float angle = emptyAngle - share * gaugeAngle;
  _doRotate.kill();
  _doRotate = spinTo(_energyArrow, angle, turnSeconds).ease(Ease::back_in_out);
}
