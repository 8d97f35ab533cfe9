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

  // Returns the piece for a jewel's keyword (ItemData::keyword), such as "kraken_ring1".
  static CollectionPiece OfJewel(const Text& keyword);
  // Returns the pieces of a collection in the order in which they are shown, but at most `places` of them.
  static List<CollectionPiece> AllOf(const Text& collection, size_t places);

  JewelryType Type() const;
  Text Name() const;                       // returns the name that the player sees
  // Returns an empty picture if it can't be loaded.
  Task<Sprite> LoadIcon(Cancellation cancellation) const;
  // Fills a slot with the piece. Pieces that the player doesn't own are dark.
  void ShowOn(SkillGradientSlot& slot, const Sprite& icon, bool isOwned) const;
};
