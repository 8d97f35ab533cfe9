// The client's only way to the game server. It waits while the device is offline, sends, and returns the answer's text;
// what an answer means is decided by who asked.
#pragma once
#include "engine/core/action.h"
#include "engine/net/http.h"
#include "engine/task/waits.h"

class NetworkController {
 public:
  // What a failed exchange gives in place of an answer.
  static constexpr const char* cannotConnect = "cannot_connect";

  // The answer's text, or "cannot_connect". Without a form it asks by GET. A request and its repeats have one key.
  static Task<Text> Request(Text url, std::optional<Form> postData, bool isSilent, Text repeatKey = "");
  // Downloads a file; its earlier content stays when that fails.
  static Task<bool> Upload(Text url, Text path);
  static bool IsDisconnected();
  // Ends when the internet is reachable.
  static Task<> WaitDisconnect();

  // Told true when a request that isn't silent starts and false when it ended. One listener: the last one set.
  static Action<bool> RequestAction;
  // Told once a second while something waits for the connection.
  static Action<> OfflineAction;
};
