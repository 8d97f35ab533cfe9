#include "game/pvp/duels/duels_emblem.h"

#include "engine/ui/ref_helpers.h"

DESCRIBE_COMPONENT(DuelsEmblem);

Ref<DuelsEmblem> DuelsEmblem::Create(const List<TemplateOf<DuelsEmblem>>& emblems, DuelEmblemType type,
                                     SceneObject& parent, int season) {
  for (const auto& prefab : emblems) {
    const auto* model = prefab.authored();
    bool isOfType = model && model->EmblemType() == type;
    if (!isOfType) continue;

    auto emblem = prefab.instantiate(parent);
    emblem->SetSeason(season);
    return emblem;
  }
  return nullptr;
}

void DuelsEmblem::SetSeason(int count) { setText(_countText, std::to_string(count)); }
