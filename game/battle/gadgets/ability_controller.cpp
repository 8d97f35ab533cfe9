#include "game/battle/gadgets/ability_controller.h"

#include "game/battle/battle_send_server_data.h"
#include "game/battle/match/location_test.h"
#include "game/board/fighters/character_controller.h"
#include "game/hero/items/item_controller.h"

namespace {
// Loads a gadget that isn't an item of the player, such as the rocket, and gives it to the fighter `owner`. Returns
// null if there is no gadget with this key, or if the battle has ended during the download. Models that don't move
// with the fighter's body become children of `box`.
Task<Ptr<Gadget>> CreateSpecial(Text key, Ref<CharacterController> owner, Ref<SceneObject> box,
                                Cancellation cancellation, Ptr<AddressableHandler> handler) {
  auto info = co_await ItemController::GetGadgetTask(key, cancellation, handler);
  if (!info) co_return nullptr;

  co_await GadgetInfo::LoadPrefabsTask(info, cancellation, handler);
  if (!owner) co_return nullptr;

  auto gadget = make<Gadget>(info, make<ItemData>());
  gadget->SetToPlayer(owner, box);
  co_return gadget;
}
}  // namespace

void AbilityController::Initialize(const List<Ptr<ItemData>>& gadgets, const Ref<CharacterController>& player,
                                   const Ref<SceneObject>& boxGadget, bool isLock) {
  SetLock(isLock);
  CreateGadgets(gadgets);
  for (const auto& gadget : _gadgets) gadget->SetToPlayer(player, boxGadget);
}

void AbilityController::CreateGadgets(const List<Ptr<ItemData>>& gadgets) {
  if (LocationTest::IsUsed()) return;  // battles of the test scene have no gadgets

  for (const auto& item : gadgets) {
    auto info = ItemController::GetGadget(item->keyword, item->RarityType());
    if (info) _gadgets.push_back(make<Gadget>(info, item));
    else logInfo("Not found info gadget: " + ItemController::GetKey(item->keyword, item->RarityType()));
  }
}

Task<> AbilityController::InitGadgetBonusTask(Ref<CharacterController> player, Ref<SceneObject> boxGadget,
                                              Cancellation cancellation, Ptr<AddressableHandler> handler) {
  _airstrikeBonus = co_await CreateSpecial("airstrike_faster_bonus", player, boxGadget, cancellation, handler);
}

Task<> AbilityController::InitGadgetAnomalyTask(Ptr<BattlePack> data, Ref<CharacterController> enemy,
                                                Ref<SceneObject> gadgetContainer, Cancellation cancellation,
                                                Ptr<AddressableHandler> handler) {
  auto anomaly = static_cast<AnomalyType>(data->anomaly);
  if (anomaly == AnomalyType::super_mutant)
    _mutantAnomaly = co_await CreateSpecial("gadget_beast_mutant", enemy, gadgetContainer, cancellation, handler);
  if (anomaly == AnomalyType::turret)
    _turretAnomaly = co_await CreateSpecial("gadget_bandits_turret", enemy, gadgetContainer, cancellation, handler);
}

Ptr<Gadget> AbilityController::GetGadget(FigureType type) const {
  for (const auto& gadget : _gadgets)
    if (gadget->ChargeFigureType() == type) return gadget;
  return nullptr;
}

Ptr<Gadget> AbilityController::GetGadgetActive(const BattlePack& data, FigureType type) const {
  bool isUsable = !_isLockStep && data.gadgets_load->IsCharget(type);
  return isUsable ? GetGadget(type) : nullptr;
}

void AbilityController::SetLock(bool state) {
  _isLockStep = state;
  LockAction(state);
}
