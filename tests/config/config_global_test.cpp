#include <csignal>

#include <sys/resource.h>

#include <gtest/gtest.h>

#include "engine/core/json.h"
#include "game/config/app_settings.h"
#include "game/config/assets/game_setting.h"
#include "game/config/assets/icon_setting.h"
#include "game/config/files/achievements_setting_data.h"
#include "game/config/files/chests_setting_data.h"
#include "game/config/files/clan_fort_setting_data.h"
#include "game/config/files/guide_setting_data.h"
#include "game/config/files/leagues_setting_data.h"
#include "game/config/files/offer_trigger_setting_data.h"
#include "game/config/saves/save_duel_activity_data.h"
#include "game/config/saves/save_setting_data.h"
#include "game/core/const.h"
#include "game/core/item_data.h"
#include "tests/fresh_data.h"

namespace {
template <class T>
Ptr<T> loaded(std::string_view json) {
  auto record = make<T>();
  readData(json, *record);
  record->OnLoaded();
  return record;
}

struct GlobalSettings : testing::Test {
  ~GlobalSettings() { ResetSingletons(); }
  FreshData data;
};
}  // namespace

TEST_F(GlobalSettings, TheServerIsChosenFromOutside) {
  Const::Reset();
  auto production = Const::SERVER_URL();
  const char* options[] = {"kestrow", "--dev"};
  Const::ReadSettings(2, options);
  EXPECT_NE(Const::SERVER_URL(), production);
  for (const auto& address : {production, Const::SERVER_URL()})
    EXPECT_TRUE(address.starts_with("https://") && address.ends_with('/'));
  options[1] = "--server=http://127.0.0.1:8077";
  Const::ReadSettings(2, options);
  EXPECT_EQ(Const::SERVER_URL(), "http://127.0.0.1:8077/");
  Const::Reset();
}

TEST_F(GlobalSettings, TextsAreReadAsWhatTheyStandFor) {
  auto global = loaded<GlobalSettingData>(R"({
    "boosters_config": [{"keyword":"rage","price_format":"ruby,10","open_level":5}, {"keyword":"hammer","price_format":"Ruby","open_level":1}],
    "banners_levels_limit": ["1","2","x"], "artefacts_levels_limit": [3,5,8],
    "clans_emblem_colors": ["ff0000/00ff00","#0000ff"],
    "tower_boxes_loot": ["coins:100","nothing:5","ruby"],
    "tower_path_list": [{"level":1,"master":"coins:10;;ruby:2","adept":"nothing:3"}],
    "duels_season_top_awards": [{"place":"1","to":1,"emblem":"gold","tokens":9}, {"place":"2","to":10,"emblem":"silver","tokens":5}],
    "arena_add_hd_price": ["ruby"],
    "duels_shop": [{"keyword":"ruby"}],
    "hunt_event_passes": [{"key":"1","gadget":"gadget:rare:fire:lantern","skins":"diver,puffin"}, {"key":"2","gadget":"gadget:rare"}],
    "spin_event_offers": [{"key":"1","goods":"skin:diver,coins:5,skin,,skin:puffin"}],
    "jewelry_collection_list": [{"id":1,"keyword":"tide"}],
    "game_languages": [{"keyword":"EN","locale":"English"}],
    "ios_energy_state": true, "unknown": {"deep": [1]}})");

  // Boosters are sorted by the level at which they open.
  EXPECT_EQ(global->boosters_config[0]->keyword, "hammer");

  // The hammer's price "Ruby" lacks the amount, so it isn't valid.
  EXPECT_EQ(global->boosters_config[0]->BuyType(), ResourceType::none);
  EXPECT_EQ(global->GetBooster(BoosterType::rage)->Price(), 10u);
  EXPECT_FALSE(global->GetBooster("clock"));

  // Beyond the end of a list, its last limit counts. The last limit of the banners is "x", which is read as 0.
  for (auto [level, limit] : {std::pair{0, 1}, {1, 2}, {2, 0}, {9, 0}})
    EXPECT_EQ(global->GetBannerLimitByLevel(level), limit);
  for (auto [level, limit] : {std::pair{-1, 3}, {0, 3}, {1, 5}, {2, 8}, {4, 8}})
    EXPECT_EQ(global->GetArtifactLimitByLevel(level), limit);

  // An emblem has two colours. The second one is white if it is left out.
  EXPECT_EQ(global->EmblemColors()[0]._second, (Color{0, 1, 0, 1}));
  EXPECT_EQ(global->EmblemColors()[1]._first, (Color{0, 0, 1, 1}));
  EXPECT_EQ(global->EmblemColors()[1]._second, (Color{1, 1, 1, 1}));

  // Prizes with an unknown name are left out of the boxes, even if OnLoaded() runs a second time.
  global->OnLoaded();
  ASSERT_EQ(global->TowerBoxesLoot().size(), 2u);
  EXPECT_EQ(global->TowerBoxesLoot()[1]->AwardType, AwardType::ruby);
  EXPECT_EQ(global->TowerBoxesLoot()[1]->Value(), 0u);

  // The tower path keeps such prizes, but without a type.
  EXPECT_EQ(global->tower_path_list[0]->MasterAwards.size(), 2u);
  EXPECT_EQ(global->tower_path_list[0]->AdeptAwards[0]->AwardType, AwardType::none);

  // In the duels, the places 2 to 10 have the same awards, and all further places have none.
  EXPECT_EQ(global->GetDuelTokensByPlace(5), 5u);
  EXPECT_EQ(global->GetDuelEmblemByPlace(1), DuelEmblemType::gold);
  EXPECT_FALSE(global->HasAwardsByPlace(11));

  EXPECT_EQ(global->ArenaHealtType(), ResourceType::ruby);
  EXPECT_EQ(global->ArenaHealtPrice(), 0);
  EXPECT_EQ(global->duels_shop[0]->Count(), 1u);

  // Event passes and event offers contain items and skins. "fire" becomes the gadget's `type_`. FigureType() reads
  // another field, which isn't set.
  EXPECT_EQ(global->hunt_event_passes[0]->Gadget->FigureType(), FigureType::none);
  EXPECT_EQ(global->hunt_event_passes[0]->Gadget->keyword, "lantern");
  EXPECT_EQ(global->hunt_event_passes[0]->Skins().size(), 2u);
  EXPECT_FALSE(global->hunt_event_passes[1]->Gadget);
  EXPECT_EQ(global->spin_event_offers[0]->Skins, (List<Text>{"diver", "puffin"}));

  // The settings contain nothing for these functions, so the functions return defaults. IsUsedEnergy() ignores
  // "ios_energy_state", because the game reads the settings for Android.
  EXPECT_FALSE(global->jewelry_collection_list[0]->IsBanner());
  EXPECT_EQ(global->GetLanguageKey("Klingon"), "");
  EXPECT_EQ(global->GetAppVersion(), "");
  EXPECT_FALSE(global->IsUsedEnergy());
  EXPECT_EQ(global->chat_update_global_delay, 15);
  EXPECT_EQ(global->arena_limit_free_ticket, 10);
}

TEST_F(GlobalSettings, AdvertisementsKeepTheirPace) {
  auto global = make<GlobalSettingData>();
  global->android_autoads_open_level = 5;
  global->android_autoads_end_repeat = 3;
  global->android_battle_interstitial_reduction = 1;

  // From level 5 on, an advertisement follows the battles 1, 4, 7 and so on.
  constexpr int level = 5;
  Text battlesWithAds;
  for (int battle = 1; battle <= 7; ++battle) {
    global->EndBattle(level);
    battlesWithAds += global->HasAutoads(level) ? "x" : ".";
  }
  EXPECT_EQ(battlesWithAds, "x..x..x");

  // Two battles after the last advertisement, the player opens one himself. That delays the next advertisement by
  // one battle: only one of the two battles still counts.
  global->EndBattle(level);
  global->EndBattle(level);
  global->ShowAds(level);  // in spite of its name, shows nothing
  EXPECT_EQ(global->PlayBattleCount(), 1);

  // Battles below this level don't count.
  global->EndBattle(level - 1);
  EXPECT_EQ(global->PlayBattleCount(), 1);

  // How many videos a day the player may watch for a revival. The limit -1 stands for any number.
  for (auto [limit, used, isAllowed] : {std::tuple{-1, 100, true}, {0, 0, false}, {2, 1, true}, {2, 2, false}}) {
    global->android_battle_revive_ads_day_limit = limit;
    EXPECT_EQ(global->IsAdsDayRevive(used), isAllowed) << limit << " " << used;
  }
}

TEST_F(GlobalSettings, LeaguesKnowTheirSteps) {
  auto leagues = loaded<LeaguesSettingData>(R"({"items":[
    {"id":"2_1","keyword":"gale","rating_need":250,"award_key":"chest","award_value":"arena:2"}, {"id":"1_1","keyword":"calm","rating_need":0},
    {"id":"1_2","rating_need":100,"award_key":"ruby","award_value":"10"}, {"id":"2_2","rating_need":400}]})");

  // GetByRating() returns the step that the player reaches next, or the last one if he has reached all.
  EXPECT_EQ(leagues->GetByRating(120)->id, "2_1");
  EXPECT_EQ(leagues->GetByRating(999)->id, "2_2");

  // GetKeywordByRating() returns the league in which the player is, or "" if he has reached all steps.
  EXPECT_EQ(leagues->GetKeywordByRating(120), "calm");
  EXPECT_EQ(leagues->GetKeywordByRating(999), "");

  EXPECT_EQ(leagues->GetNextLeague(120)->ChestType, ChestType::arena);
  EXPECT_FALSE(leagues->GetNextLeague(300));
  EXPECT_TRUE(leagues->GetById("1_2")->IsLastAward);
  EXPECT_TRUE(leagues->GetById("2_2")->IsLastItem);
}

// The steps of the guide form chains. If a step has the `id` "1;2;3", it is step 1, and the steps 2 and 3 follow
// it. Such a first step is called the root of its chain.
TEST_F(GlobalSettings, GuideChainsEndAtTheNextRoot) {
  auto guide = loaded<GuideSettingData>(R"({"items":[
    {"id":"1;2;3;4;2","save":"1","type":"start","data":"level:5; booster :hammer"}, {"id":"2","type":"arrow","data":"level:7:more;target: shop"},
    {"id":"3","type":"battle_arrow","data":"step:1;step:x;step:4"}, {"id":"4;2","save":"1"}]})");
  guide->InitNodes("1,x,0,9");  // the steps that the player has completed

  auto root = guide->GetById(1);
  EXPECT_TRUE(root->IsComplete);
  EXPECT_EQ(std::static_pointer_cast<GuideData::StartNodeData>(root->NodeData)->booster, BoosterType::hammer);

  // The chain of step 1 ends with step 3, because step 4 is the root of another chain.
  auto second = root->ChildNode;
  auto third = second->ChildNode;
  EXPECT_FALSE(second->IsChild) << "the player has completed the step before it";
  EXPECT_TRUE(third->IsChild) << "the player has to complete the second step first";
  EXPECT_FALSE(third->ChildNode);
  EXPECT_EQ(GuideSettingData::GetRootNode(third), root);
  EXPECT_NE(guide->GetById(4)->ChildNode, second);

  // `NodeData` contains the values from the text `data` of a step, for example "target: shop".
  EXPECT_EQ(std::static_pointer_cast<GuideData::ArrowNodeData>(second->NodeData)->target, " shop");
  auto steps = std::static_pointer_cast<GuideData::BattleArrowNodeData>(third->NodeData);
  EXPECT_TRUE(steps->IsStep(4) && !steps->IsStep(0));
}

TEST_F(GlobalSettings, OffersAndChestsAreReadFromTheirTexts) {
  auto offers = loaded<OfferTriggerSettingData>(R"({"items":[
    {"id":1,"goods":"gadget:rare,chest;equipment:legendary,nothing,skin:diver,chest:premium:3","bestval_key":"discount;value","bestval_val":"x;+150 %"}, {"id":1}]})");
  const auto& goods = offers->GetById(1)->GetGoodsData();
  ASSERT_EQ(goods.infos.size(), 5u);
  EXPECT_EQ(goods.GetInfo<OfferGoods::ItemInfo>(AwardType::equipment)->index, 1) << "the gadget has the index 0";
  EXPECT_EQ(goods.GetInfo<OfferGoods::ChestInfo>(AwardType::chest)->Count, 1u);
  EXPECT_EQ(std::dynamic_pointer_cast<OfferGoods::ChestInfo>(goods.infos[4])->Count, 3u);

  // The offer's badge shows its profit. Only the last entries of `bestval_key` and `bestval_val` count: "value"
  // and "+150 %". In spite of its plus sign, the latter means that the player gets 150 coins for the price of 100.
  EXPECT_EQ(goods.BonusType, OfferBonusType::profit);
  EXPECT_FLOAT_EQ(goods.PercentProfit, 100.0f / 150);

  // `goodsMinies` is a short list of goods for the shop. This offer has none, so the list has one empty entry.
  EXPECT_EQ(offers->GetById(1)->goodsMinies.size(), 1u);

  auto chests = loaded<ChestsSettingData>(R"({"items":[{"chest_key":"daily",
    "chest_preview":"gadget:rare;equipment:rare:helmet:tide::(health=5,dodge=2.5,x);coins:dynamic;ruby:5"}]})");
  auto chest = chests->GetByType(ChestType::daily);
  EXPECT_EQ(chest->infoAwards[0]->awardType, AwardType::gadget_random_rare);
  EXPECT_EQ(chest->FindEquipmentData(EquipmentType::helmet, RarityType::rare, "tide")->bonuses.vars.size(), 2u);
  EXPECT_TRUE(chest->infoAwards[2]->isDinamic);
  EXPECT_EQ(chest->infoAwards[3]->Value, 5u);
}

// The news consists of the battles of a duel. Here, only the time of each battle is given, such as "30".
TEST_F(GlobalSettings, TheDuelsNewsAreReadInTheirOrder) {
  constexpr int duel = 7, nextDuel = 8;
  auto save = AppSettings::DuelSave();
  save->Add({{"30"}, {"10"}, {"20"}, {"10"}}, duel);
  EXPECT_EQ(save->GetCurrent()->Timestamp(), 10u);
  save->Remove(10);
  EXPECT_EQ(save->GetCurrent()->Timestamp(), 20u);
  save->Add({{"15"}, {"40"}}, duel);
  save->Remove(99);  // all news until this time, and so all of them
  make<SaveDuelActivityData>()->LoadFromFile();
  EXPECT_TRUE(AppSettings::DuelSave()->pools.empty());
  AppSettings::DuelSave()->Add({{"5"}}, nextDuel);
  EXPECT_EQ(AppSettings::DuelSave()->GetCurrent()->Timestamp(), 5u);
}

TEST_F(GlobalSettings, PurchasesMoveAchievementsOn) {
  AchievementsSettingData::Instance(
      loaded<AchievementsSettingData>(R"({"achievements":[{"id":139,"limits":"2,5","stars":"1,2","state":"on"}],
    "ach_ranks":[{"rank":1,"stars":7,"coins_prcnt":10},{"rank":3,"stars":9,"coins_prcnt":20}]})"));

  // Achievement 139 counts hammers, and is reached with the second one. The settings have no achievement for the
  // other boosters.
  auto save = AppSettings::AchievementSave();
  EXPECT_FALSE(save->ProgressByBooster("hammer"));
  EXPECT_TRUE(save->ProgressByBooster("hammer"));
  EXPECT_FALSE(save->ProgressByBooster("vortex"));
  EXPECT_FALSE(save->ProgressByCoins("1"));

  // This function adds up the stars of all ranks below 4. The settings don't list rank 2, so it needs as many stars
  // as the listed one before it.
  EXPECT_EQ(AppSettings::Achievements()->CalculateUsedAchRank(4).stars, 7 + 7 + 9);

  // All ranks up to this one need more stars than an int can hold. The sum must stop at INT_MAX and not overflow.
  EXPECT_EQ(AppSettings::Achievements()->GetRankProgress(INT_MAX, 5).earned, 5 - INT_MAX);
  EXPECT_EQ(AppSettings::Achievements()->GetById(139)->GetLimit(9), 5);
}

// If a file can't be written, for example because the device is full, the old save must stay.
TEST_F(GlobalSettings, AFailedWriteLeavesTheOldSave) {
  auto save = AppSettings::SettingsSave();
  save->AddNotification({1});
  rlimit before;
  getrlimit(RLIMIT_FSIZE, &before);
  auto* handler = std::signal(SIGXFSZ, SIG_IGN);
  rlimit tight{16, before.rlim_max};
  setrlimit(RLIMIT_FSIZE, &tight);
  save->AddNotification({2});
  setrlimit(RLIMIT_FSIZE, &before);
  std::signal(SIGXFSZ, handler);
  make<SaveSettingData>()->LoadFromFile();
  EXPECT_TRUE(AppSettings::SettingsSave()->IsComplete);
  EXPECT_EQ(AppSettings::SettingsSave()->notifications, (List<int>{1}));
}

TEST_F(GlobalSettings, IconsHaveTheirFallbacks) {
  const auto& icons = IconSetting::Icons();
  EXPECT_EQ(icons.chestIcon.Get(ChestType::takeover), icons.chestIcon.defaultIcon);
  EXPECT_EQ(icons.bonusInfo.GetForTower(BonusesType::line_damage_ice).path(), "tower/ice_stone");

  // An unknown achievement gets the first icon, if there is any.
  SettingForIcon::AchievementIcon withoutIcons;
  EXPECT_EQ(icons.achievementIcon.Get("none"), icons.achievementIcon.icons[0].sprite);
  EXPECT_FALSE(withoutIcons.Get("none"));

  // The picture of a block depends on how many hits it needs, and on its ExtBlockType. The numbers in the names of
  // the pictures aren't these hits.
  const auto& blocks = icons.figures.softBlock;
  for (auto [health, type, picture] : {std::tuple{1, ExtBlockType::none, blocks.Block3},
                                       {4, ExtBlockType::none, blocks.Block6},
                                       {3, ExtBlockType::boss, blocks.BlockBoss1},
                                       {9, ExtBlockType::gold, blocks.BlockGold3}})
    EXPECT_EQ(blocks.GetSprite(health, type), picture) << health;

  EXPECT_FALSE(icons.resourceScreen.Get(ResourceType::gloves_resource));
  const auto& placeColours = GameSetting::Colors().topsPlace;
  EXPECT_EQ(placeColours.GetPlaceColor(4), placeColours._otherPlaceColor);
  EXPECT_EQ(placeColours.GetDuelsPlaceColor(4), placeColours._fourthPlaceColor);
  EXPECT_FALSE(GameSetting::Slots().GetResource(AwardType::event_tickets));
}
