// Duels between clans: for a day the members of two clans attack each other, and the clan with more victories wins.
// This opens their window, answers its buttons, starts their battles and tells how a battle, a duel or a season has
// ended.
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

// Banner, place on the map and popups are downloaded like the look of an event.
using DuelsResource = EventInfo;

class DuelsController : public Singleton<DuelsController> {
 public:
  using Done = std::function<void()>;
  using BattleAnswer = std::function<void(bool hasBegun)>;

  static inline ::BattleResult BattleResult = ::BattleResult::leave;   // of the last battle against a player
  static inline Action<> ResetAction;                      // the server has said that the player is in no clan

  DuelsController();

  static bool IsAvailable();
  void Initialization(const Ptr<MainPack>& main);
  void ForgetPlayer() { _untoldResult = nullptr; }
  // None while duels aren't available, and when the download fails.
  Task<Ptr<DuelsResource>> GetResourceTask(Cancellation cancellation = {}, Ptr<AddressableHandler> handler = nullptr);

  // Opens the window. `completeAction` runs in any case, `closeAction` when the window closes.
  void Open(BattleAnswer resultClickBattle, Done closeAction, Done completeAction);
  // The same after a battle, with its result on top.
  void EndBattle(BattleAnswer resultClickBattle, Done closeAction);
  // Fetches the latest battles into their save.
  Task<Ptr<DuelsPack>> GetActivityData();

  // The results of a duel and of a season, when there are any; each ends when its screens have closed.
  Task<> DuelsFinishScreenTask(Ptr<DuelFinishedData> duel);
  Task<> InitEndDuelSeasonPopupTask(Ptr<DuelSeasonFinishedData> season);

  Task<> ClickBattle();
  Task<> ClickChangeRival(Done completeAction);
  Task<> ClickSubHealthRival(Done completeAction);
  Task<> ClickDuelsStats(DuelsStatsPopup::StatType type);
  Task<> OnClickBuyShop(AwardType type, Done completeAction);
  Task<> ClickTop(TopType type, TopReceiver completeAction) { completeAction(co_await GetTopByType(type)); }
  Task<Ptr<TopPack>> GetTopByType(TopType type) { return _topPackages->Get(type); }
  void ClearTop() { _topPackages->Clear(); }
  static void ClickTopReward(TopType type, int season);

 private:
  Task<> Opening(Done completeAction);
  Task<Ptr<DuelsPack>> AskForState(bool isSilent);
  Task<Ptr<DuelsPack>> Ask(bool isSilent);
  void SetIndicators() const;
  void SetClicks(DuelsPopup& popup);
  void LoseClan();
  void ShowBattleResult() const;
  Task<> ShowBought(AwardType type, Ptr<DuelsShopBuyPack> answer, uint64_t spent);

  Ptr<MainPack> _main;
  Ptr<DuelFinishedData> _untoldResult;  // it has come with the latest battles, and the server tells it only once
  BattleAnswer _resultClickBattle;
  Done _closePopupAction;
  Keep<TopCache> _topPackages;
  Keep<EventAsset> _resource = makeObject<EventAsset>();
};
