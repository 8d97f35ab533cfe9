// One command to an FTP server. It is carried out on a thread of its own: the library that speaks the protocol waits
// for some replies without giving way. Paths stand below the configured host and begin with "/".
#pragma once
#include <iosfwd>

#include "game/publisher/ftp/ftp.h"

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
  class Connections;                             // where requests leave theirs open for the next one
  // Called on the request's thread, perhaps after the task has been stopped: it owns what it writes to.
  using Sink = std::function<bool(std::string_view part)>;

  static std::shared_ptr<Connections> NewConnections();
  FtpRequest(const FtpConfig& config, std::shared_ptr<Connections> connections);

  // Each throws FtpClientException when the connection fails or the server refuses.
  Task<FtpReply> Send(Text command, Text path);
  Task<FtpReply> ListNames(Text folder, Sink sink);
  Task<FtpReply> Retrieve(Text path, Sink sink);
  Task<FtpReply> Store(Text path, std::shared_ptr<std::istream> content, Cancellation cancellation);

 private:
  struct Transfer;
  Text CreateUrl(std::string_view path) const;
  Task<FtpReply> ExecuteAsync(Text path, Cancellation cancellation = {});

  Text _host;
  std::shared_ptr<Transfer> _transfer;
};
}  // namespace Pellion
