// ArenaController opens the arena and handles what the player does there: battles, purchases and leaderboards. It
// caches the arena's state, and requests it again only after a change.
//
//   run(_arenaController->Open(startBattle, /*complete=*/{}));
#pragma once
#include "game/pvp/tops/top_cache.h"

class ArenaPopup;
struct ArenaChangeRivalsPack;
struct ArenaPack;
struct MainPack;

class ArenaController : public Object {
 public:
  using Done = std::function<void()>;
  using BattleAction = std::function<void(Text rivalId)>;  // starts the battle against this rival

  // Set this to true when the arena's state may have changed, for example after a battle. The next Open() then
  // requests the state again instead of using the cached one.
  static inline bool IsUpdate = false;

  ArenaController();

  // Opens ArenaPopup. If the player has no league yet, it opens ArenaStartFirst instead. `complete` runs when the
  // popup is open, or if it can't be opened.
  Task<> Open(BattleAction battleAction, Done complete);
  // Buys a rating booster, which adds rating for a won battle. `inBattle` is true if the player buys it on the
  // victory screen. `complete` always runs at the end, even if nothing was bought.
  static Task<> OnClickBuyRatinBooster(bool inBattle, Done complete);
  // Removes the leaderboards from the cache.
  void ClearTops() { _topPackages->Clear(); }

  // Counters for analytics, which are saved on the device: won battles, lost battles, and changes of the rivals.
  static int ArenaWin();
  static void SetArenaWin(int count);
  static int ArenaLose();
  static void SetArenaLose(int count);
  static int ArenaChangeRivals();

 private:
  Task<bool> Refresh();
  Task<Ptr<ArenaPack>> UpdateState(bool isSilent);
  void OpenFirstBattle(const BattleAction& battleAction);
  void OpenWindow(const BattleAction& battleAction);
  void KeepPopupFresh();

  // --- What the buttons of ArenaPopup do ---

  void SetClicks(const BattleAction& battleAction);
  void OpenArenaPreloadBattle(const Text& id, const BattleAction& battleAction);  // the screen before the battle
  Task<> OnClickReroll(ResourceType currency);                                    // replaces the rivals
  void ReportChangeOfRivals(ResourceType currency, const ArenaChangeRivalsPack& answer) const;
  Task<> OnClickAddHD(Done complete);  // buys more health and damage ("HD") for the next battle
  Task<> OnClickBuyShop(AwardType type, Done complete);
  Task<> OnClickTopPage(TopType type, TopReceiver complete);
  Task<Ptr<TopPack>> GetTopByType(TopType type) { return _topPackages->Get(type); }
  static void OnClickTopReward();

  // The time in gameClock.real at which the state becomes outdated: the end of the day or of the season.
  double _validUntil = 0;
  Ptr<MainPack> _main;
  Ref<ArenaPopup> _popup;
  Keep<TopCache> _topPackages;
};
