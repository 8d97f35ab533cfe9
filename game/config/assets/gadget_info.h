// How a gadget looks and how the hero uses it: one packed record for each keyword and rarity.
#pragma once
#include "engine/draw/sprite.h"
#include "engine/template/template.h"
#include "game/core/enums.h"

class AddressableHandler;

// One of the gadget's models.
struct GadgetPrefab {
  RECORD(GadgetPrefab);
  FIELD(eventAnimation, int) = 0;                          // the number by which the hero's action addresses it
  FIELD(slotType, GadgetSlotType) = GadgetSlotType::hand_right;
  FIELD(refModel, Text);                                   // content key of its template, unless `prefab` is given
  FIELD(prefab, Template);
  FIELD(bulletPrefab, Template);
  FIELD(gadgetAction, Text);                               // the model's own clip

  bool IsErrorPrefab = false;
  Template Prefab;                                         // the one in use, once it is loaded

  static Task<Template> InitPrefab(Ptr<GadgetPrefab> self, Cancellation cancellation, Ptr<AddressableHandler> handler);
};

struct GadgetInfo {
  RECORD(GadgetInfo);
  FIELD(Icon, Sprite);
  FIELD(gadgetName, Text);
  FIELD(isLinkSlot, bool) = true;                          // its models move with the hero's body
  FIELD(beforeActivateDistance, float) = 0;                // how near the hero comes first
  FIELD(distance, float) = 3;
  FIELD(idle, Text);                                       // the hero's clips while using it
  FIELD(activate, Text);
  FIELD(deactivate, Text);
  FIELD(walk, Text);
  FIELD(Action, Text);
  FIELD(prefabs, List<Ptr<GadgetPrefab>>);

  const List<Ptr<GadgetPrefab>>& GetGadgets() const { return prefabs; }
  Text GetAnimation(GadgetAnimationType type) const;
  Ptr<GadgetPrefab> GetGadgetByEvent(int key) const;
  int DeactivateIndex() const { return deactivate.empty() ? 0 : -1; }

  // Fetches the templates of its models, one after the other; they stay for later battles.
  static Task<> LoadPrefabsTask(Ptr<GadgetInfo> self, Cancellation cancellation, Ptr<AddressableHandler> handler);
};
