// DuelsEmblemsBlock lists the emblems that a player or a clan has got in the seasons of clan duels.
#pragma once
#include "engine/template/template.h"

class DuelsEmblem;
class SquareButtons;
struct DuelSeason;

// A cell with the emblem of one season, or an empty cell.
class DuelsEmblemsItem : public Component {
 public:
  COMPONENT(DuelsEmblemsItem, Component);

  // If `data` is null, the cell is empty.
  void Init(const Ptr<DuelSeason>& data);
  void SetClick(std::function<void()> action);

 private:
  FIELD(_emblems, List<TemplateOf<DuelsEmblem>>);
  REQUIRED_FIELD(_emptySwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_container, Ref<SceneObject>);
  REQUIRED_FIELD(_button, Ref<SquareButtons>);  // hidden if there is no action, so that it doesn't intercept taps
};

class DuelsEmblemsBlock : public Component {
 public:
  COMPONENT(DuelsEmblemsBlock, Component);

  // Returns whether the clan has got an emblem in any of these seasons.
  static bool HasAny(const List<Ptr<DuelSeason>>& seasons);
  // Shows the emblems of these seasons, and then empty cells up to `_minItems`.
  void Init(const List<Ptr<DuelSeason>>& emblems);

 private:
  FIELD(_itemPrefab, TemplateOf<DuelsEmblemsItem>);
  REQUIRED_FIELD(_container, Ref<SceneObject>);
  FIELD(_minItems, int) = 6;
};
