#include "game/dev/deeds.h"

#include "engine/app/app.h"
#include "engine/app/journey.h"
#include "engine/draw/screen.h"
#include "engine/net/http.h"
#include "engine/template/template.h"
#include "game/config/setting_controller.h"
#include "game/core/const.h"
#include "game/net/main_server_data.h"
#include "game/net/session_send_server_data.h"

namespace {
// Signs in and opens the settings, wherever the game is.
Task<> OpenSettings() {
  static auto settings = makeObject<SettingController>();
  auto post = make<SessionPost>();
  post->auth_id = Const::UniqueIdentifier();
  co_await SessionSendServerData::Request(post);
  if (co_await MainServerData::Request()) settings->Init({});
}
}  // namespace

void OfferDeeds() {
  Journey::offer("offline", [](const Text&) { http::decideOnline(false); });
  Journey::offer("online", [](const Text&) { http::decideOnline(true); });
  Journey::offer("leave", [](const Text&) { app::paused(true); });
  Journey::offer("return", [](const Text&) { app::paused(false); });
  Journey::offer("settings", [](const Text&) { run(OpenSettings()); });
  // Shows a template over everything else.
  Journey::offer("open", [](const Text& path) {
    if (!Template(path).instantiate(Screen::current().canvas())) throw std::runtime_error("there is no template " + path);
  });
}
