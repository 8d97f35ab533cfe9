// Scrolls the list beside it, either at once or with an animation. So a list can open at the entry that matters now:
//
//   _scrollRect->ScrollTo(_scrollRect->PositionOfMiddle(entry->object()));
#pragma once
#include "engine/motion/tween.h"
#include "engine/scene/component.h"

class ScrollView;

class ListScroller : public Component {
 public:
  static constexpr bool joinsParent = true;      // beside the ScrollView
  COMPONENT(ListScroller, Component);

  // Positions are distances from the top of the list. PositionOfTop brings the upper edge of an entry to the top of
  // the view, and PositionOfMiddle brings the entry to the middle. Positions behind the end of the list are
  // allowed.
  float PositionOfTop(const SceneObject& part) const;
  float PositionOfMiddle(const SceneObject& part) const;
  void JumpTo(float position);
  void ScrollTo(float position);  // slowly; ends when the player drags the list

 private:
  ScrollView& View() const;

  Tween _doLocalmove;
};
