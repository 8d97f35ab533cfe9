/*
 * Turns a banner id into a key, and gets the record for that key from a cache that the functions
 * here share. GetBanner() only looks the record up, while the two tasks can wait for a load.
 * AddTaskInfo() picks its ids from the player's state.
 */
#include "game/hero/banners/banner_info.h"

#include "game/config/app_settings.h"
#include "game/config/files/banners_setting_data.h"
#include "game/core/content/info_cache.h"
#include "game/core/content/load_path.h"
#include "game/core/without_result.h"
#include "game/events/game_event_controller.h"
#include "game/hero/trophies.h"
#include "game/player/main_pack.h"

DESCRIBE(BannerInfo);

namespace {
using Infos = InfoCache<BannerInfo>;

Text KeyOf(int id) { return LoadPath::INFO_BANNERS_DIR + std::to_string(id); }
}  // namespace

Ptr<BannerInfo> BannerInfo::GetBanner(int id) { return Infos::Get(KeyOf(id)); }

Task<Ptr<BannerInfo>> BannerInfo::GetInfoTask(int id, Cancellation cancellation, Ptr<AddressableHandler> handler) {
  // Ends here for noBanner, so the cache gets no request for it.
  if (id == noBanner) co_return nullptr;
  co_return co_await Infos::Load(KeyOf(id), cancellation, handler);
}

Task<bool> BannerInfo::PreloadTask(int id, Cancellation cancellation, Ptr<AddressableHandler> handler) {
  if (id == noBanner) co_return false;
  co_return co_await Infos::Preload(KeyOf(id), cancellation, handler);
}

// Adds tasks that load the two banners in the menu: the one that the player can win in the current event, and the
// one that his hero carries.
void BannerInfo::AddTaskInfo(const Ptr<MainPack>& main, List<Task<>>& tasks, const Cancellation& cancellation,
                             const Ptr<AddressableHandler>& handler) {
  // The check sees finished loads only, so an event banner that the hero also carries can add two
  // tasks.
  auto loadOnce = [&](int id) {
    bool isLoaded = GetBanner(id) != nullptr;
    if (!isLoaded) tasks.push_back(WithoutResult(GetInfoTask(id, cancellation, handler)));
  };

  int eventBannerId = main->current_event->BannerId();
  // An event banner without an entry in the settings adds no task.
  bool hasEventBanner = GameEventController::IsAvailable && AppSettings::Banners()->GetById(eventBannerId);
  if (hasEventBanner) loadOnce(eventBannerId);

  auto carriedBanner = main->EqipedBanner();
  if (carriedBanner) loadOnce(carriedBanner->id);
}
