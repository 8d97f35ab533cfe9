#include "game/map/places/map_labels.h"

#include "engine/draw/image.h"
#include "engine/draw/screen.h"
#include "engine/draw/view.h"
#include "engine/ui/button.h"
#include "engine/ui/input.h"

DESCRIBE_COMPONENT(MapLabel);
DESCRIBE_COMPONENT(MapLabels);
DESCRIBE_COMPONENT(PlaceName);

namespace {
constexpr double fadeSeconds = 0.15;
constexpr double slideSpeed = 2400;  // in pixels per second
// A panel may overlap a name plate by this much without covering a letter.
constexpr float panelMargin = 12 / Screen::pixelsPerUnit;
constexpr float edgeMargin = 8 / Screen::pixelsPerUnit;  // between a label and the edge of the screen

bool Overlaps(const Box& first, const Box& second) {
  auto shared = first.shared(second).size();
  return shared.x > 0 && shared.y > 0;
}

Box Union(const Box& first, const Box& second) {
  return {{std::min(first.min.x, second.min.x), std::min(first.min.y, second.min.y)},
          {std::max(first.max.x, second.max.x), std::max(first.max.y, second.max.y)}};
}

// Returns the rectangles of all buttons and panels inside these objects. Panels are a little smaller here,
// because a label is still readable if a panel covers only its edge.
List<Box> FindCovers(const List<Ref<SceneObject>>& objects) {
  List<Box> covers;
  for (const auto& object : objects) {
    for (const auto& button : object->all<Button>()) covers.push_back(button->object().worldBox());
    for (const auto& panel : object->all<Blocker>()) {
      Box box = panel->object().worldBox();
      Vec2 margin{panelMargin, panelMargin};
      covers.push_back({box.min + margin, box.max - margin});
    }
  }
  return covers;
}

bool IsCovered(const MapLabel& label, const List<Box>& covers) {
  Box labelBox = label.Shown();
  return std::ranges::any_of(covers, [&](const Box& cover) { return Overlaps(labelBox, cover); });
}

// Returns how far an edge of the screen must push a label sideways, so that the edge doesn't cut it. If the place
// is visible, its label is pushed into the screen. Otherwise the label is pushed out of the screen.
float PushByEdge(const Box& label, const Box& screen, bool isPlaceVisible) {
  // A label is whole if it lies between the inner limits, and hidden if it lies beyond an outer limit. The outer
  // limits are a little outside the screen, because the outline of the letters is larger than the label.
  float innerLeft = screen.min.x + edgeMargin;
  float outerLeft = screen.min.x - edgeMargin;
  float innerRight = screen.max.x - edgeMargin;
  float outerRight = screen.max.x + edgeMargin;

  bool isCutLeft = label.min.x < innerLeft && label.max.x > outerLeft;
  if (isCutLeft) {
    float pushInside = innerLeft - label.min.x;
    float pushOutside = outerLeft - label.max.x;
    return isPlaceVisible ? pushInside : pushOutside;
  }

  bool isCutRight = label.max.x > innerRight && label.min.x < outerRight;
  if (isCutRight) {
    float pushInside = innerRight - label.max.x;
    float pushOutside = outerRight - label.min.x;
    return isPlaceVisible ? pushInside : pushOutside;
  }

  return 0;
}

// Moves the label of this place sideways if an edge of the screen would cut it. The label slides, so that it doesn't
// jump while the map scrolls.
void KeepWhole(const MapLabel& label, const SceneObject& place, const Box& screen) {
  auto& object = label.object();
  float shift = object.shift().x;                         // in the units of the label's parent
  float worldPerLocal = object.parent()->worldScale().x;  // boxes are in world units

  // Where the label would be if nothing had pushed it yet.
  Box unpushedBox = label.Shown();
  unpushedBox.min.x -= shift * worldPerLocal;
  unpushedBox.max.x -= shift * worldPerLocal;

  float placeX = place.worldPosition().x;
  bool isPlaceVisible = placeX > screen.min.x && placeX < screen.max.x;
  float neededShift = PushByEdge(unpushedBox, screen, isPlaceVisible) / worldPerLocal;

  double frameSeconds = gameClock.frame;
  auto longestStep = static_cast<float>(frameSeconds * slideSpeed);
  float step = std::clamp(neededShift - shift, -longestStep, longestStep);
  object.setShift({shift + step, 0});
}

// Makes the label more visible, or less visible if `alphaChange` is negative.
void Fade(const MapLabel& label, float alphaChange) {
  auto tint = label.object().getOrAdd<Tint>();
  tint->setAlpha(std::clamp(tint->alpha() + alphaChange, 0.f, 1.f));
}
}  // namespace

Box MapLabel::Shown() const {
  Box all = object().worldBox();
  for (const auto& part : object().all<Colored>()) all = Union(all, part->object().worldBox());
  return all;
}

// Returns whether something waits for the player at this place. Then its name has a plate behind it or a mark beside
// it.
bool PlaceName::IsCalling() const {
  auto plate = object().get<Image>();
  bool hasPlate = plate && plate->color().a > 0;

  // All visible children except for the words are marks.
  bool hasMark = std::ranges::any_of(object().children(), [this](const auto& child) {
    return child->isActiveSelf() && child.get() != &_words->object();
  });
  return hasPlate || hasMark;
}

void PlaceName::update() {
  bool isCalling = IsCalling();
  _words->setFontSize(isCalling ? _callingSize : _calmSize);
  _words->object().getOrAdd<Tint>()->setColor(isCalling ? Color{} : _calmTint);
}

// Fades out the labels of a place while a button or panel covers one of them, and fades them in again afterwards. If
// an edge of the screen would cut a label, the label moves sideways.
void MapLabels::update() {
  Box screen = object().worldBox();  // this component belongs to an object that fills the screen
  auto covers = FindCovers(_fixed);  // `_fixed` contains the buttons and panels that may cover labels
  double frameSeconds = gameClock.frame;
  auto alphaStep = static_cast<float>(frameSeconds / fadeSeconds);

  for (const auto& place : _places->children()) {
    auto labels = place->all<MapLabel>();
    for (const auto& label : labels) KeepWhole(*label, *place, screen);

    bool isAnyCovered = std::ranges::any_of(labels, [&](const auto& label) { return IsCovered(*label, covers); });
    for (const auto& label : labels) Fade(*label, isAnyCovered ? -alphaStep : alphaStep);
  }
}
