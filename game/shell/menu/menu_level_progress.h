// The stages of the present campaign location, from the first to the boss.
#pragma once
#include "engine/template/template.h"
#include "game/battle/match/match_level_progress_slot.h"

class MenuLevelProgress : public Component {
 public:
  COMPONENT(MenuLevelProgress, Component);

  void Init(int count);
  void SetProgress(int current);                 // counted from 0

 private:
  REQUIRED_FIELD(slotsContainer, Ref<SceneObject>);
  FIELD(slotPrefab, TemplateOf<MatchLevelProgressSlot>);
  FIELD(slotBossPrefab, TemplateOf<MatchLevelProgressSlot>);
  List<Ref<MatchLevelProgressSlot>> _slots;
};
