// Scrolls a list to one of its entries, at once or with an animation. Add the ListScroller to the object of the
// list's ScrollView:
//
//   _listScroller->ScrollTo(_listScroller->PositionOfMiddle(entry->object()));
#pragma once
#include "engine/motion/tween.h"
#include "engine/scene/component.h"

class ScrollView;

class ListScroller : public Component {
 public:
  static constexpr bool joinsParent = true;  // belongs to the object of the ScrollView
  COMPONENT(ListScroller, Component);

  // These functions return how far the list must scroll, so that an entry appears at the top or in the middle of
  // the view. At 0, the list shows its beginning.
  float PositionOfTop(const SceneObject& part) const;
  float PositionOfMiddle(const SceneObject& part) const;

  // These functions scroll the list to a position that PositionOfTop() or PositionOfMiddle() has returned. If the
  // position is beyond the end of the list, they scroll to the end.
  void JumpTo(float position);
  void ScrollTo(float position);  // with an animation, which ends when the player drags the list

 private:
  ScrollView& View() const;

  Tween _doLocalmove;
};
