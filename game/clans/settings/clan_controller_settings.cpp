// The part of ClanController for managing a clan: the ranks of its members, its settings,
// its name and its emblem.
#include "game/clans/clan_controller.h"
#include "game/clans/clan_merges.h"
#include "game/clans/clan_requests.h"
#include "game/clans/emblem/clan_emblem_popup.h"
#include "game/clans/live_clan.h"
#include "game/clans/main_clan_page.h"
#include "game/clans/search/clan_review.h"
#include "game/clans/settings/clan_setting_popup.h"
#include "game/config/text/localize_key.h"
#include "game/core/call.h"
#include "game/player/main_pack.h"
#include "game/ui/popups/popup_manager.h"
#include "game/ui/widgets/hint.h"

namespace {
using Key = LocalizeKey;

ClanRankType RankOf(const MainPack& member) { return member.clan ? member.clan->RankType() : ClanRankType::NONE; }
}  // namespace

// Promotes another member, whose state is `member`. The player must confirm it first if the member becomes a
// supervisor or the owner. A clan has only one owner, so the player then stops being the owner himself.
void ClanController::OnClickUpRank(const Ptr<MainPack>& member, const UpdateButtons& complete) {
  auto promote = [=, this] { run(ChangeRank(member, "up", complete)); };

  bool becomesSupervisor = RankOf(*member) == ClanRankType::OFFICER;
  bool becomesOwner = RankOf(*member) == ClanRankType::SUPERVISOR;
  if (becomesSupervisor) {
    Question question{Key::GetConfirmUpRankHeader(), Key::GetConfirmUpRankReview(), Key::GetConfirmUpRankButton()};
    Confirm(question, promote);
  } else if (becomesOwner) {
    Question question{Key::GetConfirmOwnerRankHeader(), Key::GetConfirmOwnerRankReview(),
                      Key::GetConfirmOwnerRankButton()};
    Confirm(question, promote);
  } else {
    promote();
  }
}

// Demotes another member. If he has the lowest rank already, he is thrown out of the clan, which the player must
// confirm first.
void ClanController::OnClickDownRank(const Ptr<MainPack>& member, const UpdateButtons& complete) {
  auto demote = [=, this] { run(ChangeRank(member, "down", complete)); };

  bool isKick = RankOf(*member) == ClanRankType::USER;
  if (isKick) {
    Question question{Key::GetConfirmClanKickHeader(), Key::GetConfirmClanKickReview(),
                      Key::GetConfirmClanKickButton()};
    Confirm(question, demote);
  } else {
    demote();
  }
}

// Stores the new rank of another member everywhere: in the list of the popup about the clan, in the member's own
// state, and in the list of the clan tab. If he has been thrown out (`answer.kick`), removes him from both lists.
void ClanController::StoreNewRank(MainPack& member, const ClansChangeRankPack& answer) {
  auto id = member.profile->id;
  auto clanPopup = PopupManager::Get<ClanReviewPopup>();
  if (clanPopup) clanPopup->ClanData()->FromChangeRank(id, answer);

  FromClanChangeRank(member, answer);  // updates the page about the member

  // A clan has only one owner. If the player has made the member the owner, he is a supervisor himself now.
  bool hasHandedOver = answer.priv_lvl == static_cast<int32_t>(ClanRankType::OWNER);
  if (hasHandedOver) _main->clan->priv_lvl = static_cast<int32_t>(ClanRankType::SUPERVISOR);

  bool isTabOpen = _data != nullptr;
  if (isTabOpen) _data->FromChangeRank(id, answer);
}

// Raises or lowers the rank of another member. `direction` is "up" or "down". If a member with the lowest rank goes
// down, he is thrown out of the clan. If the rank can't be changed, the buttons for it disappear.
Task<> ClanController::ChangeRank(Ptr<MainPack> member, Text direction, UpdateButtons updateButtons) {
  auto answer = co_await AskClans<ClansChangeRankServerData>({.prf_id = member->profile->id, .direction = direction});

  // The server refuses a promotion if the clan has as many supervisors as it may have.
  bool isRefused = answer && answer->clan_superusers_limit;
  if (isRefused) Hint::Show(Key::GetClanHintLimitSuperusers());

  bool isChanged = answer && !isRefused;
  if (isChanged) {
    StoreNewRank(*member, *answer);
    ShowChatMessage(answer->cms_id);  // the server's message about the new rank
  }
  if (updateButtons) updateButtons(/*areVisible=*/isChanged);
}

void ClanController::OnClickSetting() {
  if (!_data) return;
  auto popup = PopupManager::Open<ClanSettingPopup>();
  if (!popup) return;

  Done closePopup = PopupManager::Close<ClanSettingPopup>;
  popup->Init(_data);
  popup->SetClickLeave([this, closePopup] { OnClickLeaveClan(/*complete=*/closePopup); });
  popup->SetClickSave(Handler(&ClanController::OnClickSaveSetting));
  popup->SetClickSearch(Handler(&ClanController::OnClickSearchPopup));
  popup->SetClickEmblemEdit(Handler(&ClanController::OnClickEmblemEdit));
  popup->SetClickEmblemInfo(Handler(&ClanController::OnClickEmblemInfo));
  popup->SetClickCopyId(OnClickCopyId);
  popup->SetClickChangeName(Handler(&ClanController::OnClickChangeName));
}

Task<> ClanController::OnClickSaveSetting(Text descr, int minLevel, Text type) {
  auto answer = co_await AskClans<ClansEditServerData>({.descr = descr, .min_level = minLevel, .type_ = type});
  if (answer && answer->done && _data) _data->SetFromEdit(descr, minLevel, type);
}

// Opens the popup in which the player changes the clan's name. `complete` runs when the server has stored the new
// name.
void ClanController::OnClickChangeName(Done complete) {
  if (!_data) return;
  auto popup = PopupManager::Open<ClanChangeNamePopup>(/*isOnce=*/true);  // if the popup is open already, returns it
  if (!popup) return;

  popup->Init(_data->clan);
  popup->SetClickChangeName([this, complete](Text name) { run(OnClickConfirmChangeName(name, complete)); });
}

Task<> ClanController::OnClickConfirmChangeName(Text name, Done complete) {
  auto answer = co_await AskClans<ClansChangeNameServerData>({.name = name});
  bool isChanged = answer && answer->done;
  if (!isChanged || !_data) co_return;

  _data->SetFromChangeName(name);
  CallIfSet(complete);
  PopupManager::Close<ClanChangeNamePopup>();
}

// Opens ClanTokenInfoPopup. It explains that a clan gets its emblem for a good place in a leaderboard, for
// example in the one that counts clan tokens. A button there opens the leaderboards.
void ClanController::OnClickEmblemInfo() {
  auto popup = PopupManager::Open<ClanTokenInfoPopup>();
  if (!popup) return;

  if (_data) popup->Init(*_data->clan);
  popup->SetClickShowTop([this] {
    PopupManager::Close<ClanTokenInfoPopup>();
    PopupManager::Close<ClanSettingPopup>();
    if (_page) _page->OpenTopPage();
  });
}

void ClanController::OnClickEmblemEdit() {
  if (!_data) return;
  auto popup = PopupManager::Open<ClanEmblemPopup>();
  if (!popup) return;

  Ptr<Emblem> emblem(_data->clan, &_data->clan->Emblem);  // keeps the whole clan alive
  popup->Init(emblem);
  popup->SetClickSaveAction(Handler(&ClanController::OnClickSaveEmblem));
}

// Saves the emblem that the player has edited. Does nothing if it hasn't changed.
Task<> ClanController::OnClickSaveEmblem(Done complete, Ptr<Emblem> emblem) {
  if (!_data) co_return;
  auto text = emblem->GetString();
  if (text == _data->clan->emblem) co_return;

  auto answer = co_await AskClans<ClansSaveEmblemServerData>({.emblem = text});
  bool isSaved = answer && answer->done;
  if (!isSaved) {
    ReloadAfterFailure();
    co_return;
  }

  if (_data) _data->SetFromSaveEmblem(text);
  ClearTops();  // the leaderboards show the emblem, too
  CallIfSet(complete);
}
