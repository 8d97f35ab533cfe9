#include "game/events/spin/spin_main_page.h"

#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/config/text/localized_text.h"
#include "game/core/while_alive.h"
#include "game/events/spin/roulette.h"
#include "game/events/spin/spin_controller.h"
#include "game/hero/banners/banner_progress_block.h"
#include "game/hero/trophies.h"
#include "game/player/main_pack.h"
#include "game/services/ads/ads_button.h"
#include "game/ui/popups/popup_manager.h"
#include "game/ui/resources/resource_button.h"
#include "game/ui/resources/resource_pad.h"
#include "game/ui/widgets/progress_bar.h"
#include "game/ui/widgets/timer_item.h"

DESCRIBE_COMPONENT(SpinButtonsFooter);
DESCRIBE_COMPONENT(SpinMainPage);

void SpinButtonsFooter::Init(const MainPack& main, const SpinPack& data) {
  const auto& global = *AppSettings::Global();
  _spinProgressBar->Init(global.spin_win_cnt_limit, true);
  _spinProgressBar->SetValue(data.win_cnt);
  _spinProgressLocText->SetValue(global.spin_win_cnt_limit);
  bool isOn = main.current_event->State() == EventState::inprogress;
  bool winsCount = isOn && data.win_spin_day_cnt < global.spin_day_win_spins;
  show(_progressSwitch, winsCount);
  show(_completeSwitch, !winsCount);
  show(_freeProgressCompleteSwitch, isOn);
  show(_freeProgressEndSwitch, !isOn);
  show(_completeSpinProgressTimer, isOn);
  show(_endSpinTimer, !isOn);
  if (!isOn) _endSpinTimer->Init(main.current_event->GetExpTime());
  else if (!winsCount) _completeSpinProgressTimer->Init(data.GetExpTime());
}

std::function<void()> SpinButtonsFooter::Pull(ChestOpenType type, float spinTime) {
  return [footer = Ref(this), type, spinTime] {
    if (footer && footer->_clickSpinAction) footer->_clickSpinAction(type, spinTime);
  };
}

void SpinButtonsFooter::UpdateButtons(const SpinPack& data, MainPack& main, float spinTime) {
  const auto& global = *AppSettings::Global();
  uint64_t free = main.GetResource(ResourceType::free_spins), pack = global.spin_in_pack_count,
           price = global.spin_do_ruby_price;
  show(_adsButton, data.ads_spin_day_cnt < global.spin_ads_day_cnt);
  if (isShown(_adsButton))
    AdsButton::Create(_adsButton, Pull(ChestOpenType::ads, spinTime), AdsManager::PlacementType::ad_spin);
  for (const auto& label : {_freePackButtonLocText, _buyPackButtonLocText}) label->SetValue(fmt::format("X{}", pack));

  show(_freeButton, free > 0);
  show(_freePackButton, free > 0 && free >= pack);
  for (const auto& label : {_freeCountButtonLocText, _freePackCountButtonLocText}) label->SetValue(free);
  setClick(_freeButton, this, Pull(ChestOpenType::free, spinTime));
  setClick(_freePackButton, this, Pull(ChestOpenType::free_pack, 0));

  show(_buyButton, free == 0);
  show(_buyPackButton, free == 0);
  _resourcePad->Init(ResourceType::ruby, price);
  _resourcePackPad->Init(ResourceType::ruby, price * pack);
  ResourceButton::Create(_buyButton, _resourcePad, Pull(ChestOpenType::ruby, spinTime));
  ResourceButton::Create(_buyPackButton, _resourcePackPad, Pull(ChestOpenType::pack, 0));
}

void SpinMainPage::Init(const Ptr<SpinPack>& data, const Ptr<MainPack>& main) {
  _data = data;
  _main = main;
  setClick(_infoAwardsButton, this, [] { SpinController::Instance().OnClickInfoAwards(); });
  _spinFooter->Init(*main, *data);
  _spinFooter->SetClick([this](ChestOpenType type, float spinTime) { ClickSpin(type, spinTime); });

  // A fresh state may arrive during a pull. The strip must go on to the prize, so that the player sees what he wins.
  if (_roulette->IsSpinning()) return;
  _roulette->Init(*data, *main, AppSettings::Global()->spin_draw_awards);
  _roulette->JumpToSector(_lastIndex);
}

void SpinMainPage::ClickSpin(ChestOpenType type, float spinTime) {
  auto scroll = [page = Ref(this), pulls = _data->banner_spins + 1](int index, bool isSingle) {
    if (!page) return;
    if (isSingle) page->_bannerProgress->AddProgressValue(pulls);
    page->ScrollAfterOpen(index, isSingle);
  };
  run(SpinController::Instance().OnClickSpin(type, spinTime, scroll, WhileAlive(this, &SpinMainPage::OnOpenComplete)));
}

void SpinMainPage::ScrollAfterOpen(int index, bool isScroll) {
  UpdateButtons();
  _lastIndex = index;
  if (isScroll) _roulette->SpinToSector(index);
}

void SpinMainPage::OnOpenComplete() {
  UpdateBannerinfo();
  _roulette->JumpToSector(_lastIndex);
}

void SpinMainPage::UpdateButtons() { _spinFooter->UpdateButtons(*_data, *_main, _roulette->AnimationTime()); }

void SpinMainPage::UpdateBannerinfo() {
  _bannerProgress->Init(_main, *_data);
  auto banner = _main->EventBanner();
  if (!banner) return;
  _bannerProgressLocText->SetValue(AppSettings::Global()->GetBannerLimitByLevel(banner->lvl));
  show(_bannerProgressLocText, banner->lvl < mostStars);
}

void SpinMainPage::OnOpen() {
  UpdateButtons();
  UpdateBannerinfo();
}
