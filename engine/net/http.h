// Exchanges with servers over HTTP. They run beside the frames; answers arrive at the beginning of a frame.
#pragma once
#include <functional>

#include "engine/task/task.h"

// Fields of a request, in the order in which they are sent.
using Form = List<std::pair<Text, Text>>;

struct HttpAnswer {
  int status = 0;                // 0 when no answer came
  Text body;
  Text tag;                      // the server's name for this version of a file
  Text error;                    // the kind of failure, empty for a good answer:
               //   ConnectionError, ProtocolError (a status of 400 or above), DataProcessingError
  bool isGood() const { return error.empty(); }
};

// How far a download is.
struct Transfer {
  int64_t received = 0;  // bytes of the file, however it travels
};

namespace http {
// What takes more room or time than this fails.
struct Limits {
  int64_t bytes;
  double seconds;
};
inline Limits answerLimits{.bytes = 16 << 20, .seconds = 60};
inline Limits downloadLimits{.bytes = 256 << 20, .seconds = 600};

// They never wait for downloads. When a kept connection turns out to have died, its request is sent again: by
// `repeatKey` the server knows the repeats of what it has served already. Neither a form nor what has such a key is
// ever led to another host or port.
Task<HttpAnswer> post(Text url, Form form, Text repeatKey = "");
Task<HttpAnswer> get(Text url, Text repeatKey = "");
Text newRepeatKey();

// The newest text of a file that `keep` has put at `path`. What hasn't changed since isn't sent again.
Task<HttpAnswer> getNewest(Text url, Text path);
void keep(const HttpAnswer& answer, const Text& path);

// Fetches a file. What stands at `path` is replaced only after the whole download has succeeded.
Task<HttpAnswer> download(Text url, Text path, Ptr<Transfer> transfer = nullptr);

// The body that a form is sent as: names and values URL-encoded.
Text encoded(const Form& form);

// Whether the address leads to this machine, which needs neither a network nor a proxy.
bool isOnThisMachine(const Text& url);

// Whether any network can be reached. `decideOnline` answers in place of the device: for tests, and for play against a
// server on this machine.
bool isOnline();
void decideOnline(std::optional<bool> online);

// Waits so long, and lets what is under way get on meanwhile: else each of its steps would take a frame.
void idle(double seconds);

// The exchanges under way. Who drives the clock by hand lets it stand still until they have ended: waitForAll() blocks
// until then, the next frame delivers the answers. Those that a test holds back until some time on its clock don't
// count.
int pending();
void waitForAll();
extern std::function<int()> heldBack;

// Forgets every exchange; whoever waits for one never hears of it again.
void forgetAll();
}  // namespace http
