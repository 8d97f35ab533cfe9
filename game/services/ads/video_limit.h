// A button whose videos have a limit: it offers one while it may, and says why not once it may not.
#pragma once
#include "game/services/ads/ads_manager.h"

class Button;

void OfferVideo(const Ref<Button>& button, AdsManager::PlacementType placement, std::function<void()> action);
void RefuseVideo(const Ref<Button>& button, const Text& why);
