// The gadgets of one side in a battle, with those that aren't items: the hero's rocket, and the giant crab and potato
// cannon of two anomalies. While it is locked none of them may fire.
#pragma once
#include "engine/core/action.h"
#include "game/battle/gadgets/gadget.h"
#include "game/core/content/addressable_handler.h"

struct BattlePack;

class AbilityController : public Object {
 public:
  Action<bool> LockAction;                       // at every SetLock

  // The items' entries have been loaded before: ItemController::InitGadgetsTask.
  void Initialize(const List<Ptr<ItemData>>& gadgets, const Ref<CharacterController>& player,
                  const Ref<SceneObject>& boxGadget, bool isLock);
  Task<> InitGadgetBonusTask(Ref<CharacterController> player, Ref<SceneObject> boxGadget, Cancellation cancellation,
                             Ptr<AddressableHandler> handler);
  Task<> InitGadgetAnomalyTask(Ptr<BattlePack> data, Ref<CharacterController> enemy, Ref<SceneObject> gadgetContainer,
                               Cancellation cancellation, Ptr<AddressableHandler> handler);

  // Each may be missing.
  const Ptr<Gadget>& GetAirstrikeBonus() const { return _airstrikeBonus; }
  const Ptr<Gadget>& GetMutant() const { return _mutantAnomaly; }
  const Ptr<Gadget>& GetTurret() const { return _turretAnomaly; }
  Ptr<Gadget> GetGadget(FigureType type) const;
  Ptr<Gadget> GetGadgetActive(const BattlePack& data, FigureType type) const;      // only when it may fire now

  void SetLock(bool state);

 private:
  void CreateGadgets(const List<Ptr<ItemData>>& gadgets);

  List<Ptr<Gadget>> _gadgets;
  Ptr<Gadget> _airstrikeBonus, _mutantAnomaly, _turretAnomaly;
  bool _isLockStep = true;
};
