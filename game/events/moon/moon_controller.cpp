#include "game/events/moon/moon_controller.h"

#include "game/awards/award_controler.h"
#include "game/battle/battle_controller.h"
#include "game/battle/battle_send_server_data.h"
#include "game/config/app_settings.h"
#include "game/core/analytics/event_controller.h"
#include "game/events/event_merges.h"
#include "game/events/game_event_controller.h"
#include "game/events/moon/moon_map_battle_popup.h"
#include "game/events/moon/moon_popup.h"
#include "game/events/moon/moon_server_data.h"
#include "game/player/main_server_data.h"
#include "game/player/spent.h"
#include "game/shell/main_controller.h"
#include "game/ui/popups/confirm_popup.h"
#include "game/ui/popups/open_window.h"

namespace {
using Why = BattleCurrencyReason;
constexpr auto tickets = ResourceType::event_tickets, ruby = ResourceType::ruby;
constexpr const char* screen = "eventmap";

MainPack& Main() { return *MainServerData::Own(); }
MoonPack& Moon() { return *MoonServerData::Own(); }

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
    ReportBattleCurrency(tickets, sum, type == ChestOpenType::ads ? Why::ads : Why::chest, screen,
                         boxes * GameEventController::BoxRubyPrice());
}

Task<> ShowFreeTickets(uint64_t count) {
  if (count == 0) co_return;
  EventController::BattleCurrencyAction.report(tickets, Why::free, static_cast<int64_t>(count), screen);
  co_await ShowResource(tickets, count);
}
}  // namespace

// While it is only announced there is nothing to ask for.
Task<> MoonController::Init(std::function<void(bool)> resultClickBattle, Ptr<EventInfo> info,
                            Done closeMoonPopupAction) {
  _resultClickBattle = resultClickBattle;
  _closePopupAction = closeMoonPopupAction;
  _info = info;
  auto ask = [](this auto, bool isSilent) -> Task<Ptr<MoonPack>> {
    if (Main().current_event->State() == EventState::announce) co_return MoonServerData::Own();
    auto answer = co_await MoonServerData::Request(isSilent);
    SetFromInitMapEvent(Main(), answer);
    co_return answer;
  };
  auto fill = [this, info](MoonPopup& window, const Ptr<MoonPack>& run) {
    Bind(window);
    window.Init(run, *info);
  };
  if (!info || !co_await OpenWindow<MoonPopup>(ask, fill)) Closed();
}

void MoonController::ClickMapObjectBattle(const Text& key) {
  auto popup = PopupManager::Open<MoonMapBattlePopup>();
  if (!popup) return;
  popup->SetClickBattle([this, key] { run(ClickBattle(key)); });
  popup->Init(Main(), Moon(), *_info, *AppSettings::Events(), key);
}

Task<> MoonController::ClickBattle(Text key) {
  Loading loading;
  auto answer = co_await BattleSendServerData::Request(make<BattlePost>(BattleType::eventmap, key));
  _closePopupAction = nullptr;             // the player isn't on his way back to the menu
  _resultClickBattle(HasBattle(answer));
  if (!HasBattle(answer)) co_return;
  int cost = AppSettings::Global()->moon_event_tickets_to_battle;
  answer->battle_data->SetBattleType(BattleType::eventmap, screen, Moon().common_id);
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

Ptr<EventRunPack> MoonController::Run() const { return MoonServerData::Own(); }

Task<Ptr<EventBoxOpenPack>> MoonController::OpenBox(ChestOpenType type, int index) {
  auto answer = co_await MoonBoxOpenServerData::Request(make<MoonBoxOpenPost>(nameOf(type), index));
  if (!answer) co_return nullptr;
  SetFromEventOpenChest(Main(), *answer, type);
  ReportTicketsInBox(answer->prize_ret, type);
  co_return answer;
}

Task<> MoonController::OnClickJoin(Done completeAction) {
  if (auto answer = co_await AskBehindOverlay<MoonJoinServerData>()) {
    Moon().SetFromJoin(*answer);
    SetFromJoinMapEvent(Main(), *answer);
    Joined();
    co_await ShowFreeTickets(answer->event_tickets_add);
  }
  if (completeAction) completeAction();
}

Task<> MoonController::OnClickBuyResEvent(bool isShop) {
  auto answer = co_await MoonBuyResourceServerData::Request();
  if (!answer) co_return;
  uint64_t price = Spent(ruby, answer->ruby), count = answer->add_event_tickets;
  ReportBattleCurrency(tickets, count, price == 0 ? Why::free : Why::buy, isShop ? "shop_popup" : screen, price);
  SetFromBuyMapResEvent(Main(), *answer);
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
  SetFromResetEvent(Main(), *answer);
  Moon().SetFromReset(*answer);
  co_await ShowFreeTickets(answer->event_tickets_add);
  if (completeAction) completeAction();
}
