// One side of a coming fight: who it is, his damage and health, and arrows that compare them with the other side's.
#pragma once
#include "engine/scene/component.h"

class ItemComparePad;
class Label;
struct MainPack;

class PlayerInfoBlock : public Component {
 public:
  COMPONENT(PlayerInfoBlock, Component);

  // Values that are raised or lowered for the fight are green or red. No arrows without a rival.
  void Init(const Ptr<MainPack>& current, const Ptr<MainPack>& rival);
  // The arrows against a rival at his full strength.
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
