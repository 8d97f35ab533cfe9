// The controller behind the main menu, and the centre of the game. It signs the player in, loads his state, opens
// the main menu (MainPopup) and decides what happens when the player presses something there. It also starts
// battles, and it owns the controllers of most features.
//
//   MainController::Instance().Initialization();   // after the start of the program: signs in, calls InitMain
//   MainController::Instance().InitMain();         // after a battle: loads the player's state and opens the menu
//
// The functions are defined in several files: main_controller.cpp signs in, main_controller_load.cpp loads the
// state, main_controller_start.cpp opens the menu, and the others belong to the pages of the menu.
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
class MainHeroPage;
class MainMapPage;
class MainPopup;
class MapActivityPopup;
class MapController;
class PVPBattleController;
class SettingController;
class Sprite;
class TalentController;
class TopController;
struct DuelSeason;
struct MainPack;
struct SessionData;

class MainController : public SingletonComponent<MainController> {
 public:
  using Done = std::function<void()>;
  // The page or popup that opens together with the main menu. After a battle, it is the one from which the player
  // started the battle.
  MEMBER_ENUM(OpenMainType, home, map, arena = 3, arenaLose, gameevent, tower, duels);
  COMPONENT(MainController, Component);

  static inline bool IsBattle = false;             // from the start of a battle until the menu is loaded again
  static inline bool IsEndInitialization = false;  // the main menu has been open since the start

  // ---- Events that other classes can subscribe to

  Action<Ptr<MainPack>> ChangeMainData;  // the player's state has been loaded
  Action<Ptr<MainPack>> ChangeMapData;   // the map has been loaded again
  Action<> ClickBattleAction;            // the player leaves the menu for a battle, except for the map and duels
  Action<> StartQuestPopupAction;        // the popup with the quests is about to open by itself
  Action<> MapPageOpenedAction;

  OpenMainType OpenMain = OpenMainType::home;  // what the next menu opens

  MainController();
  ~MainController() override;
  void created() override;

  // ---- Signing in and loading the player's state

  // Signs in and then calls InitMain. If Initialization is running already, it is cancelled and starts again.
  void Initialization();
  // Loads the player's state and opens the main menu. If InitMain is running already, it is cancelled and starts
  // again.
  void InitMain();
  // Loads the player's state again while the menu is open. The menu and its popups stay open and show the new
  // state. If no menu is open, nothing is loaded, because the state is loaded before each menu opens.
  Task<> Refresh();
  // Loads the map again without locking the screen.
  Task<> UpdateMapData();
  // Returns whether the player can change his name without paying. This loads his state first, because he may
  // have changed the name on another phone.
  Task<bool> IsNickChangeFree();
  void ResetScena();            // deletes what the device stores about the player, and signs in again
  void Stop();                  // ends everything that runs, including a battle and all requests

  // ---- Opening parts of the menu

  const Ref<MainPopup>& Menu() const { return _mainPopup; }
  // Close all popups and open the shop, at the section for jewelry or at the one for chests.
  void OpenShopJewelry();
  void OpenShopChest();
  void OpenArena(const Done& completeAction);
  Task<> OnClickHero(Text id);  // opens the sheet of another player's hero
  static void OpenProfile(const Text& id) { run(Instance().OnClickHero(id)); }
  void OnClickDuelEmblem(const Ptr<DuelSeason>& season);  // opens the dialog about an emblem
  static void PlayMenuMusic();                            // does nothing if the music plays already

  // ---- Starting battles

  Task<> OnClickBattle();            // starts the next battle of the campaign
  Task<> OnClickBattlePVP(Text id);  // starts an arena battle against this player
  // Starts a battle for a place on the map. `startBattle` runs when the server has allowed the battle, so that
  // the caller can close its popup. `popupId` tells analytics where the player has pressed the button.
  Task<> OnClickMapBattle(int id, Done startBattle, Text popupId);
  // Events and duels request their battles themselves, and then call these functions. If `result` is true, the
  // server has allowed the battle, and the menu closes.
  void ResultClickBattleEvent(bool result);
  void ResultClickBattleDuels(bool result);

  // ---- The controllers of the features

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
  const Keep<::Character>& Character() const { return _character; }  // the player's hero, as the menus show him

  // Call `action` for every kind of slot that a hero has, always in the same order. Not used at present.
  static void ForeachEquipments(const std::function<void(EquipmentType)>& action);
  static void ForeachGadgets(const std::function<void(FigureType)>& action);
  static void ForeachJewelries(const std::function<void(JewelrySlotType)>& action);

 private:
  // ---- Signing in: main_controller.cpp
  Task<> SignIn();
  bool IsSigningIn() const { return _signIn.isRunning(); }
  Task<> EnterSession();
  Task<> GetSession();
  static Task<> OverrideGlobal(Ptr<SessionData> answer);
  Task<> SetFirebaseToken();
  static Task<> AskToRetry();
  static Task<bool> Succeeds(Task<> flow);
  // Returns a function that tells a coroutine, after it has waited, whether the menu is still the same. A battle
  // may have closed the menu, for example:
  //
  //   std::function<bool()> isSameMenu = RememberMenu();
  //   co_await Request();
  //   if (!isSameMenu()) co_return;
  std::function<bool()> RememberMenu() const;

  // ---- Loading the player's state: main_controller_load.cpp
  Task<> LoadMain();
  Task<> LoadOnce();
  Task<> LoadState();
  bool IsMenuOpen() const;
  Task<> RefreshState();
  Task<> ApplyState();
  void InitFeatures();
  Task<> ShowNews();
  Task<> ShowNewsAfter(Routine earlier);
  void StopLoading();
  Task<> LoadInfos();
  Task<> GetLocationTask(Ptr<AddressableHandler> handler);
  Task<> DataUpdate();  // loads the map if MapServerData::NeedUpdate is true
  void InitStats();
  // These two functions read and store the player's last reported place on the leaderboard. It is kept on the
  // device.
  static int TopPlace();
  static void TopPlace(int place);
  void ForgetPlayer();
  void StartTimers();
  static void StopTimers();

  // ---- Opening the menu: main_controller_start.cpp
  Task<> InitTopWinPopup();
  Task<> InitEndLeaguePopupTask();
  void MainGuide();
  Task<> InitMainPopup();  // opens the menu and waits until it has been drawn
  void SetPageActions();
  void OpenFirstPage();
  using ForceOpen = void (MainController::*)(const Done&);
  void OpenPopupOnMap(ForceOpen forceOpen);
  void OpenPopupAtHome(ForceOpen forceOpen);
  // Opens the popups that appear automatically when a page has opened: quests, offers and others.
  Task<> EndOpenPage();
  Task<> StartOpenQuest();
  static Task<> OpenQuests();
  Task<> StartOffers();
  Task<> StartPlayMarket();
  Task<> StartGameRate();
  void ShowAnnounce();

  // ---- Opening the pages of the menu, and the popups of the arena and other features: main_controller_tabs.cpp
  // Open a page of the menu. The callback runs when the page is open, or at once if the page is locked. On the
  // map, it also runs whenever the player closes the popup of a hunt, the tower or the duels.
  void HomeSelectPage(const Done& actionComplete);  // in main_controller_home.cpp
  Task<> HeroSelectPage(Done actionComplete);       // in main_controller_hero.cpp
  void MapSelectPage(const Done& closeAction);
  void ShopSelectPage(const Done& actionComplete);
  void ClanSelectPage(const Done& actionComplete);
  void ForceOpenArenaLosePopup(const Done& completeAction);
  void ForceOpenHuntPopup(const Done& completeAction);
  void ForceOpenDuelsPopup(const Done& completeAction);
  Task<> ShowLostBattle(Done completeAction);
  void OpenTower(const Done& closeAction);
  // These functions open the map. `onPopupClosed` runs whenever the player closes the popup of a hunt, the tower or
  // the duels.
  void OpenMapIfUnlocked(const Done& onPopupClosed);
  void OpenMap(const Done& onPopupClosed);
  void SetMapActions(const Ref<MainMapPage>& page, const Done& onPopupClosed);
  void OnActivityPopup();  // opens the list of the map's activities
  void InitActivities(const Ref<MapActivityPopup>& popup);
  Task<> OpenShop(ShopMenuType menu);

  // ---- Starting battles: main_controller_battle.cpp
  void LeaveMenu(OpenMainType returnTo);
  Task<> StayInMenu();
  void ReloadAll();
  void ResultClickBattleTower(bool result);
  void ResultClickBattle(bool result, OpenMainType returnTo);

  // ---- The home page: main_controller_home.cpp
  Task<> OnClickHitpointUpgrade();
  Task<> OnClickDamageUpgrade();
  void ShowPlayerUpgrade();  // updates the hero's health and damage on the page after they have changed
  void ShowUpgraded(uint64_t before, uint64_t value, const Sprite& icon);
  void OnClickTop();
  void AskForNick();
  Task<> OnClickChangeNick(Text nick);
  Task<> ChangeNickIfFree(Text nick);
  void OpenTops();
  void OnClickOffer(int id, const Text& type);

  // ---- The sheets of heroes: main_controller_hero.cpp
  void SetHeroActions(HeroSheetActions& sheet, const Ptr<MainPack>& player);
  void SetOwnHeroActions(MainHeroPage& page);
  void SetOtherHeroActions(HeroSheetActions& sheet, const Ptr<MainPack>& player);
  Task<> LoadInfosOf(Ptr<MainPack> player);
  Task<> OnClickVisibilityBanner(std::function<void(bool isVisible)> resultAction);
  Task<> OnClickVisibilityEquipment(EquipmentType type, Done complete);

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
  // The place that is in the middle of the map when the map opens: the one where the player has fought last, or his
  // main base.
  int _lastBattleId = 1;
  Template _prefabLocation;  // the background of the home page: the current location of the campaign

  // ---- The running tasks. The comment names the function that each one runs.
  Routine _signIn;           // SignIn
  Routine _loading;          // LoadMain
  Routine _refresh;          // RefreshState
  Routine _news;             // ShowNewsAfter
  bool _isStateOld = false;  // the player's state must be loaded again
};
