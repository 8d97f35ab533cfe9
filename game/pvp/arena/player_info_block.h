// Shows one of the two players before a battle: name, level, damage and health. Arrows tell if damage and health are
// higher or lower than the other player's.
#pragma once
#include "engine/scene/component.h"

class ItemComparePad;
class Label;
struct MainPack;

class PlayerInfoBlock : public Component {
 public:
  COMPONENT(PlayerInfoBlock, Component);

  // Shows `current`. A value that is raised for this battle is green, a lowered one is red. Without `rival` there are
  // no arrows.
  void Init(const Ptr<MainPack>& current, const Ptr<MainPack>& rival);
  // Sets the arrows again. This time, the rival's values count without the changes for this battle.
  void CompareRivalWithMy(const Ptr<MainPack>& rival);

 private:
  void Compare(uint64_t damage, uint64_t health);

  REQUIRED_FIELD(_nickname, Ref<Label>);
  FIELD(_clan, Ref<Label>);
  REQUIRED_FIELD(_level, Ref<Label>);
  REQUIRED_FIELD(_healthComparePad, Ref<ItemComparePad>);
  REQUIRED_FIELD(_damageComparePad, Ref<ItemComparePad>);
  Ptr<MainPack> _current;
};
