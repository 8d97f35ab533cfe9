// The part of TowerController that downloads the tower's content, and handles the buttons in the tower's window:
// battles, keys, the amp for Sunday, and leaderboards. An amp (amplifier) adds damage to one element.
#include "game/map/tower/tower_controller.h"

#include "game/awards/award_controler.h"
#include "game/battle/battle_controller.h"
#include "game/clans/clan_controller.h"
#include "game/config/files/global_setting_data.h"
#include "game/config/text/localize_key.h"
#include "game/core/analytics/event_controller.h"
#include "game/core/content/load_path.h"
#include "game/map/tower/tower_battle_page.h"
#include "game/map/tower/tower_master_page.h"
#include "game/map/tower/tower_merges.h"
#include "game/map/tower/tower_popup.h"
#include "game/map/tower/tower_requests.h"
#include "game/map/tower/tower_select_popup.h"
#include "game/player/indicators/indicator_controller.h"
#include "game/player/main_pack.h"
#include "game/player/spent.h"
#include "game/pvp/tops/top_requests.h"
#include "game/pvp/tops/top_reward_popup.h"
#include "game/pvp/tops/tower_tops_page.h"
#include "game/shell/main_controller.h"
#include "game/ui/popups/open_window.h"
#include "game/ui/popups/shared_load.h"
#include "game/ui/widgets/hint.h"

namespace {
Task<Ptr<TopPack>> RequestTop(TopType type, TowerType tower) {
  if (type == TopType::tower_stones_week) return TowerClanTopSendServerData::Fetch(type);

  auto form = make<TowerTopPost>(TowerTopPost{.key = nameOf(type), .tower_id = static_cast<int32_t>(tower)});
  return TowerTopSendServerData::Request(form);
}

// Reports to analytics that the player has got keys, and how many rubies he has paid. Call this before the answer
// changes his state, because the price is the difference between his old rubies and those in the answer.
void ReportNewKeys(const TowerBuyKeyPack& answer, bool isBought, bool fromShop) {
  auto reason = isBought ? BattleCurrencyReason::buy : BattleCurrencyReason::free;
  auto rubies = isBought ? Spent(ResourceType::ruby, answer.ruby) : 0;
  ReportBattleCurrency(ResourceType::tower_keys, answer.keys_add, reason, fromShop ? "shop_popup" : "tower", rubies);
}

// Reports to analytics that the player has opened one of the tower's leaderboards.
void ReportTop(TopType type, const TopPack& top, const MainPack& main) {
  // `tower_stones_week` lists clans instead of players. Analytics knows this leaderboard as `clan_stones_week`.
  bool isClanTop = type == TopType::tower_stones_week;
  if (isClanTop) {
    Text clanId = main.HasClan() ? main.clan->id : "";
    ReportTopOpened("tower_", TopType::clan_stones_week, top, clanId);
  } else {
    ReportTopOpened("tower_", type, top, main.profile->id);
  }
}
}  // namespace

TowerController::TowerController()
    : _loadResourceTask(makeObject<SharedLoad<TowerResource>>()),
      _topPackages(makeObject<TopCache>([](TopType type) { return RequestTop(type, TowerType::none); })) {
  IndicatorController::IsAvailable.Tower = &TowerController::IsAvailable;
}
TowerController::~TowerController() = default;

// --- Content ---

void TowerController::Initialization(const Ptr<MainPack>& main) {
  _main = main;
  _isAvailable = main->profile->level >= GlobalSettingData::Instance()->tower_open_level;
  run(GetResourceTask());
}

Task<Ptr<TowerResource>> TowerController::GetResourceTask(Cancellation cancellation, Ptr<AddressableHandler> handler) {
  if (!_isAvailable) return ready(_loadResourceTask->Info());
  return _loadResourceTask->GetInfoTask(LoadPath::TOWER_RESOURCE, cancellation, handler);
}

// --- The window ---

// Opens the tower's window, or says at which level the tower opens.
Task<> TowerController::Open(std::function<void(bool)> resultClickBattle, Done closeAction) {
  if (_isAvailable) {
    _topPackages->Clear();
    _resultClickBattle = std::move(resultClickBattle);
    _closePopupAction = std::move(closeAction);
    co_await OpenTowerPopup();
  } else {
    Hint::Show(LocalizeKey::GetLockLevel(GlobalSettingData::Instance()->tower_open_level));
  }

  co_await AnnounceNewPath();
}

Task<> TowerController::OpenTowerPopup() {
  auto request = [this](bool isSilent) { return RequestState(isSilent); };
  auto fill = [this](TowerPopup& window, const Ptr<TowerPack>& tower) {
    Connect(window);
    window.Init(_main, *tower, _loadResourceTask->Info());
  };
  co_await OpenWindow<TowerPopup>(request, fill);
}

// Loads the player's state in the tower, and the tower's content. Returns null if one of them can't be loaded.
Task<Ptr<TowerPack>> TowerController::RequestState(bool isSilent) {
  auto answer = co_await TowerServerData::Request(isSilent);
  if (!answer || !answer->tower_data) co_return nullptr;

  _main->tower_data = answer->tower_data;
  auto resource = co_await GetResourceTask();
  if (!resource) co_return nullptr;
  co_return answer;
}

// Sets what the buttons of the window do.
void TowerController::Connect(TowerPopup& popup) {
  ConnectBattlePage(popup.BattlePage());
  ConnectPathPage(popup.MasterPage());
  ConnectTopsPage(popup.TopsPage());

  popup.CloseAction.add(this, [this](Ref<Popup>) {
    auto closeAction = std::exchange(_closePopupAction, {});
    if (closeAction) closeAction();
  });
}

void TowerController::ConnectBattlePage(TowerBattlePage& page) {
  page.SetClickBattle([this] { run(ClickBattle()); });
  page.SetClickCalendar([this] { ClickCalendar(); });
  page.SetClickSelectTower([this](Done refresh) { ClickSelectPopup(refresh); });
  page.SetClickBuyTowerKey(
      [this](ChestOpenType type, Done refresh) { run(ClickBuyTowerKey(type, refresh, /*fromShop=*/false)); });
}

void TowerController::ConnectPathPage(TowerMasterPage& page) {
  page.SetClickCollectPath(
      [this](int32_t line, int32_t level, Done refresh) { run(ClickCollectPath(line, level, refresh)); });
  page.SetClickCollectAll([this](Done refresh) { run(ClickCollectAll(refresh)); });
  page.SetClickReset([this](Done refresh) { run(ClickResetPath(refresh)); });
  page.SetEndTimePath([this](Done refresh) { run(EndTimePath(refresh)); });
}

void TowerController::ConnectTopsPage(TowerTopsPage& page) {
  page.SetClickTop(
      [this](TopType type, TowerType tower, TopReceiver receiver) { run(ClickTop(type, tower, receiver)); });
  page.SetClickAward(&ClickTopReward);
  page.SetClickProfile(MainController::OpenProfile);
  page.SetClickClan([](Text id) { ClanController::OnClickReviewClan(id); });
}

// Asks the server for the battle on the next level of the tower. If the server allows the battle, starts it.
Task<> TowerController::ClickBattle() {
  Loading loading;
  auto battle = co_await BattleSendServerData::Request(make<BattlePost>(BattleType::tower));
  _resultClickBattle(HasBattle(battle));
  if (!HasBattle(battle)) co_return;

  // Unlike Popup::Close(), this doesn't run the window's CloseAction, which would open popups of the main menu
  // during the battle.
  PopupManager::Close<TowerPopup>();

  int keys = GlobalSettingData::Instance()->tower_battle_keys;
  auto amp = static_cast<int32_t>(_main->tower_data->TowerType());
  battle->battle_data->SetBattleType(BattleType::tower, "tower", amp);
  battle->battle_data->SetBattleCost(ResourceType::tower_keys, keys);
  EventController::BattleCurrencyAction.report(ResourceType::tower_keys, BattleCurrencyReason::start_level, -keys,
                                               "tower");
  co_await MainController::Instance().BattleController().Initialization(battle);
}

// Gets today's free keys if `payment` is `free`, or buys keys if it is `ruby`. Then shows the award screen.
// `complete` doesn't run after a failed request, because nothing has changed.
Task<> TowerController::ClickBuyTowerKey(ChestOpenType payment, Done complete, bool fromShop) {
  auto form = make<TowerBuyKeyPost>(TowerBuyKeyPost{.currency = nameOf(payment)});
  auto answer = co_await TowerBuyKeySendServerData::Request(form);
  if (!answer) co_return;

  bool isBought = payment == ChestOpenType::ruby;
  ReportNewKeys(*answer, isBought, fromShop);
  SetFromBuyTowerKey(*_main, *answer);

  Prizes keys;
  if (answer->keys_add > 0) keys.push_back(make<AwardItem>(AwardType::tower_keys, answer->keys_add));
  co_await TakeAwards(keys, isBought ? CategoryType::buy : CategoryType::collect, ReasonType::tower_keys);
  if (complete) complete();
}

// --- The week ---

void TowerController::ClickCalendar() {
  if (auto popup = PopupManager::Open<TowerCalendarPopup>()) popup->Init(*_main, _loadResourceTask->Info());
}

// Opens the popup in which the player chooses the amp (amplifier) for Sunday. All other days have a fixed amp.
// `complete` runs when the popup closes.
void TowerController::ClickSelectPopup(Done complete) {
  auto popup = PopupManager::Open<TowerSelectPopup>();
  if (!popup) return;

  Done closePopup = [popup] {
    if (popup) popup->Close();
  };
  // Sends the choice to the server. The popup stays open if the request fails.
  auto choose = [this, closePopup](TowerType type) { run(ClickSelectTower(type, /*complete=*/closePopup)); };
  const auto& towerResource = _loadResourceTask->Info();  // contains the colours of the amps
  popup->Init(*_main, towerResource, choose);
  if (complete) popup->CloseAction.add(this, [complete](Ref<Popup>) { complete(); });
}

Task<> TowerController::ClickSelectTower(TowerType type, Done complete) {
  auto post = make<TowerSetSundayPost>(TowerSetSundayPost{.tower_id = static_cast<int32_t>(type)});
  auto answer = co_await TowerSetSundaySendServerData::Request(post);
  if (!answer) co_return;

  SetFromSelectTower(*_main, *answer, type);
  if (complete) complete();
}

// --- Leaderboards ---

// Loads a leaderboard, reports to analytics that it was opened, and passes it to `receiver`.
Task<> TowerController::ClickTop(TopType type, TowerType tower, std::function<void(Ptr<TopPack>)> receiver) {
  auto top = co_await GetTopByType(type, tower);
  if (!top) co_return;

  ReportTop(type, *top, *_main);
  receiver(top);
}

// Loads a leaderboard, or returns the cached one. The type `lvl_all` isn't cached, because it has a separate
// leaderboard for each `tower`.
Task<Ptr<TopPack>> TowerController::GetTopByType(TopType type, TowerType tower) {
  if (type == TopType::lvl_all) return RequestTop(type, tower);
  return _topPackages->Get(type);
}

void TowerController::ClickTopReward(TopType type) {
  const auto& global = *GlobalSettingData::Instance();
  if (type == TopType::tower_stones_week) TopRewardPopup::Open(global.clans_week_top_tower_stones_awards);
  else TopRewardPopup::Open(global.tower_week_top_awards);
}
