#include "game/hero/banners/banner_progress_block.h"

#include "game/config/app_settings.h"
#include "game/events/spin/spin_answers.h"
#include "game/hero/banners/battle_banner_controller.h"
#include "game/hero/banners/battle_banner_slot.h"
#include "game/hero/trophies.h"
#include "game/player/main_pack.h"
#include "game/ui/widgets/progress_bar.h"

DESCRIBE_COMPONENT(BannerProgressBlock);

// Shows the banner of the current event, and the progress to its next star: the number of spins that the player
// has made, out of those that the star needs.
void BannerProgressBlock::Init(const Ptr<MainPack>& main, const SpinPack& data) {
  _main = main;
  auto banner = main->EventBanner();
  if (!banner) return;

  int stars = std::clamp(banner->lvl, 0, mostStars);
  bool hasAllStars = banner->lvl >= mostStars;
  uint64_t spinsForNextStar = AppSettings::Global()->GetBannerLimitByLevel(stars);
  uint64_t spinsMade = hasAllStars ? spinsForNextStar : data.banner_spins;      // with all stars, the bar is full
  _progressBar->Init(spinsForNextStar, /*isOneDefault=*/true);
  _progressBar->SetValue(spinsMade);

  _slot->Init(banner, /*isNextLevel=*/true);
  _slot->ShowComplete(hasAllStars);
  _slot->SelectAction.set([main, id = banner->id](Ref<ISlot>) { BattleBannerController::OnClickInfo(main, id); });
}

void BannerProgressBlock::AddProgressValue(uint64_t count) {
  auto banner = _main ? _main->EventBanner() : nullptr;
  if (!banner || banner->lvl >= mostStars) return;

  _progressBar->ChangeValue(count);
  _progressBar->OverallSlider();
}
