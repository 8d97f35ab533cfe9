// An HTTP server for programs on this machine. It keeps their connections for the next request. One thread waits for
// all of them, and each has one of its own only while it is answered: idle and slow ones hold up nobody, however many
// they are.
#pragma once
#include <condition_variable>
#include <list>
#include <mutex>

#include <httplib.h>

class HttpServer : private httplib::Server {
 public:
  using Server::Get, Server::Post, Server::set_payload_max_length, Server::set_pre_routing_handler;

  HttpServer();
  ~HttpServer() override;

  // Port 0 takes a free one. False when the port is taken.
  bool open(int port);
  int port() const { return port_; }
  std::string host() const;             // by which it is called: "127.0.0.1:8077"
  // Serves until it is closed, and all that has been asked is answered.
  void serve();
  void close() { shutdown(svr_sock_, SHUT_RDWR); }

 private:
  struct Connection;

  void admit(int socket);
  void begin(Connection& connection);
  void answer(Connection& connection);
  void waitFor(int socket, Connection* connection, int change) const;

  int port_ = 0;
  int waiting_;
  std::mutex guard_;                    // of what follows
  std::condition_variable allAnswered_;
  std::list<Connection> connections_;
  int answering_ = 0;
};
