#include "game/net/network_controller.h"

#include <ctime>

namespace {
constexpr double offlineCheckSeconds = 1;

// Fields whose values open an account or a session.
const List<Text> secretFields{"auth_id", "google_id", "google_token", "gamecenter_id", "token", "sid"};

Text UtcNow() {
  auto now = static_cast<time_t>(gameClock.wall());
  tm parts{};
  gmtime_r(&now, &parts);
  char text[40];
  std::strftime(text, sizeof text, "%-m/%-d/%Y %-I:%M:%S %p", &parts);
  return text;
}

// The form as the log may show it. Its secrets stay out of every later line as well.
Form Readable(Form form) {
  for (auto& [name, value] : form) {
    if (!secretFields.has(name)) continue;
    hideInLog(value);
    value = "...";
  }
  return form;
}

// A login's answer brings the session that every later address carries.
void HideSession(const Text& answer) {
  constexpr std::string_view name = "\"sid\"";
  auto place = answer.find(name);
  if (place == Text::npos) return;
  auto start = answer.find('"', place + name.size());
  if (start != Text::npos) hideInLog(answer.substr(start + 1, answer.find('"', start + 1) - start - 1));
}

Task<Text> Exchange(Text url, std::optional<Form> postData) {
  if (postData) logInfo("post:" + http::encoded(Readable(*postData)));
  auto answer = postData ? co_await http::post(url, *postData) : co_await http::get(url);
  if (!answer.isGood()) {
    logError("www.result:" + answer.error);
    co_return NetworkController::cannotConnect;
  }
  HideSession(answer.body);
  logInfo("www.result:" + answer.body);
  co_return answer.body;
}
}  // namespace

Action<bool> NetworkController::RequestAction;
Action<> NetworkController::OfflineAction;

bool NetworkController::IsDisconnected() { return !http::isOnline(); }

Task<> NetworkController::WaitDisconnect() {
  while (IsDisconnected()) {
    OfflineAction();
    co_await seconds(offlineCheckSeconds);
  }
}

Task<Text> NetworkController::Request(Text url, std::optional<Form> postData, bool isSilent) {
  logInfo("Time:" + UtcNow() + " url:" + url);
  if (!isSilent) RequestAction(true);
  Text result = cannotConnect;
  try {
    co_await WaitDisconnect();
    result = co_await Exchange(url, std::move(postData));
  } catch (const std::exception& error) {
    logError(Text("failed: ") + error.what());
  }
  if (!isSilent) RequestAction(false);
  co_return result;
}

Task<bool> NetworkController::Upload(Text url, Text path) {
  co_await WaitDisconnect();
  try {
    co_return (co_await http::download(url, path)).isGood();
  } catch (const std::exception& error) {
    logError(Text("failed: ") + error.what());
  }
  co_return false;
}
