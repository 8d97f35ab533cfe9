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
  c |= 0x20;
  return c >= 'a' && c <= 'f' ? c - 'a' + 10 : -1;
}

Text decoded(std::string_view text) {
  Text result;
  for (size_t i = 0; i < text.size(); ++i) {
    int high = i + 2 < text.size() ? hexDigit(text[i + 1]) : -1, low = high < 0 ? -1 : hexDigit(text[i + 2]);
    if (text[i] == '%' && low >= 0) {
      result += static_cast<char>(high * 16 + low);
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
    auto value = takePart(body, '&'), name = takePart(value, '=');
    form.emplace_back(decoded(name), decoded(value));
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
  for (const auto* each : rules<const Endpoint*>())
    if (each->path == path) return each;
  return nullptr;
}

void readForm(const Form& form, void* record, const Type& type) {
  try {
    readData(writeTable(form), record, type);
  } catch (const BadData& error) {
    throw Refusal("bad_request", error.what());
  }
}

// The running server: its threads, and what tests have asked of it.
struct GameServer::Work {
  struct Script {
    ScriptedAnswer answer;
    int times;
  };
  // A request whose answer waits for the test's clock.
  struct Held {
    double delay;
    std::optional<double> due;
    bool isOver = false;
  };

  GameServer& server;
  FileService files;
  SaveFile save;
  HttpServer http;
  std::thread listening;

  mutable std::mutex guard;              // the player and all below
  std::condition_variable released;
  bool isStopping = false;
  Map<Text, std::list<Script>> scripts;
  std::function<ScriptedAnswer(const ReceivedRequest&)> mishap;
  std::list<Held> held;
  List<ReceivedRequest> received;

  explicit Work(GameServer& server) : server(server), files(server.settings_.content), save(server.settings_.save) {}

  // A page in the player's browser can send requests, too. It gives itself away by an origin, or by another name for
  // this machine.
  bool isForeign(const httplib::Request& request) const {
    auto host = request.get_header_value("Host");
    bool isOwnName = host == http.host() || host == fmt::format("localhost:{}", http.port());
    return !isOwnName || request.has_header("Origin");
  }

  void answer(const httplib::Request& request, httplib::Response& response, Text body) {
    std::unique_lock lock(guard);
    auto current = describe(request, std::move(body));
    if (server.settings_.remembersRequests) received.push_back(current);
    auto script = takeScript(current);
    response.status = script.status;
    auto text = script.body ? *script.body : ownAnswer(current, response);
    hold(script.delay, lock);
    if (script.cut) return cut(response, text);
    response.set_content(text, jsonType);
    if (!FileService::filePart(current.path).empty()) skipKnown(request, response);
  }

  // What the client has kept isn't sent again.
  static void skipKnown(const httplib::Request& request, httplib::Response& response) {
    auto version = fmt::format("W/\"{}\"", contentHash(response.body));
    response.set_header("ETag", version);
    if (request.get_header_value("If-None-Match") != version) return;
    response.status = 304;
    response.body.clear();
  }

  ReceivedRequest describe(const httplib::Request& request, Text body) const {
    ReceivedRequest result{.method = request.method, .address = request.target, .body = std::move(body)};
    result.fields = formOf(result.body);
    result.key = request.get_header_value("Idempotency-Key");
    std::string_view path = request.path;
    result.path = FileService::filePart(path);
    if (!result.path.empty()) return result;
    // "/SESSION/shop/buy_coins"; a login has no session between the slashes.
    auto end = std::min(path.find('/', 1), path.size());
    auto session = end > 1 ? path.substr(1, end - 1) : "";
    bool hasSession =
        end < path.size() && (session.empty() || session == server.session || Endpoint::find(path.substr(end)));
    if (hasSession) result.session = session;
    result.path = hasSession ? path.substr(end) : path;
    return result;
  }

  Text ownAnswer(const ReceivedRequest& request, httplib::Response& response) {
    if (!FileService::filePart(request.path).empty()) {
      auto file = files.find(request.path);
      if (!file) response.status = 404;
      return file ? *file : errorText("unknown_file", request.path);
    }
    bool needsSession = Endpoint::find(request.path) && !request.path.starts_with(loginPath);
    if (needsSession && (request.session.empty() || request.session != server.session))
      return errorText("session_expired", "log in first");
    return ask(request.path, request.fields, needsSession ? request.key : "");
  }

  // Who repeats a request because its answer was lost gets that answer, and pays once.
  Text ask(const Text& path, const Form& form, const Text& key = "") {
    const auto* endpoint = Endpoint::find(path);
    if (!endpoint) return errorText("unknown_request", path);
    if (const auto* text = server.player.answerTo(key)) return *text;
    try {
      Text text;
      change([&] {
        text = endpoint->answer(server, form);
        server.player.rememberAnswer(key, text);
      });
      return text;
    } catch (const Refusal& refusal) {
      return errorText(refusal.type, refusal.what());
    } catch (const std::exception& error) {
      logError(path + ": " + error.what());
      return errorText("server_error", error.what());
    }
  }

  void obey(const Text& order) {
    change([&] {
      carryOut(server, order);
      letTimePass(server);
    });
  }

  // All of it or nothing.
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

  void load() {
    if (!server.settings_.newPlayer && isLoaded()) return;
    server.player = newPlayer();
    obey(server.settings_.seasoned ? "seasoned" : "fresh");
  }
  bool isLoaded() {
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

  ScriptedAnswer takeScript(const ReceivedRequest& request) {
    auto found = scripts.find(request.path);
    if (found == scripts.end() || found->second.empty()) return mishap ? mishap(request) : ScriptedAnswer{};
    auto& script = found->second.front();
    auto answer = script.answer;
    if (script.times > 0 && --script.times == 0) found->second.pop_front();
    return answer;
  }

  // The due time is set on the thread that owns the clock, see waitingForClock.
  void hold(double delay, std::unique_lock<std::mutex>& lock) {
    if (delay <= 0) return;
    auto place = held.insert(held.end(), {delay, {}});
    released.wait(lock, [&] { return place->isOver || isStopping; });
    held.erase(place);
  }
  int waitingForClock() {
    std::lock_guard lock(guard);
    int count = 0;
    for (auto& each : held) {
      if (!each.due) each.due = gameClock.now() + each.delay;
      each.isOver = gameClock.now() >= *each.due;
      count += !each.isOver;
    }
    released.notify_all();
    return count;
  }

  static void cut(httplib::Response& response, const Text& text) {
    response.set_content_provider(text.size() + 1, jsonType, [text](size_t, size_t, httplib::DataSink& sink) {
      sink.write(text.data(), text.size() / 2);
      return false;
    });
  }
};

GameServer::GameServer() : GameServer({.remembersRequests = true}) {}

GameServer::GameServer(Settings settings) : settings_(std::move(settings)) {
  if (settings_.content.empty()) settings_.content = ::contentFolder();
  work_ = std::make_unique<Work>(*this);
  work_->load();
}

GameServer::~GameServer() { stop(); }

bool GameServer::start(int port) {
  auto& http = work_->http;
  http.set_payload_max_length(longestBody);
  http.set_pre_routing_handler([this](const auto& request, auto& response) {
    if (!work_->isForeign(request)) return httplib::Server::HandlerResponse::Unhandled;
    response.status = 403;
    return httplib::Server::HandlerResponse::Handled;
  });
  http.Get(".*", [this](const auto& request, auto& response) { work_->answer(request, response, ""); });
  http.Post(".*", [this](const auto& request, auto& response, const httplib::ContentReader& read) {
    Text body;
    bool isWhole = read([&](const char* data, size_t size) {
      body.append(data, size);
      return body.size() <= longestBody;       // it may have come compressed
    });
    if (isWhole) work_->answer(request, response, std::move(body));      // else the status tells what was wrong
  });
  if (!http.open(port)) return false;
  work_->isStopping = false;
  work_->listening = std::thread([&http] { http.serve(); });
  http::countHeldBack = [this] { return work_->waitingForClock(); };
  return true;
}

void GameServer::stop() {
  if (!work_->listening.joinable()) return;
  http::countHeldBack = nullptr;
  {
    std::lock_guard lock(work_->guard);
    work_->isStopping = true;
  }
  work_->released.notify_all();
  work_->http.close();
  work_->listening.join();
}

int GameServer::port() const { return work_->http.port(); }
Text GameServer::url() const { return "http://" + work_->http.host() + "/"; }

void GameServer::order(const Text& order) {
  std::lock_guard lock(work_->guard);
  work_->obey(order);
}

void GameServer::change(const std::function<void()>& rule) {
  std::lock_guard lock(work_->guard);
  work_->change(rule);
}

Text GameServer::ask(const Text& path, const Form& form) {
  std::lock_guard lock(work_->guard);
  return work_->ask(path, form);
}

void GameServer::script(const Text& path, ScriptedAnswer answer, int times) {
  std::lock_guard lock(work_->guard);
  work_->scripts[path].push_back({std::move(answer), times});
}

void GameServer::befall(std::function<ScriptedAnswer(const ReceivedRequest&)> mishap) {
  std::lock_guard lock(work_->guard);
  work_->mishap = std::move(mishap);
}

void GameServer::clearScripts() {
  std::lock_guard lock(work_->guard);
  work_->scripts.clear();
}

void GameServer::forgetReceived() {
  std::lock_guard lock(work_->guard);
  work_->received = {};
}

List<ReceivedRequest> GameServer::received() const {
  std::lock_guard lock(work_->guard);
  return work_->received;
}

List<ReceivedRequest> GameServer::received(std::string_view path) const {
  List<ReceivedRequest> found;
  for (auto& request : received())
    if (request.path == path) found.push_back(std::move(request));
  return found;
}
