#include "game/pvp/arena/arena_controller.h"

#include "engine/files/preferences.h"
#include "game/awards/award_controler.h"
#include "game/awards/chest_opening.h"
#include "game/config/app_settings.h"
#include "game/core/analytics/event_controller.h"
#include "game/core/append_to.h"
#include "game/player/global_stat_data.h"
#include "game/player/indicators/indicator_controller.h"
#include "game/player/main_server_data.h"
#include "game/player/spent.h"
#include "game/progress/quests/quest_controller.h"
#include "game/pvp/arena/arena_popup.h"
#include "game/pvp/arena/arena_server_data.h"
#include "game/pvp/arena/arena_start_popups.h"
#include "game/pvp/pvp_merges.h"
#include "game/pvp/tops/top_requests.h"
#include "game/pvp/tops/top_reward_popup.h"
#include "game/shell/main_controller.h"
#include "game/shop/shop_controller.h"
#include "game/ui/popups/open_window.h"

namespace {
ArenaPack& Arena() { return *ArenaServerData::Own(); }

constexpr const char *winsKey = "ArenaWin", *lossesKey = "ArenaLose", *changesKey = "ArenaChangeRivals";

Task<> ShowChest(Ptr<ArenaShopBuyPack> answer, uint64_t spent) {
  auto awards = answer->GetAwards();
  ChestOpening::Bought(ResourceType::valor_marks, spent).Report(nameOf(ChestType::arena), "arena", awards);
  return TakeAwards(awards, CategoryType::buy, ReasonType::valor_marks);
}

// Reports the goods and shows them.
Task<> ShowBought(AwardType type, Ptr<ArenaShopBuyPack> answer, uint64_t spent) {
  auto report = [spent](const Text& kind, const Text& key, uint64_t amount) {
    EventController::VirtualCurrencyPayment.report(kind, key, amount, ResourceType::valor_marks, spent);
  };
  switch (type) {
    case AwardType::chest:
      if (answer->buy_data.empty()) break;
      report("Chest", nameOf(ChestType::arena), 1);
      co_return co_await ShowChest(answer, spent);
    case AwardType::coins: report("Coins", "", 1); co_return co_await ShowResource(type, answer->coins_add);
    case AwardType::ruby: report("Ruby", "", answer->ruby_add); co_return co_await ShowResource(type, answer->ruby_add);
    case AwardType::gadget_tokens_gold:
      report("", nameOf(type), 1);
      co_return co_await ShowResource(type, answer->gadget_tokens_gold_add);
    case AwardType::equipment_tokens_gold:
      report("", nameOf(type), 1);
      co_return co_await ShowResource(type, answer->equipment_tokens_gold_add);
    case AwardType::tickets:
      report("tickets", "", answer->tickets_add);
      ReportBattleCurrency(ResourceType::tickets, answer->tickets_add, BattleCurrencyReason::buy, "arena_shop", spent,
                           ResourceType::valor_marks);
      co_return co_await ShowResource(type, answer->tickets_add);
    case AwardType::booster_random:
      if (answer->buy_data.empty()) break;
      report("Boosters", nameOf(answer->buy_data[0]->BoosterType()), 1);
      co_return co_await ShowBooster(answer->buy_data[0]->BoosterType(), 1);
    default: break;
  }
}
}  // namespace

int ArenaController::ArenaWin() { return Preferences::current().getInt(winsKey); }
void ArenaController::ArenaWin(int count) { Preferences::current().setInt(winsKey, count); }
int ArenaController::ArenaLose() { return Preferences::current().getInt(lossesKey); }
void ArenaController::ArenaLose(int count) { Preferences::current().setInt(lossesKey, count); }
int ArenaController::ArenaChangeRivals() { return Preferences::current().getInt(changesKey); }

ArenaController::ArenaController() : _topPackages(makeObject<TopCache>(&ArenaTopsSendServerData::Fetch)) {
  GlobalStatData::ArenaResults = [] { return std::pair(ArenaWin(), ArenaLose()); };
}

// --- Opening ---

Task<> ArenaController::Open(BattleAction battleAction, Done complete) {
  _main = MainServerData::Own();
  bool isKnown = !IsUpdate && gameClock.real < _knownUntil;
  if (!isKnown) isKnown = co_await Refresh();
  if (isKnown && Arena().no_league) OpenFirstBattle(battleAction);
  else if (isKnown) OpenWindow(battleAction);
  if (complete) complete();
}

Task<bool> ArenaController::Refresh() {
  Loading loading;
  ClearTops();
  if (!co_await AskForState(false)) co_return false;
  IndicatorController::AddSave(IndicatorMainType::arena);
  co_return true;
}

Task<Ptr<ArenaPack>> ArenaController::AskForState(bool isSilent) {
  int season = Arena().season;
  auto answer = co_await ArenaServerData::Request(isSilent);
  IsUpdate = !answer;
  if (!answer) co_return nullptr;
  _knownUntil = gameClock.real + std::min(answer->season_exp, _main->profile->GetExpTime());
  SetFromArena(*_main, *answer);
  if (answer->season != season) PopupManager::Close<ArenaStartBattlePopup>();        // a new one has other rivals
  co_return answer;
}

void ArenaController::OpenFirstBattle(const BattleAction& battleAction) {
  auto popup = PopupManager::Open<ArenaStartFirst>();
  if (!popup) return;
  popup->Init(*_main);
  popup->SetClickBattle([battleAction] {
    PopupManager::Close<ArenaStartFirst>();
    battleAction(AppSettings::Global()->ArenaMasterId());
  });
}

void ArenaController::OpenWindow(const BattleAction& battleAction) {
  _popup = PopupManager::Open<ArenaPopup>();
  if (!_popup) return;
  _popup->Init(ArenaServerData::Own(), _main);
  auto refill = [this](ArenaPopup& popup, const Ptr<ArenaPack>& arena) {
    arena->no_league ? popup.Close() : popup.Init(arena, _main);
  };
  KeepFresh(_popup, [this](bool isSilent) { return AskForState(isSilent); }, refill);
  _popup->SetClickBattle([this, battleAction](const Text& id) { OpenArenaPreloadBattle(id, battleAction); });
  _popup->SetClickReroll([this](ResourceType currency) { run(OnClickReroll(currency)); });
  _popup->SetClickBuyTickets([](ResourceType currency, const Done& complete) {
    run(ShopController::Instance().OnClickBuyTickets(currency, complete, false));
  });
  _popup->SetClickBuyRatinBooster(
      [](bool inBattle, const Done& complete) { run(OnClickBuyRatinBooster(inBattle, complete)); });
  _popup->SetClickShopBuy([this](AwardType type, const Done& complete) { run(OnClickBuyShop(type, complete)); });
  _popup->SetClickTop([this](TopType type, const TopReceiver& receiver) { run(OnClickTopPage(type, receiver)); });
  _popup->SetClickProfile(MainController::OpenProfile);
  _popup->SetClickTopReward(OnClickTopReward);
}

void ArenaController::OpenArenaPreloadBattle(const Text& id, const BattleAction& battleAction) {
  auto popup = Arena().GetRivalById(id) ? PopupManager::Open<ArenaStartBattlePopup>() : nullptr;
  if (!popup) return;
  popup->Init(_main, ArenaServerData::Own(), id);
  popup->SetClickBattle([battleAction, id] { battleAction(id); });
  popup->SetClickCompare([id] { MainController::OpenProfile(id); });
  popup->SetClickAddHealth([this](const Done& complete) { run(OnClickAddHD(complete)); });
}

// --- Purchases ---

Task<> ArenaController::OnClickReroll(ResourceType currency) {
  auto answer = co_await ArenaChangeRivalsSendServerData::Request(make<ArenaChangeRivalsPost>(nameOf(currency)));
  if (!answer || !answer->done) co_return;
  Preferences::current().setInt(changesKey, ArenaChangeRivals() + 1);
  ReportChangeOfRivals(currency, currency == ResourceType::ruby ? Spent(ResourceType::ruby, answer->ruby) : 0);
  SetFromChangeRival(*_main, *answer);
  auto arena = co_await AskForState(false);
  if (arena && _popup) _popup->UpdateChangeRival(arena);
}

void ArenaController::ReportChangeOfRivals(ResourceType currency, uint64_t spent) const {
  EventController::VirtualCurrencyPayment.report("Arena", "change_rivals", 1, currency, spent);
  Text state;
  for (const auto& rival : Arena().Rivals) AppendTo(state, '/', nameOf(rival->ArenaResult()) + ":1");
  PvpChangeEnemyStatData change(state, ArenaChangeRivals());
  change.SetSpendRuby(spent);
  EventController::PvpChangeEnemyAction(change);
}

Task<> ArenaController::OnClickBuyRatinBooster(bool inBattle, Done complete) {
  if (auto answer =
          co_await ArenaBuyRatingBoosterSendServerData::Request(make<ArenaBuyRatingBoosterPost>(inBattle ? 1 : 0))) {
    auto& main = *MainServerData::Own();
    EventController::VirtualCurrencyPayment.report("rating_booster", "", answer->rating_boosters_add,
                                                   ResourceType::ruby, Spent(ResourceType::ruby, answer->ruby));
    SetFromArenaBuyRatingBooster(main, *answer, inBattle);
    co_await ShowResource(AwardType::rating_booster, answer->rating_boosters_add);
  }
  if (complete) complete();
}

Task<> ArenaController::OnClickAddHD(Done complete) {
  auto answer = co_await ArenaAddHealthData::Request();
  if (answer && answer->done) {
    auto currency = AppSettings::Global()->ArenaHealtType();
    auto price = currency == ResourceType::ruby ? Spent(ResourceType::ruby, answer->ruby) : 1;
    if (currency == ResourceType::ruby || currency == ResourceType::ads)
      EventController::VirtualCurrencyPayment.report("Arena", "add_hd", 1, currency, price);
    SetFromArenaAddHealth(*_main, *answer);
    Arena().SetFromAddHealth(*answer);
  }
  if (complete) complete();
}

Task<> ArenaController::OnClickBuyShop(AwardType type, Done complete) {
  if (auto answer = co_await ArenaShopBuySendServerData::Request(make<ArenaShopBuyPost>(nameOf(type)))) {
    auto spent = Spent(ResourceType::valor_marks, answer->valor_marks);
    SetFromArenaBuyShop(*_main, *answer);
    Arena().SetFromArenaBuyShop(*answer, nameOf(type));
    QuestController::Instance().ClearData();     // a quest counts the medals spent
    co_await ShowBought(type, answer, spent);
  }
  if (complete) complete();
}

// --- Leaderboards ---

Task<> ArenaController::OnClickTopPage(TopType type, TopReceiver complete) {
  auto pack = co_await GetTopByType(type);
  if (!pack) co_return;
  ReportTopOpened("pvp_", type, *pack, _main->profile->id);
  complete(pack);
}

void ArenaController::OnClickTopReward() { TopRewardPopup::Open(AppSettings::Global()->arena_week_top_awards); }
