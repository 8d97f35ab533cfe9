#include "game/publisher/ftp/ftp_request.h"

#include <algorithm>
#include <atomic>
#include <istream>
#include <mutex>

#include <curl/curl.h>
#include <fmt/format.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include "engine/core/log.h"
#include "engine/core/text.h"
#include "engine/device/processor.h"

namespace Pellion {
namespace {
// A time limit that is never reached. Without it, curl would use its own limits, which are too short.
constexpr long neverSeconds = INT_MAX / 1000;

// Throws an exception if the text contains a control character. A line break in a path would end the command, and the
// rest of the path would be sent as another command.
void RefuseControlCharacters(const Text& text) {
  auto isControlCharacter = [](unsigned char letter) { return letter < ' '; };
  if (std::ranges::any_of(text, isControlCharacter))
    throw FtpClientException("An FTP path or login must not hold control characters");
}

// ---- The callbacks of curl
//
// The constructor of FtpRequest registers them, together with the object that they get as the parameter `user`. curl
// passes each size as two factors, of which the first one is always 1.

// Called for each line of a reply. Most lines begin with a status code of three digits. Always returns `size`,
// because any other result would cancel the transfer.
size_t ReadReplyLine(const char* line, size_t, size_t size, void* user) {
  auto& reply = *static_cast<FtpReply*>(user);

  auto status = numberOf<int>(std::string_view(line, size).substr(0, 3));
  if (!status) return size;

  reply.status = *status;
  bool announcesData = reply.status == FtpReply::opening || reply.status == FtpReply::alreadyOpen;
  if (announcesData) reply.hasData = true;
  return size;
}

size_t ReceiveData(const char* data, size_t, size_t size, void* user) {
  constexpr size_t cancelTransfer = 0;
  const auto& sink = *static_cast<FtpRequest::Sink*>(user);
  if (!sink) return size;

  bool isAccepted = sink({data, size});
  return isAccepted ? size : cancelTransfer;
}

size_t ReadContent(char* data, size_t, size_t size, void* user) {
  auto& content = *static_cast<std::istream*>(user);
  content.read(data, static_cast<std::streamsize>(size));
  if (content.bad()) return CURL_READFUNC_ABORT;
  return static_cast<size_t>(content.gcount());
}

// Closes an encrypted connection, but first reads what the server still sends, such as the message that ends the
// encryption. If data were left unread, the server would get an error, and might reject the file that it has just
// received.
int CloseSocket(void*, curl_socket_t socket) {
  constexpr int longestWaitMs = 1000;
  constexpr int mostParts = 10;  // enough for all messages; only a cancelled download leaves more data

  shutdown(socket, SHUT_WR);
  pollfd waiting{.fd = socket, .events = POLLIN};
  char ignored[4096];
  for (int part = 0; part < mostParts; ++part) {
    bool hasData = poll(&waiting, 1, longestWaitMs) > 0;
    if (!hasData) break;

    bool isOpen = read(socket, ignored, sizeof(ignored)) > 0;
    if (!isOpen) break;
  }
  return close(socket);
}

// ---- The connections

// Closes the connections. Don't call this on the main thread, because curl blocks until the server has answered.
void CloseConnections(std::vector<CURL*> handles) {
  for (auto* handle : handles) curl_easy_cleanup(handle);
}

// Sets the options that don't depend on the command.
void SetUpConnection(CURL* handle, const FtpConfig& config) {
  curl_easy_setopt(handle, CURLOPT_PROTOCOLS_STR, "ftp");
  curl_easy_setopt(handle, CURLOPT_NOSIGNAL, 1L);

  // There is no time limit. The caller can cancel a request that takes too long.
  curl_easy_setopt(handle, CURLOPT_CONNECTTIMEOUT, neverSeconds);
  curl_easy_setopt(handle, CURLOPT_SERVER_RESPONSE_TIMEOUT, neverSeconds);
  curl_easy_setopt(handle, CURLOPT_ACCEPTTIMEOUT_MS, neverSeconds * 1000);

  curl_easy_setopt(handle, CURLOPT_USERNAME, config.Login.c_str());
  curl_easy_setopt(handle, CURLOPT_PASSWORD, config.Password.c_str());
  curl_easy_setopt(handle, CURLOPT_BUFFERSIZE, long{config.BufferSize});
  curl_easy_setopt(handle, CURLOPT_TRANSFERTEXT, long{!config.UseBinary});

  // In active mode, the server connects to this computer. "-" stands for this computer's own address.
  if (!config.UsePassiveMode) curl_easy_setopt(handle, CURLOPT_FTPPORT, "-");

  if (config.EnableSsl) {
    curl_easy_setopt(handle, CURLOPT_USE_SSL, long{CURLUSESSL_ALL});
    curl_easy_setopt(handle, CURLOPT_CLOSESOCKETFUNCTION, CloseSocket);  // reads the end of the encryption first
  }
  if (!config.TrustedCertificates.empty()) curl_easy_setopt(handle, CURLOPT_CAINFO, config.TrustedCertificates.c_str());
}
}  // namespace

// The connections that no request uses at the moment. Each curl handle keeps one connection open.
class FtpRequest::Connections {
 public:
  Connections() = default;
  Connections(const Connections&) = delete;
  ~Connections() {
    if (!_unused.empty()) startThread([unused = std::move(_unused)] { CloseConnections(unused); });
  }

  // Returns an unused handle, or a new one.
  CURL* Take() {
    std::lock_guard lock(_guard);
    if (_unused.empty()) return curl_easy_init();

    auto* handle = _unused.back();
    _unused.pop_back();
    return handle;
  }
  void PutBack(CURL* handle) {
    std::lock_guard lock(_guard);
    _unused.push_back(handle);
  }

 private:
  std::mutex _guard;
  std::vector<CURL*> _unused;
};

// Everything that the thread of a request uses. The thread and the FtpRequest own it together, because the thread
// may still be running when the FtpRequest is destroyed.
struct FtpRequest::Transfer {
  std::shared_ptr<Connections> connections;
  CURL* handle;                          // null after the transfer
  bool keepsConnection;
  curl_slist* commands = nullptr;
  Sink sink;
  std::shared_ptr<std::istream> content;
  FtpReply reply;
  CURLcode result = CURLE_OK;
  std::atomic<bool> isStopped = false;   // set by the request: the transfer must be cancelled
  std::atomic<bool> isDone = false;      // set by the thread: `result` and `reply` are final

  Transfer(std::shared_ptr<Connections> from, bool keepsConnection)
      : connections(std::move(from)), handle(connections->Take()), keepsConnection(keepsConnection) {}
  ~Transfer() {
    bool wasNeverUsed = handle != nullptr;
    if (wasNeverUsed) curl_easy_cleanup(handle);
    curl_slist_free_all(commands);
  }

  // Runs on the thread of the request, and blocks until the transfer has ended.
  void Run() {
    result = curl_easy_perform(handle);

    // Removes the callbacks, so that nothing changes `reply` any more. The connection stays open.
    curl_easy_reset(handle);
    auto* usedHandle = std::exchange(handle, nullptr);

    // Closing the connection can take a while. So `isDone` is set before that, and the caller needn't wait.
    if (keepsConnection) connections->PutBack(usedHandle);
    isDone = true;
    if (!keepsConnection) CloseConnections({usedHandle});
  }

  // curl calls this often during the transfer, and cancels the transfer if the result isn't 0.
  static int IsStopped(void* user, curl_off_t, curl_off_t, curl_off_t, curl_off_t) {
    return static_cast<Transfer*>(user)->isStopped;
  }
};

std::shared_ptr<FtpRequest::Connections> FtpRequest::NewConnections() { return std::make_shared<Connections>(); }

FtpRequest::FtpRequest(const FtpConfig& config, std::shared_ptr<Connections> connections) : _host(config.Host) {
  if (!lowered(_host).starts_with("ftp://")) throw std::logic_error("Not an FTP address");
  RefuseControlCharacters(config.Login + config.Password);
  hideInLog(config.Password);

  _transfer = std::make_shared<Transfer>(std::move(connections), config.KeepAlive);
  auto* handle = _transfer->handle;
  SetUpConnection(handle, config);

  curl_easy_setopt(handle, CURLOPT_HEADERFUNCTION, ReadReplyLine);
  curl_easy_setopt(handle, CURLOPT_HEADERDATA, &_transfer->reply);
  curl_easy_setopt(handle, CURLOPT_WRITEFUNCTION, ReceiveData);
  curl_easy_setopt(handle, CURLOPT_WRITEDATA, &_transfer->sink);
  curl_easy_setopt(handle, CURLOPT_NOPROGRESS, 0L);      // makes the library call Transfer::IsStopped
  curl_easy_setopt(handle, CURLOPT_XFERINFOFUNCTION, Transfer::IsStopped);
  curl_easy_setopt(handle, CURLOPT_XFERINFODATA, _transfer.get());
}

Text FtpRequest::CreateUrl(std::string_view path) const {
  Text url = _host;
  for (unsigned char letter : path) {
    bool isPlain = letter == '/' || std::isalnum(letter);
    if (isPlain) url += static_cast<char>(letter);
    else url += fmt::format("%{:02X}", letter);
  }
  return url;
}

// Sends a command such as DELE. For "/old/game.apk", curl first changes to the folder "/old/", which is part of
// the URL, and then sends "DELE game.apk".
Task<FtpReply> FtpRequest::Send(Text command, Text path) {
  RefuseControlCharacters(path);
  size_t nameStart = path.rfind('/') + 1;
  Text folder = path.substr(0, nameStart);
  Text name = path.substr(nameStart);

  _transfer->commands = curl_slist_append(nullptr, (command + " " + name).c_str());
  curl_easy_setopt(_transfer->handle, CURLOPT_POSTQUOTE, _transfer->commands);
  curl_easy_setopt(_transfer->handle, CURLOPT_NOBODY, 1L);       // no listing of the folder
  co_return co_await ExecuteAsync(folder);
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
  curl_easy_setopt(_transfer->handle, CURLOPT_READFUNCTION, ReadContent);
  curl_easy_setopt(_transfer->handle, CURLOPT_READDATA, _transfer->content.get());
  return ExecuteAsync(path, cancellation);
}

// Runs the transfer on a thread of its own, and waits for its end while the game continues.
Task<FtpReply> FtpRequest::ExecuteAsync(Text path, Cancellation cancellation) {
  RefuseControlCharacters(path);
  auto transfer = _transfer;
  curl_easy_setopt(transfer->handle, CURLOPT_URL, CreateUrl(path).c_str());

  startThread([transfer] { transfer->Run(); });

  // If this task is cancelled, the thread must end, too. After a transfer, `isStopped` has no effect.
  AtScopeExit stop([transfer] { transfer->isStopped = true; });

  while (!transfer->isDone) {
    cancellation.check();
    co_await nextFrame();
  }

  if (transfer->result != CURLE_OK) {
    const char* error = curl_easy_strerror(transfer->result);
    throw FtpClientException(fmt::format("{}, status: {}", error, transfer->reply.status));
  }
  co_return transfer->reply;
}
}  // namespace Pellion
