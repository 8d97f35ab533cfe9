// The part of ClanController for the fort and the leaderboards. The clan builds its fort with tokens, which its
// members buy or win.
#include "game/awards/award_controler.h"
#include "game/clans/clan_controller.h"
#include "game/clans/clan_merges.h"
#include "game/clans/clan_requests.h"
#include "game/clans/fort/clan_perk_popups.h"
#include "game/clans/live_clan.h"
#include "game/config/app_settings.h"
#include "game/config/text/localize_key.h"
#include "game/core/analytics/event_controller.h"
#include "game/core/find.h"
#include "game/net/server_hooks.h"
#include "game/player/main_pack.h"
#include "game/player/spent.h"
#include "game/pvp/tops/top_cache.h"
#include "game/pvp/tops/top_reward_popup.h"
#include "game/ui/popups/popup_manager.h"
#include "game/ui/widgets/hint.h"

using ResourceType::clan_tokens, ResourceType::ruby;

// Buys the bundle of tokens with this key for rubies.
Task<> ClanController::BuyClanTokens(Text key) {
  auto answer = co_await AskClans<ClansBuyTokensServerData>({.key = key});
  if (!answer) {
    ReloadAfterFailure();
    co_return;
  }
  ShowChatMessage(answer->cms_id);  // the server's message about the purchase
  ClearTops();                      // the leaderboards count the tokens

  auto bundle = FindFirst(AppSettings::Global()->clans_tokens_buy_list, &TokenPrice::key, key);
  if (!bundle) co_return;

  AddSpendRuby(static_cast<int64_t>(bundle->price));  // for analytics

  // Stores how many rubies the player has now, and how many tokens his clan has.
  SetFromBuyClanTokens(*_main, *answer, static_cast<int32_t>(bundle->amount));
  ReportBoughtTokens(*bundle);

  AddToWeekScore(bundle->amount);  // the player's score in the list of members
  co_await ShowResource(AwardType::clan_tokens, bundle->amount);
}

void ClanController::ReportBoughtTokens(const TokenPrice& bundle) const {
  auto price = static_cast<int64_t>(bundle.price);
  auto amount = static_cast<int64_t>(bundle.amount);
  EventController::VirtualCurrencyPayment.report("", Text(nameOf(clan_tokens)), bundle.amount, ruby, bundle.price);
  Report("buy_tokens", OwnClan()->level, {{ruby, -price}, {clan_tokens, amount}});
}

void ClanController::OnClickPerks(const Ptr<Clan>& clan) {
  auto popup = PopupManager::Open<ClanPerkPopup>();
  if (popup) popup->Init(clan);
}

void ClanController::OnClickRoomUpgradeInfo() {
  auto popup = PopupManager::Open<ClanFortUpgradeInfo>();
  if (!popup) return;

  popup->Init(OwnClan());
  popup->SetclickInfoRoom(Handler(&ClanController::OnClickInfoRoom));
}

void ClanController::OnClickInfoRoom(ClanBuildType type) {
  auto popup = PopupManager::Open<ClanRoomInfoPopup>();
  if (!popup) return;

  popup->SetClickBuild(Handler(&ClanController::OnClickBuildRoom));
  popup->SetClickSpeedup(Handler(&ClanController::OnClickBuildSpeedup));
  popup->SetEndUpgrade([this] { run(OnBuildCheck()); });
  popup->Init(OwnClan(), type);
}

// Starts to build a room, or its next level. `key` is the room with its new level, for example "lab_2".
Task<> ClanController::OnClickBuildRoom(Text key) {
  auto answer = co_await AskClans<ClansBuildStartServerData>({.key = key});
  if (!answer) {
    ReloadAfterFailure();  // for example, another member has started a build
    co_return;
  }
  bool hasStarted = answer->done;
  if (!hasStarted) co_return;  // the server has changed nothing, so the page is still up to date

  SetFromBuildRoom(*_main, *answer);          // subtracts the price from the tokens
  OwnClan()->SetFromBuildRoom(key, *answer);  // makes this the clan's current build
  ShowChatMessage(answer->cms_id);
}

// Shortens the current build for rubies.
Task<> ClanController::OnClickBuildSpeedup() {
  auto answer = co_await ClansBuildSpeedupServerData::Request();
  if (!answer) {
    ReloadAfterFailure();
    co_return;
  }

  // Spent() returns how many rubies have gone since the player's state was last changed. So call it before
  // SetFromBuildSpeedup() stores the new number of rubies there.
  auto price = static_cast<int64_t>(Spent(ruby, /*total=*/answer->ruby));
  AddSpendRuby(price);  // only counts for analytics; the server has taken the rubies already
  Report("speedup", OwnClan()->level, {{ruby, -price}});

  SetFromBuildSpeedup(*_main, *answer);
  OwnClan()->SetFromBuildSpeedup(*answer);
  ShowChatMessage(answer->cms_id);
  Hint::Show(LocalizeKey::GetClanHintSpeedup());

  int secondsLeft = answer->build_exp;
  bool hasEnded = secondsLeft < 1;
  if (hasEnded) co_await StoreFinishedBuild();
}

// Stores the new level of a room whose construction the player has finished early with rubies.
Task<> ClanController::StoreFinishedBuild() {
  co_await OnBuildCheck();

  // If the clan still seems to build, the player's state is out of date and must be loaded again.
  if (OwnClan()->IsBuilding()) ServerHooks::StateIsOld();
}

// Asks the server whether the current build has ended. If so, stores the new level of the room.
Task<> ClanController::OnBuildCheck() {
  auto answer = co_await ClansBuildCheckServerData::Request();
  if (!answer) co_return;

  auto clan = OwnClan();
  clan->SetFromBuildCheck(*answer);
  if (clan->IsBuilding()) co_return;
  ShowChatMessage(answer->cms_id);
}

void ClanController::AddToWeekScore(uint64_t tokens) {
  ClearTops();
  if (_data) _data->SetFromBuyClanTokens(*_main, tokens);
}

void ClanController::ClearTops() { _topPackages->Clear(); }

// Loads a leaderboard for the page that shows it. `complete` gets null if the server doesn't answer.
Task<> ClanController::OnClickTopPage(TopType type, std::function<void(Ptr<TopPack>)> complete) {
  auto top = co_await _topPackages->Get(type);
  if (top) ReportTopOpened("clan_", type, *top, _main->clan->id);
  complete(top);
  if (!top) ReloadAfterFailure();
}

void ClanController::OnClickTopReward(TopType type) {
  const auto& global = *AppSettings::Global();
  bool isTokensTop = type == TopType::tokens_week;
  TopRewardPopup::Open(isTokensTop ? global.clans_week_top_tokens_awards : global.clans_week_top_arenawins_awards);
}
