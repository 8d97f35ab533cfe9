// How a gadget looks, and how the hero moves while using it. There is a built-in file for each gadget and rarity:
// "Settings/Gadgets/coil_rare.json".
#pragma once
#include "engine/draw/sprite.h"
#include "engine/template/template.h"
#include "game/core/enums.h"

class AddressableHandler;

// A model of the gadget. Some gadgets consist of several.
struct GadgetPrefab {
  RECORD(GadgetPrefab);
  FIELD(eventAnimation, int) = 0;         // the hero's clip uses this number to make the model act
  FIELD(slotType, GadgetSlotType) = GadgetSlotType::hand_right;
  FIELD(refModel, Text);                  // key of a template to download; used if `prefab` is empty
  FIELD(prefab, Template);
  FIELD(bulletPrefab, Template);          // what the model shoots
  FIELD(gadgetAction, Text);              // the clip that the model plays when it acts

  Template Prefab;                        // the loaded template; set by InitPrefab
  bool IsErrorPrefab = false;             // InitPrefab found no template

  // Finds the template, and downloads it if necessary.
  static Task<Template> InitPrefab(Ptr<GadgetPrefab> self, Cancellation cancellation, Ptr<AddressableHandler> handler);
};

struct GadgetInfo {
  RECORD(GadgetInfo);
  FIELD(Icon, Sprite);
  FIELD(gadgetName, Text);
  FIELD(isLinkSlot, bool) = true;            // the models move with the hero's body
  FIELD(beforeActivateDistance, float) = 0;  // how near the hero goes to the enemy first; 0 = stays
  FIELD(distance, float) = 3;                // how near the hero goes to the enemy to use the gadget

  // The clips that the hero plays.
  FIELD(idle, Text);
  FIELD(activate, Text);
  FIELD(deactivate, Text);
  FIELD(walk, Text);
  FIELD(Action, Text);

  FIELD(prefabs, List<Ptr<GadgetPrefab>>);

  const List<Ptr<GadgetPrefab>>& GetGadgets() const { return prefabs; }
  Text GetAnimation(GadgetAnimationType type) const;
  Ptr<GadgetPrefab> GetGadgetByEvent(int key) const;  // by GadgetPrefab::eventAnimation
  // Returns the value of the animator's parameter "gadget_activate" that ends the use: -1 plays the clip
  // `deactivate`.
  int DeactivateIndex() const { return deactivate.empty() ? 0 : -1; }

  // Loads the templates of all models. They stay loaded for later battles.
  static Task<> LoadPrefabsTask(Ptr<GadgetInfo> self, Cancellation cancellation, Ptr<AddressableHandler> handler);
};
