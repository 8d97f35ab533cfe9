// The one speech bubble of the scene: tells what the touched thing is, above it or, where there is no room, below.
#pragma once
#include "engine/scene/component.h"
#include "engine/ui/pointer.h"

class Image;
class Label;
class LayoutElement;
class Popup;
class Slider;
class Sprite;

class Tooltip : public Component, public PointerTarget {
 public:
  MEMBER_ENUM(ArrowType, none, top, bottom);  // where the arrow is: a bubble above its target has it at the bottom
  COMPONENT(Tooltip, Component);

  static inline Ref<Tooltip> Instance;

  // Nothing without a bubble in the scene.
  static void Show(Ref<SceneObject> target, const Text& text);
  static void Show(Ref<SceneObject> target, const Text& text, const Sprite& sprite);
  template <std::derived_from<Component> T>
  static void Show(const Ref<T>& target, const Text& text) {
    if (target) Show(Ref<SceneObject>(target->object()), text);
  }

  void created() override;
  void update() override;
  // While it is shown, the next touch anywhere hides it.
  Box reach(const SceneObject& object) const override;
  Appearance appearance() const override { return Appearance::invisible; }  // the screen is seen all around the bubble
  void pressed(const Pointer&) override;

 private:
  void ShowAt(SceneObject& target, const Text& text, const Sprite& sprite);
  void FitWidth();
  bool Place(const SceneObject& target, ArrowType arrow);

  FIELD(_horizontalPadding, float) = 0;  // between the target and the bubble
  FIELD(_screenPadding, float) = 0;  // to the edges of the screen
  FIELD(_maxWidth, float) = 400;  // of the bubble
  FIELD(_text, Ref<Label>);
  FIELD(_image, Ref<Image>);
  Ref<SceneObject> _target;
  Ref<Popup> _screen;  // the popup that was on top
  REQUIRED_FIELD(_switch, Ref<SceneObject>);  // all that is seen
  REQUIRED_FIELD(_container, Ref<SceneObject>);  // what is placed
  REQUIRED_FIELD(_contentRect, Ref<SceneObject>);  // the bubble, measured
  FIELD(_arrowBottom, Ref<Slider>);  // they put the arrow along the bubble: 0.5 is its middle
  FIELD(_arrowTop, Ref<Slider>);
  FIELD(_arrowBottomSwitch, Ref<SceneObject>);
  FIELD(_arrowTopSwitch, Ref<SceneObject>);
  FIELD(_containerLayout, Ref<LayoutElement>);
};
