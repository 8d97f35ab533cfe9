// The part of ClanController that opens the clan tab, loads its data and connects its buttons.
#include "game/clans/clan_controller.h"

#include "engine/files/preferences.h"
#include "game/clans/chat/clan_chat_update.h"
#include "game/clans/clan_merges.h"
#include "game/clans/clan_requests.h"
#include "game/clans/live_clan.h"
#include "game/clans/main_clan_page.h"
#include "game/core/analytics/event_controller.h"
#include "game/core/call.h"
#include "game/player/indicators/indicator_controller.h"
#include "game/player/main_server_data.h"
#include "game/progress/quests/quest_controller.h"
#include "game/pvp/tops/top_cache.h"
#include "game/pvp/tops/top_requests.h"
#include "game/shell/main_controller.h"
#include "game/shell/menu/main_popup.h"
#include "game/ui/loading/screen_loading.h"
#include "game/ui/popups/confirm_popup.h"
#include "game/ui/popups/popup_manager.h"

namespace {
constexpr const char* levelKey = "ClanLevel";
// The space at the beginning is a mistake, but it must stay: players have saved values under this key.
constexpr const char* spendRubyKey = " ClanSpendRuby";

// Returns whether the clan's current build should have ended by now. Only the server knows whether it really has.
bool IsBuildOverdue(const Clan& clan) {
  int secondsLeft = clan.GetBuildExpTime();
  return clan.IsBuilding() && secondsLeft < 0;
}

void ReportJoined(ClanController::ClanResetType joinedBy, int clanLevel) {
  EventController::ClanAction.report(Text(nameOf(joinedBy)), clanLevel, /*division=*/"", /*questProgress=*/"");
}
}  // namespace

ClanController::ClanController()
    : _main(MainServerData::Own()), _topPackages(makeObject<TopCache>(&ClansTopsSendServerData::Fetch)) {
  Instance = this;
  LeaveClanAction.add(this, &ClanController::OnLeaveClanAction);
}

ClanController::~ClanController() = default;

// Called whenever the player's state (`main`) has been loaded. If the clan's current build should have ended by
// now, asks the server about it.
Task<> ClanController::StartMainTask(Ptr<MainPack> main) {
  _main = main;

  // While the clan page is closed, its data becomes out of date. It is loaded again when the page opens.
  if (!IsPageShown()) _data = nullptr;

  auto clan = main->clan;
  if (!clan || !IsBuildOverdue(*clan)) co_return;

  auto answer = co_await ClansBuildCheckServerData::Request(/*isSilent=*/true);
  if (answer) clan->SetFromBuildCheck(*answer);
}

void ClanController::Init(const Ref<MainPopup>& mainPopup, const Done& complete) {
  if (_main->HasClan()) {
    run(GetClanData(mainPopup, complete));
    return;
  }

  _page = mainPopup->InitClanPage();
  ShowStartScreen(mainPopup, complete);
}

void ClanController::ShowStartScreen(const Ref<MainPopup>& mainPopup, const Done& complete) {
  if (!_page) return;

  auto openTab = [=, this] { run(GetClanData(mainPopup, complete)); };
  auto openPerks = [this] { OnClickPerks(_main->clan); };
  _page->ShowStartScreen(_main, openTab, openPerks);
}

// Loads the clan's data and shows it in the clan tab. If the server doesn't answer, the tab shows a start screen
// with a button to try again.
Task<> ClanController::GetClanData(Ref<MainPopup> mainPopup, Done complete) {
  Loading loading;
  _page = mainPopup->InitClanPage();

  auto answer = co_await ClansServerData::Request();
  if (answer && IsPageShown()) co_await ApplyOpenedClan(answer);

  if (IsPageShown()) {
    bool isLoaded = _data != nullptr;
    if (isLoaded) InitPage();
    else ShowStartScreen(mainPopup, /*complete=*/{});  // `complete` runs below
  }
  CallIfSet(complete);
}

// Called when the clan tab is open and the server has sent the clan. Stores the clan in `_data` and in the player's
// state.
Task<> ClanController::ApplyOpenedClan(Ptr<ClansPack> answer) {
  QuestController::Instance().ClearData();
  SetFromClanData(*_main, *answer);  // stores only the current duel
  ApplyClan(*answer);                // stores everything else

  if (IsBuildOverdue(*_main->clan)) co_await OnBuildCheck();
}

// Stores a clan that the server has sent, and updates everything that depends on it. The player's state and the
// clan tab then use the same Clan object.
void ClanController::ApplyClan(const ClansPack& answer) {
  // If the tab shows this clan already, its pages use the object in `_data`. So this object must not be replaced.
  bool isShownAlready = IsPageShown() && _data && _data->clan->id == answer.clan->id;
  auto loaded = isShownAlready ? _data : make<LiveClan>();
  loaded->TakeOwnClan(answer);

  bool wasThrownOut = !loaded->kicks.empty();
  IndicatorController::Fire<ClanKickSignal>(wasThrownOut);  // a red dot
  SetOwnClan(loaded->clan);                                 // in the player's state
  UpLevel(loaded->clan->level);  // reports the level if the player hasn't seen it yet
  ClearTops();  // the leaderboards are loaded again when they are opened

  if (!IsPageShown()) return;  // the player has closed the tab during the request
  _data = loaded;
  AskForMessagesOften();
}

// Stores `clan` in the player's state. If the player was in another clan before, or in none, also runs the events
// LeaveClanAction and JoinClanAction.
void ClanController::SetOwnClan(const Ptr<Clan>& clan) {
  int oldId = _main->clan->Id();
  int newId = clan->Id();
  FromUpdateClan(*_main, clan);  // stores `clan` in the player's state
  if (newId == oldId) return;

  // Without a clan, the id is -1.
  bool hadClan = oldId >= 0;
  bool hasClan = newId >= 0;

  QuestController::Instance().ClearData();  // each clan has its own quests
  if (hadClan) LeaveClanAction();
  if (hasClan) JoinClanAction(newId);
}

// Sets what the buttons of the clan tab do, and fills the tab.
void ClanController::InitPage() {
  auto& page = *_page;
  page.SetClickClan(OnClickReviewClan);
  page.SetCreateClan(Handler(&ClanController::OnClickOpenCreate));
  page.SetClickSettingClan(Handler(&ClanController::OnClickSetting));
  page.SetClickSubmit(Handler(&ClanController::OnClickSendMessage));
  page.SetClickDeleteRequest(Handler(&ClanController::OnClickDeleteRequest));
  page.SetClickDeleteKick(Handler(&ClanController::OnClickDeleteKick));
  page.SetClickRejectMessage(Handler(&ClanController::OnClickReject));
  page.SetClickAcceptMessage(Handler(&ClanController::OnClickAccept));
  page.SetClickProfile(OnClickProfile);
  page.SetClickRejectInvite(Handler(&ClanController::OnClickRejectInvite));
  page.SetClickAcceptInvite(Handler(&ClanController::OnClickAcceptInvite));
  page.SetOffsetMessage(Handler(&ClanController::GetOffsetMessage));
  page.SetClickSearch(Handler(&ClanController::OnClickSearch));
  page.SetClickTop(Handler(&ClanController::OnClickTopPage));
  page.SetClickTopReward(OnClickTopReward);
  page.OpenSubPage(Handler(&ClanController::OnClickOpenSubPage));  // only sets the callback
  page.SetClickBuyTokens(Handler(&ClanController::BuyClanTokens));
  page.SetClickBuild(Handler(&ClanController::OnClickBuildRoom));
  page.SetClickSpeedup(Handler(&ClanController::OnClickBuildSpeedup));
  page.SetEndUpgrade([this] { run(OnBuildCheck()); });
  page.SetClickPerks([this] { OnClickPerks(OwnClan()); });
  page.SetClickRoomsUpgradeInfo(Handler(&ClanController::OnClickRoomUpgradeInfo));
  page.SetClickInfoRoom(Handler(&ClanController::OnClickInfoRoom));
  page.SetClosePage(Handler(&ClanController::OnClose));
  page.SetRefresh([this] { run(Refresh()); });

  _hasNewInvitation = false;  // `_data` contains all invitations
  page.Init(_main, _data);

  bool opensAtFort = std::exchange(_opensAtFort, false);
  if (opensAtFort) page.OpenRoomPage();
}

// Called when the player has closed the clan tab.
void ClanController::OnClose() {
  _data = nullptr;
  AskForMessagesRarely(/*startsNow=*/true);
}

// Called when a page of the clan tab has opened. Loads new invitations for the search page, and sets how often the
// game asks for chat messages.
void ClanController::OnClickOpenSubPage(ClanMenuType type) {
  if (type == ClanMenuType::search) LoadNewInvitation();

  if (type == ClanMenuType::chat) OnChatOpened();
  else AskForMessagesRarely(/*startsNow=*/false);
}

// If a clan has invited the player since the data was loaded, loads it again, so that the search page lists the
// invitation.
void ClanController::LoadNewInvitation() {
  if (!_hasNewInvitation) return;

  _hasNewInvitation = false;
  ResetPage();
}

// Called when the player has opened the chat. The messages there count as seen.
void ClanController::OnChatOpened() {
  AskForMessagesOften();

  bool hasMessages = _data && !_data->messages.empty();
  if (hasMessages) _lastSeenId = _data->messages.front()->cms_id;  // the newest message is in front
}

// Lets the game ask for new chat messages at short intervals, until AskForMessagesRarely() is called.
void ClanController::AskForMessagesOften() const { ClanChatUpdate::Instance().InitClan(_data); }

// Lets the game ask for new chat messages at long intervals, while the chat isn't open. If `startsNow` is true, it
// asks at once, too.
void ClanController::AskForMessagesRarely(bool startsNow) const {
  ClanChatUpdate::Instance().InitMain(_main, /*isNowUpdate=*/startsNow);
}

// Loads the clan's data again and opens the first page of the clan tab. If the server doesn't answer, the tab
// doesn't change. `joinedBy` is for analytics: it tells whether the player has just created the clan or accepted its
// invitation. In all other cases, it is `none`.
Task<> ClanController::Reload(ClanResetType joinedBy) {
  if (!IsPageShown()) co_return;

  Loading loading;
  auto answer = co_await ClansServerData::Request();
  if (!answer) co_return;

  bool hasJoined = joinedBy != ClanResetType::none;
  if (hasJoined) ReportJoined(joinedBy, answer->clan->level);
  ApplyClan(*answer);
  if (IsPageShown()) InitPage();
}

// Loads the clan's data again without interrupting the player. The clan tab stays at the same page, and keeps the
// text that the player has typed.
Task<> ClanController::Refresh() {
  if (!_data) co_return;

  auto answer = co_await ClansServerData::Request(/*isSilent=*/true);
  if (!answer) co_return;

  ApplyClan(*answer);
  if (IsPageShown()) _page->Refill(_main, _data);
}

bool ClanController::IsPageShown() const { return _page && _page->IsShow(); }
Ptr<Clan> ClanController::OwnClan() const { return _data ? _data->clan : _main->clan; }

// Returns how many supervisors the clan has. While the clan tab is closed, the game doesn't know the members, and
// this returns 0.
int ClanController::GetCountSuperusers() const { return _data ? _data->GetCountUserRank(ClanRankType::SUPERVISOR) : 0; }

// Called when the player taps the clan's fort on the map, before the clan tab opens. If he is in a clan, the tab
// will open at the page about the fort.
void ClanController::SetOpenPopupFromMap(const Ptr<MainPack>& main) { _opensAtFort = main->HasClan(); }

// Returns the highest level of the clan for which UpLevelClanAction has run. This level is saved, so that the
// action runs only once for each level.
int ClanController::ClanLevelPrefs() { return Preferences::current().getInt(levelKey); }

void ClanController::OnLeaveClanAction() {
  Preferences::current().setInt(levelKey, 0);  // the player hasn't seen any level of his next clan yet
  IndicatorController::RemoveSave(IndicatorMainType::clans_msg);
}

void ClanController::UpLevel(int level) {
  int highestSeenLevel = ClanLevelPrefs();
  if (level <= highestSeenLevel) return;

  UpLevelClanAction(level);
  Preferences::current().setInt(levelKey, level);
}

int ClanController::ClanSpendRuby() { return Preferences::current().getInt(spendRubyKey); }
void ClanController::AddSpendRuby(int64_t rubies) {
  Preferences::current().setInt(spendRubyKey, ClanSpendRuby() + static_cast<int>(rubies));
}

void ClanController::Report(const Text& action, int level, const List<std::pair<ResourceType, int64_t>>& gains) {
  ClanStatData record(action, level, /*division=*/"", /*questProgress=*/"");
  for (auto [type, count] : gains) record.AddResource(type, count);
  record.AddSpendRuby(ClanSpendRuby());
  EventController::ClanAction(record);
}

// Asks the player a question, and runs the action if he agrees.
void ClanController::Confirm(const Question& question, Done action) {
  auto popup = PopupManager::Open<ConfirmPopup>();
  if (!popup) return;

  auto agree = [popup, action] {
    action();
    if (popup) popup->Close();  // the action may have closed it
  };
  popup->InitFree(agree, question.button);  // a button without a price
  popup->SetMessage(question.message);
  popup->SetTitle(question.title);
}

void ClanController::OnClickProfile(const Text& id) { MainController::OpenProfile(id); }
