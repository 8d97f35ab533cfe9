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
  _progressBar->Init(limit);
  _progressBar->SetValue(std::min(pack.rb_spent, limit));
}

// Shows the stars that the player can claim. If there are none, shows how many he will get for the full bar.
void ShopProgressBlock::ShowStars(const ShopPack& pack) {
  uint64_t stars = pack.rb_stars;
  if (stars == 0) stars = AppSettings::Global()->shop_ruby_spent_stars;
  _starResPad->Init(ResourceType::star, stars);
}

// The player gets stars for the rubies that he spends. Shows his progress (`rb_spent`), or a button if he has
// stars to claim (`rb_stars`).
void ShopProgressBlock::UpdateProgress(const ShopPack& pack) {
  ShowStars(pack);

  bool canClaim = pack.rb_stars != 0;
  if (!canClaim) {
    ShowClaim(false);  // shows the bar in place of the button
    MoveBarTo(pack.rb_spent);
    return;
  }

  // The bar fills up first. Then the button appears in its place.
  MoveBarTo(AppSettings::Global()->shop_ruby_spent_limit, /*done=*/[block = Ref(this)] {
    if (block) block->ShowClaim(true);
  });
}

void ShopProgressBlock::MoveBarTo(uint64_t value, std::function<void()> done) {
  _progressBar->ChangeValue(value);
  _progressBar->OverallSlider(std::move(done));  // animates the change
}

void ShopProgressBlock::UpdateFromClaimProgress(const ShopPack& pack) {
  _progressBar->SetValue(0);
  ShowStars(pack);
  ShowClaim(pack.rb_stars != 0);
  MoveBarTo(pack.rb_spent);
}

void ShopProgressBlock::ShowClaim(bool state) {
  show(_rewardButton, state);
  show(_progressBar, !state);
}

void ShopProgressBlock::SetClickCliamStar(std::function<void()> action) {
  setClick(_rewardButton, this, std::move(action));
}
