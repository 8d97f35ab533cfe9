// The tower. Every day another amp burns on top. A key lets the player fight for the next floor, and a won floor opens
// a lamp box: stones that polish the amp, perks and more. Floors also lead up the tower path with their rewards.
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

  // With every new state of the player. Loads its content once he has come far enough.
  void Initialization(const Ptr<MainPack>& main);
  static bool IsAvailable() { return Instance()._isAvailable; }
  // All who ask share one download; a cancellation ends only this wait. None when it fails, and the next one tries
  // again.
  Task<Ptr<TowerResource>> GetResourceTask(Cancellation cancellation = {}, Ptr<AddressableHandler> handler = nullptr);

  // Its window. `resultClickBattle` learns whether a battle that was chosen there has begun; `closeAction` runs when
  // the window closes for anything else.
  Task<> Open(std::function<void(bool)> resultClickBattle, Done closeAction);
  Task<> ClickBattle();
  // The day's free keys, or some for rubies.
  Task<> ClickBuyTowerKey(ChestOpenType type, Done complete, bool fromShop);
  void ClickCalendar();
  void ClickSelectPopup(Done complete);
  Task<> ClickSelectTower(TowerType type, Done complete);

  // The boxes of a floor that was won; ends when the player has left them.
  Task<> OpenChestPopupFromBattle(Ptr<BattleStepPack> battle);
  // `complete` gets null when the box has stayed shut.
  Task<> OnClickOpenChest(ChestOpenType type, std::function<void(const Prizes*)> complete);
  Task<> OpenPerkUpgrade(Ptr<AwardItem> perk);
  void OnSkipButton(Done skip);
  Task<> OnClickUpgradePerk(std::function<void(BonusesType, int32_t level)> refresh);

  Task<> ClickCollectPath(int32_t line, int32_t level, Done complete);
  Task<> ClickCollectAll(Done complete);
  Task<> ClickResetPath(Done complete);
  Task<> EndTimePath(Done complete);
  // The tower path were climbed and emptied, and the player hasn't been shown the new ones yet. It outlasts the game.
  static bool TowerCompletePath();
  static void SetTowerCompletePath(bool state);

  Task<> ClickTop(TopType type, TowerType tower, std::function<void(Ptr<TopPack>)> receiver);
  Task<Ptr<TopPack>> GetTopByType(TopType type, TowerType tower);
  static void ClickTopReward(TopType type);

 private:
  Task<Ptr<TowerPack>> AskForState(bool isSilent);
  void Connect(TowerPopup& popup);
  Task<> TakePathRewards(Prizes prizes, Done complete);
  Task<> ShowScreenNewPath();
  void CheckCompletePath();

  Ptr<MainPack> _main;
  bool _isAvailable = false;
  Keep<SharedLoad<TowerResource>> _loadResourceTask;
  Done _closePopupAction;
  std::function<void(bool)> _resultClickBattle;
  Keep<TopCache> _topPackages;  // from one opening of the window to the next
};
