// The constants of this build: the address of the game server, the names under which other services know the game,
// and which services are switched on.
//
// A developer can change two of them from outside. `--server=http://127.0.0.1:8077/kestrow/` or KESTROW_SERVER
// selects another server, and `--dev` or KESTROW_DEV=1 the behaviour of a development build.
#pragma once
#include "engine/core/type.h"

// What the key store of a phone would remember about the player. No code reads it on this platform.
struct KeychainData {
  RECORD(KeychainData);
  FIELD(userId, Text);
  FIELD(uuid, Text);
};

class Const {
 public:
  // Reads the settings from the environment and from the command line. Call it before anything else. Options that
  // other parts of the program read are ignored.
  static void ReadSettings(int count, const char* const* options);

  static bool is_dev;                    // uses the development server, and shows the development tools

  static const Text& SERVER_URL();       // base address of the game server, ends with "/"
  static void SERVER_URL(Text address);  // selects another server; "" selects the default again

  static const Text& UniqueIdentifier();         // identifies this device, and is the same at every start
  static void UniqueIdentifier(Text id);

  static bool IsTrack;                   // the player has accepted the privacy policy
  static inline Text chosenLanguage;     // from `--language`; sent to the server at the next login

  static constexpr const char* API_NAME = "android";
  static constexpr bool IS_ADS = true;
  static constexpr bool IS_STAT = true;
  static constexpr const char* SUPPORT_MAIL = "mailto:support@kestrow.example";
  static constexpr const char* MARKET_URL = "market://details?id=com.tarvel.kestrow";

  // The names under which the services of the platform know the game. A build for a store replaces them by
  // environment variables such as KESTROW_ADS_KEY.
  static inline Text adsKey, attributionKey, signInClientId;
  static inline Text adUnitIdRewarded = "0000000000000001", adUnitIdInterstitial = "0000000000000002";
  static inline Text adPlatform = "local", storeId = "id0000000000";

  // Undoes what a test has changed: the server, the device's id, `is_dev` and `IsTrack`.
  static void Reset();
};
