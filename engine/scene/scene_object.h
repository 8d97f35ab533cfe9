// An object in the scene. Objects form a tree. Each has a rectangle that is placed in its parent's rectangle, and
// components that give it a look or a behaviour:
//
//   auto box = parent.addChild("box");
//   box->setSize({200, 100});
//   box->add<Image>()->setSprite(sprite);
//
// y goes up. In the user interface, one unit is one pixel of the design, which is 1080 x 1920 pixels large. In
// the world one unit is 64 of these pixels.
#pragma once
#include "engine/core/object.h"
#include "engine/core/vector.h"

class Component;
class Scene;

// Where an object's rectangle lies in the rectangle of its parent.
//
// The anchors are points in the parent's rectangle: {0, 0} is its lower left corner, {1, 1} its upper right one.
// If both anchors are the same, the rectangle has a fixed `size`. If they differ, the rectangle also grows with
// the parent: its size is the distance between the anchors plus `size`.
//
// The pivot is a point in the object's own rectangle: {0.5, 0.5} is its middle. The object is rotated and scaled
// around it. `position` is the distance from the anchors to the pivot.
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

  // Destroys the object with all that is below it. It leaves the tree at once, and its memory is released at
  // the end of the frame.
  void destroy();
  void destroyChildren();

  // ---- Parent and children

  SceneObject* parent() const { return parent_; }
  const List<Keep<SceneObject>>& children() const { return children_; }  // drawn in this order, the last one on top
  Ref<SceneObject> addChild(const Text& name = "");
  // Moves `child` from its old parent to this object. Its placement stays the same, so its position on the screen
  // may change.
  void addChild(Keep<SceneObject> child);
  // Moves this object to another parent. With `keepWorldPlace` it keeps its place, size and rotation
  // on the screen.
  void setParent(SceneObject& parent, bool keepWorldPlace = false);
  size_t siblingIndex() const;
  void setSiblingIndex(size_t index);
  void moveFirst() { setSiblingIndex(0); }
  void moveLast();
  Ref<SceneObject> child(std::string_view name) const;  // searches the direct children
  Ref<SceneObject> find(std::string_view name) const;   // searches everything below
  // Returns a new object with the same name and placement, but without components, children and parent.
  Keep<SceneObject> bareCopy() const;

  // ---- Components
  //
  // T is the class of the component, or one of its base classes. If no component is found, the result is empty.
  // Inactive objects are searched only if `alsoHidden` is true.

  template <class T>
  Ref<T> get() const;  // of this object
  template <class T>
  Ref<T> add();
  template <class T>
  Ref<T> getOrAdd();
  template <class T>
  Ref<T> first(bool alsoHidden = false) const;  // of this object, or else of the objects below
  template <class T>
  List<Ref<T>> all(bool alsoHidden = false) const;  // of this object and all objects below
  template <class T>
  Ref<T> above() const;  // of this object, or else of the nearest parent
  // Adds a component that exists already. With `comesFirst`, it becomes the first component of the object, so that
  // its functions are called before those of the others.
  void attach(const Keep<Component>& component, bool comesFirst = false);
  const List<Keep<Component>>& components() const { return components_; }

  // ---- Activity
  //
  // An object is active if it and all its parents are switched on. Only active objects are seen, and only their
  // components run.

  void setActive(bool active);
  bool isActiveSelf() const { return activeSelf_; }  // whether this object is switched on
  bool isActive() const { return active_; }

  // ---- The rectangle, in the parent's units

  const Placement& placement() const { return placement_; }
  void place(const Placement& placement);
  Vec2 position() const { return placement_.position; }
  void setPosition(Vec2 position);
  Vec2 localPosition() const { return anchorPoint() + placement_.position; }  // from the parent's pivot
  void setLocalPosition(Vec2 position) { setPosition(position - anchorPoint()); }
  // Moves the object on the screen, but leaves position() as it is. Animations use this, because a layout would
  // undo a change of the position.
  Vec2 shift() const { return shift_; }
  void setShift(Vec2 shift);
  // The size of the rectangle. If the anchors differ, it is the distance between them plus Placement::size.
  Vec2 size() const;
  void setSize(Vec2 size);
  Vec2 scale() const { return placement_.scale; }
  void setScale(Vec2 scale);
  void setScale(float scale) { setScale({scale, scale}); }
  float rotation() const { return placement_.rotation; }
  void setRotation(float degrees);
  // Returns the object's rectangle in its own coordinates, where the pivot is at {0, 0}.
  Box box() const;
  // Sets position and size, so that the rectangle covers `box`, which is given in the parent's coordinates.
  void putBox(const Box& box);

  // ---- World coordinates, which are the same for all objects

  const Matrix& toWorld() const;  // transforms points of this object
  Vec2 worldPosition() const { return toWorld().move; }
  void setWorldPosition(Vec2 position);
  Vec2 worldScale() const;
  Box worldBox() const { return toWorld().around(box()); }

  // ---- Drawing and layout

  // The order in which siblings are drawn: one with a higher number is drawn over those with lower ones, even if it
  // comes earlier in the list of children. Usually 0.
  int sorting() const { return sorting_; }
  void setSorting(int sorting);

  // Call this if the look of a component has changed.
  void redraw() const;
  // Call this if a component needs more or less room than before, so that the layouts around it must run again.
  void relayout() const;

  // Only the layout system uses the functions below.
  bool needsLayout() const { return needsLayout_; }  // relayout() was called here or below since markLaidOut()
  void markLaidOut() const {
    needsLayout_ = false;
    laidOutSize_ = size();
  }
  Vec2 laidOutSize() const { return laidOutSize_; }  // the size at the time of the last markLaidOut()

 private:
  friend class Scene;
  friend class Component;

  // ---- The tree and the life of the object

  Keep<SceneObject> leaveParent();
  void updateActive();
  void activateComponents();
  void deactivateComponents();
  void markEnding();
  void end();
  template <class T>
  void collect(List<Ref<T>>& found, bool alsoHidden) const;

  SceneObject* parent_ = nullptr;
  List<Keep<SceneObject>> children_;
  List<Keep<Component>> components_;
  bool activeSelf_ = true;
  bool active_ = false;
  bool isRoot_ = false;

  // ---- The rectangle and its place in the world

  Vec2 anchorPoint() const;
  Vec2 sizeFromParent() const;
  void moved() const;

  Placement placement_;
  Vec2 shift_;
  int sorting_ = 0;
  mutable Matrix toWorld_;             // cached by toWorld()
  mutable bool isWorldKnown_ = false;  // toWorld_ is up to date
  mutable bool needsLayout_ = true;
  mutable Vec2 laidOutSize_;
};
