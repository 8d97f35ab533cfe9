// The clan tab: opening, wiring, loading anew and closing.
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
constexpr const char* spendRubyKey = " ClanSpendRuby";     // devices hold it with this blank
}  // namespace

ClanController::ClanController()
    : _main(MainServerData::Own()), _topPackages(makeObject<TopCache>(&ClansTopsSendServerData::Fetch)) {
  Instance = this;
  LeaveClanAction.add(this, &ClanController::OnLeaveClanAction);
}

ClanController::~ClanController() = default;

Task<> ClanController::StartMainTask(Ptr<MainPack> main) {
  _main = main;
  if (!IsPageShown()) _data = nullptr;  // the menu that showed it is gone, and its red dots with it
  auto clan = main->clan;
  if (!clan || !clan->IsBuilding() || clan->GetBuildExpTime() >= 0) co_return;
  if (auto answer = co_await ClansBuildCheckServerData::Request(true)) clan->SetFromBuildCheck(*answer);
}

void ClanController::Init(const Ref<MainPopup>& mainPopup, const Done& complete) {
  if (_main->HasClan()) return run(GetClanData(mainPopup, complete));
  _page = mainPopup->InitClanPage();
  ShowStartScreen(mainPopup, complete);
}

void ClanController::ShowStartScreen(const Ref<MainPopup>& mainPopup, const Done& complete) {
  if (!_page) return;
  _page->ShowStartScreen(
      _main, [=, this] { run(GetClanData(mainPopup, complete)); }, [this] { OnClickPerks(_main->clan); });
}

// Without an answer the start screen offers another try.
Task<> ClanController::GetClanData(Ref<MainPopup> mainPopup, Done complete) {
  Loading loading;
  _page = mainPopup->InitClanPage();
  auto answer = co_await ClansServerData::Request();
  if (answer && IsPageShown()) {
    QuestController::Instance().ClearData();
    SetFromClanData(*_main, *answer);
    TakeClan(*answer);
    if (_main->clan->IsBuilding() && _main->clan->GetBuildExpTime() < 0) co_await OnBuildCheck();
  }
  if (IsPageShown()) _data ? InitPage() : ShowStartScreen(mainPopup, {});
  CallIfSet(complete);
}

// From now on the player's state and the tab share the clan. It may have taken him in or put him ashore while nobody
// told him.
void ClanController::TakeClan(const ClansPack& answer) {
  bool isShown = IsPageShown() && _data && _data->clan->id == answer.clan->id;
  auto taken = isShown ? _data : make<LiveClan>();
  taken->Take(answer);
  IndicatorController::Fire<ClanKickSignal>(!taken->kicks.empty());
  int before = _main->clan->Id(), now = taken->clan->Id();
  FromUpdateClan(*_main, taken->clan);
  if (before != now) {
    QuestController::Instance().ClearData();
    if (before >= 0) LeaveClanAction();
    if (now >= 0) JoinClanAction(now);
  }
  UpLevel(taken->clan->level);
  ClearTops();
  if (!IsPageShown()) return;
  _data = taken;
  ClanChatUpdate::Instance().InitClan(_data);
}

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
  page.OpenSubPage(Handler(&ClanController::OnClickOpenSubPage));
  page.SetClickBuyTokens(Handler(&ClanController::BuyClanTokens));
  page.SetClickBuild(Handler(&ClanController::OnClickBuildRoom));
  page.SetClickSpeedup(Handler(&ClanController::OnClickBuildSpeedup));
  page.SetEndUpgrade([this] { run(OnBuildCheck()); });
  page.SetClickPerks([this] { OnClickPerks(OwnClan()); });
  page.SetClickRoomsUpgradeInfo(Handler(&ClanController::OnClickRoomUpgradeInfo));
  page.SetClickInfoRoom(Handler(&ClanController::OnClickInfoRoom));
  page.SetClosePage(Handler(&ClanController::OnClose));
  _isUpdateInvite = false;
  page.SetRefresh([this] { run(Refresh()); });
  page.Init(_main, _data);
  if (std::exchange(_isOpenBuild, false)) page.OpenRoomPage();
}

void ClanController::OnClose() {
  _data = nullptr;
  ClanChatUpdate::Instance().InitMain(_main, true);
}

void ClanController::OnClickOpenSubPage(ClanMenuType type) {
  if (type == ClanMenuType::search && std::exchange(_isUpdateInvite, false)) ResetPage();
  if (type != ClanMenuType::chat) return ClanChatUpdate::Instance().InitMain(_main, false);
  ClanChatUpdate::Instance().InitClan(_data);
  if (_data && !_data->messages.empty()) _lastSeenId = _data->messages.front()->cms_id;
}

// Without an answer the page keeps what it has.
Task<> ClanController::Reload(ClanResetType type) {
  if (!IsPageShown()) co_return;
  Loading loading;
  auto answer = co_await ClansServerData::Request();
  if (!answer) co_return;
  if (type != ClanResetType::none) EventController::ClanAction.report(Text(nameOf(type)), answer->clan->level, "", "");
  TakeClan(*answer);
  if (IsPageShown()) InitPage();
}

// The player goes on with what he reads and writes.
Task<> ClanController::Refresh() {
  auto answer = _data ? co_await ClansServerData::Request(true) : nullptr;
  if (!answer) co_return;
  TakeClan(*answer);
  if (IsPageShown()) _page->Refill(_main, _data);
}

bool ClanController::IsPageShown() const { return _page && _page->IsShow(); }
Ptr<Clan> ClanController::OwnClan() const { return _data ? _data->clan : _main->clan; }
void ClanController::SetOpenPopupFromMap(const Ptr<MainPack>& main) { _isOpenBuild = main->HasClan(); }
int ClanController::GetCountSuperusers() const { return _data ? _data->GetCountUserRank(ClanRankType::SUPERVISOR) : 0; }

int ClanController::ClanLevelPrefs() { return Preferences::current().getInt(levelKey); }
void ClanController::OnLeaveClanAction() {
  Preferences::current().setInt(levelKey, 0);
  IndicatorController::RemoveSave(IndicatorMainType::clans_msg);
}

void ClanController::UpLevel(int level) {
  if (ClanLevelPrefs() >= level) return;
  UpLevelClanAction(level);
  Preferences::current().setInt(levelKey, level);
}

int ClanController::ClanSpendRuby() { return Preferences::current().getInt(spendRubyKey); }
void ClanController::AddSpendRuby(int64_t rubies) {
  Preferences::current().setInt(spendRubyKey, ClanSpendRuby() + static_cast<int>(rubies));
}

void ClanController::Report(const Text& action, int level, const List<std::pair<ResourceType, int64_t>>& gains) {
  ClanStatData record(action, level, "", "");
  for (auto [type, count] : gains) record.AddResource(type, count);
  record.AddSpendRuby(ClanSpendRuby());
  EventController::ClanAction(record);
}

void ClanController::Confirm(const Question& question, Done action) {
  auto popup = PopupManager::Open<ConfirmPopup>();
  if (!popup) return;
  auto agree = [popup, action] {
    action();
    if (popup) popup->Close();
  };
  popup->InitFree(agree, question.button);
  popup->SetMessage(question.message);
  popup->SetTitle(question.title);
}

void ClanController::OnClickProfile(const Text& id) { MainController::OpenProfile(id); }
