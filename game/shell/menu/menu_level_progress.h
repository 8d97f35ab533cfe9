// The stages of the current campaign location in a row. The last one is the boss.
#pragma once
#include "engine/template/template.h"
#include "game/battle/match/match_level_progress_slot.h"

class MenuLevelProgress : public Component {
 public:
  COMPONENT(MenuLevelProgress, Component);

  void Init(int count);           // shows at least one stage
  void SetProgress(int current);  // the index of the next stage, from 0

 private:
  REQUIRED_FIELD(slotsContainer, Ref<SceneObject>);
  FIELD(slotPrefab, TemplateOf<MatchLevelProgressSlot>);
  FIELD(slotBossPrefab, TemplateOf<MatchLevelProgressSlot>);
  List<Ref<MatchLevelProgressSlot>> _slots;
};
