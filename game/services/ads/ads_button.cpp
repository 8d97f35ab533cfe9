#include "game/services/ads/ads_button.h"

#include "engine/ui/button.h"
#include "game/config/text/localize_key.h"
#include "game/ui/widgets/hint.h"

DESCRIBE_COMPONENT(AdsButton);

Ref<AdsButton> AdsButton::Create(const Ref<Button>& button, std::function<void()> clickAction, AdsManager::PlacementType placement) {
  if (!button) return nullptr;
  button->onClick.set([clickAction, placement] {
    if (!AdsManager::IsRewardAvailability()) return Hint::Show(LocalizeKey::GetAlertAdsNotAvailable());
    AdsManager::ShowRewardAds(placement, [clickAction](bool isEarned) {
      if (isEarned && clickAction) clickAction();
    });
  });
  return button->object().getOrAdd<AdsButton>();
}
