#include <gtest/gtest.h>

#include "game/core/analytics/event_controller.h"
#include "game/core/item_data.h"

namespace {
Text parameters(const StatData& data) {
  Text text;
  eachField(data.dynamicType(), &data, [&](const Field& field, const StatData* record) {
    text += field.name + "=" + textOf(field.in(record), field.type()) + " ";
  });
  return text;
}
}  // namespace

// Analytics must get the parameters of an event in this order.
TEST(StatData, BuildsItsTexts) {
  List<Ptr<AwardItem>> awards{make<AwardItem>(AwardType::coins, 100), make<AwardItem>(AwardType::gloves_done, 1),
                              make<AwardItem>(AwardType::ruby, 5)};
  EXPECT_EQ(parameters(QuestStatData(QuestStatData::ActionType::claim, "arena", 3, awards)),
            "action=claim quest_type=arena quest_count=3 rewards=soft:100/gloves_done:1/hard:5 ");

  // If there is no type, `purchaseType` gets the key.
  EXPECT_EQ(parameters(VirtualBuyStatData(/*type=*/"", /*key=*/"energy", 1, ResourceType::coins, 50)),
            "amount=1 price=50 currency=coins purchaseKey=energy purchaseType=energy prefixKey= ");

  constexpr uint64_t tooLargeForTheField = 3000000000;  // the field has 32 bits, so it gets 0 instead
  EXPECT_EQ(parameters(VirtualBuyStatData(/*type=*/"Chest", /*key=*/"", tooLargeForTheField, ResourceType::ruby, 5)),
            "amount=0 price=5 currency=ruby purchaseKey= purchaseType=Chest prefixKey=chest ");
  EXPECT_EQ(TalentStatData("", "Fire Power", 0, 0, 0).talent_name, "fire_power");

  // Unlike for quests, coins and rubies keep their names. `gloves_done` is left out, because it is no award, but a
  // count of opened chests.
  ChestStatData chest(ChestStatData::ActionType::open, ChestStatData::ChestType::buy_chest, "", "", 0, "");
  chest.SetRewards(awards);
  EXPECT_EQ(chest.reward, "coins:100/ruby:5");

  UpgradeHeroStatData upgrade(UpgradeHeroStatData::UpgradeType::hp, 1, 2);
  upgrade.AddSpend(-250);
  EXPECT_EQ(upgrade.currency, "soft:-250");
  upgrade.AddSpend(0);  // the player has watched an advertisement instead of paying
  EXPECT_EQ(upgrade.currency, "ads");

  // The duration of an offer is reported in seconds. If it isn't a whole number of days, 0 is reported.
  auto duration = [](const char* expire) {
    OfferStatData offer({1, "", "", "", expire}, OfferStatData::ActionType::show, OfferStatData::SourceType::shop, 0, 0,
                        OfferStatData::PlacementType::shop);
    return offer.duration;
  };
  EXPECT_EQ(duration("3 days"), 259200);
  for (const char* expire : {"1.5 day", "12 hours", "", "day"}) EXPECT_EQ(duration(expire), 0) << expire;
}
