#include "game/events/moon/moon_popup.h"

#include "engine/core/language.h"
#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/core/while_alive.h"
#include "game/events/game_event_controller.h"
#include "game/events/hunt_reward_block.h"
#include "game/events/list_scroller.h"
#include "game/events/moon/event_map.h"
#include "game/events/moon/moon_controller.h"
#include "game/hero/gloves/gloves_progress_block.h"
#include "game/player/main_server_data.h"
#include "game/ui/popups/popup_manager.h"
#include "game/ui/resources/resource_button.h"
#include "game/ui/resources/resource_pad.h"
#include "game/ui/widgets/timer_item.h"

// MoonJoinPage and MoonChestPage add nothing to their base classes. They exist because the templates of the map
// events use these names for their elements.
class MoonJoinPage : public EventJoinPage {
 public:
  COMPONENT(MoonJoinPage, EventJoinPage);
};

class MoonChestPage : public EventChestPage {
 public:
  COMPONENT(MoonChestPage, EventChestPage);
};

DESCRIBE_COMPONENT(MoonJoinPage);
DESCRIBE_COMPONENT(MoonChestPage);
DESCRIBE_COMPONENT(MoonChestPopup);
DESCRIBE_COMPONENT(MoonBattlePage);
DESCRIBE_COMPONENT(MoonPopup);

namespace {
constexpr auto ticketType = ResourceType::event_tickets;
}

void MoonPopup::Init(const Ptr<MoonPack>& pack, const EventInfo& info) {
  auto fillBattlePage = [this, pack] { _battlePage->Init(pack, _main); };
  InitRun(pack, info, _battlePage, fillBattlePage);
}

void MoonBattlePage::Init(const Ptr<MoonPack>& data, const Ptr<MainPack>& main) {
  _data = data;
  _main = main;

  // The run can't last longer than the event.
  int secondsLeft = std::min(data->GetExpTime(), main->current_event->GetExpTime());
  _expTimer->Init(secondsLeft);
  ShowResetButton();
  ShowTicketsForSale();

  _mapPanel->Init(*main, *data, *AppSettings::Events());
  _mapPanel->SetClick([](const Text& key) { MoonController::Instance().ClickMapObjectBattle(key); });

  bool isComplete = IsComplete();
  show(_missionCompleteSwitch, isComplete);
  show(_bonusWords, !isComplete);
  if (isComplete) ShowCompleteBlock(secondsLeft);
}

// Shows the button that starts the player's run again.
void MoonBattlePage::ShowResetButton() {
  setClick(_resetButton, this, [this] { MoonController::Instance().OnClickConfirmReset(CallBackReset()); });
  _resetPricePad->Init(ResourceType::ruby, GameEventController::ResetPrice());

  bool isFree = MoonController::Instance().IsResetFree();
  show(_resetPricePad, !isFree);
  show(_resetFreeSwitch, isFree);
}

void MoonBattlePage::ShowTicketsForSale() {
  _addResourceEventPad->Init(ticketType, GameEventController::ResourceEventBuyCount());
  _addResourceText->setText(upperCase(GameEventController::GetResourceName(nameOf(ticketType))));
  _buyResourceEventPad->Init(ResourceType::ruby, GameEventController::ResourceEventBuyPrice());

  auto buy = [] { run(MoonController::Instance().OnClickBuyResEvent(/*isShop=*/false)); };
  ResourceButton::Create(_buyResourceEventButton, _buyResourceEventPad, buy);
}

// Returns whether the player has won at all places of the map. The places for owners of an event pass only count if
// he has the pass.
bool MoonBattlePage::IsComplete() const {
  const auto& eventsFile = *AppSettings::Events();
  bool isCommonPathComplete = _data->common_id >= eventsFile.MoonLastCommonId;
  if (!isCommonPathComplete) return false;

  bool hasPass = _main->current_event->HasEventPass();
  return !hasPass || _data->eventpass_id >= eventsFile.MoonLastPassId;
}

// Shows the part of the page for a player who has won at all places: the time until the run ends, and a button that
// starts the run again.
void MoonBattlePage::ShowCompleteBlock(int secondsLeft) {
  bool isFree = MoonController::Instance().IsResetFree();
  _resetCompleteBlockTimer->Init(secondsLeft);
  _resetResourcePad->Init(ResourceType::ruby, GameEventController::ResetPrice());
  show(_resetResourcePad, !isFree);
  show(_freeRestartSwitch, isFree);

  auto reset = [this] { run(MoonController::Instance().OnClickResetBattle(CallBackReset())); };
  auto button = ResourceButton::Create(_resetCompleteBlockButton, _resetResourcePad, reset);
  button->IsCheck(!isFree);  // a free restart doesn't need the rubies of the price
  ShowRewardsOfNewRun();
}

// Shows what the player can win if he starts again and wins at all places once more (a new run). The places for
// owners of an event pass only count if he has the pass.
void MoonBattlePage::ShowRewardsOfNewRun() {
  bool hasPass = _main->current_event->HasEventPass();
  List<BattleLoot> loot;
  for (const auto& place : AppSettings::Events()->current_eventmap) {
    bool isOpen = place->IsCommon() || hasPass;
    if (!isOpen) continue;

    uint64_t coins = _data->episodes_loot.GetCoinsByKey(place->key);  // an "episode" is the battle at one place
    loot.push_back({.awards = place->awards, .coins = coins});
  }
  _runRewards->InitSum(loot, *_main);
}

// Returns a callback that shows the new run after a reset. The callback updates the whole window, because the
// window owns the timer of the run.
std::function<void()> MoonBattlePage::CallBackReset() const {
  auto window = object().above<MoonPopup>();
  return WhileAlive(window.get(), &EventPopup::ShowNewRun);
}

// Scrolls the map to the place where the player can fight next. After a battle, the map first shows a place where
// he has won, and scrolls from there with an animation.
void MoonBattlePage::ScrollToCurrent() {
  auto current = _mapPanel->GetCurrentMapObject();
  auto lastWon = _mapPanel->GetLastCompleteObject();
  bool startsAtLastWon = MoonController::IsAfterBattle && lastWon;
  MoonController::IsAfterBattle = false;
  if (!current) return _scrollRect->JumpTo(0);

  float destination = _scrollRect->PositionOfMiddle(current->object());
  if (!startsAtLastWon) return _scrollRect->JumpTo(destination);

  _scrollRect->JumpTo(_scrollRect->PositionOfMiddle(lastWon->object()));
  _scrollRect->ScrollTo(destination);
}

void MoonBattlePage::OnOpen() {
  OnRefresh();
  ScrollToCurrent();
}

void MoonBattlePage::OnRefresh() {
  bool hasAllStars = _main->HasEventGlovesMaxLevel();
  _glovesProgress->SetProgress(hasAllStars ? nullptr : _main->EventGloves(), ResourceType::gloves_resource);
}
