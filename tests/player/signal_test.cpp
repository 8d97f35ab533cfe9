/*
 * Checks which signals are on for a given state of the player, and that the red dots follow them.
 * The tests change the shared server data through `main`, then either ask IndicatorController
 * directly or look at a dot in the scene. A fired signal reaches its dot at once. After other
 * changes the tests call Update() or SetMainData(), or let some frames pass, before they look.
 * Some marks are also kept in a save file, and tests load it again as a new start of the game
 * would.
 */
#include <gtest/gtest.h>

#include "engine/core/json.h"
#include "game/config/app_settings.h"
#include "game/config/files/map_setting_data.h"
#include "game/config/saves/save_indicator_setting_data.h"
#include "game/config/saves/save_map_setting_data.h"
#include "game/player/clan.h"
#include "game/player/indicators/indicator_component.h"
#include "game/player/main_server_data.h"
#include "tests/frames.h"
#include "tests/fresh_data.h"

namespace {
// One method takes the signal and the other takes nothing, so `heard` shows both which was called
// and in which order.
struct Listener : Object {
  List<Text> heard;
  void OnShop(const ShopIndicatorSignal& signal) { heard.push_back(signal.state ? "on" : "off"); }
  void OnAny() { heard.push_back("any"); }
};

// `main` is a reference to the shared state, so an assignment to it overwrites what other tests
// would see. It is therefore emptied before and after each test, and the static parts of the
// controller are put back as well.
struct Signals : testing::Test {
  Signals() { main = MainPack(); }
  ~Signals() {
    main = MainPack();
    IndicatorController::Initialization();
    IndicatorController::IsAvailable = {};
    ResetSingletons();
  }
  // Adds a red dot to the scene. It is lit while one of the signals of this type is on.
  Ref<IndicatorComponent> dot(IndicatorMainType type = IndicatorMainType::none) {
    auto indicator = Scene::current().root().addChild("dot")->add<IndicatorComponent>();
    indicator->InitType(type);
    return indicator;
  }
  static bool isLit(const Ref<IndicatorComponent>& indicator) { return indicator->object().isActiveSelf(); }
  static bool isSaved(const Text& group) { return AppSettings::IndicatorSave()->IsSave(group); }
  template <class T>
  static bool isOn() {
    return IndicatorController::IsSignal<T>();
  }

  // Lets a visitor stay at a place of the map for this many seconds.
  void visit(int place, int seconds) {
    // The number of the place also serves as `uniq_id`. The map save marks a visitor as seen by
    // this text.
    auto activity =
        make<TimeActivity>(TimeActivity{.glo_id = place, .exp_time = seconds, .uniq_id = std::to_string(place)});
    activity->Init();
    main.time_activities_new.push_back(activity);
  }

  FreshData data;
  Frames frames;
  MainPack& main = *MainServerData::Own();
};
}  // namespace

TEST_F(Signals, TheBusHandsOnTheLastValue) {
  constexpr bool withLastValue = true;  // the listener also gets the last value that was sent before it subscribed
  SignalBus bus;
  auto early = makeObject<Listener>(), late = makeObject<Listener>();
  EXPECT_TRUE((bus.Subscribe<ShopIndicatorSignal>(early.get(), &Listener::OnAny, withLastValue)));
  // The same method of the same listener can't be subscribed twice, and the result `false` says
  // so.
  EXPECT_FALSE((bus.Subscribe<ShopIndicatorSignal>(early.get(), &Listener::OnAny)));
  bus.Subscribe<ShopIndicatorSignal>(early.get(), &Listener::OnShop, withLastValue);
  EXPECT_EQ(early->heard, List<Text>());
  bus.Fire(ShopIndicatorSignal(true));
  EXPECT_EQ(early->heard, (List<Text>{"on", "any"})) << "methods with a parameter are called first";
  bus.Fire(ShopIndicatorSignal(false));
  // Each call hands over the last value at once, even the repeated one. So "off" arrives twice
  // without another Fire().
  bus.Subscribe<ShopIndicatorSignal>(late.get(), &Listener::OnShop, withLastValue);
  bus.Subscribe<ShopIndicatorSignal>(late.get(), &Listener::OnShop, withLastValue);
  EXPECT_EQ(late->heard, (List<Text>{"off", "off"}));

  bus.Clear();
  // Clear() forgets the last values as well as the listeners, so `late` hears nothing of the next
  // signal.
  EXPECT_FALSE(bus.Get<ShopIndicatorSignal>());
  bus.Fire(ShopIndicatorSignal(true));
  EXPECT_EQ(late->heard.size(), 2u);
}

TEST_F(Signals, ADotIsLitWhileAnyOfItsSignalsIsOn) {
  IndicatorController::AddSave(IndicatorMainType::clans_msg);
  auto clan = dot(IndicatorMainType::clans), other = dot(IndicatorMainType::tops);
  EXPECT_TRUE(isLit(clan));
  EXPECT_FALSE(isLit(other));
  IndicatorController::Fire<ClanKickSignal>(true);
  // The saved mark goes away, but the kick must still keep the dot lit. A dot that followed only
  // the latest change would go out here.
  IndicatorController::RemoveSave(IndicatorMainType::clans_msg);
  IndicatorController::Update();
  EXPECT_TRUE(isLit(clan));
  IndicatorController::Fire<ClanKickSignal>(false);
  EXPECT_FALSE(isLit(clan));

  // A destroyed dot can be reached until the frame ends, but signals must no longer change it.
  clan->object().destroy();
  IndicatorController::Fire<ClanKickSignal>(true);
  EXPECT_FALSE(isLit(clan));
}

TEST_F(Signals, NewsStaysLitUntilHeHasLookedAndTheRestAsLongAsTheServerSaysSo) {
  // The mark for the clan is kept in the save, so it outlives the emptied list and the loading of
  // the file. The one for the shop isn't, and goes out with the list. The unknown name must do no
  // harm.
  main.indicators = {"clans_msg", "shop", "nonsense"};
  IndicatorController::SetMainData(main);
  auto clan = dot(IndicatorMainType::clans), shop = dot(IndicatorMainType::shop);
  EXPECT_TRUE(isLit(clan) && isLit(shop));
  main.indicators.clear();
  make<SaveIndicatorSettingData>()->LoadFromFile();
  IndicatorController::SetMainData(main);
  EXPECT_TRUE(isLit(clan));
  EXPECT_FALSE(isLit(shop));
  IndicatorController::RemoveSave(IndicatorMainType::clans_msg);
  frames.run(2, 0.2);
  EXPECT_FALSE(isLit(clan));
}

TEST_F(Signals, TheSaveIsWrittenAlsoWhenNothingHasChanged) {
  auto save = AppSettings::IndicatorSave();
  const std::function<void()> changes[]{[&] { save->Add("hero"); }, [&] { save->Remove("shop"); },
                                        [&] { save->Get({"hero"}); }};
  save->Add("hero");
  auto file = dataFile(save->FileName() + ".json");
  // The file is deleted before each change, so only that change can have written it again. The
  // check at the start of a round belongs to the change before, and the one after the loop to the
  // last change.
  for (const auto& change : changes) {
    ASSERT_TRUE(fileExists(file));
    removePath(file);
    change();
  }
  EXPECT_TRUE(fileExists(file));
}

TEST_F(Signals, TheBayCallsForWhatCanBeWonThereNow) {
  AppSettings::Global()->globalmap_open_level = 3;
  // The place and the map open at level 3. The player begins below that, so the signal comes on
  // only when his level is set to 3.
  AppSettings::Map()->globalmap = {make<Globalmap>(Globalmap{.id = 2, .type_ = "baza", .level = 3})};
  EXPECT_FALSE(isOn<MapBaseAttackSignal>());
  main.profile->level = 3;
  EXPECT_TRUE(isOn<MapBaseAttackSignal>());
  visit(2, 90);
  EXPECT_TRUE(isOn<MapNewTimeActivitySignal>() && isOn<MapTimeAttackSignal>());
  main.gm_data = {make<GmDatum>(GmDatum{.glo_id = 2})};
  EXPECT_FALSE(isOn<MapBaseAttackSignal>());
  EXPECT_FALSE(isOn<MapNewTimeActivitySignal>() || isOn<MapTimeAttackSignal>())
      << "a visitor at one of the player's own places must light no dot";
}

TEST_F(Signals, TimedMarkersRunOutByTheDevicesClock) {
  auto save = AppSettings::IndicatorSave();
  save->SaveTimeSignal(IndicatorTimeType::duel_has_rival, 10);
  // The second call replaces the first: one entry remains, and it ends after 600 seconds, not
  // after 10 or 610.
  save->SaveTimeSignal(IndicatorTimeType::duel_has_rival, 600);
  make<SaveIndicatorSettingData>()->LoadFromFile();
  save = AppSettings::IndicatorSave();
  EXPECT_EQ(save->signals.size(), 1u);
  frames.run(1, 599);
  EXPECT_TRUE(save->HasTimeSignal(IndicatorTimeType::duel_has_rival));
  frames.run(1, 1);
  EXPECT_FALSE(save->HasTimeSignal(IndicatorTimeType::duel_has_rival));
}

TEST_F(Signals, ThePlayersStateLightsTheDots) {
  auto global = AppSettings::Global();
  global->jewelry_slot_upgrade_price = 100;
  global->gadget_slot_upgrade_open_level = 5;
  global->gloves_open_level = 9;
  auto chest = make<ShopChest>();
  chest->keyword = "premium";
  chest->price_format = "ruby,1";
  global->shop_chests_v180 = {chest};

  auto& hero = *main.profile;
  hero.level = 5;
  hero.coins = 99;
  // The price equals the player's 99 coins, which is enough. So only the levels below decide:
  // damage may rise from 4 to 5, the player's own level, but health may not rise from 5 to 6.
  hero.damage_up_coins = 99;
  hero.health_up_coins = 99;
  hero.damage_level = "4";
  hero.health_level = "5";
  hero.gs_fire_up_tokens = {"20", "tokens_gold"};

  // The player wears a gadget, and owns a new and better one of the same colour.
  auto worn = make<ItemData>();
  worn->slot = "fire";
  worn->is_wearing = true;
  auto lantern = make<ItemData>();
  lantern->slot = "fire";
  lantern->is_new = true;
  // This is one above the player's level, so the new gadget lights nothing until he reaches 6
  // further below.
  lantern->level = 6;
  main.gadgets = {worn, lantern};
  main.premium = make<PremiumData>();
  main.premium->expire = 60;
  main.clan->id = "none";

  EXPECT_TRUE(isOn<HomeDamageUpgrade>());
  EXPECT_FALSE(isOn<HomeHealthUpgrade>()) << "an upgrade can't be higher than the player's level";
  EXPECT_TRUE(isOn<QuestsNewQuestSignal>());
  EXPECT_FALSE(isOn<QuestsClanNewQuestSignal>());
  EXPECT_TRUE(isOn<ShopPremiumChestIndicatorSignal>());
  EXPECT_FALSE(isOn<TowerFreeKeySignal>());
  EXPECT_FALSE(isOn<HeroGadgetFireSignal>()) << "the player's level is too low to wear it";
  EXPECT_FALSE(isOn<HeroGadgetUpFireSignal>());

  // A red dot that is already on the screen must change when its signal changes.
  auto tab = dot(IndicatorMainType::hero);
  EXPECT_FALSE(isLit(tab));
  IndicatorController::SetMainData(main);
  main.AddResource(ResourceType::talents, 1, CategoryType::none, ReasonType::none);
  frames.run(2, 0.2);
  EXPECT_TRUE(isLit(tab));
  IndicatorController::RemoveSave(IndicatorMainType::talents);
  frames.run(2, 0.2);
  EXPECT_FALSE(isLit(tab));

  // Now today's premium chest has been opened, and the player can wear the lantern and upgrade its slot.
  main.premium->chest_day_cnt = 1;
  hero.level = 6;
  // 20 is exactly the price in `gs_fire_up_tokens`. The 100 jewelry tokens match the price of a
  // jewelry slot too, but a slot without jewelry must not call for an upgrade.
  main.AddResource(ResourceType::gadget_tokens_gold, 20, CategoryType::none, ReasonType::none);
  main.AddResource(ResourceType::jewelry_tokens, 100, CategoryType::none, ReasonType::none);
  EXPECT_FALSE(isOn<ShopPremiumChestIndicatorSignal>());
  EXPECT_TRUE(isOn<HeroGadgetFireSignal>() && isOn<HeroGadgetUpFireSignal>());
  EXPECT_FALSE(isOn<HeroJewelryUpNecklaceSignal>()) << "the place is empty";
}

TEST_F(Signals, TheMapsDotLastsAsLongAsAnActivity) {
  main.profile->level = AppSettings::Global()->globalmap_open_level = 3;
  AppSettings::Global()->arena_open_level = 9;
  visit(130, 30);
  visit(190, 90);
  auto bay = dot(IndicatorMainType::map);

  // The player has seen both visitors on the map. So they light the dot only because he can fight against them.
  AppSettings::MapSave()->Add("130", {});
  AppSettings::MapSave()->Add("190", {});
  IndicatorController::SetMainData(main);

  gameClock.scale = 0;  // visitors leave even while the game is paused
  // Now 40 seconds have passed: the visitor with 30 has left, but the one with 90 keeps the dot
  // lit.
  frames.run(2, 20);
  EXPECT_TRUE(isLit(bay));
  // 40 + 2 * 26 = 92 seconds, so the second visitor has left too.
  frames.run(2, 26);
  EXPECT_FALSE(isLit(bay));
}
