// The controller of the player's clan. It opens the clan tab of the main menu and handles what the player does
// there: join and leave a clan, chat, change ranks and settings, build the fort, see the leaderboards.
//
// MainController owns this object. It calls StartMainTask when the player's state has been loaded, and Init when
// the player opens the tab:
//
//   co_await clanController->StartMainTask(main);
//   clanController->Init(mainPopup, [] { … });
//
// Each action of the player sends one request to the server. The controller writes the answer into the LiveClan
// object, which holds the data of the tab. The events of LiveClan then update the screens.
#pragma once
#include <functional>

#include "engine/core/action.h"
#include "engine/task/task.h"
#include "game/clans/clan_menu_type.h"
#include "game/core/enums.h"

class ClanReviewPopup;
class MainClanPage;
class MainPopup;
class TopCache;
struct Clan;
struct ClanMessage;
struct ClansChangeRankPack;
struct ClansPack;
struct LiveClan;
struct Emblem;
struct MainPack;
struct TokenPrice;
struct TopPack;

class ClanController : public Object {
 public:
  using Done = std::function<void()>;
  using UpdateButtons = std::function<void(bool areVisible)>;
  MEMBER_ENUM(ClanResetType, none, create, accept_invite);  // how the player has just become a member of the clan

  static inline Ref<ClanController> Instance;
  static inline Action<int> JoinClanAction;     // runs with the id of the clan that the player has joined
  static inline Action<> LeaveClanAction;       // runs when the player has left the clan or has been thrown out
  static inline Action<int> UpLevelClanAction;  // runs with the clan's new level

  ClanController();
  ~ClanController() override;

  // Prepares the clan before the menu opens. If the time of the clan's current build is over, asks the server
  // whether the build has ended.
  Task<> StartMainTask(Ptr<MainPack> main);
  // Opens the clan tab. For a member, this loads the clan's data. A player without a clan sees a start screen, and
  // the data is only loaded when he presses a button there. `complete` runs after the data was requested, even if
  // the request has failed.
  void Init(const Ref<MainPopup>& mainPopup, const Done& complete);
  // Makes the next Init open the tab at the page about the fort, if the player is in a clan. Call this when he has
  // tapped the clan's fort on the map.
  void SetOpenPopupFromMap(const Ptr<MainPack>& main);
  // Forgets which chat messages the player has read. Call this before another player signs in on this device.
  void ForgetPlayer() { _lastSeenId = unknown; }

  static void UpLevel(int level);  // runs UpLevelClanAction if the player hasn't seen this level of the clan yet
  static int ClanLevelPrefs();     // the highest level of the clan that the player has seen
  static int ClanSpendRuby();      // all rubies that the player has ever spent on clans
  int GetCountSuperusers() const;  // how many supervisors the clan has; 0 while the clan tab is closed

  // Opens the popup about any clan.
  static void OnClickReviewClan(const Text& id);

  // These functions invite, promote or demote another player, whose state is `player`. After the server's answer,
  // they call `complete(areVisible)`. It must draw the buttons for these actions again, or hide them if
  // `areVisible` is false.
  Task<> OnClickInvite(Ptr<MainPack> player, UpdateButtons complete);
  void OnClickUpRank(const Ptr<MainPack>& player, const UpdateButtons& complete);
  void OnClickDownRank(const Ptr<MainPack>& player, const UpdateButtons& complete);

  // Handles a push notification about the clan.
  static void FromFirebase(const Map<Text, Text>& data);
  // Asks the server for new chat messages. If the clan tab is open, adds them to the chat. Otherwise, new messages
  // only turn on the red dot of the tab.
  void CheckNewMessages() { run(GetNewMessages()); }

  void OnClickBuyClanTokens(const Text& key) { run(BuyClanTokens(key)); }
  // Adds clan tokens to the player's score of this week. Call this when he has bought or won them for the clan.
  void AddToWeekScore(uint64_t tokens);

 private:
  // Returns a callback that calls the given method of this class. If the method is a coroutine, the callback starts
  // it and doesn't wait for its end.
  template <class Result, class... Args>
  std::function<void(Args...)> Handler(Result (ClanController::*method)(Args...)) {
    return [this, method](Args... args) {
      if constexpr (std::is_void_v<Result>) (this->*method)(args...);
      else run((this->*method)(args...));
    };
  }

  // The texts of a popup in which the player confirms an action.
  struct Question {
    Text title, message, button;
  };
  // Asks the player the question, and runs `action` if he agrees.
  static void Confirm(const Question& question, Done action);

  // Reports an action of the player to analytics. `level` is the level of the clan. `gains` lists the rubies and
  // tokens that the player has received. What he has paid is listed as a negative number.
  static void Report(const Text& action, int level, const List<std::pair<ResourceType, int64_t>>& gains = {});
  static void AddSpendRuby(int64_t rubies);
  static void OnClickProfile(const Text& id);

  // --- Opening, loading and closing the clan tab ---

  Task<> GetClanData(Ref<MainPopup> mainPopup, Done complete);
  void ShowStartScreen(const Ref<MainPopup>& mainPopup, const Done& complete);
  Task<> ApplyOpenedClan(Ptr<ClansPack> answer);
  void ApplyClan(const ClansPack& answer);
  void SetOwnClan(const Ptr<Clan>& clan);
  void InitPage();
  void OnClose();
  void OnClickOpenSubPage(ClanMenuType type);
  void LoadNewInvitation();
  void OnChatOpened();
  void AskForMessagesOften() const;
  void AskForMessagesRarely(bool startsNow) const;
  // Loads the clan's data again, and opens the first page of the clan tab. If the player has just become a member
  // of the clan, `joinedBy` tells analytics how.
  void ResetPage(ClanResetType joinedBy = ClanResetType::none) { run(Reload(joinedBy)); }
  // Loads the clan's data again. Call this if a request has failed: the server may have refused it because the clan
  // has changed, and then the data on the screen is out of date.
  void ReloadAfterFailure() { ResetPage(); }
  Task<> Reload(ClanResetType joinedBy);
  Task<> Refresh();  // loads the clan's data again, but keeps the open page and the text that the player has typed
  bool IsPageShown() const;
  void OnLeaveClanAction();

  // --- Founding, joining and leaving a clan ---

  void OnClickOpenCreate();
  Task<> OnClickCreatePopup(Text name, Text descr, int minLevel, Text type, Done complete);
  void OnClickSearchPopup();
  Task<> OnClickSearch(Text search, bool canJoin, Done fail);
  Task<> ReviewClan(Text id);
  void OpenReview(const Ptr<LiveClan>& shownClan);
  Task<> OnClickJoin(Ref<ClanReviewPopup> popup, Ptr<Clan> clan);
  void OpenJoinedClan(const Clan& clan);
  Task<> OnClickAcceptInvite(int id);
  Task<> OnClickRejectInvite(int id);
  Task<> OnClickAccept(Ptr<ClanMessage> request);
  Task<> OnClickReject(Ptr<ClanMessage> request);
  Task<> OnClickDeleteRequest(Text cmsId);
  Task<> OnClickDeleteKick(Text cmsId);
  void OnClickLeaveClan(const Done& complete);
  Task<> LeaveClan(Done complete);
  void OnLeft();
  void OnClickMembers(const Ptr<LiveClan>& clan);
  static void OnClickCopyId(const Text& id);

  // --- Changing the ranks of members and the settings of the clan ---

  void StoreNewRank(MainPack& member, const ClansChangeRankPack& answer);
  Task<> ChangeRank(Ptr<MainPack> member, Text direction, UpdateButtons updateButtons);
  void OnClickSetting();
  Task<> OnClickSaveSetting(Text descr, int minLevel, Text type);
  void OnClickChangeName(Done complete);
  Task<> OnClickConfirmChangeName(Text name, Done complete);
  void OnClickEmblemInfo();
  void OnClickEmblemEdit();
  Task<> OnClickSaveEmblem(Done complete, Ptr<Emblem> emblem);

  // --- Sending and receiving chat messages ---

  void MessageReceived(const Map<Text, Text>& data);
  void OnPushAboutPlayer(const ClanMessage& message);
  void OnPushedInvitation();
  bool IsOfOtherClan(const ClanMessage& message) const;
  bool HasAcceptedPlayer(const ClanMessage& message) const;
  bool IsChatShown() const;
  void DataFromNewMessage(const Ptr<ClanMessage>& message);
  void ReceiveAll(const List<Ptr<ClanMessage>>& newestFirst);
  bool AddToChat(const Ptr<ClanMessage>& message);
  void LightRedDot();
  void OnAccepted(const ClanMessage& message);
  Task<> GetNewMessages();
  Task<> UpdateRedDot();
  Task<> UpdateChat(Ptr<LiveClan> data);
  Task<std::optional<List<Ptr<ClanMessage>>>> LoadMessagesBackTo(int lastKnownId);
  Task<> GetMessagesAfter(int requestId);
  Task<> GetOffsetMessage(int oldestId);
  Task<> GetMessageById(int cmsId);
  // Loads one message and adds it to the chat. Call this after an action that the server has announced in the chat,
  // for example a promotion. The server's answer to the action contains the id of the message.
  void ShowChatMessage(int cmsId) { run(GetMessageById(cmsId)); }
  Task<> OnClickSendMessage(Text text, Done clearInput, Done restoreInput);
  void ShowSentMessage(int cmsId, const Text& text);

  // --- The clan's tokens, its fort and the leaderboards ---

  void ClearTops();
  Task<> BuyClanTokens(Text key);
  void ReportBoughtTokens(const TokenPrice& bundle) const;
  static void OnClickPerks(const Ptr<Clan>& clan);
  void OnClickRoomUpgradeInfo();
  void OnClickInfoRoom(ClanBuildType type);
  Task<> OnClickBuildRoom(Text key);
  Task<> OnClickBuildSpeedup();
  Task<> StoreFinishedBuild();
  Task<> OnBuildCheck();
  Ptr<Clan> OwnClan() const;
  Task<> OnClickTopPage(TopType type, std::function<void(Ptr<TopPack>)> complete);
  static void OnClickTopReward(TopType type);

  Ref<MainClanPage> _page;
  Ptr<LiveClan> _data;  // what the tab shows; null while the tab is closed
  Ptr<MainPack> _main;
  Keep<TopCache> _topPackages;

  // The id of the newest chat message that the player has seen. Messages from before he signed in count as seen.
  int _lastSeenId = unknown;
  static constexpr int unknown = -1;

  // Each of these flags is true while a request of the chat is running, so that the request isn't sent twice.
  bool _hasSendMessage = false;  // the request that sends a message of the player
  bool _isWaitMessage = false;   // the request that loads new messages
  bool _isWaitOlder = false;     // the request that loads older messages

  bool _opensAtFort = false;       // the next Init() opens the tab at the page about the fort
  bool _hasNewInvitation = false;  // a clan has invited the player, and the search page doesn't show it yet
};
