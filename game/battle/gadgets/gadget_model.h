// A model of a gadget, such as a lantern in the fighter's hand, or a basket on the floor. When the fighter attacks,
// an event in his animation clip activates the model. It then shoots at once, or plays a clip of its own, which has
// an event "gadget_action" for each shot. Each shot is a projectile, which can hit several times.
//
// The class Gadget creates the models, and the fighter activates them:
//
//   model->Init(bullet, projectiles, slot);
//   model->SetActionClip(clip);
//   model->AddAttack(shots);                              // for each event that will activate the model
//   model->SetOwner(fighter);
//   …
//   model->Activate(opponent, step, makeHit, complete);
//
// If an event is missing in a clip, the model waits for the clip's end instead, so that the battle doesn't hang.
#pragma once
#include "engine/motion/clip.h"
#include "game/battle/gadgets/projectile_model.h"

class AnimEvents;
class Animator;
class CharacterController;
struct HitStep;

// Calls a function when a model's clip reaches an event. Each event name has one function.
class GadgetAnimationListener {
 public:
  void Add(const Text& name, std::function<void()> command) { _commands.try_emplace(name, std::move(command)); }
  void Remove(const Text& name) { _commands.erase(name); }
  void Clear() { _commands.clear(); }
  void OnEvent(const ClipEvent& event) const {
    auto found = _commands.find(event.text);
    if (found == _commands.end()) return;

    auto command = found->second;  // a copy, because the function may remove itself from the map
    command();
  }

 private:
  Map<Text, std::function<void()>> _commands;
};

class GadgetModel : public Component {
 public:
  using AnimationListener = GadgetAnimationListener;
  using Hit = std::function<void()>;  // makes one hit; the damage is divided by the number of hits
  COMPONENT(GadgetModel, Component);

  // Creates `count` projectiles in advance, from the template `bulletPrefab`. Each time that the model is shown, it
  // appears at `startSlot`.
  void Init(const Template& bulletPrefab, int count, Ref<SceneObject> startSlot);
  void SetActionClip(Ptr<const AnimationClip> clip);  // replaces the clip "action" of the model's animator
  void AddAttack(int count) { _countAttack += count; }
  virtual void SetOwner(const Ref<CharacterController>& owner);
  virtual void SetTarget(Ref<SceneObject> /*target*/) {}  // only the turret follows a target between attacks

  // Attacks `target`, and calls `atackAction` for each hit. If the model has a clip of its own, executes
  // `complete` at the end of this clip. Otherwise `complete` is never executed, and the caller must wait for the
  // end of the owner's clip.
  virtual void Activate(Ref<CharacterController> target, Ptr<HitStep> step, Hit atackAction, Command complete);

  int CountAttack() const { return _countAttack; }  // how many shots the model fires if the gadget is used once
  int HitsPerShot() const { return _hitsPerShot; }
  float GetTargetDistanceX(const SceneObject& target) const;  // the world x from which it attacks

  void created() override { Construction(); }
  void activated() override { OnShown(); }

 protected:
  virtual void Construction();
  virtual void OnShown();

  void ShotProjectile(const Hit& atackAction);
  void ActionAttack(HitStep& step, const Hit& atackAction);
  Task<int> PlayAction(Ptr<HitStep> step, Hit makeHit);
  // Makes all hits of this attack that haven't been made yet.
  static void MakeRemainingHits(HitStep& step, const Hit& makeHit);
  Task<> Play(Text trigger, Text lastEvent);
  Task<> PutAway() { return Play("gadget_deactivate", "gadget_dead"); }
  void SetWorldX(float x);

  FIELD(slot, Ref<SceneObject>);     // where the projectiles start
  FIELD(isAnimation, bool) = false;  // the model has a clip of its own
  FIELD(distance, float) = 0;        // the distance from the target during the attack

  Ref<Animator> _animator;
  Ref<AnimEvents> _animEvents;
  Ptr<AnimationListener> _listener = make<AnimationListener>();
  int _direction = 1;

 private:
  Task<> DoGadgetAnimation(Ref<SceneObject> target, Ptr<HitStep> step, Hit makeHit, Command complete);
  Task<> MoveTarget(Ref<SceneObject> target);
  bool WalkTowards(float goal);

  Keep<ProjectileModel::Pool> _pool = makeObject<ProjectileModel::Pool>();
  Ref<SceneObject> _startSlot;
  int _countAttack = 0;  // how many shots the model fires if the gadget is used once
  int _hitsPerShot = 1;
};

// The turret of an anomaly. It follows its target all the time. The server decides how often it shoots.
class AnomalyGadgetModel : public GadgetModel {
 public:
  COMPONENT(AnomalyGadgetModel, GadgetModel);

  void SetTarget(Ref<SceneObject> target) override { _target = std::move(target); }
  void Activate(Ref<CharacterController> target, Ptr<HitStep> step, Hit atackAction, Command complete) override;
  void update() override;

 private:
  Task<> Shoot(Ptr<HitStep> step, Hit makeHit, Command complete);
  void Walk(float way);
  void StandStill();

  Ref<SceneObject> _target;
  bool _isShoot = false;  // the turret is shooting
};

// A model that is a fighter itself, such as the mutant of an anomaly, and attacks like one.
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
