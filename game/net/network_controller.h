// Sends requests to the game server and returns the text of its answers. Offline, the requests wait.
//
// Features use ServerRequest (game/net/server_data.h) instead, which also reads the answers and repeats failed
// requests.
#pragma once
#include "engine/core/action.h"
#include "engine/net/http.h"
#include "engine/task/waits.h"

class NetworkController {
 public:
  // Request() returns this text if the exchange has failed.
  static constexpr const char* cannotConnect = "cannot_connect";

  // Sends a POST request with the form, or a GET request if there is no form. Returns the text of the answer.
  // Until the answer arrives, the screen is locked, unless `isSilent` is true. If you send a request again, pass
  // the same `repeatKey`, so that the server carries out the request only once.
  static Task<Text> Request(Text url, std::optional<Form> postData, bool isSilent, Text repeatKey = "");
  // Downloads a file from the server to `path`, in spite of the name "Upload". If the download fails, returns false
  // and keeps the existing file.
  static Task<bool> Upload(Text url, Text path);

  static bool IsDisconnected();
  // Waits until the device is online, in spite of its name.
  static Task<> WaitDisconnect();

  // Called with true when a request begins, and with false when it has ended, so that the screen can be locked
  // meanwhile. Silent requests don't call this.
  static Action<bool> RequestAction;
  // Called once a second while a request waits because the device is offline.
  static Action<> OfflineAction;
};
