#include "engine/app/paint_ahead.h"

#include <set>

#include "engine/draw/atlas.h"
#include "engine/draw/image.h"
#include "engine/draw/screen.h"
#include "engine/draw/sprite_view.h"
#include "engine/motion/animator.h"
#include "engine/motion/particles.h"
#include "engine/scene/scene.h"

namespace {
constexpr int mostIdleFrames = 4;

float sizeOf(Vec2 scale) { return std::sqrt(std::abs(scale.x * scale.y)); }

// Design pixels for one unit of an object, with the camera at rest.
float pixelsPerUnitOf(const SceneObject& object) {
  if (&object == Screen::current().canvasIfAny()) return 1;
  return sizeOf(object.scale()) * (object.parent() ? pixelsPerUnitOf(*object.parent()) : Screen::pixelsPerUnit);
}

// Finds the pictures that objects will need. `unit` is always design pixels for one unit of the space in question.
class Foresight {
 public:
  List<PicturePtr> pictures;

  void add(const Sprite& sprite, float enlarged = 1) {
    auto picture = sprite.picture(enlarged * Atlas::current().screenScale());
    if (picture && !pictures.has(picture)) pictures.push_back(picture);
  }

  void add(const Template& what, float unit) {
    if (!what || !seen_.insert(what.path()).second) return;
    if (auto copy = what.make()) add(*copy, unit);
  }

  void add(const SceneObject& object, float unitAround) {
    float own = sizeOf(object.scale()), unit = unitAround * (own > 0 ? own : 1);  // what has no size is about to pop up
    for (const auto& component : List<Keep<Component>>(object.components())) add(*component, unit);
    for (const auto& child : object.children()) add(*child, unit);
  }

 private:
  void add(Component& component, float unit) {
    if (auto* image = dynamic_cast<Image*>(&component)) return add(*image, unit);
    if (auto* view = dynamic_cast<SpriteView*>(&component)) return add(view->sprite(), unit / Screen::pixelsPerUnit);
    if (auto* animator = dynamic_cast<Animator*>(&component)) return add(*animator);
    if (auto* particles = dynamic_cast<Particles*>(&component)) add(*particles, unit);
    addValue(component.dynamicType(), dynamic_cast<void*>(&component), unit);
  }

  void add(const Image& image, float unit) {
    const auto& sprite = image.sprite();
    if (!image.isEnabled() || !sprite.exists()) return;
    Vec2 stretch = image.object().size() / sprite.size();
    bool keepsItsSize = sprite.inset() > 0 || stretch.x <= 0 || stretch.y <= 0;
    add(sprite, unit * (keepsItsSize ? 1 : std::max(stretch.x, stretch.y)));
  }

  void add(const Animator& animator) {
    for (const auto& clip : animator.clips())
      for (const auto& track : clip->parts)
        for (const auto& key : track.sprite.all()) add(key.value);
  }

  void add(const Particles& particles, float unit) {
    auto effect = particles.effect();
    if (!effect) return;
    for (const auto& emitter : effect->emitters)
      if (emitter.sprite.exists()) add(emitter.sprite, unit * emitter.size.y / emitter.sprite.size().y);
  }

  void addValue(const Type& type, void* value, float unit) {
    if (&type == &typeOf<Sprite>()) {
      add(*static_cast<Sprite*>(value));
    } else if (type.kind == Type::value && std::string_view(type.name) == Template::valueName) {
      add(*static_cast<Template*>(value), unit);
    } else if (type.kind == Type::list) {
      for (size_t i = 0; i < type.count(value); ++i) addValue(type.element(), type.at(value, i), unit);
    } else if (type.kind == Type::record) {
      eachField(type, value, [&](const Field& field, void* record) { addValue(field.type(), field.in(record), unit); });
    }
  }

  std::set<Text> seen_;
};

// The renderer paints while frames have time to spare. When nothing is being drawn, there is nothing to wait for.
Task<> whilePainting(bool (Atlas::*isLeft)() const) {
  auto& atlas = Atlas::current();
  for (int idleFrames = 0; idleFrames < mostIdleFrames && (atlas.*isLeft)();) {
    auto before = atlas.piecesPainted();
    co_await nextFrame();
    idleFrames = atlas.piecesPainted() == before ? idleFrames + 1 : 0;
  }
}

Task<> paint(const List<PicturePtr>& pictures) {
  for (const auto& picture : pictures) Atlas::current().expect(picture);
  return whilePainting(&Atlas::isExpecting);
}
}  // namespace

Task<> untilPainted() {
  co_await endOfFrame();  // for whoever asks as a frame begins, that very frame would be the next
  co_await nextFrame();
  co_await whilePainting(&Atlas::isMissing);
}

Task<> paintAhead(Template what, Ref<SceneObject> parent) {
  Foresight foresight;
  if (parent) foresight.add(what, pixelsPerUnitOf(*parent));
  return paint(foresight.pictures);
}

Task<> paintAhead(Ref<SceneObject> object) {
  Foresight foresight;
  if (object && object->parent()) foresight.add(*object, pixelsPerUnitOf(*object->parent()));
  return paint(foresight.pictures);
}

Task<> paintAhead(List<Sprite> sprites) {
  Foresight foresight;
  for (const auto& sprite : sprites) foresight.add(sprite);
  return paint(foresight.pictures);
}
