// The animations of the home page. When the page opens, its blocks slide in from below one after the other, and then
// the battle button pops up. After that, the blocks and the button move a little all the time.
#pragma once
#include "engine/motion/tween.h"

class HomePage_Anim : public Component {
 public:
  static constexpr bool joinsParent = true;
  COMPONENT(HomePage_Anim, Component);

  std::function<void()> CompleteShowAction;  // runs when the opening animation has ended

  void Init();                                   // plays the opening animation from the beginning
  void StartAnimation();
  bool IsPlaying() const { return _isPlaying; }  // true once the opening animation has ended

  void created() override;
  void destroyed() override;

 private:
  void Idle();

  FIELD(bg, Ref<SceneObject>);
  FIELD(block1, Ref<SceneObject>);
  FIELD(block2, Ref<SceneObject>);
  FIELD(block3, Ref<SceneObject>);
  FIELD(startButton, Ref<SceneObject>);
  Tween animationSq, _doScale, _dgblock1, _dgblock2;
  bool _isPlaying = false;
};
