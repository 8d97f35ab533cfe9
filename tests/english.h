// Loads the game's English texts, for tests that look at whole screens. They come from a server with the real content,
// which runs until this object is destroyed.
//
//   Frames frames;
//   English english(frames);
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
