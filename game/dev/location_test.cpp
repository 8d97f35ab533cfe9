/*
 * Picks the gadget from this component's own members. Figures other than the five listed give
 * null, so callers must check.
 */
#include "game/dev/location_test.h"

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
