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

DuelsPack& Duels() { return *DuelsServerData::Own(); }

bool HasResult(const Ptr<DuelFinishedData>& duel) { return duel && duel->Status() != Finished::none; }

template <class Screen, class... Args>
Task<> Announce(Args... args) {
  co_await DuelsController::Instance().GetResourceTask();
  auto screen = PopupManager::Open<Screen>(true);
  if (!screen) co_return;
  screen->Init(args...);
  co_await screen->CloseTask();
}

void Report(const Text& kind, const Text& key, uint64_t amount, uint64_t spent) {
  EventController::VirtualCurrencyPayment.report(kind, key, amount, ResourceType::trophies, spent);
}

Task<> ShowItems(AwardType type, Ptr<DuelsShopBuyPack> answer, uint64_t spent) {
  if (answer->buy_data.empty()) co_return;
  auto awards = answer->GetAwards();
  Report("Chest", nameOf(ChestType::warrior), 1, spent);
  if (type == AwardType::chest)
    ChestOpening::Bought(ResourceType::trophies, spent).Report(nameOf(ChestType::warrior), "duels", awards);
  ShopController::Instance().Clear();
  co_await TakeAwards(awards, CategoryType::buy, ReasonType::duels_trophies);
}

// The merge has added the talent points that they fill up.
Task<> ShowShards(Ptr<MainPack> main, Ptr<DuelsShopBuyPack> answer, uint64_t spent) {
  auto count = DuelsShopBuyPack::ConfiguredCount(AwardType::tal_pcs);
  List<Ptr<AwardItem>> awards;
  if (count) awards.push_back(make<AwardItem>(AwardType::tal_pcs, count));
  if (auto points = answer->talent_points_add)
    awards.emplace_back(make<AwardItem>(AwardType::talent_pts, points))->IsHowSubResource = true;
  if (count) Report(nameOf(AwardType::tal_pcs), "", count, spent);
  main->SetAwards(awards, CategoryType::buy, ReasonType::duels_trophies);
  main->SetResource(ResourceType::tal_pcs, static_cast<int64_t>(answer->tal_pcs), CategoryType::none, ReasonType::none);
  return TakeAwards(awards, CategoryType::buy, ReasonType::duels_trophies);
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
  run(GetResourceTask());
}

Task<Ptr<DuelsResource>> DuelsController::GetResourceTask(Cancellation cancellation, Ptr<AddressableHandler> handler) {
  if (!IsAvailable()) co_return _resource->Info();
  co_return co_await _resource->GetInfoTask(LoadPath::DUEL_RESOURCE, cancellation, handler);
}

// --- The window ---

void DuelsController::Open(BattleAnswer resultClickBattle, Done closeAction, Done completeAction) {
  _resultClickBattle = std::move(resultClickBattle);
  _closePopupAction = std::move(closeAction);
  run(Opening(std::move(completeAction)));
}

Task<> DuelsController::Opening(Done completeAction) {
  auto ask = [this](bool isSilent) { return AskForState(isSilent); };
  auto fill = [this](DuelsPopup& window, const Ptr<DuelsPack>& duels) {
    SetClicks(window);
    window.Init(_main, duels);
  };
  if (co_await OpenWindow<DuelsPopup>(ask, fill)) co_await DuelsFinishScreenTask({});
  CallIfSet(completeAction);
}

// None without a clan.
Task<Ptr<DuelsPack>> DuelsController::AskForState(bool isSilent) {
  auto answer = co_await Ask(isSilent);
  if (!answer) co_return nullptr;
  ClearTop();
  SetFromDuelsData(*_main, *answer);
  SetIndicators();
  if (answer->not_in_clan) {
    LoseClan();
    co_return nullptr;
  }
  co_await GetResourceTask();
  if (isSilent) co_await DuelsFinishScreenTask({});
  co_return answer;
}

Task<Ptr<DuelsPack>> DuelsController::Ask(bool isSilent) {
  auto answer = co_await DuelsServerData::Request(isSilent);
  if (answer && HasResult(answer->duel_finished)) _untoldResult = answer->duel_finished;
  co_return answer;
}

// With nobody left to attack, the red dot stays dark until the duel is over.
void DuelsController::SetIndicators() const {
  if (Duels().Status() != DuelStatus::run || Duels().HasRival() || Duels().TillEndTime() < 1) return;
  AppSettings::IndicatorSave()->SaveTimeSignal(IndicatorTimeType::duel_has_rival, Duels().till_end);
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
  auto answer = co_await Ask(false);
  if (auto window = PopupManager::Get<DuelsPopup>(); answer && window) window->UpdateShop();
  co_return answer;
}

Task<> DuelsController::ClickDuelsStats(DuelsStatsPopup::StatType type) {
  auto answer = co_await DuelsStatsServerData::Request();
  auto popup = answer ? PopupManager::Open<DuelsStatsPopup>(true) : nullptr;
  if (!popup) co_return;
  answer->SetFromDuels(Duels());
  popup->Init(_main, answer, type);
  popup->SetClickProfile(MainController::OpenProfile);
}

void DuelsController::ClickTopReward(TopType /*type*/, int season) {
  if (auto popup = PopupManager::Open<DuelsTopRewardPopup>(true))
    popup->Init(AppSettings::Global()->duels_season_top_awards, season);
}

// --- Battles ---

Task<> DuelsController::ClickBattle() {
  Loading loading;
  auto answer = co_await BattleDuelsPlayServerData::Request();
  CallIfSet(_resultClickBattle, HasBattle(answer));
  if (!HasBattle(answer)) co_return;
  _closePopupAction = nullptr;
  PopupManager::CloseAll();
  BattleResult = ::BattleResult::leave;
  answer->battle_data->SetBattleType(BattleType::duel, "duels", 0);
  if (Duels().attack_data && Duels().attack_data->IsSubHD())
    answer->battle_data->SetStartBooster(
        fmt::format("{0}_weaking_hp,{0}_weaking_damage", AppSettings::Global()->duels_weaking_hd_prcnt));
  co_await MainController::Instance().PvpBattleController().Initialization(answer);
}

void DuelsController::EndBattle(BattleAnswer resultClickBattle, Done closeAction) {
  Open(std::move(resultClickBattle), std::move(closeAction), [this] { ShowBattleResult(); });
}

void DuelsController::ShowBattleResult() const {
  if (BattleResult == ::BattleResult::win) {
    if (auto screen = PopupManager::Open<ScreenDuelsWinPopup>()) screen->Init(DuelsServerData::Own());
  } else if (auto screen = PopupManager::Open<ScreenDuelsLostPopup>()) {
    screen->Init(DuelsServerData::Own());
  }
}

// --- Purchases ---

Task<> DuelsController::ClickChangeRival(Done completeAction) {
  auto answer = co_await DuelsRivalChangeServerData::Request();
  if (!answer) co_return;
  Duels().SetFromRivalChange(*answer);
  SetFromDuelsRivalChange(*_main, *answer);
  if (completeAction) completeAction();
}

Task<> DuelsController::ClickSubHealthRival(Done completeAction) {
  auto answer = co_await DuelsBuyWeakHdServerData::Request();
  if (answer && answer->done) {
    SetFromDuelsSubHealth(*_main, *answer);
    Duels().SetFromSubHealth(*answer);
  }
  if (completeAction) completeAction();
}

Task<> DuelsController::OnClickBuyShop(AwardType type, Done completeAction) {
  if (auto answer = co_await DuelsShopBuySendServerData::Request(make<DuelsShopBuyPost>(nameOf(type)))) {
    auto spent = Spent(ResourceType::trophies, answer->trophies);
    SetFromDuelsBuyShop(*_main, *answer, type);
    Duels().SetFromBuyShop(*answer, nameOf(type));
    Duels().SaveSoldOut();
    co_await ShowBought(type, answer, spent);
  }
  if (completeAction) completeAction();
}

// Reports the goods and shows them.
Task<> DuelsController::ShowBought(AwardType type, Ptr<DuelsShopBuyPack> answer, uint64_t spent) {
  switch (type) {
    case AwardType::coins:
    case AwardType::ruby:
    case AwardType::gadget_tokens:
    case AwardType::equipment_tokens:
    case AwardType::gadget_tokens_gold:
    case AwardType::equipment_tokens_gold:
    case AwardType::tickets:
    case AwardType::clan_tokens:
      Report(nameOf(type), "", answer->GetCountByType(type), spent);
      co_return co_await ShowResource(type, answer->GetCountByType(type));
    case AwardType::chest:
    case AwardType::gadget_random:
    case AwardType::equipment_random: co_return co_await ShowItems(type, answer, spent);
    case AwardType::booster_random:
      if (answer->buy_data.empty()) break;
      Report("Boosters", nameOf(answer->buy_data[0]->BoosterType()), 1, spent);
      co_return co_await ShowBooster(answer->buy_data[0]->BoosterType(), 1);
    case AwardType::tal_pcs: co_return co_await ShowShards(_main, answer, spent);
    default: break;
  }
}

// --- The ends of duels and seasons ---

Task<> DuelsController::DuelsFinishScreenTask(Ptr<DuelFinishedData> duel) {
  if (auto untold = std::exchange(_untoldResult, nullptr); !HasResult(duel)) duel = untold;
  if (!HasResult(duel)) co_return;
  if (duel->Status() == Finished::win) co_await Announce<DuelsFinishVictoryPopup>(duel, _main);
  else co_await Announce<DuelsFinishDefeatPopup>(duel, _main);
}

Task<> DuelsController::InitEndDuelSeasonPopupTask(Ptr<DuelSeasonFinishedData> season) {
  if (!season) co_return;
  co_await Announce<ScreenDuelsSeasonFinishPopup>(season);
  auto emblem = AppSettings::Global()->GetDuelEmblemByPlace(season->place);
  if (emblem == DuelEmblemType::none) co_return;
  co_await Announce<ScreenDuelEmblemPopup>(
      make<DuelSeason>(DuelSeason{.season_id = season->season_id, .place = season->place}), emblem);
}
