// The game's program. ShowUsage() lists its options. Usually ./play starts it, together with a local server.
#include <cstdio>

#include "engine/app/app.h"
#include "engine/audio/speaker.h"
#include "engine/core/text.h"
#include "engine/device/device.h"
#include "engine/draw/screen.h"
#include "engine/files/files.h"
#include "engine/files/folder_lock.h"
#include "engine/files/log_file.h"
#include "engine/net/http.h"
#include "engine/template/template.h"
#include "game/core/const.h"
#include "game/dev/custom_steps.h"
#include "game/dev/sim_device.h"

namespace {
// The options from the command line.
struct Choices {
  app::Options app{.title = Application::product};
  Text data;                          // the folder for all saved data; if empty, the usual one
  Text language;                      // if empty, the language that the player has chosen
  Text scene = "Prefabs/StartScene";  // the template that is shown first
  SimDevice notch = SimDevice::None;  // the phone whose notch the screen's contents leave free
  bool onlyChecks = false;  // only checks the options. ./play does this before it deletes a saved game.
};

// Reads a size such as "540x960". Returns nothing if the text isn't a size.
std::optional<Vec2> SizeOf(std::string_view text) {
  int width = numberOf<int>(takePart(text, 'x')).value_or(0);  // `text` is then "960"
  int height = numberOf<int>(text).value_or(0);
  if (width <= 0 || height <= 0) return {};
  return Vec2{static_cast<float>(width), static_cast<float>(height)};
}

// Finds a phone by its name. Returns nothing if the game doesn't know the phone.
std::optional<SimDevice> PhoneOf(const Text& name) {
  auto phone = enumOf<SimDevice>(name);
  bool isKnown = nameOf(phone) == name;  // for an unknown name, `phone` is None
  if (!isKnown) return {};
  return phone;
}

// Returns whether Const::ReadSettings() reads this option.
bool IsForConst(std::string_view option) { return option == "--dev" || option.starts_with("--server="); }

// Reads the options into `choices`. Returns the first one that is wrong, or an empty text.
Text ReadOptions(int count, const char* const* options, Choices& choices) {
  Text screen;
  Text notch = nameOf(SimDevice::None);

  // Tells for each option where its value is stored.
  const Map<Text, Text*> targets{
      {"--data", &choices.data}, {"--language", &choices.language},   {"--scene", &choices.scene},
      {"--screen", &screen},     {"--journey", &choices.app.journey}, {"--pictures", &choices.app.pictures},
      {"--notch", &notch}};

  for (int i = 1; i < count; ++i) {
    Text option = options[i];
    if (IsForConst(option)) continue;
    if (option == "--only-check") {
      choices.onlyChecks = true;
      continue;
    }

    // All other options have a value, which is the next argument.
    auto target = targets.find(option);
    bool isKnown = target != targets.end();
    bool hasValue = i + 1 < count;
    if (!isKnown || !hasValue) return option;

    ++i;
    *target->second = options[i];
  }

  auto phone = PhoneOf(notch);
  if (!phone) return "--notch " + notch;
  choices.notch = *phone;

  if (screen.empty()) return "";
  auto size = SizeOf(screen);
  if (!size) return "--screen " + screen;
  choices.app.pixels = *size;
  return "";
}

// Returns the program's exit code.
int ShowUsage(const Text& wrongOption) {
  std::fprintf(stderr, "kestrow: %s can't be followed\n", wrongOption.c_str());
  std::fputs(
      "usage: kestrow [--server=URL] [--data DIR] [--dev] [--language KEY] [--screen WIDTHxHEIGHT] [--notch PHONE]\n"
      "               [--scene TEMPLATE] [--journey FILE [--pictures DIR]]\n",
      stderr);
  return 2;
}

// Runs the game until the player leaves it. A journey, which is a text file that plays the game for a test, ends
// the game itself. Returns the program's exit code.
int Play(const Choices& choices) {
  bool isJourney = !choices.app.journey.empty();

  if (!choices.data.empty()) setDataFolder(choices.data);
  FolderLock lock(dataFolder());
  LogFile logFile(dataFile("log.txt"));

  // In a journey, the player has already given his consent, and the game makes no sound.
  if (isJourney) SettleDevice();
  else Speaker::open();  // without a sound card, this only logs a warning
  showLogOnTerminal(Const::is_dev || isJourney);

  if (!choices.language.empty()) ChooseLanguage(choices.language);

  // A server on this machine can be reached without a network.
  if (http::isOnThisMachine(Const::SERVER_URL())) http::decideOnline(true);

  OfferCustomSteps();  // the steps of journeys that belong to this game, such as `do battle`
  if (choices.notch != SimDevice::None) SimulateSafeArea(choices.notch);

  AtScopeExit silence(Speaker::close);
  return app::run(choices.app, [&] {
    auto scene = Template(choices.scene).instantiate(Screen::current().canvas());
    if (!scene) throw std::runtime_error("There is no scene " + choices.scene);
  });
}
}  // namespace

int main(int count, char** options) {
  Choices choices;
  Text wrongOption = ReadOptions(count, options, choices);
  if (!wrongOption.empty()) return ShowUsage(wrongOption);
  if (choices.onlyChecks) return 0;  // ReadOptions() has checked them

  Const::ReadSettings(count, options);
  try {
    return Play(choices);
  } catch (const std::exception& error) {
    showLogOnTerminal(true);
    logError(error.what());
    return 1;
  }
}
