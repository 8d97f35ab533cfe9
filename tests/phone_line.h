// Simulates a phone's connection to a server on this machine. All data arrives late, by half a round trip in each
// direction. A new connection needs two more round trips before its first request leaves: one to connect, and one to
// agree on the encryption.
//
//   PhoneLine line(server, 0.1);       // 100 ms there and back
//   Const::SERVER_URL(line.url());     // the client now asks the server through this line
#pragma once
#include <atomic>
#include <chrono>
#include <deque>
#include <list>
#include <thread>

#include "server/game_server.h"

class PhoneLine {
 public:
  PhoneLine(const GameServer& server, double roundTrip);
  ~PhoneLine();
  PhoneLine(const PhoneLine&) = delete;

  Text url() const { return "http://" + name_ + "/"; }

  // Sets what happens to the connection when the next answer arrives from the server:
  // - breaks: the connection is closed, and the answer is lost.
  // - goesSilent: the answer arrives. After that, the client's data is dropped, but the connection stays open.
  enum class Mishap { none, breaks, goesSilent };
  void setMishap(Mishap mishap) { mishap_ = mishap; }

 private:
  using Clock = std::chrono::steady_clock;
  struct Socket {
    int number;
    ~Socket();
  };
  struct Packet {
    Clock::time_point deliveryTime;
    Text bytes;  // an empty packet tells the receiver that the sender has closed the connection
  };
  // One direction of a connection.
  struct Stream {
    Ptr<Socket> from, to;
    bool isAnswer;                     // from the server to the client
    Clock::time_point handshakeEnd;    // no data leaves earlier
    std::deque<Packet> packets = {};   // those that are still on their way
    bool isOpen = true;
  };

  // These functions run on thread_.
  void run();
  int millisecondsToNextDelivery() const;
  void accept();
  void receive(Stream& stream);
  bool applyMishap(const Stream& stream);
  static void deliver(Stream& stream);

  int serverPort_;
  Clock::duration roundTrip_;
  Socket listener_;
  Text name_;  // the address of listener_, for example "127.0.0.1:40123"
  std::atomic<Mishap> mishap_ = Mishap::none;
  std::list<Stream> streams_;
  std::thread thread_;
};
