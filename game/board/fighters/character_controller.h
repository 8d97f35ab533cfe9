// One of the two fighters in a battle. It animates a Character: the fighter walks, attacks, is hit and falls. The
// server has already decided the damage of each attack. This class divides it among the hits of the attack's
// clip. The numbers above the fighters are shown by the battle screen, which subscribes to HitAction and the
// other actions below.
//
//   fighter->Init(character, data, 1);
//   fighter->SetTarget(opponent);
//   …
//   co_await fighter->MoveTarget(distance);
//   co_await fighter->DoAttack("hit_left", step, opponent);
//
// All tasks also end if the fighter is hidden or destroyed.
#pragma once
#include "engine/core/action.h"
#include "game/board/fighters/anim_events.h"
#include "game/board/fighters/character.h"

class CharacterChargedEffect;
class EffectController;
struct BattleCharacterData;

struct CharacterConfig {
  static constexpr float CHARACTER_WALK_SPEED = 16;  // world units a second
  // How fast the animation clips play; 1 is the normal speed.
  static constexpr float CHARACTER_WALK_ANIMATION_SPEED = 1.9f;
  static constexpr float CHARACTER_HIT_ANIMATION_SPEED = 2.3f;
  static constexpr float CHARACTER_DAMAGE_ANIMATION_SPEED = 2.3f;
  static constexpr float CHARACTER_FALL_ANIMATION_SPEED = 1;
};

class CharacterController : public Component {
 public:
  using AnimationListener = CharacterAnimationListener;
  using MultyAttack = ::MultyAttack;
  enum class CharacterMoveState { stop, target, walkForward, walkBack, moveForward, moveBack };
  static constexpr float meetingDistance = 3;  // the gap between two fighters who face each other
  COMPONENT(CharacterController, Component);

  CharacterController();
  ~CharacterController() override;

  // Sets the character, whose body must be a descendant of the fighter's object. `direction` is 1 for a fighter
  // who looks to the right, and -1 for one who looks to the left.
  void Init(Keep<::Character> character, Ptr<BattleCharacterData> data, int direction);
  void ResetPosition();  // puts the fighter at his start, on his side of the screen
  void SetTarget(const Ref<CharacterController>& target) { _target = target; }
  void SetPositionY() { _positionY = object().localPosition().y; }  // stores the height for later walks
  // Draw this fighter in front of his opponent or behind him. SetFrontWin is for a winner, who stands farthest in
  // front.
  void SetFront();
  void SetBack();
  void SetFrontWin();

  bool HasCharacter() const { return _character && _character->Body(); }
  const Keep<::Character>& Character() const { return _character; }
  const Ref<CharacterController>& Target() const { return _target; }
  const Ptr<AnimationListener>& Listener() const { return _listener; }
  int Direction() const { return _direction; }
  bool IsAttack() const { return _isAttack; }
  Ref<SceneObject> DamageSlot() const;  // the object of the body at which damage is shown

  // ---- Hits and hit points. OnHit and OnHitProjectile are for the attacker, and all others for his target.

  // Lowers the hit points by the damage of this hit. Returns false if the damage was larger than the hit points.
  bool AddDamage(const Ptr<HitStep>& step);
  void AddHitpoint(uint64_t value);   // raises the hit points to this value, unless they are higher
  void SubHitpoint(uint64_t value);   // lowers the hit points to this value, unless they are lower
  void HitByHealth(uint64_t health);  // like SubHitpoint, but also lets the fighter fall if `health` is 0
  void OnHit(MultyAttack hit, const Ptr<HitStep>& step);  // a blow of this fighter has landed
  void OnHitProjectile(const Ptr<HitStep>& step);  // a hit of this fighter's gadget has landed
  Task<> HealPlayer(uint64_t target);  // raises the hit points to `target`, step by step

  // ---- Reactions and poses

  void AnimationBlock();
  void AnimationDodge();
  void AnimationDamage(FigureType element, bool isPushed);
  Task<> AnimationDie();
  void DoAnimationDie() { run(AnimationDie()); }
  Task<> AnimationResurrect(uint64_t health);
  Task<> AnimationWinStep(uint64_t health);
  void AnimationWin();
  void ResetSpeedAnimation() { SetStop(); }  // also ends the fighter's move

  // ---- The glove, into which the figures of a chain fly

  Ref<SceneObject> GetGlove() const;
  Task<> ChargeStepStart();      // begins to raise the glove; call ChargeStep after it
  Task<> ChargeStep(int count);  // holds the glove up while `count` figures fly into it
  void SetCharged(bool state, FigureType type);  // lets the glove glow in the colour of the chain
  void EndCharged();

  // ---- Attacks

  Task<> DoAttack(Text attack, Ptr<HitStep> step, Ref<CharacterController> target);
  Task<> DoAttackGadget(Ptr<HitStep> step, Ref<CharacterController> target);
  void ActionGadget(int key, Ptr<HitStep> step, Ref<CharacterController> target, Command complete);
  Task<> ActivateGadget(float time);           // takes the gadget out, which needs `time` seconds
  Task<> DeactivateGadget(Ptr<HitStep> step);  // puts the gadget away

  // ---- Moves. `SetStop` ends all of them.

  // `distance` is the gap to the target, and `value` a speed in units a second.
  Task<> MoveTarget(float distance);  // walks to the target
  float GetTargetDistanceX(float distance) const;  // returns the world x at which MoveTarget ends
  // Move the fighter without playing a walk, so that the present clip goes on, for example that of an attack.
  void SetMoveForward(float value) { StepMove(CharacterMoveState::moveForward, value); }
  void SetMoveBack(float value) { StepMove(CharacterMoveState::moveBack, -value); }
  void SetWalkBack(float value);  // moves him back with the clip of a walk
  void SetStop();

  // ---- Clips of the body

  Task<> WaitIdleAnimation();
  Task<> OverrideAnimationTask(Text nameClip, Ptr<const AnimationClip> clip);
  void OverrideAnimation(const Text& nameClip, Ptr<const AnimationClip> clip);
  static bool AnimatorHasParameter(const Ref<Animator>& animator, std::string_view name);

  bool IsPlayer = false;  // this is the hero of a player, whose body stays visible after a defeat
  bool ISMy = false;  // this is the hero of the player on this device
  Ptr<BattleCharacterData> CharacterData;
  Ptr<EffectController> effectController;

  // ---- Actions for the battle screen

  Action<Ref<SceneObject>, Ptr<HitStep>> HitAction;  // a hit has landed at this object
  Action<uint64_t> FlyMoneyAction;  // this number of coins flies out of the fighter
  Action<> ShowOverkillAction;      // the damage of a hit was larger than the target's remaining hit points
  Action<bool> ShowAddAttackAction;  // an additional attack begins; the argument tells whether the player attacks
  Action<bool> ShowDoubleAttackAction;  // a double attack begins; the argument tells whether the player attacks
  Action<Ptr<HitStep>> ShowAttackTypeAction;  // any attack begins
  Action<Text> ShakeCameraAction;  // the argument is the trigger of the camera's animator
  Action<uint64_t> ShowHealHint;   // the fighter has got this number of hit points back
  Action<> EndHealAction;          // a change of the hit points is complete, also if it was damage

  void deactivated() override;

 private:
  // Starts a task, and returns a task that ends with it. If the fighter is hidden or destroyed, both end.
  Task<> Play(Task<> flow) { return start(std::move(flow)).ended(); }
  Task<> Pause(float time);
  // Waits until the end of an attack or a pose, when somebody executes `ended`, and returns true. Some clips never
  // report their end. So if no hit has landed for `timeout` seconds, executes `ended` itself and returns false.
  Task<bool> WaitForEnd(Command ended, float timeout);
  Task<> ExecuteIfLate(Command ended, float timeout, Ptr<bool> isLate);

  // ---- The body and its animator
  void PrepareBody();
  Ref<Animator> BodyAnimator() const;
  void SetParameter(std::string_view name, int value = 1);
  void SetSpeed(float speed);
  void OnSpeedReset(bool isOn, float delay = 0);
  Task<> ResetSpeedAfter(float delay);

  // ---- Hit points
  uint64_t Hitpoint() const;
  void SetHitpoint(uint64_t value);
  Task<> Heal(uint64_t finalHealth);
  void HealOnce(uint64_t value, uint64_t limit);
  void ShowOwnHit(uint64_t health);
  void ChangeHitpoint(HitSpecialType specialType, int64_t hitpoint, int64_t hitpointEnemy);
  void ChangeHitpointTo(uint64_t health);
  void ChangeAttackerHitpoint(const HitStep& step);

  // ---- Hits and reactions
  void HitTarget(MultyAttack blow, const Ptr<HitStep>& attack);
  void ShowHit(const Ptr<HitStep>& step);
  void LetBeatenFall(FigureType element);
  void ShowEarnedCoins(HitStep& step, MultyAttack hit, bool isOverkill);
  uint64_t TakeOverkillCoins(HitStep& step, MultyAttack hit);
  void ShowContact(FigureType element);
  void Knockout(FigureType element);
  void React(std::string_view reaction);
  Task<> Die();
  Task<> UntilPoseEnds(Text event);

  // ---- Attacks
  void BeginAttack(const Ptr<HitStep>& step);
  void EndAttack();
  Task<> Attack(Text attack, Ptr<HitStep> step, Ref<CharacterController> target);
  void ListenToAttack(const Ptr<HitStep>& step, const Ref<CharacterController>& target, const Command& complete);
  void ApplyRemainingDamage();
  Task<> AttackWithGadget(Ptr<HitStep> step, Ref<CharacterController> target);
  void ApplyMissingHits(const Ptr<HitStep>& step);
  void StartGadget(const Ptr<HitStep>& step, const Ref<CharacterController>& target, const Command& complete);

  // ---- Moves
  Task<> WalkToTarget(float distance);
  float WayToTarget() const;
  bool StepToTarget(bool isToRight);
  bool ContinuesMove(float startX, float longestWay) const;
  bool OverlapsTarget() const;
  void StepMove(CharacterMoveState state, float value);
  Task<> MoveCoroutine(float speed, float longestWay);
  Task<> WalkCoroutine(float speed);  // only for walking backwards
  void MoveInFrame(float speed);

  int _direction = 1;
  float _positionY = 0;
  Keep<::Character> _character;
  bool _isAttack = false;
  Ptr<AnimationListener> _listener;
  CharacterMoveState _moveState = CharacterMoveState::stop;
  Ref<CharacterController> _target;
  float _distanceMove = 0;  // the gap to the target at which MoveTarget ends
  double _lastHitTime = 0;
  Ref<CharacterChargedEffect> _characterCharged;
  Routine _speedReset, _walkCoroutine, _moveCoroutine;
};
