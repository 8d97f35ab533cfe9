#include <gtest/gtest.h>

#include "engine/core/json.h"
#include "game/config/app_settings.h"
#include "game/config/files/map_setting_data.h"
#include "game/config/saves/save_indicator_setting_data.h"
#include "game/core/memory_pool.h"
#include "game/player/clan.h"
#include "game/player/indicators/indicator_component.h"
#include "game/player/main_pack.h"
#include "tests/frames.h"
#include "tests/fresh_data.h"

namespace {
struct Listener : Object {
  List<Text> heard;
  void OnShop(const ShopIndicatorSignal& signal) { heard.push_back(signal.state ? "on" : "off"); }
  void OnAny() { heard.push_back("any"); }
};

class Hub : public SingletonComponent<Hub> {
 public:
  COMPONENT(Hub, Component);
};
DESCRIBE_COMPONENT(Hub);

class Spark : public PoolItem {
 public:
  COMPONENT(Spark, PoolItem);
};
DESCRIBE_COMPONENT(Spark);

struct SparkPool : MemoryPool<Spark> {
  int returned = 0, reused = 0;
  void OnDespawn(const Ref<Spark>& item) override { returned += item->isAlive(); }
  void Reinitialize(const Ref<SceneObject>&, const Ref<Spark>&) override { ++reused; }
};

struct Signals : testing::Test {
  ~Signals() {
    IndicatorController::Initialization();
    IndicatorController::IsAvailable = {};
    ResetSingletons();
  }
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

  FreshData data;
  Frames frames;
};
}  // namespace

TEST_F(Signals, TheBusHandsOnTheLastValue) {
  SignalBus bus;
  auto early = makeObject<Listener>(), late = makeObject<Listener>();
  EXPECT_TRUE((bus.Subscribe<ShopIndicatorSignal>(early.get(), &Listener::OnAny, true)));
  EXPECT_FALSE((bus.Subscribe<ShopIndicatorSignal>(early.get(), &Listener::OnAny)));
  bus.Subscribe<ShopIndicatorSignal>(early.get(), &Listener::OnShop, true);
  EXPECT_EQ(early->heard, List<Text>());
  bus.Fire(ShopIndicatorSignal(true));
  EXPECT_EQ(early->heard, (List<Text>{"on", "any"}));
  bus.Fire(ShopIndicatorSignal(false));
  bus.Subscribe<ShopIndicatorSignal>(late.get(), &Listener::OnShop, true);
  bus.Subscribe<ShopIndicatorSignal>(late.get(), &Listener::OnShop, true);
  EXPECT_EQ(late->heard, (List<Text>{"off", "off"}));

  bus.Clear();
  EXPECT_FALSE(bus.Get<ShopIndicatorSignal>());
  bus.Fire(ShopIndicatorSignal(true));
  EXPECT_EQ(late->heard.size(), 2u);
}

TEST_F(Signals, ADotIsLitWhileAnyOfItsSignalsIsOn) {
  IndicatorController::Fire<ShopDailyChestIndicatorSignal>(true);
  auto shop = dot(IndicatorMainType::shop), other = dot(IndicatorMainType::tops);
  EXPECT_TRUE(isLit(shop));
  EXPECT_FALSE(isLit(other));
  IndicatorController::Fire<ShopClaimStarIndicatorSignal>(true);
  IndicatorController::Fire<ShopDailyChestIndicatorSignal>(false);
  EXPECT_TRUE(isLit(shop));
  IndicatorController::Fire<ShopClaimStarIndicatorSignal>(false);
  EXPECT_FALSE(isLit(shop));

  shop->object().destroy();
  IndicatorController::Fire<ShopClaimStarIndicatorSignal>(true);
  EXPECT_FALSE(isLit(shop));
}

TEST_F(Signals, GroupsAreRememberedWhileTheyAreLit) {
  IndicatorController::Fire<QuestsNewQuestSignal>(true);
  EXPECT_FALSE(isSaved("quests"));
  dot(IndicatorMainType::quests);
  IndicatorController::Fire<QuestsAwardMainSignal>(false);
  EXPECT_TRUE(isSaved("quests"));
  make<SaveIndicatorSettingData>()->LoadFromFile();
  EXPECT_TRUE(isSaved("quests"));
  IndicatorController::Fire<QuestsNewQuestSignal>(false);
  EXPECT_FALSE(isSaved("quests"));

  AppSettings::IndicatorSave()->Get({"clans", "clans_msg"});
  dot(IndicatorMainType::clans);
  IndicatorController::SignalMain("clans_msg", true);
  EXPECT_TRUE(isOn<ClanIndicatorSignal>());
  IndicatorController::SignalMain("clans_msg", false);
  EXPECT_FALSE(isSaved("clans") || isSaved("clans_msg"));
}

TEST_F(Signals, TheSaveIsWrittenAlsoWhenNothingHasChanged) {
  auto save = AppSettings::IndicatorSave();
  const std::function<void()> changes[]{[&] { save->Add("hero"); }, [&] { save->Remove("shop"); }, [&] { save->Get({"hero"}); }};
  save->Add("hero");
  auto file = dataFile(save->FileName() + ".json");
  for (const auto& change : changes) {
    ASSERT_TRUE(fileExists(file));
    removePath(file);
    change();
  }
  EXPECT_TRUE(fileExists(file));
}

TEST_F(Signals, PlacesOfTheMapLightNothingUntilTheyAreKnown) {
  AppSettings::Map()->globalmap = {make<Globalmap>(Globalmap{.id = 2, .type_ = "baza"})};
  MainPack main;
  IndicatorController::SetMapData(main);
  EXPECT_FALSE(isOn<MapBaseAttackSignal>());
  readAnswer(R"({"gm_data":[{"glo_id":1}]})", main);
  IndicatorController::SetMapData(main);
  EXPECT_TRUE(isOn<MapBaseAttackSignal>());
}

TEST_F(Signals, TimedMarkersRunOutByTheDevicesClock) {
  auto save = AppSettings::IndicatorSave();
  save->SaveTimeSignal(IndicatorTimeType::duel_has_rival, 10);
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
  auto chest = make<ShopChest>();
  chest->keyword = "premium";
  chest->price_format = "ruby,1";
  global->shop_chests_v180 = {chest};

  MainPack main;
  main.profile->level = 5;
  main.profile->coins = 99;
  main.profile->damage_up_coins = 99;
  main.profile->health_up_coins = 100;
  main.profile->gs_fire_up_tokens = {"20", "tokens_gold"};
  auto gadget = make<ItemData>();
  gadget->slot = "fire";
  gadget->is_wearing = true;
  main.gadgets = {gadget};
  main.premium = make<PremiumData>();
  main.premium->expire = 60;
  main.clan->id = "none";
  main.indicators = {"talents", "nonsense"};
  IndicatorController::SetMainData(main);
  IndicatorController::SetMainData(main);

  EXPECT_TRUE(isOn<HomeDamageUpgrade>());
  EXPECT_FALSE(isOn<HomeHealthUpgrade>());
  EXPECT_TRUE(isOn<QuestsNewQuestSignal>());
  EXPECT_FALSE(isOn<QuestsClanNewQuestSignal>());
  EXPECT_TRUE(isOn<ShopPremiumChestIndicatorSignal>());
  EXPECT_TRUE(isOn<TalentsIndicatorSignal>());
  EXPECT_TRUE(isSaved("talents"));
  EXPECT_FALSE(isOn<TowerFreeKeySignal>());
  EXPECT_FALSE(isOn<HeroGadgetUpFireSignal>());

  main.AddResource(ResourceType::gadget_tokens_gold, 20, CategoryType::none, ReasonType::none);
  EXPECT_TRUE(isOn<HeroGadgetUpFireSignal>());
  EXPECT_FALSE(isOn<HeroJewelryUpNecklaceSignal>());
  main.AddResource(ResourceType::jewelry_tokens, 100, CategoryType::none, ReasonType::none);
  EXPECT_TRUE(isOn<HeroJewelryUpNecklaceSignal>());
}

TEST_F(Signals, TheMapsDotLastsAsLongAsAnActivity) {
  AppSettings::Global()->globalmap_open_level = 3;
  MainPack main;
  for (int time : {30, 90}) {
    auto activity = make<TimeActivity>();
    activity->glo_id = 100 + time;
    activity->exp_time = time;
    activity->EngineTime = gameClock.now();
    main.time_activities_new.push_back(activity);
  }
  IndicatorController::SetMapData(main);
  EXPECT_FALSE(isOn<MapTimeAttackSignal>());

  main.profile->level = 3;
  IndicatorController::SetMapData(main);
  EXPECT_TRUE(isOn<MapNewTimeActivitySignal>());
  gameClock.scale = 0;
  frames.run(2, 20);
  EXPECT_TRUE(isOn<MapTimeAttackSignal>());
  frames.run(2, 26);
  EXPECT_FALSE(isOn<MapTimeAttackSignal>());

  IndicatorController::SetMapData(main);
  main.time_activities_new[1]->EngineTime = gameClock.now();
  IndicatorController::SetMapData(main);
  IndicatorController::StopTimers();
  frames.run(2, 100);
  EXPECT_TRUE(isOn<MapTimeAttackSignal>());
}

TEST_F(Signals, SingletonComponentsComeBackAfterTheirEnd) {
  auto& hub = Hub::Instance();
  EXPECT_EQ(hub.object().name, "Hub");
  auto second = Scene::current().root().addChild("second")->add<Hub>();
  EXPECT_EQ(&Hub::Instance(), &hub);
  hub.object().destroy();
  EXPECT_EQ(&Hub::Instance(), second.get());
  SingletonComponents::DestroyAll();
  EXPECT_FALSE(second);
  EXPECT_TRUE(Hub::Instance().isAlive());
}

TEST_F(Signals, PoolsReuseWhatComesBack) {
  addTemplate("spark", "<Spark/>");
  auto container = Scene::current().root().addChild("container");
  auto pool = makeObject<SparkPool>();
  pool->Spawn("spark", container).WithInitialSize(2).WithInitialSize(2);
  EXPECT_EQ(container->children().size(), 2u);

  auto spark = pool->Single();
  EXPECT_TRUE(spark->object().isActive());
  spark->Despawn();
  spark->Despawn();
  EXPECT_FALSE(spark->object().isActive());
  EXPECT_EQ(pool->Single(), spark);
  EXPECT_NE(pool->Single(), spark);
  EXPECT_EQ(pool->reused, 3);

  gameClock.scale = 0;
  spark->Despawn(0.5f);
  frames.pass(1);
  EXPECT_TRUE(spark->object().isActive());
  gameClock.scale = 1;
  frames.pass(1);
  EXPECT_FALSE(spark->object().isActive());

  // What others have destroyed is neither handed out nor taken back.
  int returned = pool->returned;
  auto last = pool->Single();
  last->Despawn(0.5f);
  container->destroyChildren();
  frames.pass(1);
  EXPECT_EQ(pool->returned, returned);
  EXPECT_EQ(container->children().size(), 0u);
  EXPECT_TRUE(pool->Single()->isAlive());
}
