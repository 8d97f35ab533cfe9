// The test bed for popups and for the counters of resources: the game's main scene, without a server. At first, the
// player owns nothing.
//
//   struct Counters : testing::Test, MainScene {};
//
//   TEST_F(Counters, ShowCoins) { own(ResourceType::coins, 100); … }
#pragma once
#include "engine/template/template.h"
#include "game/player/main_server_data.h"
#include "game/ui/popups/popup_loader.h"
#include "game/ui/resources/resource_bar.h"
#include "tests/frames.h"

struct MainScene {
  Frames frames;
  MainPack& main = *MainServerData::Own();
  Ref<SceneObject> scene;

  MainScene() {
    ResetSingletons();
    main = MainPack();
    scene = Template("Prefabs/MainScene").instantiate(Screen::current().canvas());
    PopupLoader::Instance().Initialization();
    ResourceBar::Initialization();
  }
  ~MainScene() {
    ResetSingletons();
    main = MainPack();
  }

  // Sets how much of a resource the player has.
  void own(ResourceType type, uint64_t total) { main.SetResource(type, total, CategoryType::none, ReasonType::none); }
};
