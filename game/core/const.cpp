/*
 * Decides which server address, device id and service ids the game uses. ReadSettings() applies
 * the environment variables first and then the command line, through the same setters and public
 * fields that other code can use. The two texts below hold only overrides: while one is empty, its
 * getter falls back to a default. That choice is made anew at each call, so a later change of
 * `is_dev` still selects the other server.
 */
#include "game/core/const.h"

#include <cstdlib>

#include "engine/device/device.h"

namespace {
constexpr std::string_view productionServer = "https://game.kestrow.example/kestrow/";
constexpr std::string_view developmentServer = "https://dev.kestrow.example/kestrow/";

Text chosenServer;
Text deviceId;

// Only an empty value and "0" mean off; "false" counts as on.
bool IsOn(std::string_view value) { return !value.empty() && value != "0"; }

// Replaces the settings for which there is an environment variable.
void ReadEnvironment() {
  if (const char* server = std::getenv("KESTROW_SERVER")) Const::SERVER_URL(server);     // sets the address
  if (const char* dev = std::getenv("KESTROW_DEV")) Const::is_dev = IsOn(dev);

  const std::pair<const char*, Text*> serviceIds[] = {{"KESTROW_ADS_KEY", &Const::adsKey},
                                                      {"KESTROW_ATTRIBUTION_KEY", &Const::attributionKey},
                                                      {"KESTROW_SIGN_IN_CLIENT", &Const::signInClientId},
                                                      {"KESTROW_AD_UNIT_REWARDED", &Const::adUnitIdRewarded},
                                                      {"KESTROW_AD_UNIT_INTERSTITIAL", &Const::adUnitIdInterstitial},
                                                      {"KESTROW_AD_PLATFORM", &Const::adPlatform},
                                                      {"KESTROW_STORE_ID", &Const::storeId}};
  for (auto [variable, setting] : serviceIds) {
    // A variable that is set but empty still replaces the default, with an empty text.
    if (const char* value = std::getenv(variable)) *setting = value;
  }
}

void ReadCommandLine(int count, const char* const* options) {
  constexpr std::string_view serverOption = "--server=";
  for (int i = 1; i < count; ++i) {      // options[0] is the program itself
    std::string_view option = options[i];
    // A bare "--server=" passes "", which drops the address from KESTROW_SERVER and selects the
    // default again.
    if (option.starts_with(serverOption)) Const::SERVER_URL(Text(option.substr(serverOption.size())));
    if (option == "--dev") Const::is_dev = true;
  }
}
}  // namespace

bool Const::is_dev = false;
bool Const::IsTrack = false;

const Text& Const::SERVER_URL() {
  static const Text production(productionServer), development(developmentServer);

  if (!chosenServer.empty()) return chosenServer;
  return is_dev ? development : production;
}

void Const::SERVER_URL(Text address) {
  // Callers append paths such as "download/" directly, so the slash must be there. An empty
  // address stays empty, because the getter takes that as "nothing chosen".
  if (!address.empty() && !address.ends_with('/')) address += '/';
  chosenServer = std::move(address);
}

const Text& Const::UniqueIdentifier() { return deviceId.empty() ? Device::current().id() : deviceId; }
void Const::UniqueIdentifier(Text id) { deviceId = std::move(id); }

void Const::ReadSettings(int count, const char* const* options) {
  ReadEnvironment();
  ReadCommandLine(count, options);  // comes last, so that it overrides the environment variables
}

void Const::Reset() {
  is_dev = false;
  IsTrack = false;
  chosenServer.clear();
  deviceId.clear();
}
