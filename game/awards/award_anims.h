// How screens that show one award come up: the background punches in, the picture drops or pops up, a glow appears
// behind it and starts to turn. Then everything idles: the glow breathes, the picture bobs, "tap to continue" blinks.
// Shown again, they play again.
#pragma once
#include "engine/motion/sequence.h"

class Label;

// What they have in common.
class AwardAnim : public Component {
 public:
  static constexpr bool joinsParent = true;
  COMPONENT(AwardAnim, Component);

  virtual void StartAnimation();
  bool IsPlaying() const { return isPlaying; }   // the intro; not what follows it

  void activated() override { StartAnimation(); }
  void destroyed() override;

 protected:
  Sequence BeginIntro();                         // the background
  Sequence BeginItemIntro();                     // and a picture that pops up, with its header
  void Spin();                                   // the glow
  void Idle();                                   // all but the picture

  FIELD(bg, Ref<SceneObject>);
  FIELD(headerText, Ref<SceneObject>);
  FIELD(itemIco, Ref<SceneObject>);
  FIELD(footerInfoText, Ref<Label>);
  FIELD(shineGlow, Ref<SceneObject>);
  Tween animationSq;                             // the intro
  bool isPlaying = false;

 private:
  Tween _doAlpha;
};

class ChestPopup_Anim : public AwardAnim {
 public:
  COMPONENT(ChestPopup_Anim, AwardAnim);
  void started() override;
};

class ItemPopup_Anim : public AwardAnim {
 public:
  COMPONENT(ItemPopup_Anim, AwardAnim);

  void Init(std::function<void()> completeAction);
  void StartAnimation() override;

 private:
  FIELD(block2, Ref<SceneObject>);
};

// The card with its values follows, all of it at once, when the item has turned round.
class WeaponPopup_Anim : public AwardAnim {
 public:
  COMPONENT(WeaponPopup_Anim, AwardAnim);

  void Init(std::function<void()> completeAction);
  void StartAnimation() override;

 private:
  FIELD(resPad, Ref<SceneObject>);
  FIELD(valuesCard, Ref<SceneObject>);
  Tween animationSq2;                            // of the values
};
