// The arena's window, with a tab each for the rivals, the shop, the leagues, the leaderboards and the quests.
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
  void UpdateChangeRival(const Ptr<ArenaPack>& pack);

  void SetClickBattle(std::function<void(Text)> action);
  void SetClickReroll(std::function<void(ResourceType)> action);
  void SetClickBuyTickets(std::function<void(ResourceType, Done)> action);
  void SetClickProfile(const std::function<void(Text)>& action);
  void SetClickTop(std::function<void(TopType, TopReceiver)> action);
  void SetClickTopReward(Done action);
  void SetClickShopBuy(std::function<void(AwardType, Done)> action);
  void SetClickBuyRatinBooster(std::function<void(bool, Done)> action);

  void OnFront() override { _tabs.OnFront(); }

 private:
  void InitMenu();

  REQUIRED_FIELD(_selectBox, Ref<SelectBox>);
  FIELD(_menuTypes, List<ArenaMenuType>);
  REQUIRED_FIELD(_fightPage, Ref<ArenaFightPage>);
  REQUIRED_FIELD(_shopPage, Ref<ArenaShopPage>);
  REQUIRED_FIELD(_leaguesPage, Ref<ArenaLeaguesPage>);
  REQUIRED_FIELD(_topsPage, Ref<ArenaTopsPage>);
  REQUIRED_FIELD(_questPage, Ref<ArenaQuestPage>);
  Tabs<ArenaMenuType> _tabs;
};
