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
  uint64_t price = GameEventController::BoxRubyPrice();
  int packSize = AppSettings::Global()->hunt_box_pack_count;
  auto opening = ChestOpening::Of(type, price, packSize);

  const Text& key = GameEventController::Key();
  Text screen = fromBattle ? key + "_box" : nameOf(GameEventController::EventType());
  EventController::VirtualCurrencyPayment.report("chest_loot", key, /*amount=*/1, opening.currency, opening.price);
  opening.Report(key, screen, prizes);
}

// Lets the player close this popup if it is an EventChestPopup. Normally, he must open his free boxes there first.
// Does nothing for other popups, such as the window of the event.
void AllowClosingChestPopup(const Ref<Popup>& popup) {
  auto* chestPopup = dynamic_cast<EventChestPopup*>(popup.get());
  if (chestPopup) chestPopup->AllowClosing();
}
}  // namespace

EventWindowController::EventWindowController() : _topPackages(makeObject<TopCache>(FetchTop)) {}
EventWindowController::~EventWindowController() = default;

void EventWindowController::Bind(EventPopup& window) {
  ClearTops();
  window.CloseAction.add(this, [this](Ref<Popup>) { CallCloseAction(); });

  auto& topsPage = *window.TopsPage();
  topsPage.SetClickTop([this](TopType type, TopReceiver receiver) { run(OnClickTopPage(type, receiver)); });
  topsPage.SetClickAward([this](TopType) { OnClickTopReward(); });
  topsPage.SetClickProfile(MainController::OpenProfile);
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

void EventWindowController::CallCloseAction() {
  auto action = std::exchange(_closePopupAction, nullptr);
  if (action) action();
}

void EventRunController::Bind(EventRunPopup& window) {
  EventWindowController::Bind(window);
  BindBoxes(*window.ChestPage(), /*fromBattle=*/false);
  window.SetClickJoin([this](Done complete) { run(OnClickJoin(complete)); });
  window.SetExpTimeUpdate([this, &window] {
    CurrentRun()->event_expired = true;
    window.UpdateMenu();
  });
}

void EventRunController::TellMenuAboutBattle(bool isAllowed) {
  _closePopupAction = nullptr;  // this action must only run if the player closes the window himself
  _resultClickBattle(isAllowed);
}

void EventRunController::BindBoxes(EventChestPage& page, bool fromBattle) {
  page.SetClickArtifactInfo([this] { OnClickArtifactInfo(); });
  page.SetClickChestOpen([this, page = Ref(page), fromBattle](ChestOpenType type, Done showAction) {
    constexpr int index = 0;  // the page has only one box
    run(OnClickOpenLootChest(type, index, showAction, page, fromBattle));
  });
}

void EventRunController::UpdateMapBubble() { CallIfSet(GameEventController::JoinEventAction); }

void EventRunController::ShowBoxFromBattle(const Ref<EventChestPopup>& popup, const Done& completeAction) {
  if (!popup) return completeAction();

  CurrentRun()->AddFreeOpenChest();  // the record of the run is older than the battle in which he has won the box

  BindBoxes(*popup->ChestPage(), /*fromBattle=*/true);
  popup->Init(CurrentRun(), MainServerData::Own());
  popup->CloseAction.add([completeAction](Ref<Popup>) { completeAction(); });
}

// Opens a box of the event and shows the prizes. Afterwards, `showAction` updates the page.
Task<> EventRunController::OnClickOpenLootChest(ChestOpenType type, int index, Done showAction,
                                                Ref<EventChestPage> page, bool fromBattle) {
  auto popup = PopupManager::GetLastPopup();  // contains `page`

  auto answer = co_await OpenBox(type, index);
  if (!answer) {
    AllowClosingChestPopup(popup);  // otherwise, a failed request would lock the player in
    co_return;
  }

  CurrentRun()->SetFromOpenChest(index, type);
  bool mustOpenMore = CurrentRun()->HasFreeBox();
  if (!mustOpenMore) AllowClosingChestPopup(popup);

  ClearTops();  // the prizes can change the player's place in the leaderboards
  ReportBox(type, answer->prize_ret, fromBattle);
  bool hasPrizes = !answer->prize_ret.empty();  // false only if the server's answer is faulty
  if (hasPrizes) co_await ShowPrizes(answer->prize_ret, type, page);
  if (showAction) showAction();
}

// Opens the lid of the box on `page`, and then the screens with the prizes.
Task<> EventRunController::ShowPrizes(List<Ptr<AwardItem>> prizes, ChestOpenType type, Ref<EventChestPage> page) {
  if (page) page->OpenLid();
  auto category = ResourceStatData::GetCategoryByOpenType(type);
  auto untilLidIsOpen = PartChestItem::WaitForLid();
  co_await TakeAwards(prizes, category, BoxReason(), /*first=*/std::move(untilLidIsOpen));
}

void EventRunController::OnClickArtifactInfo() {
  const auto& main = MainServerData::Own();
  ArtifactController::OnClickProgressInfo(main, main->current_event->artifact_id);
}

bool EventRunController::IsResetFree() const {
  bool hasPass = MainServerData::Own()->current_event->HasEventPass();
  return hasPass && CurrentRun()->HasFreeReset();
}

// Asks the player whether he wants to start the event again. This costs rubies, unless he has a free restart.
void EventRunController::ConfirmReset(const Done& reset) {
  auto popup = PopupManager::Open<ConfirmPopup>();
  if (!popup) return;

  Text eventType = nameOf(GameEventController::EventType());
  auto textOf = [eventType](const char* part) {
    return JsonLocalization::Localize(fmt::format("Popup.Confirm.reset_{}_{}", eventType, part));
  };
  if (IsResetFree()) popup->InitFree(reset, textOf("button"));
  else popup->InitBuy(reset, ResourceType::ruby, GameEventController::ResetPrice());
  popup->SetMessage(textOf("review"));
  popup->SetTitle(textOf("header"));
}
