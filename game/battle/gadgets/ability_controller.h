// Creates and stores the gadgets of a battle. An ordinary battle has one AbilityController, with these gadgets:
// - the player's items
// - the rocket, which the code calls "airstrike"
// - the mutant or the turret of an anomaly, which helps the opponent
// A battle against another player has two controllers. Each contains the items of one player.
//
//   co_await ItemController::InitGadgetsTask(items, …);                   // loads what the items need
//   controller->Initialize(items, fighter, container, /*isLock=*/true);   // creates the gadgets of the items
//   controller->SetLock(false);                                           // from now on the player can use them
//
//   co_await controller->InitGadgetBonusTask(fighter, …);                 // ordinary battles: the rocket
//   co_await controller->InitGadgetAnomalyTask(pack, opponent, …);        // ordinary battles: mutant or turret
#pragma once
#include "engine/core/action.h"
#include "game/battle/gadgets/gadget.h"
#include "game/core/content/addressable_handler.h"

struct BattlePack;

class AbilityController : public Object {
 public:
  Action<bool> LockAction;                       // called by SetLock, also if the lock was set already

  // Creates the gadgets of these items for `player`. `boxGadget` is the parent of all models that don't move with
  // the fighter's body.
  void Initialize(const List<Ptr<ItemData>>& gadgets, const Ref<CharacterController>& player,
                  const Ref<SceneObject>& boxGadget, bool isLock);
  Task<> InitGadgetBonusTask(Ref<CharacterController> player, Ref<SceneObject> boxGadget, Cancellation cancellation,
                             Ptr<AddressableHandler> handler);
  Task<> InitGadgetAnomalyTask(Ptr<BattlePack> data, Ref<CharacterController> enemy, Ref<SceneObject> gadgetContainer,
                               Cancellation cancellation, Ptr<AddressableHandler> handler);

  // Return one of the gadgets that this controller has created, or null if there is no such gadget.
  const Ptr<Gadget>& GetAirstrikeBonus() const { return _airstrikeBonus; }  // the rocket
  const Ptr<Gadget>& GetMutant() const { return _mutantAnomaly; }
  const Ptr<Gadget>& GetTurret() const { return _turretAnomaly; }
  Ptr<Gadget> GetGadget(FigureType type) const;  // the gadget of this colour
  Ptr<Gadget> GetGadgetActive(const BattlePack& data, FigureType type) const;  // null if it can't be used now

  void SetLock(bool state);

 private:
  void CreateGadgets(const List<Ptr<ItemData>>& gadgets);

  List<Ptr<Gadget>> _gadgets;
  Ptr<Gadget> _airstrikeBonus, _mutantAnomaly, _turretAnomaly;
  bool _isLockStep = true;
};
