// Controls the tower, a game mode in which the player climbs level by level. On the screen, the tower is a lighthouse.
//
// Each day of the week has its own amp (amplifier), which adds damage to the figures of one element. A battle in the
// tower costs keys. A victory gives a box with stones that raise the level of today's amp, and with perks and other
// awards. Victories also lead up the tower path, a list of steps with rewards.
#pragma once
#include <functional>

#include "game/core/content/addressable_handler.h"
#include "game/core/item_data.h"
#include "game/core/singleton.h"

class TopCache;
class TowerPopup;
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

  // Call this whenever the player's state is replaced. It downloads the tower's content if the player's level is
  // enough.
  void Initialization(const Ptr<MainPack>& main);
  static bool IsAvailable() { return Instance()._isAvailable; }
  // Returns the tower's content, or null if the download has failed; the next call tries again. All calls share one
  // download. A cancellation ends only the waiting of this call.
  Task<Ptr<TowerResource>> GetResourceTask(Cancellation cancellation = {}, Ptr<AddressableHandler> handler = nullptr);

  // Opens the tower's window. If the player starts a battle there, `resultClickBattle` says whether the server has
  // allowed it. `closeAction` runs when the window closes for another reason.
  Task<> Open(std::function<void(bool)> resultClickBattle, Done closeAction);
  Task<> ClickBattle();
  // Gets today's free keys with `free`, or buys keys with `ruby`.
  Task<> ClickBuyTowerKey(ChestOpenType type, Done complete, bool fromShop);
  void ClickCalendar();
  void ClickSelectPopup(Done complete);
  Task<> ClickSelectTower(TowerType type, Done complete);

  // Opens the popup with the boxes after a victory. Ends when the player has closed it.
  Task<> OpenChestPopupFromBattle(Ptr<BattleStepPack> battle);
  // Calls `complete` with null if the request has failed.
  Task<> OnClickOpenChest(ChestOpenType type, std::function<void(const Prizes*)> complete);
  Task<> OpenPerkUpgrade(Ptr<AwardItem> perk);
  void OnSkipButton(Done skip);
  Task<> OnClickUpgradePerk(std::function<void(BonusesType, int32_t level)> refresh);

  // The tower path. `line` is adeptLine or masterLine, and `level` is the number of the step.
  Task<> ClickCollectPath(int32_t line, int32_t level, Done complete);
  Task<> ClickCollectAll(Done complete);
  Task<> ClickResetPath(Done complete);
  Task<> EndTimePath(Done complete);
  // True from the time when the player has collected the last reward of the tower path, until he has been told that a
  // new path begins. The value is saved on the device.
  static bool TowerCompletePath();
  static void SetTowerCompletePath(bool state);

  Task<> ClickTop(TopType type, TowerType tower, std::function<void(Ptr<TopPack>)> receiver);
  Task<Ptr<TopPack>> GetTopByType(TopType type, TowerType tower);
  static void ClickTopReward(TopType type);

 private:
  Task<Ptr<TowerPack>> RequestState(bool isSilent);
  void Connect(TowerPopup& popup);
  Task<> TakePathRewards(Prizes prizes, Done complete);
  Task<> ShowScreenNewPath();
  void CheckCompletePath();

  Ptr<MainPack> _main;
  bool _isAvailable = false;
  Keep<SharedLoad<TowerResource>> _loadResourceTask;
  Done _closePopupAction;
  std::function<void(bool)> _resultClickBattle;
  Keep<TopCache> _topPackages;  // the leaderboards; cleared whenever the window opens
};
