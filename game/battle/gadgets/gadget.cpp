#include "game/battle/gadgets/gadget.h"

#include "engine/ui/parts.h"
#include "game/battle/gadgets/gadget_model.h"
#include "game/config/assets/game_setting.h"
#include "game/core/string_extensions.h"

namespace {
Ptr<GadgetInfo> WithModels(Ptr<GadgetInfo> info) {
  if (std::ranges::any_of(info->prefabs, [](const auto& entry) { return static_cast<bool>(entry->Prefab); })) return info;
  // The default entry ships with the game, so its models need no loading.
  const auto& fallback = GameSetting::GadgetDefaultInfo();
  for (const auto& entry : fallback->prefabs) entry->Prefab = entry->prefab;
  return fallback;
}
}  // namespace

Gadget::Gadget(Ptr<GadgetInfo> entry, Ptr<ItemData> item) : info(WithModels(std::move(entry))), data(std::move(item)) {}

FigureType Gadget::ChargeFigureType() const { return StringExtensions::ToEnum(data->slot, FigureType::none); }
int Gadget::Id() const { return StringExtensions::ToInt(data->id); }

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
