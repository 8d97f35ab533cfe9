// Shows one of the two players before a battle: name, level, damage and health. Arrows tell if damage and health
// are higher or lower than the other player's.
//
//   playerBlock->Init(main, rival);           // with arrows, which compare the player with his rival
//   rivalBlock->Init(rival, nullptr);         // without arrows
#pragma once
#include "engine/scene/component.h"

class ItemComparePad;
class Label;
struct MainPack;

class PlayerInfoBlock : public Component {
 public:
  COMPONENT(PlayerInfoBlock, Component);

  // Shows the player `current`. A value is green if this battle raises it, and red if this battle lowers it.
  // Arrows beside the values compare them with those of `rival`. If `rival` is null, there are no arrows.
  void Init(const Ptr<MainPack>& current, const Ptr<MainPack>& rival);
  // Shows the same arrows as Init(), but for the usual values of `rival`, without his bonuses and penalties in this
  // battle. At present, nothing calls this.
  void CompareRivalWithMy(const Ptr<MainPack>& rival);

 private:
  void Compare(uint64_t otherDamage, uint64_t otherHealth);

  REQUIRED_FIELD(_nickname, Ref<Label>);
  FIELD(_clan, Ref<Label>);
  REQUIRED_FIELD(_level, Ref<Label>);
  REQUIRED_FIELD(_healthComparePad, Ref<ItemComparePad>);
  REQUIRED_FIELD(_damageComparePad, Ref<ItemComparePad>);
  // The window before a duel has a block for the rival, but none for the player on this device. So these labels in
  // the rival's block show the player's own values: "You: 1940".
  FIELD(_otherHealthText, Ref<Label>);
  FIELD(_otherDamageText, Ref<Label>);
  Ptr<MainPack> _current;
};
