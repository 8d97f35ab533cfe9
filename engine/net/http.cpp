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

std::function<int()> http::countHeldBack;

namespace {
constexpr int mostFilesAtOnce = 24;      // from one origin
constexpr long mostKeptConnections = 32;
constexpr long mostRedirections = 10;

// How long to wait for a new connection. Downloads get more time, because many of them may share a slow network.
// A request gets less, because the screen is locked until it ends. The game tries a request four times, with
// short pauses, so the player sees after a little more than 20 seconds that there is no connection.
constexpr long fileConnectSeconds = 30;
constexpr long requestConnectSeconds = 5;

// An exchange fails if no data arrives for this time.
constexpr long longestSilenceSeconds = 20;

// A connection counts as broken if the server hasn't confirmed a request after this time.
constexpr unsigned longestUnconfirmedMilliseconds = 3000;

constexpr std::chrono::milliseconds longestWorkInFrame(6);
constexpr int pollMilliseconds = 5;
constexpr int statusNotModified = 304;
constexpr const char* tagEnding = ".tag";

// The values of HttpAnswer::error.
constexpr const char* connectionError = "ConnectionError";
constexpr const char* protocolError = "ProtocolError";
constexpr const char* dataProcessingError = "DataProcessingError";

// ---- The exchanges

// A request and its answer.
struct Exchange {
  CURL* handle = curl_easy_init();
  curl_slist* headers = nullptr;
  Text origin;                          // "https://example.org:443"
  int64_t bytesAllowed = 0;             // how many more bytes the answer may have
  HttpAnswer answer;
  std::unique_ptr<NewFile> file;        // of a download; takes the place of answer.body
  Ptr<Transfer> transfer;               // where to report the progress; may be null
  Later<HttpAnswer> result;
  bool isStarted = false;
  bool isDone = false;                  // the answer is complete, but may not be delivered yet

  Exchange() = default;
  Exchange(const Exchange&) = delete;
  ~Exchange() {
    curl_easy_cleanup(handle);
    curl_slist_free_all(headers);
  }
};

struct Exchanges {
  CURLM* multi;
  CURLSH* fileConnections;              // only for downloads, so that requests never wait for a free connection
  std::list<std::unique_ptr<Exchange>> list;      // in the order in which they were asked for
  std::optional<bool> online;           // set by decideOnline(); replaces the device's own answer

  Exchanges() {
    curl_global_init(CURL_GLOBAL_DEFAULT);
    multi = curl_multi_init();
    curl_multi_setopt(multi, CURLMOPT_MAXCONNECTS, mostKeptConnections);
    fileConnections = curl_share_init();
    curl_share_setopt(fileConnections, CURLSHOPT_SHARE, CURL_LOCK_DATA_CONNECT);
    std::atexit(http::forgetAll);
  }
};
Exchanges& exchanges() {
  static auto* exchanges = new Exchanges;
  return *exchanges;
}

// ---- Preparing

// Stores a piece of an answer. curl calls this for each piece that arrives. Any result but `size` ends the exchange
// with an error.
size_t receive(const char* data, size_t, size_t size, void* user) {
  auto& exchange = *static_cast<Exchange*>(user);
  exchange.bytesAllowed -= static_cast<int64_t>(size);
  bool isTooLarge = exchange.bytesAllowed < 0;
  if (isTooLarge) return 0;

  if (exchange.transfer) exchange.transfer->received += static_cast<int64_t>(size);
  if (exchange.file) {
    bool isWritten = exchange.file->write({data, size});
    return isWritten ? size : 0;
  }
  exchange.answer.body.append(data, size);
  return size;
}

// Returns the protocol, host and port of an address: "https://example.org:443" for "https://Example.org/shop".
Text originOf(const char* address) {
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

// Stops an exchange that a redirection has led to another origin. curl calls this before it sends the request.
int refuseOtherOrigins(void* user, char*, char*, int, int) {
  auto& exchange = *static_cast<Exchange*>(user);
  char* address = nullptr;
  curl_easy_getinfo(exchange.handle, CURLINFO_EFFECTIVE_URL, &address);
  bool isSameOrigin = address && originOf(address) == exchange.origin;
  return isSameOrigin ? CURL_PREREQFUNC_OK : CURL_PREREQFUNC_ABORT;
}

// Makes sure that a redirection can't lead this exchange to another origin.
void keepAtOrigin(Exchange& exchange) {
  curl_easy_setopt(exchange.handle, CURLOPT_PREREQFUNCTION, refuseOtherOrigins);
  curl_easy_setopt(exchange.handle, CURLOPT_PREREQDATA, &exchange);
}

void setAddress(const Exchange& exchange, const Text& url) {
  auto* handle = exchange.handle;
  curl_easy_setopt(handle, CURLOPT_URL, url.c_str());
  if (http::isOnThisMachine(url)) curl_easy_setopt(handle, CURLOPT_NOPROXY, "*");

  curl_easy_setopt(handle, CURLOPT_PROTOCOLS_STR, "http,https");
  curl_easy_setopt(handle, CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
  curl_easy_setopt(handle, CURLOPT_FOLLOWLOCATION, 1L);
  curl_easy_setopt(handle, CURLOPT_MAXREDIRS, mostRedirections);

  // Over HTTPS, some servers accept several exchanges on one connection. With this option, a new exchange first
  // waits until it is known whether the server is one of them, instead of opening another connection.
  bool isSecure = exchange.origin.starts_with("https");
  curl_easy_setopt(handle, CURLOPT_PIPEWAIT, isSecure ? 1L : 0L);
}

// Lets the exchange fail if it takes longer than `seconds`, or if no data arrives for longestSilenceSeconds.
void limitTime(const Exchange& exchange, double seconds) {
  constexpr long leastBytesPerSecond = 1;
  curl_easy_setopt(exchange.handle, CURLOPT_TIMEOUT_MS, static_cast<long>(seconds * 1000));
  curl_easy_setopt(exchange.handle, CURLOPT_LOW_SPEED_LIMIT, leastBytesPerSecond);
  curl_easy_setopt(exchange.handle, CURLOPT_LOW_SPEED_TIME, longestSilenceSeconds);
  curl_easy_setopt(exchange.handle, CURLOPT_NOSIGNAL, 1L);      // curl's time limits must not use signals
}

// Adds an exchange to the list. The caller can set further options, and must then call start().
Exchange& prepare(const Text& url, const http::Limits& limits) {
  auto& exchange = *exchanges().list.emplace_back(std::make_unique<Exchange>());
  exchange.origin = originOf(url.c_str());
  exchange.bytesAllowed = limits.bytes;

  curl_easy_setopt(exchange.handle, CURLOPT_PRIVATE, &exchange);      // for completeEndedExchanges()
  setAddress(exchange, url);
  limitTime(exchange, limits.seconds);

  curl_easy_setopt(exchange.handle, CURLOPT_WRITEFUNCTION, receive);
  curl_easy_setopt(exchange.handle, CURLOPT_WRITEDATA, &exchange);
  curl_easy_setopt(exchange.handle, CURLOPT_ACCEPT_ENCODING, "gzip");
  return exchange;
}

// Prepares an exchange whose answer is a text. `header` is the name of a header, such as "If-None-Match: ". If
// `value` is empty, the header is left out.
Exchange& prepareRequest(const Text& url, const char* header, const Text& value) {
  auto& exchange = prepare(url, http::answerLimits);
  if (!value.empty()) exchange.headers = curl_slist_append(nullptr, (header + value).c_str());
  curl_easy_setopt(exchange.handle, CURLOPT_HTTPHEADER, exchange.headers);
  curl_easy_setopt(exchange.handle, CURLOPT_CONNECTTIMEOUT, requestConnectSeconds);
  return exchange;
}

// ---- Running

// Starts all requests that haven't been started. Also starts downloads, but each origin has at most
// `mostFilesAtOnce` running downloads. The other downloads wait, and start in the order of the list.
void startWaitingExchanges() {
  Map<Text, int> runningFiles;  // by origin
  for (const auto& exchange : exchanges().list) {
    bool isRunningFile = exchange->file && exchange->isStarted && !exchange->isDone;
    if (isRunningFile) ++runningFiles[exchange->origin];
  }

  for (const auto& exchange : exchanges().list) {
    if (exchange->isStarted) continue;

    if (exchange->file) {
      int& fileCount = runningFiles[exchange->origin];
      if (fileCount >= mostFilesAtOnce) continue;
      ++fileCount;
    }

    exchange->isStarted = true;
    curl_multi_add_handle(exchanges().multi, exchange->handle);
  }
}

// Sends and receives all data that can be handled without waiting.
void transferData() {
  int runningCount;
  curl_multi_perform(exchanges().multi, &runningCount);
}

Later<HttpAnswer> start(Exchange& exchange) {
  auto result = exchange.result;      // a copy, since the exchange is destroyed when it is delivered
  startWaitingExchanges();
  transferData();
  return result;
}

// Returns the text for HttpAnswer::error.
const char* errorOf(CURLcode result, int status) {
  if (result == CURLE_WRITE_ERROR) return dataProcessingError;
  if (result == CURLE_HTTP_RETURNED_ERROR) return protocolError;
  if (result != CURLE_OK) return connectionError;
  return status >= 400 ? protocolError : "";
}

// Makes the system close the connection if the server doesn't confirm the next request within some seconds, for
// example because the phone has changed its network. curl then sends the request again on a new connection.
void prepareConnectionForReuse(CURL* handle) {
  curl_socket_t socket = CURL_SOCKET_BAD;
  curl_easy_getinfo(handle, CURLINFO_ACTIVESOCKET, &socket);
  setsockopt(socket, IPPROTO_TCP, TCP_USER_TIMEOUT, &longestUnconfirmedMilliseconds,
             sizeof(longestUnconfirmedMilliseconds));
}

// Returns the ETag header of the answer, or an empty text if there is none.
Text tagOf(CURL* handle) {
  constexpr int lastRequest = -1;      // the one after all redirections
  curl_header* tag;
  bool hasTag = curl_easy_header(handle, "ETag", 0, CURLH_HEADER, lastRequest, &tag) == CURLHE_OK;
  return hasTag ? tag->value : "";
}

// Completes the answer of an exchange that curl has ended.
void complete(Exchange& exchange, CURLcode result) {
  long status = 0;
  curl_easy_getinfo(exchange.handle, CURLINFO_RESPONSE_CODE, &status);
  auto& answer = exchange.answer;
  answer.status = static_cast<int>(status);
  answer.error = errorOf(result, answer.status);
  answer.tag = tagOf(exchange.handle);

  if (exchange.file && answer.isGood()) {
    bool isFinished = exchange.file->finish(/*waitsForDisk=*/false);
    if (!isFinished) answer.error = dataProcessingError;
  }
  exchange.file = nullptr;      // removes the file if it isn't finished

  // The connection stays open for the next request. Prepare it before the handle is removed, because its socket
  // can't be found afterwards.
  prepareConnectionForReuse(exchange.handle);
  curl_multi_remove_handle(exchanges().multi, exchange.handle);
  exchange.isDone = true;
}

// Completes the answers of all exchanges that curl has ended. Returns false if there are none.
bool completeEndedExchanges() {
  bool hasEnded = false;
  int messagesLeft;
  while (auto* message = curl_multi_info_read(exchanges().multi, &messagesLeft)) {
    if (message->msg != CURLMSG_DONE) continue;

    auto result = message->data.result;      // complete() makes the message invalid
    Exchange* exchange;
    curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &exchange);
    complete(*exchange, result);
    hasEnded = true;
  }
  return hasEnded;
}

// Does everything that is possible without waiting: starts exchanges, transfers data, and completes answers.
void advanceExchanges() {
  startWaitingExchanges();
  transferData();

  bool hasEnded = completeEndedExchanges();
  if (!hasEnded) return;
  startWaitingExchanges();      // there is room for further files
  transferData();
}

// Starts and completes further downloads in this frame, as long as the server is fast. Only `mostFilesAtOnce`
// downloads run at the same time, and the others wait. If the files are small, they may all arrive within a
// millisecond. So the waiting ones don't have to wait for the next frame.
void advanceWaitingDownloads() {
  using std::chrono::steady_clock;
  constexpr int longestPollMilliseconds = 1;
  auto end = steady_clock::now() + longestWorkInFrame;
  auto isWaiting = [](const auto& exchange) { return !exchange->isStarted; };

  while (std::ranges::any_of(exchanges().list, isWaiting) && steady_clock::now() < end) {
    int readyCount = 0;
    curl_multi_poll(exchanges().multi, nullptr, 0, longestPollMilliseconds, &readyCount);
    bool isSlow = readyCount == 0;
    if (isSlow) return;

    advanceExchanges();      // completes the files that have arrived, and starts the next ones
  }
}

// Removes all completed exchanges from the list, and returns them.
std::list<std::unique_ptr<Exchange>> takeDone() {
  auto& list = exchanges().list;
  std::list<std::unique_ptr<Exchange>> done;
  auto next = list.begin();
  while (next != list.end()) {
    auto current = next;
    ++next;
    if ((*current)->isDone) done.splice(done.end(), list, current);
  }
  return done;
}

// Runs at the beginning of each frame. Gives the complete answers to the tasks that wait for them, in the order of
// the requests.
void deliver() {
  if (exchanges().list.empty()) return;
  advanceExchanges();

  // Only some downloads run at the same time. If their files are small, the next ones can also arrive in this
  // frame.
  advanceWaitingDownloads();

  // Completed exchanges leave the list before their results are set, because the tasks that continue then may
  // add new exchanges to the list.
  auto done = takeDone();
  for (auto& exchange : done) exchange->result.set(std::move(exchange->answer));
}
FrameStep step(Phase::input, deliver);

// ---- Helpers

// Returns whether any network card is running and has an address. The loopback device doesn't count, because it
// only connects the machine with itself.
bool isDeviceOnline() {
  ifaddrs* first = nullptr;
  if (getifaddrs(&first) != 0) return true;  // if in doubt, the device counts as online

  bool isOnline = false;
  for (auto* card = first; card; card = card->ifa_next) {
    if (!card->ifa_addr) continue;
    bool hasAddress = card->ifa_addr->sa_family == AF_INET || card->ifa_addr->sa_family == AF_INET6;
    bool isRunning = card->ifa_flags & IFF_RUNNING;
    bool isLoopback = card->ifa_flags & IFF_LOOPBACK;
    if (hasAddress && isRunning && !isLoopback) isOnline = true;
  }
  freeifaddrs(first);
  return isOnline;
}

Text hashOf(const Text& text) { return std::to_string(std::hash<Text>()(text)); }

// Returns the tag by which the server names the version of a stored copy. http::keep() has stored the copy in one
// file, and "<hash of the copy> <tag>" in another. If the hash is wrong, one of these files is damaged or older. The
// result is then empty, so that the server sends the whole file again.
Text tagOfCopy(const Text& copy, const Text& path) {
  Text hashAndTag = readFile(path + tagEnding);
  std::string_view tag = hashAndTag;
  auto hash = takePart(tag, ' ');  // only the tag is left in `tag`
  return hash == hashOf(copy) ? Text(tag) : "";
}

// Appends a text in the encoding of web forms: "a&b c" becomes "a%26b+c".
void encode(Text& out, std::string_view text) {
  for (char letter : text) {
    bool isLetterOrDigit = std::isalnum(static_cast<unsigned char>(letter));
    bool isPlainSign = std::string_view("-_.~").contains(letter);
    if (isLetterOrDigit || isPlainSign) out += letter;
    else if (letter == ' ') out += '+';
    else fmt::format_to(std::back_inserter(out), "%{:02X}", static_cast<unsigned char>(letter));
  }
}
}  // namespace

Task<HttpAnswer> http::post(Text url, Form form, Text repeatKey) {
  auto& exchange = prepareRequest(url, "Idempotency-Key: ", repeatKey);
  keepAtOrigin(exchange);

  auto body = encoded(form);
  curl_easy_setopt(exchange.handle, CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(body.size()));
  curl_easy_setopt(exchange.handle, CURLOPT_COPYPOSTFIELDS, body.c_str());

  auto result = start(exchange);
  co_return co_await result;
}

Task<HttpAnswer> http::get(Text url, Text repeatKey) {
  auto& exchange = prepareRequest(url, "Idempotency-Key: ", repeatKey);
  if (!repeatKey.empty()) keepAtOrigin(exchange);

  auto result = start(exchange);
  co_return co_await result;
}

// Returns the newest version of a file. If an earlier call of keep() has stored a copy at `path`, sends the tag of
// this copy to the server. If the copy is still the newest version, the server answers "not modified", and the copy
// is returned.
Task<HttpAnswer> http::getNewest(Text url, Text path) {
  Text copy = readFile(path);
  Text tag = tagOfCopy(copy, path);

  auto result = start(prepareRequest(url, "If-None-Match: ", tag));  // without a tag, the header is left out
  auto answer = co_await result;
  if (answer.status == statusNotModified) answer.body = copy;
  co_return answer;
}

void http::keep(const HttpAnswer& answer, const Text& path) {
  if (answer.status == statusNotModified) return;
  writeFile(path, answer.body);
  writeFile(path + tagEnding, hashOf(answer.body) + " " + answer.tag);
}

Task<HttpAnswer> http::download(Text url, Text path, Ptr<Transfer> transfer) {
  auto& exchange = prepare(url, downloadLimits);
  exchange.transfer = transfer;
  exchange.file = std::make_unique<NewFile>(path);
  curl_easy_setopt(exchange.handle, CURLOPT_CONNECTTIMEOUT, fileConnectSeconds);
  curl_easy_setopt(exchange.handle, CURLOPT_FAILONERROR, 1L);      // keeps an error page from becoming the file
  curl_easy_setopt(exchange.handle, CURLOPT_SHARE, exchanges().fileConnections);

  auto result = start(exchange);
  co_return co_await result;
}

// The main loop calls this to wait for the next frame. Blocks the program for this time, and handles the data that
// arrives meanwhile.
void http::idle(double seconds) {
  using std::chrono::steady_clock;
  auto end = steady_clock::now() + std::chrono::duration<double>(seconds);
  auto isUnderWay = [](const auto& exchange) { return !exchange->isDone; };

  while (std::ranges::any_of(exchanges().list, isUnderWay)) {
    auto millisecondsLeft = std::chrono::duration_cast<std::chrono::milliseconds>(end - steady_clock::now()).count();
    if (millisecondsLeft <= 0) break;
    curl_multi_poll(exchanges().multi, nullptr, 0, static_cast<int>(millisecondsLeft), nullptr);
    advanceExchanges();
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
  auto origin = originOf(url.c_str());
  return origin.contains("//localhost:") || origin.contains("//127.0.0.1:");
}

bool http::isOnline() {
  auto decided = exchanges().online;
  return decided ? *decided : isDeviceOnline();
}
void http::decideOnline(std::optional<bool> online) { exchanges().online = online; }

int http::pending() {
  int heldBackCount = countHeldBack ? countHeldBack() : 0;
  auto isRunning = [](const auto& exchange) { return exchange->isStarted && !exchange->isDone; };
  return static_cast<int>(std::ranges::count_if(exchanges().list, isRunning)) - heldBackCount;
}

void http::waitForAll() {
  advanceExchanges();
  while (pending() > 0) {
    curl_multi_poll(exchanges().multi, nullptr, 0, pollMilliseconds, nullptr);
    advanceExchanges();
  }
}

// Ends all exchanges when the program or a test ends. The tasks that wait for an answer never continue, not even
// with an error, because the objects that they use may be gone.
void http::forgetAll() {
  // The tasks wait for Exchange::result. If its last copy were destroyed, they would continue with an error. So
  // this list keeps a copy of each result for ever.
  static auto* neverAnswered = new std::vector<Later<HttpAnswer>>;

  for (auto& exchange : exchanges().list) {
    bool isRunning = exchange->isStarted && !exchange->isDone;
    if (isRunning) curl_multi_remove_handle(exchanges().multi, exchange->handle);
    neverAnswered->push_back(exchange->result);
  }
  exchanges().list.clear();
}
