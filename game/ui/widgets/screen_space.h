// Two components that report whether their object is on the screen. Use them to load large content only when the
// player can see it:
// - CheckInScreenSpace is for the rows of a long vertical list. It reports a row shortly before it appears.
// - ScreenSpace is for all other UI elements, and for sprites. It reports exactly what is visible.
#pragma once
#include "engine/core/action.h"
#include "engine/scene/component.h"

// Reports when a row of a vertical list appears on the screen or disappears. It only checks the vertical
// position.
//
//   row->Init();                                                       // nothing is reported before this call
//   row->IsScreenAction.set([this](bool isVisible) { … });
class CheckInScreenSpace : public Component {
 public:
  COMPONENT(CheckInScreenSpace, Component);

  bool IsScreen = false;        // whether the object is on the screen
  Action<bool> IsScreenAction;  // runs when IsScreen changes, with the new value

  // Starts the reports.
  void Init() { _isActive = true; }
  // Sets how far from the bottom of the screen a row counts as visible, in pixels. With -200, a row counts as
  // visible when it is still 200 pixels below the screen, so that its content is loaded before it appears.
  void SetDownOffset(float offset) { _downOffset = offset; }

  void fixedStep() override;

 private:
  bool IsOnScreen(Vec2 position) const;

  FIELD(_downOffset, float) = -200;
  bool _isActive = false;  // whether Init has been called
  Vec2 _lastPosition;
};

// Reports when a UI element or a sprite enters or leaves the screen. For a sprite, this also works if only the
// camera moves. It starts by itself.
//
//   element->OnScreenAction.set([this](bool isVisible) { … });
class ScreenSpace : public Component {
 public:
  MEMBER_ENUM(ModeType, none, ui, sprite_render);
  COMPONENT(ScreenSpace, Component);

  Action<bool> OnScreenAction;  // runs when IsScreen() changes, with the new value
  bool IsScreen() const { return _isScreen; }

  // Returns the rectangle of an element on the screen in pixels. {0, 0} is the lower left corner of the screen.
  static Box RectTransformToScreenSpace(const SceneObject& element);

  void created() override;
  void update() override;

 private:
  bool UpdatePositions();
  bool IsOnScreen() const;

  ModeType _mode = ModeType::none;  // whether the object belongs to the UI or is a sprite in the world
  bool _isScreen = false;
  Vec2 _lastPosition;
  Vec2 _lastCameraPosition;
};
