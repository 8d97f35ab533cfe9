/*
 * Builds a jointed body from an assembly read from JSON and draws it as one sprite per part.
 * Building flips the file's y-down coordinates, makes a scene object as the joint of each part,
 * and hangs the joints below a single scaled body object. Drawing reads the joints' current world
 * transforms, so a moved joint takes its picture along. The limbs tie the joints to their sprites
 * and boxes, and a rebuild replaces both limbs and body.
 */
#include "engine/draw/fighter_figure.h"

#include "engine/core/json.h"
#include "engine/draw/screen.h"
#include "engine/files/files.h"

DESCRIBE(BodyPart);
DESCRIBE(IdleMotion);
DESCRIBE(Assembly);
DESCRIBE_COMPONENT(FighterFigure);

namespace {
// A list too short for the pair gives the zero point, so an empty `pivot` or `move` counts as 0,
// 0.
Vec2 pointOf(const List<float>& values, size_t first = 0) { return values.size() >= first + 2 ? Vec2{values[first], values[first + 1]} : Vec2{}; }

// The drawing space's y points down.
Vec2 upward(Vec2 point) { return {point.x, -point.y}; }

// A part's picture around its joint.
Box boxOf(const BodyPart& part) {
  // With box 10, 20, 30, 40 and pivot 25, 30, the corner is (-15, 10), and the result runs from
  // (-15, -30) to (15, 10).
  Vec2 corner = upward(pointOf(part.box) - pointOf(part.pivot)), size = pointOf(part.box, 2);
  return {{corner.x, corner.y - size.y}, {corner.x + size.x, corner.y}};
}

Sprite spriteOf(const Text& fighter, const BodyPart& part) { return Sprite(fighter + "/" + part.file.substr(0, part.file.rfind('.'))); }

Ptr<Assembly> readAssembly(const Text& fighter) {
  Text file = spriteFile(fighter + "/assembly.json");
  auto assembly = make<Assembly>();
  try {
    // Thrown inside the try, so that a missing file ends like a malformed one: logged, with null
    // as the result.
    if (file.empty()) throw BadData("there is no such file");
    readData(readFile(file), *assembly);
    return assembly;
  } catch (const BadData& problem) {
    logError(fmt::format("{}/assembly.json: {}", fighter, problem.what()));
    return nullptr;
  }
}
}  // namespace

Ptr<Assembly> Assembly::of(const Text& fighter) {
  static Map<Text, Ptr<Assembly>> known;
  auto& assembly = known[fighter];
  // A failed read leaves null in the map, so the next call tries the file again.
  if (!assembly) assembly = readAssembly(fighter);
  return assembly;
}

void FighterFigure::created() {
  if (!body_) build();
}

void FighterFigure::setFighter(const Text& path) {
  // A rebuild would discard what wear() changed, so the same path is ignored once there is a body.
  if (fighter_ == path && body_) return;
  fighter_ = path;
  build();
}

void FighterFigure::build() {
  if (body_) body_->destroy();
  limbs_.clear();
  assembly_ = fighter_.empty() ? nullptr : Assembly::of(fighter_);
  body_ = object().addChild("body");
  body_->setScale(1 / Screen::pixelsPerUnit);
  if (!assembly_) return;

  Vec2 ground = pointOf(assembly_->ground), low, high;
  Map<Text, const BodyPart*> known;
  List<Keep<SceneObject>> joints;
  for (const auto& part : assembly_->parts) known[part.part] = &part;
  // With pivot 50, 80, no move and ground 50, 200, the joint stands at (0, 120), above the ground.
  // The angle is negated because it is clockwise in the file.
  auto standing = [&](const BodyPart& part) { return Matrix::of(upward(pointOf(part.pivot) + pointOf(part.move) - ground), -part.rotate, {1, 1}); };
  for (const auto& part : assembly_->parts) {
    Box box = boxOf(part);
    auto place = standing(part);
    low = {std::min(low.x, place.move.x + box.min.x), std::min(low.y, place.move.y + box.min.y)};
    high = {std::max(high.x, place.move.x + box.max.x), std::max(high.y, place.move.y + box.max.y)};
    auto& joint = joints.emplace_back(makeObject<SceneObject>(part.part));
    limbs_.push_back({part.part, part.file, spriteOf(fighter_, part), box, part.tint, joint, {}});
  }
  // The height counts from the ground, not from low.y. The extents ignore the parts' rotations.
  size_ = (high - Vec2{low.x, 0}) / Screen::pixelsPerUnit;

  // Parts name parents that may come later; a wrong or circling name hangs a part on the body itself.
  for (size_t i = 0; i < limbs_.size(); ++i) {
    const auto& part = assembly_->parts[i];
    auto parent = known.find(part.parent);
    bool follows = parent != known.end() && parent->second != &part;
    for (auto above = parent; follows && above != known.end(); above = known.find(above->second->parent))
      if (above->second == &part) follows = false;
    Placement rest{.position = standing(part).move, .rotation = -part.rotate};
    if (follows) {
      // The file places parts relative to the whole body, so the parent's pose is taken out: a
      // part at 40 below a parent at 30 gets -40 + 30 = -10.
      rest.position = standing(*parent->second).inverse() * rest.position;
      rest.rotation += parent->second->rotate;
    }
    auto& limb = limbs_[i];
    limb.rest = rest;
    limb.joint->place(rest);
    (follows ? find(part.parent)->joint : body_)->addChild(joints[i]);
  }
  object().redraw();
}

void FighterFigure::wear(const Text& part, const Text& fighter) {
  auto other = Assembly::of(fighter);
  if (!other) return;
  Text file = part + ".svg";
  for (const auto& source : other->parts) {
    if (source.file != file) continue;
    for (auto& limb : limbs_) {
      if (limb.file != file) continue;
      // Only picture and box change; joint, rest and tint stay, so running animations keep their
      // targets.
      limb.sprite = spriteOf(fighter, source);
      limb.box = boxOf(source);
    }
    break;
  }
  object().redraw();
}

const FighterFigure::Limb* FighterFigure::find(std::string_view part) const {
  for (const auto& limb : limbs_)
    if (limb.part == part) return &limb;
  return nullptr;
}

Ref<SceneObject> FighterFigure::joint(std::string_view part) const {
  const auto* limb = find(part);
  return limb ? limb->joint : nullptr;
}

const Placement& FighterFigure::rest(std::string_view part) const {
  // Gives unknown parts something that outlives the call, because the result is a reference.
  static const Placement none;
  const auto* limb = find(part);
  return limb ? limb->rest : none;
}

void FighterFigure::setColor(const Color& color) {
  if (color_ == color) return;
  color_ = color;
  object().redraw();
}

void FighterFigure::draw(DrawList& list) {
  // Follows the assembly's order, not the tree of joints, so a child can lie behind its parent.
  for (const auto& limb : limbs_) {
    if (!limb.joint || !limb.joint->isActive()) continue;
    list.setPlace(limb.joint->toWorld());
    list.sprite(limb.sprite, limb.box, limb.tint * color_);
  }
}
