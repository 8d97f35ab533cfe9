// What is fixed for this build: which server it talks to, under which names it is known, which services run.
// A developer chooses another server with `--server=http://127.0.0.1:8077/kestrow/` or KESTROW_SERVER, the development
// build's behaviour with `--dev` or KESTROW_DEV=1.
#pragma once
#include "engine/core/type.h"

// What a phone's key store would keep of a player.
struct KeychainData {
  RECORD(KeychainData);
  FIELD(userId, Text);
  FIELD(uuid, Text);
};

class Const {
 public:
  static bool is_dev;                              // development server and tools
  static const Text& SERVER_URL();                 // base address of the game server, ends with "/"
  static void SERVER_URL(Text address);            // another server than the build's own; "" for that one
  static constexpr const char* API_NAME = "android";
  static constexpr bool IS_ADS = true;
  static constexpr bool IS_STAT = true;
  static bool IsTrack;                             // the player's answer to the consent question
  static const Text& UniqueIdentifier();           // of this device; the same at every start
  static void UniqueIdentifier(Text id);
  static constexpr const char* SUPPORT_MAIL = "mailto:support@kestrow.example";
  static constexpr const char* MARKET_URL = "market://details?id=com.tarvel.kestrow";
  static inline Text chosenLanguage;               // with `--language`: the player's from his next login on

  // Under which names the platform's services know the game. A build for a store sets its own: KESTROW_ADS_KEY and so
  // on.
  static inline Text adsKey, attributionKey, signInClientId;
  static inline Text adUnitIdRewarded = "0000000000000001", adUnitIdInterstitial = "0000000000000002";
  static inline Text adPlatform = "local", storeId = "id0000000000";

  // Takes the settings given from outside; called first of all. Options that are not its own are left alone.
  static void ReadSettings(int count, const char* const* options);
  static void Reset();  // back to the build's own values: between tests
};
