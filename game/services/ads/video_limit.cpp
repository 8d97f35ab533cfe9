/*
 * Switches a button between offering a video and explaining a refusal. Whether the button carries
 * an AdsButton is the only record of its state, so either function may be called first.
 */
#include "game/services/ads/video_limit.h"

#include "engine/ui/button.h"
#include "game/services/ads/ads_button.h"
#include "game/ui/widgets/hint.h"

void OfferVideo(const Ref<Button>& button, AdsManager::PlacementType placement, std::function<void()> action) {
  // Also true for a new button that was never refused.
  bool mayBeLocked = !button->get<AdsButton>();  // RefuseVideo() removes the AdsButton and locks the button
  if (mayBeLocked) Hint::Add(button, /*text=*/"", /*isLock=*/false);
  AdsButton::Create(button, std::move(action), placement);
}

void RefuseVideo(const Ref<Button>& button, const Text& why) {
  if (auto video = button->get<AdsButton>()) video->destroyComponent();
  Hint::Add(button, why);
}
