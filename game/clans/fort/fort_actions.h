// The callbacks of the buttons on the fort's screens. The clan's controller sets them.
#pragma once
#include <functional>

#include "engine/core/base.h"
#include "game/core/enums.h"

struct FortActions {
  std::function<void(Text bundle)> BuyTokens = [](Text) {};  // buys the TokenPrice with this key
  std::function<void(Text keyword)> Build = [](Text) {};     // builds this level of a room: "lab_2"
  std::function<void()> Speedup = [] {};                     // shortens the current build for rubies
  std::function<void()> EndUpgrade = [] {};                  // runs when the countdown of a build has ended
  std::function<void()> Perks = [] {};                       // opens ClanPerkPopup
  std::function<void()> RoomsUpgradeInfo = [] {};            // opens ClanFortUpgradeInfo
  std::function<void(ClanBuildType type)> InfoRoom = [](ClanBuildType) {};  // opens ClanRoomInfoPopup
};
