// Advertisements: which ones are shown where, and what watching one brings.
#pragma once
#include <functional>

#include "engine/core/enum.h"

class AdsManager {
 public:
  MEMBER_ENUM(PlacementType, none, health_up = 3, damage_up);

  // Tells the service who the player is; called after every login.
  static void Initialization(const Text& profileId, const Text& identity);
  static bool IsRewardAvailability();
  // `result` learns once whether the advertisement was watched to its end.
  static void ShowRewardAds(PlacementType placement, std::function<void(bool)> result);
};
