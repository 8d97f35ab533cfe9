// ArenaController opens the arena and handles what the player does there: battles, purchases and leaderboards. It
// caches the arena's state, and requests it again only after a change.
//
//   run(_arenaController->Open(startBattle, /*complete=*/{}));
#pragma once
#include "game/pvp/tops/top_cache.h"

class ArenaPopup;
struct ArenaPack;
struct MainPack;

class ArenaController : public Object {
 public:
  using Done = std::function<void()>;
  using BattleAction = std::function<void(Text)>;  // starts the battle against the rival with this id

  // Set this to true when the arena's state may have changed, for example after a battle. The next Open() then
  // requests the state again instead of using the cached one.
  static inline bool IsUpdate = false;

  ArenaController();

  // Opens ArenaPopup. If the player has no league yet, it opens ArenaStartFirst instead. `complete` runs when the
  // popup is open, or if it can't be opened.
  Task<> Open(BattleAction battleAction, Done complete);
  // Opens the screen before the battle against this rival.
  void OpenArenaPreloadBattle(const Text& id, const BattleAction& battleAction);

  // Replaces the rivals by new ones.
  Task<> OnClickReroll(ResourceType currency);
  // Purchases. `complete` always runs at the end, even if nothing was bought.
  static Task<> OnClickBuyRatinBooster(bool inBattle, Done complete);
  // "HD" means health and damage, of which the player gets more for the next battle.
  Task<> OnClickAddHD(Done complete);
  Task<> OnClickBuyShop(AwardType type, Done complete);

  // Loads a leaderboard and passes it to `complete`. If the server doesn't answer, `complete` doesn't run.
  Task<> OnClickTopPage(TopType type, TopReceiver complete);
  Task<Ptr<TopPack>> GetTopByType(TopType type) { return _topPackages->Get(type); }
  void ClearTops() { _topPackages->Clear(); }
  static void OnClickTopReward();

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
  void SetClicks(const BattleAction& battleAction);
  void ReportChangeOfRivals(ResourceType currency, uint64_t spent) const;

  // The time in gameClock.real at which the state becomes outdated: the end of the day or of the season.
  double _validUntil = 0;
  Ptr<MainPack> _main;
  Ref<ArenaPopup> _popup;
  Keep<TopCache> _topPackages;
};
