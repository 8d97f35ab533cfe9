// Two heroes who face each other before the server, without a battle around them.
#pragma once
#include "game/battle/match/battle_camera.h"
#include "game/board/fighters/battle_character_data.h"
#include "game/board/fighters/character_controller.h"
#include "game/core/singleton.h"
#include "tests/frames.h"

// Sets up two fighters with full health on a floor of their own in the harbour. fighter() builds
// each of them during the initialisation of the members, and the constructor then makes each the
// other's target, which needs both to exist.
struct Ring {
  static constexpr uint64_t health = 10'000;

  Frames frames;
  Ref<SceneObject> location = Template("Prefabs/Backgrounds/harbour_bg").instantiate(Scene::current().root());
  Ref<SceneObject> floor = Scene::current().root().addChild("floor");
  // Must stay below `floor`: members are initialised in the order of their declaration, and
  // fighter() adds its object to the floor.
  Ref<CharacterController> hero = fighter(1), rival = fighter(-1);
  Ref<SceneObject> box = Scene::current().root().addChild("gadgets");

  Ring() {
    hero->SetTarget(rival);
    rival->SetTarget(hero);
  }
  ~Ring() { ResetSingletons(); }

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
