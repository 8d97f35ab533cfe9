// Shows the player's own hero with all that he wears. A screen only needs this element in its template, and no code.
// `_startAnimation` is the pose:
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
  FIELD(_showsBanner, bool) = true;  // set this to false for a pose with raised arms, which would cover the banner
  Keep<Character> _character = makeObject<Character>();
};
