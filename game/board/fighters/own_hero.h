// Shows the player's own hero, dressed. It needs no code in the screen that contains it. `_startAnimation` is the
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
  FIELD(_showsBanner, bool) = true;  // raised arms would hide a part of it
  Keep<Character> _character = makeObject<Character>();
};
