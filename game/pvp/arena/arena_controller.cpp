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
// Returns the last state of the arena that the server has sent.
ArenaPack& Arena() { return *ArenaServerData::Own(); }

// The keys under which the counters for analytics are saved on the device.
constexpr const char* winsKey = "ArenaWin";
constexpr const char* lossesKey = "ArenaLose";
constexpr const char* changesKey = "ArenaChangeRivals";

// Reports a purchase in the arena's shop to analytics. `kind` is the kind of the goods, such as "Boosters". `key`
// is the name of the bought one, such as "hammer". One of the two may be empty.
void ReportPurchase(const Text& kind, const Text& key, uint64_t amount, uint64_t spent) {
  EventController::VirtualCurrencyPayment.report(kind, key, amount, ResourceType::valor_marks, spent);
}

Task<> ShowBoughtChest(Ptr<ArenaShopBuyPack> answer, uint64_t spent) {
  if (answer->buy_data.empty()) co_return;

  // Analytics gets two events: the purchase of the chest, and its opening.
  ReportPurchase("Chest", nameOf(ChestType::arena), 1, spent);
  auto awards = answer->GetAwards();
  ChestOpening::Bought(ResourceType::valor_marks, spent).Report(nameOf(ChestType::arena), "arena", awards);
  co_await TakeAwards(awards, CategoryType::buy, ReasonType::valor_marks);
}

Task<> ShowBoughtBooster(Ptr<ArenaShopBuyPack> answer, uint64_t spent) {
  if (answer->buy_data.empty()) co_return;

  auto booster = answer->buy_data[0]->BoosterType();
  ReportPurchase("Boosters", nameOf(booster), 1, spent);
  co_await ShowBooster(booster, 1);
}

Task<> ShowBoughtTickets(uint64_t count, uint64_t spent) {
  ReportPurchase("tickets", /*key=*/"", count, spent);
  ReportBattleCurrency(ResourceType::tickets, count, BattleCurrencyReason::buy, "arena_shop", spent,
                       ResourceType::valor_marks);
  co_await ShowResource(AwardType::tickets, count);
}

// Reports a purchase in the arena's shop to analytics, and shows the award screen. `spent` is the price in valor
// marks. For coins and tokens, the report contains the number 1 (one purchase), and not how many coins or tokens it
// has brought.
Task<> ShowBought(AwardType type, Ptr<ArenaShopBuyPack> answer, uint64_t spent) {
  switch (type) {
    case AwardType::chest: co_await ShowBoughtChest(answer, spent); break;
    case AwardType::booster_random: co_await ShowBoughtBooster(answer, spent); break;
    case AwardType::coins:
      ReportPurchase("Coins", /*key=*/"", 1, spent);
      co_await ShowResource(type, answer->coins_add);
      break;
    case AwardType::ruby:
      ReportPurchase("Ruby", /*key=*/"", answer->ruby_add, spent);
      co_await ShowResource(type, answer->ruby_add);
      break;
    case AwardType::gadget_tokens_gold:
      ReportPurchase(/*kind=*/"", nameOf(type), 1, spent);
      co_await ShowResource(type, answer->gadget_tokens_gold_add);
      break;
    case AwardType::equipment_tokens_gold:
      ReportPurchase(/*kind=*/"", nameOf(type), 1, spent);
      co_await ShowResource(type, answer->equipment_tokens_gold_add);
      break;
    case AwardType::tickets: co_await ShowBoughtTickets(answer->tickets_add, spent); break;
    default: break;
  }
}

// Analytics counts how often the player has replaced his rivals.
void CountChangeOfRivals() {
  int changesBefore = ArenaController::ArenaChangeRivals();
  Preferences::current().setInt(changesKey, changesBefore + 1);
}

// Returns the results of the player's battles against his present rivals, in the form that analytics expects:
// "win:1/none:1/lose:1". Each rival has an entry of his own, so all numbers are 1.
Text ResultsAgainstRivals() {
  Text results;
  for (const auto& rival : Arena().Rivals) AppendTo(results, '/', nameOf(rival->ArenaResult()) + ":1");
  return results;
}

// Reports a bought rating booster to analytics. Call this before the answer changes the player's state, because
// Spent() computes the price from his old rubies and those that the answer leaves him.
void ReportBoughtRatingBooster(const ArenaBuyRatingBoosterPack& answer) {
  uint64_t spent = Spent(ResourceType::ruby, answer.ruby);
  EventController::VirtualCurrencyPayment.report("rating_booster", "", answer.rating_boosters_add, ResourceType::ruby,
                                                 spent);
}

// Reports to analytics that the player has bought more health and damage, either for rubies or by watching a video.
// Call this before the answer changes the player's state, because Spent() computes the price from his old rubies
// and those that the answer leaves him.
void ReportAddedHealth(const ArenaAddHealthPack& answer) {
  auto currency = AppSettings::Global()->ArenaHealtType();
  bool hasPaidRubies = currency == ResourceType::ruby;
  bool hasWatchedVideo = currency == ResourceType::ads;
  if (!hasPaidRubies && !hasWatchedVideo) return;

  uint64_t price = hasPaidRubies ? Spent(ResourceType::ruby, answer.ruby) : 1;  // 1 is for one video
  EventController::VirtualCurrencyPayment.report("Arena", "add_hd", 1, currency, price);
}
}  // namespace

int ArenaController::ArenaWin() { return Preferences::current().getInt(winsKey); }
void ArenaController::SetArenaWin(int count) { Preferences::current().setInt(winsKey, count); }
int ArenaController::ArenaLose() { return Preferences::current().getInt(lossesKey); }
void ArenaController::SetArenaLose(int count) { Preferences::current().setInt(lossesKey, count); }
int ArenaController::ArenaChangeRivals() { return Preferences::current().getInt(changesKey); }

ArenaController::ArenaController() : _topPackages(makeObject<TopCache>(&ArenaTopsSendServerData::Fetch)) {
  // Analytics adds the player's wins and losses to every event.
  GlobalStatData::ArenaResults = [] { return std::pair(ArenaWin(), ArenaLose()); };
}

// --- Opening ---

// Opens the arena. Its state is requested first if the cached one is out of date.
Task<> ArenaController::Open(BattleAction battleAction, Done complete) {
  _main = MainServerData::Own();

  bool mayHaveChanged = IsUpdate;  // true after a battle, for example
  bool isExpired = gameClock.real >= _validUntil;
  bool isUpToDate = !mayHaveChanged && !isExpired;
  if (!isUpToDate) isUpToDate = co_await Refresh();

  if (isUpToDate) {
    if (Arena().no_league) OpenFirstBattle(battleAction);  // the first victory brings the player into a league
    else OpenWindow(battleAction);
  }
  if (complete) complete();
}

// Requests the arena's state and shows a loading screen meanwhile. Returns false if the server doesn't answer.
Task<bool> ArenaController::Refresh() {
  Loading loading;
  ClearTops();  // a battle or a new season changes the leaderboards, too

  auto answer = co_await UpdateState(/*isSilent=*/false);
  if (!answer) co_return false;

  // Store that the player has entered the arena, so that no red dot invites him any more.
  IndicatorController::AddSave(IndicatorMainType::arena);
  co_return true;
}

// Requests the arena's state, and stores until when it is valid: the end of the day or of the season.
Task<Ptr<ArenaPack>> ArenaController::UpdateState(bool isSilent) {
  int oldSeason = Arena().season;
  auto answer = co_await ArenaServerData::Request(isSilent);
  // `IsUpdate` means that the state must be requested again. If this request has failed, Open() does that.
  IsUpdate = !answer;
  if (!answer) co_return nullptr;

  int secondsLeftToday = _main->profile->GetExpTime();
  _validUntil = gameClock.real + std::min(answer->season_exp, secondsLeftToday);
  SetFromArena(*_main, *answer);

  // In a new season, the player has new rivals. If ArenaStartBattlePopup is open, it still shows an old one.
  if (answer->season != oldSeason) PopupManager::Close<ArenaStartBattlePopup>();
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

// Opens ArenaPopup with the loaded state.
void ArenaController::OpenWindow(const BattleAction& battleAction) {
  _popup = PopupManager::Open<ArenaPopup>();
  if (!_popup) return;

  _popup->Init(ArenaServerData::Own(), _main);
  KeepPopupFresh();
  SetClicks(battleAction);
}

// Keeps the open popup up to date: each time the player's state has been loaded, requests the arena's state, too,
// and shows it. ArenaPopup can't show a player without a league, so it closes if the new state contains none.
void ArenaController::KeepPopupFresh() {
  auto ask = [this](bool isSilent) { return UpdateState(isSilent); };
  auto fill = [this](ArenaPopup& popup, const Ptr<ArenaPack>& arena) {
    if (arena->no_league) popup.Close();
    else popup.Init(arena, _main);
  };
  KeepFresh(_popup, ask, fill);
}

// Sets what the buttons of the popup do.
void ArenaController::SetClicks(const BattleAction& battleAction) {
  _popup->SetClickBattle([this, battleAction](const Text& id) { OpenArenaPreloadBattle(id, battleAction); });
  _popup->SetClickReroll([this](ResourceType currency) { run(OnClickReroll(currency)); });
  _popup->SetClickBuyTickets([](ResourceType currency, const Done& complete) {
    run(ShopController::Instance().OnClickBuyTickets(currency, complete, /*isShop=*/false));
  });
  _popup->SetClickBuyRatinBooster(
      [](bool inBattle, const Done& complete) { run(OnClickBuyRatinBooster(inBattle, complete)); });
  _popup->SetClickShopBuy([this](AwardType type, const Done& complete) { run(OnClickBuyShop(type, complete)); });
  _popup->SetClickTop([this](TopType type, const TopReceiver& receiver) { run(OnClickTopPage(type, receiver)); });
  _popup->SetClickProfile(MainController::OpenProfile);
  _popup->SetClickTopReward(OnClickTopReward);
}

// Opens the popup before a battle. From there, the player can start it or look at the rival's hero.
void ArenaController::OpenArenaPreloadBattle(const Text& id, const BattleAction& battleAction) {
  bool isRivalKnown = Arena().GetRivalById(id) != nullptr;
  if (!isRivalKnown) return;

  auto popup = PopupManager::Open<ArenaStartBattlePopup>();
  if (!popup) return;

  popup->Init(_main, ArenaServerData::Own(), id);
  popup->SetClickBattle([battleAction, id] { battleAction(id); });
  popup->SetClickCompare([id] { MainController::OpenProfile(id); });
  // "HD" stands for health and damage.
  popup->SetClickAddHealth([this](const Done& complete) { run(OnClickAddHD(complete)); });
}

// --- Purchases ---

// Replaces the rivals, for free or for rubies, and loads the new ones.
Task<> ArenaController::OnClickReroll(ResourceType currency) {
  auto answer = co_await ArenaChangeRivalsSendServerData::Request(make<ArenaChangeRivalsPost>(nameOf(currency)));
  if (!answer || !answer->done) co_return;

  CountChangeOfRivals();
  ReportChangeOfRivals(currency, *answer);  // before the updates, because it needs the old rubies and rivals
  SetFromChangeRival(*_main, *answer);

  auto arena = co_await UpdateState(/*isSilent=*/false);  // contains the new rivals
  if (arena && _popup) _popup->UpdateChangeRival(arena);
}

// Reports to analytics that the player has replaced his rivals, and what he has paid for that.
void ArenaController::ReportChangeOfRivals(ResourceType currency, const ArenaChangeRivalsPack& answer) const {
  bool hasPaidRubies = currency == ResourceType::ruby;
  uint64_t spent = hasPaidRubies ? Spent(ResourceType::ruby, answer.ruby) : 0;
  EventController::VirtualCurrencyPayment.report("Arena", "change_rivals", 1, currency, spent);

  int changesUntilNow = ArenaChangeRivals();
  PvpChangeEnemyStatData change(ResultsAgainstRivals(), changesUntilNow);
  change.SetSpendRuby(spent);
  EventController::PvpChangeEnemyAction(change);
}

// Buys a rating booster for rubies. `inBattle` is true if the player buys the booster on the victory screen. The
// booster then counts for the battle that he has just won. `complete` always runs at the end.
Task<> ArenaController::OnClickBuyRatinBooster(bool inBattle, Done complete) {
  auto post = make<ArenaBuyRatingBoosterPost>(inBattle ? 1 : 0);
  auto answer = co_await ArenaBuyRatingBoosterSendServerData::Request(post);

  if (answer) {
    ReportBoughtRatingBooster(*answer);  // before the update, because it needs the old rubies
    SetFromArenaBuyRatingBooster(*MainServerData::Own(), *answer, inBattle);
    co_await ShowResource(AwardType::rating_booster, answer->rating_boosters_add);
  }
  if (complete) complete();
}

// Buys more health and damage ("HD") for the player's next battle in the arena. `complete` always runs at the
// end.
Task<> ArenaController::OnClickAddHD(Done complete) {
  auto answer = co_await ArenaAddHealthData::Request();

  if (answer && answer->done) {
    ReportAddedHealth(*answer);              // before the update, because it needs the old rubies
    SetFromArenaAddHealth(*_main, *answer);  // stores how many rubies the player has left
    Arena().SetFromAddHealth(*answer);       // stores that the player has more health and damage now
  }
  if (complete) complete();
}

// Buys a product for valor marks. `complete` always runs at the end.
Task<> ArenaController::OnClickBuyShop(AwardType type, Done complete) {
  auto answer = co_await ArenaShopBuySendServerData::Request(make<ArenaShopBuyPost>(nameOf(type)));

  if (answer) {
    uint64_t spent = Spent(ResourceType::valor_marks, answer->valor_marks);  // before the state changes
    SetFromArenaBuyShop(*_main, *answer);  // stores what the player has paid and got
    Arena().SetFromArenaBuyShop(*answer, nameOf(type));  // stores how often he has bought this product
    QuestController::Instance().ClearData();  // one of the quests counts the valor marks that the player spends
    co_await ShowBought(type, answer, spent);
  }
  if (complete) complete();
}

// --- Leaderboards ---

// Loads a leaderboard and passes it to `complete`. If the server doesn't answer, `complete` doesn't run.
Task<> ArenaController::OnClickTopPage(TopType type, TopReceiver complete) {
  auto pack = co_await GetTopByType(type);
  if (!pack) co_return;

  ReportTopOpened("pvp_", type, *pack, _main->profile->id);
  complete(pack);
}

void ArenaController::OnClickTopReward() { TopRewardPopup::Open(AppSettings::Global()->arena_week_top_awards); }
