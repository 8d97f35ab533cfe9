// Releases something exactly once, also when several threads ask at the same time.
#pragma once
#include <mutex>
#include <utility>

namespace Pellion {
class Disposable {
 public:
  virtual ~Disposable() = default;
  static Disposable& Empty();                    // releases nothing

  // What the release throws comes out of the first call; it counts as done all the same.
  virtual void Dispose() {
    std::lock_guard held(_lock);
    if (!std::exchange(_disposed, true)) OnDispose();
  }

 protected:
  virtual void OnDispose() = 0;

 private:
  std::recursive_mutex _lock;
  bool _disposed = false;
};

inline Disposable& Disposable::Empty() {
  struct EmptyDisposable : Disposable {
    void OnDispose() override {}
  };
  static EmptyDisposable empty;
  return empty;
}
}  // namespace Pellion
