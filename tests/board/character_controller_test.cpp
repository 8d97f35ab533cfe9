// Tests how two fighters play what the server has decided.
#include "game/board/fighters/character_controller.h"

#include "engine/motion/animator.h"
#include "game/battle/battle_send_server_data.h"
#include "game/battle/match/battle_spawner.h"
#include "game/board/fighters/battle_character_data.h"
#include "game/board/fighters/hit_step.h"
#include "tests/board/wardrobe.h"

namespace {
using Amounts = List<uint64_t>;

constexpr float cornerX = 7;  // the hero begins at -cornerX, and his opponent at cornerX

struct Fighters : Wardrobe {
  Fighters() {
    writeFile(
        Content::folder() + "Prefabs/Ring.xml",
        R"(<BattleSpawner><CharacterController name="playerController"/><CharacterController name="enemyController"/></BattleSpawner>)");
    noteNewResource();
    spawner = TemplateOf<BattleSpawner>("Prefabs/Ring").instantiate(place);
    spawner->Init(make<BattlePack>());
    hero = frames.result(spawner->SpawnPlayer(Side("male", 0), {}, nullptr));
    for (const auto& bot : bots) frames.result(spawner->SpawnBot(bot, nullptr));
    enemy = spawner->GetBot(bots[0]);
    hero->HitAction.add([this](Ref<SceneObject>, Ptr<HitStep> step) { hits.push_back(step->deltaDamage.Get()); });
    hero->ShowHealHint.add([this](uint64_t amount) { heals.push_back(amount); });
    enemy->FlyMoneyAction.add([this](uint64_t amount) { coins.push_back(amount); });
  }

  static Ptr<BattleCharacterData> Side(const Text& skin, int index) {
    auto side = make<BattleCharacterData>();
    side->skin = skin;
    side->index = index;
    side->UpdateHitpoint(100, 100);
    return side;
  }
  static uint64_t Health(const Ref<CharacterController>& fighter) { return fighter->CharacterData->Hitpoint(); }
  static Animator& AnimatorOf(const Ref<CharacterController>& fighter) { return *fighter->Character()->animator; }
  static float X(const Ref<CharacterController>& fighter) { return fighter->object().worldPosition().x; }
  // Replaces the hero's clip of this name.
  void Replace(const Text& name, List<ClipEvent> events) {
    hero->OverrideAnimation(name, make<AnimationClip>(AnimationClip{.length = 2, .events = std::move(events)}));
  }
  // Sends the fighter an event by its text, as his clips do. Clips can also call a function, such as
  // AnimationFinish(), which sends the event "animationFinish".
  void Send(const Ref<CharacterController>& fighter, const Text& event) {
    fighter->Character()->AnimEvents()->BattleEvent({.text = event});
  }

  List<Ptr<BattleCharacterData>> bots = {Side("deckhand", 1), Side("crab", 2)};
  Ref<BattleSpawner> spawner;
  Ref<CharacterController> hero, enemy;
  Amounts hits, heals, coins;
};

TEST_F(Fighters, theyMeetFaceToFaceAndOpponentsTakeTurns) {
  EXPECT_TRUE(hero->IsPlayer && hero->ISMy && !enemy->IsPlayer);
  EXPECT_EQ(X(hero), -cornerX);
  EXPECT_LT(enemy->Character()->Body()->toWorld().a, 0);
  EXPECT_EQ(enemy->object().all<Animator>().front()->object().name, "deckhand");
  frames.result(all(hero->MoveTarget(3), enemy->MoveTarget(3)));
  EXPECT_NEAR(X(enemy) - X(hero), 3 + hero->Character()->BodySize().x, 0.001);
  frames.result(enemy->MoveTarget(5));  // the opponent walks backwards
  EXPECT_NEAR(X(enemy) - X(hero), 5 + hero->Character()->BodySize().x, 0.001);
  EXPECT_EQ(AnimatorOf(enemy).whole("walk"), 0);  // the parameter "walk" is 0 if he stands

  auto first = enemy->Character()->Body();
  enemy->DoAnimationDie();
  spawner->GetBot(bots[1]);
  frames.pass(2);
  EXPECT_FALSE(first);
  EXPECT_TRUE(enemy->Character()->Body()->isActive());  // the fall of the first opponent must not hide the second
  EXPECT_EQ(X(enemy), cornerX);
  spawner->DisposeEnemy();
  EXPECT_FALSE(enemy->HasCharacter());
}

TEST_F(Fighters, aRivalShowsOnlyWhatHeWantsSeen) {
  auto side = Side("female", 0);
  side->es_armor_vis = 1;
  side->es_boots_vis = 1;
  side->banner_id = 1;
  side->banner_vis = 2;  // only 1 shows the banner
  auto items = Set("gale");
  items.back()->is_wearing = false;
  auto body = frames.result(spawner->SpawnEnemy(side, items, nullptr))->Character()->Body();

  // Armour hides the scarf. A helmet would hide the headwear.
  EXPECT_TRUE(body->find("headwear")->isActive() && !body->find("scarf")->isActive());
  EXPECT_EQ(body->find("foot_r_1")->size(), Sprite("fighters/hero/foot").size());
  EXPECT_TRUE(body->find("banner")->children().empty());
}

TEST_F(Fighters, aTotalIsSplitOverTheHitsOfEveryAttackAnew) {
  auto step = [] { return make<HitStep>(/*damage=*/10, /*overkill=*/0, /*coins=*/3); };
  for (int turn = 0; turn < 2; ++turn) frames.result(hero->DoAttack("attack_combo", step(), enemy));
  EXPECT_EQ(hits, (Amounts{3, 3, 4, 3, 3, 4}));
  EXPECT_EQ(coins, Amounts(6, 1));
  EXPECT_EQ(Health(enemy), 80u);
  EXPECT_EQ(AnimatorOf(hero).speed(), 1);
}

TEST_F(Fighters, anOverkillPaysFromItsHitOnAndTheOpponentLeaves) {
  int overkills = 0;
  hero->ShowOverkillAction.add([&] { ++overkills; });
  auto step = make<HitStep>(/*damage=*/210, /*overkill=*/9, /*coins=*/0);
  step->isKill = true;
  frames.result(hero->DoAttack("attack_combo", step, enemy));
  EXPECT_EQ(coins, (Amounts{4, 5}));
  EXPECT_EQ(overkills, 1);
  EXPECT_EQ(AnimatorOf(enemy).state(), "defeat");
  frames.pass(1);
  EXPECT_FALSE(enemy->Character()->Body()->isActive());
}

TEST_F(Fighters, theDefenderReactsByTheOutcome) {
  using enum HitSpecialType;
  struct Case {
    HitSpecialType ofPlayer, ofOpponent;
    const char* reaction;
  };
  for (auto [ofPlayer, ofOpponent, reaction] : {Case{none, none, "hit"},
                                                {block, none, "block"},
                                                {dodge, none, "dodge"},
                                                {none, block, "block"},
                                                {none, dodge, "dodge"}}) {
    auto step = make<HitStep>(1, 0, 0);
    step->specialType = ofPlayer;
    step->specialOppType = ofOpponent;
    step->countHit = 1;
    auto attack = hero->DoAttack("attack_jab", step, enemy);
    frames.pass(0.25);
    EXPECT_EQ(AnimatorOf(enemy).state(), reaction);
    frames.pass(2);
    hero->OnHitProjectile(step);
    frames.run(1);
    EXPECT_EQ(AnimatorOf(enemy).state(), reaction);
    frames.pass(2);
    EXPECT_EQ(AnimatorOf(enemy).speed(), 1);
  }
}

// The opponent reflects the hero's attack, and both are knocked out. Then the hero is revived.
TEST_F(Fighters, aBlowThatComesBackFellsBothAndHeGetsUpAgain) {
  auto step = make<HitStep>(100, 0, 0);
  step->isKill = true;
  step->specialOppType = HitSpecialType::reflection;
  step->health_my = 0;
  frames.result(hero->DoAttack("attack_jab", step, enemy), 0.4);
  frames.pass(2);
  EXPECT_EQ(Health(hero) + Health(enemy), 0u);
  EXPECT_EQ(AnimatorOf(hero).state(), "defeat");
  EXPECT_TRUE(hero->Character()->Body()->isActive());

  frames.result(hero->AnimationResurrect(10), 2);
  frames.run(2);
  EXPECT_EQ(heals, (Amounts{4, 4, 2}));
  EXPECT_EQ(AnimatorOf(hero).state(), "idle");
}

TEST_F(Fighters, healthRisesInUpToThreeTicksAndFallsInOneHit) {
  // Each tick heals a third of the missing health, rounded up. The last one heals the rest.
  for (auto [target, ticks] : {std::pair<uint64_t, Amounts>(14, {2, 2}), {12, {1, 1}}, {13, {1, 1, 1}}, {5, {}}}) {
    heals.clear();
    hero->CharacterData->SetHitpoint(10);
    frames.result(hero->HealPlayer(target));
    EXPECT_EQ(heals, ticks);
  }

  // HitByHealth() takes the health after the hit. It can't be higher than before, so the first call does no damage.
  hero->HitByHealth(50);
  hero->HitByHealth(4);
  EXPECT_EQ(hits, (Amounts{0, 6}));
}

TEST_F(Fighters, betweenOpponentsHeGoesBackToHisCornerBehindACurtain) {
  frames.result(hero->MoveTarget(3));
  hero->CharacterData->SetHitpoint(40);
  auto pose = hero->AnimationWinStep(70);
  auto curtain = hero->object().find("curtain");
  while (X(hero) != -cornerX && !pose.isDone()) frames.run(1);

  constexpr Vec2 lowerLeft{-17, 0}, upperRight{13, 14};  // the part of the ring that the curtain must hide
  EXPECT_TRUE(curtain->isActive() && curtain->worldBox().contains(lowerLeft) &&
              curtain->worldBox().contains(upperRight));
  frames.result(std::move(pose), 1);
  frames.pass(1);
  EXPECT_EQ(Health(hero), 70u);
  EXPECT_FALSE(curtain->isActive());
}

// The battle waits for certain events of a clip. If the clip lacks them, the battle must go on after a while.
TEST_F(Fighters, clipsThatLackEventsHoldNothingUp) {
  Replace("attack_jab", {{.at = 0.5f, .call = "MultyAttack"}, {.at = 1, .call = "AnimationFinish"}});
  frames.result(hero->DoAttack("attack_jab", make<HitStep>(10, 0, 0), enemy), 1);
  Replace("attack_jab", {});
  frames.result(hero->DoAttack("attack_jab", make<HitStep>(20, 0, 0), enemy), 5.1);
  frames.result(hero->DoAttackGadget(make<HitStep>(5, 0, 0), enemy), 1);  // the gadget has no model
  Replace("gadget_action", {});
  frames.result(hero->DoAttackGadget(make<HitStep>(30, 0, 0), enemy));
  EXPECT_EQ(hits, (Amounts{10, 20, 5, 30}));

  Replace("resurrect", {});
  hero->HitByHealth(0);
  frames.pass(1);
  frames.result(hero->AnimationResurrect(60));
  frames.pass(1);
  EXPECT_EQ(Health(hero), 60u);
}

TEST_F(Fighters, aPauseDoesNotForceAnAttackAndAClosedRingEndsIt) {
  auto attack = hero->DoAttack("attack_combo", make<HitStep>(9, 0, 0), enemy);
  frames.pass(0.2);
  gameClock.scale = 0;
  frames.pass(6);
  EXPECT_EQ(hits, Amounts{3});
  place->destroy();
  frames.run(1);
  EXPECT_TRUE(attack.isDone());
}

TEST_F(Fighters, clipsMoveTheirOwnerAndWhomHeAttacks) {
  // The events set the speed. A move forwards takes a second, and is faster if the clip is. A move backwards ends
  // after a fixed distance.
  constexpr float speed = 1.5f, retreat = 2;
  constexpr float advance = speed * 2.3f;  // the clips of attacks play 2.3 times as fast
  Replace("attack_jab", {{.at = 0.1f, .call = "BattleMoveForward", .value = speed},
                         {.at = 0.1f, .call = "BattleMoveBackTarget", .value = 4}});
  auto attack = hero->DoAttack("attack_jab", make<HitStep>(), enemy);
  frames.pass(2);
  EXPECT_NEAR(X(hero), -cornerX + advance, 0.1);
  EXPECT_NEAR(X(enemy), cornerX + retreat, 0.1);
  Send(hero, "animationFinish");
  EXPECT_TRUE(attack.isDone());

  hero->Character()->AnimEvents()->BattleWalkBackTarget(4);  // without effect, because nobody attacks
  hero->Character()->AnimEvents()->BattleWalkBack(4);
  enemy->Character()->AnimEvents()->BattleWalkBack(4);  // without effect, because the opponent hasn't attacked yet
  frames.pass(1);
  EXPECT_NEAR(X(hero), -cornerX + advance - retreat, 0.2);
  EXPECT_NEAR(X(enemy), cornerX + retreat, 0.1);
}

TEST_F(Fighters, aLongChainHoldsTheChargeAndLightsTheGlove) {
  frames.result(hero->ChargeStepStart());
  auto charge = hero->ChargeStep(6);
  frames.pass(1);
  EXPECT_EQ(AnimatorOf(hero).state(), "charge");
  EXPECT_EQ(AnimatorOf(hero).speed(), 0);
  frames.result(std::move(charge), 0.3);
  EXPECT_EQ(AnimatorOf(hero).speed(), 1);

  auto ice = hero->GetGlove()->find("charge_ice");
  hero->SetCharged(true, FigureType::ice);
  EXPECT_TRUE(ice->isActive());
  hero->SetCharged(true, FigureType::X3);
  EXPECT_FALSE(ice->isActive());
  EXPECT_FALSE(enemy->GetGlove());
}
}  // namespace
