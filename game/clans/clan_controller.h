// The player's clan: its tab in the main menu, the way in and out, ranks and settings, the chat, the fort and the
// leaderboards. Every action is one request; its answer is merged into the tab's state, whose events redraw the
// screens.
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
struct ClansPack;
struct LiveClan;
struct Emblem;
struct MainPack;
struct TopPack;

class ClanController : public Object {
 public:
  using Done = std::function<void()>;
  using Answered = std::function<void(bool)>;
  MEMBER_ENUM(ClanResetType, none, create, accept_invite);

  static inline Ref<ClanController> Instance;
  static inline Action<int> JoinClanAction;                // (the clan's id)
  static inline Action<> LeaveClanAction;
  static inline Action<int> UpLevelClanAction;             // (its new level)

  ClanController();
  ~ClanController() override;

  // Before the menu opens: a build whose time ran out meanwhile ends.
  Task<> StartMainTask(Ptr<MainPack> main);
  // Opens the tab; `complete` runs when the server has been asked for the clan, which a player without one must wish
  // first.
  void Init(const Ref<MainPopup>& mainPopup, const Done& complete);
  // The tab will open at the fort.
  void SetOpenPopupFromMap(const Ptr<MainPack>& main);
  static void UpLevel(int level);
  static int ClanLevelPrefs();                             // the highest level of his clan that the player has seen
  static int ClanSpendRuby();                              // all that he has ever spent on clans
  int GetCountSuperusers() const;
  void ForgetPlayer() { _lastSeenId = unknown; }

  // The card of any clan.
  static void OnClickReviewClan(const Text& id);

  // What an officer can do with another player, whose state this is; `complete` learns whether to go on offering it.
  Task<> OnClickInvite(Ptr<MainPack> player, Answered complete);
  void OnClickUpRank(const Ptr<MainPack>& player, const Answered& complete);
  void OnClickDownRank(const Ptr<MainPack>& player, const Answered& complete);

  // A message of the clan has been pushed to the device.
  static void FromFirebase(const Map<Text, Text>& data);
  // The latest messages, with all that they change; while the tab is closed they only light its red dot.
  void CheckNewMessages() { run(GetNewMessages()); }

  void OnClickBuyClanTokens(const Text& key) { run(BuyClanTokens(key)); }
  // What he has brought to his clan counts on its leaderboards, and for his week.
  void OnBroughtTokens(uint64_t count);

 private:
  // An action for a screen.
  template <class Result, class... Args>
  std::function<void(Args...)> Handler(Result (ClanController::*method)(Args...)) {
    return [this, method](Args... args) {
      if constexpr (std::is_void_v<Result>) (this->*method)(args...);
      else run((this->*method)(args...));
    };
  }
  // It closes when the player agrees.
  struct Question {
    Text title, message, button;
  };
  static void Confirm(const Question& question, Done action);
  // For analytics: what he has done in a clan of this level, and the rubies and tokens that he gained by it.
  static void Report(const Text& action, int level, const List<std::pair<ResourceType, int64_t>>& gains = {});
  static void AddSpendRuby(int64_t rubies);
  static void OnClickProfile(const Text& id);

  // The tab.
  Task<> GetClanData(Ref<MainPopup> mainPopup, Done complete);
  void ShowStartScreen(const Ref<MainPopup>& mainPopup, const Done& complete);
  void TakeClan(const ClansPack& answer);
  void InitPage();
  void OnClose();
  void OnClickOpenSubPage(ClanMenuType type);
  void ResetPage(ClanResetType type = ClanResetType::none) { run(Reload(type)); }
  Task<> Reload(ClanResetType type);
  Task<> Refresh();
  bool IsPageShown() const;
  void OnLeaveClanAction();

  // Membership.
  void OnClickOpenCreate();
  Task<> OnClickCreatePopup(Text name, Text descr, int minLevel, Text type, Done complete);
  void OnClickSearchPopup();
  Task<> OnClickSearch(Text search, bool canJoin, Done fail);
  Task<> ReviewClan(Text id);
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

  // Ranks and settings.
  Task<> ChangeRank(Ptr<MainPack> player, Text direction, Answered complete);
  void OnClickSetting();
  Task<> OnClickSaveSetting(Text descr, int minLevel, Text type);
  void OnClickChangeName(Done complete);
  Task<> OnClickConfirmChangeName(Text name, Done complete);
  void OnClickEmblemInfo();
  void OnClickEmblemEdit();
  Task<> OnClickSaveEmblem(Done complete, Ptr<Emblem> emblem);

  // The chat.
  void MessageReceived(const Map<Text, Text>& data);
  void OnPushAboutPlayer(const ClanMessage& message);
  void OnPushedInvitation();
  bool IsOfOtherClan(const ClanMessage& message) const;
  bool IsChatShown() const;
  void DataFromNewMessage(const Ptr<ClanMessage>& message);
  void LightRedDot();
  void OnAccepted(const ClanMessage& message);
  Task<> GetNewMessages();
  Task<> GetMessagesAfter(int cmsId);
  Task<> GetOffsetMessage(int cmsId);
  Task<> GetMessageById(int cmsId);
  Task<> OnClickSendMessage(Text text, Answered setOnItsWay);

  // The fort and the leaderboards.
  void ClearTops();
  Task<> BuyClanTokens(Text key);
  static void OnClickPerks(const Ptr<Clan>& clan);
  void OnClickRoomUpgradeInfo();
  void OnClickInfoRoom(ClanBuildType type);
  Task<> OnClickBuildRoom(Text key);
  Task<> OnClickBuildSpeedup();
  Task<> OnBuildCheck();
  Ptr<Clan> OwnClan() const;
  Task<> OnClickTopPage(TopType type, std::function<void(Ptr<TopPack>)> complete);
  static void OnClickTopReward(TopType type);

  Ref<MainClanPage> _page;
  Ptr<LiveClan> _data;                                    // none while the tab is closed
  Ptr<MainPack> _main;
  Keep<TopCache> _topPackages;
  static constexpr int unknown = -1;
  int _lastSeenId = unknown;  // the newest message that he has seen, or that was there when he came
  bool _hasSendMessage = false, _isWaitMessage = false, _isWaitOlder = false;  // one of each at a time
  bool _isOpenBuild = false;
  bool _isUpdateInvite = false;  // an invitation has come that the search doesn't show yet
};
