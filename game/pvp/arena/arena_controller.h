// The arena: rivals, leagues and a shop of its own. Keeps what the server last told of it, opens its screens and
// carries out whatever is asked for there.
#pragma once
#include "game/pvp/tops/top_cache.h"

class ArenaPopup;
struct ArenaPack;
struct MainPack;

class ArenaController : public Object {
 public:
  using Done = std::function<void()>;
  using BattleAction = std::function<void(Text)>;          // gets the rival's id

  static inline bool IsUpdate = false;                     // what is known of the arena is old

  ArenaController();

  // Its window, or the first battle for a player without a league. `complete` runs once that is open, or can't be.
  Task<> Open(BattleAction battleAction, Done complete);
  void OpenArenaPreloadBattle(const Text& id, const BattleAction& battleAction);
  Task<> OnClickReroll(ResourceType currency);
  // The completions of purchases run in any case.
  static Task<> OnClickBuyRatinBooster(bool inBattle, Done complete);
  Task<> OnClickAddHD(Done complete);
  Task<> OnClickBuyShop(AwardType type, Done complete);

  Task<> OnClickTopPage(TopType type, TopReceiver complete);
  Task<Ptr<TopPack>> GetTopByType(TopType type) { return _topPackages->Get(type); }
  void ClearTops() { _topPackages->Clear(); }
  static void OnClickTopReward();

  // How many fights the player has won and lost here, and how often he has changed his rivals: remembered on the
  // device.
  static int ArenaWin();
  static void ArenaWin(int count);
  static int ArenaLose();
  static void ArenaLose(int count);
  static int ArenaChangeRivals();

 private:
  Task<bool> Refresh();
  Task<Ptr<ArenaPack>> AskForState(bool isSilent);
  void OpenFirstBattle(const BattleAction& battleAction);
  void OpenWindow(const BattleAction& battleAction);
  void ReportChangeOfRivals(ResourceType currency, uint64_t spent) const;

  double _knownUntil = 0;                                  // the end of the day, or of the season
  Ptr<MainPack> _main;
  Ref<ArenaPopup> _popup;
  Keep<TopCache> _topPackages;
};
