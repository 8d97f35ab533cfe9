#include "game/events/moon/moon_popup.h"

#include "engine/core/language.h"
#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/core/while_alive.h"
#include "game/events/game_event_controller.h"
#include "game/events/list_glide.h"
#include "game/events/moon/event_map.h"
#include "game/events/moon/moon_controller.h"
#include "game/hero/gloves/gloves_progress_block.h"
#include "game/player/main_server_data.h"
#include "game/ui/popups/popup_manager.h"
#include "game/ui/resources/resource_button.h"
#include "game/ui/resources/resource_pad.h"
#include "game/ui/widgets/timer_item.h"

DESCRIBE_COMPONENT(MoonJoinPage);
DESCRIBE_COMPONENT(MoonChestPage);
DESCRIBE_COMPONENT(MoonChestPopup);
DESCRIBE_COMPONENT(MoonBattlePage);
DESCRIBE_COMPONENT(MoonPopup);

namespace {
constexpr auto tickets = ResourceType::event_tickets;
}

void MoonPopup::Init(const Ptr<MoonPack>& pack, const EventInfo& info) {
  _data = pack;
  InitRun(pack, MainServerData::Own(), info, _battlePage);
}

void MoonBattlePage::Init(const Ptr<MoonPack>& data, const Ptr<MainPack>& main) {
  _data = data;
  _main = main;
  int secondsLeft = std::min(data->GetExpTime(), main->current_event->GetExpTime());
  _expTimer->Init(secondsLeft);
  setClick(_resetButton, this, [this] { MoonController::Instance().OnClickConfirmReset(CallBackReset()); });
  OfferTickets();
  _mapPanel->Init(*main, *data, *AppSettings::Events());
  _mapPanel->SetClick([](const Text& key) { MoonController::Instance().ClickMapObjectBattle(key); });
  show(_missionCompleteSwitch, IsComplete());
  if (IsComplete()) OfferNewRun(secondsLeft);
}

void MoonBattlePage::OfferTickets() {
  _addResourceEventPad->Init(tickets, GameEventController::ResourceEventBuyCount());
  _addResourceText->setText(upperCase(GameEventController::GetResourceName(nameOf(tickets))));
  _buyResourceEventPad->Init(ResourceType::ruby, GameEventController::ResourceEventBuyPrice());
  ResourceButton::Create(_buyResourceEventButton, _buyResourceEventPad,
                         [] { run(MoonController::Instance().OnClickBuyResEvent(false)); });
}

// Without a pass its way doesn't count.
bool MoonBattlePage::IsComplete() const {
  const auto& file = *AppSettings::Events();
  return _data->common_id >= file.MoonLastCommonId &&
         (!_main->current_event->HasEventPass() || _data->eventpass_id >= file.MoonLastPassId);
}

void MoonBattlePage::OfferNewRun(int secondsLeft) {
  bool isFree = MoonController::Instance().IsResetFree();
  _resetCompleteBlockTimer->Init(secondsLeft);
  _resetResourcePad->Init(ResourceType::ruby, GameEventController::ResetPrice());
  show(_resetResourcePad, !isFree);
  auto reset = [this] { run(MoonController::Instance().OnClickResetBattle(CallBackReset())); };
  ResourceButton::Create(_resetCompleteBlockButton, _resetResourcePad, reset)->IsCheck = !isFree;
}

// The new run has a time of its own, which the window keeps.
std::function<void()> MoonBattlePage::CallBackReset() const {
  return WhileAlive(object().above<MoonPopup>().get(), &EventPopup::BeginAnew);
}

void MoonBattlePage::ScrollToCurrent() {
  auto wayTo = [this](const Ref<EventMapObject>& place) {
    return place ? _scrollRect->WayToMiddleOf(place->object()) : 0;
  };
  auto current = _mapPanel->GetCurrentMapObject();
  auto lastWon = _mapPanel->GetLastCompleteObject();
  bool glides = std::exchange(MoonController::IsAfterBattle, false) && current && lastWon;
  _scrollRect->Jump(wayTo(glides ? lastWon : current));
  if (glides) _scrollRect->Glide(wayTo(current));
}

void MoonBattlePage::OnOpen() {
  OnRefresh();
  ScrollToCurrent();
}

void MoonBattlePage::OnRefresh() {
  _glovesProgress->SetProgress(_main->HasEventGlovesMaxLevel() ? nullptr : _main->EventGloves(),
                               ResourceType::gloves_resource);
}
