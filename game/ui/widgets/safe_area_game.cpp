#include "game/ui/widgets/safe_area_game.h"

#include "engine/draw/screen.h"

DESCRIBE_COMPONENT(SafeAreaGame);

namespace {
// On many phones, the safe area excludes a wide strip at the bottom. If this strip is higher than 2 % of the
// screen, the game keeps only 0.6 % free, to have more space.
constexpr float wideBottomMargin = 0.02f;
constexpr float narrowBottomMargin = 0.006f;

// Returns the safe area as fractions of the screen: {0, 0} is the lower left corner of the screen, {1, 1} the
// upper right one.
Box SafeFractions(const Screen& screen) {
  const Vec2 middle{0.5f, 0.5f};
  Box safe = screen.safeArea();
  return {safe.min / screen.size() + middle, safe.max / screen.size() + middle};
}
}  // namespace

void SafeAreaGame::created() {
  if (!FollowsScreen) return;

  Refresh();
  Screen::current().changed.add(this, &SafeAreaGame::Refresh);
}

// Anchors the object to the corners of the safe area, so that it keeps its place if the screen changes its size.
void SafeAreaGame::Refresh() {
  Vec2 pixels = Screen::current().devicePixels();
  if (pixels.x <= 0 || pixels.y <= 0) return;

  auto [min, max] = FindAnchors();
  bool isImpossible = min.x < 0 || min.y < 0 || max.x < 0 || max.y < 0;
  if (isImpossible) return;  // the device has reported a wrong area, so the object keeps its place

  auto placement = object().placement();
  placement.anchorMin = min;
  placement.anchorMax = max;
  object().place(placement);
}

// Returns the lower left and the upper right corner that the object should have. They are fractions of its parent:
// {0, 0} is the parent's lower left corner.
Box SafeAreaGame::FindAnchors() const {
  Box area = RespectedArea();
  if (Logging) LogArea(area);

  // If the parent, or an object above it, is already within the safe area, this object fills the parent.
  bool isParentFitted = object().parent()->above<SafeAreaGame>() != nullptr;
  if (isParentFitted) return {{0, 0}, {1, 1}};

  // A wide margin at the bottom becomes a narrow one, so that the object keeps more of the screen.
  if (area.min.y > wideBottomMargin) area.min.y = narrowBottomMargin;
  return area;
}

// Returns the safe area as fractions of the screen. If ConformX or ConformY is false, the area has the full width or
// height of the screen.
Box SafeAreaGame::RespectedArea() const {
  auto [min, max] = SafeFractions(Screen::current());
  if (!ConformX) {
    min.x = 0;
    max.x = 1;
  }
  if (!ConformY) {
    min.y = 0;
    max.y = 1;
  }
  return {min, max};
}

// Writes an area to the log, in pixels of the device.
void SafeAreaGame::LogArea(const Box& area) const {
  Vec2 pixels = Screen::current().devicePixels();
  Vec2 corner = area.min * pixels;
  Vec2 size = (area.max - area.min) * pixels;
  logInfo(fmt::format("New safe area applied to {0}: x={1}, y={2}, w={3}, h={4} on full extents w={5}, h={6}",
                      object().name, corner.x, corner.y, size.x, size.y, pixels.x, pixels.y));
}
