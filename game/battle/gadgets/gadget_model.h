// What is seen of a gadget: a lantern in the hand, a basket on the floor, a ram that comes running. Set off by its
// owner's clip, it shoots at once or plays a clip of its own, in which every "gadget_action" is a shot. An event that a
// clip lacks counts as come at the clip's end, so no battle waits for ever.
#pragma once
#include "engine/motion/clip.h"
#include "game/battle/gadgets/projectile_model.h"

class AnimEvents;
class Animator;
class CharacterController;
struct HitStep;

// Who waits for which event of a model's clips.
class GadgetAnimationListener {
 public:
  void Add(const Text& name, std::function<void()> command) { _commands.try_emplace(name, std::move(command)); }
  void Remove(const Text& name) { _commands.erase(name); }
  void Clear() { _commands.clear(); }
  void OnEvent(const ClipEvent& event) const {
    auto found = _commands.find(event.text);
    if (found != _commands.end()) std::function(found->second)();
  }

 private:
  Map<Text, std::function<void()>> _commands;
};

class GadgetModel : public Component {
 public:
  using AnimationListener = GadgetAnimationListener;
  using Hit = std::function<void()>;  // lets one share of the damage land
  COMPONENT(GadgetModel, Component);

  void Init(const Template& bulletPrefab, int count, Ref<SceneObject> startSlot);
  void SetActionClip(Ptr<const AnimationClip> clip);  // played in place of its controller's "action"
  virtual void SetOwner(const Ref<CharacterController>& owner);
  // A model without a clip of its own leaves `complete` to its owner's clip.
  virtual void Activate(Ref<CharacterController> target, Ptr<HitStep> step, Hit atackAction, Command complete);

  void AddAttack(int count) { _countAttack += count; }
  int CountAttack() const { return _countAttack; }
  int HitsPerAttack() const { return _hitsPerAttack; }
  float GetTargetDistanceX(const SceneObject& target) const;  // in the world: where it stands to attack

  void created() override { Construction(); }
  void activated() override { OnShown(); }

 protected:
  virtual void Construction();
  virtual void OnShown();

  void ShotProjectile(const Hit& atackAction);
  void ActionAttack(HitStep& step, const Hit& atackAction);
  Task<int> PlayAction(Ptr<HitStep> step, Hit atackAction);  // once; how often it has shot, else all the rest lands
  Task<> Play(Text trigger, Text lastEvent);
  Task<> PutAway() { return Play("gadget_deactivate", "gadget_dead"); }
  void SetWorldX(float x);

  FIELD(slot, Ref<SceneObject>);  // the muzzle
  FIELD(isAnimation, bool) = false;
  FIELD(distance, float) = 0;  // from its target

  Ref<Animator> _animator;
  Ref<AnimEvents> _animEvents;
  Ptr<AnimationListener> _listener = make<AnimationListener>();
  int _direction = 1;

 private:
  Task<> DoGadgetAnimation(Ref<SceneObject> target, Ptr<HitStep> step, Hit atackAction, Command complete);
  Task<> MoveTarget(Ref<SceneObject> target);

  Keep<ProjectileModel::Pool> _pool = makeObject<ProjectileModel::Pool>();
  Ref<SceneObject> _startSlot;
  int _countAttack = 0, _hitsPerAttack = 1;
};

// The potato cannon: it trundles after its target and shoots as often as the step says.
class AnomalyGadgetModel : public GadgetModel {
 public:
  COMPONENT(AnomalyGadgetModel, GadgetModel);

  void SetTarget(Ref<SceneObject> target) { _target = std::move(target); }
  void Activate(Ref<CharacterController> target, Ptr<HitStep> step, Hit atackAction, Command complete) override;
  void update() override;

 private:
  Task<> Shoot(Ptr<HitStep> step, Hit atackAction, Command complete);

  Ref<SceneObject> _target;
  bool _isShoot = false;
};

// A model that is a fighter itself, and strikes like one.
class CharacterGadgetModel : public GadgetModel {
 public:
  COMPONENT(CharacterGadgetModel, GadgetModel);

  void SetOwner(const Ref<CharacterController>& owner) override;
  void Activate(Ref<CharacterController> target, Ptr<HitStep> step, Hit atackAction, Command complete) override;

 protected:
  void Construction() override;
  void OnShown() override;

 private:
  Task<> Attack(Ptr<HitStep> step, Ref<CharacterController> target, Command complete);
  Task<> AttackFromTo(Ref<CharacterController> target, Ptr<HitStep> step);

  REQUIRED_FIELD(_body, Ref<SceneObject>);

  Ref<CharacterController> _characterController, _owner;
};
