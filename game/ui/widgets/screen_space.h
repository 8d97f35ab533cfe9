// Whether something is to be seen on the device's screen at present, so that heavy content is loaded only then.
#pragma once
#include "engine/core/action.h"
#include "engine/scene/component.h"

// For rows of a long list: looks at the element's height on the screen alone, whenever it has moved.
class CheckInScreenSpace : public Component {
 public:
  COMPONENT(CheckInScreenSpace, Component);

  bool IsActive = false;
  bool IsScreen = false;
  Action<bool> IsScreenAction;                   // at every change

  void Init() { IsActive = true; }
  void SetDownOffset(float offset) { _downOffset = offset; }

  void fixedStep() override;

 private:
  bool IsOnScreen(Vec2 place) const;

  FIELD(_downOffset, float) = -200;  // pixels of the device; below 0: also what is that far under the screen
  Vec2 _lastPosition;
};

// For any element or sprite, also when the camera moves.
class ScreenSpace : public Component {
 public:
  MEMBER_ENUM(ModeType, none, ui, sprite_render);
  COMPONENT(ScreenSpace, Component);

  Action<bool> OnScreenAction;
  bool IsScreen() const { return _isScreen; }

  // Where an element lies on the screen, in pixels from its lower left corner.
  static Box RectTransformToScreenSpace(const SceneObject& element);

  void created() override;
  void update() override;

 private:
  ModeType _mode = ModeType::none;
  bool _isScreen = false;
  Vec2 _lastPosition, _lastCameraPosition;
};
