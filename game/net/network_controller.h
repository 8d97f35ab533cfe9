// Sends texts to the game server and returns its answers. All requests to it go through this class. It waits while
// the device is offline. What an answer means, and whether a failed request is sent again, is decided by
// ServerRequest (game/net/server_data.h), which features use.
#pragma once
#include "engine/core/action.h"
#include "engine/net/http.h"
#include "engine/task/waits.h"

class NetworkController {
 public:
  // Request() returns this text if the exchange has failed.
  static constexpr const char* cannotConnect = "cannot_connect";

  // Sends a form by POST, or asks by GET if there is none. Returns the text of the answer. Repeats of a request have
  // the same key, so that the server carries it out only once.
  static Task<Text> Request(Text url, std::optional<Form> postData, bool isSilent, Text repeatKey = "");
  // Downloads a file, in spite of the name. If that fails, this returns false, and an earlier file at `path` stays.
  static Task<bool> Upload(Text url, Text path);

  static bool IsDisconnected();
  // Waits until the device is online.
  static Task<> WaitDisconnect();

  // Called with true when a request begins that isn't silent, and with false when it has ended. There can only be one
  // handler: the screen that shows that the player has to wait.
  static Action<bool> RequestAction;
  // Called once a second while a request waits for the connection.
  static Action<> OfflineAction;
};
