#include "game/progress/pass/battle_pass_controller.h"

#include "game/awards/award_controler.h"
#include "game/config/files/global_setting_data.h"
#include "game/player/main_server_data.h"
#include "game/progress/pass/battle_pass_popup.h"
#include "game/progress/pass/pass_level_buy_popup.h"
#include "game/progress/pass/pass_requests.h"
#include "game/progress/progress_merges.h"
#include "game/ui/popups/open_window.h"

namespace {
// Adds the prizes to the player's state and shows them.
Task<> TakePrizes(const List<Ptr<AwardItem>>& prizes) {
  return TakeAwards(AwardItem::Unpacked(prizes), CategoryType::collect, ReasonType::battlepass);
}
}  // namespace

// Loads the battle pass and opens its popup. Then runs `complete`, even if the request has failed.
Task<> BattlePassController::Opening(Done complete) {
  _main = MainServerData::Own();
  auto answer = co_await MainBattlepassServerData::Request();
  if (answer) OpenPopup(answer);
  if (complete) complete();
}

// Opens the popup of the battle pass, and sets what its buttons do.
void BattlePassController::OpenPopup(const Ptr<BattlepassListPack>& levels) {
  auto popup = PopupManager::Open<BattlePassPopup>(/*isOnce=*/true);
  if (!popup) return;

  auto fill = [this](BattlePassPopup& popup, const Ptr<BattlepassListPack>& levels) {
    _levels = levels;
    popup.Init(_main, levels);
  };
  fill(*popup, levels);

  // Whenever the player's state has been loaded again, requests the levels again, and passes them to `fill`.
  KeepFresh(popup, MainBattlepassServerData::Request, fill);

  popup->OnBuyLevelClick([this](const Done& refresh) { OpenBuyLevelPopup(refresh); });
  popup->OnCollectClick(
      [this](BattlePassType type, int level, const Done& refresh) { run(ClickCollect(type, level, refresh)); });
  popup->OnCollectAllClick([this](const Done& refresh) { run(ClickCollectAll(refresh)); });
}

// Collects one prize of a level, and shows the award screens. `complete` updates the popup in any case.
Task<> BattlePassController::ClickCollect(BattlePassType type, int level, Done complete) {
  // The popup may still show a button for a prize that the player has collected already.
  bool isCollected = _main->battlepass->IsCollected(type, level);
  if (!isCollected) co_await Collect(type, level);
  if (complete) complete();
}

Task<> BattlePassController::Collect(BattlePassType type, int level) {
  auto form = make<BattlepassCollectPost>(BattlepassCollectPost{.level = level, .type_ = nameOf(type)});
  auto answer = co_await BattlepassCollectServerData::Request(form);
  if (!answer) co_return;

  SetFromBattlepassCollect(*_main, type, level, *answer);
  co_await TakePrizes(answer->prize_ret);
}

Task<> BattlePassController::ClickCollectAll(Done complete) {
  auto answer = co_await BattlepassCollectAllServerData::Request();
  if (!answer) co_return;

  SetFromBattlepassCollectAll(*_main, *answer);
  co_await TakePrizes(answer->prize_ret);
  if (complete) complete();
}

// Opens the popup that sells the next level of the battle pass.
void BattlePassController::OpenBuyLevelPopup(const Done& onBought) {
  auto popup = PopupManager::Open<PassLevelBuyPopup>(/*isOnce=*/true);  // returns the open one, if there is one
  if (!popup) return;

  auto finishPurchase = [popup, onBought] {
    if (popup) popup->Close();
    if (onBought) onBought();
  };
  popup->Init();
  popup->ShowPrizes(*_main, *_levels);
  popup->OnBuyClick([this, finishPurchase] { run(ClickBuyLevel(/*onBought=*/finishPurchase)); });
}

Task<> BattlePassController::ClickBuyLevel(Done onBought) {
  auto answer = co_await BattlepassLevelBuyServerData::Request();
  if (!answer) co_return;

  SetFromBuyLevelBattlepass(*_main, *answer);
  if (onBought) onBought();
}
