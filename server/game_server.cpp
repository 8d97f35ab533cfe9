#include "server/game_server.h"

#include <condition_variable>
#include <mutex>
#include <thread>

#include "engine/core/clock.h"
#include "engine/core/log.h"
#include "engine/core/text.h"
#include "engine/files/files.h"
#include "server/common/time.h"
#include "server/file_service.h"
#include "server/http_server.h"
#include "server/save_file.h"

namespace {
constexpr size_t longestBody = 256 << 10;
constexpr std::string_view loginPath = "/auth/";
constexpr const char* jsonType = "application/json";

Text errorText(const Text& type, const Text& message) {
  return "{\"error\":1," + writeTable({{"type", type}, {"message", message}}).substr(1);
}

int hexDigit(char c) {
  if (c >= '0' && c <= '9') return c - '0';
  c |= 0x20;                               // makes a letter small
  return c >= 'a' && c <= 'f' ? c - 'a' + 10 : -1;
}

// Reads the two digits behind a "%". Returns nothing if they aren't hexadecimal.
std::optional<char> hexByte(std::string_view digits) {
  if (digits.size() < 2) return {};

  int high = hexDigit(digits[0]);
  int low = hexDigit(digits[1]);
  if (high < 0 || low < 0) return {};
  return static_cast<char>(high * 16 + low);
}

// Decodes a part of a form: "a+b%21" is "a b!".
Text decoded(std::string_view text) {
  Text result;
  for (size_t i = 0; i < text.size(); ++i) {
    std::optional<char> byte;
    if (text[i] == '%') byte = hexByte(text.substr(i + 1));

    if (byte) {
      result += *byte;
      i += 2;
    } else {
      result += text[i] == '+' ? ' ' : text[i];
    }
  }
  return result;
}

Form formOf(std::string_view body) {
  Form form;
  while (!body.empty()) {
    auto field = takePart(body, '&');      // "name=value"
    auto name = takePart(field, '=');      // leaves only the value in `field`
    form.emplace_back(decoded(name), decoded(field));
  }
  return form;
}
}  // namespace

Text ReceivedRequest::field(std::string_view name) const {
  for (const auto& [key, value] : fields)
    if (key == name) return value;
  return "";
}

Endpoint::Endpoint(std::string_view path, std::function<Text(GameServer&, const Form&)> answer)
    : path(path), answer(std::move(answer)) {
  rules<const Endpoint*>().push_back(this);
}

const Endpoint* Endpoint::find(std::string_view path) {
  for (const auto* endpoint : rules<const Endpoint*>())
    if (endpoint->path == path) return endpoint;
  return nullptr;
}

void readForm(const Form& form, void* record, const Type& type) {
  try {
    readData(writeTable(form), record, type);
  } catch (const BadData& error) {
    throw Refusal("bad_request", error.what());
  }
}

// The server's threads and files, and the answers that tests have planned.
struct GameServer::Impl {
  struct Script {
    ScriptedAnswer answer;
    int times;                             // 0: always
  };
  // An answer that is sent later. Its thread waits until the test's clock has reached `due`.
  struct DelayedAnswer {
    double delay;
    std::optional<double> due;
    bool isDue = false;
  };

  GameServer& server;
  FileService files;
  SaveFile save;
  HttpServer http;
  std::thread listening;

  mutable std::mutex guard;                // for the player and all members below
  std::condition_variable released;
  bool isStopping = false;
  Map<Text, std::list<Script>> scripts;
  std::function<ScriptedAnswer(const ReceivedRequest&)> mishap;
  std::list<DelayedAnswer> delayedAnswers;
  List<ReceivedRequest> received;

  explicit Impl(GameServer& server) : server(server), files(server.settings_.content), save(server.settings_.save) {}

  // --- Requests ---

  // Tells `http` how to answer. Web pages in the player's browser are refused, because a foreign page could
  // otherwise change the saved player.
  void setHandlers() {
    http.set_payload_max_length(longestBody);
    http.set_pre_routing_handler([this](const auto& request, auto& response) {
      if (!isFromBrowser(request)) return httplib::Server::HandlerResponse::Unhandled;
      response.status = 403;
      return httplib::Server::HandlerResponse::Handled;
    });

    http.Get(".*", [this](const auto& request, auto& response) { answer(request, response, ""); });
    http.Post(".*", [this](const auto& request, auto& response, const httplib::ContentReader& read) {
      auto body = readBody(read);
      if (body) answer(request, response, std::move(*body));
    });
  }

  // Returns the request's body, or nothing if the body is too long or incomplete. In that case, `read` has
  // already set the HTTP status that gives the reason.
  static std::optional<Text> readBody(const httplib::ContentReader& read) {
    // The payload's limit counts compressed bytes, so the length of the text is checked here.
    Text body;
    bool isComplete = read([&](const char* data, size_t size) {
      body.append(data, size);
      return body.size() <= longestBody;
    });
    if (!isComplete) return {};
    return body;
  }

  // Returns whether a web page in the player's browser has sent this request. For such requests, browsers usually
  // send the header "Origin".
  bool isFromBrowser(const httplib::Request& request) const {
    if (request.has_header("Origin")) return true;

    // A foreign site can let its own host name point to this machine. The browser then takes this server for a
    // part of that site and leaves "Origin" out. But the header "Host" still contains the site's name.
    auto host = request.get_header_value("Host");
    bool isOwnName = host == http.host() || host == fmt::format("localhost:{}", http.port());
    return !isOwnName;
  }

  // Answers a request from the client. Tests can replace the answer, delay it, or break the connection.
  void answer(const httplib::Request& request, httplib::Response& response, Text body) {
    std::unique_lock lock(guard);
    auto details = describe(request, std::move(body));
    if (server.settings_.remembersRequests) received.push_back(details);

    auto script = takeScript(details);
    response.status = script.status;
    auto text = script.body ? *script.body : ownAnswer(details, response);
    delay(script.delay, lock);

    if (script.cut) {
      sendHalf(response, text);
      return;
    }
    response.set_content(text, jsonType);
    bool isFile = !FileService::filePart(details.path).empty();
    if (isFile) skipKnownFile(request, response);
  }

  // Splits a request into its session, path and form fields.
  ReceivedRequest describe(const httplib::Request& request, Text body) const {
    ReceivedRequest result{.method = request.method, .address = request.target, .body = std::move(body)};
    result.fields = formOf(result.body);
    result.key = request.get_header_value("Idempotency-Key");

    result.path = FileService::filePart(request.path);
    bool isFile = !result.path.empty();
    if (!isFile) splitPath(request.path, result);
    return result;
  }

  // A path begins with the session: "/SESSION/shop/buy_coins". In a login the session is empty: "//auth/android".
  void splitPath(std::string_view path, ReceivedRequest& result) const {
    auto end = std::min(path.find('/', 1), path.size());
    auto session = end > 1 ? path.substr(1, end - 1) : "";
    auto rest = path.substr(end);
    bool hasSession = !rest.empty() && (session.empty() || session == server.session || Endpoint::find(rest));
    if (hasSession) result.session = session;
    result.path = hasSession ? rest : path;
  }

  // Returns the answer that the client gets if no test replaces it: a file, or what the endpoint of this path
  // answers.
  Text ownAnswer(const ReceivedRequest& request, httplib::Response& response) {
    bool isFile = !FileService::filePart(request.path).empty();
    if (isFile) {
      auto file = files.find(request.path);
      if (file) return *file;
      response.status = 404;
      return errorText("unknown_file", request.path);
    }

    bool needsSession = Endpoint::find(request.path) && !request.path.starts_with(loginPath);
    if (!needsSession) return ask(request.path, request.fields);

    bool isLoggedIn = !request.session.empty() && request.session == server.session;
    if (!isLoggedIn) return errorText("session_expired", "log in first");
    return ask(request.path, request.fields, request.key);
  }

  // If the client repeats a request because the answer was lost, the request has the same `key` as before, and
  // gets the first answer again. So the player pays only once.
  Text ask(const Text& path, const Form& form, const Text& key = "") {
    const auto* endpoint = Endpoint::find(path);
    if (!endpoint) return errorText("unknown_request", path);

    const auto* earlierAnswer = server.player.answerTo(key);
    if (earlierAnswer) return *earlierAnswer;

    try {
      return askAnew(*endpoint, form, key);
    } catch (const Refusal& refusal) {
      return errorText(refusal.type, refusal.what());
    } catch (const std::exception& error) {
      logError(path + ": " + error.what());
      return errorText("server_error", error.what());
    }
  }

  // Calls the endpoint, and saves its answer under `key`, so that a repeated request gets the same answer.
  Text askAnew(const Endpoint& endpoint, const Form& form, const Text& key) {
    Text text;
    change([&] {
      text = endpoint.answer(server, form);
      server.player.rememberAnswer(key, text);
    });
    return text;
  }

  // If the client already has this version of the file, the file isn't sent again.
  static void skipKnownFile(const httplib::Request& request, httplib::Response& response) {
    auto version = fmt::format("W/\"{}\"", contentHash(response.body));
    response.set_header("ETag", version);
    if (request.get_header_value("If-None-Match") != version) return;

    response.status = 304;
    response.body.clear();
  }

  // --- The player ---

  void carryOutOrder(const Text& order) {
    change([&] {
      carryOut(server, order);
      letTimePass(server);
    });
  }

  // Lets time pass, then runs a rule that changes the player, and saves him. If anything throws an exception, the
  // player's changes are undone.
  void change(const std::function<void()>& rule) {
    auto before = writeSave(server.player);
    try {
      letTimePass(server);
      rule();
    } catch (...) {
      server.player = readSave(before);
      throw;
    }
    save.write(writeSave(server.player));
  }

  // Loads the saved player, or makes a new one.
  void load() {
    bool isLoaded = !server.settings_.newPlayer && loadSave();
    if (isLoaded) return;

    server.player = newPlayer();
    carryOutOrder(server.settings_.seasoned ? "seasoned" : "fresh");
  }

  // Returns false if there is no save, or if it is damaged. A damaged save is kept under another name.
  bool loadSave() {
    auto text = save.read();
    if (!text) return false;
    try {
      server.player = readSave(*text);
      return true;
    } catch (const BadData& error) {
      save.setAside(error.what());
      return false;
    }
  }

  // --- For tests ---

  // Returns the script that a test has set for this request. If there is none, `mishap` decides. An empty result
  // changes nothing.
  ScriptedAnswer takeScript(const ReceivedRequest& request) {
    auto found = scripts.find(request.path);
    bool hasScript = found != scripts.end() && !found->second.empty();
    if (!hasScript) return mishap ? mishap(request) : ScriptedAnswer{};

    auto& pathScripts = found->second;
    auto& script = pathScripts.front();
    auto answer = script.answer;
    if (script.times > 0) {
      --script.times;
      if (script.times == 0) pathScripts.pop_front();
    }
    return answer;
  }

  // Blocks the thread of this answer until releaseDueAnswers() releases it. Only the test's own thread can
  // read the test's clock, so the thread of the answer can't know when the delay is over.
  void delay(double seconds, std::unique_lock<std::mutex>& lock) {
    if (seconds <= 0) return;
    auto answer = delayedAnswers.insert(delayedAnswers.end(), {seconds, {}});
    released.wait(lock, [&] { return answer->isDue || isStopping; });
    delayedAnswers.erase(answer);
  }

  // While a test waits in http::waitForAll(), its clock stands still, so delayed answers can't become due. This
  // tells the client how many answers are delayed, so that it doesn't wait for them. The client asks on the thread
  // that owns the test's clock.
  void letTestsDelayAnswers() {
    http::countHeldBack = [this] {
      std::lock_guard lock(guard);
      releaseDueAnswers();
      return static_cast<int>(std::ranges::count(delayedAnswers, false, &DelayedAnswer::isDue));
    };
  }

  void releaseDueAnswers() {
    for (auto& answer : delayedAnswers) {
      if (!answer.due) answer.due = gameClock.now() + answer.delay;
      answer.isDue = gameClock.now() >= *answer.due;
    }
    released.notify_all();
  }

  // Simulates a lost connection: the connection ends after half of the answer. The header promises one byte more
  // than the answer has, so that even an empty answer is incomplete.
  static void sendHalf(httplib::Response& response, const Text& text) {
    response.set_content_provider(text.size() + 1, jsonType, [text](size_t, size_t, httplib::DataSink& sink) {
      sink.write(text.data(), text.size() / 2);
      return false;
    });
  }
};

GameServer::GameServer() : GameServer({.remembersRequests = true}) {}

GameServer::GameServer(Settings settings) : settings_(std::move(settings)) {
  if (settings_.content.empty()) settings_.content = ::contentFolder();
  impl_ = std::make_unique<Impl>(*this);
  impl_->load();
}

GameServer::~GameServer() { stop(); }

bool GameServer::start(int port) {
  impl_->setHandlers();
  if (!impl_->http.open(port)) return false;

  impl_->isStopping = false;
  impl_->listening = std::thread([this] { impl_->http.serve(); });
  impl_->letTestsDelayAnswers();           // has an effect only if the client runs in the same program
  return true;
}

void GameServer::stop() {
  bool isRunning = impl_->listening.joinable();
  if (!isRunning) return;

  // letTestsDelayAnswers() has set this function, which uses the server. Nobody may call the function once the
  // server has stopped.
  http::countHeldBack = nullptr;

  {
    std::lock_guard lock(impl_->guard);
    impl_->isStopping = true;
  }
  impl_->released.notify_all();            // ends the answers that wait in delay()
  impl_->http.close();
  impl_->listening.join();
}

int GameServer::port() const { return impl_->http.port(); }
Text GameServer::url() const { return "http://" + impl_->http.host() + "/"; }

void GameServer::order(const Text& order) {
  std::lock_guard lock(impl_->guard);
  impl_->carryOutOrder(order);
}

void GameServer::change(const std::function<void()>& rule) {
  std::lock_guard lock(impl_->guard);
  impl_->change(rule);
}

Text GameServer::ask(const Text& path, const Form& form) {
  std::lock_guard lock(impl_->guard);
  return impl_->ask(path, form);
}

void GameServer::script(const Text& path, ScriptedAnswer answer, int times) {
  std::lock_guard lock(impl_->guard);
  impl_->scripts[path].push_back({std::move(answer), times});
}

void GameServer::setMishap(std::function<ScriptedAnswer(const ReceivedRequest&)> mishap) {
  std::lock_guard lock(impl_->guard);
  impl_->mishap = std::move(mishap);
}

void GameServer::clearScripts() {
  std::lock_guard lock(impl_->guard);
  impl_->scripts.clear();
}

void GameServer::forgetReceived() {
  std::lock_guard lock(impl_->guard);
  impl_->received = {};
}

List<ReceivedRequest> GameServer::received() const {
  std::lock_guard lock(impl_->guard);
  return impl_->received;
}

List<ReceivedRequest> GameServer::received(std::string_view path) const {
  List<ReceivedRequest> found;
  for (auto& request : received())
    if (request.path == path) found.push_back(std::move(request));
  return found;
}
