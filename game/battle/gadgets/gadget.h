// One gadget in a battle. The player sees it as one or more models, such as a lantern in each hand. This class
// creates the models, and calculates how many hits they make when the gadget is used.
//
// To use a gadget, its owner plays an attack clip. Each event "projectile" in this clip has a number, and
// activates the model with this number.
//
//   auto gadget = make<Gadget>(info, item);
//   gadget->SetToPlayer(fighter, container);      // creates the models, which are hidden at first
//   gadget->ShowGadget(true);
#pragma once
#include "game/config/assets/gadget_info.h"
#include "game/core/item_data.h"

class CharacterController;
class GadgetModel;

class Gadget {
 public:
  // If no model of `entry` is loaded, uses the default gadget instead.
  Gadget(Ptr<GadgetInfo> entry, Ptr<ItemData> item);

  const Ptr<GadgetInfo> info;                    // what it looks like: its models and clips
  const Ptr<ItemData> data;                      // the player's item; empty if the gadget isn't an item
  // These numbers are valid after SetToPlayer().
  int CountAttack = 0;                           // the shots of one use, by all models
  int CountHit = 0;                              // the hits of one use; each takes an equal part of the damage

  FigureType ChargeFigureType() const;           // FigureType::none if the gadget isn't an item
  int Id() const;

  // Creates the gadget's models for `owner`, the fighter who uses it. Models that don't move with his body are
  // placed in `box`.
  void SetToPlayer(const Ref<CharacterController>& owner, const Ref<SceneObject>& box);
  void ShowGadget(bool state);
  Ref<GadgetModel> GetModelByKey(int key) const;  // `key` is the number of the event that activates the model
  List<Ref<GadgetModel>> GetModels() const;

 private:
  void CreateModel(const GadgetPrefab& entry, const Ref<SceneObject>& slot, const Ref<SceneObject>& box);
  void CalculateAttacks();

  Map<int, Ref<GadgetModel>> _models;  // by the number of the event that activates the model
};
