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
using Reason = BattleCurrencyReason;
constexpr auto ticketType = ResourceType::event_tickets;
constexpr const char* analyticsScreen = "eventmap";  // what analytics calls the window of the event

MainPack& Main() { return *MainServerData::Own(); }
MoonPack& Moon() { return *MoonServerData::Own(); }

// Sends a request, and shows the loading screen until the answer arrives. The callers show the player's new tickets
// afterwards, which the loading screen would hide.
template <class Request>
auto RequestWithLoading() -> decltype(Request::Request()) {
  Loading loading;  // closes the loading screen at the end of this function
  co_return co_await Request::Request();
}

// Reports to analytics how the player got tickets: for free or for rubies, and on which screen.
void ReportTicketsBought(uint64_t ticketCount, uint64_t price, bool isShop) {
  auto reason = price == 0 ? Reason::free : Reason::buy;
  ReportBattleCurrency(ticketType, ticketCount, reason, isShop ? "shop_popup" : analyticsScreen, price);
}

// Reports to analytics that the player has bought tickets for rubies.
void ReportRubiesSpent(uint64_t ticketCount, uint64_t price) {
  EventController::VirtualCurrencyPayment.report(nameOf(ticketType), /*key=*/"", ticketCount, ResourceType::ruby,
                                                 price);
}

// Reports to analytics how many tickets the player has found in boxes, and what these boxes are worth in rubies.
// Their worth doesn't depend on how he has paid for them.
void ReportTicketsInBox(const List<Ptr<AwardItem>>& prizes, ChestOpenType type) {
  uint64_t boxesWithTickets = 0;
  uint64_t ticketsWon = 0;
  for (const auto& prizeOfBox : prizes) {
    if (prizeOfBox->AwardType != AwardType::event_tickets) continue;
    ++boxesWithTickets;
    ticketsWon += prizeOfBox->Value();
  }
  if (ticketsWon == 0) return;

  auto reason = type == ChestOpenType::ads ? Reason::ads : Reason::chest;
  uint64_t worthInRubies = boxesWithTickets * GameEventController::BoxRubyPrice();
  ReportBattleCurrency(ticketType, ticketsWon, reason, analyticsScreen, worthInRubies);
}

// Adds the type and the price to the record of the battle, because the server doesn't send them. Also reports to
// analytics that the player has paid the price.
void SetTypeAndCost(BattleData& battle) {
  // The map has two paths of places: one for everybody, and one for owners of an event pass. Analytics gets the
  // player's progress on the first path, even if the battle is on the second.
  battle.SetBattleType(BattleType::eventmap, analyticsScreen, /*levelNumber=*/Moon().common_id);

  int cost = AppSettings::Global()->moon_event_tickets_to_battle;
  battle.SetBattleCost(ticketType, cost);
  EventController::BattleCurrencyAction.report(ticketType, Reason::start_level, -cost, analyticsScreen);
}

// Reports to analytics what the player has paid to start the event again. Call this while his state still contains
// the old number of rubies, because the price is the difference to `rubiesLeft`.
void ReportResetPrice(int64_t rubiesLeft) {
  uint64_t price = Spent(ResourceType::ruby, rubiesLeft);
  if (price == 0) return;

  // The statistics have never contained payments that use up everything. Keep it so, or else new numbers can't be
  // compared with old ones.
  bool hasSomethingLeft = rubiesLeft > 0;
  if (!hasSomethingLeft) return;

  constexpr const char* purchase = "new";  // the name for a new run in analytics
  EventController::VirtualCurrencyPayment.report(purchase, GameEventController::Key(), 1, ResourceType::ruby, price);
}

// Shows the tickets that the player gets with each new run.
Task<> ShowFreeTickets(uint64_t count) {
  if (count == 0) co_return;

  EventController::BattleCurrencyAction.report(ticketType, Reason::free, static_cast<int64_t>(count), analyticsScreen);
  co_await ShowResource(ticketType, count);
}

// Requests the player's state in the event. Before the event begins, the server has no such state. In this case,
// sends no request, and returns the record that the game has already.
Task<Ptr<MoonPack>> RequestMoonState(bool isSilent) {
  bool isAnnounced = Main().current_event->State() == EventState::announce;
  if (isAnnounced) co_return MoonServerData::Own();

  auto answer = co_await MoonServerData::Request(isSilent);
  if (answer) SetFromInitMapEvent(Main(), *answer);
  co_return answer;
}
}  // namespace

// Requests the player's state in the map event, and opens the window. If that isn't possible, the close action
// runs at once.
Task<> MoonController::Init(std::function<void(bool isAllowed)> resultClickBattle, Ptr<EventInfo> info,
                            Done closeMoonPopupAction) {
  _resultClickBattle = resultClickBattle;  // runs when the server has allowed or refused a battle
  _closePopupAction = closeMoonPopupAction;
  _info = info;
  if (!info) co_return CallCloseAction();

  auto fill = [this, info](MoonPopup& window, const Ptr<MoonPack>& moon) {
    Bind(window);  // connects the buttons, and calls the close action when the window closes
    window.Init(moon, *info);
  };
  auto window = co_await OpenWindow<MoonPopup>(RequestMoonState, fill);
  if (!window) CallCloseAction();
}

void MoonController::ClickMapObjectBattle(const Text& key) {
  auto popup = PopupManager::Open<MoonMapBattlePopup>();
  if (!popup) return;

  popup->SetClickBattle([this, key] { run(ClickBattle(key)); });
  popup->Init(Main(), Moon(), *_info, *AppSettings::Events(), key);
}

// Starts the battle at the place with this key, such as "common_7".
Task<> MoonController::ClickBattle(Text key) {
  Loading loading;
  auto answer = co_await BattleSendServerData::Request(make<BattlePost>(BattleType::eventmap, key));

  bool isAllowed = HasBattle(answer);
  TellMenuAboutBattle(isAllowed);  // if the server has refused the battle, the menu loads everything again
  if (!isAllowed) co_return;

  SetTypeAndCost(*answer->battle_data);
  IsAfterBattle = true;  // so that the map scrolls to the next place when it opens again
  PopupManager::Close<MoonPopup>();
  PopupManager::Close<MoonMapBattlePopup>();
  co_await MainController::Instance().BattleController().Initialization(answer);
}

void MoonController::OpenChestPopupFromBattle(const Done& completeAction) {
  ShowBoxFromBattle(PopupManager::Open<MoonChestPopup>(), completeAction);
}

Ptr<EventRunPack> MoonController::CurrentRun() const { return MoonServerData::Own(); }

Task<Ptr<EventBoxOpenPack>> MoonController::OpenBox(ChestOpenType type, int index) {
  auto answer = co_await MoonBoxOpenServerData::Request(make<MoonBoxOpenPost>(nameOf(type), index));
  if (!answer) co_return nullptr;

  SetFromEventOpenChest(Main(), *answer, type);
  ReportTicketsInBox(answer->prize_ret, type);
  co_return answer;
}

// Lets the player join the event. `completeAction` updates the window, also if the request has failed.
Task<> MoonController::OnClickJoin(Done completeAction) {
  auto answer = co_await RequestWithLoading<MoonJoinServerData>();
  if (answer) {
    Moon().SetFromJoin(*answer);
    SetFromJoinMapEvent(Main(), *answer);
    UpdateMapBubble();
    co_await ShowFreeTickets(answer->event_tickets_add);
  }
  if (completeAction) completeAction();
}

// Buys event tickets for rubies. `isShop` is only for analytics.
Task<> MoonController::OnClickBuyResEvent(bool isShop) {
  auto answer = co_await MoonBuyResourceServerData::Request();
  if (!answer) co_return;

  uint64_t price = Spent(ResourceType::ruby, answer->ruby);  // needs the old number of rubies, so this comes first
  uint64_t count = answer->add_event_tickets;
  ReportTicketsBought(count, price, isShop);
  SetFromBuyMapResEvent(Main(), *answer);
  ReportRubiesSpent(count, price);

  co_await ShowResource(ticketType, count);
}

void MoonController::OnClickConfirmReset(const Done& completeAction) {
  ConfirmReset([this, completeAction] { run(OnClickResetBattle(completeAction)); });
}

// Starts the event again for the player, from the first place of the map.
Task<> MoonController::OnClickResetBattle(Done completeAction) {
  auto answer = co_await RequestWithLoading<MoonResetServerData>();
  if (!answer) co_return;
  PopupManager::Close<ConfirmPopup>();

  ReportResetPrice(answer->ruby);
  SetFromResetEvent(Main(), *answer);  // the player's rubies and tickets
  Moon().SetFromReset(*answer);        // the new run
  co_await ShowFreeTickets(answer->event_tickets_add);
  if (completeAction) completeAction();
}
