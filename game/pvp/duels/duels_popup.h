// The window of the clan duels. Its tabs show the duel, the shop and the leaderboards. When the duel starts or
// ends while the window is open, the window requests the new state.
//
// DuelsController opens it, sets a callback for everything that the player can do here, and calls Init.
#pragma once
#include "engine/draw/sprite.h"
#include "game/pvp/tops/top_cache.h"
#include "game/ui/popups/popup.h"
#include "game/ui/widgets/tabs.h"

class DuelsShopPage;
class DuelsStartPage;
class DuelsTopsPage;
struct DuelsPack;
struct MainPack;

class DuelsPopup : public Popup {
 public:
  using Done = std::function<void()>;
  MEMBER_ENUM(MenuType, none, start, shop, tops);
  // The icons of the tabs.
  struct Settings {
    RECORD(Settings);
    FIELD(start, Sprite);
    FIELD(shop, Sprite);
    FIELD(tops, Sprite);

    Sprite Get(MenuType type) const;
  };
  COMPONENT(DuelsPopup, Popup);

  void Init(const Ptr<MainPack>& main, const Ptr<DuelsPack>& data);
  void SelectMenu(MenuType type) { _tabs.Select(type); }
  // Updates the shop. Call this when the server has sent a new state, because it contains how many products the
  // player has bought.
  void UpdateShop();

  // --- Callbacks. An action that gets `complete` must call it at the end, so that the page is updated. ---

  void SetClickBattle(std::function<void()> action);
  void SetClickChangeRival(std::function<void(Done complete)> action);  // replaces the next rival by another one
  void SetClickSubHealth(std::function<void(Done complete)> action);    // weakens the next rival
  void SetClickProfile(const std::function<void(Text playerId)>& action);
  void SetClickStats(std::function<void()> action);         // lists the battles of this duel
  void SetClickPrevousStats(std::function<void()> action);  // lists the battles of the previous duel
  // The action must request the leaderboard `type`, and then pass it to the function `receiver`.
  void SetClickTop(std::function<void(TopType type, TopReceiver receiver)> action);
  void SetClickClan(const std::function<void(Text clanId)>& action);
  void SetClickShopBuy(std::function<void(AwardType type, Done complete)> action);
  // The action lists the rewards of a season. `season` is the season's number, such as 12.
  void SetClickTopReward(std::function<void(TopType type, int season)> action);

  void OnFront() override { _tabs.OnFront(); }
  void OnClose() override { _destroyCancellation.cancel(); }
  void destroyed() override { _destroyCancellation.cancel(); }

 private:
  void InitMenu();
  void InitTimers();
  void StopTimers();
  Task<> WaitTimerDuels(int64_t milliseconds);
  Task<> WaitRefreshDuels();
  Task<bool> WaitOrCancel(int64_t milliseconds);

  REQUIRED_FIELD(_selectBox, Ref<SelectBox>);
  FIELD(_settings, Settings);
  REQUIRED_FIELD(_startPage, Ref<DuelsStartPage>);
  REQUIRED_FIELD(_shopPage, Ref<DuelsShopPage>);
  REQUIRED_FIELD(_topsPage, Ref<DuelsTopsPage>);
  Tabs<MenuType> _tabs;
  Ptr<DuelsPack> _data;
  Ptr<MainPack> _main;
  Cancellation _destroyCancellation;  // ends the timers
};
