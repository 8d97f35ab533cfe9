#include "game/events/spin/spin_main_page.h"

#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/config/files/banners_setting_data.h"
#include "game/config/text/json_localization.h"
#include "game/config/text/localize_key.h"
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

// The lower part of the page: the buttons that start a spin, and the player's progress towards his next free spin,
// which he gets for won battles.
//
//   footer->Init(main, data);             // shows the progress
//   footer->UpdateButtons(data, main);    // shows the buttons; call this again after each spin
class SpinButtonsFooter : public Component {
 public:
  COMPONENT(SpinButtonsFooter, Component);

  void Init(const MainPack& main, const SpinPack& data);
  // Shows the buttons for free spins, or those that cost rubies if the player has no free spins.
  void UpdateButtons(const SpinPack& data, MainPack& main);
  // Sets the action that starts a spin, or a pack of spins. `type` says how the player pays.
  void SetClick(std::function<void(ChestOpenType type)> action) { _clickSpinAction = std::move(action); }

 private:
  void ShowWinProgress(const MainPack& main, const SpinPack& data);
  void ShowTimeWithoutProgress(const MainPack& main, const SpinPack& data, bool isEnding);
  void UpdateFreeButtons(uint64_t freeSpins);
  void UpdateBuyButtons(bool isShown);
  std::function<void()> ClickAction(ChestOpenType type);

  REQUIRED_FIELD(_adsButton, Ref<Button>);

  // The buttons for free spins. Their texts show how many free spins the player has, and how many a pack needs.
  REQUIRED_FIELD(_freeButton, Ref<Button>);
  REQUIRED_FIELD(_freeCountButtonLocText, Ref<LocalizedText>);
  REQUIRED_FIELD(_freePackButton, Ref<Button>);
  REQUIRED_FIELD(_freePackCountButtonLocText, Ref<LocalizedText>);
  REQUIRED_FIELD(_freePackButtonLocText, Ref<LocalizedText>);

  // The buttons for spins that cost rubies, and their prices.
  REQUIRED_FIELD(_buyButton, Ref<Button>);
  REQUIRED_FIELD(_resourcePad, Ref<ResourcePad>);
  REQUIRED_FIELD(_buyPackButton, Ref<Button>);
  REQUIRED_FIELD(_resourcePackPad, Ref<ResourcePad>);
  REQUIRED_FIELD(_buyPackButtonLocText, Ref<LocalizedText>);

  // The player sees either the progress to the next free spin, or a text with a timer.
  REQUIRED_FIELD(_progressSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_spinProgressBar, Ref<ProgressBar>);
  REQUIRED_FIELD(_spinProgressLocText, Ref<LocalizedText>);
  REQUIRED_FIELD(_completeSwitch, Ref<SceneObject>);              // contains the two texts and their timers:
  REQUIRED_FIELD(_freeProgressCompleteSwitch, Ref<SceneObject>);  // "all free spins of today are earned"
  REQUIRED_FIELD(_completeSpinProgressTimer, Ref<TimerItem>);
  REQUIRED_FIELD(_freeProgressEndSwitch, Ref<SceneObject>);  // "the event ends"
  REQUIRED_FIELD(_endSpinTimer, Ref<TimerItem>);

  std::function<void(ChestOpenType type)> _clickSpinAction;
};

DESCRIBE_COMPONENT(SpinButtonsFooter);
DESCRIBE_COMPONENT(SpinMainPage);

void SpinButtonsFooter::Init(const MainPack& main, const SpinPack& data) {
  int winsNeeded = AppSettings::Global()->spin_win_cnt_limit;
  _spinProgressBar->Init(winsNeeded, /*isOneDefault=*/true);
  _spinProgressBar->SetValue(data.win_cnt);
  _spinProgressLocText->SetValue(winsNeeded);
  ShowWinProgress(main, data);
}

// Shows the player's progress towards his next free spin, which he earns by winning battles. If he can't earn any
// more today, tells why instead.
void SpinButtonsFooter::ShowWinProgress(const MainPack& main, const SpinPack& data) {
  bool isEnding = main.current_event->State() != EventState::inprogress;
  bool hasEarnedAllOfToday = data.win_spin_day_cnt >= AppSettings::Global()->spin_day_win_spins;
  bool canEarnSpins = !isEnding && !hasEarnedAllOfToday;
  show(_progressSwitch, canEarnSpins);
  show(_completeSwitch, !canEarnSpins);
  if (!canEarnSpins) ShowTimeWithoutProgress(main, data, isEnding);
}

// Shows the time until the event is over or, if the player has earned all free spins of today, the time until
// tomorrow.
void SpinButtonsFooter::ShowTimeWithoutProgress(const MainPack& main, const SpinPack& data, bool isEnding) {
  show(_freeProgressEndSwitch, isEnding);
  show(_endSpinTimer, isEnding);
  show(_freeProgressCompleteSwitch, !isEnding);
  show(_completeSpinProgressTimer, !isEnding);

  int secondsToTomorrow = data.GetExpTime();
  if (isEnding) _endSpinTimer->Init(main.current_event->GetExpTime());
  else _completeSpinProgressTimer->Init(secondsToTomorrow);
}

// Returns the action of a button that starts a spin. `type` says how the player pays.
std::function<void()> SpinButtonsFooter::ClickAction(ChestOpenType type) {
  return [footer = Ref(this), type] {
    if (footer && footer->_clickSpinAction) footer->_clickSpinAction(type);
  };
}

// Offers free spins if the player has any. Otherwise he can buy spins for rubies.
void SpinButtonsFooter::UpdateButtons(const SpinPack& data, MainPack& main) {
  const auto& global = *AppSettings::Global();
  bool hasVideo = data.ads_spin_day_cnt < global.spin_ads_day_cnt;
  show(_adsButton, hasVideo);
  if (hasVideo) AdsButton::Create(_adsButton, ClickAction(ChestOpenType::ads), AdsManager::PlacementType::ad_spin);

  Text packLabel = fmt::format("X{}", global.spin_in_pack_count);
  _freePackButtonLocText->SetValue(packLabel);
  _buyPackButtonLocText->SetValue(packLabel);

  uint64_t freeSpins = main.GetResource(ResourceType::free_spins);
  UpdateFreeButtons(freeSpins);
  UpdateBuyButtons(/*isShown=*/freeSpins == 0);
}

void SpinButtonsFooter::UpdateFreeButtons(uint64_t freeSpins) {
  uint64_t packSize = AppSettings::Global()->spin_in_pack_count;
  bool hasFreeSpin = freeSpins > 0;
  bool hasFreePack = hasFreeSpin && freeSpins >= packSize;
  show(_freeButton, hasFreeSpin);
  show(_freePackButton, hasFreePack);
  _freeCountButtonLocText->SetValue(freeSpins);
  _freePackCountButtonLocText->SetValue(freeSpins);
  setClick(_freeButton, this, ClickAction(ChestOpenType::free));
  setClick(_freePackButton, this, ClickAction(ChestOpenType::free_pack));
}

void SpinButtonsFooter::UpdateBuyButtons(bool isShown) {
  const auto& global = *AppSettings::Global();
  uint64_t packSize = global.spin_in_pack_count;
  uint64_t price = global.spin_do_ruby_price;

  show(_buyButton, isShown);
  show(_buyPackButton, isShown);
  _resourcePad->Init(ResourceType::ruby, price);
  _resourcePackPad->Init(ResourceType::ruby, price * packSize);
  ResourceButton::Create(_buyButton, _resourcePad, ClickAction(ChestOpenType::ruby));
  ResourceButton::Create(_buyPackButton, _resourcePackPad, ClickAction(ChestOpenType::pack));
}

void SpinMainPage::Init(const Ptr<SpinPack>& data, const Ptr<MainPack>& main) {
  _data = data;
  _main = main;
  setClick(_infoAwardsButton, this, [] { SpinController::Instance().OnClickInfoAwards(); });
  _spinFooter->Init(*main, *data);
  _spinFooter->SetClick([this](ChestOpenType type) { ClickSpin(type); });

  if (_roulette->IsSpinning()) return;  // a new state of the player may arrive during a spin, which must go on
  _roulette->Init(*data, *main, AppSettings::Global()->spin_draw_awards);
  _roulette->JumpToSector(_prizeKey);
}

// Requests a spin, or a pack of spins. Turns the roulette when the server has answered.
void SpinMainPage::ClickSpin(ChestOpenType type) {
  bool isPack = type == ChestOpenType::pack || type == ChestOpenType::free_pack;
  float animationSeconds = isPack ? 0 : _roulette->AnimationTime();

  uint64_t spinsBefore = _data->banner_spins;
  auto showDraw = [page = Ref(this), spinsBefore](int prizeKey, bool isSingle) {
    if (!page) return;

    // During a single spin, the banner's bar rises by one. After a pack, OnOpenComplete() updates the bar.
    if (isSingle) page->ShowSpinsForBanner(spinsBefore + 1);
    page->ScrollAfterOpen(prizeKey, isSingle);
  };
  auto complete = WhileAlive(this, &SpinMainPage::OnOpenComplete);
  run(SpinController::Instance().OnClickSpin(type, animationSeconds, showDraw, complete));
}

// Fills the bar below the event's banner. The player's spins bring stars for this banner.
void SpinMainPage::ShowSpinsForBanner(uint64_t allSpins) { _bannerProgress->AddProgressValue(allSpins); }

// Turns the roulette to the prize of a single spin. After a pack of spins, the roulette jumps to the last prize
// later, when the player has seen all prizes.
void SpinMainPage::ScrollAfterOpen(int prizeKey, bool isSingle) {
  UpdateButtons();
  _prizeKey = prizeKey;
  if (isSingle) _roulette->SpinToSector(prizeKey);
}

void SpinMainPage::OnOpenComplete() {
  UpdateBannerinfo();
  _roulette->JumpToSector(_prizeKey);
}

void SpinMainPage::UpdateButtons() { _spinFooter->UpdateButtons(*_data, *_main); }

void SpinMainPage::UpdateBannerinfo() {
  _bannerProgress->Init(_main, *_data);

  auto banner = _main->EventBanner();
  if (!banner) return;

  int spinsForNextStar = AppSettings::Global()->GetBannerLimitByLevel(banner->lvl);
  _bannerProgressLocText->SetValue(spinsForNextStar);
  show(_bannerProgressLocText, banner->lvl < mostStars);
  ShowBannerPrize(*banner);
}

// Describes what the player gets for his spins, and what this does in battles. At first, he gets the event's
// banner, and then its stars. If the banner has all stars, describes the banner that he has.
void SpinMainPage::ShowBannerPrize(const BannerData& banner) {
  auto info = AppSettings::Banners()->GetById(banner.id);
  if (!info) return;

  bool hasAllStars = banner.lvl >= mostStars;
  int describedStars = hasAllStars ? mostStars : banner.lvl + 1;

  Text prize = JsonLocalization::Localize("Resource.banner_name");
  Text use = LocalizeKey::GetBonusDescription(nameOf(info->Bonus()), info->GetBonusValue(describedStars));
  _bannerUseText->setText(prize + ": " + use);
}

void SpinMainPage::OnOpen() {
  UpdateButtons();
  UpdateBannerinfo();
}
