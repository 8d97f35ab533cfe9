// ListScroller scrolls the list to which it belongs, either at once or with an animation. For example, it shows
// the entry that the player needs next:
//
//   _scrollRect->ScrollTo(_scrollRect->PositionOfMiddle(entry->object()));
#pragma once
#include "engine/motion/tween.h"
#include "engine/scene/component.h"

class ScrollView;

class ListScroller : public Component {
 public:
  static constexpr bool joinsParent = true;  // belongs to the object of the ScrollView
  COMPONENT(ListScroller, Component);

  // Return how far the list must scroll, so that an entry appears at the top or in the middle of the view. 0 is
  // the beginning of the list.
  float PositionOfTop(const SceneObject& part) const;
  float PositionOfMiddle(const SceneObject& part) const;

  // Scroll to a position that PositionOfTop() or PositionOfMiddle() has returned. A position beyond the end of
  // the list scrolls to the end.
  void JumpTo(float position);
  void ScrollTo(float position);  // with an animation, which ends when the player drags the list

 private:
  ScrollView& View() const;

  Tween _doLocalmove;
};
