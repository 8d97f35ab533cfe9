#include "game/events/moon/moon_controller.h"

#include "engine/app/paint_ahead.h"
#include "game/awards/award_controler.h"
#include "game/battle/battle_controller.h"
#include "game/battle/battle_send_server_data.h"
#include "game/config/app_settings.h"
#include "game/core/analytics/event_controller.h"
#include "game/events/game_event_controller.h"
#include "game/events/moon/moon_map_battle_popup.h"
#include "game/events/moon/moon_popup.h"
#include "game/events/moon/moon_server_data.h"
#include "game/player/main_server_data.h"
#include "game/player/spent.h"
#include "game/shell/main_controller.h"
#include "game/ui/loading/screen_loading.h"
#include "game/ui/popups/confirm_popup.h"
#include "game/ui/popups/popup_manager.h"

namespace {
using Why = AdmissionReason;
constexpr auto tickets = ResourceType::event_tickets, ruby = ResourceType::ruby;
constexpr const char* screen = "eventmap";

MainPack& Main() { return *MainServerData::Own(); }

template <class Request>
auto AskBehindOverlay() -> decltype(Request::Request()) {
  Loading loading;
  co_return co_await Request::Request();
}

void ReportTicketsInBox(const List<Ptr<AwardItem>>& prizes, ChestOpenType type) {
  uint64_t boxes = 0, sum = 0;
  for (const auto& prize : prizes) {
    if (prize->AwardType != AwardType::event_tickets) continue;
    ++boxes;
    sum += prize->Value();
  }
  if (sum > 0)
    ReportAdmissions(tickets, sum, type == ChestOpenType::ads ? Why::ads : Why::chest, screen, boxes * GameEventController::BoxRubyPrice());
}

Task<> ShowFreeTickets(uint64_t count) {
  if (count == 0) co_return;
  EventController::BattleCurrencyAction.report(tickets, Why::free, static_cast<int64_t>(count), screen);
  co_await ShowResource(tickets, count);
}
}  // namespace

Task<> MoonController::Init(std::function<void(bool)> resultClickBattle, Ptr<EventInfo> info, Done closeMoonPopupAction) {
  _resultClickBattle = resultClickBattle;
  _closePopupAction = closeMoonPopupAction;
  _info = info;
  if (co_await OpenWindow()) co_return;
  PopupManager::Close<MoonPopup>();        // the announcement may still be open
  Closed();
}

Task<bool> MoonController::OpenWindow() {
  auto open = PopupManager::Get<MoonPopup>();
  bool isOpen = static_cast<bool>(open);
  Loading loading(!isOpen);
  if (!_info) co_return false;
  if (Main().current_event->State() != EventState::announce) {
    auto answer = co_await MoonServerData::Request(isOpen);
    if (isOpen && (!open || (!answer && _data))) co_return true;      // he has closed it, or it keeps what it has
    _data = answer;
    if (!_data) co_return false;
    Main().SetFromInitMapEvent(_data);
  }
  auto window = PopupManager::Open<MoonPopup>(true);
  if (!window) co_return false;
  Bind(*window);
  auto again = [this] { run(Init(_resultClickBattle, _info, _closePopupAction)); };
  window->SetExpTimeAnnounce(again);
  window->SetRefresh(again);
  window->Init(_data, *_info);
  if (window) co_await paintAhead(window->object());
  co_return true;
}

void MoonController::ClickMapObjectBattle(const Text& key) {
  auto popup = PopupManager::Open<MoonMapBattlePopup>();
  if (!popup) return;
  popup->SetClickBattle([this, key] { run(ClickBattle(key)); });
  popup->Init(Main(), *_data, *_info, *AppSettings::Events(), key);
}

Task<> MoonController::ClickBattle(Text key) {
  Loading loading;
  auto answer = co_await BattleSendServerData::Request(make<BattlePost>(BattleType::eventmap, key));
  _closePopupAction = nullptr;             // the player isn't on his way back to the menu
  _resultClickBattle(HasBattle(answer));
  if (!HasBattle(answer)) co_return;
  int cost = AppSettings::Global()->moon_event_tickets_to_battle;
  answer->battle_data->SetBattleType(BattleType::eventmap, screen, _data ? _data->common_id : 0);
  answer->battle_data->SetBattleCost(tickets, cost);
  EventController::BattleCurrencyAction.report(tickets, Why::start_level, -cost, screen);
  IsAfterBattle = true;
  PopupManager::Close<MoonPopup>();
  PopupManager::Close<MoonMapBattlePopup>();
  co_await MainController::Instance().BattleController().Initialization(answer);
}

void MoonController::OpenChestPopupFromBattle(const Done& completeAction) {
  ShowBoxFromBattle(PopupManager::Open<MoonChestPopup>(), completeAction);
}

Task<Ptr<EventBoxOpenPack>> MoonController::OpenBox(ChestOpenType type, int index) {
  auto answer = co_await MoonBoxOpenServerData::Request(make<MoonBoxOpenPost>(nameOf(type), index));
  if (!answer) co_return nullptr;
  Main().SetFromEventOpenChest(*answer, type);
  ReportTicketsInBox(answer->prize_ret, type);
  co_return answer;
}

Task<> MoonController::OnClickJoin(Done completeAction) {
  if (auto answer = co_await AskBehindOverlay<MoonJoinServerData>()) {
    _data->SetFromJoin(*answer);
    Main().SetFromJoinMapEvent(*answer);
    Joined();
    co_await ShowFreeTickets(answer->event_tickets_add);
  }
  if (completeAction) completeAction();
}

Task<> MoonController::OnClickBuyResEvent(bool isShop) {
  auto answer = co_await MoonBuyResourceServerData::Request();
  if (!answer) co_return;
  uint64_t price = Spent(ruby, answer->ruby), count = answer->add_event_tickets;
  ReportAdmissions(tickets, count, price == 0 ? Why::free : Why::buy, isShop ? "shop_popup" : screen, price);
  Main().SetFromBuyMapResEvent(*answer);
  EventController::VirtualCurrencyPayment.report(nameOf(tickets), "", count, ruby, price);
  co_await ShowResource(tickets, count);
}

void MoonController::OnClickConfirmReset(const Done& completeAction) {
  ConfirmReset([this, completeAction] { run(OnClickResetBattle(completeAction)); });
}

Task<> MoonController::OnClickResetBattle(Done completeAction) {
  auto answer = co_await AskBehindOverlay<MoonResetServerData>();
  if (!answer) co_return;
  PopupManager::Close<ConfirmPopup>();
  if (auto price = Spent(ruby, answer->ruby); price > 0 && answer->ruby > 0)
    EventController::VirtualCurrencyPayment.report("new", GameEventController::Key(), 1, ruby, price);
  Main().SetFromResetEvent(*answer);
  _data->SetFromReset(*answer);
  co_await ShowFreeTickets(answer->event_tickets_add);
  if (completeAction) completeAction();
}
