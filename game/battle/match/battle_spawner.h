// Brings the fighters into the ring: the player on the left, and on the right a rival or one opponent after the other.
#pragma once
#include "game/board/fighters/character_controller.h"

struct BattlePack;

class BattleSpawner : public Component {
 public:
  using Handler = Ptr<AddressableHandler>;
  static constexpr int DIRECTION_LEFT = -1, DIRECTION_RIGHT = 1;
  COMPONENT(BattleSpawner, Component);

  const Ref<CharacterController>& PlayerController() const { return playerController; }
  const Ref<CharacterController>& EnemyController() const { return enemyController; }

  // Sets the two against each other.
  void Init(const Ptr<BattlePack>& data);

  Task<Ref<CharacterController>> SpawnPlayer(Ptr<BattleCharacterData> data, List<Ptr<ItemData>> equipment,
                                             Handler handler);
  Task<Ref<CharacterController>> SpawnEnemy(Ptr<BattleCharacterData> data, List<Ptr<ItemData>> equipment,
                                            Handler handler);
  // An opponent who waits, hidden, until `GetBot` calls him.
  Task<> SpawnBot(Ptr<BattleCharacterData> data, Handler handler);
  Task<Keep<Character>> SpawnBots(Ref<CharacterController> controller, Ptr<BattleCharacterData> data, Handler handler);
  // The one before him is gone for good.
  Ref<CharacterController> GetBot(const Ptr<BattleCharacterData>& data);
  void DisposeEnemy();

 private:
  Task<Keep<Character>> DownloadHero(Ref<CharacterController> controller, Ptr<BattleCharacterData> data,
                                     List<Ptr<ItemData>> equipment, Handler handler);

  REQUIRED_FIELD(playerController, Ref<CharacterController>);
  REQUIRED_FIELD(enemyController, Ref<CharacterController>);
  Map<int, Keep<Character>> _enemyCharacters;    // by their places in the row of opponents
  bool _isDisposed = false;
};
