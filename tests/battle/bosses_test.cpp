// Tests the counters and tags that a boss shows.
#include <gtest/gtest.h>

#include "game/battle/battle_send_server_data.h"
#include "game/battle/bosses/battle_buff_boss_block.h"
#include "game/battle/bosses/boss_features.h"
#include "game/config/files/hunt_setting_data.h"
#include "tests/frames.h"
#include "tests/load_setting.h"

namespace {
// Fixture for the icons and tags of a boss. Each test builds a component from its prefab, feeds it
// data as the server would send it, and reads which child objects are active. The destructor's
// body runs before `frames` is destroyed, so the singletons are reset while `frames` still exists.
struct Bosses : testing::Test {
  ~Bosses() override { ResetSingletons(); }

  // The path comes from the class name, so this works only for a component whose prefab has the
  // same name.
  template <class T>
  Ref<T> Make() {
    return TemplateOf<T>(Text("Prefabs/Battle/") + T::type().name).instantiate(Screen::current().canvas());
  }
  // `buffs` holds JSON objects separated by commas, without brackets. Load the settings that a
  // buff needs first: without them, it gets no icon.
  Ref<BattleBuffBossBlock> WithBuffs(const Text& buffs) {
    auto block = Make<BattleBuffBossBlock>();
    block->Init(readAnswer<BattlePack>(R"({"boss_buffs": [)" + buffs + "]}"));
    return block;
  }
  static bool Shows(const Component& item, const char* part) { return item.object().find(part)->isActive(); }

  Frames frames;
};
}  // namespace

TEST_F(Bosses, ACounterFillsFlashesAndStartsAnew) {
  // The boss has the same buff twice. Both share one icon, and the last value counts: he strikes back after 5 hits.
  auto block =
      WithBuffs(R"({"buff_key": "boss_hits_to_serial", "value": 9}, {"buff_key": "boss_hits_to_serial", "value": 5},
                             {"buff_key": "boss_damage", "value": 20})");
  // `boss_damage` adds no icon.
  ASSERT_EQ(block->object().all<BattleBuffBossItem>().size(), 1);
  EXPECT_FALSE(block->AddPlayerHits(4));
  EXPECT_FALSE(block->CheckHitsSerial());
  // 4 + 3 = 7 hits reach the 5 that are needed. With the first value, 9, the counter wouldn't be
  // full yet.
  EXPECT_TRUE(block->AddPlayerHits(3));
  EXPECT_TRUE(Shows(*block, "_completeSwitch"));
  // This call uses up the full counter, so the mark for "full" gives way to the flash.
  EXPECT_TRUE(block->CheckHitsSerial());
  EXPECT_TRUE(Shows(*block, "_effectSwitch") && !Shows(*block, "_completeSwitch"));
  frames.pass(1);
  EXPECT_FALSE(Shows(*block, "_effectSwitch"));
  // The 2 surplus hits were dropped. If they had been kept, 2 + 4 = 6 would fill the counter
  // again.
  EXPECT_FALSE(block->AddPlayerHits(4));
}

TEST_F(Bosses, TheBuffThatWorksInTheFewestTurnsHasTheLargeWords) {
  LoadSetting<HuntSettingData>(
      R"({"hunt_boss_buffs": [{"keyword": "boss_damage_low_health", "value1": 50, "value2": 30}]})");
  auto block =
      WithBuffs(R"({"buff_key": "boss_hits_to_serial", "value": 15}, {"buff_key": "boss_crushing_hit", "value": 4},
                             {"buff_key": "boss_damage_low_health", "value": 50})");
  // The icons stand in the order of the buffs, so index 2 is the low health buff.
  auto icons = block->object().all<BattleBuffBossItem>();
  auto hasLargeWords = [&](size_t index) { return Shows(*icons[index], "_nextSwitch"); };
  EXPECT_TRUE(hasLargeWords(0) && !hasLargeWords(1)) << "15 hits take three turns";

  // 35 is 5 above the limit of 30, so this buff is one turn away and overtakes the 15 hits.
  block->SetBossHitpoint(35);
  EXPECT_TRUE(hasLargeWords(2) && !hasLargeWords(0)) << "the boss loses 5 % of his health in one turn";
}

TEST_F(Bosses, TheIconShowsThatABossBelow30PercentHealthHitsHarder) {
  constexpr auto buff = R"({"buff_key": "boss_damage_low_health", "value": 50})";
  EXPECT_FALSE(WithBuffs(buff)->object().first<BattleBuffBossItem>()) << "the settings don't have this buff yet";

  // The boss hits `value1` per cent harder when his health is below `value2` per cent.
  LoadSetting<HuntSettingData>(
      R"({"hunt_boss_buffs": [{"keyword": "boss_damage_low_health", "value1": 50, "value2": 30}]})");
  auto block = WithBuffs(buff);
  // The limit itself doesn't count: 30 isn't below 30, but 29 is.
  block->SetBossHitpoint(30);
  EXPECT_FALSE(Shows(*block, "_completeSwitch"));
  block->SetBossHitpoint(29);
  EXPECT_TRUE(Shows(*block, "_completeSwitch"));
}

TEST_F(Bosses, ShacklesLockTheResistancesOfOneBossForSomeTurns) {
  auto features = Make<BossFeatures>();
  features->Init();
  features->ActivateFeatures(BossFeaturesType::double_damage, FigureType::ice);
  features->ActivateFeatures(BossFeaturesType::resist, FigureType::fire);
  auto tags = features->object().all<BossFeaturesItem>();
  auto shakes = [&](const Ref<BossFeaturesItem>& tag) { return tween::isRunning(tag->object().find("_contant")); };

  features->LockBossResist(2);
  // One of the two locked turns is over, so the fire tag stays locked and a hit doesn't shake it.
  features->OnTurn();
  features->Hit(FigureType::fire);
  EXPECT_TRUE(!Shows(*tags[0], "_lockSwitch") && Shows(*tags[1], "_lockSwitch") && !shakes(tags[1]));
  features->OnTurn();
  features->Hit(FigureType::fire);
  EXPECT_TRUE(!Shows(*tags[1], "_lockSwitch") && shakes(tags[1]) && !shakes(tags[0]));

  features->LockBossResist(2);
  // This must also end the lock, or the next resistance would begin locked.
  features->DeactivateAll();
  features->ActivateFeatures(BossFeaturesType::resist, FigureType::beast);
  EXPECT_FALSE(Shows(*features->object().first<BossFeaturesItem>(), "_lockSwitch"));
}
