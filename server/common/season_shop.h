// The shops of the arena and the duels: so many of each of their goods in a season, for a currency of their own.
#pragma once
#include "game/pvp/arena/arena_answers.h"
#include "server/common/prizes.h"

struct SeasonShop {
  List<Ptr<ShopDatum>> listed;             // coins are counted in won battles
  List<Text>& bought;                      // in this season, once for each purchase
  ResourceType currency;

  List<Ptr<ShopDatum>> goods(const Player& player) const;
  // Takes the price and counts the purchase, or refuses.
  Ptr<ShopDatum> sell(Player& player, const Text& keyword);
};

// These are granted, and told as a purchase tells them.
Ptr<JsonDatum> openedChest(GameServer& server, ChestType chest);
Ptr<JsonDatum> anyBooster(GameServer& server);
uint64_t giveAmount(GameServer& server, const ShopDatum& goods);

// The goods that both shops have.
void handOver(GameServer& server, const ShopDatum& goods, GoodsBoughtPack& answer);
