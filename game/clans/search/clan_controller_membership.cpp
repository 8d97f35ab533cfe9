// The part of ClanController for joining and leaving clans: founding one, searching, invitations and requests.
#include "engine/device/device.h"
#include "game/clans/clan_controller.h"
#include "game/clans/clan_merges.h"
#include "game/clans/clan_requests.h"
#include "game/clans/live_clan.h"
#include "game/clans/members/clan_users.h"
#include "game/clans/search/clan_review.h"
#include "game/clans/search/clan_search.h"
#include "game/clans/settings/clan_create_popup.h"
#include "game/config/text/localize_key.h"
#include "game/core/call.h"
#include "game/player/main_pack.h"
#include "game/progress/quests/quest_controller.h"
#include "game/shell/menu/main_popup.h"
#include "game/ui/popups/popup_manager.h"
#include "game/ui/widgets/hint.h"

namespace {
// Shows the clans that the server suggests, the player's invitations and his requests. All of them were loaded when
// the clan tab opened.
void ShowSuggestions(LiveClan& data) { data.SetFromSearch(data.clans_list, data.invitations, data.requests); }
// Shows only the clans that were found, without the player's invitations and requests.
void ShowFound(LiveClan& data, const LiveClan::Clans& found) {
  data.SetFromSearch(found, /*invited=*/{}, /*asked=*/{});
}

// Closes the popup about a clan, and the list of its members.
void CloseReview() {
  PopupManager::Close<ClanMembersPopup>();
  PopupManager::Close<ClanReviewPopup>();
}
}  // namespace

void ClanController::OnClickOpenCreate() {
  auto popup = PopupManager::Open<ClanCreatePopup>();
  if (!popup) return;

  popup->Init();
  popup->SetClickCreate([this](Text name, Text descr, int minLevel, Text type) {
    run(OnClickCreatePopup(name, descr, minLevel, type, PopupManager::Close<ClanCreatePopup>));
  });
}

// Creates a clan. `complete` runs only if the server has created it.
Task<> ClanController::OnClickCreatePopup(Text name, Text descr, int minLevel, Text type, Done complete) {
  auto answer =
      co_await AskClans<ClansCreateServerData>({.name = name, .descr = descr, .min_level = minLevel, .type_ = type});
  if (!answer) co_return;

  FromCreateClan(*_main, *answer);  // stores the player's rubies, also after a refusal
  bool isRefused = answer->id < 0;
  if (isRefused) co_return;

  CallIfSet(complete);
  ResetPage(ClanResetType::create);
}

void ClanController::OnClickSearchPopup() {
  if (!_data) return;
  auto popup = PopupManager::Open<ClanSearchPopup>();
  if (!popup) return;

  popup->Init(_data);
  popup->SetClickSearch(Handler(&ClanController::OnClickSearch));
  popup->SetClickClan(OnClickReviewClan);
  run(OnClickSearch(/*search=*/"", /*canJoin=*/true, /*fail=*/{}));  // fills the popup with suggested clans
}

// Searches for clans. The result is passed to the event LiveClan::SearchAction, which updates the screens. If the
// server doesn't answer, `fail` runs.
Task<> ClanController::OnClickSearch(Text search, bool canJoin, Done fail) {
  if (!_data) co_return;

  // If the player searches without a text for clans that he can join, he gets the clans that the server suggests.
  // They are usually loaded already, together with his invitations and requests.
  bool wantsSuggestions = canJoin && search.empty();
  bool hasSuggestions = !_data->clans_list.empty();
  if (wantsSuggestions && hasSuggestions) {
    ShowSuggestions(*_data);
    co_return;
  }

  auto answer = co_await AskClans<ClansSearchServerData>({.search = search, .can_join = canJoin});
  if (!answer) {
    CallIfSet(fail);
    co_return;
  }
  if (!_data) co_return;  // the tab has been closed meanwhile

  if (wantsSuggestions) _data->clans_list = answer->clans_list;  // so that they needn't be requested again
  ShowFound(*_data, answer->clans_list);
}

void ClanController::OnClickReviewClan(const Text& id) {
  if (Instance) run(Instance->ReviewClan(id));
}

// Loads any clan and opens the popup about it.
Task<> ClanController::ReviewClan(Text id) {
  auto answer = co_await AskClans<ClansGetClanServerData>({.id = id});
  if (!answer) co_return;
  if (!PopupManager::Get<MainPopup>()) co_return;  // the player has left the main menu meanwhile

  auto shownClan = make<LiveClan>();
  shownClan->TakeClan(*answer);
  OpenReview(shownClan);
}

// Opens the popup about the clan `shownClan`, and sets what its buttons do.
void ClanController::OpenReview(const Ptr<LiveClan>& shownClan) {
  CloseReview();  // the player may still be looking at another clan
  auto popup = PopupManager::Open<ClanReviewPopup>();
  if (!popup) return;

  popup->Init(/*myData=*/_data, shownClan, _main);
  popup->SetClickJoin([this, popup, clan = shownClan->clan] { run(OnClickJoin(popup, clan)); });
  popup->SetClickProfile(OnClickProfile);
  popup->SetClickPerks([clan = shownClan->clan] { OnClickPerks(clan); });
  popup->SetClickCopyId(OnClickCopyId);
  popup->SetClickMembers([this, shownClan] { OnClickMembers(shownClan); });
}

// Joins the clan. If the clan chooses its members, the player only asks to join, and the clan decides later.
Task<> ClanController::OnClickJoin(Ref<ClanReviewPopup> popup, Ptr<Clan> clan) {
  auto answer = co_await AskClans<ClansJoinServerData>({.id = clan->Id()});
  if (!answer) {
    if (popup) popup->Close();
    ReloadAfterFailure();
    co_return;
  }

  bool hasJoined = answer->done;
  if (hasJoined) OpenJoinedClan(*clan);

  bool hasOnlyAsked = answer->request;
  if (hasOnlyAsked) {
    if (popup) popup->Close();
    if (_data) _data->FromJoinRequest(*answer, clan);
  }
}

// Called when the player has joined a clan. Closes all other popups and opens the tab with the new clan.
void ClanController::OpenJoinedClan(const Clan& clan) {
  // Stores the id now, so that GetClanData() doesn't take the clan for a new one and run JoinClanAction() again.
  _main->clan->id = clan.id;
  _main->clan->level = clan.level;
  Report("join", clan.level);
  JoinClanAction(clan.Id());

  auto menu = PopupManager::Get<MainPopup>();
  if (!menu) return;
  PopupManager::CloseAll(/*except=*/{menu});
  _data = nullptr;
  run(GetClanData(menu, /*complete=*/{}));
}

// Invites another player into the clan. After the server's answer, `complete` draws the invite button again. The
// button stays visible, but is locked if the player has an invitation now, or if the clan is full.
Task<> ClanController::OnClickInvite(Ptr<MainPack> player, UpdateButtons complete) {
  auto answer = co_await AskClans<ClansInviteServerData>({.prf_id = player->profile->id});

  bool isInvited = answer && answer->done;
  if (isInvited) {
    FromClanInvite(*player);  // marks him as invited
    Hint::Show(LocalizeKey::GetClanHintInvite());
  }

  bool isClanFull = answer && !answer->done;  // the server's only reason to refuse an invitation
  if (isClanFull) _main->clan->SetMaxUser();  // marks the clan as full

  if (complete) complete(/*areVisible=*/true);
}

// Accepts the invitation of the clan `id`, and then loads the clan tab again. If the server refuses, the tab was
// out of date: for example, another clan may have accepted the player.
Task<> ClanController::OnClickAcceptInvite(int id) {
  auto answer = co_await AskClans<ClansInviteActionServerData>({.id = id, .action = ClanActionType::accept});
  bool isAccepted = answer && answer->accept;
  ResetPage(isAccepted ? ClanResetType::accept_invite : ClanResetType::none);
}

Task<> ClanController::OnClickRejectInvite(int id) {
  auto answer = co_await AskClans<ClansInviteActionServerData>({.id = id, .action = ClanActionType::reject});
  bool isRejected = answer && answer->reject;
  if (!isRejected) ReloadAfterFailure();
  else if (_data) _data->FromRejectInvite(id);
}

// Accepts another player's request to join the clan. If that isn't possible, the player sees the reason.
Task<> ClanController::OnClickAccept(Ptr<ClanMessage> request) {
  auto answer =
      co_await AskClans<ClansReqActionServerData>({.cms_id = request->cms_id, .action = ClanActionType::accept});
  if (!_data) co_return;

  if (!answer) {
    // Without an answer, the other player has probably withdrawn his request to join. If only the connection has
    // failed, his request appears again when the clan's data is loaded the next time.
    _data->CloseRequest(*request);
    Hint::Show(LocalizeKey::GetClanHintRequestNone());
  } else if (answer->accept) {
    _data->FromAccept(request);
    co_await GetMessagesAfter(request->cms_id);  // loads the message that he has joined
  } else if (answer->in_clan) {
    _data->CloseRequest(*request);
    Hint::Show(LocalizeKey::GetClanHintPlayerInClan());
  } else if (_data->clan->IsFull()) {
    Hint::Show(LocalizeKey::GetClanHintIsFullJoin());
  }
}

// Rejects another player's request to join the clan.
Task<> ClanController::OnClickReject(Ptr<ClanMessage> request) {
  auto answer =
      co_await AskClans<ClansReqActionServerData>({.cms_id = request->cms_id, .action = ClanActionType::reject});
  if (!_data) co_return;

  // If the server doesn't confirm the rejection, the request probably no longer exists. So remove it in any case.
  _data->FromReject(request);

  bool isRejected = answer && answer->reject;
  if (isRejected) co_await GetMessagesAfter(request->cms_id);  // loads the message about the rejection
  else Hint::Show(LocalizeKey::GetClanHintRequestNone());
}

Task<> ClanController::OnClickDeleteRequest(Text cmsId) {
  auto answer = co_await AskClans<ClansDeleteReqServerData>({.cms_id = cmsId});
  if (!answer) ReloadAfterFailure();
  else if (answer->done && _data) _data->FromDeleteRequest(cmsId);
}

Task<> ClanController::OnClickDeleteKick(Text cmsId) {
  auto answer = co_await AskClans<ClansDeleteKickServerData>({.cms_id = cmsId});
  if (answer && answer->done && _data) _data->FromDeleteKick(cmsId);
}

// Asks the player to confirm that he wants to leave the clan, and then leaves it. The question for an owner says
// that the clan will be deleted, because an owner can only leave as the last member.
void ClanController::OnClickLeaveClan(const Done& complete) {
  using Key = LocalizeKey;
  Question dissolve{Key::GetConfirmDeleteClanHeader(), Key::GetConfirmDeleteClanReview(),
                    Key::GetConfirmDeleteClanButton()};
  Question leave{Key::GetConfirmLeaveClanHeader(), Key::GetConfirmLeaveClanReview(), Key::GetConfirmLeaveClanButton()};

  bool isOwner = _main->clan->RankType() == ClanRankType::OWNER;
  Confirm(isOwner ? dissolve : leave, [this, complete] { run(LeaveClan(complete)); });
}

// Leaves the clan. `complete` always runs, also if the request has failed.
Task<> ClanController::LeaveClan(Done complete) {
  auto answer = co_await ClansLeaveServerData::Request();
  CallIfSet(complete);
  if (!answer) {
    ReloadAfterFailure();
    co_return;
  }

  bool hasLeft = answer->leave || answer->destroy;  // if the last member leaves, the clan is destroyed
  if (!hasLeft) co_return;

  Report("exit", _main->clan->level);
  OnLeft();
}

// Called when the player has left his clan or has been thrown out.
void ClanController::OnLeft() {
  FromClanLeave(*_main);
  QuestController::Instance().ClearData();
  ResetPage();
  LeaveClanAction();
}

// Opens the popup that lists the members of the clan. If the popup about the clan is open, too, the list gets the
// same button to join.
void ClanController::OnClickMembers(const Ptr<LiveClan>& clan) {
  auto popup = PopupManager::Open<ClanMembersPopup>(/*isOnce=*/true);  // if the popup is open already, returns it
  if (!popup) return;

  popup->Init(_main, clan);
  popup->SetClickProfile(OnClickProfile);

  auto review = PopupManager::Get<ClanReviewPopup>();
  if (!review) return;

  popup->ShowJoin(*review, [this, review, clan] {
    run(OnClickJoin(review, clan->clan));
    PopupManager::Close<ClanMembersPopup>();
  });
}

void ClanController::OnClickCopyId(const Text& id) {
  Device::current().copy(id);
  Hint::Show(LocalizeKey::GetAlertCopyId());
}
