#include "server/http_server.h"

#include <cstring>
#include <thread>

#include <netinet/tcp.h>
#include <sys/epoll.h>
#include <unistd.h>

#include "engine/device/processor.h"

namespace {
constexpr const char* thisMachine = "127.0.0.1";
constexpr timeval socketTimeout{.tv_sec = 5};              // for a client that sends or reads slowly
constexpr std::chrono::milliseconds retryDelay(1);         // between two attempts to accept a connection
constexpr size_t longestHead = 1 << 20;    // in bytes; limited because the head is kept in memory

// Whether the last request on this thread was refused. The connection must then be closed, because the rest of a
// refused request may still arrive and would be read as the next request.
thread_local bool wasLastRequestRefused;
}  // namespace

// An open connection, with a buffer for what has been received but not read yet.
struct HttpServer::Connection : httplib::Stream {
  explicit Connection(int socket) : socket_(socket) {}
  Connection(const Connection&) = delete;
  ~Connection() override { ::close(socket_); }

  bool is_readable() const override { return true; }
  bool is_writable() const override { return true; }
  ssize_t read(char* out, size_t size) override {
    if (!hasMore()) {
      ssize_t received = receive();
      if (received <= 0) return received;
    }

    size = std::min(size, end_ - begin_);
    std::memcpy(out, buffer_ + begin_, size);
    begin_ += size;
    return static_cast<ssize_t>(size);
  }
  ssize_t write(const char* data, size_t size) override { return send(socket_, data, size, MSG_NOSIGNAL); }
  void get_remote_ip_and_port(std::string&, int&) const override {}
  void get_local_ip_and_port(std::string&, int&) const override {}
  socket_t socket() const override { return socket_; }

  bool hasMore() const { return begin_ < end_; }

  // Limit the size of a request's head. Call beginHead() before the head is read, and endHead() after it. The size
  // of the body is limited by set_payload_max_length().
  void beginHead() {
    isInHead_ = true;
    headSize_ = 0;
  }
  void endHead() { isInHead_ = false; }

 private:
  // Fills the buffer. Returns 0 or less if the connection is closed, too slow, or sends too much.
  ssize_t receive() {
    if (isInHead_ && headSize_ > longestHead) return -1;

    auto count = recv(socket_, buffer_, sizeof(buffer_), 0);
    if (count <= 0) return count;

    headSize_ += static_cast<size_t>(count);
    begin_ = 0;
    end_ = static_cast<size_t>(count);
    return count;
  }

  int socket_;
  char buffer_[4096];
  size_t begin_ = 0, end_ = 0;
  bool isInHead_ = false;
  size_t headSize_ = 0;
};

HttpServer::HttpServer() : epoll_(epoll_create1(EPOLL_CLOEXEC)) {
  set_tcp_nodelay(true);

  // Sets the options of the listening socket, which all its connections inherit. The library's own options would
  // let two servers share a port.
  set_socket_options([](int listener) {
    int on = 1;
    setsockopt(listener, SOL_SOCKET, SO_REUSEADDR, &on, sizeof(on));
    setsockopt(listener, SOL_SOCKET, SO_RCVTIMEO, &socketTimeout, sizeof(socketTimeout));
    setsockopt(listener, SOL_SOCKET, SO_SNDTIMEO, &socketTimeout, sizeof(socketTimeout));
  });

  set_post_routing_handler([](const auto&, auto& response) {
    response.headers.erase("Keep-Alive");  // this header names limits that the server doesn't have
    wasLastRequestRefused = response.status >= 400;  // a thread_local variable, which answerOne() reads
    if (wasLastRequestRefused) response.set_header("Connection", "close");
  });
}

HttpServer::~HttpServer() { ::close(epoll_); }

// Returns the port that the server has got, or -1 if the port is taken.
int HttpServer::bindTo(int port) {
  if (port == 0) return bind_to_any_port(thisMachine);
  return bind_to_port(thisMachine, port) ? port : -1;
}

bool HttpServer::open(int port) {
  port_ = bindTo(port);
  if (port_ < 0) return false;

  // The library has already called listen(), but with a short queue for new connections. This makes the queue
  // longer.
  ::listen(svr_sock_, SOMAXCONN);
  watch(svr_sock_, /*connection=*/nullptr, EPOLL_CTL_ADD);  // the listening socket belongs to no connection
  return true;
}

std::string HttpServer::host() const { return thisMachine + (":" + std::to_string(port_)); }

// Lets epoll_wait report when the socket has received something. `connection` is null for the listening socket.
// epoll_wait reports a connection only once, so call this again after each answer.
void HttpServer::watch(int socket, Connection* connection, int operation) const {
  epoll_event event{.events = EPOLLIN, .data = {.ptr = connection}};
  if (connection) event.events |= EPOLLONESHOT;
  epoll_ctl(epoll_, operation, socket, &event);
}

// Waits for new connections, and for requests on those that are open. Ends when another thread calls close().
void HttpServer::serve() {
  bool isOpen = true;
  while (isOpen) {
    epoll_event event;
    if (epoll_wait(epoll_, &event, 1, -1) < 1) continue;          // a signal has interrupted the waiting

    auto* connection = static_cast<Connection*>(event.data.ptr);  // null for the listening socket
    if (connection) startAnswering(*connection);
    else isOpen = acceptConnection();                             // returns false only after close()
  }
  finishAnswers();
}

// Stops receiving requests, waits until all answers that have begun are finished, and then closes all connections.
void HttpServer::finishAnswers() {
  std::unique_lock lock(guard_);
  for (const auto& connection : connections_) shutdown(connection.socket(), SHUT_RD);
  allAnswered_.wait(lock, [this] { return answering_ == 0; });
  connections_.clear();
  ::close(svr_sock_.exchange(INVALID_SOCKET));
}

// Takes a new connection from the listening socket. Returns false if close() has closed this socket.
bool HttpServer::acceptConnection() {
  int socket = accept4(svr_sock_, nullptr, nullptr, SOCK_CLOEXEC);
  if (socket >= 0) {
    addConnection(socket);
    return true;
  }

  bool isClosed = errno == EINVAL;         // close() shuts the socket down, which accept4() reports in this way
  if (!isClosed) std::this_thread::sleep_for(retryDelay);  // probably there are too many open connections
  return !isClosed;
}

void HttpServer::addConnection(int socket) {
  std::lock_guard lock(guard_);
  auto& connection = connections_.emplace_back(socket);
  watch(socket, &connection, EPOLL_CTL_ADD);
}

void HttpServer::startAnswering(Connection& connection) {
  {
    std::lock_guard lock(guard_);
    ++answering_;                          // answer() counts down again at its end
  }
  try {
    startThread([&] { answer(connection); });
  } catch (const std::system_error&) {
    answer(connection);                    // the machine can't start another thread
  }
}

// Answers one request. Returns whether the connection stays open for further ones.
bool HttpServer::answerOne(Connection& connection) {
  connection.beginHead();
  auto endHead = [&](const auto&) { connection.endHead(); };
  bool wantsToClose = false;  // true if the client wants the connection closed after this answer
  bool isAnswered = process_request(connection, /*close_connection=*/false, wantsToClose, endHead);
  return isAnswered && !wantsToClose && !wasLastRequestRefused;
}

// Answers all requests that have arrived on this connection. Then waits for the next request, or closes the
// connection.
void HttpServer::answer(Connection& connection) {
  bool isKept = answerOne(connection);
  while (isKept && connection.hasMore()) isKept = answerOne(connection);

  // Goes on waiting for requests on this connection, because epoll_wait reports a connection only once.
  std::lock_guard lock(guard_);
  if (isKept) watch(connection.socket(), &connection, EPOLL_CTL_MOD);
  else connections_.remove_if([&](const auto& other) { return &other == &connection; });

  --answering_;                            // startAnswering() has counted this connection
  if (answering_ == 0) allAnswered_.notify_all();          // finishAnswers() may wait for this
}
