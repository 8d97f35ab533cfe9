// Tests how bodies are loaded, dressed and shown in menus, also if downloads fail or end in another order.
#include "engine/draw/image.h"
#include "engine/motion/animator.h"
#include "game/board/fighters/attack_config.h"
#include "game/board/fighters/body_parts.h"
#include "game/board/fighters/camera_image.h"
#include "game/config/assets/game_setting.h"
#include "game/hero/gloves/glove_info.h"
#include "game/hero/items/item_controller.h"
#include "game/ui/loading/circle_loading.h"
#include "game/ui/slots/slot_hooks.h"
#include "tests/board/wardrobe.h"

namespace {
struct Characters : Wardrobe {
  // Adds a template that only this test has.
  Template Written(const Text& name, const Text& xml) {
    writeFile(Content::folder() + "Prefabs/" + name + ".xml", xml);
    noteNewResource();
    return Template("Prefabs/" + name);
  }
  Ref<PlayerSpawner> Spawner(const Text& attributes = "") {
    auto xml = "<PlayerSpawner " + attributes +
               R"(><CircleLoading template="Prefabs/UI/circle_loading" name="_loading"/></PlayerSpawner>)";
    return Written("Spawner", xml).instantiate(place)->get<PlayerSpawner>();
  }
  Text PictureOf(const char* part) const { return hero->Body()->find(part)->first<Image>(true)->sprite().path(); }
  bool IsOn(const char* part) const { return hero->Body()->find(part)->isActiveSelf(); }

  Keep<Character> hero = makeObject<Character>();
  int shown = 0;
  std::function<void()> done = [this] { ++shown; };
};

TEST_F(Characters, aBodyStandsOnItsGroundAndLacksWhatItLacks) {
  hero->SetPrefab(place, Written("Stump", R"(<Object><Object name="GroundCheck" position="0.25 -1.5"/><CompoundSkin/>
    <SlotHolder name="DAMAGE_Slot"/><SlotHolder name="_boosterShield"/><Object active="false"><SlotHolder name="debuff_slot"/></Object></Object>)"));

  // The body's object GroundCheck marks the ground. It must lie at the hero's own position.
  EXPECT_EQ(hero->Body()->localPosition(), Vec2(-0.25f, 1.5f));
  EXPECT_FALSE(hero->Body()->isActiveSelf());
  EXPECT_TRUE(hero->Slots()->Get(CharacterSlotType::damage_effect));

  // The body has no slots for these effects. Healing needs "debuff_slot", which is hidden here. The boosters need a
  // component CharacterSlots that refers to their slots. The name "_boosterShield" alone isn't enough.
  for (auto slot : {CharacterSlotType::heal_effect, CharacterSlotType::booster_shield, CharacterSlotType::booster_rage})
    EXPECT_FALSE(hero->Slots()->Get(slot));

  // This body has no places for equipment and no attacks. Dressing it must not fail.
  Hero({.skin = "male", .items = Set("gale"), .glovesId = 1, .bannerId = 1}, place);  // loads the equipment
  hero->SetEquipments(Set("gale"), 1, 1);
  EXPECT_FALSE(hero->GetAttackConfig(HitAttackType::crit, FigureType::none));

  // A new body replaces the old one, even if the new body has no animator and no slots.
  hero->SetPrefab(place, GameSetting::HeroDefaultPrefab());
  hero->SetPrefab(place, Written("Ghost", "<Object/>"));
  EXPECT_FALSE(hero->animator || hero->Slots() || hero->Body()->isActiveSelf());
  EXPECT_EQ(place->children().size(), 1u);
}

TEST_F(Characters, attacksTakeTurnsAndFallBackOnTheFirst) {
  auto config = place->add<AttackConfig>();
  EXPECT_FALSE(config->GetRandomAttack() || config->GetRandomCritAttack() ||
               config->GetRandomBonusAttack(FigureType::X5));
  for (const char* name : {"left", "right"})
    config->attacks.push_back(make<AttackConfigItem>(AttackConfigItem{.name = name}));
  config->bonusAttacksX3.push_back(make<AttackConfigItem>(AttackConfigItem{.name = "triple"}));

  // No attack comes twice in a row.
  auto last = config->GetRandomAttack();
  for (int i = 0; i < 10; ++i) {
    auto next = config->GetRandomAttack();
    EXPECT_NE(next, last);
    last = next;
  }

  // There is a bonus attack for X3. In all other cases, the functions return the first of `attacks`.
  EXPECT_EQ(config->GetRandomBonusAttack(FigureType::X3)->name, "triple");
  EXPECT_EQ(config->GetRandomBonusAttack(FigureType::X5)->name, "left");
  EXPECT_EQ(config->GetRandomCritAttack()->name, "left");
}

TEST_F(Characters, piecesAreWornOneByOneAndTakenOffAgain) {
  hero = Hero({.skin = "male",
               .items = {Piece("gale", EquipmentType::boots), Piece("tide", EquipmentType::helmet)},
               .glovesId = 0},
              place);
  EXPECT_EQ(PictureOf("foot_r_1"), "worn/gale/foot");
  EXPECT_EQ(PictureOf("body"), "fighters/hero/torso");
  EXPECT_EQ(PictureOf("helmet_slot"), "worn/tide/helmet");
  EXPECT_TRUE(IsOn("scarf") && IsOn("worn_r") && !IsOn("headwear") && !IsOn("laces_foot_near"));

  // Now the hero wears nothing, because no gloves have the id 99. His body stays, and gets its own pictures back.
  auto body = hero->Body();
  frames.result(hero->DownloadBattlePlayerTask(place, {.skin = "male", .glovesId = 99}, {}, nullptr));
  EXPECT_EQ(hero->Body(), body);
  EXPECT_EQ(PictureOf("foot_r_1"), "fighters/hero/foot");
  EXPECT_EQ(body->find("foot_r_1")->size(), Sprite("fighters/hero/foot").size());
  EXPECT_FALSE(body->find("helmet_slot")->first<Image>(true));
  EXPECT_TRUE(IsOn("headwear") && IsOn("laces_foot_near") && !IsOn("worn_r"));
}

TEST_F(Characters, glovesAreObjectsOrPictures) {
  hero = Opponent("", place);

  // Gloves with a template of their own: it replaces the picture, and is added only once.
  auto claws = make<GloveInfo>(GloveInfo{.gloves_r_prefab = Written("Claw", R"(<Object name="claw"/>)")});
  hero->SetGlove(claws);
  hero->SetGlove(claws);
  const auto& worn = hero->Body()->find("worn_r")->children();
  EXPECT_EQ(std::ranges::count(worn, "claw", [](const auto& part) { return part->name; }), 1);
  EXPECT_FALSE(hero->Body()->find("glove_r")->get<Image>()->isEnabled());

  // These gloves have pictures instead of a template. So the claw of the former gloves must disappear.
  hero->SetGlove(
      make<GloveInfo>(GloveInfo{.Glove_r = Sprite("worn/gloves/storm"), .Wire = Sprite("worn/gloves/crab")}));
  EXPECT_EQ(PictureOf("wire"), "worn/gloves/crab");
  EXPECT_FALSE(hero->Body()->find("claw"));
  EXPECT_TRUE(hero->Body()->find("glove_r")->get<Image>()->isEnabled());
}

TEST_F(Characters, partsAreAddedOnceAndMoveWithTheClips) {
  hero = Opponent("male", place);
  hero->Show(true);

  // The parts for battles contain a curtain, and those for menus a shine. Only the first call has an effect.
  hero->SetPartAnimation(GameSetting::PlayerParts().partMenu);
  hero->SetPartAnimation(GameSetting::PlayerParts().partBattle);
  EXPECT_FALSE(hero->Body()->find("curtain") || IsOn("shine"));
  hero->AnimUpgradeDamage();
  frames.pass(0.2);
  EXPECT_TRUE(IsOn("shine"));
}

TEST_F(Characters, aHeroIsNotBuiltInAHiddenPlaceNorABotAfterItsLoadWasCancelled) {
  auto load = hero->DownloadBattlePlayerTask(place, {.skin = "puffin"}, {}, nullptr);
  place->setActive(false);
  frames.result(std::move(load));
  EXPECT_FALSE(hero->Body());

  Cancellation end;
  auto opponent = hero->DownloadCharacterTask(place, "crab", end);
  end.cancel();
  EXPECT_THROW(frames.result(std::move(opponent)), Cancelled);
  EXPECT_FALSE(hero->Body());
}

TEST_F(Characters, aBotIsAlsoBuiltInAHiddenPlace) {
  place->setActive(false);

  // There is no fighter "squid", so the bot gets the default body.
  EXPECT_EQ(Opponent("squid", place)->Body()->name, "male");
}

// The first time, the menu waits until the hero's body has been downloaded. The second time, it shows him at once.
TEST_F(Characters, aMenuWaitsOnceAndThenShowsAtOnce) {
  auto spawner = Spawner(R"(_reverseX="true" _isHideGloves="true" _startAnimation="idle_glove")");
  spawner->Init(hero, "female", Set("diver"), 1, 0, done);
  EXPECT_EQ(shown, 0);
  frames.pass(1);
  EXPECT_EQ(shown, 1);
  spawner->Init(hero, "female", Set("diver"), 1, 0, done);
  EXPECT_EQ(shown, 2);
  frames.run(2);
  EXPECT_EQ(hero->Body()->name, "female");
  EXPECT_EQ(hero->Body()->scale(), Vec2(-1, 1));
  EXPECT_EQ(hero->animator->state(), "glove");
  EXPECT_EQ(PictureOf("body"), "worn/diver/torso");
  EXPECT_FALSE(IsOn("worn_r") || place->first<CircleLoading>());
}

TEST_F(Characters, aFailedDownloadShowsTheDefaultBodyAndNoSpinner) {
  server.script("/download/Prefabs/Characters.bundle", {.status = 500}, 0);
  server.script("/download/Prefabs/Worn.bundle", {.status = 500}, 0);
  auto spawner = Spawner();
  spawner->Init(hero, "baker", Set("gale"), 0, 0, done);
  frames.pass(10);
  ASSERT_EQ(shown, 1);
  EXPECT_EQ(hero->Body()->name, "male");
  EXPECT_TRUE(hero->Body()->isActive());
  EXPECT_FALSE(place->first<CircleLoading>());

  server.clearScripts();
  spawner->Init(hero, "baker", {}, 0, 0, done);
  frames.pass(1);
  EXPECT_EQ(hero->Body()->name, "baker");

  EXPECT_EQ(Opponent("squid", place)->Body()->name, "male") << "there is no fighter of this name";
}

// The player chooses another skin before the first one has been downloaded. Only the second may appear.
TEST_F(Characters, theLastSkinAskedForIsShownAndAClosedMenuShowsNone) {
  server.script("/download/sprites/fighters/puffin.bundle", {.delay = 1});
  auto spawner = Spawner();
  spawner->Init(hero, "puffin", {}, 0, 0, done);
  spawner->Init(hero, "keeper", {}, 0, 0, done);
  frames.pass(3);
  EXPECT_EQ(hero->Body()->name, "keeper");
  EXPECT_EQ(shown, 1);

  spawner->Init(hero, "diver", {}, 0, 0, done);
  spawner->object().destroy();
  frames.pass(1);
  EXPECT_EQ(shown, 1);
}

TEST_F(Characters, aLivePictureTakesABodyAndOneGadgetAtATime) {
  auto image = TemplateOf<CameraImage>(Written("Picture", R"(<CameraImage size="100" active="false">
    <Object name="_container" scale="60"/><Object name="_gadgetContainer"/></CameraImage>)")
                                           .path())
                   .instantiate(place);
  hero = Opponent("male", place);
  auto first = place->addChild(), second = place->addChild();
  image->Init();
  image->SetToContainer(hero->Body(), true);
  image->SetToGadgetContainer(first);
  image->SetToGadgetContainer(second);
  image->SetCameraLayer();
  EXPECT_TRUE(hero->Body()->isActive() && second->isActive() && !first);
  EXPECT_EQ(hero->Body()->worldScale().x, 60);
}

TEST_F(Characters, allThatAHeroOwnsIsFetchedTogether) {
  auto owned = Set("glacier");
  for (const char* set : {"warrior", "sailcloth"}) owned.push_back(Piece(set, EquipmentType::boots));
  for (const auto& piece : owned) server.script("/download/sprites/worn/" + piece->keyword + ".bundle", {.delay = 1});
  auto load = ItemController::InitEquipmentsTask(owned, false);
  frames.pass(1.2);
  EXPECT_TRUE(load.isDone());
  for (const auto& piece : owned)
    EXPECT_TRUE(ItemController::GetSkin(piece->keyword, piece->RarityType())) << piece->keyword;
}

TEST_F(Characters, looksAreLoadedOnceAndSlotsFindTheirIcons) {
  EXPECT_FALSE(frames.result(ItemController::GetSkinTask("gale", RarityType::none)));
  EXPECT_FALSE(frames.result(ItemController::GetSkinTask("tinfoil", RarityType::rare)));

  // A set can be loaded with its pictures only, and later with the templates that fighters wear.
  frames.result(ItemController::InitEquipmentsTask(Set("gale", "rare"), false));
  auto gale = ItemController::GetSkin("gale", RarityType::rare);
  ASSERT_TRUE(gale);
  EXPECT_FALSE(gale->IsPrefab(EquipmentType::boots));
  frames.result(ItemController::InitEquipmentsTask(Set("gale", "rare"), true));
  EXPECT_TRUE(gale->IsPrefab(EquipmentType::armor) && gale->IsPrefab(EquipmentType::helmet));
  EXPECT_EQ(server.received("/download/Settings/Skins.bundle").size(), 1u);

  // AddAwardsTask() loads the record of each item among the awards.
  frames.result(ItemController::AddAwardsTask(
      {make<AwardItem>(AwardType::coins, 5),
       make<AwardItem>(AwardType::equipment, Piece("tide", EquipmentType::boots, "common"))}));
  EXPECT_TRUE(ItemController::GetSkin("tide", RarityType::common));

  // The slots in game/ui get their icons by calling `slotHooks`.
  ItemController::Initialization();
  EXPECT_EQ(frames.result(slotHooks.EquipmentIcon("diver", RarityType::rare, EquipmentType::armor)).path(),
            "items/armour_diver");
  EXPECT_FALSE(slotHooks.SkinIcon("puffin"));
  EXPECT_EQ(frames.result(ItemController::GetPlayerTask("puffin"))->name, "puffin");
  EXPECT_EQ(slotHooks.SkinIcon("puffin").path(), "portraits/puffin");
}
}  // namespace
