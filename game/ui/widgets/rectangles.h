// Moving the edges of an object's rectangle, and bringing it into view.
#pragma once
#include "engine/scene/scene_object.h"

class Grid;
class ScrollView;

// Each edge by its distance, inwards, from the anchor that holds it; the others stay.
namespace RectTransformExtensions {
void SetLeft(SceneObject& rt, float left);
void SetRight(SceneObject& rt, float right);
void SetTop(SceneObject& rt, float top);
void SetBottom(SceneObject& rt, float bottom);
// Whether its upper or lower edge is at the height of the screen.
bool IsScreenSpaceY(const SceneObject& rt);
}  // namespace RectTransformExtensions

namespace Misc {
// On a wide phone: keeps it clear of the left and the right edge.
void fixSizeForSafeArea(const Ref<SceneObject>& container);
// In steps of a fifth of the way, until it is nearly there.
void CalculateScrollToPosition(SceneObject& moved, Vec2 target);
// Scrolls to a slot whose row lies below the view.
void AlignSlotInGrid(const SceneObject& slot, ScrollView& scroll, const Grid& grid);
}  // namespace Misc
