#include "game/battle/gadgets/gadget.h"

#include "engine/ui/ref_helpers.h"
#include "game/battle/gadgets/gadget_model.h"
#include "game/board/fighters/body_parts.h"
#include "game/board/fighters/character_controller.h"
#include "game/config/assets/game_setting.h"
#include "game/core/string_extensions.h"

namespace {
// Returns the default gadget. Gadgets are created from the field `Prefab`, which is usually filled by a download.
// The models of the default gadget come with the game, in the field `prefab`. So copy them from there.
Ptr<GadgetInfo> PrepareDefaultGadget() {
  const auto& gadget = GameSetting::GadgetDefaultInfo();
  for (const auto& model : gadget->prefabs) model->Prefab = model->prefab;
  return gadget;
}

// Returns `info` if it has a loaded model, and the default gadget otherwise.
Ptr<GadgetInfo> LoadedOrDefault(Ptr<GadgetInfo> info) {
  auto isLoaded = [](const auto& model) { return static_cast<bool>(model->Prefab); };
  bool hasModel = std::ranges::any_of(info->prefabs, isLoaded);
  return hasModel ? info : PrepareDefaultGadget();
}

// Returns which models shoot when the gadget is used once. Example: {1, 2, 1} means that model 1 is activated first,
// then model 2, and then model 1 again.
List<int> ModelOfEachActivation(const GadgetInfo& info) {
  auto action = AnimationClip::find(info.Action);
  if (!action) return {};

  // Each event "projectile" in the owner's attack clip activates one model. The event's number tells which one.
  List<int> models;
  for (const auto& event : action->events)
    if (event.text == "projectile") models.push_back(event.number);
  return models;
}

// Returns how often one use of the gadget activates this model.
int CountActivations(const GadgetInfo& info, int model) {
  return static_cast<int>(std::ranges::count(ModelOfEachActivation(info), model));
}

// Returns how often a model shoots each time that it is activated. Each event "gadget_action" in the model's own clip
// is a shot. A model without a clip shoots once.
int ShotsPerActivation(const GadgetInfo& info, int model) {
  auto entry = info.GetGadgetByEvent(model);
  auto clip = entry ? AnimationClip::find(entry->gadgetAction) : nullptr;
  int shots = clip ? clip->countEvents("gadget_action") : 0;
  return std::max(shots, 1);
}
}  // namespace

Gadget::Gadget(Ptr<GadgetInfo> entry, Ptr<ItemData> item)
    : info(LoadedOrDefault(std::move(entry))), data(std::move(item)) {}

FigureType Gadget::ChargeFigureType() const { return data->FigureType(); }
int Gadget::Id() const { return StringExtensions::ToInt(data->id); }

// Creates the gadget's models on the body of its owner, the fighter who uses it. Each model has a slot there, for
// example a hand. If the body lacks this slot, the model appears at the fighter's position. Models that don't move
// with the body become children of `box`.
void Gadget::SetToPlayer(const Ref<CharacterController>& owner, const Ref<SceneObject>& box) {
  Ref<SceneObject> body = owner->HasCharacter() ? owner->Character()->Body() : nullptr;
  auto slots = body ? body->first<CharacterGadgetSlot>(/*alsoHidden=*/true) : nullptr;
  for (const auto& entry : info->prefabs) {
    if (!entry->Prefab) continue;
    auto slot = slots ? slots->GetSlot(entry->slotType) : nullptr;
    if (!slot) slot = owner->object();
    CreateModel(*entry, slot, box);
  }

  CalculateAttacks();  // counts the shots and hits of each model, so the models must exist already
  ShowGadget(false);
  for (const auto& model : GetModels()) model->SetOwner(owner);
}

// Creates one model at `slot`, a place on the owner's body. If the model doesn't move with the body, it becomes a
// child of `box`, and only starts at the slot.
void Gadget::CreateModel(const GadgetPrefab& entry, const Ref<SceneObject>& slot, const Ref<SceneObject>& box) {
  bool movesWithBody = info->isLinkSlot;
  auto object = entry.Prefab.instantiate(movesWithBody ? slot : box);
  auto model = object ? object->get<GadgetModel>() : nullptr;
  if (!model) return;

  if (!movesWithBody) {
    object->setWorldPosition(slot->worldPosition());
    object->setScale(slot->worldScale());
  }

  int number = entry.eventAnimation;  // the owner's attack clip activates the model by this number
  int projectilesInAdvance = CountActivations(*info, number);  // if the model needs more, it creates them later
  model->Init(entry.bulletPrefab, projectilesInAdvance, slot);
  model->SetActionClip(AnimationClip::find(entry.gadgetAction));
  _models[number] = model;
}

// Calculates how many shots and hits the gadget makes each time that it is used. Example: its only model is activated
// twice, fires 3 shots each time, and each shot hits 2 times. This makes 6 shots (`CountAttack`) and 12 hits.
void Gadget::CalculateAttacks() {
  for (int number : ModelOfEachActivation(*info)) {  // contains a model twice if it is activated twice
    int shots = ShotsPerActivation(*info, number);
    CountAttack += shots;

    auto model = GetModelByKey(number);
    if (model) model->AddAttack(shots);
  }

  for (const auto& model : GetModels()) CountHit += model->CountAttack() * model->HitsPerShot();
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
