#include "game/pvp/duels/duels_controller.h"

#include "engine/core/language.h"
#include "game/awards/award_controler.h"
#include "game/awards/chest_opening.h"
#include "game/battle/pvp_battle_controller.h"
#include "game/clans/clan_controller.h"
#include "game/clans/clan_merges.h"
#include "game/config/app_settings.h"
#include "game/config/saves/save_indicator_setting_data.h"
#include "game/config/text/json_localization.h"
#include "game/core/analytics/event_controller.h"
#include "game/core/call.h"
#include "game/core/content/load_path.h"
#include "game/core/find.h"
#include "game/player/indicators/indicator_controller.h"
#include "game/player/main_server_data.h"
#include "game/player/spent.h"
#include "game/pvp/duels/duels_popup.h"
#include "game/pvp/duels/duels_result_popups.h"
#include "game/pvp/duels/duels_server_data.h"
#include "game/pvp/pvp_merges.h"
#include "game/pvp/tops/top_requests.h"
#include "game/pvp/tops/top_reward_popup.h"
#include "game/shell/main_controller.h"
#include "game/shop/shop_controller.h"
#include "game/ui/popups/open_window.h"
#include "game/ui/widgets/hint.h"

namespace {
using Finished = DuelFinishedData::FinishedStatus;

// Returns the last state of the duels that the server has sent.
DuelsPack& Duels() { return *DuelsServerData::Own(); }

bool HasResult(const Ptr<DuelFinishedData>& duel) { return duel && duel->Status() != Finished::none; }

// Downloads the templates of the duels, if they are missing.
Task<Ptr<DuelsResource>> DownloadTemplates() { return DuelsController::Instance().GetResourceTask(); }

// Opens a result popup above all others, and waits until the player has closed it.
template <class Screen, class... Args>
Task<> ShowResult(Args... args) {
  co_await DownloadTemplates();
  auto screen = PopupManager::Open<Screen>(/*isOnce=*/true);  // if it is open already, uses the open one
  if (!screen) co_return;

  screen->Init(args...);
  co_await screen->CloseTask();
}

// Reports a purchase in the duels' shop to analytics. `kind` is the kind of the goods, and `key` the name of one of
// them, such as "Boosters" and "hammer". `key` may be empty.
void ReportPurchase(const Text& kind, const Text& key, uint64_t amount, uint64_t spent) {
  EventController::VirtualCurrencyPayment.report(kind, key, amount, ResourceType::trophies, spent);
}

// Reports every purchase of random items as the purchase of a chest, always under the name `warrior`. Only a real
// chest is also reported as opened.
void ReportBoughtItems(AwardType type, const List<Ptr<AwardItem>>& awards, uint64_t spent) {
  Text chestName = nameOf(ChestType::warrior);
  ReportPurchase("Chest", chestName, 1, spent);
  if (type == AwardType::chest) ChestOpening::Bought(ResourceType::trophies, spent).Report(chestName, "duels", awards);
}

// Shows the award screens for a bought chest, gadget or piece of equipment. The items are random, so the answer
// contains them.
Task<> ShowBoughtItems(AwardType type, Ptr<DuelsShopBuyPack> answer, uint64_t spent) {
  if (answer->buy_data.empty()) co_return;

  auto awards = answer->GetAwards();
  ReportBoughtItems(type, awards, spent);
  ShopController::Instance().Clear();  // the main shop must load its data again, with the new items
  co_await TakeAwards(awards, CategoryType::buy, ReasonType::duels_trophies);
}

Task<> ShowBoughtResource(AwardType type, uint64_t count, uint64_t spent) {
  ReportPurchase(nameOf(type), /*key=*/"", count, spent);
  co_await ShowResource(type, count);
}

Task<> ShowBoughtBooster(Ptr<DuelsShopBuyPack> answer, uint64_t spent) {
  if (answer->buy_data.empty()) co_return;

  auto booster = answer->buy_data[0]->BoosterType();
  ReportPurchase("Boosters", nameOf(booster), 1, spent);
  co_await ShowBooster(booster, 1);
}

// Returns the awards for bought talent shards: the shards, and the talent points that they have completed.
List<Ptr<AwardItem>> ShardAwards(uint64_t shards, uint64_t points) {
  List<Ptr<AwardItem>> awards;
  if (shards > 0) awards.push_back(make<AwardItem>(AwardType::tal_pcs, shards));
  if (points > 0) {
    awards.push_back(make<AwardItem>(AwardType::talent_pts, points));
    awards.back()->IsHowSubResource = true;  // only shown, because SetFromDuelsBuyShop() has added the points
  }
  return awards;
}

// Stores how many talent shards the player has after a purchase. First adds all bought shards, so that analytics
// counts them. Then sets the number that is left, because some of them may have become talent points.
void AddBoughtShards(MainPack& main, const List<Ptr<AwardItem>>& awards, uint64_t shardsLeft) {
  main.SetAwards(awards, CategoryType::buy, ReasonType::duels_trophies);  // also marks the awards as added
  main.SetResource(ResourceType::tal_pcs, static_cast<int64_t>(shardsLeft), CategoryType::none, ReasonType::none);
}

Task<> ShowBoughtShards(Ptr<MainPack> main, Ptr<DuelsShopBuyPack> answer, uint64_t spent) {
  uint64_t shards = DuelsShopBuyPack::ConfiguredCount(AwardType::tal_pcs);
  if (shards > 0) ReportPurchase(nameOf(AwardType::tal_pcs), /*key=*/"", shards, spent);

  auto awards = ShardAwards(shards, answer->talent_points_add);
  AddBoughtShards(*main, awards, answer->tal_pcs);

  // All awards are marked as added now, so TakeAwards() only shows them.
  return TakeAwards(awards, CategoryType::buy, ReasonType::duels_trophies);
}

// Returns true if the player has paid to lower the health and damage ("HD") of his next rival.
bool IsRivalWeakened() {
  const auto& attacks = Duels().attack_data;
  return attacks && attacks->IsSubHD();
}

// Tells a battle that it belongs to a duel. If the player has paid to weaken the rival, the battle gets that as a
// text: "15_weaking_hp,15_weaking_damage".
void InitDuelBattle(BattleData& battle, bool isRivalWeakened) {
  battle.SetBattleType(BattleType::duel, /*popupId=*/"duels", /*levelNumber=*/0);
  if (!isRivalWeakened) return;

  int percent = AppSettings::Global()->duels_weaking_hd_prcnt;
  battle.SetStartBooster(fmt::format("{0}_weaking_hp,{0}_weaking_damage", percent));
}
}  // namespace

DuelsController::DuelsController() : _topPackages(makeObject<TopCache>(&DuelsTopsSendServerData::Fetch)) {
  IndicatorController::IsAvailable.Duels = IsAvailable;
}

bool DuelsController::IsAvailable() {
  const auto& main = Instance()._main;
  return main && main->HasClan() && AppSettings::Global()->duels_enabled;
}

void DuelsController::Initialization(const Ptr<MainPack>& main) {
  _main = main;
  run(DownloadTemplates());
}

Task<Ptr<DuelsResource>> DuelsController::GetResourceTask(Cancellation cancellation, Ptr<AddressableHandler> handler) {
  if (!IsAvailable()) co_return _resource->Info();
  co_return co_await _resource->GetInfoTask(LoadPath::DUEL_RESOURCE, cancellation, handler);
}

// --- The window ---

void DuelsController::Open(BattleAnswer resultClickBattle, Done closeAction, Done completeAction) {
  _resultClickBattle = std::move(resultClickBattle);
  _closePopupAction = std::move(closeAction);
  run(OpenPopup(std::move(completeAction)));
}

Task<> DuelsController::OpenPopup(Done completeAction) {
  // This callback runs before the popup opens, and again whenever the open popup needs new data.
  auto loadState = [this](bool isPopupOpen) { return UpdateState(isPopupOpen); };
  auto fill = [this](DuelsPopup& window, const Ptr<DuelsPack>& duels) {
    SetClicks(window);
    window.Init(_main, duels);
  };

  auto window = co_await OpenWindow<DuelsPopup>(loadState, fill);
  if (window) co_await ShowPendingResult();
  CallIfSet(completeAction);
}

// Requests the state of the duels and stores it in the player's state. Returns null if the server doesn't answer,
// or if the player isn't in a clan any more.
Task<Ptr<DuelsPack>> DuelsController::UpdateState(bool isPopupOpen) {
  auto answer = co_await RequestState(/*isSilent=*/isPopupOpen);
  if (!answer) co_return nullptr;

  ClearTop();  // the leaderboards may have changed, too
  SetFromDuelsData(*_main, *answer);
  SetIndicators();
  if (answer->not_in_clan) {
    LoseClan();
    co_return nullptr;
  }

  co_await DownloadTemplates();  // with the template of the popup

  // If a duel has just ended, shows its result. While the popup is still opening, OpenPopup() does this later.
  if (isPopupOpen) co_await ShowPendingResult();
  co_return answer;
}

Task<Ptr<DuelsPack>> DuelsController::RequestState(bool isSilent) {
  auto answer = co_await DuelsServerData::Request(isSilent);
  if (answer && HasResult(answer->duel_finished)) _pendingResult = answer->duel_finished;
  co_return answer;
}

// The red dot of the duels tells that the player can fight. If he has no rival left in the running duel, turns off
// the dot until the duel ends.
void DuelsController::SetIndicators() const {
  const auto& duels = Duels();
  bool isRunning = duels.Status() == DuelStatus::run && duels.TillEndTime() > 0;
  bool hasFinished = isRunning && !duels.HasRival();
  if (!hasFinished) return;

  // SaveTimeSignal() hides the dot, here until the duel ends.
  AppSettings::IndicatorSave()->SaveTimeSignal(IndicatorTimeType::duel_has_rival, duels.till_end);
}

void DuelsController::LoseClan() {
  Hint::Show(upperCase(JsonLocalization::Localize("Hint.no_clan")));
  DeleteClan(*_main);
  ResetAction();
}

void DuelsController::SetClicks(DuelsPopup& popup) {
  popup.SetClickBattle([this] { run(ClickBattle()); });
  popup.SetClickChangeRival([this](const Done& complete) { run(ClickChangeRival(complete)); });
  popup.SetClickSubHealth([this](const Done& complete) { run(ClickSubHealthRival(complete)); });
  popup.SetClickStats([this] { run(ClickDuelsStats(DuelsStatsPopup::StatType::current)); });
  popup.SetClickPrevousStats([this] { run(ClickDuelsStats(DuelsStatsPopup::StatType::prevous)); });
  popup.SetClickTop([this](TopType type, const TopReceiver& receiver) { run(ClickTop(type, receiver)); });
  popup.SetClickClan(ClanController::OnClickReviewClan);
  popup.SetClickShopBuy([this](AwardType type, const Done& complete) { run(OnClickBuyShop(type, complete)); });
  popup.SetClickTopReward(ClickTopReward);
  popup.SetClickProfile(MainController::OpenProfile);
  popup.CloseAction.add(this, [this](const Ref<Popup>&) { CallIfSet(_closePopupAction); });
}

Task<Ptr<DuelsPack>> DuelsController::GetActivityData() {
  auto answer = co_await RequestState(/*isSilent=*/false);
  auto window = PopupManager::Get<DuelsPopup>();
  if (answer && window) window->UpdateShop();
  co_return answer;
}

// Loads the battles of the current or the last duel, and lists them in a popup.
Task<> DuelsController::ClickDuelsStats(DuelsStatsPopup::StatType type) {
  auto answer = co_await DuelsStatsServerData::Request();
  if (!answer) co_return;

  auto popup = PopupManager::Open<DuelsStatsPopup>(/*isOnce=*/true);
  if (!popup) co_return;

  answer->SetFromDuels(Duels());  // copies the clan's name and emblem from the state of the duels
  popup->Init(_main, answer, type);
  bool isRunning = type == DuelsStatsPopup::StatType::current;
  int secondsLeft = isRunning ? Duels().TillEndTime() : 0;
  bool canFight = secondsLeft > 0 && Duels().HasRival();
  popup->ShowTimeLeft(secondsLeft);
  popup->ShowBattlesLeft(canFight ? Duels().attack_data->Left() : 0);
  popup->SetClickProfile(MainController::OpenProfile);
}

void DuelsController::ClickTopReward(TopType /*type*/, int season) {
  auto popup = PopupManager::Open<DuelsTopRewardPopup>(/*isOnce=*/true);
  if (popup) popup->Init(AppSettings::Global()->duels_season_top_awards, season);
}

// --- Battles ---

// Asks the server for the battle against the next rival. If the server allows it, closes all popups and starts the
// battle.
Task<> DuelsController::ClickBattle() {
  Loading loading;
  auto answer = co_await BattleDuelsPlayServerData::Request();
  bool isAllowed = HasBattle(answer);
  CallIfSet(_resultClickBattle, isAllowed);  // true closes the menu, and false loads it again
  if (!isAllowed) co_return;

  _closePopupAction = nullptr;  // must only run if the player closes the popup himself
  PopupManager::CloseAll();

  BattleResult = ::BattleResult::leave;  // until the battle sets another result
  InitDuelBattle(*answer->battle_data, IsRivalWeakened());
  co_await MainController::Instance().PvpBattleController().Initialization(answer);
}

void DuelsController::EndBattle(BattleAnswer resultClickBattle, Done closeAction) {
  Open(std::move(resultClickBattle), std::move(closeAction), [this] { ShowBattleResult(); });
}

// Shows the screen for a victory or a defeat. A player who has left the battle has lost it.
void DuelsController::ShowBattleResult() const {
  auto duels = DuelsServerData::Own();
  const auto& result = BattleResult;  // set by the battle; this field has the same name as its type
  bool hasWon = result == ::BattleResult::win;
  if (hasWon) {
    auto screen = PopupManager::Open<ScreenDuelsWinPopup>();
    if (screen) screen->Init(duels);
  } else {
    auto screen = PopupManager::Open<ScreenDuelsLostPopup>();
    if (screen) screen->Init(duels);
  }
}

// --- Purchases ---

// Replaces the next rival by another one. If that fails, `completeAction` doesn't run.
Task<> DuelsController::ClickChangeRival(Done completeAction) {
  auto answer = co_await DuelsRivalChangeServerData::Request();
  if (!answer) co_return;

  Duels().SetFromRivalChange(*answer);       // stores the new rival
  SetFromDuelsRivalChange(*_main, *answer);  // stores how many rubies the player has left
  if (completeAction) completeAction();
}

// Weakens the next rival, who then has less health and damage. `completeAction` always runs at the end.
Task<> DuelsController::ClickSubHealthRival(Done completeAction) {
  auto answer = co_await DuelsBuyWeakHdServerData::Request();
  bool isWeakened = answer && answer->done;
  if (isWeakened) {
    SetFromDuelsSubHealth(*_main, *answer);  // stores how many rubies the player has left
    Duels().SetFromSubHealth(*answer);       // stores that the rival is weakened
  }
  if (completeAction) completeAction();
}

// Buys a product for trophies. `completeAction` always runs at the end.
Task<> DuelsController::OnClickBuyShop(AwardType type, Done completeAction) {
  auto answer = co_await DuelsShopBuySendServerData::Request(make<DuelsShopBuyPost>(nameOf(type)));

  if (answer) {
    uint64_t spent = Spent(ResourceType::trophies, answer->trophies);  // before the state changes
    SetFromDuelsBuyShop(*_main, *answer, type);     // stores what the player has paid and got
    Duels().SetFromBuyShop(*answer, nameOf(type));  // stores how often he has bought this product
    Duels().SaveSoldOut();  // keeps on the device which products the player can't buy again in this season
    co_await ShowBought(type, answer, spent);
  }
  if (completeAction) completeAction();
}

// Reports a purchase to analytics, and shows the award screens. `spent` is the price in trophies.
Task<> DuelsController::ShowBought(AwardType type, Ptr<DuelsShopBuyPack> answer, uint64_t spent) {
  switch (type) {
    case AwardType::coins:
    case AwardType::ruby:
    case AwardType::gadget_tokens:
    case AwardType::equipment_tokens:
    case AwardType::gadget_tokens_gold:
    case AwardType::equipment_tokens_gold:
    case AwardType::tickets:
    case AwardType::clan_tokens: co_await ShowBoughtResource(type, answer->GetCountByType(type), spent); break;
    case AwardType::chest:
    case AwardType::gadget_random:
    case AwardType::equipment_random: co_await ShowBoughtItems(type, answer, spent); break;
    case AwardType::booster_random: co_await ShowBoughtBooster(answer, spent); break;
    case AwardType::tal_pcs: co_await ShowBoughtShards(_main, answer, spent); break;
    default: break;
  }
}

// --- The ends of duels and seasons ---

// Shows the result of `duel`. If `duel` contains none, shows the last result that the player hasn't seen yet.
Task<> DuelsController::DuelsFinishScreenTask(Ptr<DuelFinishedData> duel) {
  // Forget the pending result in any case. `duel` may contain the same one, which must not be shown twice.
  auto pendingResult = std::exchange(_pendingResult, nullptr);
  auto result = HasResult(duel) ? duel : pendingResult;
  if (!HasResult(result)) co_return;

  if (result->Status() == Finished::win) co_await ShowResult<DuelsFinishVictoryPopup>(result, _main);
  else co_await ShowResult<DuelsFinishDefeatPopup>(result, _main);
}

// Shows the clan's place in the season, and then the emblem that the clan has got for it, if any.
Task<> DuelsController::InitEndDuelSeasonPopupTask(Ptr<DuelSeasonFinishedData> result) {
  if (!result) co_return;
  co_await ShowResult<ScreenDuelsSeasonFinishPopup>(result);

  auto emblem = AppSettings::Global()->GetDuelEmblemByPlace(result->place);
  if (emblem == DuelEmblemType::none) co_return;

  auto season = make<DuelSeason>(DuelSeason{.season_id = result->season_id, .place = result->place});
  co_await ShowResult<ScreenDuelEmblemPopup>(season, emblem);
}
