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

void Log(const Text& text) { logInfo("[ApplicationIdentity]: " + text); }

// The plug-in may answer on any thread, and more than once: the first answer counts, and the main loop fetches it.
class AppSetIdCallback {
 public:
  void onSuccess(const Text& id) {
    Answer(AndroidIdentity::IsValid(id) ? IdentityResult{id}
                                        : IdentityResult::Failure("Invalid identity [" + id + "] received"));
  }
  void onError(const Text& error) { Answer(IdentityResult::Failure(trimmed(error).empty() ? "Unknown error" : error)); }

  std::optional<IdentityResult> Result() {
    std::lock_guard held(_lock);
    return _result;
  }

 private:
  void Answer(IdentityResult result) {
    std::lock_guard held(_lock);
    if (!_result) _result = std::move(result);
  }

  std::mutex _lock;
  std::optional<IdentityResult> _result;
};
}  // namespace

Task<IdentityResult> RegularIdentity::RequestAsync(Cancellation, double) {
  co_return IdentityResult{Const::UniqueIdentifier()};
}

bool AndroidIdentity::IsValid(Text id) {
  for (std::string_view nothing : {"0", "-", "\u2010", "\u2011", "\u2012", "\u2013", "\u2014", "\u2015"})
    for (size_t at; (at = id.find(nothing)) != Text::npos;) id.erase(at, nothing.size());
  return !trimmed(id).empty();
}

Task<IdentityResult> AndroidIdentity::RequestAsync(Cancellation token, double timeout) {
  auto getAppId = Device::current().appIdProviders[providerClass];
  if (!getAppId)
    co_return IdentityResult::Failure("Failed to initialize [AndroidIdentity] - [_activity]: [], [_provider]: []]");
  if (_isAsking) co_return IdentityResult::Failure("[RequestAsync] is already running");
  Scoped asking(_isAsking, true);

  auto callback = make<AppSetIdCallback>();
  try {
    getAppId(std::bind_front(&AppSetIdCallback::onSuccess, callback),
             std::bind_front(&AppSetIdCallback::onError, callback));
  } catch (const std::exception& error) {
    co_return IdentityResult::Failure(error.what());
  }
  auto ending =
      co_await Tasks::WaitUntilOrTimeout([callback] { return callback->Result().has_value(); }, {timeout, token});
  if (ending.IsCancelled) co_return IdentityResult::Failure("Operation cancelled");
  if (ending.IsTimeout) co_return IdentityResult::Failure("Timeout (" + TimeSpanText(timeout) + ")");
  co_return *callback->Result();
}

Task<IdentityResult> PlatformIdentity::RequestAsync(Cancellation token, double timeout) {
  _source.cancel();
  _source = LinkTo(Cancellation(), token);
  AtExit unlink([source = _source]() mutable { source.cancel(); });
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

Task<IdentityResult> ApplicationIdentity::RetrieveAsync(IdentityOptions options) {
  int attempts = std::max(options.RetryAttempts, 1);
  double start = gameClock.now();
  for (int attempt = 1; attempt <= attempts; ++attempt) {
    auto result = co_await singletons::only<PlatformIdentity>().RequestAsync(options.Token, options.Timeout);
    if (result.IsSuccess) {
      Log("Time to retrieve identity: " + TimeSpanText(std::floor((gameClock.now() - start) * 1000) / 1000));
      co_return result;
    }
    Log(fmt::format("({}) {}", attempt, result.Message));
    if (attempt < attempts) co_await realSeconds(options.RetryInterval);
  }
  Log(fmt::format(
      "Failed to request application identity after {} attempts. [RegularIdentity] was requested as fallback",
      attempts));
  co_return co_await singletons::only<RegularIdentity>().RequestAsync(options.Token, options.Timeout);
}
}  // namespace Pellion
