// The sails that a player or a clan has kept from the seasons of duels, side by side.
#pragma once
#include "engine/template/template.h"

class DuelsEmblem;
class SquareButtons;
struct DuelSeason;

// The place of one season's sail.
class DuelsEmblemsItem : public Component {
 public:
  COMPONENT(DuelsEmblemsItem, Component);

  void Init(const Ptr<DuelSeason>& data);                  // none: it is still to be won
  void SetClick(std::function<void()> action);

 private:
  FIELD(_emblems, List<TemplateOf<DuelsEmblem>>);
  REQUIRED_FIELD(_emptySwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_container, Ref<SceneObject>);
  REQUIRED_FIELD(_button, Ref<SquareButtons>);             // hidden without an action, so that taps go through
};

class DuelsEmblemsBlock : public Component {
 public:
  COMPONENT(DuelsEmblemsBlock, Component);

  // Whether any of these seasons has brought an emblem.
  static bool HasAny(const List<Ptr<DuelSeason>>& seasons);
  void Init(const List<Ptr<DuelSeason>>& emblems);

 private:
  FIELD(_itemPrefab, TemplateOf<DuelsEmblemsItem>);
  REQUIRED_FIELD(_container, Ref<SceneObject>);
  FIELD(_minItems, int) = 6;
};
