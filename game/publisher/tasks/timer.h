// Whether something is still valid, by the wall clock. Nothing happens when its time runs out until somebody asks.
#pragma once
#include "engine/core/clock.h"
#include "game/publisher/factories.h"

namespace Pellion {
class Timer {
 public:
  explicit Timer(double seconds) { Initialize(seconds); }
  bool IsWorking() const { return gameClock.wall() < _threshold; }
  bool IsElapsed() const { return !IsWorking(); }
  void Reset() { Initialize(_duration); }

 private:
  void Initialize(double seconds) {
    _duration = seconds;
    _threshold = gameClock.wall() + seconds;
  }

  double _duration, _threshold;
};

struct IExpiration {
  virtual ~IExpiration() = default;
  virtual bool IsExpired() const = 0;
};

template <bool isExpired>
struct FixedExpiration : IExpiration, InstanceTemplate<FixedExpiration<isExpired>, const IExpiration> {
  bool IsExpired() const override { return isExpired; }
};
using Expired = FixedExpiration<true>;
using Never = FixedExpiration<false>;

class Lifetime : public IExpiration {
 public:
  explicit Lifetime(double seconds) : _timer(seconds) {}
  bool IsExpired() const override { return _timer.IsElapsed(); }

 private:
  Timer _timer;
};

struct IAvailability {
  virtual ~IAvailability() = default;
  virtual bool IsUndefined() const = 0;
  virtual bool IsAvailable() const = 0;
};

template <bool isUndefined, bool isAvailable>
struct FixedAvailability : IAvailability,
                           InstanceTemplate<FixedAvailability<isUndefined, isAvailable>, const IAvailability> {
  bool IsUndefined() const override { return isUndefined; }
  bool IsAvailable() const override { return isAvailable; }
};
using Available = FixedAvailability<false, true>;
using Unavailable = FixedAvailability<false, false>;
using Undefined = FixedAvailability<true, false>;

// Available for a while; after that nobody knows.
class Temporary : public IAvailability {
 public:
  explicit Temporary(double seconds) : _expiration(seconds) {}
  bool IsUndefined() const override { return _expiration.IsElapsed(); }
  bool IsAvailable() const override { return _expiration.IsWorking(); }

 private:
  Timer _expiration;
};
}  // namespace Pellion
