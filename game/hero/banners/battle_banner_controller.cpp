#include "game/hero/banners/battle_banner_controller.h"

#include "game/config/app_settings.h"
#include "game/config/files/banners_setting_data.h"
#include "game/config/text/localize_key.h"
#include "game/core/content/info_cache.h"
#include "game/core/without_result.h"
#include "game/hero/banners/banner_info.h"
#include "game/hero/banners/battle_banner_popups.h"
#include "game/hero/hero_merges.h"
#include "game/hero/hero_requests.h"
#include "game/hero/load_infos.h"
#include "game/hero/perks_overview_popup.h"
#include "game/ui/popups/popup_manager.h"
#include "game/ui/widgets/hint.h"

namespace {
// Loads the pictures of all banners that the player owns.
Task<> LoadOwnedBanners(Ptr<MainPack> main) {
  auto handler = make<AddressableHandler>();  // collects the progress of all downloads
  List<Task<>> loads;
  for (const auto& banner : main->banners) {
    bool isOwned = banner->lvl > 0;
    bool isLoaded = BannerInfo::GetBanner(banner->id) != nullptr;
    if (!isOwned || isLoaded) continue;

    auto load = BannerInfo::GetInfoTask(banner->id, /*cancellation=*/{}, handler);
    loads.push_back(WithoutResult(std::move(load)));
  }
  co_await LoadBehindOverlay(std::move(loads), handler);
}
}  // namespace

// Opens the popup with the player's banners. If he has none, a hint says how to get one.
Task<> BattleBannerController::OpenBanners(Ptr<MainPack> main) {
  _main = main;
  if (!main->HasBanners()) {
    Hint::Show(LocalizeKey::GetHintBannerEmpty());
    co_return;
  }

  auto popup = PopupManager::Open<BattleBannerPopup>(/*isOnce=*/true);  // returns the open one if there is one
  if (!popup) co_return;

  co_await LoadOwnedBanners(main);
  if (!popup) co_return;      // the player has closed the popup during the download

  popup->Init(main);
  popup->SetClickEquip([this](int id, const std::function<void()>& complete) { run(OnClickEquip(id, complete)); });
  popup->SetClickPerks([this] { OnClickPerks(); });
}

Task<> BattleBannerController::OnClickEquip(int id, std::function<void()> completeAction) {
  auto form = make<HeroWearBannerPost>();
  form->id = id;
  auto answer = co_await HeroWearBannerServerData::Request(form);
  bool isAccepted = answer && answer->done;
  if (!isAccepted) co_return;

  SetFromEquipBattleBanner(*_main, id, *answer);
  if (completeAction) completeAction();
}

void BattleBannerController::OnClickPerks() {
  auto popup = PopupManager::Open<BattleBannerPerksPopup>(/*isOnce=*/true);
  if (popup) popup->Init(_main);
}

void BattleBannerController::OnClickInfo(const Ptr<MainPack>& main, int id) {
  bool isKnown = id > 0 && AppSettings::Banners()->GetById(id);
  if (!main || !isKnown) return;

  auto popup = PopupManager::Open<BattleBannerInfoPopup>(/*isOnce=*/true);
  if (popup) popup->Init(main, *main->GetBannerById(id));
}
