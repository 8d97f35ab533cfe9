// Helpers for the awards of the hunt and the map events. The configuration lists these awards as texts, such as
// "gold_parts:2;common_resource:1;coins:40".
#pragma once
#include "game/core/enums.h"

class ResourceSlot;
struct MainPack;

struct EventAward {
  AwardType type = AwardType::none;
  uint64_t amount = 0;

  static EventAward Parse(const Text& entry);  // "coins:40"
};

// Returns the awards that this player gets for a battle. `awards` lists material for the event's gloves, and
// also `common_resource`, which replaces the material when the gloves have all their stars. The result
// contains only one of the two.
List<EventAward> AwardsForPlayer(const Text& awards, MainPack& main);

// Returns whether the player still wins pieces of the event's artifact. When the artifact has its highest level, he
// needs no more.
bool NeedsArtifactPieces(MainPack& main);
// Shows a piece of the event's artifact in the slot. The picture depends on the next level of the artifact.
void ShowEventArtifactPiece(ResourceSlot& slot, MainPack& main);
