#include "game/publisher/ftp/ftp_request.h"

#include <algorithm>
#include <istream>

#include <curl/curl.h>
#include <fmt/format.h>

#include "engine/core/log.h"
#include "engine/core/text.h"

namespace Pellion {
namespace {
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
}  // namespace

FtpRequest::Connections FtpRequest::NewConnections() {
  Connections connections(curl_share_init(), curl_share_cleanup);
  curl_share_setopt(connections.get(), CURLSHOPT_SHARE, CURL_LOCK_DATA_CONNECT);
  curl_share_setopt(connections.get(), CURLSHOPT_SHARE, CURL_LOCK_DATA_SSL_SESSION);
  return connections;
}

FtpRequest::FtpRequest(const FtpConfig& config, Connections connections) : _host(config.Host), _connections(std::move(connections)) {
  if (!lowered(_host).starts_with("ftp://")) throw std::logic_error("Not an FTP address");
  RefuseControls(config.Login + config.Password);
  hideInLog(config.Password);
  _handle = curl_easy_init();
  _transfers = curl_multi_init();
  curl_easy_setopt(_handle, CURLOPT_PROTOCOLS_STR, "ftp");
  curl_easy_setopt(_handle, CURLOPT_NOSIGNAL, 1L);
  curl_easy_setopt(_handle, CURLOPT_USERNAME, config.Login.c_str());
  curl_easy_setopt(_handle, CURLOPT_PASSWORD, config.Password.c_str());
  curl_easy_setopt(_handle, CURLOPT_BUFFERSIZE, long{config.BufferSize});
  curl_easy_setopt(_handle, CURLOPT_TRANSFERTEXT, long{!config.UseBinary});
  if (config.KeepAlive) curl_easy_setopt(_handle, CURLOPT_SHARE, _connections.get());
  if (!config.UsePassiveMode) curl_easy_setopt(_handle, CURLOPT_FTPPORT, "-");
  if (config.EnableSsl) curl_easy_setopt(_handle, CURLOPT_USE_SSL, long{CURLUSESSL_ALL});
  if (!config.TrustedCertificates.empty()) curl_easy_setopt(_handle, CURLOPT_CAINFO, config.TrustedCertificates.c_str());
  curl_easy_setopt(_handle, CURLOPT_HEADERFUNCTION, HearReply);
  curl_easy_setopt(_handle, CURLOPT_HEADERDATA, &_reply);
  curl_easy_setopt(_handle, CURLOPT_WRITEFUNCTION, Receive);
  curl_easy_setopt(_handle, CURLOPT_WRITEDATA, &_sink);
}

FtpRequest::~FtpRequest() {
  curl_multi_remove_handle(_transfers, _handle);
  curl_easy_cleanup(_handle);
  curl_multi_cleanup(_transfers);
  curl_slist_free_all(_commands);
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
  _commands = curl_slist_append(nullptr, (command + " " + path.substr(name)).c_str());
  curl_easy_setopt(_handle, CURLOPT_POSTQUOTE, _commands);
  curl_easy_setopt(_handle, CURLOPT_NOBODY, 1L);
  co_return co_await ExecuteAsync(path.substr(0, name));
}

Task<FtpReply> FtpRequest::ListNames(Text folder, Sink sink) {
  curl_easy_setopt(_handle, CURLOPT_DIRLISTONLY, 1L);
  return Retrieve(folder, sink);
}

Task<FtpReply> FtpRequest::Retrieve(Text path, Sink sink) {
  _sink = std::move(sink);
  return ExecuteAsync(path);
}

Task<FtpReply> FtpRequest::Store(Text path, std::istream* content, Cancellation cancellation) {
  curl_easy_setopt(_handle, CURLOPT_UPLOAD, 1L);
  curl_easy_setopt(_handle, CURLOPT_READFUNCTION, Read);
  curl_easy_setopt(_handle, CURLOPT_READDATA, content);
  return ExecuteAsync(path, cancellation);
}

Task<FtpReply> FtpRequest::ExecuteAsync(Text path, Cancellation cancellation) {
  RefuseControls(path);
  curl_easy_setopt(_handle, CURLOPT_URL, CreateUrl(path).c_str());
  curl_multi_add_handle(_transfers, _handle);
  for (int count = 0;; co_await nextFrame()) {
    cancellation.check();
    curl_multi_perform(_transfers, &count);
    const auto* ended = curl_multi_info_read(_transfers, &count);
    if (!ended) continue;
    if (ended->data.result == CURLE_OK) co_return _reply;
    throw FtpClientException(fmt::format("{}, status: {}", curl_easy_strerror(ended->data.result), _reply.status));
  }
}
}  // namespace Pellion
