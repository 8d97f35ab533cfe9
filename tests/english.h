// The game's real texts and configuration, as a player in England has them, for tests that look at whole screens.
#pragma once
#include "game/config/app_settings.h"
#include "game/config/json_localization.h"
#include "game/core/const.h"
#include "server/game_server.h"
#include "tests/frames.h"

class English {
 public:
  explicit English(Frames& frames) {
    server_.start();
    Const::SERVER_URL(server_.url());
    http::decideOnline(true);
    auto language = make<GameLanguage>();
    language->keyword = "EN";
    language->locale = "English";
    AppSettings::Global()->game_languages = {language};
    frames.result(Install());
  }
  ~English() {
    http::decideOnline(std::nullopt);
    Const::Reset();
  }

 private:
  static Task<bool> Install() {
    co_await JsonLocalization::Instance().SetLanguage("EN");
    co_return true;
  }

  GameServer server_{GameServer::Settings{.content = "content"}};
};
