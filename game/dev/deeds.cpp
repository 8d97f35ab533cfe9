#include "game/dev/deeds.h"

#include "engine/app/app.h"
#include "engine/app/journey.h"
#include "engine/device/device.h"
#include "engine/draw/screen.h"
#include "engine/net/http.h"
#include "engine/template/template.h"
#include "game/core/string_extensions.h"
#include "game/dev/reward_gallery.h"
#include "game/dev/sim_device.h"
#include "game/settings/setting_requests.h"
#include "game/shell/main_controller.h"
#include "game/ui/popups/popup_manager.h"

namespace {
// Takes the player to a level of the campaign, as testers do.
Task<> SetLevel(int level) {
  auto form = make<CampLevelPost>();
  form->level = level;
  auto answer = co_await SetCampLevelSendServerData::Request(form);
  if (!answer || !answer->done) co_return;
  PopupManager::CloseAll();
  MainController::Instance().InitMain();
}
}  // namespace

void OfferDeeds() {
  Journey::offer("offline", [](const Text&) { http::decideOnline(false); });
  Journey::offer("online", [](const Text&) { http::decideOnline(true); });
  // The player does something else for so many seconds.
  Journey::offer("leave", [](const Text& seconds) {
    app::paused(true);
    gameClock.advance(StringExtensions::ToDouble(seconds));
    app::paused(false);
  });
  Journey::offer("account", [](const Text& id) { Device::current().signIn.account = PlatformAccount{id, "token of " + id}; });
  Journey::offer("level", [](const Text& level) { run(SetLevel(StringExtensions::ToInt(level))); });
  // From now on on this phone, see SimDevice.
  Journey::offer("notch", [](const Text& phone) { SimulateSafeArea(enumOf<SimDevice>(phone)); });
  Journey::offer("rewards", [](const Text&) { PopupManager::Open<RewardGallery>(); });
  Journey::offer("award", RewardGallery::ShowAwards);
  // Shows a template over everything else.
  Journey::offer("open", [](const Text& path) {
    if (!Template(path).instantiate(Screen::current().canvas())) throw std::runtime_error("there is no template " + path);
  });
}
