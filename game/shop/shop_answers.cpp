#include "game/shop/shop_answers.h"

DESCRIBE(BuyCoinsPost);
DESCRIBE(BuyCoinsPack);
DESCRIBE(BuyEnergyPost);
DESCRIBE(BuyEnergyPack);
DESCRIBE(BuyTicketsPost);
DESCRIBE(BuyTicketsPack);
DESCRIBE(AdsTokensDayCount);
DESCRIBE(BuyTokenPost);
DESCRIBE(BuyTokenPack);
DESCRIBE(BuyJewelryTokenPost);
DESCRIBE(BuyJewelryTokenPack);
DESCRIBE(BuyChestPost);
DESCRIBE(BuyChestPack);
DESCRIBE(BuyBoosterPost);
DESCRIBE(BuyBoosterPack);
DESCRIBE(JewelryBoxOpenPost);
DESCRIBE(JewelryBoxOpenPack);
DESCRIBE(ShopCoinsOffer);
DESCRIBE(ShopTokensOffer);
DESCRIBE(ShopSpecialChest);
DESCRIBE(ShopPack);
