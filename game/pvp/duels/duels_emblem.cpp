#include "game/pvp/duels/duels_emblem.h"

#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"

DESCRIBE_COMPONENT(DuelsEmblem);

// Looks for the template of this type, and creates an emblem from it.
Ref<DuelsEmblem> DuelsEmblem::Create(const List<TemplateOf<DuelsEmblem>>& emblems, DuelEmblemType type,
                                     SceneObject& parent, int season) {
  for (const auto& prefab : emblems) {
    const DuelsEmblem* model = prefab.authored();  // the emblem in the template itself
    bool isOfType = model && model->EmblemType() == type;
    if (!isOfType) continue;

    auto emblem = prefab.instantiate(parent);
    emblem->SetSeason(season);
    return emblem;
  }
  return nullptr;
}

void DuelsEmblem::SetSeason(int count) { setText(_countText, std::to_string(count)); }

Ptr<DuelsTopsAward> DuelsAwardOfPlace(int place) {
  for (const auto& award : AppSettings::Global()->duels_season_top_awards) {
    int lastPlace = std::max(award->Place(), award->to);  // `to` is 0 if the settings leave it out
    if (award->Place() <= place && place <= lastPlace) return award;
  }
  return nullptr;
}
