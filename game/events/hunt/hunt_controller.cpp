#include "game/events/hunt/hunt_controller.h"

#include "game/awards/award_controler.h"
#include "game/battle/battle_send_server_data.h"
#include "game/battle/hunt_battle_controller.h"
#include "game/core/analytics/event_controller.h"
#include "game/core/call.h"
#include "game/events/event_merges.h"
#include "game/events/hunt/hunt_buffs.h"
#include "game/events/hunt/hunt_popup.h"
#include "game/events/hunt/hunt_server_data.h"
#include "game/player/main_server_data.h"
#include "game/player/spent.h"
#include "game/shell/main_controller.h"
#include "game/ui/popups/confirm_popup.h"
#include "game/ui/popups/open_window.h"

namespace {
constexpr auto tokenType = ResourceType::hunt_tokens;

MainPack& Main() { return *MainServerData::Own(); }
HuntPack& Hunt() { return *HuntServerData::Own(); }

// Reports to analytics what the player has paid, for example with hunt tokens. `amountLeft` is what he has left.
// Call this while his state still contains the old amount, because the price is the difference.
void ReportIfPaid(const Text& what, ResourceType type, int64_t amountLeft) {
  uint64_t price = Spent(type, amountLeft);
  if (price == 0) return;

  // The statistics have never contained payments that use up everything. Keep it so, or else new numbers can't be
  // compared with old ones.
  bool hasSomethingLeft = amountLeft > 0;
  if (!hasSomethingLeft) return;

  EventController::VirtualCurrencyPayment.report(what, /*key=*/"", /*amount=*/1, type, price);
}

// Reports to analytics that the player has bought a resource for rubies. Call this while his state still contains
// the old number of rubies, because the price is the difference to `rubiesLeft`.
void ReportBought(ResourceType what, uint64_t amount, int64_t rubiesLeft) {
  uint64_t price = Spent(ResourceType::ruby, rubiesLeft);
  EventController::VirtualCurrencyPayment.report(nameOf(what), /*key=*/"", amount, ResourceType::ruby, price);
}

void SetTokens(int64_t total) { Main().SetResource(tokenType, total, CategoryType::buy, ReasonType::event_hunt); }

// Requests the player's state in the hunt. Before the hunt begins, the server has no such state. In this case,
// sends no request, and returns Own(), which is an empty record until the first answer.
Task<Ptr<HuntPack>> RequestHuntState(bool isSilent) {
  bool isAnnounced = Main().current_event->State() == EventState::announce;
  if (isAnnounced) co_return HuntServerData::Own();

  auto answer = co_await HuntServerData::Request(isSilent);
  if (answer) SetFromInitHuntEvent(Main(), *answer);
  co_return answer;
}
}  // namespace

// Requests the player's state in the hunt, and opens the window. If that isn't possible, the close action runs at
// once.
Task<> HuntController::Init(std::function<void(bool isAllowed)> resultClickBattle, Ptr<EventInfo> info,
                            Done closePopupAction) {
  _closePopupAction = closePopupAction;
  _resultClickBattle = resultClickBattle;  // runs when the server has allowed or refused a battle
  if (!info) co_return CallCloseAction();

  auto fill = [this, info](HuntPopup& window, const Ptr<HuntPack>& hunt) {
    Bind(window);  // connects the buttons, and calls the close action when the window closes
    window.Init(hunt, *info);
  };
  auto window = co_await OpenWindow<HuntPopup>(RequestHuntState, fill);
  if (!window) CallCloseAction();
}

// Starts the battle against the next boss. The server knows which boss is next, so the request doesn't contain his
// `id`. The id is only stored in the record of the battle.
Task<> HuntController::ClickBattle(int id) {
  Loading loading;
  auto answer = co_await BattleHuntPlayServerData::Request();

  bool isAllowed = HasBattle(answer);
  TellMenuAboutBattle(isAllowed);  // if the server has refused the battle, the menu loads everything again
  if (!isAllowed) co_return;

  PopupManager::Close<HuntPopup>();
  answer->battle_data->SetBattleType(BattleType::hunt, "hunt", id);
  co_await MainController::Instance().HuntBattleController().Initialization(answer);
}

void HuntController::OpenChestPopupFromBattle(const Done& completeAction) {
  ShowBoxFromBattle(PopupManager::Open<HuntChestPopup>(), completeAction);
}

Ptr<EventRunPack> HuntController::CurrentRun() const { return HuntServerData::Own(); }

Task<Ptr<EventBoxOpenPack>> HuntController::OpenBox(ChestOpenType type, int index) {
  auto answer = co_await HuntBoxOpenServerData::Request(make<HuntBoxOpenPost>(nameOf(type), index));
  if (answer) SetFromEventOpenChest(Main(), *answer, type);
  co_return answer;
}

// Lets the player join the event. `completeAction` updates the window, also if the request has failed.
Task<> HuntController::OnClickJoin(Done completeAction) {
  Loading loading;
  auto answer = co_await HuntJoinServerData::Request();
  if (answer) {
    Hunt().SetFromJoin(*answer);
    SetFromJoinHuntEvent(Main(), *answer);
    UpdateMapBubble();
  }
  CallIfSet(completeAction);
}

// Opens the popup in which the player picks a buff. `actionComplete` runs when it is closed.
void HuntController::OnSelectBuff(const Done& actionComplete) {
  auto popup = PopupManager::Open<HuntBuffsSelectPopup>(/*isOnce=*/true);
  if (!popup) return actionComplete();

  popup->Init(HuntServerData::Own(), MainServerData::Own());
  popup->CloseAction.add(this, [actionComplete](Ref<Popup>) { actionComplete(); });
}

// Gives the player the buff that he has picked in the popup. Some buffs are free, the others cost tokens.
Task<> HuntController::OnSelectBuff(PlayerBuffType type) {
  auto answer = co_await HuntSelectBuffServerData::Request(make<HuntSelectBuffPost>(nameOf(type)));
  if (!answer) {
    auto popup = PopupManager::Get<HuntBuffsSelectPopup>();
    if (popup) popup->AllowClosing();  // otherwise, a failed request would lock the player in
    co_return;
  }

  ReportIfPaid("hunt_buy_buff", tokenType, answer->hunt_tokens);
  SetTokens(answer->hunt_tokens);
  Hunt().SetFromSelectBuff(type);
}

Task<> HuntController::OnClickChangeBuff() {
  auto answer = co_await HuntChangeBuffServerData::Request();
  if (!answer) co_return;

  ReportIfPaid("hunt_change_buff", tokenType, answer->hunt_tokens);
  SetTokens(answer->hunt_tokens);
  Hunt().SetFromChangeBuff(*answer);
}

// Buys a debuff, which makes the boss weaker. `completeAction` only runs if the player has bought the debuff.
Task<> HuntController::OnClickBossDebuff(DebuffBossType type, Done completeAction) {
  auto answer = co_await HuntBuyWeakingServerData::Request(make<HuntBuyWeakingPost>(nameOf(type)));
  bool isBought = answer && answer->done;
  if (!isBought) co_return;

  uint64_t price = Spent(tokenType, answer->hunt_tokens);
  EventController::VirtualCurrencyPayment.report("hunt_debuff", nameOf(type), /*amount=*/1, tokenType, price);
  SetTokens(answer->hunt_tokens);
  Hunt().SetFromBuyWeaking(*answer);
  CallIfSet(completeAction);
}

Task<> HuntController::OnClickBuyBattle(Done completeAction) {
  auto answer = co_await HuntBuyBattleServerData::Request();
  if (!answer) co_return;

  ReportIfPaid("hunt_buy_battle", tokenType, answer->hunt_tokens);
  SetFromBuyBattle(Main(), *answer);
  Hunt().SetFromBuyBattle(*answer);
  CallIfSet(completeAction);
}

Task<> HuntController::OnClickBuyHuntTokens() {
  auto answer = co_await HuntBuyTokensServerData::Request();
  if (!answer) co_return;

  ClearTops();
  ReportBought(tokenType, answer->add_hunt_tokens, answer->ruby);
  SetFromBuyHuntTokens(Main(), *answer);
  co_await ShowResource(AwardType::hunt_tokens, answer->add_hunt_tokens);
}

// Claims the free tokens of the day. `completeAction` updates the page, also if the request has failed.
Task<> HuntController::OnClaimToken(Done completeAction) {
  auto answer = co_await HuntClaimTokenServerData::Request();
  if (answer) {
    ClearTops();
    SetFromClaimHuntToken(Main(), *answer);
    Hunt().SetFromClaimToken();
    co_await ShowResource(AwardType::hunt_tokens, answer->add_hunt_tokens);
  }
  CallIfSet(completeAction);
}

Task<> HuntController::OnClickBuyHuntTrophy(Text key) {
  auto answer = co_await HuntBuyTrophyServerData::Request(make<HuntBuyTrophyPost>(key));
  if (!answer) co_return;

  ReportBought(ResourceType::hunt_trophy, answer->add_hunt_trophy, answer->ruby);
  SetFromBuyTrophy(Main(), *answer);
  ClearTops();
  co_await ShowResource(AwardType::hunt_trophy, answer->add_hunt_trophy);
}

void HuntController::OnClickReset(const Done& completeAction) {
  ConfirmReset([this, completeAction] { run(OnResetHunt(completeAction)); });
}

Task<> HuntController::OnResetHunt(Done completeAction) {
  Loading loading;
  auto answer = co_await HuntResetServerData::Request();
  if (!answer) co_return;

  PopupManager::Close<ConfirmPopup>();
  ReportIfPaid("new_hunt", ResourceType::ruby, answer->ruby);
  FromResetHunt(Main(), *answer);  // the player's resources
  Hunt().SetFromReset(*answer);    // the new run
  CallIfSet(completeAction);
}
