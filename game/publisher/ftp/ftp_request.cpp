#include "game/publisher/ftp/ftp_request.h"

#include <algorithm>
#include <atomic>
#include <istream>
#include <mutex>
#include <thread>

#include <curl/curl.h>
#include <fmt/format.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include "engine/core/log.h"
#include "engine/core/text.h"

namespace Pellion {
namespace {
constexpr int longestFarewell = 1000;            // milliseconds
constexpr int mostParts = 10;                    // then it is a file that nobody wants any more
constexpr long neverSeconds = INT_MAX / 1000;    // the library's own limits are shorter when none is given

// A line break would end the command and begin one of the path's own choice.
void RefuseControls(const Text& text) {
  if (std::ranges::any_of(text, [](unsigned char letter) { return letter < ' '; }))
    throw FtpClientException("An FTP path or login must not hold control characters");
}

size_t HearReply(const char* line, size_t, size_t size, void* user) {
  auto& reply = *static_cast<FtpReply*>(user);
  if (auto status = numberOf<int>(std::string_view(line, size).substr(0, 3))) reply.status = *status;
  reply.hasData |= reply.status == FtpReply::opening || reply.status == FtpReply::alreadyOpen;
  return size;
}

size_t Receive(const char* data, size_t, size_t size, void* user) {
  const auto& sink = *static_cast<FtpRequest::Sink*>(user);
  return !sink || sink({data, size}) ? size : 0;
}

size_t Read(char* data, size_t, size_t size, void* user) {
  auto& content = *static_cast<std::istream*>(user);
  content.read(data, static_cast<std::streamsize>(size));
  return content.bad() ? CURL_READFUNC_ABORT : static_cast<size_t>(content.gcount());
}

// Hears the server out first: closed before its TLS tickets have come, the connection would be reset, and the server
// would take a stored file for a cut one.
int CloseSocket(void*, curl_socket_t socket) {
  shutdown(socket, SHUT_WR);
  pollfd waiting{.fd = socket, .events = POLLIN};
  char rest[4096];
  for (int parts = 0;
       parts < mostParts && poll(&waiting, 1, longestFarewell) > 0 && read(socket, rest, sizeof(rest)) > 0;)
    ++parts;
  return close(socket);
}

// Takes leave of the server, which may take its time.
void Close(std::vector<CURL*> handles) {
  for (auto* handle : handles) curl_easy_cleanup(handle);
}
}  // namespace

// Each handle keeps its own connection.
class FtpRequest::Connections {
 public:
  Connections() = default;
  Connections(const Connections&) = delete;
  ~Connections() {
    if (!_idle.empty()) std::thread(Close, std::move(_idle)).detach();
  }

  CURL* Take() {
    std::lock_guard lock(_guard);
    if (_idle.empty()) return curl_easy_init();
    auto* handle = _idle.back();
    _idle.pop_back();
    return handle;
  }
  void PutBack(CURL* handle) {
    std::lock_guard lock(_guard);
    _idle.push_back(handle);
  }

 private:
  std::mutex _guard;
  std::vector<CURL*> _idle;
};

// What the request's thread works on, and may go on with for a moment when nobody waits any more.
struct FtpRequest::Transfer {
  std::shared_ptr<Connections> connections;
  CURL* handle;
  bool keepsConnection;
  curl_slist* commands = nullptr;
  Sink sink;
  std::shared_ptr<std::istream> content;
  FtpReply reply;
  CURLcode result = CURLE_OK;
  std::atomic<bool> isStopped = false, isDone = false;

  Transfer(std::shared_ptr<Connections> from, bool keepsConnection)
      : connections(std::move(from)), handle(connections->Take()), keepsConnection(keepsConnection) {}
  ~Transfer() {
    if (handle) curl_easy_cleanup(handle);       // it was never used
    curl_slist_free_all(commands);
  }

  void Run() {
    result = curl_easy_perform(handle);
    auto* used = std::exchange(handle, nullptr);
    curl_easy_reset(used);                       // what the server says from here on is for nobody
    if (keepsConnection) connections->PutBack(used);
    isDone = true;
    if (!keepsConnection) Close({used});
  }
  static int GoOn(void* user, curl_off_t, curl_off_t, curl_off_t, curl_off_t) {
    return static_cast<Transfer*>(user)->isStopped;
  }
};

std::shared_ptr<FtpRequest::Connections> FtpRequest::NewConnections() { return std::make_shared<Connections>(); }

FtpRequest::FtpRequest(const FtpConfig& config, std::shared_ptr<Connections> connections) : _host(config.Host) {
  if (!lowered(_host).starts_with("ftp://")) throw std::logic_error("Not an FTP address");
  RefuseControls(config.Login + config.Password);
  hideInLog(config.Password);
  _transfer = std::make_shared<Transfer>(std::move(connections), config.KeepAlive);
  auto* handle = _transfer->handle;
  curl_easy_setopt(handle, CURLOPT_PROTOCOLS_STR, "ftp");
  curl_easy_setopt(handle, CURLOPT_NOSIGNAL, 1L);
  curl_easy_setopt(handle, CURLOPT_CONNECTTIMEOUT, neverSeconds);
  curl_easy_setopt(handle, CURLOPT_SERVER_RESPONSE_TIMEOUT, neverSeconds);
  curl_easy_setopt(handle, CURLOPT_ACCEPTTIMEOUT_MS, neverSeconds * 1000);
  curl_easy_setopt(handle, CURLOPT_USERNAME, config.Login.c_str());
  curl_easy_setopt(handle, CURLOPT_PASSWORD, config.Password.c_str());
  curl_easy_setopt(handle, CURLOPT_BUFFERSIZE, long{config.BufferSize});
  curl_easy_setopt(handle, CURLOPT_TRANSFERTEXT, long{!config.UseBinary});
  if (!config.UsePassiveMode) curl_easy_setopt(handle, CURLOPT_FTPPORT, "-");
  if (config.EnableSsl) {
    curl_easy_setopt(handle, CURLOPT_USE_SSL, long{CURLUSESSL_ALL});
    curl_easy_setopt(handle, CURLOPT_CLOSESOCKETFUNCTION, CloseSocket);
  }
  if (!config.TrustedCertificates.empty()) curl_easy_setopt(handle, CURLOPT_CAINFO, config.TrustedCertificates.c_str());
  curl_easy_setopt(handle, CURLOPT_HEADERFUNCTION, HearReply);
  curl_easy_setopt(handle, CURLOPT_HEADERDATA, &_transfer->reply);
  curl_easy_setopt(handle, CURLOPT_WRITEFUNCTION, Receive);
  curl_easy_setopt(handle, CURLOPT_WRITEDATA, &_transfer->sink);
  curl_easy_setopt(handle, CURLOPT_NOPROGRESS, 0L);
  curl_easy_setopt(handle, CURLOPT_XFERINFOFUNCTION, Transfer::GoOn);
  curl_easy_setopt(handle, CURLOPT_XFERINFODATA, _transfer.get());
}

Text FtpRequest::CreateUrl(std::string_view path) const {
  Text url = _host;
  for (unsigned char letter : path)
    url += letter == '/' || std::isalnum(letter) ? Text(1, static_cast<char>(letter)) : fmt::format("%{:02X}", letter);
  return url;
}

// The command is given in the folder that holds its subject.
Task<FtpReply> FtpRequest::Send(Text command, Text path) {
  RefuseControls(path);
  auto name = path.rfind('/') + 1;
  _transfer->commands = curl_slist_append(nullptr, (command + " " + path.substr(name)).c_str());
  curl_easy_setopt(_transfer->handle, CURLOPT_POSTQUOTE, _transfer->commands);
  curl_easy_setopt(_transfer->handle, CURLOPT_NOBODY, 1L);
  co_return co_await ExecuteAsync(path.substr(0, name));
}

Task<FtpReply> FtpRequest::ListNames(Text folder, Sink sink) {
  curl_easy_setopt(_transfer->handle, CURLOPT_DIRLISTONLY, 1L);
  return Retrieve(folder, sink);
}

Task<FtpReply> FtpRequest::Retrieve(Text path, Sink sink) {
  _transfer->sink = std::move(sink);
  return ExecuteAsync(path);
}

Task<FtpReply> FtpRequest::Store(Text path, std::shared_ptr<std::istream> content, Cancellation cancellation) {
  _transfer->content = std::move(content);
  curl_easy_setopt(_transfer->handle, CURLOPT_UPLOAD, 1L);
  curl_easy_setopt(_transfer->handle, CURLOPT_READFUNCTION, Read);
  curl_easy_setopt(_transfer->handle, CURLOPT_READDATA, _transfer->content.get());
  return ExecuteAsync(path, cancellation);
}

Task<FtpReply> FtpRequest::ExecuteAsync(Text path, Cancellation cancellation) {
  RefuseControls(path);
  auto transfer = _transfer;
  curl_easy_setopt(transfer->handle, CURLOPT_URL, CreateUrl(path).c_str());
  std::thread([transfer] { transfer->Run(); }).detach();
  AtExit stop([transfer] { transfer->isStopped = true; });
  for (; !transfer->isDone; co_await nextFrame()) cancellation.check();
  if (transfer->result == CURLE_OK) co_return transfer->reply;
  throw FtpClientException(fmt::format("{}, status: {}", curl_easy_strerror(transfer->result), transfer->reply.status));
}
}  // namespace Pellion
