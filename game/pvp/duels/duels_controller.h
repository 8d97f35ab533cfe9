// A duel is a fight between two clans. It lasts a day. The members of each clan fight against the heroes of the
// other one, and the clan with more victories wins.
//
// DuelsController opens DuelsPopup and handles what the player does there: battles, purchases, leaderboards. It
// also shows the results of battles, duels and seasons:
//
//   auto& duels = DuelsController::Instance();
//   duels.Initialization(main);                                  // the player's state has been loaded
//   duels.Open(resultClickBattle, closeAction, completeAction);  // the player opens the duels
//   duels.EndBattle(resultClickBattle, closeAction);             // the battle has ended
#pragma once
#include "game/core/singleton.h"
#include "game/events/event_info.h"
#include "game/pvp/duels/duels_stats_popup.h"
#include "game/pvp/tops/top_cache.h"

class DuelsPopup;
struct DuelFinishedData;
struct DuelSeasonFinishedData;
struct DuelsPack;
struct DuelsShopBuyPack;

// The templates of the duels: the banner, the place on the map, and the popups. They are downloaded before they
// are needed, like those of an event.
using DuelsResource = EventInfo;

class DuelsController : public Singleton<DuelsController> {
 public:
  using Done = std::function<void()>;
  using BattleAnswer = std::function<void(bool isAllowed)>;

  // The result of the last battle against another player. The battle sets it, and EndBattle shows it.
  // `::BattleResult` is the type, which has the same name.
  static inline ::BattleResult BattleResult = ::BattleResult::leave;
  // Runs when the server's answer shows that the player isn't in a clan any more.
  static inline Action<> ResetAction;

  DuelsController();

  // Returns whether the player is in a clan, and duels are switched on.
  static bool IsAvailable();
  // Stores the player's state, and downloads the templates of the duels. Call this whenever the state has been
  // loaded.
  void Initialization(const Ptr<MainPack>& main);
  // Forgets the result that hasn't been shown yet. Call this when another player signs in.
  void ForgetPlayer() { _pendingResult = nullptr; }
  // Returns the templates of the duels, and downloads them first if necessary. Returns null if the download
  // fails. If duels aren't available, downloads nothing.
  Task<Ptr<DuelsResource>> GetResourceTask(Cancellation cancellation = {}, Ptr<AddressableHandler> handler = nullptr);

  // Opens DuelsPopup. The callbacks run at these times:
  // - `resultClickBattle`: the server has allowed a battle (true) or refused it (false)
  // - `closeAction`: the player has closed the popup; it doesn't run if a battle closes the popup
  // - `completeAction`: the popup is open, or couldn't be opened
  void Open(BattleAnswer resultClickBattle, Done closeAction, Done completeAction);
  // Opens the popup after a battle, and shows the result of the battle above it.
  void EndBattle(BattleAnswer resultClickBattle, Done closeAction);
  // Requests the state of the duels again. This also stores the latest battles in SaveDuelActivityData, and updates
  // the shop of an open DuelsPopup.
  Task<Ptr<DuelsPack>> GetActivityData();

  // Shows the result of a duel, and waits until the player has closed it. If `duel` is null or contains no result,
  // shows the last result that the player hasn't seen yet. If he has seen all results, does nothing.
  Task<> DuelsFinishScreenTask(Ptr<DuelFinishedData> duel);
  // Shows the result of a season, and waits until the player has closed it. Does nothing if `result` is null.
  Task<> InitEndDuelSeasonPopupTask(Ptr<DuelSeasonFinishedData> result);

  // Buys a product for trophies. `completeAction` always runs at the end.
  Task<> OnClickBuyShop(AwardType type, Done completeAction);

 private:
  Task<> OpenPopup(Done completeAction);
  Task<Ptr<DuelsPack>> UpdateState(bool isPopupOpen);
  Task<Ptr<DuelsPack>> RequestState(bool isSilent);
  Task<> ShowPendingResult() { return DuelsFinishScreenTask(nullptr); }
  void SetIndicators() const;
  void LoseClan();
  void ShowBattleResult() const;

  // --- What the buttons of DuelsPopup do ---

  void SetClicks(DuelsPopup& popup);
  Task<> ClickBattle();
  Task<> ClickChangeRival(Done completeAction);
  Task<> ClickSubHealthRival(Done completeAction);  // "SubHealth": the player pays to weaken the next rival
  Task<> ClickDuelsStats(DuelsStatsPopup::StatType type);
  Task<> ClickTop(TopType type, TopReceiver completeAction) { completeAction(co_await GetTopByType(type)); }
  Task<Ptr<TopPack>> GetTopByType(TopType type) { return _topPackages->Get(type); }
  void ClearTop() { _topPackages->Clear(); }
  static void ClickTopReward(TopType type, int season);
  Task<> ShowBought(AwardType type, Ptr<DuelsShopBuyPack> answer, uint64_t spent);

  Ptr<MainPack> _main;
  // The result of a duel that hasn't been shown yet. It is stored here, because the server sends it only once.
  Ptr<DuelFinishedData> _pendingResult;
  BattleAnswer _resultClickBattle;
  Done _closePopupAction;
  Keep<TopCache> _topPackages;
  Keep<EventAsset> _resource = makeObject<EventAsset>();
};
