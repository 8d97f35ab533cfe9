#include "game/shop/shop_merges.h"

#include "game/core/analytics/stat_data.h"
#include "game/core/if_sent.h"
#include "game/player/main_pack.h"

using enum CategoryType;
using R = ReasonType;
using Res = ResourceType;

void SetFromBuyCoins(MainPack& main, const BuyCoinsPack& answer) {
  main.AddResource(Res::coins, answer.coins_add, buy, R::ruby);
  main.SetResource(Res::ruby, answer.ruby, buy, R::coins);
}

void SetFromBuyEnergy(MainPack& main, const BuyEnergyPack& answer) {
  main.SetResource(Res::ruby, answer.ruby, buy, R::energy);
  if (!answer.energy) return;
  main.energy = answer.energy;
  main.UpdateEnergy();
}

void SetFromBuyTickets(MainPack& main, const BuyTicketsPack& answer) {
  main.SetResource(Res::ruby, answer.ruby, buy, R::arena_tickets);
  main.AddResource(Res::tickets, answer.tickets_add, buy, R::ruby);
  TakeIfSent(main.arena_ticket_free_cnt, answer.ticket_free_cnt, 1);
}

void SetFromBuyToken(MainPack& main, const BuyTokenPack& answer) {
  auto bought = answer.gadget_tokens_add           ? R::gadget_tokens
                : answer.gadget_tokens_gold_add    ? R::gadget_tokens_gold
                : answer.equipment_tokens_add      ? R::equipment_tokens
                : answer.equipment_tokens_gold_add ? R::equipment_tokens_gold
                                                   : R::none;
  main.SetResource(Res::ruby, answer.ruby, buy, bought);
  main.AddResource(Res::gadget_tokens, answer.gadget_tokens_add, buy, R::ruby);
  main.AddResource(Res::gadget_tokens_gold, answer.gadget_tokens_gold_add, buy, R::ruby);
  main.AddResource(Res::equipment_tokens, answer.equipment_tokens_add, buy, R::ruby);
  main.AddResource(Res::equipment_tokens_gold, answer.equipment_tokens_gold_add, buy, R::ruby);
}

void SetFromBuyJewelryToken(MainPack& main, const BuyJewelryTokenPack& answer) {
  main.SetResource(Res::ruby, answer.ruby, buy, R::jewelry_tokens);
}

void SetFromBuyChest(MainPack& main, const BuyChestPack& answer, ChestType type) {
  auto category = type == ChestType::advert                                ? ad_watch
                  : type == ChestType::premium || type == ChestType::daily ? collect
                                                                           : buy;
  main.SetResource(Res::ruby, answer.ruby, category, type == ChestType::premium ? R::premium_chest : R::shop_chest);
  if (answer.premium_chest_day_cnt >= 0 && main.premium) main.premium->chest_day_cnt = answer.premium_chest_day_cnt;
}

void SetFromBuyBooster(MainPack& main, const BuyBoosterPack& answer, BoosterType type) {
  main.SetResource(Res::ruby, answer.ruby, buy, MainPack::BoosterReason(type));
  main.AddBoosters(nameOf(type), answer.booster_add);
  main.SetBoosterDiscount(type, answer.bd_day_count);
}

void SetFromEventOpenJewelryChest(MainPack& main, const JewelryBoxOpenPack& answer, ChestOpenType type) {
  if (type == ChestOpenType::ads) ++main.JewelryBox->ads_day_cnt;
  if (type == ChestOpenType::free) main.JewelryBox->free_open = answer.free_open;
  auto category = ResourceStatData::GetCategoryByOpenType(type);
  main.SetResource(Res::ruby, answer.ruby, category, R::jewelry_chest);
  main.AddResource(Res::talents, answer.talent_points_add, category, R::jewelry_chest);
  main.SetAwards(answer.prize_ret, category, R::jewelry_chest);
  main.SetResource(Res::tal_pcs, answer.tal_pcs, category, R::jewelry_chest);
  main.SetResource(Res::legendary_part, answer.legendary_parts, category, R::jewelry_chest);
}

void SetFromShop(MainPack& main, const ShopPack& answer) {
  main.profile->legendary_parts = answer.jewelry_box.legendary_parts;
  main.current_event->InitEventPass(answer.event_pass, answer.event_pass_prem_gadget);
  main.JewelryBox->free_open = answer.jewelry_box.free_open;
  main.JewelryBox->ads_day_cnt = answer.jewelry_box.ads_day_cnt;
  main.collection = answer.collection;
}
