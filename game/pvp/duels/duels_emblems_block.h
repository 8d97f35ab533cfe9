// The emblems that a player has kept from the seasons of duels, side by side on his sheet.
#pragma once
#include "engine/scene/component.h"

struct DuelSeason;

// LATER: it shows nothing until there are duels.
class DuelsEmblemsBlock : public Component {
 public:
  COMPONENT(DuelsEmblemsBlock, Component);
  void Init(const List<Ptr<DuelSeason>>& /*seasons*/) {}
};
