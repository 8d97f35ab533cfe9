// Things with a life of their own: scene objects, their components, controllers. They are made with makeObject<T>() (or
// by the scene), kept by Keep<T>, and everybody else holds a Ref<T>, which notices when they end.
#pragma once
#include "engine/core/base.h"

class Object;

namespace life {
enum State : uint8_t {
  alive,
  ending,  // destroyed in this frame: references test false, reaching through them still works
  over,  // reaching through a reference throws MissingReference
};

// What references know of an object; outlives it.
struct Record {
  Object* object;
  int keepers = 0;
  int references = 0;
  State state = alive;
  bool onHeap = false;

  void dropReference() {
    if (--references == 0 && !object) delete this;
  }
};

// Tells whose field lies at an address ("ShopPopup._title"), or nothing; the scene knows that.
extern Text (*nameField)(const void* address);
}  // namespace life

class Object {
 public:
  Object(const Object&) = delete;
  Object& operator=(const Object&) = delete;
  virtual ~Object();

  bool isAlive() const { return life_->state == life::alive; }
  life::Record* life() const { return life_; }

  // Held by whoever needs the memory itself: the scene, a running task.
  void keep() { ++life_->keepers; }
  void release();

 protected:
  Object();
  void setLife(life::State state) { life_->state = state; }

 private:
  life::Record* life_;
};

// Keeps an object's memory.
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

// Knows an object without keeping it. False from the moment the object is destroyed.
template <class T>
class Ref {
 public:
  Ref() = default;
  Ref(std::nullptr_t) {}
  Ref(T* object) : object_(object), life_(object ? object->life() : nullptr) { hold(); }
  Ref(T& object) : Ref(&object) {}
  Ref(const Ref& other) : object_(other.object_), life_(other.life_) { hold(); }
  Ref(Ref&& other) noexcept
      : object_(std::exchange(other.object_, nullptr)), life_(std::exchange(other.life_, nullptr)) {}
  template <class U>
    requires std::is_convertible_v<U*, T*>
  Ref(const Ref<U>& other) : Ref(static_cast<T*>(other.evenEnding())) {}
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
  T* get() const { return *this ? object_ : nullptr; }  // null from destroy() on
  T* evenEnding() const {
    return life_ && life_->state != life::over ? object_ : nullptr;
  }  // null after its last frame
  bool isGone() const { return life_ && life_->state != life::alive; }  // it had one, which has been destroyed
  T* operator->() const {
    if (!life_ || life_->state == life::over) throwMissing(typeid(T*), this);
    return object_;
  }
  T& operator*() const { return *operator->(); }

  bool operator==(const Ref& other) const { return life_ == other.life_ && object_ == other.object_; }
  bool operator==(const T* other) const { return object_ == other; }
  bool operator==(std::nullptr_t) const { return !*this; }

 private:
  void hold() {
    if (life_) ++life_->references;
  }

  T* object_ = nullptr;
  life::Record* life_ = nullptr;
};
