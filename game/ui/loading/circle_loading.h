// A small spinner that is shown in place of content that is still being downloaded.
#pragma once
#include "engine/motion/tween.h"
#include "game/core/content/addressable_handler.h"

class Image;

class CircleLoading : public Component {
 public:
  COMPONENT(CircleLoading, Component);

  // Shows the spinner. `handler` is the download whose progress is shown.
  void Init(Ptr<AddressableHandler> handler);
  void Show(bool state);

  void created() override;
  void activated() override { _doRotate.play(); }
  void deactivated() override { _doRotate.pause(); }
  void destroyed() override { _doRotate.kill(); }
  void fixedStep() override;

 private:
  FIELD(loading, Ref<SceneObject>);
  FIELD(loadProgress, Ref<Image>);  // fills up as the download goes on
  Tween _doRotate;
  Ptr<AddressableHandler> _handler;
};
