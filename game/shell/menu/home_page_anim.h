// The home page comes up: its blocks slide in from below one after the other, the battle button pops up; then they keep
// moving a little.
#pragma once
#include "engine/motion/tween.h"

class HomePage_Anim : public Component {
 public:
  static constexpr bool joinsParent = true;
  COMPONENT(HomePage_Anim, Component);

  std::function<void()> CompleteShowAction;  // the intro has ended

  void Init();  // from the beginning
  void StartAnimation();
  bool IsPlaying() const { return _isPlaying; }  // the idle motion after an intro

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
