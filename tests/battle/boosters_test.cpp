#include <gtest/gtest.h>

#include "game/battle/battle_send_server_data.h"
#include "game/battle/boosters/battle_banners.h"
#include "game/battle/boosters/battle_bars.h"
#include "game/battle/boosters/booster_hints.h"
#include "game/battle/boosters/figure_pickers.h"
#include "game/battle/boosters/figure_select_box.h"
#include "game/config/files/hunt_setting_data.h"
#include "game/config/files/talents_setting_data.h"
#include "game/ui/popups/popup_manager.h"
#include "game/ui/widgets/hint.h"
#include "tests/english.h"
#include "tests/load_setting.h"
#include "tests/main_scene.h"

namespace {
// The maps of boards in this file have the server's codes. "1" to "5" are figures of the colours fire, ice, poison,
// electro and beast. game/board/grid/game_helper.cpp lists the other codes.
struct Boosters : testing::Test, MainScene {
  std::optional<English> english;
  Ptr<BattlePack> pack = make<BattlePack>();
  Ptr<BattleData> battle = pack->battle_data = make<BattleData>();
  Text chosen;
  UseBoosterAction choose = [this](BoosterType type, uint64_t price, BoosterUseType how) {
    chosen = fmt::format("{} {} {}", nameOf(type), price, nameOf(how));
  };

  Boosters() {
    LoadSetting<GlobalSettingData>(R"({
      "boosters_config": [{"keyword": "hammer", "vars": [1], "price_format": "coins,45", "open_level": 4},
                          {"keyword": "aidkit", "vars": [35], "price_format": "ruby,10", "open_level": 4},
                          {"keyword": "paint", "price_format": "shells,1"}, {"keyword": "battery", "price_format": "ads,1"},
                          {"keyword": "rage", "vars": [50], "price_format": "ruby,10", "open_level": 13}],
      "boosters_discount_state": true, "boosters_discount_value": 50, "boosters_discount_day_limit": 2,
      "airstrike_use_price": 15, "airstrike_day_discount": 50, "airstrike_discount_count": 1, "airstrike_battle_use_count": 2,
      "pvp_battle_rage_cycles": 10, "pvp_battle_rage_start_damage": 5, "pvp_battle_rage_add_damage": 2,
      "hunt_battle_rage_cycles": 10, "hunt_battle_rage_start_damage": 20, "hunt_battle_rage_add_damage": 10,
      "anomaly_radiation_limit": 20, "anomaly_radiation_bar_steps": [5, 20], "anomaly_radiation_bar_vals": [5, 10]})");
    english.emplace(frames);
    main.profile = make<Profile>();
    main.profile->level = 5;
    own(ResourceType::coins, 100);
    own(ResourceType::ruby, 100);
    battle->Player = make<BattleCharacterData>();
    battle->Player->UpdateHitpoint(10, 100);
    battle->Board->ChangeMap("S1,2,3", "");  // a crate and two figures
  }

  // Gives the player some boosters of this kind.
  Ptr<Booster> hold(const Text& keyword, int count) {
    return main.boosters.emplace_back(make<Booster>(keyword, count));
  }
  template <class T>
  Ref<T> widget(const Text& name) {
    return Template("Prefabs/Battle/" + name).instantiate(Screen::current().canvas())->template get<T>();
  }
  // Opens the list of boosters. Returns the row of this booster.
  Ref<SceneObject> row(const Text& keyword) {
    PopupManager::CloseAll();
    auto list = PopupManager::Open<BoosterUsePopup>();
    list->Init(MainServerData::Own(), battle, choose);
    return list->object().find(keyword);
  }
  // Returns the texts of all labels in an object, each with "|" after it.
  static Text texts(const SceneObject& object) {
    Text all;
    for (const auto& label : object.all<Label>()) all += label->text() + "|";
    return all;
  }
  // Presses a button. Returns the hint that appears, or the chosen booster with its price, such as "hammer 45 buy".
  // If the player doesn't buy the booster, the price is always 1: "rage 1 use".
  Text press(const SceneObject& place, const Text& name) {
    frames.pass(2);
    auto button = place.find(name);
    if (!button->isActive()) return "hidden";
    chosen.clear();
    button->get<Button>()->onClick();
    auto hint = scene->first<Hint>();
    return hint ? texts(hint->object()) : chosen;
  }
};

const Text nothingToDo = "There is nothing for it to do right now.|";

TEST_F(Boosters, ARowOffersWhatThePlayerCanDo) {
  EXPECT_EQ(press(*row("hammer"), "buyButton"), "hammer 45 buy");
  EXPECT_EQ(press(*row("hammer"), "useButton"), "hidden");
  EXPECT_TRUE(press(*row("rage"), "_lockButton").contains("13"));
  EXPECT_TRUE(row("battery")->find("freeButton")->isActive());
  EXPECT_EQ(row("paint")->all<Button>().size(), 1) << "an unknown currency leaves only the picture to touch";

  hold("rage", 2);
  EXPECT_EQ(press(*row("rage"), "_lockButton"), "hidden");
  EXPECT_EQ(press(*row("rage"), "useButton"), "rage 1 use");
  EXPECT_EQ(press(*row("rage"), "buyButton"), "hidden");
}

TEST_F(Boosters, ADiscountLastsUntilTheDaysLimit) {
  auto hammer = hold("hammer", 0);
  hammer->SetDiscount(true);
  hammer->SetUseDiscount(1);

  // Half of 45 is 22.5. The game rounds halves to the even number.
  EXPECT_TRUE(texts(*row("hammer")).ends_with("45|22|-50%|1/2|")) << texts(*row("hammer"));
  EXPECT_EQ(press(*row("hammer"), "buyButton"), "hammer 22 buy");
  hammer->SetUseDiscount(2);
  EXPECT_EQ(press(*row("hammer"), "buyButton"), "hammer 45 buy");
}

TEST_F(Boosters, FirstAidAndHammerAreLockedWithoutWork) {
  hold("aidkit", 1);
  battle->Player->SetHitpoint(100);
  battle->Board->ChangeMap("1,C", "");  // a figure and a crater: the hammer breaks neither
  EXPECT_EQ(press(*row("aidkit"), "useButton"), nothingToDo);
  EXPECT_EQ(press(*row("hammer"), "buyButton"), nothingToDo);
}

TEST_F(Boosters, ATalentRaisesTheNumberInTheDescription) {
  int id = AppSettings::Talents()->GetIdTalentBooster("aidkit");
  LoadSetting<TalentsSettingData>(
      fmt::format(R"({{"items": [{{"id": {}, "state": "on", "values": "3,6", "points": "1,1"}}]}})", id));
  main.TalentData = TalentData(fmt::format("{}:2:none", id));
  EXPECT_TRUE(texts(*row("aidkit")).contains("Heals 41%")) << "35 %, and 6 % by the talent's second level";
}

// The popup has a row with the colours that are on the board, and a row with the new colours. At first, each row
// has its first colour selected. If a row selects the same colour as the other one, the other one moves on to its
// next colour. If it has no other colour, the first row moves on instead.
TEST_F(Boosters, PaintNeverTurnsAColourIntoItself) {
  struct Case {
    const char* map;
    const char *row, *touched;  // the colour that the player chooses, and its row; empty if he chooses none
    const char* painted;        // the old colour and the new one
  } cases[] = {{"1,2,5", "", "", "fire ice"},
               {"2,5", "", "", "ice fire"},
               {"1,2,5", "fromSelectBox", "ice", "ice poison"},
               {"1,2,5", "toSelectBox", "fire", "ice fire"},
               {"5", "toSelectBox", "beast", "beast fire"},
               {"1", "", "", "fire ice"},
               {"X3,R", "", "", nothingToDo.c_str()}};
  for (auto [map, row, touched, painted] : cases) {
    battle->Board->ChangeMap(map, "");
    auto picker = PopupManager::Open<BoosterUsePaintPopup>();
    picker->Init(battle, "paint", [this](FigureType from, FigureType to) { chosen = nameOf(from) + " " + nameOf(to); });
    if (*row) picker->object().find(row)->find(touched)->get<FigureSelectItem>()->Select();
    EXPECT_EQ(press(picker->object(), "changeButton"), painted) << map;
    picker->Close();
  }
}

TEST_F(Boosters, TheBatteryNeedsAGadget) {
  auto picker = PopupManager::Open<BoosterUseBatteryPopup>();
  picker->Init("battery", pack, [this](FigureType) { chosen = "charged"; });
  EXPECT_EQ(press(picker->object(), "chargeButton"), nothingToDo);
}

TEST_F(Boosters, AGadgetEntryCanBeChosenOnlyWithItsGadget) {
  auto entry = widget<GadgetFigureSelectItem>("Boosters/GadgetFigureSelectItem");
  entry->Init(FigureType::ice, [this](FigureType type) { chosen += nameOf(type); });
  entry->SetEmpty(true);
  entry->Select();
  entry->SetGadget("", RarityType::common);
  entry->Select();
  entry->SetLock(true);
  entry->Select();
  EXPECT_EQ(chosen, "ice");
}

TEST_F(Boosters, FirstAidIsOfferedOnlyToThoseWhoCanHaveIt) {
  auto hint = widget<AidkitBoosterHint>("AidkitBoosterHint");
  hint->Init(MainServerData::Own(), battle, choose);
  main.profile->level = 3;
  hint->Show(true);
  EXPECT_FALSE(hint->isActive());
  hold("aidkit", 1);
  hint->Show(true);
  EXPECT_EQ(press(hint->object(), "useButton"), "aidkit 1 use");
}

TEST_F(Boosters, TheRocketIsOfferedUntilTheBattleHasNoneLeft) {
  auto rocket = widget<AirstrikeBoosterHint>("AirstrikeBoosterHint");
  bool isDone = false;
  rocket->Init(MainServerData::Own(), pack, [&](auto complete) { complete(isDone); });

  // The player has two rockets. The first request fails, and the second one fires a rocket.
  own(ResourceType::airstrikes, 2);
  rocket->ActivePanel(true);
  EXPECT_TRUE(texts(rocket->object()).contains("FIRE ROCKET (2)"));
  press(rocket->object(), "_useButton");
  isDone = true;
  EXPECT_EQ(press(rocket->object(), "_useButton"), "") << "a failure leaves the offer open";
  EXPECT_EQ(press(rocket->object(), "_padButton"), "Ready again on your next turn.|");

  // A player without rockets can buy one. A battle allows two rockets.
  own(ResourceType::airstrikes, 0);
  rocket->ActivePanel(true);
  EXPECT_EQ(press(rocket->object(), "_buyButton"), "hidden") << "it opens by itself only once";
  press(rocket->object(), "_padButton");
  // Half of 15 is 7.5. The game rounds halves to the even number.
  EXPECT_TRUE(texts(rocket->object()).ends_with("15|8|-50%|")) << texts(rocket->object());
  press(rocket->object(), "_buyButton");
  rocket->ActivePanel(true);
  EXPECT_FALSE(rocket->isActive());
}

TEST_F(Boosters, LateRoundsAreAnnouncedOnceAndTheBattleAlwaysGoesOn) {
  auto hint = widget<HintBattleRageMode>("HintBattleRageMode");
  std::pair<int, const char*> rounds[] = {{9, ""}, {10, "+5%"}, {12, "+9%"}, {12, ""}};
  for (auto [cycle, shown] : rounds) {
    int goneOn = 0;
    hint->ShowArena(cycle, [&] { ++goneOn; });
    EXPECT_EQ(texts(hint->object()).substr(0, 3), shown) << cycle;
    EXPECT_EQ(goneOn, *shown ? 0 : 1);
    frames.pass(2);
    EXPECT_EQ(goneOn, 1);
  }

  // Because of this buff, all hits do 20 % more from round 0 on. Each further round adds 10 %.
  pack->boss_buffs.emplace_back(make<BossBuff>())->buff_key = "boss_rage_at_start";
  hint->InitHunt(pack);
  hint->ShowHunt(/*cycle=*/1, [this] { chosen = "gone on"; });
  EXPECT_TRUE(texts(hint->object()).starts_with("+30%"));
  hint->object().destroy();
  EXPECT_EQ(chosen, "gone on");
}

TEST_F(Boosters, TheRadiationBarMarksItsSteps) {
  auto bar = widget<RadiationBar>("RadiationBar");
  bar->Init(true);
  auto scale = bar->object().find("_rectProgress");
  EXPECT_EQ(texts(*scale), "-5%|-10%||") << "the bar has three marks, but the settings have only two steps";
  EXPECT_EQ(scale->children()[0]->position().y, scale->size().y / 4);
  EXPECT_EQ(scale->children()[1]->position().y, scale->size().y);
}
}  // namespace
