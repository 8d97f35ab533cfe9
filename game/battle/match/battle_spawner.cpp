#include "game/battle/match/battle_spawner.h"

#include "game/battle/battle_send_server_data.h"
#include "game/battle/match/location_test.h"
#include "game/board/fighters/battle_character_data.h"
#include "game/config/assets/game_setting.h"

DESCRIBE_COMPONENT(BattleSpawner);

namespace {
// Returns what a fighter wears, without the pieces of equipment and the banner that the player has hidden.
Outfit OutfitOf(const BattleCharacterData& data, List<Ptr<ItemData>> equipment) {
  std::erase_if(equipment, [&](const auto& item) {
    bool isShown = item && item->is_wearing && data.IsVisibility(item->EquipmentType());
    return !isShown;
  });
  int bannerId = data.banner_vis == 1 ? data.banner_id : 0;
  return {.skin = data.skin, .items = equipment, .glovesId = data.gloves_id, .bannerId = bannerId};
}

// Creates a fighter for the test scene, from the list in LocationTest. If `index` is too large, uses the last entry.
Keep<Character> TestFighter(CharacterController& controller, int index) {
  auto character = makeObject<Character>();
  const auto& prefabs = LocationTest::Instance->characters;
  if (prefabs.empty()) return character;

  size_t last = prefabs.size() - 1;
  character->SetPrefab(controller.object(), prefabs[std::min(static_cast<size_t>(index), last)]);
  return character;
}

// Gives a loaded character to `controller`, one of the two fighters, and puts the fighter at his start.
Ref<CharacterController> Enter(const Ref<CharacterController>& controller, Keep<Character> character,
                               Ptr<BattleCharacterData> data, int direction) {
  controller->Init(std::move(character), std::move(data), direction);
  controller->ResetPosition();
  return controller;
}
}  // namespace

void BattleSpawner::Init(const Ptr<BattlePack>& data) {
  playerController->SetTarget(enemyController);
  enemyController->SetTarget(playerController);
  playerController->IsPlayer = true;
  playerController->ISMy = true;
  if (data->IsPVP) enemyController->IsPlayer = true;
}

Task<Ref<CharacterController>> BattleSpawner::SpawnPlayer(Ptr<BattleCharacterData> data, List<Ptr<ItemData>> equipment,
                                                          Handler handler) {
  Keep<Character> hero;
  if (LocationTest::IsUsed()) {
    hero = TestFighter(*playerController, 0);
    hero->SetPartAnimation(GameSetting::PlayerParts().partBattle);
    hero->SetGlove(LocationTest::Instance->glove);
  } else {
    hero = co_await DownloadHero(playerController, data, equipment, handler);
  }
  co_return Enter(playerController, hero, data, DIRECTION_RIGHT);
}

Task<Ref<CharacterController>> BattleSpawner::SpawnEnemy(Ptr<BattleCharacterData> data, List<Ptr<ItemData>> equipment,
                                                         Handler handler) {
  auto rival = co_await DownloadHero(enemyController, data, equipment, handler);
  co_return Enter(enemyController, rival, data, DIRECTION_LEFT);
}

Task<Keep<Character>> BattleSpawner::DownloadHero(Ref<CharacterController> controller, Ptr<BattleCharacterData> data,
                                                  List<Ptr<ItemData>> equipment, Handler handler) {
  auto hero = makeObject<Character>();
  co_await hero->DownloadBattlePlayerTask(controller->object(), OutfitOf(*data, equipment), untilDestroyed(), handler);
  if (!isAlive()) throw Cancelled();  // the battle has ended during the download

  hero->SetPartAnimation(GameSetting::PlayerParts().partBattle);
  co_return hero;
}

Task<> BattleSpawner::SpawnBot(Ptr<BattleCharacterData> data, Handler handler) {
  auto bot = co_await SpawnBots(enemyController, data, handler);
  bot->Show(false);
  if (!_isDisposed) _enemyCharacters[data->index] = bot;
}

Task<Keep<Character>> BattleSpawner::SpawnBots(Ref<CharacterController> controller, Ptr<BattleCharacterData> data,
                                               Handler handler) {
  if (LocationTest::IsUsed()) co_return TestFighter(*controller, data->index);
  auto bot = makeObject<Character>();
  co_await bot->DownloadCharacterTask(controller->object(), data->skin, untilDestroyed(), handler);
  co_return bot;
}

// Lets this bot, who has been loaded already, replace the opponent before him.
Ref<CharacterController> BattleSpawner::GetBot(const Ptr<BattleCharacterData>& data) {
  auto bot = _enemyCharacters.find(data->index);
  if (bot == _enemyCharacters.end()) return enemyController;
  return Enter(enemyController, bot->second, data, DIRECTION_LEFT);
}

void BattleSpawner::DisposeEnemy() {
  _isDisposed = true;  // bots that are still loading won't be kept

  auto bots = std::exchange(_enemyCharacters, {});
  for (const auto& [index, bot] : bots) bot->Dispose();
}
