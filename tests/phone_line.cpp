#include "tests/phone_line.h"

#include <linux/filter.h>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <unistd.h>

namespace {
constexpr int roundTripsToConnect = 2;  // one for the connection, and one for its encryption

sockaddr_in localAddress(int port) {
  return {.sin_family = AF_INET, .sin_port = htons(static_cast<uint16_t>(port)), .sin_addr = {htonl(INADDR_LOOPBACK)}};
}

// Makes the socket send small packets at once, without waiting for more data.
void sendAtOnce(int socket) {
  int on = 1;
  setsockopt(socket, IPPROTO_TCP, TCP_NODELAY, &on, sizeof(on));
}

// Makes the socket drop all data that arrives from now on. The sender gets no error.
void dropIncomingData(int socket) {
  sock_filter acceptNothing = BPF_STMT(BPF_RET | BPF_K, 0);
  sock_fprog filter{.len = 1, .filter = &acceptNothing};
  setsockopt(socket, SOL_SOCKET, SO_ATTACH_FILTER, &filter, sizeof(filter));
}
}  // namespace

PhoneLine::Socket::~Socket() { close(number); }

PhoneLine::PhoneLine(const GameServer& server, double roundTrip)
    : serverPort_(server.port()),
      roundTrip_(std::chrono::duration_cast<Clock::duration>(std::chrono::duration<double>(roundTrip))),
      listener_{socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0)} {
  auto address = localAddress(/*port=*/0);  // the system chooses a free port
  socklen_t size = sizeof(address);
  bind(listener_.number, reinterpret_cast<sockaddr*>(&address), size);
  listen(listener_.number, SOMAXCONN);

  getsockname(listener_.number, reinterpret_cast<sockaddr*>(&address), &size);
  name_ = fmt::format("127.0.0.1:{}", ntohs(address.sin_port));

  thread_ = std::thread([this] { run(); });
}

PhoneLine::~PhoneLine() {
  shutdown(listener_.number, SHUT_RDWR);  // ends run()
  thread_.join();
}

void PhoneLine::run() {
  while (true) {
    List<pollfd> watched{{listener_.number, POLLIN}};
    for (const auto& stream : streams_) {
      int source = stream.isOpen ? stream.from->number : -1;  // poll ignores -1
      watched.push_back({source, POLLIN});
    }
    poll(watched.data(), watched.size(), millisecondsToNextDelivery());

    size_t index = 1;  // the listener is at 0
    for (auto& stream : streams_) {
      bool hasData = watched[index].revents != 0;
      ++index;
      if (hasData) receive(stream);
      deliver(stream);
    }
    std::erase_if(streams_, [](const auto& stream) { return !stream.isOpen && stream.packets.empty(); });

    bool isShutDown = (watched[0].revents & POLLHUP) != 0;  // by the destructor
    if (isShutDown) return;
    bool hasNewClient = watched[0].revents != 0;
    if (hasNewClient) accept();
  }
}

int PhoneLine::millisecondsToNextDelivery() const {
  auto now = Clock::now();
  auto next = now + std::chrono::hours(1);  // if no packet is on its way
  for (const auto& stream : streams_)
    if (!stream.packets.empty()) next = std::min(next, stream.packets.front().deliveryTime);

  auto milliseconds = std::chrono::ceil<std::chrono::milliseconds>(next - now).count();
  return std::max(0, static_cast<int>(milliseconds));
}

// Connects a new client with the server.
void PhoneLine::accept() {
  auto client = make<Socket>(accept4(listener_.number, nullptr, nullptr, SOCK_CLOEXEC));
  auto server = make<Socket>(socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0));
  auto address = localAddress(serverPort_);
  connect(server->number, reinterpret_cast<sockaddr*>(&address), sizeof(address));
  sendAtOnce(client->number);
  sendAtOnce(server->number);

  auto handshakeEnd = Clock::now() + roundTripsToConnect * roundTrip_;
  streams_.push_back({.from = client, .to = server, .isAnswer = false, .handshakeEnd = handshakeEnd});
  streams_.push_back({.from = server, .to = client, .isAnswer = true, .handshakeEnd = {}});
}

// Reads what has arrived from the sender, and puts it into a packet that is delivered later. If the sender has
// closed the connection, nothing can be read, and the packet is empty.
void PhoneLine::receive(Stream& stream) {
  constexpr size_t mostBytes = 64 << 10;
  Text bytes(mostBytes, '\0');
  auto count = recv(stream.from->number, bytes.data(), bytes.size(), 0);
  bytes.resize(static_cast<size_t>(std::max<ssize_t>(count, 0)));
  stream.isOpen = !bytes.empty();
  if (applyMishap(stream)) return;

  // A request contains the address of this PhoneLine. Replace it by the server's address, because the server
  // accepts no other.
  auto host = bytes.find(name_);
  bool namesThisLine = !stream.isAnswer && host != bytes.npos;
  if (namesThisLine) bytes.replace(host, name_.size(), fmt::format("127.0.0.1:{}", serverPort_));

  // The client can't send anything before the handshake has ended.
  auto departure = std::max(Clock::now(), stream.handshakeEnd);
  stream.packets.push_back({departure + roundTrip_ / 2, std::move(bytes)});
}

// If the stream carries an answer, carries out the mishap that setMishap() has set. Returns true if the answer is
// lost, because the mishap has closed the connection.
bool PhoneLine::applyMishap(const Stream& stream) {
  if (!stream.isAnswer || !stream.isOpen) return false;

  int server = stream.from->number;
  int client = stream.to->number;
  auto mishap = mishap_.exchange(Mishap::none);
  if (mishap == Mishap::goesSilent) {
    dropIncomingData(client);  // the client still gets this answer, but its next requests are lost
    return false;
  }
  if (mishap == Mishap::breaks) {
    shutdown(server, SHUT_RDWR);
    shutdown(client, SHUT_RDWR);
    return true;
  }
  return false;
}

// Passes on all packets whose delivery time has come.
void PhoneLine::deliver(Stream& stream) {
  while (!stream.packets.empty() && stream.packets.front().deliveryTime <= Clock::now()) {
    std::string_view bytes = stream.packets.front().bytes;
    bool hasSenderClosed = bytes.empty();
    if (hasSenderClosed) shutdown(stream.to->number, SHUT_WR);

    while (!bytes.empty()) {
      auto count = send(stream.to->number, bytes.data(), bytes.size(), MSG_NOSIGNAL);
      if (count <= 0) break;
      bytes.remove_prefix(static_cast<size_t>(count));
    }
    stream.packets.pop_front();
  }
}
