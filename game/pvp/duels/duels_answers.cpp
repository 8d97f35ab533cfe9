#include "game/pvp/duels/duels_answers.h"

#include "engine/core/clock.h"
#include "game/config/files/global_setting_data.h"
#include "game/config/saves/save_duel_activity_data.h"
#include "game/core/find.h"

DESCRIBE(AttackData);
DESCRIBE(DuelsPack);
DESCRIBE(DuelsStatsPack);
DESCRIBE(DuelsRivalChangePack);
DESCRIBE(DuelsBuyWeakHdPack);
DESCRIBE(DuelsShopBuyPost);
DESCRIBE(DuelsShopBuyPack);

namespace {
void InitSide(const Ptr<Clan>& clan, const List<Ptr<ClanUser>>& users) {
  if (clan) clan->Init(false);
  for (const auto& user : users) {
    user->InitTimer();
    if (clan) clan->AttackFreeCount += GlobalSettingData::Instance()->duels_attacks_count - user->play_cnt;
  }
}
}  // namespace

DuelLead LeadOf(const Ptr<Clan>& ally, const Ptr<Clan>& enemy) {
  if (!ally || !enemy) return DuelLead::nobody;
  auto order = std::pair(ally->victories, enemy->last_stamp) <=> std::pair(enemy->victories, ally->last_stamp);
  return order > 0 ? DuelLead::ally : order < 0 ? DuelLead::enemy : DuelLead::nobody;
}

std::optional<int> AttackData::ChangePrice(const List<int>& prices) const {
  if (prices.empty()) return {};
  return rival_chg_cnt >= 0 && rival_chg_cnt < std::ssize(prices) ? prices[static_cast<size_t>(rival_chg_cnt)]
                                                                  : prices.back();
}

void DuelsPack::Init() {
  InitTime = gameClock.real;
  for (const auto& clan : {my_clan, opp_clan})
    if (clan) clan->Init(false);
  if (attack_data && attack_data->rival_data) attack_data->rival_data->Init();
  SaveDuelActivityData::Instance()->Add(activity_pool, duel_id);
  SaveSoldOut();
}

Ptr<ShopDatum> DuelsPack::GetShop(std::string_view key) const { return FindFirst(shop_data, &ShopDatum::keyword, key); }

void DuelsPack::SaveSoldOut() const {
  List<AwardType> soldOut;
  for (const auto& goods : shop_data)
    if (!goods->CanBuy()) soldOut.push_back(goods->AwardType());
  SaveDuelActivityData::Instance()->AddShopData(soldOut);
}

void DuelsPack::SetFromRivalChange(const DuelsRivalChangePack& answer) {
  if (!attack_data) return;
  attack_data->rival_chg_cnt = answer.rival_chg_cnt;
  attack_data->rival_data = answer.rival_data;
}

void DuelsPack::SetFromSubHealth(const DuelsBuyWeakHdPack& /*answer*/) {
  if (attack_data) ++attack_data->weaking_hd;
}

void DuelsPack::SetFromBuyShop(const DuelsShopBuyPack& answer, std::string_view key) {
  if (auto goods = GetShop(key)) goods->buy_cnt = answer.buy_cnt;
}

void DuelsStatsPack::Init() {
  InitSide(my_clan, my_clan_users);
  InitSide(opp_clan, opp_clan_users);
}

void DuelsStatsPack::SetFromDuels(const DuelsPack& duels) {
  if (!duels.my_clan || !my_clan) return;
  const auto& known = *duels.my_clan;
  my_clan->id = known.id;
  my_clan->name = known.name;
  my_clan->rating = known.rating;
  my_clan->level = known.level;
  my_clan->emblem = known.emblem;
  my_clan->emblem_exp = known.emblem_exp;
  my_clan->users = known.users;
  my_clan->Init(false);
}

uint64_t DuelsShopBuyPack::ConfiguredCount(AwardType type) {
  auto goods = FindFirst(GlobalSettingData::Instance()->duels_shop,
                         [type](const DuelsShopData& each) { return each.AwardType() == type; });
  return goods ? goods->Count() : 0;
}

uint64_t DuelsShopBuyPack::GetCountByType(AwardType type) const {
  switch (type) {
    case AwardType::coins: return coins_add;
    case AwardType::ruby: return ruby_add;
    case AwardType::gadget_tokens: return gadget_tokens_add;
    case AwardType::equipment_tokens: return equipment_tokens_add;
    case AwardType::gadget_tokens_gold: return gadget_tokens_gold_add;
    case AwardType::equipment_tokens_gold: return equipment_tokens_gold_add;
    case AwardType::tickets: return tickets_add;
    case AwardType::clan_tokens: return ConfiguredCount(type);
    default: return 0;
  }
}
