/*
 * Copies the server's answers to the shop's requests into the player's state. Rubies arrive as the
 * amount that is left, so they overwrite the old number, while coins, tickets and gadget or
 * equipment tokens arrive as an increase and are added. The category and reason passed along
 * describe the change for analytics. Callers that work out a price with Spent() must do so before
 * they call these functions, because the old number of rubies is gone afterwards.
 */
#include "game/shop/shop_merges.h"

#include "game/core/analytics/stat_data.h"
#include "game/core/if_sent.h"
#include "game/player/main_pack.h"

namespace {
// Returns how the player has got the chest, for analytics.
CategoryType CategoryOf(ChestType type) {
  // Any type without a case counts as bought, so a new kind of free chest needs its own case here.
  switch (type) {
    case ChestType::advert: return CategoryType::ad_watch;
    case ChestType::premium:
    case ChestType::daily: return CategoryType::collect;
    default: return CategoryType::buy;
  }
}

// Returns which tokens the player has bought, for analytics.
ReasonType ReasonOf(const BuyTokenPack& answer) {
  // The first amount that isn't 0 decides. If an answer held two kinds of tokens, the rubies would
  // be reported under the earlier one.
  if (answer.gadget_tokens_add) return ReasonType::gadget_tokens;
  if (answer.gadget_tokens_gold_add) return ReasonType::gadget_tokens_gold;
  if (answer.equipment_tokens_add) return ReasonType::equipment_tokens;
  if (answer.equipment_tokens_gold_add) return ReasonType::equipment_tokens_gold;
  return ReasonType::none;
}
}  // namespace

void SetFromShop(MainPack& main, const ShopPack& answer) {
  // The profile, the current event and the jewelry box must exist already, because this only
  // updates them.
  main.profile->legendary_parts = answer.jewelry_box.legendary_parts;
  main.current_event->InitEventPass(answer.event_pass, answer.event_pass_prem_gadget);
  main.JewelryBox->free_open = answer.jewelry_box.free_open;
  main.JewelryBox->ads_day_cnt = answer.jewelry_box.ads_day_cnt;
  main.collection = answer.collection;
}

void SetFromBuyCoins(MainPack& main, const BuyCoinsPack& answer) {
  // Each side of the exchange names the other as its reason: coins came from rubies, and rubies
  // went into coins.
  main.AddResource(ResourceType::coins, answer.coins_add, CategoryType::buy, ReasonType::ruby);
  main.SetResource(ResourceType::ruby, answer.ruby, CategoryType::buy, ReasonType::coins);
}

void SetFromBuyEnergy(MainPack& main, const BuyEnergyPack& answer) {
  main.SetResource(ResourceType::ruby, answer.ruby, CategoryType::buy, ReasonType::energy);
  // Without energy in the answer, the rubies are still updated, but the old energy stays.
  if (!answer.energy) return;

  main.energy = answer.energy;
  main.UpdateEnergy();
}

void SetFromBuyTickets(MainPack& main, const BuyTicketsPack& answer) {
  main.SetResource(ResourceType::ruby, answer.ruby, CategoryType::buy, ReasonType::arena_tickets);
  main.AddResource(ResourceType::tickets, answer.tickets_add, CategoryType::buy, ReasonType::ruby);
  TakeIfSent(main.arena_ticket_free_cnt, answer.ticket_free_cnt, 1);
}

void SetFromBuyToken(MainPack& main, const BuyTokenPack& answer) {
  main.SetResource(ResourceType::ruby, answer.ruby, CategoryType::buy, ReasonOf(answer));

  auto add = [&main](ResourceType tokens, uint64_t amount) {
    main.AddResource(tokens, amount, CategoryType::buy, ReasonType::ruby);
  };
  // Unlike ReasonOf(), this passes on all four amounts, including those that are 0.
  add(ResourceType::gadget_tokens, answer.gadget_tokens_add);
  add(ResourceType::gadget_tokens_gold, answer.gadget_tokens_gold_add);
  add(ResourceType::equipment_tokens, answer.equipment_tokens_add);
  add(ResourceType::equipment_tokens_gold, answer.equipment_tokens_gold_add);
}

void SetFromBuyJewelryToken(MainPack& main, const BuyJewelryTokenPack& answer) {
  // Adding the tokens here as well would count them twice.
  main.SetResource(ResourceType::ruby, answer.ruby, CategoryType::buy, ReasonType::jewelry_tokens);
}

void SetFromBuyBooster(MainPack& main, const BuyBoosterPack& answer, BoosterType type) {
  // If the booster costs coins, OnClickBuyBooster() subtracts them after this call.
  main.SetResource(ResourceType::ruby, answer.ruby, CategoryType::buy, MainPack::BoosterReason(type));
  main.AddBoosters(nameOf(type), answer.booster_add);
  main.SetBoosterDiscount(type, answer.bd_day_count);
}

void SetFromBuyChest(MainPack& main, const BuyChestPack& answer, ChestType type) {
  // Daily and advert chests share shop_chest with bought ones. CategoryOf() tells them apart.
  auto reason = type == ChestType::premium ? ReasonType::premium_chest : ReasonType::shop_chest;
  main.SetResource(ResourceType::ruby, answer.ruby, CategoryOf(type), reason);

  // A count of 0 is valid and gets stored. A negative one leaves the old count alone.
  bool hasPremiumCount = answer.premium_chest_day_cnt >= 0;
  if (hasPremiumCount && main.premium) main.premium->chest_day_cnt = answer.premium_chest_day_cnt;
}

// Merges the answer for opened jewelry boxes into the player's state. `type` says how the player has paid.
//
// The order matters. `answer.ruby` doesn't contain the prizes yet, so SetAwards() must add them afterwards. The
// numbers of shards and of legendary parts already contain the prizes, so they are set last.
void SetFromEventOpenJewelryChest(MainPack& main, const JewelryBoxOpenPack& answer, ChestOpenType type) {
  // The client counts the watched video itself, but takes free_open from the answer.
  if (type == ChestOpenType::ads) ++main.JewelryBox->ads_day_cnt;
  if (type == ChestOpenType::free) main.JewelryBox->free_open = answer.free_open;

  auto category = ResourceStatData::GetCategoryByOpenType(type);
  auto reason = ReasonType::jewelry_chest;

  auto rubiesBeforePrizes = answer.ruby;
  // If 100 rubies are left and a prize holds 20, this stores 100 and SetAwards() makes it 120. In
  // reverse order, the 20 would be lost.
  main.SetResource(ResourceType::ruby, rubiesBeforePrizes, category, reason);

  main.AddResource(ResourceType::talents, answer.talent_points_add, category, reason);
  main.SetAwards(answer.prize_ret, category, reason);

  auto shardsAfterPrizes = answer.tal_pcs;
  auto legendaryPartsAfterPrizes = answer.legendary_parts;
  // With 5 shards before and 3 won, the answer says 8. Overwriting keeps it at 8, whatever
  // SetAwards() has added.
  main.SetResource(ResourceType::tal_pcs, shardsAfterPrizes, category, reason);
  main.SetResource(ResourceType::legendary_part, legendaryPartsAfterPrizes, category, reason);
}
