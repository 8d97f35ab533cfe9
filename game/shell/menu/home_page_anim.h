// The animations of the home page. When the page opens, its blocks slide in from below one after the other, and
// then the battle button pops up. After that, the blocks and the button move a little all the time.
//
//   _homePage_Anim->Init();  // each time the page opens
#pragma once
#include "engine/motion/tween.h"

class HomePage_Anim : public Component {
 public:
  static constexpr bool joinsParent = true;  // in a template, the component belongs to the element around it
  COMPONENT(HomePage_Anim, Component);

  void Init();  // plays the opening animation from the beginning
  std::function<void()> CompleteShowAction;  // runs when the opening animation has ended
  bool HasOpeningEnded() const { return _hasOpeningEnded; }
  // Returns the same as HasOpeningEnded(). The name means the small motions that play after the opening animation.
  bool IsPlaying() const { return _hasOpeningEnded; }

  void created() override;
  void destroyed() override;

 private:
  void StartAnimation();
  void Idle();

  FIELD(bg, Ref<SceneObject>);
  FIELD(block1, Ref<SceneObject>);
  FIELD(block2, Ref<SceneObject>);
  FIELD(block3, Ref<SceneObject>);
  FIELD(startButton, Ref<SceneObject>);
  Tween animationSq, _doScale, _dgblock1, _dgblock2;
  bool _hasOpeningEnded = false;
};
