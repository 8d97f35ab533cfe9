// Object is the base class of scene objects, components and controllers. Code refers
// to such an object in two ways:
//
//   Keep<Fighter> fighter = makeObject<Fighter>();      // owns the object: its memory lives as long as any Keep
//   Ref<Fighter> target = fighter;                      // doesn't own the object, but notices when it is destroyed
//   if (target) target->hit();
//
// The scene owns its objects, so nearly all other code uses Ref. An object of the
// scene is destroyed in two steps:
// 1. After destroy(), `if (target)` is false. `target->` still works until the end of the frame, so that the function
//    that has called destroy() can finish.
// 2. After the end of the frame, `target->` throws MissingReference.
#pragma once
#include "engine/core/base.h"

class Object;

namespace life {
enum State : uint8_t {
  alive,
  ending,      // destroyed in this frame: a Ref tests as false, but `->` still works
  over,        // `->` throws MissingReference
};

// Tells every Ref to an object whether the object still exists. The record is deleted when both the
// object and its last Ref are gone.
struct Record {
  Object* object;          // null once the object's memory is gone
  int keepers = 0;         // how many Keeps there are
  int references = 0;      // how many Refs there are
  State state = alive;
  bool onHeap = false;     // made by makeObject: the last Keep deletes the object

  void dropReference() {
    --references;
    if (references == 0 && !object) delete this;
  }
};

// A function that returns the name of the component's field at this address, such as "ShopPopup._title". If no
// component has a field there, the text is empty. The scene sets this function, and throwMissing() calls it.
extern Text (*nameField)(const void* address);
}  // namespace life

class Object {
 public:
  Object(const Object&) = delete;
  Object& operator=(const Object&) = delete;
  virtual ~Object();

  bool isAlive() const { return life_->state == life::alive; }

  // Only Keep and Ref use the functions below.
  life::Record* life() const { return life_; }
  void keep() { ++life_->keepers; }
  void release();

 protected:
  Object();
  void setLife(life::State state) { life_->state = state; }

 private:
  life::Record* life_;
};

// Owns an object, like std::shared_ptr: the object is deleted together with its last Keep. The scene keeps its
// objects in this way, and a running task keeps the object that it belongs to.
template <class T>
class Keep {
 public:
  Keep() = default;
  Keep(std::nullptr_t) {}
  explicit Keep(T* object) : object_(object) {
    if (object_) object_->keep();
  }
  Keep(const Keep& other) : Keep(other.object_) {}
  template <class U>
    requires std::is_convertible_v<U*, T*>
  Keep(const Keep<U>& other) : Keep(static_cast<T*>(other.get())) {}
  Keep(Keep&& other) noexcept : object_(std::exchange(other.object_, nullptr)) {}
  Keep& operator=(Keep other) noexcept {
    std::swap(object_, other.object_);
    return *this;
  }
  ~Keep() {
    if (object_) object_->release();
  }

  T* get() const { return object_; }
  T& operator*() const { return *operator->(); }
  T* operator->() const {
    if (!object_) throwMissing(typeid(T*));
    return object_;
  }
  explicit operator bool() const { return object_; }
  bool operator==(const Keep&) const = default;

 private:
  T* object_ = nullptr;
};

template <class T, class... Args>
Keep<T> makeObject(Args&&... args) {
  auto* object = new T(std::forward<Args>(args)...);
  object->life()->onHeap = true;
  return Keep<T>(object);
}

// Refers to an object without owning it. `if (ref)` is false if the Ref is empty or its object has been destroyed.
template <class T>
class Ref {
 public:
  Ref() = default;
  Ref(std::nullptr_t) {}
  Ref(T* object) : object_(object), life_(object ? object->life() : nullptr) { countReference(); }
  Ref(T& object) : Ref(&object) {}
  Ref(const Ref& other) : object_(other.object_), life_(other.life_) { countReference(); }
  Ref(Ref&& other) noexcept
      : object_(std::exchange(other.object_, nullptr)), life_(std::exchange(other.life_, nullptr)) {}
  template <class U>
    requires std::is_convertible_v<U*, T*>
  Ref(const Ref<U>& other) : Ref(static_cast<T*>(other.getUntilFrameEnd())) {}
  template <class U>
    requires std::is_convertible_v<U*, T*>
  Ref(const Keep<U>& other) : Ref(static_cast<T*>(other.get())) {}
  Ref& operator=(Ref other) noexcept {
    std::swap(object_, other.object_);
    std::swap(life_, other.life_);
    return *this;
  }
  ~Ref() {
    if (life_) life_->dropReference();
  }

  explicit operator bool() const { return life_ && life_->state == life::alive; }

  // Throws MissingReference if the Ref is empty, or if its object was destroyed in an earlier frame.
  T* operator->() const {
    if (!isReachable()) throwMissing(typeid(T*), this);
    return object_;
  }
  T& operator*() const { return *operator->(); }

  // Returns the object, or null as soon as it has been destroyed.
  T* get() const { return *this ? object_ : nullptr; }
  // Returns the object until the end of the frame in which it was destroyed, then null.
  T* getUntilFrameEnd() const { return isReachable() ? object_ : nullptr; }
  // Returns true if there was an object and it has been destroyed. An empty Ref returns false.
  bool isGone() const { return life_ && life_->state != life::alive; }

  bool operator==(const Ref& other) const { return life_ == other.life_ && object_ == other.object_; }
  bool operator==(const T* other) const { return object_ == other; }
  bool operator==(std::nullptr_t) const { return !*this; }

 private:
  bool isReachable() const { return life_ && life_->state != life::over; }
  void countReference() {
    if (life_) ++life_->references;
  }

  T* object_ = nullptr;
  life::Record* life_ = nullptr;
};
