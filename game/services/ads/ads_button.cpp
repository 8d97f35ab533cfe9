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

// Sets the button's action, or replaces it if the button has one already.
void AdsButton::Init(const Ref<Button>& button, std::function<void()> clickAction,
                     AdsManager::PlacementType placement) {
  _clickAction = std::move(clickAction);
  _placement = placement;
  button->onClick.set(this, [this] { OnClick(); });

  bool isFirstCall = !_button;
  _button = button;
  if (isFirstCall) ListenToAvailability();
}

// Dims the button whenever no advertisement is available, beginning now.
void AdsButton::ListenToAvailability() {
  auto image = get<Image>();
  if (image) _normalColor = image->color();
  AdsManager::AvailableAction.add(this, &AdsButton::OnAvailable);

  bool isAdvertisementReady = AdsManager::IsRewardAvailability();
  OnAvailable(isAdvertisementReady);
}

void AdsButton::OnAvailable(bool state) {
  if (_isLock) return;
  _isAvailable = state;
  Color color = _normalColor;
  if (!state) color.a = dimmedAlpha;
  _button->setTint(color);
}

// Shows an advertisement, and then runs the button's action if the player has earned the reward.
void AdsButton::OnClick() {
  if (!_isAvailable) return Hint::Show(LocalizeKey::GetAlertAdsNotAvailable());

  _isAvailable = false;  // a second click must not start another advertisement

  // The lambda has a copy of the action, because the button may get a new action while the player is watching. If
  // the button has been destroyed, the action doesn't run, because the objects that it uses may be gone, too.
  auto onResult = [self = Ref(this), button = _button, clickAction = _clickAction](bool isEarned) {
    if (self) self->_isAvailable = AdsManager::IsRewardAvailability();
    if (isEarned && button && clickAction) clickAction();
  };
  AdsManager::ShowRewardAds(_placement, onResult);
}
