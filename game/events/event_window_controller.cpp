#include "game/events/event_window_controller.h"

#include "game/awards/award_controler.h"
#include "game/awards/chest_opening.h"
#include "game/awards/part_chest_item.h"
#include "game/config/app_settings.h"
#include "game/config/text/json_localization.h"
#include "game/core/analytics/event_controller.h"
#include "game/core/call.h"
#include "game/events/event_chest.h"
#include "game/events/event_run_popup.h"
#include "game/events/game_event_controller.h"
#include "game/hero/artifacts/artifact_controller.h"
#include "game/player/main_server_data.h"
#include "game/pvp/tops/event_tops_page.h"
#include "game/pvp/tops/top_reward_popup.h"
#include "game/shell/main_controller.h"
#include "game/ui/popups/confirm_popup.h"
#include "game/ui/popups/popup_manager.h"

namespace {
Task<Ptr<TopPack>> FetchTop(TopType type) {
  switch (GameEventController::EventType()) {
    case GameEventType::hunt: return HuntTopsSendServerData::Fetch(type);
    case GameEventType::eventmap: return MoonTopsSendServerData::Fetch(type);
    default: return SpinTopsSendServerData::Fetch(type);
  }
}

void ReportBox(ChestOpenType type, const List<Ptr<AwardItem>>& prizes, bool fromBattle) {
  auto opening =
      ChestOpening::Of(type, GameEventController::BoxRubyPrice(), AppSettings::Global()->hunt_box_pack_count);
  const auto& key = GameEventController::Key();
  EventController::VirtualCurrencyPayment.report("chest_loot", key, 1, opening.currency, opening.price);
  opening.Report(key, fromBattle ? key + "_box" : nameOf(GameEventController::EventType()), prizes);
}
}  // namespace

EventWindowController::EventWindowController() : _topPackages(makeObject<TopCache>(FetchTop)) {}
EventWindowController::~EventWindowController() = default;

void EventWindowController::Bind(EventPopup& window) {
  ClearTops();
  window.CloseAction.add(this, [this](Ref<Popup>) { Closed(); });
  auto& page = *window.TopsPage();
  page.SetClickTop([this](TopType type, TopReceiver receiver) { run(OnClickTopPage(type, receiver)); });
  page.SetClickAward([this](TopType) { OnClickTopReward(); });
  page.SetClickProfile(MainController::OpenProfile);
}

Task<> EventWindowController::OnClickTopPage(TopType type, std::function<void(Ptr<TopPack>)> completeAction) {
  auto top = co_await GetTopByType(type);
  if (top) ReportTopOpened(TopPrefix(), type, *top, MainServerData::Own()->profile->id);
  completeAction(top);
}

Task<Ptr<TopPack>> EventWindowController::GetTopByType(TopType type) { return _topPackages->Get(type); }
Text EventWindowController::TopPrefix() const { return nameOf(GameEventController::EventType()) + "_"; }
void EventWindowController::ClearTops() { _topPackages->Clear(); }
void EventWindowController::OnClickTopReward() { TopRewardPopup::Open(GameEventController::TopsAwards()); }

void EventWindowController::Closed() {
  if (auto action = std::exchange(_closePopupAction, nullptr)) action();
}

void EventRunController::Bind(EventRunPopup& window) {
  EventWindowController::Bind(window);
  Bind(*window.ChestPage(), false);
  window.SetClickJoin([this](Done complete) { run(OnClickJoin(complete)); });
  window.SetExpTimeUpdate([this, &window] {
    Run()->event_expired = true;
    window.UpdateMenu();
  });
}

void EventRunController::Bind(EventChestPage& page, bool fromBattle) {
  page.SetClickArtifactInfo([this] { OnClickArtifactInfo(); });
  page.SetClickChestOpen([this, page = Ref(page), fromBattle](auto type, int index, Done shown) {
    run(OnClickOpenLootChest(type, index, shown, page, fromBattle));
  });
}

void EventRunController::Joined() { CallIfSet(GameEventController::JoinEventAction); }

// The run is still that of before the battle, so the box is counted here as the server has counted it.
void EventRunController::ShowBoxFromBattle(const Ref<EventChestPopup>& popup, const Done& completeAction) {
  if (!popup) return completeAction();
  Run()->AddFreeOpenChest();
  Bind(*popup->ChestPage(), true);
  popup->Init(Run(), MainServerData::Own());
  popup->CloseAction.add([completeAction](Ref<Popup>) { completeAction(); });
}

Task<> EventRunController::OnClickOpenLootChest(ChestOpenType type, int index, Done showAction,
                                                Ref<EventChestPage> page, bool fromBattle) {
  auto screen = PopupManager::GetLastPopup();
  auto answer = co_await OpenBox(type, index);
  if (answer) Run()->SetFromOpenChest(index, type);
  auto* popup = dynamic_cast<EventChestPopup*>(screen.get());
  if (popup && !(answer && Run()->HasFreeBox())) popup->AllowClosing();
  if (!answer) co_return;
  ClearTops();
  ReportBox(type, answer->prize_ret, fromBattle);
  if (!answer->prize_ret.empty()) {
    if (page) page->OpenLid();
    co_await TakeAwards(answer->prize_ret, ResourceStatData::GetCategoryByOpenType(type), BoxReason(),
                        PartChestItem::WaitForLid());
  }
  if (showAction) showAction();
}

void EventRunController::OnClickArtifactInfo() {
  const auto& main = MainServerData::Own();
  ArtifactController::OnClickProgressInfo(main, main->current_event->artifact_id);
}

bool EventRunController::IsResetFree() const {
  return Run()->HasFreeReset() && MainServerData::Own()->current_event->HasEventPass();
}

void EventRunController::ConfirmReset(const Done& reset) {
  auto popup = PopupManager::Open<ConfirmPopup>();
  if (!popup) return;
  auto text = [](const char* part) {
    return JsonLocalization::Localize(
        fmt::format("Popup.Confirm.reset_{}_{}", nameOf(GameEventController::EventType()), part));
  };
  if (IsResetFree()) popup->InitFree(reset, text("button"));
  else popup->InitBuy(reset, ResourceType::ruby, GameEventController::ResetPrice());
  popup->SetMessage(text("review"));
  popup->SetTitle(text("header"));
}
