#include "game/publisher/identity/application_identity.h"

#include <mutex>

#include "engine/core/text.h"
#include "engine/device/device.h"
#include "game/core/const.h"
#include "game/core/singleton.h"
#include "game/publisher/tasks/link_to.h"
#include "game/publisher/tasks/tasks.h"

namespace Pellion {
namespace {
constexpr const char* providerClass = "com.pellion.application.identity.provider.AppIdProvider";

// The log gets this message if there is no plug-in that knows the device's id. The brackets after `_activity` and
// `_provider` are for the names of two parts of the plug-in, so they are empty.
constexpr const char* noProviderMessage = "Failed to initialize [AndroidIdentity] - [_activity]: [], [_provider]: []]";

void Log(const Text& text) { logInfo("[ApplicationIdentity]: " + text); }

// Receives the answer of the plug-in, which may call onSuccess() and onError() on any thread, and more than once.
// Only the first call counts. The game calls Result() in each frame until there is an answer.
class AppSetIdCallback {
 public:
  void onSuccess(const Text& id) {
    if (AndroidIdentity::IsValid(id)) SetResult(IdentityResult{id});
    else SetResult(IdentityResult::Failure("Invalid identity [" + id + "] received"));
  }
  void onError(const Text& error) {
    bool hasText = !trimmed(error).empty();
    SetResult(IdentityResult::Failure(hasText ? error : "Unknown error"));
  }

  // Returns nothing until the plug-in has answered.
  std::optional<IdentityResult> Result() {
    std::lock_guard lock(_lock);
    return _result;
  }

 private:
  void SetResult(IdentityResult result) {
    std::lock_guard lock(_lock);
    if (!_result) _result = std::move(result);
  }

  std::mutex _lock;
  std::optional<IdentityResult> _result;
};

// Waits until the plug-in has answered or the time is over.
Task<IdentityResult> WaitForAnswer(Ptr<AppSetIdCallback> callback, Cancellation token, double timeout) {
  auto hasAnswered = [callback] { return callback->Result().has_value(); };
  auto ending = co_await Tasks::WaitUntilOrTimeout(hasAnswered, {timeout, token});
  if (ending.IsCancelled) co_return IdentityResult::Failure("Operation cancelled");
  if (ending.IsTimeout) co_return IdentityResult::Failure("Timeout (" + TimeSpanText(timeout) + ")");
  co_return *callback->Result();
}

// Removes the part wherever it occurs in the text.
void EraseAll(Text& text, std::string_view part) {
  size_t found = text.find(part);
  while (found != Text::npos) {
    text.erase(found, part.size());
    found = text.find(part, found);
  }
}

// Returns the time since `startTime` for the log, without fractions of a millisecond: "00:00:00.1230000".
Text TimeSince(double startTime) {
  double milliseconds = std::floor((gameClock.now() - startTime) * 1000);
  return TimeSpanText(milliseconds / 1000);
}
}  // namespace

Task<IdentityResult> RegularIdentity::RequestAsync(Cancellation, double) {
  co_return IdentityResult{Const::UniqueIdentifier()};
}

bool AndroidIdentity::IsValid(Text id) {
  // An id that has only these characters isn't a real one. The last six are dashes of Unicode, which look like
  // "-".
  constexpr std::string_view meaningless[] = {"0", "-", "\u2010", "\u2011", "\u2012", "\u2013", "\u2014", "\u2015"};
  for (std::string_view character : meaningless) EraseAll(id, character);
  return !trimmed(id).empty();
}

// Asks the phone's plug-in for the id of this device. Only one request can run at a time.
Task<IdentityResult> AndroidIdentity::RequestAsync(Cancellation token, double timeout) {
  auto getAppId = Device::current().appIdProviders[providerClass];
  if (!getAppId) co_return IdentityResult::Failure(noProviderMessage);

  if (_isAsking) co_return IdentityResult::Failure("[RequestAsync] is already running");
  Scoped asking(_isAsking, true);

  auto callback = make<AppSetIdCallback>();
  try {
    auto onSuccess = std::bind_front(&AppSetIdCallback::onSuccess, callback);
    auto onError = std::bind_front(&AppSetIdCallback::onError, callback);
    getAppId(onSuccess, onError);
  } catch (const std::exception& error) {
    co_return IdentityResult::Failure(error.what());
  }
  co_return co_await WaitForAnswer(callback, token, timeout);
}

// Cancels the previous request, and sends a new one. All errors become a Failure.
Task<IdentityResult> PlatformIdentity::RequestAsync(Cancellation token, double timeout) {
  _source.cancel();
  _source = LinkTo(Cancellation(), token);      // is cancelled if `token` is cancelled

  // LinkTo() watches `token` until `_source` is cancelled. So `_source` must also be cancelled at the end of the
  // request.
  AtScopeExit stopWatching([source = _source]() mutable { source.cancel(); });

  try {
    co_return co_await Create()->RequestAsync(_source, timeout);
  } catch (const Cancelled&) {
    co_return IdentityResult::Failure("OperationCanceledException");
  } catch (const std::exception& error) {
    co_return IdentityResult::Failure(Text("Unexpected exception: ") + error.what());
  }
}

void ApplicationIdentity::PrintVersion() { Log(Text("v.") + Version); }

Task<IdentityResult> ApplicationIdentity::RequestAsync(IdentityOptions options) {
  auto result = co_await RetrieveAsync(options);
  hideInLog(result.Result);
  Completed(result);
  co_return result;
}

// Asks the phone's plug-in for the id of this device, several times if necessary. If all attempts fail, asks
// RegularIdentity, which always has an id. A cancellation of `options.Token` lets the attempts fail, but doesn't
// end this function, so that the caller always gets an id.
Task<IdentityResult> ApplicationIdentity::RetrieveAsync(IdentityOptions options) {
  int attempts = std::max(options.RetryAttempts, 1);
  double startTime = gameClock.now();

  for (int attempt = 1; attempt <= attempts; ++attempt) {
    auto result = co_await singletons::only<PlatformIdentity>().RequestAsync(options.Token, options.Timeout);
    if (result.IsSuccess) {
      Log("Time to retrieve identity: " + TimeSince(startTime));
      co_return result;
    }

    Log(fmt::format("({}) {}", attempt, result.Message));
    bool isLastAttempt = attempt == attempts;
    if (!isLastAttempt) co_await realSeconds(options.RetryInterval);
  }

  Log(fmt::format(
      "Failed to request application identity after {} attempts. [RegularIdentity] was requested as fallback",
      attempts));
  co_return co_await singletons::only<RegularIdentity>().RequestAsync(options.Token, options.Timeout);
}
}  // namespace Pellion
