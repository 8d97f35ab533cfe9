// Disposable is the base of classes that have to release something exactly once. Override OnDispose() for that.
// Dispose() may be called several times, and by several threads at the same time.
#pragma once
#include <mutex>
#include <utility>

namespace Pellion {
class Disposable {
 public:
  virtual ~Disposable() = default;

  // Calls OnDispose() the first time, and does nothing afterwards, even if OnDispose() has thrown an exception.
  virtual void Dispose() {
    std::lock_guard lock(_lock);
    if (_disposed) return;

    _disposed = true;
    OnDispose();
  }

  static Disposable& Empty();            // has nothing to release

 protected:
  virtual void OnDispose() = 0;

 private:
  std::recursive_mutex _lock;            // recursive, because OnDispose() may call Dispose()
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
