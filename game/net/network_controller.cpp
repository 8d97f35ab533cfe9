#include "game/net/network_controller.h"

#include <ctime>

#include "engine/core/json.h"
#include "engine/core/text.h"
#include "game/core/const.h"

namespace {
constexpr double offlineCheckSeconds = 1;

// ---- The log
//
// All requests and answers are logged, but without the tokens and session ids that give access to an account.

// Form fields whose values must not be logged.
const List<Text> secretFields{"auth_id", "google_id", "google_token", "gamecenter_id", "token", "sid"};

// The id of the current session, or empty before the first login. The address of every request contains this id,
// so it must be removed before an address is logged.
Text session;

// Returns the time as the log shows it: "1/7/2027 1:05:09 PM".
Text UtcNow() {
  auto now = static_cast<time_t>(gameClock.wall());
  tm parts{};
  gmtime_r(&now, &parts);

  char text[40];
  std::strftime(text, sizeof text, "%-m/%-d/%Y %-I:%M:%S %p", &parts);
  return text;
}

// Returns the form without the values of secret fields. hideInLog() hides the same values in all later log lines.
Form FormForLog(Form form) {
  for (auto& [name, value] : form) {
    if (!secretFields.has(name)) continue;
    hideInLog(value);
    value = "...";
  }
  return form;
}

struct Login {
  RECORD(Login);
  FIELD(sid, Text);
};
DESCRIBE(Login);

// Replaces the session id in the answer to a login by "***". Reads the JSON instead of searching the text for the
// id, because JSON can write the same id in several ways, for example with escapes.
Text WithoutSessionId(const Text& answer) {
  auto members = readTable(answer).value_or(TextTable());
  for (auto& [name, value] : members)
    if (lowered(name) == "sid") value = "***";
  return writeTable(members);
}

// Keeps the id of a new session out of all later lines of the log. AddressForLog() removes the stored id from the
// addresses of requests.
void HideInLaterLines(const Text& sessionId) {
  session = sessionId;
  hideInLog(sessionId);
}

// Returns the text that is logged for an answer. The answer to a login contains the id of the new session. This id
// must not appear in the log, neither in this line nor in later ones.
Text AnswerForLog(const Text& url, const Text& answer) {
  bool isLogin = url.contains("/auth/");
  if (!isLogin) return answer;

  // If the answer can't be read, the session id may be anywhere in it. So nothing of the answer is logged.
  Login login;
  if (!readAnswer(answer, login)) return "unreadable";
  if (login.sid.empty()) return answer;

  HideInLaterLines(login.sid);
  return WithoutSessionId(answer);
}

// Removes the session id from an address, where it follows the name of the server.
Text AddressForLog(Text url) {
  const auto& server = Const::SERVER_URL();
  bool hasSession = !session.empty() && url.starts_with(server + session + "/");
  if (hasSession) url.replace(server.size(), session.size(), "***");
  return url;
}

// ---- Requests

// Sends a request, and logs the request and its answer. By `repeatKey`, the server recognises a request that is sent
// again, and carries it out only once.
Task<Text> Exchange(Text url, std::optional<Form> postData, Text repeatKey) {
  HttpAnswer answer;
  if (postData) {
    logInfo("post:" + http::encoded(FormForLog(*postData)));
    answer = co_await http::post(url, *postData, repeatKey);
  } else {
    answer = co_await http::get(url, repeatKey);
  }

  if (!answer.isGood()) {
    logError("www.result:" + answer.error);
    co_return NetworkController::cannotConnect;
  }
  logInfo("www.result:" + AnswerForLog(url, answer.body));
  co_return answer.body;
}
}  // namespace

Action<bool> NetworkController::RequestAction;
Action<> NetworkController::OfflineAction;

bool NetworkController::IsDisconnected() { return !http::isOnline(); }

// Waits while the device is offline. With a connection, returns at once.
Task<> NetworkController::WaitDisconnect() {
  while (IsDisconnected()) {
    OfflineAction();
    co_await seconds(offlineCheckSeconds);
  }
}

// Sends a request and returns the text of the answer, or the text `cannotConnect` if that fails. By `repeatKey`, the
// server recognises a request that is sent again.
Task<Text> NetworkController::Request(Text url, std::optional<Form> postData, bool isSilent, Text repeatKey) {
  logInfo("Time:" + UtcNow() + " url:" + AddressForLog(url));

  std::optional<AtScopeExit> unlockScreen;
  if (!isSilent) {
    RequestAction(true);  // locks the screen
    unlockScreen.emplace([] { RequestAction(false); });
  }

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
    auto answer = co_await http::download(url, path);
    co_return answer.isGood();
  } catch (const std::exception& error) {
    logError(Text("failed: ") + error.what());
  }
  co_return false;
}
