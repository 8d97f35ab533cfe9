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
constexpr size_t longestBody = 256 << 10;  // of a request, in bytes
constexpr std::string_view loginPath = "/auth/";
constexpr const char* jsonType = "application/json";

// Returns {"error":1,"type":…,"message":…}.
Text errorText(const Text& type, const Text& message) {
  return "{\"error\":1," + writeTable({{"type", type}, {"message", message}}).substr(1);
}

int hexDigit(char c) {
  if (c >= '0' && c <= '9') return c - '0';
  c |= 0x20;                               // turns a capital letter into a small one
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

void Endpoint::add() const { rules<const Endpoint*>().push_back(this); }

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

// The members of GameServer that its header doesn't show: the threads, the files, and the answers that tests have
// planned.
struct GameServer::Impl {
  struct Script {
    ScriptedAnswer answer;
    int times;                             // how many answers are still changed; 0 changes all answers
  };
  // An answer that is sent later because a test has delayed it. Times are those of the test's clock.
  struct DelayedAnswer {
    double delay;                          // in seconds
    std::optional<double> due;             // when the answer is sent; set by releaseDueAnswers()
    bool isDue = false;
  };

  GameServer& server;
  FileService files;
  SaveFile save;
  HttpServer http;
  std::thread listening;

  mutable std::mutex guard;                // for the player and all members below
  std::condition_variable released;        // wakes the threads that wait in delay()
  bool isStopping = false;
  Map<Text, std::list<Script>> scripts;
  std::function<ScriptedAnswer(const ReceivedRequest&)> mishap;
  std::list<DelayedAnswer> delayedAnswers;
  List<ReceivedRequest> received;

  explicit Impl(GameServer& server) : server(server), files(server.settings_.content), save(server.settings_.save) {}

  // --- Requests ---

  // Sets the functions that answer requests. Requests from web pages are refused, because any page in the player's
  // browser could otherwise change the saved player.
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
    // set_payload_max_length() limits only the compressed size. So the size of the unpacked text is checked here.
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

    // A harmful web site can make its own host name lead to this machine. The browser then believes that the site
    // sends the request to itself, and leaves "Origin" out. But the header "Host" contains the site's name instead
    // of this server's name.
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

  // Splits a path such as "/SESSION/shop/buy_coins" into the session and the rest. In a login, the session is
  // empty: "//auth/android". A path can also have no session at all. In "/shop/buy_coins", for example, `shop`
  // must not be taken for one.
  void splitPath(std::string_view path, ReceivedRequest& result) const {
    auto end = std::min(path.find('/', 1), path.size());
    auto session = end > 1 ? path.substr(1, end - 1) : "";
    auto rest = path.substr(end);
    bool hasSession = !rest.empty() && (session.empty() || session == server.session || Endpoint::find(rest));
    if (hasSession) result.session = session;
    result.path = hasSession ? rest : path;
  }

  // Returns the server's own answer to a request: a file, or the result of the endpoint with this path.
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

  // Returns the answer of the endpoint with this path. If the client hasn't received an answer, it repeats the
  // request with the same `key`, and gets the first answer again. So the player pays only once.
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

  // Removes the file from the answer if the client already has this version of it.
  static void skipKnownFile(const httplib::Request& request, httplib::Response& response) {
    auto version = fmt::format("W/\"{}\"", contentHash(response.body));
    response.set_header("ETag", version);
    if (request.get_header_value("If-None-Match") != version) return;

    response.status = 304;
    response.body.clear();
  }

  // --- The player ---

  // Carries out an order such as "level 27".
  void carryOutOrder(const Text& order) {
    change([&] {
      carryOut(server, order);
      letTimePass(server);
    });
  }

  // Lets time pass, then calls `rule`, which changes the player, and saves him. If anything throws an exception,
  // all changes are undone.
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

  // Returns how a test changes the answer to this request: by a script for the path, or else by the function
  // `mishap`. An empty ScriptedAnswer changes nothing.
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

  // Waits until a delayed answer is due by the test's clock. Only the test's own thread can read this clock.
  // releaseDueAnswers() runs on that thread and ends the waiting.
  void delay(double seconds, std::unique_lock<std::mutex>& lock) {
    if (seconds <= 0) return;
    auto answer = delayedAnswers.insert(delayedAnswers.end(), {seconds, {}});
    released.wait(lock, [&] { return answer->isDue || isStopping; });
    delayedAnswers.erase(answer);
  }

  // Lets the client ask how many answers are delayed. http::waitForAll() must not wait for them: meanwhile the
  // test's clock would stand still, and they would never be due. The client asks on the test's own thread.
  void letTestsDelayAnswers() {
    http::countHeldBack = [this] {
      std::lock_guard lock(guard);
      releaseDueAnswers();
      return static_cast<int>(std::ranges::count(delayedAnswers, false, &DelayedAnswer::isDue));
    };
  }

  // Sends the delayed answers whose time has come. Must run on the test's own thread, which owns the clock.
  void releaseDueAnswers() {
    for (auto& answer : delayedAnswers) {
      if (!answer.due) answer.due = gameClock.now() + answer.delay;
      answer.isDue = gameClock.now() >= *answer.due;
    }
    released.notify_all();
  }

  // Breaks the connection after half of the answer. The header promises one byte more than the answer has, so that
  // even an empty answer is incomplete.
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
  impl_->letTestsDelayAnswers();           // matters only if a test runs the client in the same program
  return true;
}

void GameServer::stop() {
  bool isRunning = impl_->listening.joinable();
  if (!isRunning) return;

  http::countHeldBack = nullptr;           // letTestsDelayAnswers() has set it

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
