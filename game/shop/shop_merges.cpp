// The shop's answers in the player's state.
#include "game/core/analytics/stat_data.h"
#include "game/core/if_sent.h"
#include "game/player/main_pack.h"
#include "game/shop/shop_answers.h"

using enum CategoryType;
using R = ReasonType;
using Res = ResourceType;

void MainPack::SetFromBuyCoins(const BuyCoinsPack& answer) {
  AddResource(Res::coins, answer.coins_add, buy, R::ruby);
  SetResource(Res::ruby, answer.ruby, buy, R::coins);
}

void MainPack::SetFromBuyEnergy(const BuyEnergyPack& answer) {
  SetResource(Res::ruby, answer.ruby, buy, R::energy);
  if (!answer.energy) return;
  energy = answer.energy;
  UpdateEnergy();
}

void MainPack::SetFromBuyTickets(const BuyTicketsPack& answer) {
  SetResource(Res::ruby, answer.ruby, buy, R::arena_tickets);
  AddResource(Res::tickets, answer.tickets_add, buy, R::ruby);
  TakeIfSent(arena_ticket_free_cnt, answer.ticket_free_cnt, 1);
}

void MainPack::SetFromBuyToken(const BuyTokenPack& answer) {
  auto bought = answer.gadget_tokens_add           ? R::gadget_tokens
                : answer.gadget_tokens_gold_add    ? R::gadget_tokens_gold
                : answer.equipment_tokens_add      ? R::equipment_tokens
                : answer.equipment_tokens_gold_add ? R::equipment_tokens_gold
                                                   : R::none;
  SetResource(Res::ruby, answer.ruby, buy, bought);
  AddResource(Res::gadget_tokens, answer.gadget_tokens_add, buy, R::ruby);
  AddResource(Res::gadget_tokens_gold, answer.gadget_tokens_gold_add, buy, R::ruby);
  AddResource(Res::equipment_tokens, answer.equipment_tokens_add, buy, R::ruby);
  AddResource(Res::equipment_tokens_gold, answer.equipment_tokens_gold_add, buy, R::ruby);
}

// The tokens themselves come as an award.
void MainPack::SetFromBuyJewelryToken(const BuyJewelryTokenPack& answer) { SetResource(Res::ruby, answer.ruby, buy, R::jewelry_tokens); }

void MainPack::SetFromBuyChest(const BuyChestPack& answer, ChestType type) {
  auto category = type == ChestType::advert ? ad_watch : type == ChestType::premium || type == ChestType::daily ? collect : buy;
  SetResource(Res::ruby, answer.ruby, category, type == ChestType::premium ? R::premium_chest : R::shop_chest);
  if (answer.premium_chest_day_cnt >= 0 && premium) premium->chest_day_cnt = answer.premium_chest_day_cnt;
}

void MainPack::SetFromBuyBooster(const BuyBoosterPack& answer, BoosterType type) {
  SetResource(Res::ruby, answer.ruby, buy, BoosterReason(type));
  AddBoosters(nameOf(type), answer.booster_add);
  SetBoosterDiscount(type, answer.bd_day_count);
}

void MainPack::SetFromEventOpenJewelryChest(const JewelryBoxOpenPack& answer, ChestOpenType type) {
  if (type == ChestOpenType::ads) ++JewelryBox->ads_day_cnt;
  if (type == ChestOpenType::free) JewelryBox->free_open = answer.free_open;
  auto category = ResourceStatData::GetCategoryByOpenType(type);
  SetResource(Res::ruby, answer.ruby, category, R::jewelry_chest);
  AddResource(Res::talents, answer.talent_points_add, category, R::jewelry_chest);
  SetAwards(answer.prize_ret, category, R::jewelry_chest);
  SetResource(Res::tal_pcs, answer.tal_pcs, category, R::jewelry_chest);
  SetResource(Res::legendary_part, answer.legendary_parts, category, R::jewelry_chest);
}

void MainPack::SetFromShop(const ShopPack& answer) {
  profile->legendary_parts = answer.jewelry_box.legendary_parts;
  current_event->InitEventPass(answer.event_pass, answer.event_pass_prem_gadget);
  JewelryBox->free_open = answer.jewelry_box.free_open;
  JewelryBox->ads_day_cnt = answer.jewelry_box.ads_day_cnt;
  collection = answer.collection;
}
