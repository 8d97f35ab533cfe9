// A place in the scene: it has a parent, children in drawing order, components, and a rectangle. Interface and world
// share one space: y up, one world unit = 64 pixels of the 1080 × 1920 design; inside the interface the unit is the
// pixel.
#pragma once
#include "engine/core/object.h"
#include "engine/core/vector.h"

class Component;
class Scene;

// Where a rectangle lies in its parent's. The pivot's place is `position`, seen from the point that the anchors name;
// anchors apart from each other stretch the rectangle with the parent, and `size` is then what it has beyond that.
struct Placement {
  Vec2 anchorMin{0.5f, 0.5f}, anchorMax{0.5f, 0.5f}, pivot{0.5f, 0.5f};
  Vec2 position, size, scale{1, 1};
  float rotation = 0;
};

class SceneObject : public Object {
 public:
  explicit SceneObject(Text name = "");
  ~SceneObject() override;

  Text name;

  // The tree. Destroyed children count no longer from the moment of destroy().
  SceneObject* parent() const { return parent_; }
  const List<Keep<SceneObject>>& children() const { return children_; }
  Ref<SceneObject> addChild(const Text& name = "");
  void addChild(const Keep<SceneObject>& child);  // as it is, at the end; never a destroyed one
  Keep<SceneObject> bareCopy() const;  // without components, children and parent
  void setParent(SceneObject& parent, bool keepWorldPlace = false);
  size_t siblingIndex() const;
  void setSiblingIndex(size_t index);
  void moveFirst() { setSiblingIndex(0); }
  void moveLast();
  Ref<SceneObject> child(std::string_view name) const;  // a direct one
  Ref<SceneObject> find(std::string_view name) const;  // anywhere below
  void destroy();
  void destroyChildren();

  // Components, by class or base class.
  template <class T>
  Ref<T> get() const;
  template <class T>
  Ref<T> add();
  template <class T>
  Ref<T> getOrAdd();
  template <class T>
  Ref<T> first(bool alsoHidden = false) const;  // here or below, depth first
  template <class T>
  List<Ref<T>> all(bool alsoHidden = false) const;
  template <class T>
  Ref<T> above() const;  // here or the nearest above
  void attach(const Keep<Component>& component, bool first = false);
  const List<Keep<Component>>& components() const { return components_; }

  // Its own switch, and whether it is active with all its parents.
  void setActive(bool active);
  bool isActiveSelf() const { return activeSelf_; }
  bool isActive() const { return active_; }

  // The rectangle, in the parent's units.
  const Placement& placement() const { return placement_; }
  void place(const Placement& placement);
  Vec2 position() const { return placement_.position; }
  void setPosition(Vec2 position);
  Vec2 localPosition() const { return anchorPoint() + placement_.position; }  // seen from the parent's pivot
  void setLocalPosition(Vec2 position) { setPosition(position - anchorPoint()); }
  // Shows it and takes its touches this far from its place: motion that layouts neither see nor undo.
  Vec2 shift() const { return shift_; }
  void setShift(Vec2 shift);
  Vec2 size() const;  // as laid out
  void setSize(Vec2 size);  // whatever the anchors
  Vec2 scale() const { return placement_.scale; }
  void setScale(Vec2 scale);
  void setScale(float scale) { setScale({scale, scale}); }
  float rotation() const { return placement_.rotation; }
  void setRotation(float degrees);
  Box box() const;  // in its own space, the pivot at 0 0
  void putBox(const Box& box);  // its rectangle in the parent's space, unscaled

  const Matrix& toWorld() const;
  Vec2 worldPosition() const { return toWorld().move; }
  void setWorldPosition(Vec2 position);
  Vec2 worldScale() const;
  Box worldBox() const { return toWorld().around(box()); }

  // Drawn among its siblings' contents by this number first, then in order; 0 is the normal layer.
  int sorting() const { return sorting_; }
  void setSorting(int sorting);

  // Its look has changed: the next frame draws anew.
  void redraw() const;
  // Something in its rectangle or among its children has changed: layouts above run again.
  void relayout() const;
  // Whether that happened here or below since the last laidOut().
  bool needsLayout() const { return needsLayout_; }
  void laidOut() const { needsLayout_ = false, laidOutSize_ = size(); }
  Vec2 laidOutSize() const { return laidOutSize_; }

 private:
  friend class Scene;
  friend class Component;

  template <class T>
  void collect(List<Ref<T>>& found, bool alsoHidden) const;
  void moved() const;
  void updateActive();
  void markEnding();
  void end();
  Keep<SceneObject> leaveParent();
  Vec2 anchorPoint() const;

  SceneObject* parent_ = nullptr;
  List<Keep<SceneObject>> children_;
  List<Keep<Component>> components_;
  Placement placement_;
  Vec2 shift_;
  mutable Matrix toWorld_;
  mutable bool placed_ = false;  // toWorld_ is up to date
  bool activeSelf_ = true;
  bool active_ = false;
  bool isRoot_ = false;
  mutable bool needsLayout_ = true;
  mutable Vec2 laidOutSize_;
  int sorting_ = 0;
};
