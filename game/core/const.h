// Const contains the settings of this build: the address of the game server, the ids of the game at other
// services, and which of these services are switched on.
//
// A developer can change some settings when he starts the game, by options or environment variables:
//
//   --server=http://127.0.0.1:8077/kestrow/    or KESTROW_SERVER    the game server
//   --dev                                      or KESTROW_DEV=1     the behaviour of a development build
//   --language EN                                                   the language
//   KESTROW_ADS_KEY and similar variables                           the ids at other services
#pragma once
#include "engine/core/base.h"

class Const {
 public:
  // Reads the settings from the environment variables and from the command line. Call this before anything else.
  // Options of the command line that are meant for other parts of the program are ignored.
  static void ReadSettings(int count, const char* const* options);

  // True in a development build. The game then uses the development server, and shows the development tools.
  static bool is_dev;

  // The game server.
  static const Text& SERVER_URL();       // base address, ends with "/"
  static void SERVER_URL(Text address);  // selects another server; "" selects the default again
  static constexpr const char* API_NAME = "android";     // the platform's name in the address of the login request
  static inline Text chosenLanguage;                     // from `--language`; sent to the server at the next login

  // Returns the id of this device. The id is the same at every start of the game, and is sent when the player
  // signs in.
  static const Text& UniqueIdentifier();
  static void UniqueIdentifier(Text id);  // sets another id; "" selects the real one again

  // Links that the game opens.
  static constexpr const char* SUPPORT_MAIL = "mailto:support@kestrow.example";
  static constexpr const char* MARKET_URL = "market://details?id=com.tarvel.kestrow";  // the game's page in the store

  // Advertisements and analytics.
  static constexpr bool IS_ADS = true;  // the game shows advertisements
  static constexpr bool IS_STAT = true;  // the game sends analytics
  static bool IsTrack;  // the player has accepted the privacy policy; the advertising service needs to know this

  // The ids of the game at the advertising and analytics services. Environment variables such as KESTROW_ADS_KEY
  // replace these defaults.
  static inline Text adsKey, attributionKey, signInClientId;
  static inline Text adUnitIdRewarded = "0000000000000001", adUnitIdInterstitial = "0000000000000002";
  static inline Text adPlatform = "local", storeId = "id0000000000";

  // Undoes what a test has changed in this class: the server, the device's id, `is_dev` and `IsTrack`.
  static void Reset();
};
