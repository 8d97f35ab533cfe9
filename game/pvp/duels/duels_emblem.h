// The sail that a good place in a season of duels brings, with the season's number on it.
#pragma once
#include "engine/template/template.h"
#include "game/core/enums.h"

class Label;

class DuelsEmblem : public Component {
 public:
  COMPONENT(DuelsEmblem, Component);

  // From the first of the templates that is of this kind; none without one.
  static Ref<DuelsEmblem> Create(const List<TemplateOf<DuelsEmblem>>& emblems, DuelEmblemType type, SceneObject& parent,
                                 int season);
  DuelEmblemType EmblemType() const { return _emblemType; }
  void SetSeason(int count);

 private:
  FIELD(_emblemType, DuelEmblemType) = DuelEmblemType::none;
  REQUIRED_FIELD(_countText, Ref<Label>);
};
