#include "engine/scene/scene_object.h"

#include "engine/scene/scene.h"

namespace {
// Returns the scale that an object needs within its parent, so that it has `worldScale` on the screen.
Vec2 scaleWithin(Vec2 parentScale, Vec2 worldScale) {
  Vec2 scale{1, 1};  // stays so if the parent has no size, because every scale looks the same in it
  if (parentScale.x != 0) scale.x = worldScale.x / parentScale.x;
  if (parentScale.y != 0) scale.y = worldScale.y / parentScale.y;
  return scale;
}

// Returns the rotation of an object in degrees, which is the direction of its x axis. If the object is mirrored,
// the axis points the other way: without a rotation, it is {-1, 0} instead of {1, 0}.
float rotationOf(const Matrix& toParent, bool isMirrored) {
  Vec2 xAxis{toParent.a, toParent.b};
  if (isMirrored) xAxis = xAxis * -1;

  float degrees = std::atan2(xAxis.y, xAxis.x) * 180 / static_cast<float>(M_PI);
  bool isRoundingError = std::abs(degrees) < 1e-3f;
  return isRoundingError ? 0 : degrees;
}
}  // namespace

SceneObject::SceneObject(Text name) : name(std::move(name)) {}

// A component or a child can live longer than this object, if other code keeps it. So it must forget this object.
// Usually, end() has removed all components and children already. Only an object that was never in the scene still
// has them.
SceneObject::~SceneObject() {
  for (const auto& component : components_) component->object_ = nullptr;
  for (const auto& child : children_) child->parent_ = nullptr;
}

// ---- The tree

Ref<SceneObject> SceneObject::addChild(const Text& name) {
  auto child = makeObject<SceneObject>(name);
  addChild(child);
  return child;
}

// Moves the child from its old parent to this object, where it becomes the last child.
void SceneObject::addChild(Keep<SceneObject> child) {
  if (!child->isAlive()) return;
  if (!isAlive()) return child->destroy();      // nothing may be added to a destroyed object

  child->leaveParent();
  child->parent_ = this;
  children_.push_back(child);

  child->moved();
  child->updateActive();
  relayout();
}

Keep<SceneObject> SceneObject::bareCopy() const {
  auto copy = makeObject<SceneObject>(name);
  copy->placement_ = placement_;
  copy->activeSelf_ = activeSelf_;
  copy->sorting_ = sorting_;

  // The caller is going to copy the children and components, too.
  copy->children_.reserve(children_.size());
  copy->components_.reserve(components_.size());
  return copy;
}

// Removes the object from its parent. Returns a Keep of the object, because the parent may have had the only one.
// Without it, the object would be deleted here.
Keep<SceneObject> SceneObject::leaveParent() {
  Keep<SceneObject> self(this);
  if (!parent_) return self;

  std::erase(parent_->children_, self);
  parent_->relayout();
  parent_ = nullptr;
  return self;
}

// Moves the object to another parent. With `keepWorldPlace`, also gives it a new position, scale and rotation, so
// that it looks the same on the screen.
void SceneObject::setParent(SceneObject& parent, bool keepWorldPlace) {
  Matrix oldToWorld = toWorld();
  Vec2 oldWorldScale = worldScale();

  parent.addChild(Keep<SceneObject>(this));
  if (!keepWorldPlace || !isAlive()) return;

  setWorldPosition(oldToWorld.move);

  // The scale can't be read from a matrix, because mirroring an object in both directions gives the same matrix
  // as turning it by 180 degrees. So it is calculated from the scales of all parents.
  setScale(scaleWithin(parent.worldScale(), oldWorldScale));

  Matrix toParent = parent.toWorld().inverse() * oldToWorld;
  setRotation(rotationOf(toParent, /*isMirrored=*/scale().x < 0));
}

size_t SceneObject::siblingIndex() const {
  if (!parent_) return 0;

  const auto& siblings = parent_->children_;
  for (size_t i = 0; i < siblings.size(); ++i)
    if (siblings[i].get() == this) return i;
  return 0;
}

void SceneObject::setSiblingIndex(size_t index) {
  if (!parent_) return;

  auto& siblings = parent_->children_;
  Keep<SceneObject> self(this);
  std::erase(siblings, self);
  index = std::min(index, siblings.size());
  siblings.insert(siblings.begin() + static_cast<ptrdiff_t>(index), self);

  parent_->relayout();
  redraw();
}

void SceneObject::moveLast() {
  if (parent_) setSiblingIndex(parent_->children_.size());
}

Ref<SceneObject> SceneObject::child(std::string_view wanted) const {
  for (const auto& child : children_)
    if (child->name == wanted) return child;
  return {};
}

// Returns the object of this name below this one. If there are several, a direct child is preferred.
Ref<SceneObject> SceneObject::find(std::string_view wanted) const {
  if (auto own = child(wanted)) return own;

  for (const auto& child : children_) {
    if (auto found = child->find(wanted)) return found;
  }
  return {};
}

void SceneObject::attach(const Keep<Component>& component, bool comesFirst) {
  component->object_ = this;
  if (!isAlive()) return component->destroyComponent();  // a task may add a component after the object was destroyed

  components_.insert(comesFirst ? components_.begin() : components_.end(), component);
  if (!active_) return;

  component->createOnce();
  component->setRunning(component->enabled_);
}

// ---- The life of the object

void SceneObject::setActive(bool active) {
  if (activeSelf_ == active) return;
  activeSelf_ = active;

  Keep<SceneObject> self(this);      // a component may destroy the object
  updateActive();
  relayout();
}

// Finds out whether the object is active now. If that has changed, activates or deactivates its components, and
// updates its children, too. Meanwhile, a component may add or remove components and children. So this function,
// activateComponents() and deactivateComponents() go through copies of the lists.
void SceneObject::updateActive() {
  bool isParentActive = isRoot_ || (parent_ && parent_->active_);
  bool isActiveNow = activeSelf_ && isAlive() && isParentActive;
  if (isActiveNow == active_) return;

  active_ = isActiveNow;
  Scene::current().needsDrawing = true;

  if (isActiveNow) activateComponents();
  else deactivateComponents();

  for (const auto& child : List<Keep<SceneObject>>(children_)) child->updateActive();
}

// Creates all components before it activates the first one, because they may use each other.
void SceneObject::activateComponents() {
  for (const auto& component : List<Keep<Component>>(components_)) component->createOnce();

  for (const auto& component : List<Keep<Component>>(components_)) {
    if (!active_) return;  // the last component has deactivated the object
    component->setRunning(component->enabled_);
  }
}

void SceneObject::deactivateComponents() {
  for (const auto& component : List<Keep<Component>>(components_)) component->setRunning(false);
}

void SceneObject::destroy() {
  if (!isAlive() || isRoot_) return;

  auto self = leaveParent();
  redraw();
  markEnding();
  updateActive();
  Scene::current().dyingObjects_.push_back(self);      // keeps the memory until the end of the frame
}

void SceneObject::destroyChildren() {
  for (const auto& child : List<Keep<SceneObject>>(children_)) child->destroy();
}

void SceneObject::markEnding() {
  setLife(life::ending);
  for (const auto& component : components_) component->markEnding();
  for (const auto& child : children_) child->markEnding();
}

// Called at the end of the frame in which the object was destroyed.
void SceneObject::end() {
  for (const auto& component : List<Keep<Component>>(components_)) component->end();
  for (const auto& child : List<Keep<SceneObject>>(children_)) child->end();
  setLife(life::over);

  components_.clear();
  for (const auto& child : children_) child->parent_ = nullptr;
  children_.clear();
}

// ---- The rectangle

void SceneObject::place(const Placement& placement) {
  placement_ = placement;
  moved();
  relayout();
}

void SceneObject::setPosition(Vec2 position) {
  if (placement_.position == position) return;
  placement_.position = position;
  moved();
}

void SceneObject::setShift(Vec2 shift) {
  if (shift_ == shift) return;
  shift_ = shift;
  moved();
}

// Returns the part of the object's size that grows with its parent. The anchors say which share of the parent this
// is. The rest of the object's size is Placement::size.
Vec2 SceneObject::sizeFromParent() const {
  Vec2 shareOfParent = placement_.anchorMax - placement_.anchorMin;
  if (!parent_ || shareOfParent == Vec2{}) return {};
  return parent_->size() * shareOfParent;
}

Vec2 SceneObject::size() const { return sizeFromParent() + placement_.size; }

void SceneObject::setSize(Vec2 size) {
  Vec2 ownSize = size - sizeFromParent();
  if (placement_.size == ownSize) return;

  placement_.size = ownSize;
  moved();
  relayout();
}

void SceneObject::setScale(Vec2 scale) {
  if (placement_.scale == scale) return;
  placement_.scale = scale;
  moved();
}

void SceneObject::setRotation(float degrees) {
  if (placement_.rotation == degrees) return;
  placement_.rotation = degrees;
  moved();
}

Box SceneObject::box() const {
  Vec2 fullSize = size();
  Vec2 lowerLeft = fullSize * placement_.pivot * -1;
  return {lowerLeft, lowerLeft + fullSize};
}

void SceneObject::putBox(const Box& box) {
  setSize(box.size());
  Vec2 pivot = box.min + box.size() * placement_.pivot;
  setLocalPosition(pivot);
}

// Returns the point from which Placement::position is measured, in the parent's coordinates. If both anchors are the
// same, it is the anchor. If they differ, the pivot tells where it lies between them: with {0.5, 0.5}, in the middle.
Vec2 SceneObject::anchorPoint() const {
  if (!parent_) return {};

  Vec2 share = placement_.anchorMin + (placement_.anchorMax - placement_.anchorMin) * placement_.pivot;
  return (share - parent_->placement_.pivot) * parent_->size();
}

// ---- The place in the world

const Matrix& SceneObject::toWorld() const {
  if (isWorldKnown_) return toWorld_;

  auto toParent = Matrix::of(anchorPoint() + placement_.position + shift_, placement_.rotation, placement_.scale);
  toWorld_ = parent_ ? parent_->toWorld() * toParent : toParent;
  isWorldKnown_ = true;
  return toWorld_;
}

void SceneObject::setWorldPosition(Vec2 position) {
  Vec2 fromParent = parent_ ? parent_->toWorld().inverse() * position : position;
  setPosition(fromParent - anchorPoint() - shift_);
}

Vec2 SceneObject::worldScale() const {
  Vec2 scale = placement_.scale;
  for (const auto* object = parent_; object; object = object->parent_) scale = scale * object->placement_.scale;
  return scale;
}

// Call this when the object has moved. It invalidates the cached results of toWorld() for this
// object and all objects below it.
void SceneObject::moved() const {
  redraw();

  // When toWorld() caches a matrix, it also caches those of all parents. So if this object has no cached matrix, no
  // object below it has one, and there is nothing to invalidate.
  if (!isWorldKnown_) return;

  isWorldKnown_ = false;
  for (const auto& child : children_) child->moved();
}

// ---- Drawing and layout

void SceneObject::setSorting(int sorting) {
  sorting_ = sorting;
  redraw();
}

void SceneObject::redraw() const {
  if (active_) Scene::current().needsDrawing = true;
}

// Makes the layout system arrange this object again. Marks all parents, too, because the layout system starts at the
// root and only enters marked objects.
void SceneObject::relayout() const {
  for (const auto* object = this; object; object = object->parent_) object->needsLayout_ = true;
  Scene::current().needsLayout = true;
}
