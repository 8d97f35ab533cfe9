// Some buttons offer a rewarded advertisement only a few times a day. Call OfferVideo while the player may watch
// another one. Call RefuseVideo when the limit is reached. A click on the button then shows the hint `why`.
#pragma once
#include "game/services/ads/ads_manager.h"

class Button;

void OfferVideo(const Ref<Button>& button, AdsManager::PlacementType placement, std::function<void()> action);
void RefuseVideo(const Ref<Button>& button, const Text& why);
