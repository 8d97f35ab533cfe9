// An event to which other objects subscribe:
//
//   Action<int> levelChanged;
//   levelChanged.add(this, [this](int level) { ShowLevel(level); });      // subscribes until `this` is destroyed
//   levelChanged(5);                                                      // calls all handlers
//
// Handlers run in the order in which they were added. A call works on a copy of the list, so a handler may add
// or remove handlers, clear the event or destroy its own owner. If a handler throws, the exception is logged and
// the next handler runs.
#pragma once
#include <algorithm>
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
  // Copies nothing. If a record with events is assigned to another record, each keeps its own handlers.
  Action& operator=(const Action&) noexcept { return *this; }

  // Calls all handlers.
  void operator()(Args... args) const {
    auto handlers = handlers_;      // keeps this list, because a handler may replace handlers_
    if (!handlers) return;

    for (const auto& entry : *handlers) {
      if (entry.isOwnerGone()) continue;
      catchAndLog("event handler", [&] { entry.handler(args...); });
    }
  }

  // Subscribes without an owner: the handler stays until clear() removes all handlers.
  void add(Handler handler) { append({.handler = std::move(handler)}); }

  // Subscribes until `owner` is destroyed. An owner may have several handlers. If the same line of code adds its
  // lambda again, for example because Init() runs twice, the new handler replaces the old one.
  //
  // In a loop, each round would replace the handler of the round before. To keep them all, pass a different `id`
  // in each round. Any address will do, such as that of the list element.
  void add(Object* owner, Handler handler, const void* id = nullptr) {
    if (!id) id = &handler.target_type();  // each lambda has a type of its own
    remove(owner, id);
    append({.handler = std::move(handler), .owner = owner, .hasOwner = true, .id = id});
  }
  template <class Owner>
  void add(Owner* owner, void (Owner::*method)(Args...)) {
    add(owner, [owner, method](Args... args) { (owner->*method)(args...); }, key(method));
  }

  // Removes all handlers of this owner, and adds `handler` unless it is empty.
  void replace(Object* owner, Handler handler) {
    remove(owner);
    if (handler) add(owner, std::move(handler));
  }

  // Removes the handlers of all owners, and adds `handler` unless it is empty.
  void set(Handler handler) {
    clear();
    if (handler) add(std::move(handler));
  }
  void set(Object* owner, Handler handler) {
    clear();
    if (handler) add(owner, std::move(handler));
  }

  // Removes the handler that the owner has added with this id, or all handlers of the owner if no id is given.
  void remove(const Object* owner, const void* id = nullptr) {
    if (!has(owner, id)) return;

    auto entries = copyEntries();
    std::erase_if(*entries, [&](const Entry& entry) { return entry.matches(owner, id); });
    handlers_ = entries;
  }
  template <class Owner>
  void remove(Owner* owner, void (Owner::*method)(Args...)) {
    remove(owner, key(method));
  }
  void clear() { handlers_ = nullptr; }

  // Returns whether the owner has added a handler with this id, or any handler if no id is given.
  bool has(const Object* owner, const void* id = nullptr) const {
    if (!handlers_) return false;
    auto matches = [&](const Entry& entry) { return entry.matches(owner, id); };
    return std::any_of(handlers_->begin(), handlers_->end(), matches);
  }
  template <class Owner>
  bool has(const Owner* owner, void (Owner::*method)(Args...)) const {
    return has(owner, key(method));
  }
  bool empty() const {
    if (!handlers_) return true;
    return std::all_of(handlers_->begin(), handlers_->end(), [](const Entry& entry) { return entry.isOwnerGone(); });
  }
  explicit operator bool() const { return !empty(); }

  // Returns the `id` of a handler that was added as a method, such as `add(this, &ShopPopup::Show)`. The id
  // consists of the first bytes of the method pointer, because C++ can't convert the whole pointer to an address.
  template <class Method>
  static const void* key(Method method) {
    const void* id;
    static_assert(sizeof(method) >= sizeof(id));
    std::memcpy(&id, &method, sizeof(id));
    return id;
  }

 private:
  struct Entry {
    Handler handler;
    Ref<Object> owner;
    bool hasOwner = false;  // still true when the owner is gone
    const void* id = nullptr;

    bool isOwnerGone() const { return hasOwner && !owner.getUntilFrameEnd(); }
    // A handler whose owner is gone never matches, because a new object may have got the same address.
    bool matches(const Object* wantedOwner, const void* wantedId) const {
      if (!wantedOwner || owner != wantedOwner || isOwnerGone()) return false;
      return !wantedId || id == wantedId;
    }
  };
  using Entries = std::vector<Entry>;

  void append(Entry entry) {
    // While the handlers are being called, operator() also holds the list and goes through it. So it must not
    // change.
    bool isCallRunning = handlers_.use_count() > 1;
    // A copy leaves out the handlers whose owner is gone. Without this, the list could grow for ever.
    bool isFull = handlers_ && handlers_->size() == handlers_->capacity();
    if (!handlers_ || isCallRunning || isFull) handlers_ = copyEntries();

    handlers_->push_back(std::move(entry));
  }

  // Returns a copy of the list, without the handlers whose owner is gone.
  std::shared_ptr<Entries> copyEntries() const {
    auto entries = std::make_shared<Entries>();
    if (!handlers_) return entries;

    for (const auto& entry : *handlers_)
      if (!entry.isOwnerGone()) entries->push_back(entry);
    return entries;
  }

  // Null if there are no handlers. If a handler is added or removed while the handlers are being called, the list
  // is replaced by a changed copy, so that the call can go on with the old list.
  std::shared_ptr<Entries> handlers_;
};
