// The game's real texts and configuration, as a player in England has them, for tests that look at whole screens.
#pragma once
#include "game/config/app_settings.h"
#include "game/config/text/json_localization.h"
#include "tests/frames.h"
#include "tests/online.h"

class English {
 public:
  explicit English(Frames& frames) {
    auto language = make<GameLanguage>();
    language->keyword = "EN";
    language->locale = "English";
    AppSettings::Global()->game_languages = {language};
    frames.result(JsonLocalization::Instance().SetLanguage("EN"));
  }

 private:
  GameServer server_{GameServer::Settings{.content = "content"}};
  Online online_{server_};
};
