// By what the publisher's services know this device in all of its games. The phone is asked a few times; when it
// doesn't say, the device's own id serves, so everybody who asks ends with one.
#pragma once
#include "engine/core/action.h"
#include "engine/task/waits.h"
#include "game/publisher/operation_result.h"

namespace Pellion {
using IdentityResult = OperationResult<Text>;

class IApplicationIdentity : public Object {
 public:
  virtual Task<IdentityResult> RequestAsync(Cancellation token, double timeout) = 0;
};

// The device's own id, at once.
class RegularIdentity : public IApplicationIdentity {
 public:
  Task<IdentityResult> RequestAsync(Cancellation token, double timeout) override;
};

// One question to the phone's plug-in.
class AndroidIdentity : public IApplicationIdentity {
 public:
  Task<IdentityResult> RequestAsync(Cancellation token, double timeout) override;
  // A phone that withholds its id answers with zeros and dashes.
  static bool IsValid(Text id);

 private:
  bool _isAsking = false;
};

// Asks in the way of this build's platform. A new question ends the one before.
class PlatformIdentity : public IApplicationIdentity {
 public:
  Task<IdentityResult> RequestAsync(Cancellation token, double timeout) override;

 private:
  static Keep<IApplicationIdentity> Create() { return makeObject<AndroidIdentity>(); }

  Cancellation _source;
};

// In seconds.
struct IdentityOptions {
  double Timeout = 0.5;                          // of one attempt
  Cancellation Token;
  double RetryInterval = 0.1;
  int RetryAttempts = 3;
};

class ApplicationIdentity {
 public:
  static constexpr const char* Version = "3.0.0";
  static inline Action<const IdentityResult&> Completed;

  static void PrintVersion();
  static Task<IdentityResult> RequestAsync(IdentityOptions options = {});

 private:
  static Task<IdentityResult> RetrieveAsync(IdentityOptions options);
};
}  // namespace Pellion
