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
  auto limit = AppSettings::Global()->shop_ruby_spent_limit;
  _progressBar->Init(limit, true);
  _progressBar->SetValue(std::min(pack.rb_spent, limit));
}

// Those that wait, else those that a full bar will bring.
void ShopProgressBlock::ShowStars(const ShopPack& pack) {
  _starResPad->Init(ResourceType::star, pack.rb_stars ? pack.rb_stars : AppSettings::Global()->shop_ruby_spent_stars);
}

void ShopProgressBlock::UpdateProgress(const ShopPack& pack) {
  ShowStars(pack);
  if (pack.rb_stars == 0) {
    ShowClaim(false);
    _progressBar->ChangeValue(pack.rb_spent);
    return _progressBar->OverallSlider();
  }
  _progressBar->ChangeValue(AppSettings::Global()->shop_ruby_spent_limit);
  _progressBar->OverallSlider([self = Ref(this)] {
    if (self) self->ShowClaim(true);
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
