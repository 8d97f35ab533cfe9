#include "game/battle/gadgets/gadget.h"

#include "engine/ui/ref_helpers.h"
#include "game/battle/gadgets/gadget_model.h"
#include "game/board/fighters/body_parts.h"
#include "game/board/fighters/character_controller.h"
#include "game/config/assets/game_setting.h"
#include "game/core/string_extensions.h"

namespace {
Ptr<GadgetInfo> WithModels(Ptr<GadgetInfo> info) {
  if (std::ranges::any_of(info->prefabs, [](const auto& entry) { return static_cast<bool>(entry->Prefab); }))
    return info;
  // The default entry ships with the game, so its models need no loading.
  const auto& fallback = GameSetting::GadgetDefaultInfo();
  for (const auto& entry : fallback->prefabs) entry->Prefab = entry->prefab;
  return fallback;
}

// The keys of the models that the owner's action sets off, in its order.
List<int> ShotKeys(const GadgetInfo& info) {
  List<int> keys;
  if (auto action = AnimationClip::find(info.Action))
    for (const auto& event : action->events)
      if (event.text == "projectile") keys.push_back(event.number);
  return keys;
}
}  // namespace

Gadget::Gadget(Ptr<GadgetInfo> entry, Ptr<ItemData> item) : info(WithModels(std::move(entry))), data(std::move(item)) {}

FigureType Gadget::ChargeFigureType() const { return data->FigureType(); }
int Gadget::Id() const { return StringExtensions::ToInt(data->id); }

void Gadget::SetToPlayer(const Ref<CharacterController>& owner, const Ref<SceneObject>& box) {
  auto slots = owner->HasCharacter() ? owner->Character()->Body()->first<CharacterGadgetSlot>(true) : nullptr;
  for (const auto& entry : info->prefabs) {
    auto slot = slots ? slots->GetSlot(entry->slotType) : nullptr;
    if (entry->Prefab) CreateModel(*entry, slot ? slot : Ref<SceneObject>(owner->object()), box);
  }
  CalculateAttacks();
  ShowGadget(false);
  for (const auto& model : GetModels()) model->SetOwner(owner);
}

void Gadget::CreateModel(const GadgetPrefab& entry, const Ref<SceneObject>& slot, const Ref<SceneObject>& box) {
  auto object = entry.Prefab.instantiate(info->isLinkSlot ? slot : box);
  auto model = object ? object->get<GadgetModel>() : nullptr;
  if (!model) return;
  if (!info->isLinkSlot) {
    object->setWorldPosition(slot->worldPosition());
    object->setScale(slot->worldScale());
  }
  model->Init(entry.bulletPrefab, static_cast<int>(std::ranges::count(ShotKeys(*info), entry.eventAnimation)), slot);
  model->SetActionClip(AnimationClip::find(entry.gadgetAction));
  _models[entry.eventAnimation] = model;
}

void Gadget::CalculateAttacks() {
  for (int key : ShotKeys(*info)) {
    auto entry = info->GetGadgetByEvent(key);
    auto action = entry ? AnimationClip::find(entry->gadgetAction) : nullptr;
    int attacks = std::max(action ? action->countEvents("gadget_action") : 0, 1);
    CountAttack += attacks;
    if (auto model = GetModelByKey(key)) model->AddAttack(attacks);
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
