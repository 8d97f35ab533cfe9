// The test bed for fighters and what they wear. A server offers the game's real content, and the settings of gloves and
// banners are loaded.
//
//   TEST_F(Wardrobe, ShowsASet) {
//     auto hero = Hero({.skin = "male", .items = Set("gale")}, place);
//     …
//   }
#pragma once
#include <gtest/gtest.h>

#include "game/board/fighters/character.h"
#include "game/config/files/banners_setting_data.h"
#include "game/config/files/gloves_setting_data.h"
#include "game/core/content/addressables_utility.h"
#include "tests/frames.h"
#include "tests/fresh_data.h"
#include "tests/load_setting.h"
#include "tests/online.h"

struct Wardrobe : testing::Test {
  Wardrobe() {
    LoadSetting<GlovesSettingData>(readFile(contentFolder() + "/static/gloves.json"));
    LoadSetting<BannersSettingData>(readFile(contentFolder() + "/static/banners.json"));
    frames.result(AddressablesUtility::InitializationTask());
  }
  ~Wardrobe() override { Content::current().clear(); }

  // Returns the names of all files in a folder of the content, without their endings. This includes the content that
  // the game downloads.
  static List<Text> NamesIn(const Text& folder) {
    List<Text> names;
    for (const char* source : {"/builtin/", "/download/"})
      for (const auto& file : filesIn(contentFolder() + source + folder))
        names.push_back(file.substr(0, file.rfind('.')));
    return names;
  }
  // Returns one item of a set, for example the boots of "gale". The hero wears it.
  static Ptr<ItemData> Piece(const Text& set, EquipmentType type, const Text& rarity = "legendary") {
    return make<ItemData>(ItemData{.type_ = nameOf(type), .keyword = set, .rarity = rarity, .is_wearing = true});
  }
  // Returns the helmet, the armour and the boots of a set.
  static List<Ptr<ItemData>> Set(const Text& set, const Text& rarity = "legendary") {
    return {Piece(set, EquipmentType::helmet, rarity), Piece(set, EquipmentType::armor, rarity),
            Piece(set, EquipmentType::boots, rarity)};
  }

  // Opponent() and Hero() create a fighter, and wait until the body and all that it wears have been downloaded.
  Keep<Character> Opponent(const Text& skin, const Ref<SceneObject>& parent) {
    auto character = makeObject<Character>();
    frames.result(character->DownloadCharacterTask(parent, skin));
    return character;
  }
  Keep<Character> Hero(const Outfit& outfit, const Ref<SceneObject>& parent) {
    auto character = makeObject<Character>();
    frames.result(character->DownloadBattlePlayerTask(parent, outfit, {}, nullptr));
    return character;
  }

  FreshData data;
  Frames frames;
  GameServer server;
  Online online{server};
  Ref<SceneObject> place = Scene::current().root().addChild("place");  // a parent for the fighters
};
