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
// Initialises a clan and its members, and adds up how many battles the members can still fight.
void InitClanAndUsers(const Ptr<Clan>& clan, const List<Ptr<ClanUser>>& users) {
  if (clan) clan->Init(/*isMy=*/false);

  int attacksPerUser = GlobalSettingData::Instance()->duels_attacks_count;
  for (const auto& user : users) {
    user->InitTimer();
    if (clan) clan->AttackFreeCount += attacksPerUser - user->play_cnt;
  }
}
}  // namespace

DuelLead LeadOf(const Ptr<Clan>& ally, const Ptr<Clan>& enemy) {
  if (!ally || !enemy) return DuelLead::nobody;

  if (ally->victories > enemy->victories) return DuelLead::ally;
  if (enemy->victories > ally->victories) return DuelLead::enemy;

  // If both clans have the same number of victories, the clan that has reached this number first leads.
  if (ally->last_stamp < enemy->last_stamp) return DuelLead::ally;
  if (enemy->last_stamp < ally->last_stamp) return DuelLead::enemy;
  return DuelLead::nobody;
}

// Returns the price of the next change from the list `prices`, or the last price if the list is too short.
std::optional<int> AttackData::ChangePrice(const List<int>& prices) const {
  if (prices.empty()) return {};

  int changesBefore = rival_chg_cnt;
  bool hasOwnPrice = changesBefore >= 0 && changesBefore < std::ssize(prices);
  if (!hasOwnPrice) return prices.back();

  return prices[static_cast<size_t>(changesBefore)];
}

void DuelsPack::Init() {
  InitTime = gameClock.real;
  if (my_clan) my_clan->Init(/*isMy=*/false);
  if (opp_clan) opp_clan->Init(/*isMy=*/false);
  if (attack_data && attack_data->rival_data) attack_data->rival_data->Init();

  SaveDuelActivityData::Instance()->Add(activity_pool, duel_id);
  SaveSoldOut();
}

Ptr<ShopDatum> DuelsPack::GetShop(std::string_view key) const { return FindFirst(shop_data, &ShopDatum::keyword, key); }

// Stores on the device which goods are sold out. At present, nothing reads this list.
void DuelsPack::SaveSoldOut() const {
  List<AwardType> soldOut;
  for (const auto& goods : shop_data) {
    if (!goods->CanBuy()) soldOut.push_back(goods->AwardType());
  }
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
  auto goods = GetShop(key);
  if (goods) goods->buy_cnt = answer.buy_cnt;
}

void DuelsStatsPack::Init() {
  InitClanAndUsers(my_clan, my_clan_users);
  InitClanAndUsers(opp_clan, opp_clan_users);
}

void DuelsStatsPack::SetFromDuels(const DuelsPack& duels) {
  if (!duels.my_clan || !my_clan) return;

  // `duels` may describe another duel than these statistics. So don't copy the clan's results in the duel:
  // `victories`, `last_stamp` and AttackFreeCount.
  const auto& source = *duels.my_clan;
  my_clan->id = source.id;
  my_clan->name = source.name;
  my_clan->rating = source.rating;
  my_clan->level = source.level;
  my_clan->emblem = source.emblem;
  my_clan->emblem_exp = source.emblem_exp;
  my_clan->users = source.users;
  my_clan->Init(/*isMy=*/false);
}

uint64_t DuelsShopBuyPack::ConfiguredCount(AwardType type) {
  auto isOfType = [type](const DuelsShopData& goods) { return goods.AwardType() == type; };
  auto goods = FindFirst(GlobalSettingData::Instance()->duels_shop, isOfType);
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
    case AwardType::clan_tokens: return ConfiguredCount(type);  // the answer has no field for them
    default: return 0;
  }
}
