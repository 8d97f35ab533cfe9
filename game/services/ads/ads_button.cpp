#include "game/services/ads/ads_button.h"

#include "engine/ui/button.h"
#include "game/config/text/localize_key.h"
#include "game/ui/widgets/hint.h"

DESCRIBE_COMPONENT(AdsButton);

namespace {
constexpr float dimmedAlpha = 0.5f;
}

Ref<AdsButton> AdsButton::Create(const Ref<Button>& button, std::function<void()> clickAction,
                                 AdsManager::PlacementType placement) {
  if (!button) return nullptr;
  auto adsButton = button->object().getOrAdd<AdsButton>();
  adsButton->Init(button, std::move(clickAction), placement);
  return adsButton;
}

void AdsButton::Init(const Ref<Button>& button, std::function<void()> clickAction,
                     AdsManager::PlacementType placement) {
  _clickAction = std::move(clickAction);
  _placement = placement;
  button->onClick.set(this, [this] { OnClick(); });
  if (std::exchange(_button, button)) return;
  if (auto image = get<Image>()) _normalColor = image->color();
  AdsManager::AvailableAction.add(this, &AdsButton::OnAvailable);
  OnAvailable(AdsManager::IsRewardAvailability());
}

void AdsButton::OnAvailable(bool state) {
  if (_isLock) return;
  _isAvailable = state;
  Color color = _normalColor;
  if (!state) color.a = dimmedAlpha;
  _button->setTint(color);
}

// What the action would touch goes with the button. While he watches the button may have got another purpose, but he is
// paid.
void AdsButton::OnClick() {
  if (!std::exchange(_isAvailable, false)) return Hint::Show(LocalizeKey::GetAlertAdsNotAvailable());
  AdsManager::ShowRewardAds(_placement,
                            [self = Ref(this), button = _button, clickAction = _clickAction](bool isEarned) {
                              if (self) self->_isAvailable = AdsManager::IsRewardAvailability();
                              if (isEarned && button && clickAction) clickAction();
                            });
}
