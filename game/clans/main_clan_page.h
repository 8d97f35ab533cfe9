// The clan's page in the main menu. It has a strip of tabs for six sub-pages. Members see the chat, the fort and
// more; players without a clan see the search and the leaderboards. The controller calls:
//
//   page->Open();                   // shows the tabs, but no sub-page, while the clan is being loaded
//   page->SetClickClan(…);          // and the other callbacks, which the page passes on to its sub-pages
//   page->Init(main, data);         // fills the sub-pages and opens the first one
//   page->Refill(main, data);       // shows new data later
//
// For a player without a clan, the controller first calls ShowStartScreen. When he presses the button on that
// screen, the controller goes on with Open.
#pragma once
#include "engine/template/template.h"
#include "game/clans/clan_menu_type.h"
#include "game/core/enums.h"
#include "game/ui/popups/popup_page.h"
#include "game/ui/widgets/tabs.h"

class Button;
class ClanChatPage;
class ClanQuestPage;
class ClanReviewPage;
class ClanRoomsPage;
class ClanSearchPage;
class ClanTopsPage;
class IndicatorComponent;
class Label;
struct ClanMessage;
struct LiveClan;
struct MainPack;
struct TopPack;

// The screen that a player without a clan sees first. One button opens the search for a clan, and another one
// shows the perks that clans have.
class ClanStartScreen : public Component {
 public:
  COMPONENT(ClanStartScreen, Component);

  void SetClickClan(const MainPack& main, std::function<void()> action);
  void SetClickPerks(std::function<void()> action);
  void ShowFortGain();

 private:
  REQUIRED_FIELD(_fortText, Ref<Label>);  // how much damage a clan's fort can add
  REQUIRED_FIELD(_clanButton, Ref<Button>);
  REQUIRED_FIELD(_perksButton, Ref<Button>);
  REQUIRED_FIELD(_inviteIndicator, Ref<IndicatorComponent>);
};

class MainClanPage : public PopupPage {
 public:
  using MenuType = ClanMenuType;
  using Done = std::function<void()>;
  template <class Signature>
  using On = const std::function<Signature>&;  // a callback, for example On<void(Text clanId)>
  COMPONENT(MainClanPage, PopupPage);

  void ShowStartScreen(const Ptr<MainPack>& main, Done clickClan, Done clickPerks);
  void Open();
  void Init(const Ptr<MainPack>& main, const Ptr<LiveClan>& data);
  // Shows new data, and keeps the open sub-page. But if the player has joined or left a clan, this does the same as
  // Init.
  void Refill(const Ptr<MainPack>& main, const Ptr<LiveClan>& data);

  void SelectMenu(MenuType type);  // opens a sub-page, if there is a tab for it
  void OpenRoomPage() { SelectMenu(MenuType::rooms); }
  void OpenTopPage() { SelectMenu(MenuType::tops); }
  MenuType CurrenPage() const { return _tabs.Current(); }

  // --- Callbacks. The headers of the sub-pages describe them in detail. ---

  // Sets the action that runs when a sub-page has opened. In spite of its name, this function opens nothing.
  void OpenSubPage(On<void(MenuType type)> action) { _openSubMenuAction.set(action); }
  void SetClosePage(On<void()> action) { _closePageAction.set(action); }

  // --- Callbacks for buttons that several sub-pages have ---

  void SetClickClan(On<void(Text clanId)> action);
  void SetClickProfile(On<void(Text userId)> action);
  void SetClickPerks(On<void()> action);

  // --- Callbacks for ClanSearchPage, the search for a clan ---

  void SetClickSearch(On<void(Text search, bool canJoin, Done failed)> action);
  void SetCreateClan(On<void()> action);
  void SetClickDeleteRequest(On<void(Text cmsId)> action);
  void SetClickDeleteKick(On<void(Text cmsId)> action);
  void SetClickAcceptInvite(On<void(int clanId)> action);
  void SetClickRejectInvite(On<void(int clanId)> action);

  // --- Callbacks for ClanTopsPage, the leaderboards ---

  void SetClickTop(On<void(TopType type, std::function<void(Ptr<TopPack>)> complete)> action);
  void SetClickTopReward(On<void(TopType type)> action);

  // --- Callback for ClanReviewPage, which shows the player's clan ---

  void SetClickSettingClan(On<void()> action);

  // --- Callbacks for ClanChatPage ---

  void SetClickSubmit(On<void(Text text, Done clearInput, Done restoreInput)> action);
  void SetOffsetMessage(On<void(int oldestId)> action);  // loads the messages before this one
  void SetClickAcceptMessage(On<void(Ptr<ClanMessage> request)> action);
  void SetClickRejectMessage(On<void(Ptr<ClanMessage> request)> action);

  // --- Callbacks for ClanRoomsPage, which shows the clan's fort ---

  void SetClickBuyTokens(On<void(Text bundle)> action);
  void SetClickBuild(On<void(Text keyword)> action);
  void SetClickSpeedup(On<void()> action);
  void SetEndUpgrade(On<void()> action);
  void SetClickRoomsUpgradeInfo(On<void()> action);
  void SetClickInfoRoom(On<void(ClanBuildType type)> action);

  void OnFront() override;
  void OnClose() override;

 private:
  void ShowTabs(bool isMember);
  void InitMenu(const List<MenuType>& types);
  void Fill(const Ptr<MainPack>& main, const Ptr<LiveClan>& data);
  void DestroyStartScreen();

  REQUIRED_FIELD(_selectBox, Ref<SelectBox>);
  FIELD(_menuSearch, List<MenuType>);  // the tabs for a player without a clan
  FIELD(_menuClan, List<MenuType>);    // the tabs for a member
  REQUIRED_FIELD(_searchPage, Ref<ClanSearchPage>);
  REQUIRED_FIELD(_topsPage, Ref<ClanTopsPage>);
  REQUIRED_FIELD(_chatPage, Ref<ClanChatPage>);
  REQUIRED_FIELD(_roomsPage, Ref<ClanRoomsPage>);
  REQUIRED_FIELD(_reviewPage, Ref<ClanReviewPage>);
  REQUIRED_FIELD(_questPage, Ref<ClanQuestPage>);
  REQUIRED_FIELD(_menuSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_pagesSwitch, Ref<SceneObject>);
  FIELD(_startScreenPrefab, TemplateOf<ClanStartScreen>);

  Tabs<MenuType> _tabs;  // has no pages until the clan has been loaded
  Ref<ClanStartScreen> _startScreen;
  Action<MenuType> _openSubMenuAction;
  Action<> _closePageAction;
};
