// The look of a gadget, and the hero's animations when using it. The game has a file for each gadget and rarity,
// for example "Settings/Gadgets/coil_rare.json".
#pragma once
#include "engine/draw/sprite.h"
#include "engine/template/template.h"
#include "game/core/enums.h"

class AddressableHandler;

// One model of a gadget. Some gadgets have several models, for example one in each hand.
struct GadgetPrefab {
  RECORD(GadgetPrefab);
  FIELD(eventAnimation, int) = 0;         // an event with this number in the hero's attack clip starts the model
  FIELD(slotType, GadgetSlotType) = GadgetSlotType::hand_right;
  FIELD(prefab, Template);                // the model, if it comes with the game
  FIELD(refModel, Text);                  // otherwise the key with which the model is downloaded
  FIELD(bulletPrefab, Template);          // what the model shoots
  FIELD(gadgetAction, Text);              // the clip that the model plays when it attacks

  Template Prefab;                        // found by InitPrefab: `prefab` or the downloaded `refModel`
  bool IsErrorPrefab = false;             // InitPrefab found no template

  // Finds the model, and returns it. Downloads it first if it doesn't come with the game.
  static Task<Template> InitPrefab(Ptr<GadgetPrefab> self, Cancellation cancellation, Ptr<AddressableHandler> handler);
};

struct GadgetInfo {
  RECORD(GadgetInfo);
  FIELD(Icon, Sprite);
  FIELD(gadgetName, Text);
  FIELD(isLinkSlot, bool) = true;            // the models move with the hero's body

  // The hero can walk up to the enemy before he takes the gadget out, and again before he uses it. These are the
  // distances from the enemy at which he stops. If a distance is 0, he doesn't walk.
  FIELD(beforeActivateDistance, float) = 0;  // to take the gadget out
  FIELD(distance, float) = 3;                // to use it

  // The names of the hero's animations for the gadget.
  FIELD(idle, Text);
  FIELD(activate, Text);                     // the hero takes the gadget out
  FIELD(deactivate, Text);                   // the hero puts the gadget away
  FIELD(walk, Text);
  FIELD(Action, Text);                       // the hero uses the gadget

  FIELD(prefabs, List<Ptr<GadgetPrefab>>);

  const List<Ptr<GadgetPrefab>>& GetGadgets() const { return prefabs; }
  Text GetAnimation(GadgetAnimationType type) const;
  Ptr<GadgetPrefab> GetGadgetByEvent(int key) const;  // the model with this `eventAnimation`
  // The hero puts the gadget away when the animator's parameter "gadget_activate" gets this value: -1, which plays
  // the clip `deactivate`, or 0 if the gadget has no such clip.
  int DeactivateIndex() const { return deactivate.empty() ? 0 : -1; }

  // Loads the templates of all models of a gadget. They remain in memory for later battles.
  static Task<> LoadPrefabsTask(Ptr<GadgetInfo> self, Cancellation cancellation, Ptr<AddressableHandler> handler);
};
