// Helpers for the places of scene objects. RectTransformExtensions changes the edges of an object, or checks
// them. Misc has functions that only a few screens need.
#pragma once
#include "engine/scene/scene_object.h"

class Grid;
class ScrollView;

namespace RectTransformExtensions {
// Each function moves one edge of the object and leaves the other three where they are. The number is the
// distance from the edge's anchor, for example 50 for an edge that is 50 units inside the parent.
void SetLeft(SceneObject& rt, float left);
void SetRight(SceneObject& rt, float right);
void SetTop(SceneObject& rt, float top);
void SetBottom(SceneObject& rt, float bottom);

// Returns whether the upper or the lower edge of the object is on the screen. Ignores the horizontal position.
bool IsScreenSpaceY(const SceneObject& rt);
}  // namespace RectTransformExtensions

namespace Misc {
// Adds a margin at the left and the right side of an object, but only on a phone with a long screen that is held
// sideways.
void fixSizeForSafeArea(const Ref<SceneObject>& container);
// Moves an object at once almost to `target`: the horizontal distance that is left is at most 10 units. A scroll
// animation to `target` would end at the same place. Nothing calls this function at present.
void CalculateScrollToPosition(SceneObject& moved, Vec2 target);
// Scrolls a grid so that the lower edge of a slot's row is in the middle of the view. Does nothing for the first
// rows, which are visible without scrolling. Nothing calls this function at present.
void AlignSlotInGrid(const SceneObject& slot, ScrollView& scroll, const Grid& grid);
}  // namespace Misc
