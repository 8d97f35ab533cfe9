// A sparring bout without a battle: a fighter walks up to a sack, strikes it and counts the hits, catches a figure that
// flies from the interface into its glove, and the sack bursts. It shows bodies, clips, flights and particles at work.
#pragma once
#include "engine/core/action.h"
#include "engine/scene/component.h"

class Animator;
class Label;

class SparringTest : public Component {
 public:
  COMPONENT(SparringTest, Component);

  void started() override;
  int Hits() const { return _hits; }

 private:
  Task<> Spar();
  Task<> Strike(Text attack);
  void CountHit();

  FIELD(_fighter, Ref<Animator>);
  FIELD(_sack, Ref<SceneObject>);
  FIELD(_burst, Ref<SceneObject>);
  FIELD(_figure, Ref<SceneObject>);
  FIELD(_hitText, Ref<Label>);

  int _hits = 0;
  bool _isCharged = false;            // the next hit bursts the sack
};

// Stands beside the fighter's animator and hears its clips.
class SparringRelay : public Component {
 public:
  static constexpr bool joinsParent = true;
  COMPONENT(SparringRelay, Component);

  void BattleEvent(const Text& event);
  Action<> AttackAction;
};
