#include "engine/scene/scene_object.h"

#include "engine/scene/scene.h"

SceneObject::SceneObject(Text name) : name(std::move(name)) {}

// One that never came into the scene has still all that it held, and others may keep some of that.
SceneObject::~SceneObject() {
  for (const auto& component : components_) component->object_ = nullptr;
  for (const auto& child : children_) child->parent_ = nullptr;
}

Ref<SceneObject> SceneObject::addChild(const Text& name) {
  auto child = makeObject<SceneObject>(name);
  addChild(child);
  return child;
}

void SceneObject::addChild(const Keep<SceneObject>& child) {
  if (!child->isAlive()) return;
  if (!isAlive()) return child->destroy();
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
  copy->children_.reserve(children_.size());
  copy->components_.reserve(components_.size());
  return copy;
}

Keep<SceneObject> SceneObject::leaveParent() {
  Keep<SceneObject> self(this);
  if (!parent_) return self;
  std::erase(parent_->children_, self);
  parent_->relayout();
  parent_ = nullptr;
  return self;
}

void SceneObject::setParent(SceneObject& parent, bool keepWorldPlace) {
  auto world = toWorld();
  Vec2 worldSize = worldScale();
  parent.addChild(Keep<SceneObject>(this));
  if (!keepWorldPlace || !isAlive()) return;
  setWorldPosition(world.move);
  Vec2 above = parent.worldScale();
  setScale({above.x ? worldSize.x / above.x : 1, above.y ? worldSize.y / above.y : 1});
  auto turned = parent.toWorld().inverse() * world;
  float side = scale().x < 0 ? -1.f : 1.f,
        degrees = std::atan2(side * turned.b, side * turned.a) * 180 / static_cast<float>(M_PI);
  setRotation(std::abs(degrees) < 1e-3f ? 0 : degrees);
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
  siblings.insert(siblings.begin() + static_cast<ptrdiff_t>(std::min(index, siblings.size())), self);
  parent_->relayout();
  redraw();
}

void SceneObject::moveLast() { setSiblingIndex(parent_ ? parent_->children_.size() : 0); }

Ref<SceneObject> SceneObject::child(std::string_view wanted) const {
  for (const auto& child : children_)
    if (child->name == wanted) return child;
  return {};
}

Ref<SceneObject> SceneObject::find(std::string_view wanted) const {
  if (auto own = child(wanted)) return own;
  for (const auto& child : children_)
    if (auto found = child->find(wanted)) return found;
  return {};
}

void SceneObject::attach(const Keep<Component>& component, bool first) {
  component->object_ = this;
  if (!isAlive()) return component->destroyComponent();
  components_.insert(first ? components_.begin() : components_.end(), component);
  if (!active_) return;
  component->wake();
  component->switchTo(component->enabled_);
}

void SceneObject::setActive(bool active) {
  if (activeSelf_ == active) return;
  activeSelf_ = active;
  Keep<SceneObject> self(this);
  updateActive();
  relayout();
}

// Hooks may change the tree while it is switched, so it is walked over copies.
void SceneObject::updateActive() {
  bool active = activeSelf_ && isAlive() && (isRoot_ || (parent_ && parent_->active_));
  if (active == active_) return;
  active_ = active;
  Scene::current().needsDrawing = true;
  if (active) {
    for (const auto& component : List<Keep<Component>>(components_)) component->wake();
    for (const auto& component : List<Keep<Component>>(components_))
      if (active_) component->switchTo(component->enabled_);
  } else {
    for (const auto& component : List<Keep<Component>>(components_)) component->switchTo(false);
  }
  for (const auto& child : List<Keep<SceneObject>>(children_)) child->updateActive();
}

void SceneObject::destroy() {
  if (!isAlive() || isRoot_) return;
  auto self = leaveParent();
  redraw();
  markEnding();
  updateActive();
  Scene::current().dyingObjects_.push_back(self);
}

void SceneObject::destroyChildren() {
  for (const auto& child : List<Keep<SceneObject>>(children_)) child->destroy();
}

void SceneObject::markEnding() {
  setLife(life::ending);
  for (const auto& component : components_) component->markEnding();
  for (const auto& child : children_) child->markEnding();
}

void SceneObject::end() {
  for (const auto& component : List<Keep<Component>>(components_)) component->end();
  for (const auto& child : List<Keep<SceneObject>>(children_)) child->end();
  setLife(life::over);
  components_.clear();
  for (const auto& child : children_) child->parent_ = nullptr;
  children_.clear();
}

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

Vec2 SceneObject::size() const {
  Vec2 stretch = placement_.anchorMax - placement_.anchorMin;
  if (!parent_ || stretch == Vec2{}) return placement_.size;
  return parent_->size() * stretch + placement_.size;
}

void SceneObject::setSize(Vec2 size) {
  Vec2 stretch = placement_.anchorMax - placement_.anchorMin;
  Vec2 own = parent_ && stretch != Vec2{} ? size - parent_->size() * stretch : size;
  if (placement_.size == own) return;
  placement_.size = own;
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
  Vec2 full = size();
  Vec2 corner = full * placement_.pivot * -1;
  return {corner, corner + full};
}

void SceneObject::putBox(const Box& box) {
  setSize(box.size());
  setPosition(box.min + box.size() * placement_.pivot - anchorPoint());
}

Vec2 SceneObject::anchorPoint() const {
  if (!parent_) return {};
  Vec2 share = placement_.anchorMin + (placement_.anchorMax - placement_.anchorMin) * placement_.pivot;
  return (share - parent_->placement_.pivot) * parent_->size();
}

const Matrix& SceneObject::toWorld() const {
  if (placed_) return toWorld_;
  auto local = Matrix::of(anchorPoint() + placement_.position + shift_, placement_.rotation, placement_.scale);
  toWorld_ = parent_ ? parent_->toWorld() * local : local;
  placed_ = true;
  return toWorld_;
}

void SceneObject::setWorldPosition(Vec2 position) {
  setPosition((parent_ ? parent_->toWorld().inverse() * position : position) - anchorPoint() - shift_);
}

Vec2 SceneObject::worldScale() const {
  Vec2 scale = placement_.scale;
  for (const auto* place = parent_; place; place = place->parent_) scale = scale * place->placement_.scale;
  return scale;
}

void SceneObject::setSorting(int sorting) {
  sorting_ = sorting;
  redraw();
}

// A place that isn't known has no known places below it, so the walk ends there.
void SceneObject::moved() const {
  redraw();
  if (!placed_ && !children_.empty() &&
      std::none_of(children_.begin(), children_.end(), [](const auto& child) { return child->placed_; }))
    return;
  placed_ = false;
  for (const auto& child : children_) child->moved();
}

void SceneObject::redraw() const {
  if (active_) Scene::current().needsDrawing = true;
}

void SceneObject::relayout() const {
  for (const auto* place = this; place; place = place->parent_) place->needsLayout_ = true;
  Scene::current().needsLayout = true;
}
