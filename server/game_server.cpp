#include "server/game_server.h"

#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>

#include <httplib.h>

#include "engine/core/clock.h"
#include "engine/core/log.h"
#include "engine/core/text.h"
#include "engine/files/files.h"
#include "server/file_service.h"
#include "server/harbour/time.h"

namespace {
constexpr const char* thisMachine = "127.0.0.1";
constexpr size_t threads = 16;
constexpr size_t longestBody = 4 << 20;
constexpr std::string_view loginPath = "/auth/";
constexpr size_t answersKept = 32;         // for repeats
constexpr const char* jsonType = "application/json; charset=utf-8";

// Numbers the connections in the order in which the client opened them; their threads may run in any order.
thread_local size_t arrival = 0;
struct Connections : httplib::ThreadPool {
  Connections() : ThreadPool(threads) {}
  void enqueue(std::function<void()> answer) override {
    ThreadPool::enqueue([number = ++count_, answer = std::move(answer)] {
      arrival = number;
      answer();
    });
  }

 private:
  size_t count_ = 0;
};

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

Endpoint::Endpoint(std::string_view path, std::function<Text(GameServer&, const Form&)> answer) : path(path), answer(std::move(answer)) {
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
  httplib::Server http;
  std::thread listening;
  int port = 0;

  mutable std::mutex guard;              // the player and all below
  std::condition_variable released;
  bool isStopping = false;
  Map<Text, std::list<Script>> scripts;
  std::list<Held> held;
  List<ReceivedRequest> received;
  std::deque<std::pair<Text, Text>> served;      // the last answers, by path and Idempotency-Key
  Text written;                          // what the file holds

  explicit Work(GameServer& server) : server(server), files(server.settings_.content) {}

  void answer(const httplib::Request& request, httplib::Response& response, Text body) {
    std::unique_lock lock(guard);
    auto current = describe(request, std::move(body));
    received.insert(
        std::upper_bound(received.begin(), received.end(), current, [](const auto& a, const auto& b) { return a.arrival < b.arrival; }),
        current);
    auto script = takeScript(current.path);
    hold(script.delay, lock);
    response.status = script.status;
    auto text = script.body ? *script.body : ownAnswer(current, response);
    if (script.cut) return cut(response, text);
    response.set_content(text, jsonType);
  }

  ReceivedRequest describe(const httplib::Request& request, Text body) const {
    ReceivedRequest result{.method = request.method, .address = request.target, .body = std::move(body), .arrival = arrival};
    result.fields = formOf(result.body);
    result.key = request.get_header_value("Idempotency-Key");
    std::string_view path = request.path;
    result.path = FileService::filePart(path);
    if (!result.path.empty()) return result;
    // "/SESSION/shop/buy_coins"; a login has no session between the slashes.
    auto end = std::min(path.find('/', 1), path.size());
    auto session = end > 1 ? path.substr(1, end - 1) : "";
    bool hasSession = end < path.size() && (session.empty() || session == server.session || Endpoint::find(path.substr(end)));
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
    if (needsSession && (request.session.empty() || request.session != server.session)) return errorText("session_expired", "log in first");
    return request.key.empty() ? ask(request.path, request.fields) : askOnce(request);
  }

  // Who repeats a request because its answer was lost gets that answer, and pays once.
  Text askOnce(const ReceivedRequest& request) {
    auto key = request.path + " " + request.key;
    for (const auto& [known, text] : served)
      if (known == key) return text;
    if (served.size() == answersKept) served.pop_front();
    return served.emplace_back(key, ask(request.path, request.fields)).second;
  }

  Text ask(const Text& path, const Form& form) {
    const auto* endpoint = Endpoint::find(path);
    if (!endpoint) return errorText("unknown_request", path);
    try {
      Text text;
      change([&] { text = endpoint->answer(server, form); });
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
    save();
  }

  void load() {
    const auto& file = server.settings_.save;
    if (!file.empty()) removeLeftoversOf(file);
    if (!file.empty() && !server.settings_.newPlayer && fileExists(file) && loadFrom(file)) return;
    server.player = newPlayer();
    if (server.settings_.seasoned) obey("seasoned");
    save();
  }
  bool loadFrom(const Text& file) {
    try {
      server.player = readSave(readFile(file));
      return true;
    } catch (const BadData& error) {
      // The unreadable save is kept for whoever wants to mend it.
      logError(file + ": " + error.what());
      moveFile(file, file + ".broken");
      return false;
    }
  }
  // What can't be written now is written with the next request.
  void save() {
    if (server.settings_.save.empty()) return;
    auto text = writeSave(server.player);
    if (text != written && writeFile(server.settings_.save, text)) written = text;
  }

  ScriptedAnswer takeScript(const Text& path) {
    auto found = scripts.find(path);
    if (found == scripts.end() || found->second.empty()) return {};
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

GameServer::GameServer() : GameServer(Settings()) {}

GameServer::GameServer(Settings settings) : settings_(std::move(settings)) {
  if (settings_.content.empty()) settings_.content = ::contentFolder();
  work_ = std::make_unique<Work>(*this);
  work_->load();
}

GameServer::~GameServer() { stop(); }

bool GameServer::start(int port) {
  auto& http = work_->http;
  http.set_tcp_nodelay(true);                   // else parallel requests wait for each other's acknowledgement
  http.set_keep_alive_max_count(1);             // an idle connection would hold a thread
  http.set_payload_max_length(longestBody);
  http.set_socket_options([](int socket) {      // the usual ones let two servers share a port
    int on = 1;
    setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &on, sizeof(on));
  });
  http.new_task_queue = [] { return new Connections; };
  http.Get(".*", [this](const auto& request, auto& response) { work_->answer(request, response, ""); });
  http.Post(".*", [this](const auto& request, auto& response, const httplib::ContentReader& read) {
    Text body;
    bool isWhole = read([&](const char* data, size_t size) {
      body.append(data, size);
      return true;
    });
    if (isWhole) work_->answer(request, response, std::move(body));      // else the status tells what was wrong
  });
  bool isBound = port ? http.bind_to_port(thisMachine, port) : (port = http.bind_to_any_port(thisMachine)) > 0;
  if (!isBound) return false;
  work_->port = port;
  work_->isStopping = false;
  work_->listening = std::thread([this] { work_->http.listen_after_bind(); });
  while (!http.is_running()) std::this_thread::yield();
  http::heldBack = [this] { return work_->waitingForClock(); };
  return true;
}

void GameServer::stop() {
  if (!work_->listening.joinable()) return;
  http::heldBack = nullptr;
  {
    std::lock_guard lock(work_->guard);
    work_->isStopping = true;
  }
  work_->released.notify_all();
  work_->http.stop();
  work_->listening.join();
}

int GameServer::port() const { return work_->port; }
Text GameServer::url() const { return fmt::format("http://{}:{}/", thisMachine, port()); }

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
