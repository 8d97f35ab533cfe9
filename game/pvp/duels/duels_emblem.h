// The emblem ("duel boat" on the screen) that a clan gets for a good place in a season of duels. It
// shows the season's number.
#pragma once
#include "engine/template/template.h"
#include "game/core/enums.h"

class Label;
struct DuelsTopsAward;

class DuelsEmblem : public Component {
 public:
  COMPONENT(DuelsEmblem, Component);

  // Creates an emblem in `parent`, from the template for this type. Returns null if
  // `emblems` has no such template.
  static Ref<DuelsEmblem> Create(const List<TemplateOf<DuelsEmblem>>& emblems, DuelEmblemType type, SceneObject& parent,
                                 int season);
  DuelEmblemType EmblemType() const { return _emblemType; }
  void SetSeason(int count);  // the number of the season

 private:
  FIELD(_emblemType, DuelEmblemType) = DuelEmblemType::none;
  REQUIRED_FIELD(_countText, Ref<Label>);
};

// Returns what the clan gets for this place of a season, or null if the place brings nothing.
Ptr<DuelsTopsAward> DuelsAwardOfPlace(int place);
