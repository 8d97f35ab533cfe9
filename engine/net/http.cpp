#include "engine/net/http.h"

#include <chrono>
#include <list>
#include <random>
#include <thread>

#include <curl/curl.h>
#include <ifaddrs.h>
#include <net/if.h>
#include <netinet/in.h>
#include <netinet/tcp.h>

#include "engine/core/text.h"
#include "engine/files/files.h"
#include "engine/scene/scene.h"

std::function<int()> http::heldBack;

namespace {
constexpr int mostFilesAtOnce = 24;                      // from one host
constexpr long mostKept = 32;                            // connections that rest
constexpr long connectSeconds = 30;  // for a file: others that come at the same time may fill a slow line
constexpr long idleSeconds = 20;  // in which nothing comes: the way there is broken
constexpr unsigned deadAfterMilliseconds = 3000;  // in which nobody has confirmed what was sent
// The screen is locked while a tap's request is tried four times. On a dead line that takes 25 seconds, and 3 more for
// each further connection that was kept.
constexpr long requestConnectSeconds = 5;
constexpr long mostRedirections = 10;
constexpr int pollMilliseconds = 5;
constexpr int unchanged = 304;
constexpr const char* tagEnding = ".tag";
constexpr std::chrono::milliseconds longestWork(6);  // in one frame

struct Exchange {
  CURL* handle = curl_easy_init();
  curl_slist* headers = nullptr;
  Text host;
  int64_t roomLeft = 0;
  HttpAnswer answer;
  std::unique_ptr<NewFile> file;
  Ptr<Transfer> transfer;
  Later<HttpAnswer> result;
  bool isStarted = false;
  bool isDone = false;

  Exchange() = default;
  Exchange(const Exchange&) = delete;
  ~Exchange() {
    curl_easy_cleanup(handle);
    curl_slist_free_all(headers);
  }
};

struct Exchanges {
  CURLM* multi;
  CURLSH* files;  // the connections for downloads, so that requests find theirs free
  std::list<std::unique_ptr<Exchange>> list;  // in the order of their start
  std::optional<bool> online;

  Exchanges() {
    curl_global_init(CURL_GLOBAL_DEFAULT);
    multi = curl_multi_init();
    curl_multi_setopt(multi, CURLMOPT_MAXCONNECTS, mostKept);
    files = curl_share_init();
    curl_share_setopt(files, CURLSHOPT_SHARE, CURL_LOCK_DATA_CONNECT);
    std::atexit(http::forgetAll);
  }
};
Exchanges& exchanges() {
  static auto* exchanges = new Exchanges;
  return *exchanges;
}

size_t receive(const char* data, size_t, size_t size, void* user) {
  auto& exchange = *static_cast<Exchange*>(user);
  exchange.roomLeft -= static_cast<int64_t>(size);
  if (exchange.roomLeft < 0) return 0;
  if (exchange.transfer) exchange.transfer->received += static_cast<int64_t>(size);
  if (exchange.file) return exchange.file->write({data, size}) ? size : 0;
  exchange.answer.body.append(data, size);
  return size;
}

// "https://example.org:443", however the address spells that.
Text hostOf(const char* address) {
  std::unique_ptr<CURLU, decltype(&curl_url_cleanup)> url(curl_url(), curl_url_cleanup);
  if (curl_url_set(url.get(), CURLUPART_URL, address, 0) != CURLUE_OK) return "";
  auto part = [&](CURLUPart which) {
    char* letters = nullptr;
    curl_url_get(url.get(), which, &letters, CURLU_DEFAULT_PORT);
    Text text = letters ? letters : "";
    curl_free(letters);
    return text;
  };
  return part(CURLUPART_SCHEME) + "://" + lowered(part(CURLUPART_HOST)) + ":" + part(CURLUPART_PORT);
}

// Asked before anything is sent, also after a redirection.
int refuseOtherHosts(void* user, char*, char*, int, int) {
  auto& exchange = *static_cast<Exchange*>(user);
  char* address = nullptr;
  curl_easy_getinfo(exchange.handle, CURLINFO_EFFECTIVE_URL, &address);
  return address && hostOf(address) == exchange.host ? CURL_PREREQFUNC_OK : CURL_PREREQFUNC_ABORT;
}

Exchange& prepare(const Text& url, const http::Limits& limits) {
  auto& exchange = *exchanges().list.emplace_back(std::make_unique<Exchange>());
  auto* handle = exchange.handle;
  exchange.host = hostOf(url.c_str());
  exchange.roomLeft = limits.bytes;
  curl_easy_setopt(handle, CURLOPT_TIMEOUT_MS, static_cast<long>(limits.seconds * 1000));
  curl_easy_setopt(handle, CURLOPT_URL, url.c_str());
  if (http::isOnThisMachine(url)) curl_easy_setopt(handle, CURLOPT_NOPROXY, "*");
  curl_easy_setopt(handle, CURLOPT_PROTOCOLS_STR, "http,https");
  curl_easy_setopt(handle, CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
  curl_easy_setopt(handle, CURLOPT_FOLLOWLOCATION, 1L);
  curl_easy_setopt(handle, CURLOPT_MAXREDIRS, mostRedirections);
  curl_easy_setopt(handle, CURLOPT_CONNECTTIMEOUT, connectSeconds);
  curl_easy_setopt(handle, CURLOPT_LOW_SPEED_LIMIT, 1L);
  curl_easy_setopt(handle, CURLOPT_LOW_SPEED_TIME, idleSeconds);
  curl_easy_setopt(handle, CURLOPT_NOSIGNAL, 1L);
  curl_easy_setopt(handle, CURLOPT_PRIVATE, &exchange);
  curl_easy_setopt(handle, CURLOPT_WRITEFUNCTION, receive);
  curl_easy_setopt(handle, CURLOPT_WRITEDATA, &exchange);
  curl_easy_setopt(handle, CURLOPT_ACCEPT_ENCODING, "gzip");
  // Over HTTPS one connection may be able to carry all: the others wait until that is known.
  curl_easy_setopt(handle, CURLOPT_PIPEWAIT, exchange.host.starts_with("https") ? 1L : 0L);
  return exchange;
}

Exchange& prepareRequest(const Text& url, const char* header, const Text& value) {
  auto& exchange = prepare(url, http::answerLimits);
  if (!value.empty()) exchange.headers = curl_slist_append(nullptr, (header + value).c_str());
  curl_easy_setopt(exchange.handle, CURLOPT_HTTPHEADER, exchange.headers);
  curl_easy_setopt(exchange.handle, CURLOPT_CONNECTTIMEOUT, requestConnectSeconds);
  return exchange;
}

// Files come in the order in which they were asked for, only so many at once.
void startWaiting() {
  Map<Text, int> files;
  for (const auto& exchange : exchanges().list) {
    if (exchange->isDone || (exchange->file && ++files[exchange->host] > mostFilesAtOnce) || exchange->isStarted)
      continue;
    exchange->isStarted = true;
    curl_multi_add_handle(exchanges().multi, exchange->handle);
  }
  int count;
  curl_multi_perform(exchanges().multi, &count);
}

void keepAtHost(Exchange& exchange) {
  curl_easy_setopt(exchange.handle, CURLOPT_PREREQFUNCTION, refuseOtherHosts);
  curl_easy_setopt(exchange.handle, CURLOPT_PREREQDATA, &exchange);
}

Later<HttpAnswer> start(Exchange& exchange) {
  auto result = exchange.result;
  startWaiting();
  return result;
}

const char* failureOf(CURLcode result, int status) {
  if (result == CURLE_WRITE_ERROR) return "DataProcessingError";
  if (result == CURLE_HTTP_RETURNED_ERROR) return "ProtocolError";
  if (result != CURLE_OK) return "ConnectionError";
  return status >= 400 ? "ProtocolError" : "";
}

// Nobody tells a phone that a connection which it has kept is no more: its network has changed, or the way there has
// forgotten it. Then the next request isn't confirmed, and goes out once more on a new one.
void watchKept(CURL* handle) {
  curl_socket_t socket = CURL_SOCKET_BAD;
  curl_easy_getinfo(handle, CURLINFO_ACTIVESOCKET, &socket);
  setsockopt(socket, IPPROTO_TCP, TCP_USER_TIMEOUT, &deadAfterMilliseconds, sizeof(deadAfterMilliseconds));
}

void end(Exchange& exchange, CURLcode result) {
  watchKept(exchange.handle);
  long status = 0;
  curl_easy_getinfo(exchange.handle, CURLINFO_RESPONSE_CODE, &status);
  auto& answer = exchange.answer;
  answer.status = static_cast<int>(status);
  answer.error = failureOf(result, answer.status);
  if (curl_header * tag; curl_easy_header(exchange.handle, "ETag", 0, CURLH_HEADER, -1, &tag) == CURLHE_OK)
    answer.tag = tag->value;
  if (exchange.file && answer.isGood() && !exchange.file->finish(false)) answer.error = "DataProcessingError";
  exchange.file = nullptr;
  curl_multi_remove_handle(exchanges().multi, exchange.handle);
  exchange.isDone = true;
}

void perform() {
  startWaiting();
  int left;
  bool hasEnded = false;
  while (auto* message = curl_multi_info_read(exchanges().multi, &left)) {
    if (message->msg != CURLMSG_DONE) continue;
    auto result = message->data.result;
    Exchange* exchange;
    curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &exchange);
    end(*exchange, result);
    hasEnded = true;
  }
  if (hasEnded) startWaiting();
}

// Many small files from a quick server would otherwise come only so many in a frame.
void workOffQueue() {
  auto end = std::chrono::steady_clock::now() + longestWork;
  auto isWaiting = [](const auto& exchange) { return !exchange->isStarted; };
  while (std::ranges::any_of(exchanges().list, isWaiting) && std::chrono::steady_clock::now() < end) {
    int ready = 0;
    curl_multi_poll(exchanges().multi, nullptr, 0, 1, &ready);
    if (!ready) return;
    perform();
  }
}

// Hands out what has arrived, in the order in which it was asked for.
void deliver() {
  auto& list = exchanges().list;
  if (list.empty()) return;
  perform();
  workOffQueue();
  std::list<std::unique_ptr<Exchange>> done;
  for (auto each = list.begin(); each != list.end();) {
    auto next = std::next(each);
    if ((*each)->isDone) done.splice(done.end(), list, each);
    each = next;
  }
  for (auto& exchange : done) exchange->result.set(std::move(exchange->answer));
}
FrameStep step(Phase::input, deliver);

bool deviceIsOnline() {
  ifaddrs* first = nullptr;
  if (getifaddrs(&first) != 0) return true;
  bool online = false;
  for (auto* each = first; each; each = each->ifa_next) {
    bool hasAddress = each->ifa_addr && (each->ifa_addr->sa_family == AF_INET || each->ifa_addr->sa_family == AF_INET6);
    online |= hasAddress && (each->ifa_flags & IFF_RUNNING) && !(each->ifa_flags & IFF_LOOPBACK);
  }
  freeifaddrs(first);
  return online;
}

// A tag vouches for one text: when a crash has parted the two, or one is damaged, all is sent again.
Text sealOf(const Text& text) { return std::to_string(std::hash<Text>()(text)); }

void encode(Text& out, std::string_view text) {
  for (char letter : text) {
    bool isPlain = std::isalnum(static_cast<unsigned char>(letter)) || (letter && std::strchr("-_.~", letter));
    if (isPlain) out += letter;
    else if (letter == ' ') out += '+';
    else fmt::format_to(std::back_inserter(out), "%{:02X}", static_cast<unsigned char>(letter));
  }
}
}  // namespace

Task<HttpAnswer> http::post(Text url, Form form, Text repeatKey) {
  auto& exchange = prepareRequest(url, "Idempotency-Key: ", repeatKey);
  keepAtHost(exchange);
  auto body = encoded(form);
  curl_easy_setopt(exchange.handle, CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(body.size()));
  curl_easy_setopt(exchange.handle, CURLOPT_COPYPOSTFIELDS, body.c_str());
  auto result = start(exchange);
  co_return co_await result;
}

Task<HttpAnswer> http::get(Text url, Text repeatKey) {
  auto& exchange = prepareRequest(url, "Idempotency-Key: ", repeatKey);
  if (!repeatKey.empty()) keepAtHost(exchange);
  auto result = start(exchange);
  co_return co_await result;
}

Task<HttpAnswer> http::getNewest(Text url, Text path) {
  auto kept = readFile(path), note = readFile(path + tagEnding);
  std::string_view tag = note;
  bool isOfThis = takePart(tag, ' ') == sealOf(kept);
  auto result = start(prepareRequest(url, "If-None-Match: ", isOfThis ? Text(tag) : ""));
  auto answer = co_await result;
  if (answer.status == unchanged) answer.body = kept;
  co_return answer;
}

void http::keep(const HttpAnswer& answer, const Text& path) {
  if (answer.status == unchanged) return;
  writeFile(path, answer.body);
  writeFile(path + tagEnding, sealOf(answer.body) + " " + answer.tag);
}

Task<HttpAnswer> http::download(Text url, Text path, Ptr<Transfer> transfer) {
  auto& exchange = prepare(url, downloadLimits);
  exchange.transfer = transfer;
  exchange.file = std::make_unique<NewFile>(path);
  curl_easy_setopt(exchange.handle, CURLOPT_FAILONERROR, 1L);
  curl_easy_setopt(exchange.handle, CURLOPT_SHARE, exchanges().files);
  auto result = start(exchange);
  co_return co_await result;
}

void http::idle(double seconds) {
  auto end = std::chrono::steady_clock::now() + std::chrono::duration<double>(seconds);
  while (std::ranges::any_of(exchanges().list, [](const auto& exchange) { return !exchange->isDone; })) {
    auto left = std::chrono::duration_cast<std::chrono::milliseconds>(end - std::chrono::steady_clock::now()).count();
    if (left <= 0) break;
    curl_multi_poll(exchanges().multi, nullptr, 0, static_cast<int>(left), nullptr);
    perform();
  }
  std::this_thread::sleep_until(end);
}

Text http::newRepeatKey() {
  std::random_device random;
  return fmt::format("{:08x}{:08x}{:08x}{:08x}", random(), random(), random(), random());
}

Text http::encoded(const Form& form) {
  Text body;
  for (const auto& [name, value] : form) {
    if (!body.empty()) body += '&';
    encode(body, name);
    body += '=';
    encode(body, value);
  }
  return body;
}

bool http::isOnThisMachine(const Text& url) {
  auto host = hostOf(url.c_str());
  return host.contains("//localhost:") || host.contains("//127.0.0.1:");
}

bool http::isOnline() { return exchanges().online ? *exchanges().online : deviceIsOnline(); }
void http::decideOnline(std::optional<bool> online) { exchanges().online = online; }

int http::pending() {
  int held = heldBack ? heldBack() : 0;
  auto isRunning = [](const auto& each) { return each->isStarted && !each->isDone; };
  return static_cast<int>(std::ranges::count_if(exchanges().list, isRunning)) - held;
}

void http::waitForAll() {
  for (perform(); pending() > 0; perform()) curl_multi_poll(exchanges().multi, nullptr, 0, pollMilliseconds, nullptr);
}

void http::forgetAll() {
  static auto* neverAnswered = new std::vector<Later<HttpAnswer>>;  // dropping them would wake their waiters
  for (auto& exchange : exchanges().list) {
    if (exchange->isStarted && !exchange->isDone) curl_multi_remove_handle(exchanges().multi, exchange->handle);
    neverAnswered->push_back(exchange->result);
  }
  exchanges().list.clear();
}
