// ApplicationIdentity finds out the id by which the publisher's services recognise this device in all of its games:
//
//   OperationResult<Text> identity = co_await Pellion::ApplicationIdentity::RequestAsync();
//
// The request asks a plug-in of the phone, three times if necessary. If the plug-in gives no id, the result is the
// id that Const::UniqueIdentifier() returns. So the request always succeeds in the end.
#pragma once
#include "engine/core/action.h"
#include "engine/task/waits.h"
#include "game/publisher/operation_result.h"

namespace Pellion {
using IdentityResult = OperationResult<Text>;

// Times are in seconds.
struct IdentityOptions {
  double Timeout = 0.5;                  // for each attempt
  Cancellation Token;
  double RetryInterval = 0.1;
  int RetryAttempts = 3;
};

class ApplicationIdentity {
 public:
  static constexpr const char* Version = "3.0.0";

  static Task<IdentityResult> RequestAsync(IdentityOptions options = {});
  static inline Action<const IdentityResult&> Completed;         // called at the end of each request

  static void PrintVersion();

 private:
  static Task<IdentityResult> RetrieveAsync(IdentityOptions options);
};

// ---- Used only by ApplicationIdentity
//
// Each platform has a class of its own that finds out the id. At present, AndroidIdentity is the only one.

// The base of the classes that find out the id of the device.
class IApplicationIdentity : public Object {
 public:
  virtual Task<IdentityResult> RequestAsync(Cancellation token, double timeout) = 0;
};

// Doesn't ask the phone's plug-in, but returns the id that Const::UniqueIdentifier() returns.
class RegularIdentity : public IApplicationIdentity {
 public:
  Task<IdentityResult> RequestAsync(Cancellation token, double timeout) override;
};

// Asks the phone's plug-in once for the id of the device.
class AndroidIdentity : public IApplicationIdentity {
 public:
  Task<IdentityResult> RequestAsync(Cancellation token, double timeout) override;

  // Returns false for an id that contains only zeros and dashes. Phones send that if the user keeps his id private.
  static bool IsValid(Text id);

 private:
  bool _isAsking = false;
};

// Passes each request on to the class that is made for this platform, such as AndroidIdentity. A new request
// cancels the previous one.
class PlatformIdentity : public IApplicationIdentity {
 public:
  Task<IdentityResult> RequestAsync(Cancellation token, double timeout) override;

 private:
  static Keep<IApplicationIdentity> Create() { return makeObject<AndroidIdentity>(); }

  Cancellation _source;                  // of the latest request
};
}  // namespace Pellion
