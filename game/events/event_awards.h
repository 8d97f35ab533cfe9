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

// Returns those awards of a battle that the player gets. He collects material for the event's gloves. When these
// have all their stars, he gets `common_resource` instead of the material.
List<EventAward> AwardsForPlayer(const Text& awards, MainPack& main);

// Returns whether the player can still win pieces of the event's artifact. He can until it has its highest level.
bool NeedsArtifactPieces(MainPack& main);
// Sets the picture in a slot for pieces of the event's artifact. The picture depends on the next level that the
// player can reach.
void ShowEventArtifactPiece(ResourceSlot& slot, MainPack& main);
