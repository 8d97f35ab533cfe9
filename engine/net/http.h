// Sends requests to servers over HTTP. The game continues while a task waits for the answer:
//
//   HttpAnswer answer = co_await http::post(url, {{"key", "coins"}, {"count", "5"}});
//   if (answer.isGood()) Show(answer.body);
//
// Answers arrive at the beginning of a frame.
#pragma once
#include <functional>

#include "engine/task/task.h"

// Names and values, in the order in which they are sent.
using Form = List<std::pair<Text, Text>>;

struct HttpAnswer {
  int status = 0;                // 0 if no answer came
  Text body;
  Text tag;    // the ETag header, by which the server names this version of a file
  Text error;  // empty, "ConnectionError", "ProtocolError" (status 400 or above) or "DataProcessingError"
  bool isGood() const { return error.empty(); }
};

// The progress of a download.
struct Transfer {
  int64_t received = 0;  // bytes, counted after decompression
};

namespace http {
// The largest size and the longest duration of an answer. An answer beyond these limits counts as failed.
struct Limits {
  int64_t bytes;
  double seconds;
};
inline Limits answerLimits{.bytes = 16 << 20, .seconds = 60};
inline Limits downloadLimits{.bytes = 256 << 20, .seconds = 600};

// post() sends a form, and get() sends only the address. Both return the answer. They never wait for downloads.
//
// If the connection breaks before the answer arrives, the request is sent again. The server may then get it
// twice. So pass a `repeatKey` if the request changes something, such as a purchase. The server recognises the
// second request by this key, and only sends the first answer again. Forms and requests with a repeatKey don't
// follow a redirection to another host.
Task<HttpAnswer> post(Text url, Form form, Text repeatKey = "");
Task<HttpAnswer> get(Text url, Text repeatKey = "");
Text newRepeatKey();      // a random text

// getNewest() returns the newest version of a file. If you can use it, call keep() to store a copy at `path`. The
// next getNewest() then only transfers the file if the server has a newer version than the copy. Without a network,
// getNewest() fails, even if there is a copy.
//
//   auto answer = co_await http::getNewest(url, path);
//   if (answer.isGood() && use(answer.body)) http::keep(answer, path);
Task<HttpAnswer> getNewest(Text url, Text path);
void keep(const HttpAnswer& answer, const Text& path);

// Downloads a file to `path`. A file that is already there is replaced only if the whole download succeeds.
Task<HttpAnswer> download(Text url, Text path, Ptr<Transfer> transfer = nullptr);

// Returns a form as it is sent: "key=coins&count=5".
Text encoded(const Form& form);

// Returns whether the address leads to this machine, which can be reached without a network.
bool isOnThisMachine(const Text& url);

// Returns whether the device has a network.
bool isOnline();
// Sets what isOnline() returns, for tests and for play against a local server. Without a value, isOnline() asks the
// device again.
void decideOnline(std::optional<bool> online);

// Blocks the program for this time, but still sends and receives data. The main loop waits for the next frame in this
// way.
void idle(double seconds);

// Returns how many requests and downloads are running.
int pending();
// Blocks the program until all running requests and downloads have ended. The waiting tasks get the answers in the
// next frame. Tests need this, because their game time stands still while the server works.
void waitForAll();
// A test that delays answers on purpose sets this function, which returns how many answers are delayed now.
// pending() calls it and doesn't count these answers, so that waitForAll() doesn't wait for them.
extern std::function<int()> countHeldBack;

// Stops all requests and downloads. The tasks that wait for their answers never continue.
void forgetAll();
}  // namespace http
