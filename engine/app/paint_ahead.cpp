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
float meanScale(Vec2 scale) { return std::sqrt(std::abs(scale.x * scale.y)); }

// Returns how many design pixels a child of the size 1 covers on the screen. The zoom of the camera doesn't count.
float pixelsPerUnitOf(const SceneObject& object) {
  bool isCanvas = &object == Screen::current().canvasIfAny();
  if (isCanvas) return 1;  // the canvas holds the interface, whose sizes are design pixels already

  const auto* parent = object.parent();
  float pixelsPerParentUnit = parent ? pixelsPerUnitOf(*parent) : Screen::pixelsPerUnit;
  return pixelsPerParentUnit * meanScale(object.scale());
}

// Finds the pictures that sprites, objects and templates will need. A sprite has a picture of its own for each
// size. So most functions also get a result of pixelsPerUnitOf(), which tells how large a unit is on the screen.
class PictureFinder {
 public:
  List<PicturePtr> pictures;

  void addSprite(const Sprite& sprite, float enlargement = 1) {
    auto picture = sprite.picture(enlargement * Atlas::current().screenScale());
    if (picture && !pictures.has(picture)) pictures.push_back(picture);
  }

  void addTemplate(const Template& what, float pixelsPerParentUnit) {
    if (!what) return;
    bool isNew = seenTemplates_.insert(what.path()).second;
    if (!isNew) return;

    auto copy = what.make();
    if (copy) addObject(*copy, pixelsPerParentUnit);
  }

  void addObject(const SceneObject& object, float pixelsPerParentUnit) {
    float scale = meanScale(object.scale());
    bool willPopUp = scale <= 0;  // from nothing to its full size
    float pixelsPerUnit = willPopUp ? pixelsPerParentUnit : pixelsPerParentUnit * scale;

    for (const auto& component : List<Keep<Component>>(object.components())) addComponent(*component, pixelsPerUnit);
    for (const auto& child : object.children()) addObject(*child, pixelsPerUnit);
  }

 private:
  void addComponent(Component& component, float pixelsPerUnit) {
    if (auto* image = dynamic_cast<Image*>(&component)) return addImage(*image, pixelsPerUnit);
    if (auto* view = dynamic_cast<SpriteView*>(&component))
      return addSprite(view->sprite(), pixelsPerUnit / Screen::pixelsPerUnit);
    if (auto* animator = dynamic_cast<Animator*>(&component)) return addAnimations(*animator);

    if (auto* particles = dynamic_cast<Particles*>(&component)) addParticles(*particles, pixelsPerUnit);

    // The fields of the component may name sprites and templates that it will show later.
    addValue(component.dynamicType(), dynamic_cast<void*>(&component), pixelsPerUnit);
  }

  void addImage(const Image& image, float pixelsPerUnit) {
    Sprite sprite = image.shownSprite();
    if (!image.isEnabled() || !sprite.exists()) return;

    // A sprite with a fixed border has a plain middle, and only this is stretched. So it needs no larger picture.
    Vec2 stretch = image.object().size() / sprite.size();
    bool hasFixedBorder = sprite.inset() > 0;
    bool hasNoSize = stretch.x <= 0 || stretch.y <= 0;
    float enlargement = hasFixedBorder || hasNoSize ? 1 : std::max(stretch.x, stretch.y);
    addSprite(sprite, pixelsPerUnit * enlargement);
  }

  void addAnimations(const Animator& animator) {
    for (const auto& clip : animator.clips())
      for (const auto& track : clip->parts)
        for (const auto& key : track.sprite.all()) addSprite(key.value);
  }

  void addParticles(const Particles& particles, float pixelsPerUnit) {
    auto effect = particles.effect();
    if (!effect) return;

    for (const auto& emitter : effect->emitters) {
      if (!emitter.sprite.exists()) continue;
      float enlargement = emitter.size.y / emitter.sprite.size().y;
      addSprite(emitter.sprite, pixelsPerUnit * enlargement);
    }
  }

  void addValue(const Type& type, void* value, float pixelsPerUnit) {
    bool isSprite = &type == &typeOf<Sprite>();
    bool isTemplate = type.kind == Type::value && std::string_view(type.name) == Template::valueName;

    if (isSprite) {
      addSprite(*static_cast<Sprite*>(value));
    } else if (isTemplate) {
      addTemplate(*static_cast<Template*>(value), pixelsPerUnit);
    } else if (type.kind == Type::list) {
      for (size_t i = 0; i < type.count(value); ++i) addValue(type.element(), type.at(value, i), pixelsPerUnit);
    } else if (type.kind == Type::record) {
      eachField(type, value,
                [&](const Field& field, void* record) { addValue(field.type(), field.in(record), pixelsPerUnit); });
    }
  }

  std::set<Text> seenTemplates_;
};

// Waits until the renderer has painted all pictures, which takes several frames. hasWork() returns true while
// pictures are left to paint.
Task<> waitForPainting(bool (*hasWork)()) {
  constexpr int maxIdleFrames = 4;  // if nothing is painted for longer, there is no renderer, as in tests

  const auto& atlas = Atlas::current();
  int idleFrames = 0;
  while (idleFrames < maxIdleFrames && hasWork()) {
    auto paintedBefore = atlas.piecesPainted();
    co_await nextFrame();

    bool isIdle = atlas.piecesPainted() == paintedBefore;
    idleFrames = isIdle ? idleFrames + 1 : 0;
  }
}

// Asks the atlas to paint these pictures, and waits until it has done so.
Task<> paint(const List<PicturePtr>& pictures) {
  for (const auto& picture : pictures) Atlas::current().expect(picture);
  return waitForPainting([] { return Atlas::current().isExpecting(); });
}
}  // namespace

Task<> untilPainted() {
  // Let one frame be drawn first, because the atlas only knows then which pictures are missing. A frame is drawn
  // between endOfFrame() and nextFrame().
  co_await endOfFrame();
  co_await nextFrame();
  co_await waitForPainting([] { return Atlas::current().isMissingPictures(); });
}

Task<> paintAhead(Template what, Ref<SceneObject> parent) {
  PictureFinder finder;
  if (parent) finder.addTemplate(what, pixelsPerUnitOf(*parent));
  return paint(finder.pictures);
}

Task<> paintAhead(Ref<SceneObject> object) {
  PictureFinder finder;
  if (object && object->parent()) finder.addObject(*object, pixelsPerUnitOf(*object->parent()));
  return paint(finder.pictures);
}

Task<> paintAhead(List<Sprite> sprites) {
  PictureFinder finder;
  for (const auto& sprite : sprites) finder.addSprite(sprite);
  return paint(finder.pictures);
}
