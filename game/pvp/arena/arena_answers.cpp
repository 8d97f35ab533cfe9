/*
 * Turns the server's arena answers into what screens and battles work with: rivals become MainPack
 * records, and comma-separated ids become a list. ArenaPack::Init must come first, since the rival
 * lookups search the converted list. Later answers to purchases change this same pack.
 */
#include "game/pvp/arena/arena_answers.h"

#include "engine/core/clock.h"
#include "game/core/find.h"
#include "game/core/string_extensions.h"
#include "game/player/bonus_player.h"
#include "game/player/main_pack.h"

DESCRIBE(Rival);
DESCRIBE(ShopDatum);
DESCRIBE(AwardDinamic);
DESCRIBE(LastBattleLose);
DESCRIBE(ArenaPack);
DESCRIBE(ArenaChangeRivalsPost);
DESCRIBE(ArenaChangeRivalsPack);
DESCRIBE(ArenaAddHealthPack);
DESCRIBE(ArenaBuyRatingBoosterPost);
DESCRIBE(ArenaBuyRatingBoosterPack);
DESCRIBE(ArenaShopBuyPost);
DESCRIBE(GoodsBoughtPack);
DESCRIBE(ArenaShopBuyPack);

// Copies the rival's data into a MainPack, so that the screens and the battle can treat him
// like any other player.
Ptr<MainPack> Rival::ToMainPack() const {
  auto pack = make<MainPack>();
  pack->profile = profile;
  pack->clan = clan;
  pack->tal_data = tal_data;
  pack->gadgets = gadgets;
  pack->equipment = equipment;
  pack->jewelry = jewelry;
  pack->gloves = gloves;
  pack->banners = banners;
  pack->result = result;
  pack->Init();  // also creates the profile and the clan if the server hasn't sent them
  return pack;
}

void Rival::Init() {
  Data = ToMainPack();
  // ArenaPack::Init calls only ToMainPack(), so the packs in its Rivals lack this step.
  Data->BonusPlayer->Init(*Data);
}

void ArenaPack::Init() {
  _initTime = gameClock.real;
  CollectIds = StringExtensions::ToStrings(collect_ids, ',');
  // Without this, a second Init would list the rivals twice.
  Rivals.clear();
  for (const auto& rival : rivals) Rivals.push_back(rival->ToMainPack());
  IsInit = true;
}

bool ArenaPack::IsFreeRival() const {
  auto isFree = [](const auto& rival) { return rival->ArenaResult() == ArenaResultType::none; };
  return std::ranges::any_of(Rivals, isFree);
}

Ptr<ShopDatum> ArenaPack::GetShop(std::string_view key) const { return FindFirst(shop_data, &ShopDatum::keyword, key); }

uint64_t ArenaPack::GetAwardCountById(std::string_view id) const {
  auto award = FindFirst(awards, &AwardDinamic::id, id);
  if (!award) return 0;

  // A negative value would wrap around: -1 would become 18446744073709551615. As 0, it makes the
  // caller use the settings.
  return static_cast<uint64_t>(std::max(award->value, 0));
}

Ptr<MainPack> ArenaPack::GetRivalById(std::string_view id) const {
  // The profile exists even if the server sent none, as Init in ToMainPack() creates it.
  return FindFirst(Rivals, [id](const MainPack& rival) { return rival.profile->id == id; });
}

void ArenaPack::SetFromAddHealth(const ArenaAddHealthPack& /*answer*/) {
  ++add_hd_flag;
  ++add_hd_ads_cnt;
}

void ArenaPack::SetFromArenaBuyShop(const ArenaShopBuyPack& answer, std::string_view key) {
  auto goods = GetShop(key);
  // Stores the server's total, so handling the same answer twice changes nothing. With a limit of
  // 5, a total of 5 makes CanBuy() false.
  if (goods) goods->buy_cnt = answer.buy_cnt;
}

void GoodsBoughtPack::Init() {
  for (const auto& bought : buy_data) bought->Init();
}

List<Ptr<AwardItem>> GoodsBoughtPack::GetAwards() const {
  // Stays empty if the answer has no `buy_data`.
  List<Ptr<AwardItem>> awards;
  for (const auto& bought : buy_data) {
    auto content = bought->GetAwards();
    awards.insert(awards.end(), content.begin(), content.end());
  }
  return awards;
}
