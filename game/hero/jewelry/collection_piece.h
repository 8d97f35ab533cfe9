// One of the five legendary jewels of a collection: "ring1" of "kraken".
#pragma once
#include "engine/draw/sprite.h"
#include "engine/task/waits.h"
#include "game/core/enums.h"

class SkillGradientSlot;

struct CollectionPiece {
  Text collection, key;

  static CollectionPiece OfJewel(const Text& keyword);                   // "kraken_ring1"
  // In the order of their places; no more than a template has places for.
  static List<CollectionPiece> AllOf(const Text& collection, size_t places);

  JewelryType Type() const;                // the first kind that its key names
  Text Name() const;
  Task<Sprite> LoadIcon(Cancellation cancellation) const;                // none when there is no such look
  void ShowOn(SkillGradientSlot& slot, const Sprite& icon, bool isOwned) const;
};
