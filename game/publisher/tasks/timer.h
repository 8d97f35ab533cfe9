// Classes for things that are valid for a limited time. They have no callback, so ask them whether the time is
// over:
//
//   Timer timer(5);
//   if (timer.IsElapsed()) Reload();                   // 5 seconds have passed
//
//   Ptr<IExpiration> offer = make<Lifetime>(5);
//   if (offer->IsExpired()) Hide();
//
// IAvailability works in the same way as IExpiration, but has a third answer: it isn't known whether the thing is
// available.
#pragma once
#include "engine/core/clock.h"
#include "game/publisher/factories.h"

namespace Pellion {
class Timer {
 public:
  explicit Timer(double seconds) { Initialize(seconds); }
  bool IsWorking() const { return gameClock.wall() < _threshold; }
  bool IsElapsed() const { return !IsWorking(); }
  void Reset() { Initialize(_duration); }        // starts it again with the same duration

 private:
  void Initialize(double seconds) {
    _duration = seconds;
    _threshold = gameClock.wall() + seconds;
  }

  double _duration;
  double _threshold;                     // the end, by the wall clock
};

// Answers whether something has expired. The class Lifetime changes its answer after some seconds. The class
// Expired always answers yes, and Never always no.
struct IExpiration {
  virtual ~IExpiration() = default;
  virtual bool IsExpired() const = 0;
};

// All objects of this class give the same answer. So you needn't create one: Instance() returns an object that
// everybody can share.
template <bool isExpired>
struct FixedExpiration : IExpiration, InstanceTemplate<FixedExpiration<isExpired>, const IExpiration> {
  bool IsExpired() const override { return isExpired; }
};
using Expired = FixedExpiration<true>;
using Never = FixedExpiration<false>;

// Expires after some seconds.
class Lifetime : public IExpiration {
 public:
  explicit Lifetime(double seconds) : _timer(seconds) {}
  bool IsExpired() const override { return _timer.IsElapsed(); }

 private:
  Timer _timer;
};

// Answers whether something is available. The class Temporary changes its answer after some seconds. The classes
// Available, Unavailable and Undefined always give the same answer.
struct IAvailability {
  virtual ~IAvailability() = default;
  virtual bool IsUndefined() const = 0;  // it isn't known whether it is available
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

// Available for some seconds, and undefined afterwards.
class Temporary : public IAvailability {
 public:
  explicit Temporary(double seconds) : _timer(seconds) {}
  bool IsUndefined() const override { return _timer.IsElapsed(); }
  bool IsAvailable() const override { return _timer.IsWorking(); }

 private:
  Timer _timer;
};
}  // namespace Pellion
