#include "game/net/network_controller.h"

#include <ctime>

#include "engine/core/json.h"
#include "engine/core/text.h"
#include "game/core/const.h"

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

// Of the last login: every later address carries it.
Text session;

struct Login {
  RECORD(Login);
  FIELD(sid, Text);
};
DESCRIBE(Login);

// Returns the answer as the log may show it. The answer to a login is written anew from what was read, so that the
// session isn't in there, however it was spelled. If the answer can't be read, nobody knows where in it the session
// stands.
Text ReadableAnswer(const Text& url, const Text& answer) {
  bool isLogin = url.contains("/auth/");
  if (!isLogin) return answer;

  Login login;
  if (!readAnswer(answer, login)) return "unreadable";
  if (login.sid.empty()) return answer;

  session = login.sid;
  hideInLog(session);
  auto members = readTable(answer).value_or(TextTable());
  for (auto& [name, value] : members)
    if (lowered(name) == "sid") value = "***";
  return writeTable(members);
}

Text ReadableAddress(Text url) {
  const auto& server = Const::SERVER_URL();
  if (!session.empty() && url.starts_with(server + session + "/")) url.replace(server.size(), session.size(), "***");
  return url;
}

Task<Text> Exchange(Text url, std::optional<Form> postData, Text repeatKey) {
  if (postData) logInfo("post:" + http::encoded(Readable(*postData)));
  auto answer = postData ? co_await http::post(url, *postData, repeatKey) : co_await http::get(url, repeatKey);
  if (!answer.isGood()) {
    logError("www.result:" + answer.error);
    co_return NetworkController::cannotConnect;
  }
  logInfo("www.result:" + ReadableAnswer(url, answer.body));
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

Task<Text> NetworkController::Request(Text url, std::optional<Form> postData, bool isSilent, Text repeatKey) {
  logInfo("Time:" + UtcNow() + " url:" + ReadableAddress(url));
  if (!isSilent) RequestAction(true);
  AtExit ended([isSilent] {
    if (!isSilent) RequestAction(false);
  });
  try {
    co_await WaitDisconnect();
    co_return co_await Exchange(url, std::move(postData), repeatKey);
  } catch (const std::exception& error) {
    logError(Text("failed: ") + error.what());
  }
  co_return cannotConnect;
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
