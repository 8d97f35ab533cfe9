#include "game/events/banner_event.h"

#include "engine/ui/ref_helpers.h"
#include "game/config/text/localized_text.h"
#include "game/core/call.h"
#include "game/events/game_event_controller.h"
#include "game/player/indicators/indicator_component.h"
#include "game/player/main_pack.h"
#include "game/progress/guide/guide_controller.h"
#include "game/ui/widgets/timer_item.h"

// The banner of the calendar. A tap only works while the calendar is in progress.
class CalendarBannerEvent : public BannerEvent {
 public:
  COMPONENT(CalendarBannerEvent, BannerEvent);

  void Init(const Ptr<MainPack>& main) override;
  void activated() override {}

 private:
  void PanelUpdate() override;
};

DESCRIBE_COMPONENT(BannerEvent);
DESCRIBE_COMPONENT(CalendarBannerEvent);

namespace {
// Returns the key of the text beside the countdown, for example "Starts in".
Text PhaseKey(EventState state) {
  switch (state) {
    case EventState::announce: return "Popup.Main.Home.hunt_time_start_label";
    case EventState::inprogress: return "Popup.Main.Home.hunt_time_end_label";
    default: return "Popup.Main.Home.hunt_time_complete_label";
  }
}

// Lets the guide (the tutorial) point at the event's banner. If popups from the start of the game are still open,
// the main menu calls this function again when they have closed.
void TriggerGuide() {
  bool areStartPopupsOpen = !GameEventController::IsMainStarted;
  if (areStartPopupsOpen) return;

  GameEventController::FrontBannerAction = nullptr;
  GuideController::Instance().OnTrigger(GuideTrigger::event_banner, {});
}
}  // namespace

void BannerEvent::Init(const Ptr<MainPack>& main) {
  _main = main;
  object().setActive(false);
  EnableClick();
  _indicator->Add<EventFreeJoinSignal, EventNewChestSignal, EventFreeSpinSignal, EventClaimFreeSpinSignal>();

  PanelUpdate();
  main->current_event->StateTimerAction.add(this, &BannerEvent::PanelUpdate);
}

void BannerEvent::EnableClick() {
  setClick(_huntButton, this, [this] { CallIfSet(_clickAction); });
}

void BannerEvent::PanelUpdate() {
  auto state = _main->current_event->State();
  ShowPhase(state, _main->current_event->GetExpTime());
}

void BannerEvent::ShowPhase(EventState state, int secondsLeft) {
  object().setActive(state != EventState::none);
  if (state == EventState::none) return;

  _timerLocalizeText->Init(PhaseKey(state), /*isUppercase=*/false);
  _expTime->Init(secondsLeft);

  bool canPlay = state == EventState::inprogress;
  SetNotActive(!canPlay);
}

void BannerEvent::HideDetails() {
  for (const auto& detail : _detailSwitches) show(detail, false);
}

void BannerEvent::SetNotActive(bool state) {
  show(_isNotActiveSwitch, state);
  show(_isActiveSwitch, !state);
}

// Lets the guide (the tutorial) point at the banner, but only when no popup covers the main menu.
void BannerEvent::OnGuide() {
  bool isInProgress = _main && _main->current_event->State() == EventState::inprogress;
  if (!isInProgress) return;

  GameEventController::FrontBannerAction = TriggerGuide;  // for the main menu, which runs it after the last popup
  bool isMenuUncovered = GameEventController::IsFrontBanner;
  if (isMenuUncovered) TriggerGuide();
}

void CalendarBannerEvent::Init(const Ptr<MainPack>& main) {
  _main = main;
  _huntButton->onClick.clear();  // until PanelUpdate() enables the button
  _indicator->Add<EventCalendarSignal>();
  PanelUpdate();
}

void CalendarBannerEvent::PanelUpdate() {
  auto state = _main->advent->State();
  if (state == EventState::inprogress) EnableClick();
  ShowPhase(state, _main->advent->GetExpTime());
}
