#include "server/http_server.h"

#include <cstring>
#include <thread>

#include <netinet/tcp.h>
#include <sys/epoll.h>
#include <unistd.h>

namespace {
constexpr const char* thisMachine = "127.0.0.1";
constexpr timeval patience{.tv_sec = 5};          // with one who is slow to tell what he wants, or to take it
constexpr std::chrono::milliseconds untilOneLeaves(1);
constexpr size_t longestHead = 1 << 20;  // of a request: it is kept in memory, and a stranger's may never end

// What is left of a refused request may still be on its way, and would be taken for the next one.
thread_local bool wasRefused;
}  // namespace

struct HttpServer::Connection : httplib::Stream {
  explicit Connection(int socket) : socket_(socket) {}
  Connection(const Connection&) = delete;
  ~Connection() override { ::close(socket_); }

  bool is_readable() const override { return true; }
  bool is_writable() const override { return true; }
  ssize_t read(char* out, size_t size) override {
    if (!hasMore()) {
      if (isInHead_ && headSize_ > longestHead) return -1;
      auto count = recv(socket_, buffer_, sizeof(buffer_), 0);
      if (count <= 0) return count;
      headSize_ += static_cast<size_t>(count);
      begin_ = 0;
      end_ = static_cast<size_t>(count);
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

  // The body that follows the head has a limit of its own, see set_payload_max_length.
  void beginHead() {
    isInHead_ = true;
    headSize_ = 0;
  }
  void endHead() { isInHead_ = false; }

 private:
  int socket_;
  char buffer_[4096];
  size_t begin_ = 0, end_ = 0;
  bool isInHead_ = false;
  size_t headSize_ = 0;
};

HttpServer::HttpServer() : waiting_(epoll_create1(EPOLL_CLOEXEC)) {
  set_tcp_nodelay(true);
  set_socket_options([](int listener) {  // its connections inherit them; the usual ones let two servers share a port
    int on = 1;
    setsockopt(listener, SOL_SOCKET, SO_REUSEADDR, &on, sizeof(on));
    setsockopt(listener, SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof(patience));
    setsockopt(listener, SOL_SOCKET, SO_SNDTIMEO, &patience, sizeof(patience));
  });
  set_post_routing_handler([](const auto&, auto& response) {
    response.headers.erase("Keep-Alive");  // it names limits that we don't have
    wasRefused = response.status >= 400;
    if (wasRefused) response.set_header("Connection", "close");
  });
}

HttpServer::~HttpServer() { ::close(waiting_); }

bool HttpServer::open(int port) {
  port_ = port == 0 ? bind_to_any_port(thisMachine) : bind_to_port(thisMachine, port) ? port : -1;
  if (port_ < 0) return false;
  ::listen(svr_sock_, SOMAXCONN);  // more may wait at the door than usual
  waitFor(svr_sock_, nullptr, EPOLL_CTL_ADD);
  return true;
}

std::string HttpServer::host() const { return thisMachine + (":" + std::to_string(port_)); }

// The door itself has no connection, and any number may come in; a connection speaks once, until its answer has gone
// out.
void HttpServer::waitFor(int socket, Connection* connection, int change) const {
  epoll_event event{.events = connection ? EPOLLIN | EPOLLONESHOT : EPOLLIN, .data = {.ptr = connection}};
  epoll_ctl(waiting_, change, socket, &event);
}

void HttpServer::serve() {
  for (bool isOpen = true; isOpen;) {
    epoll_event event;
    if (epoll_wait(waiting_, &event, 1, -1) < 1) continue;
    if (event.data.ptr) begin(*static_cast<Connection*>(event.data.ptr));
    else if (int socket = accept4(svr_sock_, nullptr, nullptr, SOCK_CLOEXEC); socket >= 0) admit(socket);
    else if (errno == EINVAL) isOpen = false;
    else std::this_thread::sleep_for(untilOneLeaves);
  }
  std::unique_lock lock(guard_);
  for (const auto& connection : connections_) shutdown(connection.socket(), SHUT_RD);
  allAnswered_.wait(lock, [this] { return answering_ == 0; });
  connections_.clear();
  ::close(svr_sock_.exchange(INVALID_SOCKET));
}

void HttpServer::admit(int socket) {
  std::lock_guard lock(guard_);
  waitFor(socket, &connections_.emplace_back(socket), EPOLL_CTL_ADD);
}

void HttpServer::begin(Connection& connection) {
  {
    std::lock_guard lock(guard_);
    ++answering_;
  }
  try {
    std::thread([&] { answer(connection); }).detach();
  } catch (const std::system_error&) {
    answer(connection);  // the machine has no more threads to give
  }
}

void HttpServer::answer(Connection& connection) {
  bool isKept, hasLeft = false;
  do {
    connection.beginHead();
    bool isAnswered = process_request(connection, false, hasLeft, [&](const auto&) { connection.endHead(); });
    isKept = isAnswered && !hasLeft && !wasRefused;
  } while (isKept && connection.hasMore());
  std::lock_guard lock(guard_);
  if (isKept) waitFor(connection.socket(), &connection, EPOLL_CTL_MOD);
  else connections_.remove_if([&](const auto& each) { return &each == &connection; });
  if (--answering_ == 0) allAnswered_.notify_all();
}
