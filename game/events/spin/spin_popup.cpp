#include "game/events/spin/spin_popup.h"

#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/config/text/localized_text.h"
#include "game/core/while_alive.h"
#include "game/events/spin/roulette.h"
#include "game/events/spin/spin_controller.h"
#include "game/events/spin/spin_main_page.h"
#include "game/player/indicators/indicator_component.h"
#include "game/player/main_server_data.h"
#include "game/ui/slots/resource_slot.h"
#include "game/ui/widgets/timer_item.h"

// The button with which the player claims the free spin of the day.
class SpinShopClaimBlock : public Component {
 public:
  COMPONENT(SpinShopClaimBlock, Component);

  // Shows the button that claims the spin. If the event isn't in progress any more, there is nothing to claim, so
  // the block removes itself.
  void Init(const Ptr<MainPack>& main, const Ptr<SpinPack>& data);

 private:
  void Show();
  void ShowBestPrizes();
  void ShowFreeSpins();
  void ChangeResource(ResourceType type, uint64_t count);

  REQUIRED_FIELD(_claimButton, Ref<Button>);
  REQUIRED_FIELD(_timer, Ref<TimerItem>);

  REQUIRED_FIELD(_pullsSwitch, Ref<SceneObject>);    // contains _pullsText
  REQUIRED_FIELD(_pullsText, Ref<LocalizedText>);    // how many free spins the player has
  REQUIRED_FIELD(_claimedSwitch, Ref<SceneObject>);  // shown if he has no free spins
  REQUIRED_FIELD(_bestPrizes, List<Ref<SceneObject>>);  // each shows one of the rarest prizes
  REQUIRED_FIELD(_namePrefab, Template);             // the name below each prize

  Ptr<MainPack> _main;
  Ptr<SpinPack> _data;
};

DESCRIBE_COMPONENT(SpinShopClaimBlock);
DESCRIBE_COMPONENT(SpinShopPage);
DESCRIBE_COMPONENT(SpinPopup);
DESCRIBE_COMPONENT(SpinInfoAwardsPopup);

namespace {
constexpr size_t rarestCount = 2;  // how many prizes SpinInfoAwardsPopup shows larger than the others

// Sorts the prizes by their probability. Prizes with the same one stay in the order of their sectors.
List<Ptr<SpinDrawAwards>> RarestFirst(List<Ptr<SpinDrawAwards>> prizes) {
  std::erase_if(prizes, [](const auto& entry) { return !entry || !entry->Item; });
  std::ranges::sort(prizes, {}, [](const auto& prize) { return std::pair(prize->draw, prize->key); });
  return prizes;
}
}  // namespace

void SpinShopClaimBlock::Init(const Ptr<MainPack>& main, const Ptr<SpinPack>& data) {
  bool isInProgress = main->current_event->State() == EventState::inprogress;
  if (!isInProgress) return object().destroy();

  _main = main;
  _data = data;
  setClick(_claimButton, this, [this] {
    auto complete = WhileAlive(this, &SpinShopClaimBlock::Show);
    run(SpinController::Instance().OnClickSpinClaim(complete));
  });
  main->ChangeResourceAction.add(this, &SpinShopClaimBlock::ChangeResource);
  ShowBestPrizes();
  Show();
}

// Shows what the player can win with a free spin.
void SpinShopClaimBlock::ShowBestPrizes() {
  auto prizes = RarestFirst(AppSettings::Global()->spin_draw_awards);
  for (size_t i = 0; i < _bestPrizes.size(); ++i) {
    _bestPrizes[i]->destroyChildren();
    auto slot = i < prizes.size() ? CreateSpinPrize(_bestPrizes[i], *prizes[i], *_data, *_main) : nullptr;
    if (!slot) continue;

    slot->HideFrame();  // the template has a picture of a kite behind the prize, which replaces the frame
    slot->ShowName(_namePrefab);
  }
}

// Updates the number of free spins, because the player uses them on another page of this window.
void SpinShopClaimBlock::ChangeResource(ResourceType type, uint64_t) {
  if (type == ResourceType::free_spins) ShowFreeSpins();
}

// Shows the button that claims today's free spin. If the player has claimed it already, shows the time
// until tomorrow.
void SpinShopClaimBlock::Show() {
  bool canClaim = _data->day_spins >= 1;
  show(_claimButton, canClaim);
  show(_timer, !canClaim);
  _timer->Init(_data->GetExpTime());
  ShowFreeSpins();
}

void SpinShopClaimBlock::ShowFreeSpins() {
  uint64_t freeSpins = _main->GetResource(ResourceType::free_spins);
  show(_pullsSwitch, freeSpins > 0);
  show(_claimedSwitch, freeSpins == 0);
  _pullsText->SetValue(freeSpins);
}

void SpinShopPage::Init(const Ptr<SpinPack>& data, const Ptr<MainPack>& main) {
  if (_claimBlock) _claimBlock->Init(main, data);
}

void SpinPopup::Init(const Ptr<SpinPack>& pack, const EventInfo& info) {
  _data = pack;
  InitPages(MainServerData::Own(), info, {{MenuType::battle, _spinPage}, {MenuType::shop, _shopPage}});
}

List<EventMenuType> SpinPopup::ShowPhase(EventState state) {
  _spinPage->Init(_data, _main);
  _shopPage->Init(_data, _main);
  return state == EventState::ending ? _menuEnding : _menuProgress;
}

void SpinPopup::AddIndicators() {
  auto spinIndicator = IndicatorOf(MenuType::battle);
  if (spinIndicator) spinIndicator->Add<EventFreeSpinSignal>();

  auto shopIndicator = IndicatorOf(MenuType::shop);
  if (shopIndicator) shopIndicator->Add<EventClaimFreeSpinSignal>();
}

void SpinInfoAwardsPopup::Init(const SpinPack& data, MainPack& main, const List<Ptr<SpinDrawAwards>>& infos) {
  _rarestContainer->destroyChildren();
  _container->destroyChildren();

  // `draw` is the weight of a prize. Example: if the weights are 1, 3 and 6, the first prize has a chance of 10 %.
  auto prizes = RarestFirst(infos);
  int sumOfWeights = 0;
  for (const auto& entry : prizes) sumOfWeights += entry->draw;

  for (const auto& entry : prizes) {
    double percent = 100.0 * entry->draw / std::max(sumOfWeights, 1);
    AddPrize(*entry, percent, data, main);
  }
}

// Shows a prize with its name and its chance. The rarest prizes must be added first.
void SpinInfoAwardsPopup::AddPrize(const SpinDrawAwards& entry, double percent, const SpinPack& data, MainPack& main) {
  bool isAmongRarest = _rarestContainer->children().size() < rarestCount;
  auto slot = CreateSpinPrize(isAmongRarest ? _rarestContainer : _container, entry, data, main);
  if (!slot) return;

  slot->ShowName(_namePrefab);
  Text chance = fmt::format("{:.2g}%", percent);  // two significant digits, so that a rare prize has "0.25%"
  _chancePrefab.instantiate(slot->object())->setText(chance);
}
