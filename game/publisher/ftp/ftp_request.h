// FtpRequest sends one command to an FTP server. Create a new request for each command:
//
//   auto connections = FtpRequest::NewConnections();      // once for all requests to this server
//   auto request = makeObject<FtpRequest>(config, connections);
//   FtpReply reply = co_await request->Send("DELE", "/old/game.apk");
//
// Paths begin with "/", and are relative to the configured host. The command runs on its own thread, because the
// network library sometimes blocks until the server replies.
#pragma once
#include <iosfwd>

#include "game/publisher/ftp/ftp.h"

namespace Pellion {
struct FtpClientException : std::runtime_error {
  using std::runtime_error::runtime_error;
};

struct FtpReply {
  // The two status codes by which a server announces that it opens a data connection.
  static constexpr int alreadyOpen = 125, opening = 150;

  int status = 0;                        // the last status code of the server
  bool hasData = false;                  // the server has opened a data connection
};

class FtpRequest : public Object {
 public:
  // The connections that stay open after a request, so that the next request can use them.
  class Connections;
  static std::shared_ptr<Connections> NewConnections();

  // A function that receives the data that the server sends, part by part. If the function returns false, the
  // transfer is cancelled.
  //
  // The function is called on another thread, even for a moment after your task has been stopped. So it must not
  // write to a local variable of the task, but to an object that it owns by a shared_ptr.
  using Sink = std::function<bool(std::string_view part)>;

  FtpRequest(const FtpConfig& config, std::shared_ptr<Connections> connections);

  // Send a command and wait for the reply. Throw FtpClientException if that fails or the server refuses.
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
