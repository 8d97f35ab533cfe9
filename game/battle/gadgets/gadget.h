// One gadget in a battle: its models on its owner, and over how many hits one use of it is shown.
#pragma once
#include "game/config/assets/gadget_info.h"
#include "game/core/item_data.h"

class CharacterController;
class GadgetModel;

class Gadget {
 public:
  // An entry without any model gives way to the default one.
  Gadget(Ptr<GadgetInfo> entry, Ptr<ItemData> item);

  const Ptr<GadgetInfo> info;
  const Ptr<ItemData> data;
  int CountHit = 0, CountAttack = 0;             // of one use

  FigureType ChargeFigureType() const;           // none for those that aren't items
  int Id() const;

  // Makes its models, hidden; those that don't move with his body stand in `box`.
  void SetToPlayer(const Ref<CharacterController>& owner, const Ref<SceneObject>& box);
  void ShowGadget(bool state);
  Ref<GadgetModel> GetModelByKey(int key) const;
  List<Ref<GadgetModel>> GetModels() const;

 private:
  void CreateModel(const GadgetPrefab& entry, const Ref<SceneObject>& slot, const Ref<SceneObject>& box);
  void CalculateAttacks();

  Map<int, Ref<GadgetModel>> _models;
};
