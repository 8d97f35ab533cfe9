// One command to an FTP server, carried on a little in every frame. Paths stand below the configured host and begin with "/".
#pragma once
#include <iosfwd>

#include "game/publisher/ftp/ftp.h"

struct curl_slist;

namespace Pellion {
struct FtpClientException : std::runtime_error {
  using std::runtime_error::runtime_error;
};

struct FtpReply {
  static constexpr int alreadyOpen = 125, opening = 150;

  int status = 0;                                // the last that the server said
  bool hasData = false;                          // it opened a data connection before that
};

class FtpRequest : public Object {
 public:
  using Connections = std::shared_ptr<void>;     // where requests keep theirs open for the next one
  using Sink = std::function<bool(std::string_view part)>;

  static Connections NewConnections();
  FtpRequest(const FtpConfig& config, Connections connections);
  ~FtpRequest() override;

  // Each throws FtpClientException when the connection fails or the server refuses.
  Task<FtpReply> Send(Text command, Text path);
  Task<FtpReply> ListNames(Text folder, Sink sink);
  Task<FtpReply> Retrieve(Text path, Sink sink);
  Task<FtpReply> Store(Text path, std::istream* content, Cancellation cancellation);

 private:
  Text CreateUrl(std::string_view path) const;
  Task<FtpReply> ExecuteAsync(Text path, Cancellation cancellation = {});

  Text _host;
  Connections _connections;
  void* _handle;
  void* _transfers;
  curl_slist* _commands = nullptr;
  Sink _sink;
  FtpReply _reply;
};
}  // namespace Pellion
