#include "game/map/places/map_labels.h"

#include "engine/draw/label.h"
#include "engine/draw/screen.h"
#include "engine/draw/view.h"
#include "engine/ui/button.h"
#include "engine/ui/input.h"

DESCRIBE_COMPONENT(MapLabel);
DESCRIBE_COMPONENT(MapLabels);

namespace {
constexpr double fadeSeconds = 0.15;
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

// Returns how far an edge of the screen must push the label sideways, so that it doesn't cut the label.
float PushIntoScreen(const Box& label, const Box& screen) {
  float left = screen.min.x + edgeMargin - label.min.x;
  float right = screen.max.x - edgeMargin - label.max.x;
  if (left > 0) return left;
  return std::min(right, 0.f);
}

// Keeps the label of a visible place inside the screen. Returns whether the edge still cuts it, because most of the
// place is beyond the edge.
bool IsCutAfterPush(const MapLabel& label, const SceneObject& place, const Box& screen) {
  float unit = label.object().parent()->worldScale().x;
  Box usualBox = label.Shown();
  usualBox.min.x -= label.object().shift().x * unit;
  usualBox.max.x -= label.object().shift().x * unit;

  float push = PushIntoScreen(usualBox, screen);
  float placeX = place.worldPosition().x;
  bool isPlaceVisible = placeX > screen.min.x && placeX < screen.max.x;
  label.object().setShift({isPlaceVisible ? push / unit : 0, 0});
  return push != 0 && !isPlaceVisible && Overlaps(usualBox, screen);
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

// Fades the labels of each place in or out. If a button or panel covers one of them, all labels of this place
// disappear. Labels at the edge of the screen move inwards, so that they can be read as long as their place is visible.
void MapLabels::update() {
  Box screen = object().worldBox();  // this component belongs to an object that fills the screen
  auto covers = FindCovers(_fixed);  // `_fixed` contains the buttons and panels that may cover labels
  double frameSeconds = gameClock.frame;
  auto alphaStep = static_cast<float>(frameSeconds / fadeSeconds);

  for (const auto& place : _places->children()) {
    auto labels = place->all<MapLabel>();
    bool isAnyCovered = std::ranges::any_of(labels, [&](const auto& label) { return IsCovered(*label, covers); });

    for (const auto& label : labels) {
      bool isCut = IsCutAfterPush(*label, *place, screen);
      bool isHidden = isAnyCovered || isCut;
      Fade(*label, isHidden ? -alphaStep : alphaStep);
    }
  }
}
