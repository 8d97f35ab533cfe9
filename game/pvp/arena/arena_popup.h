// The window of the arena. Its tabs show the rivals, the shop, the leagues, the leaderboards and the quests.
//
// ArenaController opens it, calls Init, and sets a callback for everything that the player can do here.
#pragma once
#include "game/pvp/tops/top_cache.h"
#include "game/ui/popups/popup.h"
#include "game/ui/widgets/tabs.h"

class ArenaFightPage;
class ArenaLeaguesPage;
class ArenaQuestPage;
class ArenaShopPage;
class ArenaTopsPage;
struct ArenaPack;
struct MainPack;

class ArenaPopup : public Popup {
 public:
  using Done = std::function<void()>;
  MEMBER_ENUM(ArenaMenuType, none, fight, shop, leagues, tops, quest);
  COMPONENT(ArenaPopup, Popup);

  void Init(const Ptr<ArenaPack>& pack, const Ptr<MainPack>& main);
  void SelectMenu(ArenaMenuType type) { _tabs.Select(type); }
  // Shows the new rivals. `pack` is the new state of the arena.
  void UpdateChangeRival(const Ptr<ArenaPack>& pack);

  // --- Callbacks. An action that gets `complete` must call it at the end, so that the page is updated. ---

  void SetClickBattle(std::function<void(Text rivalId)> action);
  void SetClickReroll(std::function<void(ResourceType currency)> action);  // replaces the rivals by new ones
  void SetClickBuyTickets(std::function<void(ResourceType currency, Done complete)> action);
  void SetClickProfile(const std::function<void(Text playerId)>& action);
  void SetClickTop(std::function<void(TopType type, TopReceiver receiver)> action);  // requests a leaderboard
  void SetClickTopReward(Done action);  // opens the list of rewards for the places in the leaderboard
  void SetClickShopBuy(std::function<void(AwardType type, Done complete)> action);
  // The action buys a rating booster. `inBattle` is always false here, because it is true only for a purchase on
  // the victory screen.
  void SetClickBuyRatinBooster(std::function<void(bool inBattle, Done complete)> action);

  void OnFront() override { _tabs.OnFront(); }

 private:
  void InitMenu();

  REQUIRED_FIELD(_selectBox, Ref<SelectBox>);
  FIELD(_menuTypes, List<ArenaMenuType>);  // the tabs in their order
  REQUIRED_FIELD(_fightPage, Ref<ArenaFightPage>);
  REQUIRED_FIELD(_shopPage, Ref<ArenaShopPage>);
  REQUIRED_FIELD(_leaguesPage, Ref<ArenaLeaguesPage>);
  REQUIRED_FIELD(_topsPage, Ref<ArenaTopsPage>);
  REQUIRED_FIELD(_questPage, Ref<ArenaQuestPage>);
  Tabs<ArenaMenuType> _tabs;
};
