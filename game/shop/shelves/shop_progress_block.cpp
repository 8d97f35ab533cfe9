#include "game/shop/shelves/shop_progress_block.h"

#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/player/indicators/indicator_component.h"
#include "game/shop/shop_answers.h"
#include "game/ui/resources/charge_resource_pad.h"
#include "game/ui/widgets/progress_bar.h"

DESCRIBE_COMPONENT(ShopProgressBlock);

void ShopProgressBlock::Init(const ShopPack& pack) {
  _claimIndicator->Add<ShopClaimStarIndicatorSignal>();
  ShowStars(pack);
  ShowClaim(pack.rb_stars != 0);

  uint64_t limit = AppSettings::Global()->shop_ruby_spent_limit;
  _progressBar->Init(limit, /*isOneDefault=*/true);
  _progressBar->SetValue(std::min(pack.rb_spent, limit));
}

// Shows the stars that the player can claim. If there are none, shows how many he will get for the full bar.
void ShopProgressBlock::ShowStars(const ShopPack& pack) {
  uint64_t stars = pack.rb_stars;
  if (stars == 0) stars = AppSettings::Global()->shop_ruby_spent_stars;
  _starResPad->Init(ResourceType::star, stars);
}

// Shows how many rubies the player has spent. OverallSlider() animates the bar to the value that was set before.
void ShopProgressBlock::UpdateProgress(const ShopPack& pack) {
  ShowStars(pack);

  bool canClaim = pack.rb_stars != 0;
  if (!canClaim) {
    ShowClaim(false);
    _progressBar->ChangeValue(pack.rb_spent);
    _progressBar->OverallSlider();
    return;
  }

  // The bar fills up first, and then the button appears.
  _progressBar->ChangeValue(AppSettings::Global()->shop_ruby_spent_limit);
  _progressBar->OverallSlider([block = Ref(this)] {
    if (block) block->ShowClaim(true);
  });
}

void ShopProgressBlock::UpdateFromClaimProgress(const ShopPack& pack) {
  _progressBar->SetValue(0);
  ShowStars(pack);
  ShowClaim(pack.rb_stars != 0);
  _progressBar->ChangeValue(pack.rb_spent);
  _progressBar->OverallSlider();
}

void ShopProgressBlock::ShowClaim(bool state) {
  show(_rewardButton, state);
  show(_progressBar, !state);
}

void ShopProgressBlock::SetClickCliamStar(std::function<void()> action) {
  setClick(_rewardButton, this, std::move(action));
}
