/*
 * Builds a figure from flat pictures as a tree of joints, each with a picture below it. build()
 * takes the cached description, places the joints in pixels, dresses them through wear(), links
 * them to their parents and has animators bind again. takePart() only repeats wear(), so the joint
 * itself stays as it was.
 */
#include "engine/motion/puppet.h"

#include "engine/core/json.h"
#include "engine/draw/image.h"
#include "engine/draw/screen.h"
#include "engine/draw/view.h"
#include "engine/files/files.h"
#include "engine/motion/animator.h"

DESCRIBE_COMPONENT(Puppet);

namespace {
constexpr const char* pictureName = "picture";

// As the drawings have it: pixels from the upper left corner, angles clockwise.
struct AssemblyPart {
  RECORD(AssemblyPart);
  FIELD(part, Text);
  FIELD(file, Text);
  FIELD(box, List<float>);           // left, top, width, height
  FIELD(pivot, List<float>);
  FIELD(parent, Text);
  FIELD(move, List<float>) = List<float> { 0, 0 };
  FIELD(rotate, float) = 0;
  FIELD(tint, Color);
};
DESCRIBE(AssemblyPart);

struct Assembly {
  RECORD(Assembly);
  FIELD(ground, List<float>);
  FIELD(parts, List<AssemblyPart>);
};
DESCRIBE(Assembly);

Vec2 pointOf(const List<float>& pair) { return {pair[0], -pair[1]}; }

// A description that was read is kept for later calls. A failure is logged and gives null, and the
// next call tries again.
Ptr<const Assembly> assemblyOf(const Text& body) {
  static Map<Text, Ptr<const Assembly>> known;
  auto& found = known[body];
  if (found) return found;
  try {
    auto assembly = make<Assembly>();
    readData(readFile(spriteFile(body + "/assembly.json")), *assembly);
    // at() throws if a list is too short, so one bad part rejects the whole description, and the
    // unchecked [] in pointOf() and wear() stays in range.
    for (const auto& part : assembly->parts) (void)part.box.at(3), (void)part.pivot.at(1), (void)part.move.at(1);
    (void)assembly->ground.at(1);
    found = assembly;
  } catch (const std::exception& problem) {
    logError(body + "/assembly.json: " + problem.what());
  }
  return found;
}

const AssemblyPart* partOf(const Assembly& assembly, std::string_view name) {
  for (const auto& part : assembly.parts)
    if (part.part == name) return &part;
  return nullptr;
}

// The joint's place is the pivot of the picture that hangs on it.
void wear(const SceneObject& joint, const Text& body, const AssemblyPart& part) {
  auto& object = *joint.child(pictureName);
  // `corner` is the lower left corner with y upwards. With box 10, 20, 40, 60 and pivot 30, 50, it
  // is (10, -80), and the pivot lies (20, 30) from it, which is (0.5, 0.5) of the size.
  Vec2 size{part.box[2], part.box[3]}, corner = pointOf(part.box) - Vec2{0, size.y}, pivot = pointOf(part.pivot) - corner;
  object.place({.pivot = {pivot.x / size.x, pivot.y / size.y}, .size = size});
  auto image = object.getOrAdd<Image>();
  image->setSprite(Sprite(body + "/" + part.file.substr(0, part.file.rfind('.'))));
  image->setColor(part.tint);
}
}  // namespace

void Puppet::setBody(const Text& body) {
  if (body_ == body) return;
  body_ = body;
  build();
}

void Puppet::assemble() {
  if (!parts_) build();
}

void Puppet::takePart(std::string_view name, const Text& body) {
  assemble();
  auto assembly = assemblyOf(body);
  auto joint = parts_ ? parts_->find(name) : nullptr;
  if (const auto* part = assembly && joint ? partOf(*assembly, name) : nullptr) wear(*joint, body, *part);
}

void Puppet::build() {
  if (parts_) parts_->parent()->destroy();
  auto assembly = body_.empty() ? nullptr : assemblyOf(body_);
  if (!assembly) return;
  auto pixels = object().addChild("pixels");
  pixels->setScale(1 / Screen::pixelsPerUnit);
  pixels->add<SortingRoot>();
  parts_ = pixels->addChild("whole");
  parts_->add<Tint>();

  // Parents are set in a second loop, when all joints exist, so a part may come before its parent
  // in the list.
  Map<Text, Ref<SceneObject>> joints;
  for (const auto& part : assembly->parts) {
    auto joint = parts_->addChild(part.part);
    // Puts the ground point at the object's place: with ground 100, 200 and pivot 100, 150, the
    // joint is 50 pixels above it.
    joint->setPosition(pointOf(part.pivot) + pointOf(part.move) - pointOf(assembly->ground));
    joint->setRotation(-part.rotate);
    joint->addChild(pictureName)->setSorting(static_cast<int>(joints.size()) + 1);      // whoever hangs on whom
    wear(*joint, body_, part);
    joints[part.part] = joint;
  }
  // A parent passes on only what moves it, not how it lies.
  for (const auto& part : assembly->parts)
    if (auto parent = joints.find(part.parent); parent != joints.end()) joints[part.part]->setParent(*parent->second, true);
  // Comes last because AnimatedPart::bind() stores the position and rotation that it finds as
  // those at rest.
  for (const auto* place = &object(); place; place = place->parent())
    if (auto animator = place->get<Animator>()) animator->rebind();
}
