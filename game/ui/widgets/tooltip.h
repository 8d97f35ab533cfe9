// A speech bubble that describes the object that the player has touched. It appears above the object, or below it
// if there isn't enough space. Only one bubble is visible at a time. The next touch hides it.
//
//   Tooltip::Show(slot, "Gadget tokens");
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
  MEMBER_ENUM(ArrowType, none, top, bottom);  // the edge of the bubble that has the arrow
  COMPONENT(Tooltip, Component);

  // Returns the object in the scene, or null before the scene has been loaded.
  static const Ref<Tooltip>& Instance() { return _instance; }

  // Show the bubble at an object. Do nothing if the object is null, or if the scene has no bubble.
  static void Show(Ref<SceneObject> target, const Text& text);
  static void Show(Ref<SceneObject> target, const Text& text, const Sprite& sprite);
  template <std::derived_from<Component> T>
  static void Show(const Ref<T>& target, const Text& text) {
    if (target) Show(Ref<SceneObject>(target->object()), text);
  }

  void created() override;
  void update() override;
  // While the bubble is visible, it reacts to touches on the whole screen, so that any touch hides it.
  Box reach(const SceneObject& object) const override;
  Appearance appearance() const override { return Appearance::invisible; }  // the screen stays visible
  void pressed(const Pointer&) override;

 private:
  void ShowAt(SceneObject& target, const Text& text, const Sprite& sprite);
  void Open(SceneObject& target, const Text& text, const Sprite& sprite);
  void FitWidth();
  void SetWidth(float width);
  bool Place(const SceneObject& target, ArrowType arrow);
  Vec2 CentreFor(const SceneObject& target, ArrowType arrow) const;
  void ShiftArrows(float distance) const;

  FIELD(_horizontalPadding, float) = 0;            // the vertical gap to the target, in spite of its name
  FIELD(_screenPadding, float) = 0;                // the least distance to the edges of the screen
  FIELD(_maxWidth, float) = 400;                   // the largest width of the bubble
  FIELD(_text, Ref<Label>);
  FIELD(_image, Ref<Image>);
  Ref<SceneObject> _target;                        // the object that the bubble explains
  Ref<Popup> _popupBelow;                          // the popup that was on top when the bubble appeared
  REQUIRED_FIELD(_switch, Ref<SceneObject>);       // everything that is visible
  REQUIRED_FIELD(_container, Ref<SceneObject>);    // the part that moves to the target
  REQUIRED_FIELD(_contentRect, Ref<SceneObject>);  // the bubble itself
  FIELD(_arrowBottom, Ref<Slider>);                // move the arrows along the bubble; 0.5 is the middle
  FIELD(_arrowTop, Ref<Slider>);
  FIELD(_arrowBottomSwitch, Ref<SceneObject>);
  FIELD(_arrowTopSwitch, Ref<SceneObject>);
  FIELD(_containerLayout, Ref<LayoutElement>);

  static inline Ref<Tooltip> _instance;
};
