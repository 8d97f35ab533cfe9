// The shops of the arena and the duels. Each has its own currency, and sells a limited number of each of its
// goods in a season:
//
//   auto goods = shop.sell(player, post.keyword);
//   handOver(server, *goods, answer);
#pragma once
#include "game/pvp/arena/arena_answers.h"
#include "server/common/prizes.h"

struct SeasonShop {
  List<Ptr<ShopDatum>> listed;             // the goods as the configuration lists them
  List<Text>& bought;                      // the keyword of each purchase in this season
  ResourceType currency;

  // Returns the goods as the client shows them, with the number that the player has bought. In the configuration,
  // an amount of coins is a number of won battles. Here it is converted to coins.
  List<Ptr<ShopDatum>> goods(const Player& player) const;
  // Takes the price and counts the purchase. Throws a Refusal if the goods are sold out or the player can't pay.
  Ptr<ShopDatum> sell(Player& player, const Text& keyword);
};

// Gives the player goods that the arena's shop and the duels' shop both sell, and writes them to the answer.
// Throws a Refusal for all other goods.
void handOver(GameServer& server, const ShopDatum& goods, GoodsBoughtPack& answer);

// Gives the player an amount, such as coins or tokens, and returns it.
uint64_t giveAmount(GameServer& server, const ShopDatum& goods);
