// The game: kestrow [--server=URL] [--data DIR] [--dev] [--language KEY] [--screen WIDTHxHEIGHT] [--notch PHONE]
//                   [--scene TEMPLATE] [--journey FILE [--pictures DIR]]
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
struct Choices {
  app::Options app{.title = Application::product};
  Text data, language, scene = "Prefabs/StartScene";
  SimDevice notch = SimDevice::None;
  bool onlyChecks = false;  // ends once the options are found good: before a save is wiped for them
};

bool ReadSize(std::string_view text, Vec2& size) {
  int width = numberOf<int>(takePart(text, 'x')).value_or(0), height = numberOf<int>(text).value_or(0);
  size = {static_cast<float>(width), static_cast<float>(height)};
  return width > 0 && height > 0;
}

// Gives the first that is wrong, or nothing. The build's own options are read by Const.
Text ReadOptions(int count, const char* const* options, Choices& choices) {
  Text screen, notch = nameOf(choices.notch);
  const std::pair<std::string_view, Text*> known[] = {
      {"--data", &choices.data}, {"--language", &choices.language},   {"--scene", &choices.scene},
      {"--screen", &screen},     {"--journey", &choices.app.journey}, {"--pictures", &choices.app.pictures},
      {"--notch", &notch}};
  for (int i = 1; i < count; ++i) {
    std::string_view option = options[i];
    choices.onlyChecks |= option == "--only-check";
    if (option == "--only-check" || option == "--dev" || option.starts_with("--server=")) continue;
    auto place =
        std::find_if(std::begin(known), std::end(known), [&](const auto& each) { return each.first == option; });
    if (place == std::end(known) || ++i == count) return Text(option);
    *place->second = options[i];
  }
  choices.notch = enumOf<SimDevice>(notch);
  if (nameOf(choices.notch) != notch) return "--notch " + notch;
  if (!screen.empty() && !ReadSize(screen, choices.app.pixels)) return "--screen " + screen;
  return "";
}

int ShowUsage(const Text& wrong) {
  std::fprintf(stderr, "kestrow: %s can't be followed\n", wrong.c_str());
  std::fputs(
      "usage: kestrow [--server=URL] [--data DIR] [--dev] [--language KEY] [--screen WIDTHxHEIGHT] [--notch PHONE]\n"
      "               [--scene TEMPLATE] [--journey FILE [--pictures DIR]]\n",
      stderr);
  return 2;
}

int Play(const Choices& choices) {
  if (!choices.data.empty()) setDataFolder(choices.data);
  FolderLock lock(dataFolder());
  LogFile logFile(dataFile("log.txt"));
  if (choices.app.journey.empty()) Speaker::open();  // without a sound card the terminal says so
  else SettleDevice();
  showLogOnTerminal(Const::is_dev || !choices.app.journey.empty());
  if (!choices.language.empty()) ChooseLanguage(choices.language);
  if (http::isOnThisMachine(Const::SERVER_URL())) http::decideOnline(true);

  OfferCustomSteps();
  if (choices.notch != SimDevice::None) SimulateSafeArea(choices.notch);
  AtScopeExit silence(Speaker::close);
  return app::run(choices.app, [&] {
    if (!Template(choices.scene).instantiate(Screen::current().canvas()))
      throw std::runtime_error("There is no scene " + choices.scene);
  });
}
}  // namespace

int main(int count, char** options) {
  Choices choices;
  if (auto wrong = ReadOptions(count, options, choices); !wrong.empty()) return ShowUsage(wrong);
  if (choices.onlyChecks) return 0;
  Const::ReadSettings(count, options);
  try {
    return Play(choices);
  } catch (const std::exception& error) {
    showLogOnTerminal(true);
    logError(error.what());
    return 1;
  }
}
