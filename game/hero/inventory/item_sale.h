// The sale of an item: what the player gets for it, and the question whether he really wants to sell it.
//
//   auto sell = [gadget] { … };      // sends the request
//   ConfirmSale(*gadget, icon, SalePrice::Of(*gadget), LocalizeKey::GetConfirmSellGadgetReview(), sell);
#pragma once
#include "engine/draw/sprite.h"
#include "game/core/item_data.h"

struct SalePrice {
  ResourceType currency;
  uint64_t amount;

  // Returns the price of a gadget or a piece of equipment.
  static SalePrice Of(const ItemData& item) { return {item.ResourceSellType(), item.sell_amount}; }
  static SalePrice OfJewel(const ItemData& jewel);
};

// If the item is legendary, opens a popup that asks the player, and calls `sell` if he agrees. For any other
// item, calls `sell` at once. `message` is the question that the popup shows.
void ConfirmSale(const ItemData& item, const Sprite& icon, SalePrice price, const Text& message,
                 const std::function<void()>& sell);
