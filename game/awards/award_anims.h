// The animations of the screens that show one award. Each has two parts:
//
//   1. The intro: the background shrinks to its size, then the picture appears, then a turning glow behind it.
//   2. Afterwards, until the screen is closed: the glow pulses, the picture moves up and down, and the text
//      "tap to continue" blinks.
//
// The animation starts again whenever the screen is shown again.
//
// In a template, write the animation directly inside the element of its screen:
//
//   <ScreenSpinPopup>
//     <ItemPopup_Anim name="_popup_Anim" …/>
#pragma once
#include "engine/motion/sequence.h"

class Label;

// The base of all animations of award screens.
class AwardAnim : public Component {
 public:
  static constexpr bool joinsParent = true;
  COMPONENT(AwardAnim, Component);

  virtual void StartAnimation();
  bool IsPlaying() const { return isPlaying; }   // true during the intro

  void activated() override { StartAnimation(); }
  void destroyed() override;

 protected:
  // Each of these two functions returns the first steps of an intro. A derived class appends its own steps.
  Sequence BeginIntro();                 // only the background
  Sequence BeginItemIntro();             // also the picture, the glow and the header

  void Spin();                           // starts to turn the glow
  void Idle();                           // after the intro: the glow pulses, and "tap to continue" blinks

  FIELD(bg, Ref<SceneObject>);
  FIELD(headerText, Ref<SceneObject>);
  FIELD(itemIco, Ref<SceneObject>);
  FIELD(footerInfoText, Ref<Label>);     // "tap to continue"
  FIELD(shineGlow, Ref<SceneObject>);
  Tween animationSq;                     // the intro
  bool isPlaying = false;

 private:
  Tween _doAlpha;                        // makes footerInfoText blink
};

// For a screen that shows a chest. The picture of the chest falls down from above.
class ChestPopup_Anim : public AwardAnim {
 public:
  COMPONENT(ChestPopup_Anim, AwardAnim);
  void started() override;
};

// For a screen that first shows the picture of an award, and then its amount or its properties.
class ItemPopup_Anim : public AwardAnim {
 public:
  COMPONENT(ItemPopup_Anim, AwardAnim);

  // Plays the intro, and then calls `completeAction`. Both happen again each time the screen is shown again.
  void Init(std::function<void()> completeAction = {});
  void StartAnimation() override;

 private:
  FIELD(block2, Ref<SceneObject>);       // shows the amount or the properties
};

// For a screen that first shows an item, and then a card with the values of this item.
class WeaponPopup_Anim : public AwardAnim {
 public:
  COMPONENT(WeaponPopup_Anim, AwardAnim);

  // Plays the intro, and then calls `completeAction`. Both happen again each time the screen is shown again.
  void Init(std::function<void()> completeAction = {});
  void StartAnimation() override;

 private:
  FIELD(resPad, Ref<SceneObject>);
  FIELD(valuesCard, Ref<SceneObject>);
  Tween animationSq2;                    // shows valuesCard
};
