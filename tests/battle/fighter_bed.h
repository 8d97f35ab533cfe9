// The test bed for fighters. A hero and a rival face each other, without a server, a board or a BattleController.
//
//   struct Walks : testing::Test, FighterBed {};
//
//   TEST_F(Walks, ReachTheRival) { frames.result(hero->MoveTarget(5)); }
#pragma once
#include "game/battle/match/battle_camera.h"
#include "game/board/fighters/battle_character_data.h"
#include "game/board/fighters/character_controller.h"
#include "game/core/singleton.h"
#include "tests/frames.h"

struct FighterBed {
  static constexpr uint64_t health = 10'000;  // of each fighter

  Frames frames;
  Ref<SceneObject> location = Template("Prefabs/Backgrounds/harbour_bg").instantiate(Scene::current().root());
  Ref<SceneObject> floor = Scene::current().root().addChild("floor");
  Ref<CharacterController> hero = fighter(/*direction=*/1);
  Ref<CharacterController> rival = fighter(/*direction=*/-1);
  Ref<SceneObject> gadgetParent = Scene::current().root().addChild("gadgets");  // for the models of gadgets

  FighterBed() {
    hero->SetTarget(rival);
    rival->SetTarget(hero);
  }
  ~FighterBed() { ResetSingletons(); }

  // Adds a fighter who looks to the right (1) or to the left (-1).
  Ref<CharacterController> fighter(int direction) const {
    auto controller = floor->addChild("fighter")->add<CharacterController>();
    auto character = makeObject<Character>();
    character->SetPrefab(controller->object(), "Prefabs/Characters/male");

    auto data = make<BattleCharacterData>();
    data->UpdateHitpoint(health, health);

    controller->Init(character, data, direction);
    controller->ResetPosition();
    return controller;
  }
};
