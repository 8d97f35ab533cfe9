#include "game/hero/banners/battle_banner_controller.h"

#include "game/config/app_settings.h"
#include "game/config/files/banners_setting_data.h"
#include "game/config/text/localize_key.h"
#include "game/core/content/info_cache.h"
#include "game/hero/banners/banner_info.h"
#include "game/hero/banners/battle_banner_popups.h"
#include "game/hero/hero_merges.h"
#include "game/hero/hero_requests.h"
#include "game/hero/load_infos.h"
#include "game/hero/perks_overview_popup.h"
#include "game/ui/popups/popup_manager.h"
#include "game/ui/widgets/hint.h"

Task<> BattleBannerController::OpenBanners(Ptr<MainPack> main) {
  _main = main;
  if (!main->HasBanners()) co_return Hint::Show(LocalizeKey::GetHintBannerEmpty());
  auto popup = PopupManager::Open<BattleBannerPopup>(true);
  if (!popup) co_return;
  auto handler = make<AddressableHandler>();
  List<Task<>> loads;
  for (const auto& banner : main->banners)
    if (banner->lvl > 0 && !BannerInfo::GetBanner(banner->id))
      loads.push_back(WithoutResult(BannerInfo::GetInfoTask(banner->id, {}, handler)));
  co_await LoadBehindOverlay(std::move(loads), handler);
  if (!popup) co_return;
  popup->Init(main);
  popup->SetClickEquip([this](int id, const std::function<void()>& complete) { run(OnClickEquip(id, complete)); });
  popup->SetClickPerks([this] { OnClickPerks(); });
}

Task<> BattleBannerController::OnClickEquip(int id, std::function<void()> completeAction) {
  auto form = make<HeroWearBannerPost>();
  form->id = id;
  auto answer = co_await HeroWearBannerServerData::Request(form);
  if (!answer || !answer->done) co_return;
  SetFromEquipBattleBanner(*_main, id, *answer);
  if (completeAction) completeAction();
}

void BattleBannerController::OnClickPerks() {
  if (auto popup = PopupManager::Open<BattleBannerPerksPopup>(true)) popup->Init(_main);
}

void BattleBannerController::OnClickInfo(const Ptr<MainPack>& main, int id) {
  if (!main || id <= 0 || !AppSettings::Banners()->GetById(id)) return;
  if (auto popup = PopupManager::Open<BattleBannerInfoPopup>(true)) popup->Init(main, *main->GetBannerById(id));
}
