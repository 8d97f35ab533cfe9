/*
 * Sells the goods of a season's shop and turns each purchase into prizes. The counts and coin
 * amounts that the client sees are worked out anew on each call, from the configuration and the
 * list of purchases. Handing over is a separate step after the sale. It needs the goods that the
 * sale returned, because in the configured ones coins are still a number of battles.
 */
#include "server/common/season_shop.h"

#include "game/core/append_to.h"
#include "game/core/find.h"
#include "server/common.h"

namespace {
// Gives the player the contents of a chest. Returns them as the data that the client shows.
Ptr<JsonDatum> giveChest(GameServer& server, ChestType chest) {
  // The result of `grant` is shown, not that of `loot`, so the client also sees what the contents
  // complete.
  auto awards = grant(server, loot(server, chest));
  Text json;
  for (const auto& award : awards) AppendTo(json, ',', writeJson(*award));

  auto datum = make<JsonDatum>();
  datum->key = nameOf(AwardType::chest);
  datum->data = "[" + json + "]";
  return datum;
}

// Gives the player a random booster. Returns the data that the client shows.
Ptr<JsonDatum> giveRandomBooster(GameServer& server) {
  auto awards = give(server, "booster_random:1");
  auto datum = make<JsonDatum>();
  datum->key = nameOf(AwardType::booster_random);
  datum->value = awards.front()->keyword;
  return datum;
}
}  // namespace

List<Ptr<ShopDatum>> SeasonShop::goods(const Player& player) const {
  List<Ptr<ShopDatum>> all;
  for (const auto& entry : listed) {
    // A copy, because the changes below must not reach the configuration: coins would be
    // multiplied again at the next call.
    auto product = make<ShopDatum>(*entry);
    product->buy_cnt = static_cast<int32_t>(std::ranges::count(bought, product->keyword));
    if (product->AwardType() == AwardType::coins) {
      uint64_t wonBattles = product->Amount();              // the settings give coins as a number of won battles
      // For example, 3 won battles at 200 coins each make the value "600".
      uint64_t coins = wonBattles * coinsOfWin(player.level());
      product->value = std::to_string(coins);
    }
    all.push_back(product);
  }
  return all;
}

Ptr<ShopDatum> SeasonShop::sell(Player& player, const Text& keyword) {
  auto product = FindFirst(goods(player), &ShopDatum::keyword, keyword);
  if (!product) throw Refusal("bad_keyword", keyword);
  if (!product->CanBuy()) throw Refusal("sold_out", keyword);

  // `pay` comes before the purchase is noted, so a player who can't pay doesn't use up one of the
  // limited goods.
  pay(player, currency, static_cast<uint64_t>(product->price));
  bought.push_back(keyword);
  ++product->buy_cnt;                      // in this copy for the client, the purchase isn't counted yet
  return product;
}

uint64_t giveAmount(GameServer& server, const ShopDatum& goods) {
  // Builds a prize text such as "coins:600".
  give(server, goods.keyword + ":" + goods.value);
  return goods.Amount();
}

void handOver(GameServer& server, const ShopDatum& goods, GoodsBoughtPack& answer) {
  switch (goods.AwardType()) {
    // The contents of chests and random boosters are only known after the draw, so they go to
    // `buy_data`. Plain amounts have fields of their own.
    case AwardType::chest: answer.buy_data.push_back(giveChest(server, goods.ChestType())); break;
    case AwardType::booster_random: answer.buy_data.push_back(giveRandomBooster(server)); break;
    case AwardType::tickets: answer.tickets_add = giveAmount(server, goods); break;
    case AwardType::coins: answer.coins_add = giveAmount(server, goods); break;
    case AwardType::ruby: answer.ruby_add = giveAmount(server, goods); break;
    case AwardType::gadget_tokens_gold: answer.gadget_tokens_gold_add = giveAmount(server, goods); break;
    case AwardType::equipment_tokens_gold: answer.equipment_tokens_gold_add = giveAmount(server, goods); break;
    default: throw Refusal("bad_keyword", goods.keyword);
  }
}
