// The hub of the game. It signs the player in, loads his state, opens the main menu on the right page, answers what he
// touches there, and sends him to battles and back. One of every feature's controllers belongs to it.
#pragma once
#include "engine/core/action.h"
#include "engine/template/template.h"
#include "game/core/content/addressable_handler.h"
#include "game/core/enums.h"
#include "game/core/singleton_component.h"

class AchievementsController;
class ArenaController;
class ArtifactController;
class BattleBannerController;
class BattleController;
class Character;
class ClanController;
class GloveController;
class HeroSheetActions;
class HuntBattleController;
class InventoryController;
class MainPopup;
class MapActivityPopup;
class MapController;
class PVPBattleController;
class SettingController;
class TalentController;
class TopController;
struct DuelSeason;
struct MainPack;
struct SessionData;

class MainController : public SingletonComponent<MainController> {
 public:
  using Done = std::function<void()>;
  // Where the next main menu opens: after a battle, in the mode that was just played.
  MEMBER_ENUM(OpenMainType, home, map, arena = 3, arenaLose, gameevent, tower, duels);
  COMPONENT(MainController, Component);

  static inline bool IsBattle = false;               // from the set-up of a battle until the menu is loaded again
  static inline bool IsEndInitialization = false;    // this run has reached its first main menu
  static int TopPlace();  // the last reported place on the leaderboard, remembered on the device
  static void TopPlace(int place);

  Action<Ptr<MainPack>> ChangeMainData;  // the player's state has been loaded anew
  Action<Ptr<MainPack>> ChangeMapData;  // and so has the map
  Action<> ClickBattleAction;  // the menu is left for a battle
  Action<> StartQuestPopupAction;  // the quests are about to open by themselves
  Action<> MapPageOpenedAction;
  OpenMainType OpenMain = OpenMainType::home;

  MainController();
  ~MainController() override;
  void created() override;

  // The session. Both start anew when they run already.
  void Initialization();  // logs in and loads everything
  void InitMain();  // loads the player's state and opens the main menu
  // Fetches the player's state while he plays on, and shows it wherever he is: nothing closes. Where there is no menu,
  // the load of the next one does that.
  Task<> Refresh();
  void ResetScena();  // forgets what this device keeps of the player, then logs in again
  void Stop();  // ends all that runs, a battle and every request as well
  static void PlayMenuMusic();  // it goes on when it plays already

  // The menu.
  const Ref<MainPopup>& Menu() const { return _mainPopup; }
  Task<> InitMainPopup();  // over when it can be seen
  Task<> EndOpenPage();  // what comes up by itself once a page has opened
  void HomeSelectPage(const Done& actionComplete);
  Task<> HeroSelectPage(Done actionComplete);
  void MapSelectPage(const Done& closeAction);
  void ShopSelectPage(const Done& actionComplete);
  void ClanSelectPage(const Done& actionComplete);
  void OpenShopJewelry();
  void OpenShopChest();

  // The home page.
  Task<> OnClickHitpointUpgrade();
  Task<> OnClickDamageUpgrade();
  void ShowPlayerUpgrade();  // the hero's levels have changed elsewhere
  void OnClickTop();
  Task<> OnClickChangeNick(Text nick);
  Task<bool> IsNickFree();  // fetches the state: he may have changed his name on another phone
  void OnClickOffer(int id, const Text& type);

  // Heroes.
  void OpenArena(const Done& completeAction);
  Task<> OnClickHero(Text id);  // another player's sheet
  static void OpenProfile(const Text& id) { run(Instance().OnClickHero(id)); }
  Task<> OnClickVisibilityBanner(std::function<void(bool)> resultAction);
  Task<> OnClickVisibilityEquipment(EquipmentType type, Done complete);
  void OnClickDuelEmblem(const Ptr<DuelSeason>& season);
  // Every kind of slot, always in the same order.
  static void ForeachEquipments(const std::function<void(EquipmentType)>& action);
  static void ForeachGadgets(const std::function<void(FigureType)>& action);
  static void ForeachJewelries(const std::function<void(JewelrySlotType)>& action);

  // The map.
  void OnActivityPopup();
  Task<> UpdateMapData();  // fetches the map without the player noticing
  Task<> DataUpdate();  // fetches it when what is known is old

  // Battles.
  Task<> OnClickBattle();  // the campaign's next one
  Task<> OnClickBattlePVP(Text id);  // against this rival
  Task<> OnClickMapBattle(int id, Done startBattle, Text popupId);
  // Modes that start their battles themselves tell how that went.
  void ResultClickBattleTower(bool result);
  void ResultClickBattleEvent(bool result);
  void ResultClickBattleDuels(bool result);

  // The controllers.
  ::TalentController& TalentController() const { return *_talentController; }
  ::SettingController& SettingController() const { return *_settingController; }
  ::GloveController& GloveController() const { return *_gloveController; }
  ::ArenaController& ArenaController() const { return *_arenaController; }
  ::InventoryController& InventoryController() const { return *_inventoryController; }
  ::AchievementsController& AchievementsController() const { return *_achievementsController; }
  ::BattleController& BattleController() const { return *_battleController; }
  ::PVPBattleController& PvpBattleController() const { return *_pvpBattleController; }
  ::HuntBattleController& HuntBattleController() const { return *_huntBattleController; }
  ::ArtifactController& ArtifactController() const { return *_artifactController; }
  const Keep<::Character>& Character() const { return _character; }  // the hero as the menus show him

 private:
  Task<> SignIn();
  Task<> EnterSession();
  Task<> GetSession();
  static Task<> OverrideGlobal(Ptr<SessionData> answer);
  Task<> SetFirebaseToken();
  static Task<> AskToRetry();
  static Task<bool> Succeeds(Task<> flow);
  // Tells, whenever it is asked, whether the menu is still the one of now: a battle or a reload takes it away.
  std::function<bool()> SameMenu() const;

  Task<> LoadMain();
  Task<> LoadOnce();
  Task<> LoadState();
  Task<> KeepFresh();
  Task<> TakeState();
  Task<> ShowNews();
  Task<> ShowNewsAfter(Routine earlier);
  void StopLoading();
  Task<> LoadInfos();
  Task<> GetLocationTask(Ptr<AddressableHandler> handler);
  void InitStats();
  void StartTimers();
  static void StopTimers();

  Task<> InitTopWinPopup();
  Task<> InitEndLeaguePopupTask();
  void MainGuide();
  void SetPageActions();
  void OpenFirstPage();
  using ForceOpen = void (MainController::*)(const Done&);
  void OpenOnMap(ForceOpen forceOpen);
  void OpenAtHome(ForceOpen forceOpen);
  Task<> StartOpenQuest();
  static Task<> OpenQuests();
  Task<> StartOffers();
  Task<> StartPlayMarket();
  Task<> StartGameRate();
  void ShowAnnounce();

  void ForceOpenArenaLosePopup(const Done& completeAction);
  void ForceOpenHuntPopup(const Done& completeAction);
  void ForceOpenDuelsPopup(const Done& completeAction);
  Task<> ShowLostBattle(Done completeAction);
  void OpenTower(const Done& closeAction);
  void OpenMap(const Done& closeAction);
  void InitActivities(const Ref<MapActivityPopup>& popup);
  Task<> OpenShop(ShopMenuType menu);

  void LeaveMenu(OpenMainType returnTo);
  void ReloadAll();
  void ResultClickBattle(bool result, OpenMainType returnTo);
  void ShowUpgraded(uint64_t before, uint64_t value);
  void OpenTops();
  void SetHeroActions(HeroSheetActions& sheet, const Ptr<MainPack>& player);
  Task<> LoadInfosOf(Ptr<MainPack> player);

  Ref<MainPopup> _mainPopup;
  Ptr<MainPack> _mainData;
  Keep<::InventoryController> _inventoryController;
  Keep<::SettingController> _settingController;
  Keep<::TalentController> _talentController;
  Keep<::AchievementsController> _achievementsController;
  Keep<::MapController> _mapController;
  Keep<::TopController> _topController;
  Keep<::GloveController> _gloveController;
  Keep<::ArenaController> _arenaController;
  Keep<::BattleController> _battleController;
  Keep<::PVPBattleController> _pvpBattleController;
  Keep<::HuntBattleController> _huntBattleController;
  Keep<::ClanController> _clanController;
  Keep<::ArtifactController> _artifactController;
  Keep<::BattleBannerController> _battleBannerController;
  Keep<::Character> _character;
  int _lastBattleId = 1;  // the map's place that was fought for last
  Template _prefabLocation;  // what lies behind the hero: the campaign's present location
  Routine _session, _loading, _refresh, _news;
  bool _isStateOld = false;
};
