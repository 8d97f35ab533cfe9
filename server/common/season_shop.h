// The shops of the arena and the duels. Each has its own currency, and sells a limited number of each of its
// goods in a season:
//
//   auto goods = shop.sell(player, post.keyword);
//   handOver(server, *goods, answer);
#pragma once
#include "game/pvp/arena/arena_answers.h"
#include "server/common/prizes.h"

struct SeasonShop {
  List<Ptr<ShopDatum>> listed;             // the goods from the configuration
  List<Text>& bought;                      // the keyword of each purchase in this season
  ResourceType currency;

  // Returns the goods as the client shows them, each with the number that the player has bought. In `listed`, the
  // value of coins is a number of won battles. Here, it is the amount of coins that these battles bring at the
  // player's level.
  List<Ptr<ShopDatum>> goods(const Player& player) const;
  // Takes the price, counts the purchase and returns the goods. Throws a Refusal if the goods are sold out or the
  // player can't pay.
  Ptr<ShopDatum> sell(Player& player, const Text& keyword);
};

// Gives the player the goods that he has bought, and writes them to the answer. This function knows all goods of
// the arena's shop. Throws a Refusal for goods that only the duels' shop sells. server/duels/window.cpp gives the
// player those.
void handOver(GameServer& server, const ShopDatum& goods, GoodsBoughtPack& answer);

// Gives the player goods that are an amount, such as coins or tokens. Returns this amount.
uint64_t giveAmount(GameServer& server, const ShopDatum& goods);
