// An HTTP server for clients on this machine. Connections stay open between requests. One thread waits for all
// connections together. A connection gets a thread of its own only while a request is being answered, so any
// number of idle or slow connections can't block the others.
//
//   server.Get(".*", …);
//   if (server.open(port)) server.serve();          returns after another thread has called close()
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

  // Port 0 takes any free port. Returns false if the port is taken.
  bool open(int port);
  int port() const { return port_; }
  std::string host() const;                // "127.0.0.1:8077"
  // Answers requests until another thread calls close(). Returns when all answers that have begun are finished.
  void serve();
  void close() { shutdown(svr_sock_, SHUT_RDWR); }

 private:
  struct Connection;

  int bindTo(int port);
  bool acceptConnection();
  void addConnection(int socket);
  void finishAnswers();
  void startAnswering(Connection& connection);
  void answer(Connection& connection);
  bool answerOne(Connection& connection);
  void watch(int socket, Connection* connection, int operation) const;

  int port_ = 0;
  int epoll_;  // watches the listening socket and all connections that wait for a request
  std::mutex guard_;  // for all members below
  std::condition_variable allAnswered_;
  std::list<Connection> connections_;
  int answering_ = 0;  // connections whose requests are being answered
};
