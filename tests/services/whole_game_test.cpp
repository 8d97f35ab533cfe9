// Tests what the whole game reports to the services of the phone, and that nothing is left of a player when another
// one logs in.
#include "engine/draw/label.h"
#include "game/clans/clan_controller.h"
#include "game/map/tower/tower_controller.h"
#include "game/player/clan.h"
#include "tests/battle/battle_bed.h"

namespace {
struct Reports : BattleBed {
  // Returns the events since the last call, each as "name parameter=value …" with only the wanted parameters.
  static List<Text> Told(const List<Text>& wanted) {
    List<Text> told;
    auto& events = Device::current().analytics.events;
    for (const auto& [name, parameters] : events.all()) {
      told.push_back(name);
      for (const auto& [key, value] : parameters) {
        if (!wanted.has(key)) continue;
        told.back() += std::visit([&](const auto& content) { return fmt::format(" {}={}", key, content); }, value);
      }
    }
    events.clear();
    return told;
  }
  // Returns the parameters of the last event with this name. Texts are in quotes.
  static Text ParametersOf(const Text& event) {
    Text names;
    for (const auto& [name, parameters] : Device::current().analytics.events.all()) {
      if (name != event) continue;
      names.clear();
      for (const auto& [key, value] : parameters) {
        bool isText = std::holds_alternative<Text>(value);
        if (!names.empty()) names += " ";
        names += isText ? "'" + key + "'" : key;
      }
    }
    return names;
  }

  // The parameters that most events have in common, in their order. An event with many parameters of its own has
  // room only for the first of them.
  const Text firstCommon = " 'equip' 'gadget' playtime level_count payer global_level soft_balance";
  const Text allCommon =
      firstCommon +
      " hard_balance damage_level health_level premium_pass 'battle_currency_balance' 'pvp_result' is_clan "
      "achievements_level no_ads achievements_сount";
};

struct Accounts : BattleBed {
  struct Visit {
    const char *request, *steps;
  };
  // Opens every screen that caches answers of the server. After a login, each screen must ask the server again.
  // Returns all texts that were visible.
  Text Tour() {
    const Visit visits[]{{"/tops", "tap _topButton|wait TopPopup"},
                         {"/quests", "tap _questButton|wait QuestPopup"},
                         {"/hunt", "tap _bannerEventLoader/_huntButton|wait HuntPopup"},
                         {"/hunt/tops", "tap _bannerEventLoader/_huntButton|tap topsTab"},
                         {"/arena", "do arena|wait ArenaPopup"},
                         {"/tops/arena", "do arena|tap tops_tab"},
                         {"/quests/arena", "do arena|tap quest_tab"},
                         {"/shop", "tap shopTab|wait ShopPopupPage"},
                         {"/hero/achievements", "tap heroTab|tap achievement_tab"},
                         {"/globalmap", "tap mapTab|wait MainMapPage"},
                         {"/tower", "tap towerDoor|wait TowerPopup"},
                         {"/tops/tower", "tap towerDoor|tap topsTab"}};
    Text texts;
    auto look = [&](const Text& steps) {
      Do(steps + "|pass 1.5");
      for (const auto& label : Scene::current().root().all<Label>()) texts += label->text() + "\n";
      PopupManager::CloseAll({PopupManager::Get<MainPopup>()});
    };
    for (const auto& [request, steps] : visits) {
      auto before = server.received(request).size();
      look(steps);
      EXPECT_GT(server.received(request).size(), before) << request;
    }
    look("tap clanTab|wait MainClanPage");  // asks only if the player has a clan
    look("tap homeTab");
    return texts;
  }
};
}  // namespace

TEST_F(Reports, OfAFirstStart) {
  OpenMenu("level 1");
  EXPECT_EQ(ParametersOf("technical"), "'step_name' first_start");
  List<Text> funnel;
  for (Text step : {"01_RootLoad", "02_CMPLoad", "03_MaintenanceCheck", "04_NewVersionCheck", "05_AdressableLoad",
                    "06_GameLoad", "11_GameScene"})
    funnel.push_back("technical step_name=" + step + " first_start=1");
  funnel.push_back("open_tab tab_id=home reason=start global_level=1");
  EXPECT_EQ(Told({"step_name", "first_start", "tab_id", "reason", "global_level"}), funnel);
}

TEST_F(Reports, OfABattle) {
  OpenMenu("level 12|seed 3");
  Told({});
  Do("tap _battleButton");
  AwaitMove();
  Order("win");
  Do("do play end");
  GoHome();
  EXPECT_EQ(ParametersOf("level_start"),
            "level_number 'level_name' 'level_type' 'screen_id' 'value_spend' 'start_booster'" + allCommon);
  EXPECT_EQ(ParametersOf("stage_finish"),
            "level_number 'level_name' 'level_type' 'screen_id' 'start_booster' stage_number 'stage_preset' "
            "'stage_type' hp enemy_hp "
            "'result' time 'booster_use_details' 'skill_use' 'merge' 'multiply' revive 'spend'" +
                firstCommon);
  EXPECT_EQ(ParametersOf("level_finish"),
            "level_number 'level_name' 'level_type' 'result' time booster_use_count 'booster_use_details' 'screen_id' "
            "'start_booster' "
            "'skill_use' 'merge' 'multiply' 'reward' revive 'spend' enemy_hp" +
                firstCommon + " hard_balance damage_level");
  EXPECT_EQ(Told({"level_number", "level_type", "stage_number", "result", "category", "item_id", "tab_id"}),
            (List<Text>{"level_start level_number=12 level_type=campaign",
                        "stage_start level_number=12 level_type=campaign stage_number=1",
                        "stage_finish level_number=12 level_type=campaign stage_number=1 result=win",
                        "soft_currency category=reward item_id=battle_win",
                        "level_finish level_number=12 level_type=campaign result=win",
                        "result_window level_number=12 level_type=campaign result=win", "open_tab tab_id=home"}));
}

TEST_F(Reports, OfAPurchase) {
  OpenMenu("level 12|set main.profile.ruby 1000|set main.profile.coins 0");
  Do("tap shopTab|tap resourecesShelf|pass 0.5");  // as the templates spell it, like "upgrageButton" below
  Told({});
  Do("tap coins_2/_buyButton");
  GoHome();
  Do("pass 3");
  const auto& purse = *server.player.main.profile;
  auto price = 1000 - purse.ruby;
  EXPECT_EQ(ParametersOf("shop_action"), "'action' 'category' 'item_id' 'purch_type' value" + allCommon);
  EXPECT_EQ(ParametersOf("hard_currency"), "'category' 'item_id' value 'screen'" + allCommon);
  EXPECT_EQ(
      Told({"action", "category", "item_id", "purch_type", "value", "screen"}),
      (List<Text>{
          fmt::format("shop_action action=buy category=resoureces item_id=coins_2 purch_type=ruby value={}", price),
          fmt::format("soft_currency category=buy item_id=ruby value={} screen=mainpopup", purse.coins),
          fmt::format("hard_currency category=buy item_id=coins value=-{} screen=mainpopup", price)}));
}

TEST_F(Reports, CarryTheValuesOfWhatHasHappened) {
  OpenMenu("level 12|seed 3|give booster:hammer;coins:50000|set main.profile.damage_level 3");

  // The player buys an upgrade.
  auto coins = Own().profile->coins;
  Told({});
  Do("tap _damageUpgradeRow/upgrageButton|pass 3");
  const auto& purse = *server.player.main.profile;
  EXPECT_EQ(Told({"value", "item_id", "level"}),
            (List<Text>{fmt::format("upgrade_stats level=4 value={}", purse.damage),
                        fmt::format("soft_currency item_id=hero_damage value=-{}", coins - purse.coins)}));

  // The player wins a battle, in which he uses a booster.
  Do("tap _battleButton");
  AwaitMove();
  auto board = OnServer().map;
  auto heroHealth = OnServer().hero.health;
  auto opponentHealth = OnServer().opponents[0].health;
  coins = Own().profile->coins;
  Do("tap boostersButton|wait BoosterUsePopup|pass 0.6|tap hammer/useButton|pass 1");
  Do("do play 2");
  Order("win");
  Do("do play end");
  auto remainingHealth = OnServer().hero.health;
  GoHome();

  // The parameter `merge` tells how many chains of each length the player has drawn, for example "3:2/5:1" for
  // two chains of 3 figures and one of 5. The path of a chain has one ":" for each of its figures.
  std::map<long, int> chains;
  for (const auto& turn : server.received("/battle/turn")) ++chains[std::ranges::count(turn.field("path"), ':')];
  Text merge;
  for (auto [length, times] : chains) {
    if (!merge.empty()) merge += "/";
    merge += fmt::format("{}:{}", length, times);
  }

  EXPECT_EQ(
      Told({"stage_preset", "value_spend", "hp", "enemy_hp", "booster_use_details", "merge", "value"}),
      (List<Text>{"level_start value_spend=free",
                  fmt::format("stage_start stage_preset={} hp={} enemy_hp={}", board, heroHealth, opponentHealth),
                  fmt::format("stage_finish stage_preset={} hp={} enemy_hp=0 booster_use_details=hammer:1 merge={}",
                              board, remainingHealth, merge),
                  fmt::format("soft_currency value={}", purse.coins - coins),
                  "level_finish booster_use_details=hammer:1 merge=" + merge + " enemy_hp=0", "result_window",
                  "open_tab"}));
}

TEST_F(Accounts, NothingOfTheFormerPlayerIsLeft) {
  OpenMenu(
      "level 30|until hunt inprogress|clan founder|set main.profile.nick Former|set main.clan.name Bygone|place wins "
      "24|place arena 11");
  auto& device = Device::current();
  auto clansTopic = "ClanChat" + Own().clan->id;
  auto read = Tour();
  ASSERT_TRUE(read.contains("Former") && read.contains("Bygone") && device.push.topics.has(clansTopic));
  TowerController::SetTowerCompletePath(true);

  Do("do device account other|tap _settingButton|tap _connectButton|tap _freeButton|gone SettingPopup|wait "
     "MainHomePage 20|pass 1");
  ASSERT_EQ(Own().profile->level, 42);  // the step "account other" signs in with the account of this player
  EXPECT_FALSE(TowerController::TowerCompletePath());
  PopupManager::CloseAll({PopupManager::Get<MainPopup>()});
  read = Tour();
  EXPECT_FALSE(read.contains("Former"));
  EXPECT_FALSE(read.contains("Bygone"));
  EXPECT_FALSE(device.push.topics.has(clansTopic));
  EXPECT_FALSE(device.push.topics.empty());
}
