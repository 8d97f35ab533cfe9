// An event that others can join. Handlers run in joining order over a snapshot, so a handler may leave, join again,
// clear the event or end its owner while it runs. What a handler throws ends that handler alone and is logged.
#pragma once
#include <cstring>
#include <functional>

#include "engine/core/log.h"
#include "engine/core/object.h"

template <class... Args>
class Action {
 public:
  using Handler = std::function<void(Args...)>;

  Action() = default;
  Action(const Action&) = delete;
  // An object that takes over the values of another keeps its own listeners.
  Action& operator=(const Action&) noexcept { return *this; }

  // Joins for good, or until clear().
  void add(Handler handler) { join({std::move(handler)}); }
  // Joins until `owner` is gone, beside its other handlers. One lambda or method joins once for an owner: written in an
  // Init() that runs again, it takes its own place. To join with the same lambda several times, as in a loop, give each
  // a `name`.
  void add(Object* owner, Handler handler, const void* name = nullptr) {
    if (!name) name = &handler.target_type();
    remove(owner, name);
    join({std::move(handler), owner, name, true});
  }
  // In place of all handlers of this owner; those of others stay.
  void replace(Object* owner, Handler handler) {
    remove(owner);
    if (handler) add(owner, std::move(handler));
  }
  template <class Owner>
  void add(Owner* owner, void (Owner::*method)(Args...)) {
    add(owner, [owner, method](Args... args) { (owner->*method)(args...); }, key(method));
  }

  // Without a name: all handlers of this owner.
  void remove(const Object* owner, const void* name = nullptr) {
    change(
        [&](auto& handlers) { std::erase_if(handlers, [&](const Entry& entry) { return entry.isOf(owner, name); }); });
  }
  template <class Owner>
  void remove(Owner* owner, void (Owner::*method)(Args...)) {
    remove(owner, key(method));
  }

  bool has(const Object* owner, const void* name = nullptr) const {
    if (handlers_)
      for (const auto& entry : *handlers_)
        if (entry.isOf(owner, name)) return true;
    return false;
  }
  template <class Owner>
  bool has(const Owner* owner, void (Owner::*method)(Args...)) const {
    return has(owner, key(method));
  }
  // Names a method, as the `name` of a handler that calls it.
  template <class Method>
  static const void* key(Method method) {
    const void* name;
    static_assert(sizeof(method) >= sizeof(name));
    std::memcpy(&name, &method, sizeof(name));
    return name;
  }

  // Only this handler from now on.
  void set(Handler handler) {
    clear();
    if (handler) add(std::move(handler));
  }
  void set(Object* owner, Handler handler) {
    clear();
    if (handler) add(owner, std::move(handler));
  }
  void clear() { handlers_ = nullptr; }
  bool empty() const {
    if (handlers_)
      for (const auto& entry : *handlers_)
        if (!entry.hasLeft()) return false;
    return true;
  }
  explicit operator bool() const { return !empty(); }

  void operator()(Args... args) const {
    auto handlers = handlers_;
    if (!handlers) return;
    for (const auto& entry : *handlers) {
      if (entry.hasLeft()) continue;
      guarded("event handler", [&] { entry.run(args...); });
    }
  }

 private:
  struct Entry {
    Handler run;
    Ref<Object> owner;
    const void* name = nullptr;
    bool owned = false;
    Entry(Handler run) : run(std::move(run)) {}
    Entry(Handler run, Object* owner, const void* name, bool owned)
        : run(std::move(run)), owner(owner), name(name), owned(owned) {}

    bool hasLeft() const { return owned && !owner.evenEnding(); }
    // Another object may have the address of one that is gone.
    bool isOf(const Object* other, const void* wanted) const {
      return other && owner.evenEnding() == other && (!wanted || name == wanted);
    }
  };

  void join(Entry entry) {
    change([&](auto& handlers) { handlers.push_back(std::move(entry)); });
  }
  template <class Change>
  void change(const Change& apply) {
    auto next = std::make_shared<std::vector<Entry>>();
    if (handlers_)
      for (const auto& entry : *handlers_)
        if (!entry.hasLeft()) next->push_back(entry);
    apply(*next);
    handlers_ = next;
  }

  std::shared_ptr<const std::vector<Entry>> handlers_;
};
