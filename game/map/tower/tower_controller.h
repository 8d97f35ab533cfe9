// Controls the tower, a game mode in which each victory leads the player one level up. On the screen, the tower is
// a lighthouse.
//
// Each day of the week has its own amp (amplifier), which adds damage to the figures of one element. A battle in
// the tower costs keys. A victory gives a box with stones that raise the level of today's amp, and with perks and
// other awards. Victories also lead up the tower path, a list of steps with rewards.
#pragma once
#include <functional>

#include "game/core/content/addressable_handler.h"
#include "game/core/item_data.h"
#include "game/core/singleton.h"

class TopCache;
class TowerBattlePage;
class TowerMasterPage;
class TowerPopup;
class TowerTopsPage;
struct BattleStepPack;
struct MainPack;
struct TopPack;
struct TowerPack;
struct TowerResource;
template <class Look>
class SharedLoad;

class TowerController : public Singleton<TowerController> {
 public:
  using Done = std::function<void()>;
  using Prizes = List<Ptr<AwardItem>>;

  TowerController();
  ~TowerController() override;

  // Call this each time the player's state has been loaded. It downloads the tower's content if the player's
  // level is high enough.
  void Initialization(const Ptr<MainPack>& main);
  static bool IsAvailable() { return Instance()._isAvailable; }
  // Returns the tower's content. Returns null if the download has failed; the next call then tries again. Calls
  // at the same time use the same download. `cancellation` stops only the waiting of this call, not the download.
  Task<Ptr<TowerResource>> GetResourceTask(Cancellation cancellation = {}, Ptr<AddressableHandler> handler = nullptr);

  // Opens the tower's window. If the player's level is too low, only shows a hint. When the player presses the
  // battle button, `resultClickBattle` tells whether the server has allowed the battle. `closeAction` runs when
  // the window closes without a battle.
  Task<> Open(std::function<void(bool isAllowed)> resultClickBattle, Done closeAction);
  // Opens the popup with the boxes after a victory, and waits until the player has closed it.
  Task<> OpenChestPopupFromBattle(Ptr<BattleStepPack> battle);
  // Gets today's free keys if `payment` is `free`, or buys keys if it is `ruby`. `complete` runs afterwards,
  // unless the request has failed. `fromShop` is only for analytics.
  Task<> ClickBuyTowerKey(ChestOpenType payment, Done complete, bool fromShop);
  // Returns true if the player has completed the tower path, but hasn't seen the screen yet that announces the
  // next path. The value is saved on the device.
  static bool TowerCompletePath();
  static void SetTowerCompletePath(bool state);

 private:
  // ---- Opening the window, and setting what its buttons do ----

  Task<> OpenTowerPopup();
  Task<Ptr<TowerPack>> RequestState(bool isSilent);
  void Connect(TowerPopup& popup);
  void ConnectBattlePage(TowerBattlePage& page);
  void ConnectPathPage(TowerMasterPage& page);
  void ConnectTopsPage(TowerTopsPage& page);

  // ---- The buttons of the battle page ----

  Task<> ClickBattle();
  void ClickCalendar();                  // shows which amp each day has
  void ClickSelectPopup(Done complete);  // lets the player choose the amp for Sunday
  Task<> ClickSelectTower(TowerType type, Done complete);

  // ---- The boxes after a victory, and the perks that they contain ----

  Task<> OnClickOpenChest(ChestOpenType type, std::function<void(const Prizes* prizes)> showResult);
  Task<> OpenPerkUpgrade(Ptr<AwardItem> perk);
  void OnSkipButton(Done confirmed);
  Task<> OnClickUpgradePerk(std::function<void(BonusesType perk, int32_t level)> refresh);

  // ---- The tower path ----

  // `line` is adeptLine or masterLine, and `level` is the number of the step.
  Task<> ClickCollectPath(int32_t line, int32_t level, Done complete);
  Task<> ClickCollectAll(Done complete);
  Task<> TakePathRewards(Prizes prizes, Done complete);
  void CheckCompletePath();
  Task<> ClickResetPath(Done complete);
  Task<> EndTimePath(Done complete);
  Task<> AnnounceNewPath() { return ShowScreenNewPath(); }  // only if a new path has begun
  Task<> ShowScreenNewPath();

  // ---- The leaderboards ----

  Task<> ClickTop(TopType type, TowerType tower, std::function<void(Ptr<TopPack> top)> receiver);
  Task<Ptr<TopPack>> GetTopByType(TopType type, TowerType tower);
  static void ClickTopReward(TopType type);

  Ptr<MainPack> _main;
  bool _isAvailable = false;
  Keep<SharedLoad<TowerResource>> _loadResourceTask;
  Done _closePopupAction;
  std::function<void(bool isAllowed)> _resultClickBattle;
  Keep<TopCache> _topPackages;  // the leaderboards; cleared whenever the window opens
};
