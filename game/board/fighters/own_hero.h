// Shows the player's own hero in what he wears, without any code of the screen around him. `_startAnimation` is his
// pose:
//
//   <OwnHero _startAnimation="victory" position="0 -440" scale="60"/>
#pragma once
#include "game/board/fighters/player_spawner.h"

class OwnHero : public PlayerSpawner {
 public:
  COMPONENT(OwnHero, PlayerSpawner);

  void started() override;
  void destroyed() override { _character->Dispose(); }

 private:
  Keep<Character> _character = makeObject<Character>();
};
