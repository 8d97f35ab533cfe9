// Helpers that change the rectangles of scene objects, or scroll to them.
#pragma once
#include "engine/scene/scene_object.h"

class Grid;
class ScrollView;

namespace RectTransformExtensions {
// Each moves one edge of the object. The number is the distance from the edge's anchor towards the middle of the
// parent. The other edges stay where they are.
void SetLeft(SceneObject& rt, float left);
void SetRight(SceneObject& rt, float right);
void SetTop(SceneObject& rt, float top);
void SetBottom(SceneObject& rt, float bottom);

// Returns whether the upper or the lower edge of the object is on the screen. Looks only at the height.
bool IsScreenSpaceY(const SceneObject& rt);
}  // namespace RectTransformExtensions

namespace Misc {
// Keeps an object away from the left and the right edge of a wide phone.
void fixSizeForSafeArea(const Ref<SceneObject>& container);
// Moves an object nearly to a position.
void CalculateScrollToPosition(SceneObject& moved, Vec2 target);
// If the row of a slot is below the visible part of a scrolled grid, scrolls to it.
void AlignSlotInGrid(const SceneObject& slot, ScrollView& scroll, const Grid& grid);
}  // namespace Misc
