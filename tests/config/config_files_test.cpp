/*
 * Checks the game's own JSON settings and packed assets, not samples made up for a test. The first
 * test gives file names to loaded(), which copies the file into the data folder, loads it into its
 * record class and returns the shared instance for a spot check. The second test lets
 * emptyMembers() walk through the packed settings field by field and expects no path back. Loading
 * replaces shared instances, so the fixture resets them after each test.
 */
#include <gtest/gtest.h>

#include "engine/files/files.h"
#include "game/config/app_settings.h"
#include "game/config/assets/game_setting.h"
#include "game/config/assets/icon_setting.h"
#include "game/config/files/achievements_setting_data.h"
#include "game/config/files/artifacts_setting_data.h"
#include "game/config/files/banners_setting_data.h"
#include "game/config/files/battlepass_setting_data.h"
#include "game/config/files/bots_setting_data.h"
#include "game/config/files/chests_setting_data.h"
#include "game/config/files/clan_fort_setting_data.h"
#include "game/config/files/gloves_setting_data.h"
#include "game/config/files/guide_setting_data.h"
#include "game/config/files/hunt_setting_data.h"
#include "game/config/files/leagues_setting_data.h"
#include "game/config/files/location_setting_data.h"
#include "game/config/files/map_setting_data.h"
#include "game/config/files/offer_trigger_setting_data.h"
#include "game/config/files/perks_limit_setting_data.h"
#include "game/config/files/quests_setting_data.h"
#include "game/config/files/talents_setting_data.h"
#include "game/core/item_data.h"
#include "tests/fresh_data.h"

namespace {
// Returns a file of the game as the client has it after a download.
template <class T>
Ptr<T> loaded(const Text& name) {
  writeFile(dataFile(name + ".json"), readFile(contentFolder() + "/static/" + name + ".json"));
  auto file = make<T>();
  // The key has to be set before LoadFromFile(). Classes without SetLoadKey() skip this line at
  // compile time, so one template serves both kinds.
  if constexpr (requires { file->SetLoadKey(name); }) file->SetLoadKey(name);
  file->LoadFromFile();  // into a new record, which Instance() returns from now on
  // ASSERT_TRUE can't be used here, because it returns without a value. After a failure, the
  // caller therefore still goes on with this record.
  EXPECT_TRUE(T::Instance()->IsComplete) << name;
  return T::Instance();
}

// Returns the paths of all empty texts and lists in a record, for example "_board.sounds". In the settings of the
// game, an empty member is a forgotten icon or template.
List<Text> emptyMembers(const void* record, const Type& type, const Text& path = "") {
  // `type` must describe the object behind `record`: the compiler can't notice a mismatch through
  // a void pointer.
  List<Text> empty;
  eachField(type, record, [&](const Field& field, const void* owner) {
    const Type& fieldType = field.type();
    const void* value = field.in(owner);
    Text name = path + field.name;

    // Nested records add their name and a dot to the path. Lists are only counted, so an empty
    // text inside a list's element isn't reported.
    if (fieldType.kind == Type::record)
      for (const auto& inner : emptyMembers(value, fieldType, name + ".")) empty.push_back(inner);

    bool isEmptyList = fieldType.kind == Type::list && fieldType.count(value) == 0;
    bool isEmptyText = fieldType.kind == Type::value && fieldType.print(value).empty();
    if (isEmptyList || isEmptyText) empty.push_back(name);
  });
  return empty;
}

class ConfigFiles : public testing::Test {
 protected:
  // This body runs before `data` is destroyed, so the singletons are reset while the fresh data
  // still exists.
  ~ConfigFiles() { ResetSingletons(); }
  FreshData data;
};
}  // namespace

TEST_F(ConfigFiles, TheGamesOwnFilesFitTheirRecords) {
  EXPECT_GT(loaded<GlobalSettingData>("global")->game_languages.size(), 0u);
  EXPECT_TRUE(loaded<BotsSettingData>("bots")->IsBoss("crab"));
  EXPECT_TRUE(loaded<TalentsSettingData>("talents")->GetById(7)->IsReady());
  EXPECT_GT(loaded<AchievementsSettingData>("achievements")->GetById(1)->GetLimit(0), 0);
  // A bare pointer as the condition only checks that the entry exists.
  EXPECT_TRUE(loaded<QuestsSettingData>("quests")->GetById(1000));
  EXPECT_EQ(loaded<MapSettingData>("globalmap")->GetById(1)->MapType(), MapType::main_baza);
  EXPECT_TRUE(loaded<ChestsSettingData>("chests")->GetByType(ChestType::daily));
  EXPECT_TRUE(loaded<OfferTriggerSettingData>("o_trigger")
                  ->GetById(1)
                  ->GetGoodsData()
                  .GetInfo<OfferGoods::RubyInfo>(AwardType::ruby));
  EXPECT_TRUE(loaded<GuideSettingData>("guide")->GetById(1));
  EXPECT_TRUE(loaded<LocationSettingData>("location_colors")->GetColorData("nowhere"));
  EXPECT_TRUE(loaded<GlovesSettingData>("gloves")->GetById(0));
  EXPECT_TRUE(loaded<LeaguesSettingData>("leagues")->GetById(1));
  EXPECT_TRUE(loaded<ClanFortSettingData>("clan_fort")->GetItem(ClanBuildType::fort, 1)->StartLevel);
  EXPECT_TRUE(loaded<ArtifactsSettingData>("artifacts")->GetById(1)->IsOn());
  EXPECT_TRUE(loaded<BannersSettingData>("banners")->GetById(1)->IsOn());
  EXPECT_GT(loaded<PerksLimitSettingData>("perks_limit")->GetLimitByType(BonusesType::crit_chance), 0);
  auto pass = loaded<BattlepassSettingData>("battlepass");
  pass->Init(TemplateType::default_);
  EXPECT_GT(pass->MaxLevel, 0);
  EXPECT_GT(loaded<HuntSettingData>("hunt")->BossIdMax(), 0);
  // The same class as for "hunt", so from here on HuntSettingData::Instance() returns the record
  // of "moon".
  auto moon = loaded<HuntSettingData>("moon");
  moon->InitCurrentEventmapData("moon");
  EXPECT_EQ(moon->GetStateMapByKeyword("common_1", 0), EvenMapState::current);
}

TEST_F(ConfigFiles, PackedSettingsNameEveryIconAndTemplate) {
  // These stop the test on a null instance, before the lines below dereference it.
  ASSERT_TRUE(IconSetting::Instance());
  ASSERT_TRUE(GameSetting::Instance());
  // Comparing with an empty list, instead of calling empty(), makes a failure print the paths.
  // They start below the record passed in, so "sounds" and not "_board.sounds".
  EXPECT_EQ(emptyMembers(IconSetting::Instance().get(), IconSetting::type()), List<Text>());
  EXPECT_EQ(emptyMembers(&GameSetting::Instance()->_slots, GameSlot::type()), List<Text>());
  EXPECT_EQ(emptyMembers(&GameSetting::Instance()->_colors, SettingForColor::type()), List<Text>());
  EXPECT_EQ(emptyMembers(&GameSetting::Instance()->_board, BoardSettings::type()), List<Text>());
}
