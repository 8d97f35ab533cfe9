#include <gtest/gtest.h>

#include "engine/draw/image.h"
#include "engine/motion/animator.h"
#include "game/battle/battle_send_server_data.h"
#include "game/battle/gadgets/ability_controller.h"
#include "game/battle/gadgets/gadget_model.h"
#include "game/board/fighters/hit_step.h"
#include "game/core/content/addressables_utility.h"
#include "game/hero/items/item_controller.h"
#include "tests/battle/fighter_bed.h"
#include "tests/fresh_data.h"
#include "tests/online.h"

namespace {
constexpr uint64_t damage = 1003;  // so that most attacks can't divide it equally among their hits

struct Gadgets : testing::Test, FighterBed {
  int hits = 0;

  Gadgets() {
    for (const auto& fighter : {hero, rival})
      fighter->HitAction.add([this](Ref<SceneObject>, Ptr<HitStep>) { ++hits; });
  }

  // Returns a copy of the gadget's settings, which the test may change.
  Ptr<GadgetInfo> entry(const Text& key) {
    auto info = make<GadgetInfo>(*frames.result(ItemController::GetGadgetTask(key)));
    for (auto& model : info->prefabs) model = make<GadgetPrefab>(*model);
    return info;
  }
  // Creates a gadget with these settings, and gives it to a fighter.
  Ptr<Gadget> attach(const Ptr<GadgetInfo>& info, const Ref<CharacterController>& owner) {
    frames.result(GadgetInfo::LoadPrefabsTask(info, {}, nullptr));
    auto gadget = make<Gadget>(info, make<ItemData>());
    gadget->SetToPlayer(owner, gadgetParent);
    return gadget;
  }
  // Fires a gadget. Returns the damage that the target has taken when the attack ends. Throws if this takes more
  // than `longest` seconds.
  uint64_t fire(const Ptr<Gadget>& gadget, const Ref<CharacterController>& owner, bool isLast = true,
                double longest = 4) {
    auto step = make<HitStep>(damage, 0, 0);
    step->gadget = gadget;
    step->isLast = isLast;
    auto target = owner->Target();
    target->CharacterData->SetHitpoint(health);
    hits = 0;
    gadget->ShowGadget(true);
    frames.result(owner->DoAttackGadget(step, target), longest);
    return health - target->CharacterData->Hitpoint();
  }
  // Returns the state of the gadget's animator, for example "leave".
  static Text state(const Ptr<Gadget>& gadget) { return gadget->GetModelByKey(1)->object().first<Animator>()->state(); }
};

TEST_F(Gadgets, EveryOneHasTheEventsThatTheBattleWaitsOnAndLandsAllItsDamageBeforeItIsDone) {
  List<Text> keys{"airstrike_faster_bonus"};
  for (Text key : {"lantern", "punch", "cracker", "whirl", "snow_sling", "ice_bell", "kettle", "bellows", "perfume",
                   "coil", "magnet", "eel_jar", "whistle", "crab_basket", "ram_horn"})
    for (const char* rarity : {"_common", "_rare", "_legendary"}) keys.push_back(key + rarity);

  for (const auto& key : keys) {
    SCOPED_TRACE(key);
    auto owner = key.ends_with("_rare") ? rival : hero;  // so that both fighters try some of the gadgets
    auto info = entry(key);
    auto gadget = attach(info, owner);
    ASSERT_EQ(gadget->info, info);

    // The gadget's own clip has an event "gadget_action" for each shot.
    auto action = AnimationClip::find(info->prefabs[0]->gadgetAction);
    EXPECT_EQ(gadget->CountAttack, action->countEvents("gadget_action"));
    EXPECT_EQ(action->countEvents("gadget_finish"), 1);

    double start = gameClock.game;
    EXPECT_EQ(fire(gadget, owner), damage);
    EXPECT_GT(gameClock.game - start, action->length) << "the gadget's clip must play to its end";
    EXPECT_EQ(hits, gadget->CountHit);
    EXPECT_EQ(state(gadget), "leave");

    gadget->ShowGadget(false);
    gadget->ShowGadget(true);
    frames.pass(0.4);
    EXPECT_TRUE(gadget->GetModelByKey(1)->object().find("prop")->first<Image>())
        << "the gadget must be visible when it is shown again";
    gadget->ShowGadget(false);
  }
}

TEST_F(Gadgets, OneStaysAtItsPlaceForAnExtraHitAndUsesItsProjectilesAgain) {
  auto sling = attach(entry("snow_sling_rare"), hero);
  EXPECT_EQ(fire(sling, hero, /*isLast=*/false), damage);
  EXPECT_EQ(state(sling), "action");
  auto projectiles = gadgetParent->all<ProjectileModel>(true).size();
  EXPECT_EQ(fire(sling, hero), damage);
  EXPECT_EQ(gadgetParent->all<ProjectileModel>(true).size(), projectiles);

  // In spite of its name, GetTargetDistanceX() returns the place from which the gadget attacks.
  float placeOfAttack = sling->GetModelByKey(1)->GetTargetDistanceX(rival->object());
  EXPECT_FLOAT_EQ(sling->GetModelByKey(1)->object().worldPosition().x, placeOfAttack);
}

TEST_F(Gadgets, FaultyContentNeitherHoldsUpTheBattleNorLosesDamage) {
  const Map<Text, void (*)(GadgetPrefab&)> faults{
      {"a clip without events", [](GadgetPrefab& model) { model.gadgetAction = "Clips/Gadgets/appear"; }},
      {"nothing to shoot", [](GadgetPrefab& model) { model.bulletPrefab = {}; }},
      {"no model: the default gadget", [](GadgetPrefab& model) { model.Prefab = model.prefab = {}; }}};
  for (const char* key : {"whirl_common", "gadget_bandits_turret"})
    for (const auto& [name, spoil] : faults) {
      auto info = entry(key);
      spoil(*info->prefabs[0]);
      EXPECT_EQ(fire(attach(info, hero), hero), damage) << key << ", " << name;
    }
}

// An anomaly is a special rule for a battle. In the anomaly "turret", the opponent has a cannon. The server decides
// how many volleys it fires. Each has five shots.
TEST_F(Gadgets, TheCannonFollowsTheHeroAndFiresAsManyVolleysAsItShould) {
  constexpr float distance = 6;  // between the cannon and its target
  auto cannon = attach(entry("gadget_bandits_turret"), rival);
  auto model = cannon->GetModelByKey(1)->get<AnomalyGadgetModel>();
  cannon->ShowGadget(true);
  model->SetTarget(hero->object());
  frames.pass(2);
  EXPECT_NEAR(model->object().worldPosition().x, hero->object().worldPosition().x + distance, 0.1);

  cannon->CountAttack = 2;
  cannon->CountHit = 10;
  EXPECT_EQ(fire(cannon, rival), damage);
  EXPECT_EQ(hits, 10);

  // 30 volleys take long. The attack must not end before the last one, and no hit may come later.
  constexpr double shortestAttack = 12, pauseAfterAttack = 5;
  cannon->CountAttack = 30;
  cannon->CountHit = 150;
  double start = gameClock.game;
  EXPECT_EQ(fire(cannon, rival, /*isLast=*/true, /*longest=*/60), damage);
  frames.pass(pauseAfterAttack);
  EXPECT_EQ(hits, 150);
  EXPECT_EQ(hero->CharacterData->Hitpoint(), health - damage);
  EXPECT_GT(gameClock.game - start, shortestAttack + pauseAfterAttack);
}

TEST_F(Gadgets, TheGiantCrabIsDownloadedAndStrikesForItsOwner) {
  FreshData data;
  GameServer server;
  Online online(server);
  frames.result(AddressablesUtility::InitializationTask());
  auto info = entry("gadget_beast_mutant");
  auto crab = attach(info, rival);
  ASSERT_EQ(crab->info, info);
  crab->ShowGadget(true);
  frames.pass(0.5);
  EXPECT_LT(gadgetParent->find("_body")->toWorld().a, 0) << "the gadget must face the hero";
  for (int time = 0; time < 2; ++time) {
    EXPECT_EQ(fire(crab, rival), damage);
    EXPECT_GT(hits, 0) << "the owner must report the gadget's hits";
    EXPECT_EQ(state(crab), "leave");
    crab->ShowGadget(false);
  }
  Content::current().clear();
}

TEST_F(Gadgets, OnlyAChargedOneFiresAndOnlyWhileUnlocked) {
  auto item = [](const char* keyword, const char* slot) {
    return make<ItemData>(ItemData{.keyword = keyword, .rarity = "rare", .slot = slot});
  };
  List<Ptr<ItemData>> items{item("unheard_of", "ice"), item("lantern", "fire"), item("coil", "electro")};
  frames.result(ItemController::InitGadgetsTask({items[1], items[2]}, true));
  auto abilities = makeObject<AbilityController>();
  abilities->Initialize(items, hero, gadgetParent, true);

  // A gadget must collect 12 figures before it can be fired. The electro gadget has only 11.
  BattlePack pack;
  auto& charges = *pack.gadgets_load;
  charges.SetMaxCharget(12, FigureType::none);
  charges.fire = 12;
  charges.ice = 12;
  charges.electro = 11;

  EXPECT_FALSE(abilities->GetGadgetActive(pack, FigureType::fire)) << "all gadgets are locked at the beginning";
  abilities->SetLock(false);
  EXPECT_TRUE(abilities->GetGadgetActive(pack, FigureType::fire));
  EXPECT_FALSE(abilities->GetGadgetActive(pack, FigureType::electro));
  EXPECT_FALSE(abilities->GetGadgetActive(pack, FigureType::ice)) << "the game doesn't know this gadget";
}
}  // namespace
