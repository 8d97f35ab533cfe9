#include "game/hero/banners/banner_progress_block.h"

#include "game/config/app_settings.h"
#include "game/events/spin/spin_answers.h"
#include "game/hero/banners/battle_banner_controller.h"
#include "game/hero/banners/battle_banner_slot.h"
#include "game/hero/trophies.h"
#include "game/player/main_pack.h"
#include "game/ui/widgets/progress_bar.h"

DESCRIBE_COMPONENT(BannerProgressBlock);

namespace {
bool HasAllStars(const BannerData& banner) { return banner.lvl >= mostStars; }
}  // namespace

// Shows the banner of the current event, and the progress towards its next star. Each spin of the player counts.
void BannerProgressBlock::Init(const Ptr<MainPack>& main, const SpinPack& data) {
  _main = main;
  auto banner = main->EventBanner();
  if (!banner) return;

  ShowSpins(*banner, data.banner_spins);

  _slot->Init(banner, /*isNextLevel=*/true);
  _slot->ShowComplete(HasAllStars(*banner));
  _slot->SelectAction.set([main, id = banner->id](Ref<ISlot>) { BattleBannerController::OnClickInfo(main, id); });
}

// Shows the spins that the player has made for the next star. If the banner has all its stars, the bar is full.
void BannerProgressBlock::ShowSpins(const BannerData& banner, uint64_t spinsMade) {
  int stars = std::clamp(banner.lvl, 0, mostStars);
  uint64_t spinsForNextStar = AppSettings::Global()->GetBannerLimitByLevel(stars);
  _progressBar->Init(spinsForNextStar);
  _progressBar->SetValue(HasAllStars(banner) ? spinsForNextStar : spinsMade);
}

void BannerProgressBlock::AddProgressValue(uint64_t count) {
  auto banner = _main ? _main->EventBanner() : nullptr;
  bool canGetStar = banner && !HasAllStars(*banner);
  if (!canGetStar) return;

  _progressBar->ChangeValue(count);
  _progressBar->OverallSlider();  // moves the bar
}
