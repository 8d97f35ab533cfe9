/*
 * A fixed switch links figure types to the test scene's gadget fields, so a new type yields null
 * until it gets a case here.
 */
#include "game/battle/match/location_test.h"

#include "game/hero/gloves/glove_info.h"

DESCRIBE_COMPONENT(LocationTest);

Ptr<GadgetInfo> LocationTest::GetGadgetPrefab(FigureType figure) const {
  switch (figure) {
    case FigureType::fire: return Fire;
    case FigureType::poison: return Poison;
    case FigureType::ice: return Ice;
    case FigureType::electro: return Electric;
    case FigureType::beast: return Beast;
    default: return nullptr;
  }
}
