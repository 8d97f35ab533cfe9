// The types of the shop's callbacks. The views of the shop don't buy anything themselves: when the player taps a
// button, they call one of these functions, and ShopController sends the request.
//
// Some callbacks get a function `Done`, which ShopController calls after the purchase. The view then shows its new
// state, for example how many limited goods are left.
#pragma once
#include <functional>

#include "game/core/enums.h"

namespace ShopAction {
using Click = std::function<void()>;
using Done = std::function<void()>;
using Key = std::function<void(const Text& key)>;
using Token = std::function<void(const Text& key, ResourceType currency)>;
using Booster = std::function<void(BoosterType type, uint64_t price, const Done& complete)>;
using Chest = std::function<void(ChestType type, bool isPack)>;  // isPack: several chests at once, for one price
using ChestInfo = std::function<void(ChestType type)>;
// `openType` is the name of a ChestOpenType, which says how the player pays for the box.
using Box = std::function<void(const Text& openType, const Done& complete)>;
using Goods = std::function<void(AwardType goods, const Done& complete)>;
}  // namespace ShopAction
