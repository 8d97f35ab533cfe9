// For buttons that show a limited number of rewarded advertisements. Call OfferVideo while the player may watch one,
// and RefuseVideo when the limit is reached; a click then shows a hint with the reason.
#pragma once
#include "game/services/ads/ads_manager.h"

class Button;

void OfferVideo(const Ref<Button>& button, AdsManager::PlacementType placement, std::function<void()> action);
void RefuseVideo(const Ref<Button>& button, const Text& why);
