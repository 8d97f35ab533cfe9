// Creates the fighters of a battle: the player's on the left, and the opponents on the right. The opponents are
// another player's fighter, or bots, who fight one after the other. BattleMatch calls all this:
//
//   spawner->Init(pack);
//   co_await spawner->SpawnPlayer(player, equipment, handler);
//
//   co_await spawner->SpawnEnemy(rival, equipment, handler);      // against another player
//
//   for (const auto& bot : bots) co_await spawner->SpawnBot(bot, handler);      // against bots
//   spawner->GetBot(bots[0]);                                     // the first bot appears
//   spawner->GetBot(bots[1]);                                     // the second bot replaces the first
//
//   spawner->DisposeEnemy();                                      // at the end of the battle: removes the bots
#pragma once
#include "game/board/fighters/character_controller.h"

struct BattlePack;

class BattleSpawner : public Component {
 public:
  using Handler = Ptr<AddressableHandler>;
  COMPONENT(BattleSpawner, Component);

  const Ref<CharacterController>& PlayerController() const { return playerController; }
  const Ref<CharacterController>& EnemyController() const { return enemyController; }  // the present opponent

  // Makes the two fighters opponents of each other. Call this before all other functions.
  void Init(const Ptr<BattlePack>& data);

  Task<Ref<CharacterController>> SpawnPlayer(Ptr<BattleCharacterData> data, List<Ptr<ItemData>> equipment,
                                             Handler handler);
  Task<Ref<CharacterController>> SpawnEnemy(Ptr<BattleCharacterData> data, List<Ptr<ItemData>> equipment,
                                            Handler handler);
  // Loads one bot, who stays hidden until GetBot is called for him.
  Task<> SpawnBot(Ptr<BattleCharacterData> data, Handler handler);
  // Makes the bot of `data` the present opponent, and returns him. SpawnBot must have loaded him before. Destroys
  // the previous opponent.
  Ref<CharacterController> GetBot(const Ptr<BattleCharacterData>& data);
  void DisposeEnemy();

 private:
  static constexpr int DIRECTION_LEFT = -1, DIRECTION_RIGHT = 1;  // where a fighter looks

  Task<Keep<Character>> DownloadHero(Ref<CharacterController> controller, Ptr<BattleCharacterData> data,
                                     List<Ptr<ItemData>> equipment, Handler handler);
  // In spite of its name, downloads a single bot.
  Task<Keep<Character>> SpawnBots(Ref<CharacterController> controller, Ptr<BattleCharacterData> data, Handler handler);

  REQUIRED_FIELD(playerController, Ref<CharacterController>);
  REQUIRED_FIELD(enemyController, Ref<CharacterController>);
  Map<int, Keep<Character>> _enemyCharacters;  // the bots, by their index in the order of opponents
  bool _isDisposed = false;
};
