#include "game/config/assets/gadget_info.h"

#include "game/core/find.h"

DESCRIBE(GadgetPrefab);
DESCRIBE(GadgetInfo);

Text GadgetInfo::GetAnimation(GadgetAnimationType type) const {
  switch (type) {
    case GadgetAnimationType::gadget_idle: return idle;
    case GadgetAnimationType::gadget_activate: return activate;
    case GadgetAnimationType::gadget_action: return Action;
    case GadgetAnimationType::gadget_walk: return walk;
    case GadgetAnimationType::gadget_deactivate: return deactivate;
  }
  return "";
}

Ptr<GadgetPrefab> GadgetInfo::GetGadgetByEvent(int key) const { return FindFirst(prefabs, &GadgetPrefab::eventAnimation, key); }
