// A phone's line between a client and a server of this machine. All that goes through it arrives late, and who opens a
// connection waits for two more turns before his first letter leaves: one for the connection, one for its encryption.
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

  Text url() const { return "http://" + name_ + "/"; }  // of the server at the other end

  // What befalls the connection of the next answer: it breaks before that arrives, or nothing gets through afterwards,
  // and nobody says so.
  enum class Mishap { none, breaks, goesSilent };
  void setMishap(Mishap mishap) { mishap_ = mishap; }

 private:
  using Clock = std::chrono::steady_clock;
  struct Socket {
    int number;
    ~Socket();
  };
  struct Packet {
    Clock::time_point due;
    Text bytes;  // none: the end
  };
  // One direction of a connection.
  struct Way {
    Ptr<Socket> from, to;
    bool isAnswer;
    Clock::time_point opened;
    std::deque<Packet> late = {};
    bool isOpen = true;
  };

  void carry();
  void accept();
  void receive(Way& way);
  static void deliver(Way& way);

  int port_;  // the server's
  Clock::duration turn_;
  Socket door_;
  Text name_;
  std::atomic<Mishap> mishap_ = Mishap::none;
  std::list<Way> ways_;
  std::thread thread_;
};
