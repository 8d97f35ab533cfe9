// Functions that merge the shop's answers into the player's state.
#pragma once
#include "game/shop/shop_answers.h"

struct MainPack;

void SetFromShop(MainPack& main, const ShopPack& answer);

// These functions merge the answer to a purchase. Two kinds of goods are left out, because TakeAwards adds them
// afterwards: jewelry tokens, and everything that was in a chest.
void SetFromBuyCoins(MainPack& main, const BuyCoinsPack& answer);
void SetFromBuyEnergy(MainPack& main, const BuyEnergyPack& answer);
void SetFromBuyTickets(MainPack& main, const BuyTicketsPack& answer);
void SetFromBuyToken(MainPack& main, const BuyTokenPack& answer);
void SetFromBuyJewelryToken(MainPack& main, const BuyJewelryTokenPack& answer);
void SetFromBuyBooster(MainPack& main, const BuyBoosterPack& answer, BoosterType type);
void SetFromBuyChest(MainPack& main, const BuyChestPack& answer, ChestType type);

// Merges the answer for opened jewelry boxes, which have nothing to do with events in spite of the function's
// name.
void SetFromEventOpenJewelryChest(MainPack& main, const JewelryBoxOpenPack& answer, ChestOpenType type);
