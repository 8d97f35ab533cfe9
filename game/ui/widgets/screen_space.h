// Two components that report whether their object is visible on the screen. So heavy content can be loaded only when
// it is needed.
//
// ScreenSpace is for any UI element or sprite. CheckInScreenSpace is for the rows of a long list.
#pragma once
#include "engine/core/action.h"
#include "engine/scene/component.h"

// Checks only the height of its object, and only after Init.
class CheckInScreenSpace : public Component {
 public:
  COMPONENT(CheckInScreenSpace, Component);

  bool IsActive = false;        // whether Init has been called
  bool IsScreen = false;        // whether the object is on the screen
  Action<bool> IsScreenAction;  // runs when IsScreen changes, with the new value

  void Init() { IsActive = true; }
  void SetDownOffset(float offset) { _downOffset = offset; }

  void fixedStep() override;

 private:
  bool IsOnScreen(Vec2 position) const;

  // The lowest position that counts as visible, in pixels of the device from the bottom of the screen. Below 0 it is
  // under the screen, so that rows are loaded a little before they appear.
  FIELD(_downOffset, float) = -200;
  Vec2 _lastPosition;
};

// Reports when a UI element or a sprite enters or leaves the screen, also if only the camera has moved.
class ScreenSpace : public Component {
 public:
  MEMBER_ENUM(ModeType, none, ui, sprite_render);
  COMPONENT(ScreenSpace, Component);

  Action<bool> OnScreenAction;  // runs when IsScreen() changes, with the new value
  bool IsScreen() const { return _isScreen; }

  // Returns the rectangle of an element in pixels, counted from the lower left corner of the screen.
  static Box RectTransformToScreenSpace(const SceneObject& element);

  void created() override;
  void update() override;

 private:
  ModeType _mode = ModeType::none;  // whether the object belongs to the UI or is a sprite in the world
  bool _isScreen = false;
  Vec2 _lastPosition;
  Vec2 _lastCameraPosition;
};
