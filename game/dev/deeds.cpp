#include "game/dev/deeds.h"

#include "engine/app/app.h"
#include "engine/app/journey.h"
#include "engine/draw/screen.h"
#include "engine/net/http.h"
#include "engine/template/template.h"
#include "game/dev/reward_gallery.h"
#include "game/shell/popup_manager.h"

void OfferDeeds() {
  Journey::offer("offline", [](const Text&) { http::decideOnline(false); });
  Journey::offer("online", [](const Text&) { http::decideOnline(true); });
  Journey::offer("leave", [](const Text&) { app::paused(true); });
  Journey::offer("return", [](const Text&) { app::paused(false); });
  Journey::offer("rewards", [](const Text&) { PopupManager::Open<RewardGallery>(); });
  Journey::offer("award", RewardGallery::ShowAwards);
  // Shows a template over everything else.
  Journey::offer("open", [](const Text& path) {
    if (!Template(path).instantiate(Screen::current().canvas())) throw std::runtime_error("there is no template " + path);
  });
}
