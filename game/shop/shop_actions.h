// How the shop's views hand a tap on to whoever buys. `Done` redraws what no change of the player's state tells the
// view: the stock of a shelf, a price that holds for the first purchases only.
#pragma once
#include <functional>

#include "game/core/enums.h"

namespace ShopAction {
using Click = std::function<void()>;
using Done = std::function<void()>;
using Key = std::function<void(const Text& key)>;
using Token = std::function<void(const Text& key, ResourceType currency)>;
using Booster = std::function<void(BoosterType type, uint64_t price, const Done& complete)>;
using Chest = std::function<void(ChestType type, bool isPack)>;
using ChestInfo = std::function<void(ChestType type)>;
using Box = std::function<void(const Text& openType, const Done& complete)>;      // a ChestOpenType name
using Goods = std::function<void(AwardType goods, const Done& complete)>;
}  // namespace ShopAction
