#include "tests/phone_line.h"

#include <netinet/in.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <unistd.h>

namespace {
constexpr int handshakes = 2;

sockaddr_in placeOf(int port) {
  return {.sin_family = AF_INET, .sin_port = htons(static_cast<uint16_t>(port)), .sin_addr = {htonl(INADDR_LOOPBACK)}};
}

void sendAtOnce(int socket) {
  int on = 1;
  setsockopt(socket, IPPROTO_TCP, TCP_NODELAY, &on, sizeof(on));
}
}  // namespace

PhoneLine::Socket::~Socket() { close(number); }

PhoneLine::PhoneLine(const GameServer& server, double roundTrip)
    : port_(server.port()),
      turn_(std::chrono::duration_cast<Clock::duration>(std::chrono::duration<double>(roundTrip))),
      door_{socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0)} {
  auto place = placeOf(0);
  socklen_t size = sizeof(place);
  bind(door_.number, reinterpret_cast<sockaddr*>(&place), size);
  listen(door_.number, SOMAXCONN);
  getsockname(door_.number, reinterpret_cast<sockaddr*>(&place), &size);
  name_ = fmt::format("127.0.0.1:{}", ntohs(place.sin_port));
  thread_ = std::thread([this] { carry(); });
}

PhoneLine::~PhoneLine() {
  shutdown(door_.number, SHUT_RDWR);
  thread_.join();
}

void PhoneLine::carry() {
  while (true) {
    List<pollfd> watched{{door_.number, POLLIN}};
    auto next = Clock::now() + std::chrono::hours(1);
    for (const auto& way : ways_) {
      watched.push_back({way.isOpen ? way.from->number : -1, POLLIN});
      if (!way.late.empty()) next = std::min(next, way.late.front().due);
    }
    auto left = std::chrono::ceil<std::chrono::milliseconds>(next - Clock::now()).count();
    poll(watched.data(), watched.size(), std::max(0, static_cast<int>(left)));
    size_t place = 1;
    for (auto& way : ways_) {
      if (watched[place++].revents) receive(way);
      deliver(way);
    }
    std::erase_if(ways_, [](const auto& way) { return !way.isOpen && way.late.empty(); });
    if (watched[0].revents & POLLHUP) return;
    if (watched[0].revents) accept();
  }
}

void PhoneLine::accept() {
  auto client = make<Socket>(accept4(door_.number, nullptr, nullptr, SOCK_CLOEXEC));
  auto server = make<Socket>(socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0));
  auto place = placeOf(port_);
  connect(server->number, reinterpret_cast<sockaddr*>(&place), sizeof(place));
  sendAtOnce(client->number);
  sendAtOnce(server->number);
  ways_.push_back({.from = client, .to = server, .isAnswer = false, .opened = Clock::now() + handshakes * turn_});
  ways_.push_back({.from = server, .to = client, .isAnswer = true, .opened = {}});
}

void PhoneLine::receive(Way& way) {
  Text bytes(64 << 10, '\0');
  auto count = recv(way.from->number, bytes.data(), bytes.size(), 0);
  bytes.resize(static_cast<size_t>(std::max<ssize_t>(count, 0)));
  way.isOpen = !bytes.empty();
  if (way.isAnswer && way.isOpen && losesAnswer_.exchange(false)) {
    for (const auto& end : {way.from, way.to}) shutdown(end->number, SHUT_RDWR);
    return;
  }
  // The server answers only to its own name.
  if (auto host = bytes.find(name_); !way.isAnswer && host != bytes.npos)
    bytes.replace(host, name_.size(), fmt::format("127.0.0.1:{}", port_));
  way.late.push_back({std::max(Clock::now(), way.opened) + turn_ / 2, std::move(bytes)});
}

void PhoneLine::deliver(Way& way) {
  for (; !way.late.empty() && way.late.front().due <= Clock::now(); way.late.pop_front()) {
    std::string_view bytes = way.late.front().bytes;
    if (bytes.empty()) shutdown(way.to->number, SHUT_WR);
    while (!bytes.empty()) {
      auto count = send(way.to->number, bytes.data(), bytes.size(), MSG_NOSIGNAL);
      if (count <= 0) break;
      bytes.remove_prefix(static_cast<size_t>(count));
    }
  }
}
