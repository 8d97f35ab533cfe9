// CollectionPiece names one of the five legendary jewels that belong to a collection.
//
//   auto piece = CollectionPiece::OfJewel("kraken_ring1");      // collection "kraken", key "ring1"
#pragma once
#include "engine/draw/sprite.h"
#include "engine/task/waits.h"
#include "game/core/enums.h"

class SkillGradientSlot;

struct CollectionPiece {
  Text collection;
  Text key;

  // Reads the keyword of a jewel: "kraken_ring1" is the piece "ring1" of the collection "kraken".
  static CollectionPiece OfJewel(const Text& keyword);
  // Returns at most `places` pieces of a collection, in the order in which they are shown.
  static List<CollectionPiece> AllOf(const Text& collection, size_t places);

  JewelryType Type() const;
  Text Name() const;                       // returns the name that the player sees
  // Loads the picture of this piece. Returns an empty picture if that fails.
  Task<Sprite> LoadIcon(Cancellation cancellation) const;
  // Shows the piece in a slot. The piece is pale if the player doesn't own it.
  void ShowOn(SkillGradientSlot& slot, const Sprite& icon, bool isOwned) const;
};

// Loads the picture of a piece, and shows the piece in a slot. A tap on the slot tells its name.
Task<> ShowPiece(Ref<SkillGradientSlot> slot, CollectionPiece piece, bool isOwned, Cancellation cancellation);
