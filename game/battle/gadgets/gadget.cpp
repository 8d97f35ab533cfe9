#include "game/battle/gadgets/gadget.h"

#include "engine/ui/ref_helpers.h"
#include "game/battle/gadgets/gadget_model.h"
#include "game/board/fighters/body_parts.h"
#include "game/board/fighters/character_controller.h"
#include "game/config/assets/game_setting.h"
#include "game/core/string_extensions.h"

namespace {
// Returns `info` if it has a loaded model, and the default gadget otherwise.
Ptr<GadgetInfo> WithModels(Ptr<GadgetInfo> info) {
  auto isLoaded = [](const auto& entry) { return static_cast<bool>(entry->Prefab); };
  if (std::ranges::any_of(info->prefabs, isLoaded)) return info;

  // The models of the default gadget are part of the game, so they needn't be downloaded.
  const auto& fallback = GameSetting::GadgetDefaultInfo();
  for (const auto& entry : fallback->prefabs) entry->Prefab = entry->prefab;
  return fallback;
}

// A gadget can have several models, each with a number as its key. The clip of the owner activates them by events
// "projectile" with this number. Returns the numbers in the order of the events, such as {1, 2, 1}.
List<int> ActivatedModels(const GadgetInfo& info) {
  auto action = AnimationClip::find(info.Action);
  if (!action) return {};

  List<int> keys;
  for (const auto& event : action->events)
    if (event.text == "projectile") keys.push_back(event.number);
  return keys;
}
}  // namespace

Gadget::Gadget(Ptr<GadgetInfo> entry, Ptr<ItemData> item) : info(WithModels(std::move(entry))), data(std::move(item)) {}

FigureType Gadget::ChargeFigureType() const { return data->FigureType(); }
int Gadget::Id() const { return StringExtensions::ToInt(data->id); }

// Creates the gadget's models at the slots of the owner's body. If the body lacks a slot, uses the owner's own
// position.
void Gadget::SetToPlayer(const Ref<CharacterController>& owner, const Ref<SceneObject>& box) {
  auto slots = owner->HasCharacter() ? owner->Character()->Body()->first<CharacterGadgetSlot>(true) : nullptr;
  for (const auto& entry : info->prefabs) {
    if (!entry->Prefab) continue;
    auto slot = slots ? slots->GetSlot(entry->slotType) : nullptr;
    if (!slot) slot = owner->object();
    CreateModel(*entry, slot, box);
  }

  CalculateAttacks();
  ShowGadget(false);
  for (const auto& model : GetModels()) model->SetOwner(owner);
}

// Creates one model at `slot`. With isLinkSlot, the model becomes a part of the slot and moves with the owner's body.
// Otherwise it is placed in `box`, and only starts at the slot.
void Gadget::CreateModel(const GadgetPrefab& entry, const Ref<SceneObject>& slot, const Ref<SceneObject>& box) {
  auto object = entry.Prefab.instantiate(info->isLinkSlot ? slot : box);
  auto model = object ? object->get<GadgetModel>() : nullptr;
  if (!model) return;

  if (!info->isLinkSlot) {
    object->setWorldPosition(slot->worldPosition());
    object->setScale(slot->worldScale());
  }

  auto activations = std::ranges::count(ActivatedModels(*info), entry.eventAnimation);
  model->Init(entry.bulletPrefab, static_cast<int>(activations), slot);
  model->SetActionClip(AnimationClip::find(entry.gadgetAction));
  _models[entry.eventAnimation] = model;
}

// Counts the shots and the hits of one use of the gadget. The damage is divided by the number of hits.
void Gadget::CalculateAttacks() {
  for (int key : ActivatedModels(*info)) {
    auto entry = info->GetGadgetByEvent(key);
    auto action = entry ? AnimationClip::find(entry->gadgetAction) : nullptr;

    // A model without a clip of its own shoots once.
    int shots = action ? action->countEvents("gadget_action") : 0;
    shots = std::max(shots, 1);

    CountAttack += shots;
    auto model = GetModelByKey(key);
    if (model) model->AddAttack(shots);
  }
  for (const auto& model : GetModels()) CountHit += model->HitsPerAttack() * model->CountAttack();
}

void Gadget::ShowGadget(bool state) { show(GetModels(), state); }

Ref<GadgetModel> Gadget::GetModelByKey(int key) const {
  auto found = _models.find(key);
  return found == _models.end() ? nullptr : found->second;
}

List<Ref<GadgetModel>> Gadget::GetModels() const {
  List<Ref<GadgetModel>> models;
  for (const auto& [key, model] : _models) models.push_back(model);
  return models;
}
