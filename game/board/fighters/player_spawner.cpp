#include "game/board/fighters/player_spawner.h"

#include "game/config/assets/game_setting.h"
#include "game/core/content/load_path.h"

DESCRIBE_COMPONENT(PlayerSpawner);

void PlayerSpawner::Init(const Keep<Character>& character, const Text& skin, const List<Ptr<ItemData>>& /*items*/, int /*glovesId*/,
                         int /*bannerId*/, const std::function<void()>& done) {
  Template body(LoadPath::CHARACTERS_DIR + skin);
  character->SetPrefab(_container ? _container : Ref<SceneObject>(object()), body.exists() ? body : GameSetting::HeroDefaultPrefab());
  character->Show(true);
  if (done) done();
}
