// What those who run a clan can change: the ranks of others, its terms, its name and its emblem.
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

ClanRankType RankOf(const MainPack& player) { return player.clan ? player.clan->RankType() : ClanRankType::NONE; }
}  // namespace

void ClanController::OnClickUpRank(const Ptr<MainPack>& player, const Answered& complete) {
  auto raise = [=, this] { run(ChangeRank(player, "up", complete)); };
  switch (RankOf(*player)) {
    case ClanRankType::OFFICER:
      return Confirm({Key::GetConfirmUpRankHeader(), Key::GetConfirmUpRankReview(), Key::GetConfirmUpRankButton()},
                     raise);
    case ClanRankType::SUPERVISOR:
      return Confirm(
          {Key::GetConfirmOwnerRankHeader(), Key::GetConfirmOwnerRankReview(), Key::GetConfirmOwnerRankButton()},
          raise);
    default: return raise();
  }
}

// Below the lowest rank is the shore.
void ClanController::OnClickDownRank(const Ptr<MainPack>& player, const Answered& complete) {
  auto lower = [=, this] { run(ChangeRank(player, "down", complete)); };
  if (RankOf(*player) != ClanRankType::USER) return lower();
  Confirm({Key::GetConfirmClanKickHeader(), Key::GetConfirmClanKickReview(), Key::GetConfirmClanKickButton()}, lower);
}

Task<> ClanController::ChangeRank(Ptr<MainPack> player, Text direction, Answered complete) {
  auto id = player->profile->id;
  auto answer = co_await AskClans<ClansChangeRankServerData>({.prf_id = id, .direction = direction});
  bool isChanged = answer && !answer->clan_superusers_limit;
  if (isChanged) {
    if (auto review = PopupManager::Get<ClanReviewPopup>()) review->ClanData()->FromChangeRank(id, *answer);
    FromClanChangeRank(*player, *answer);
    if (answer->priv_lvl == static_cast<int32_t>(ClanRankType::OWNER))
      _main->clan->priv_lvl = static_cast<int32_t>(ClanRankType::SUPERVISOR);
    if (_data) _data->FromChangeRank(id, *answer);
    run(GetMessageById(answer->cms_id));
  } else if (answer && direction == "up") {
    Hint::Show(Key::GetClanHintLimitSuperusers());
  }
  if (complete) complete(isChanged);
}

void ClanController::OnClickSetting() {
  auto popup = _data ? PopupManager::Open<ClanSettingPopup>() : nullptr;
  if (!popup) return;
  popup->Init(_data);
  popup->SetClickLeave([this] { OnClickLeaveClan(PopupManager::Close<ClanSettingPopup>); });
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

void ClanController::OnClickChangeName(Done complete) {
  auto popup = _data ? PopupManager::Open<ClanChangeNamePopup>(true) : nullptr;
  if (!popup) return;
  popup->Init(_data->clan);
  popup->SetClickChangeName([this, complete](Text name) { run(OnClickConfirmChangeName(name, complete)); });
}

Task<> ClanController::OnClickConfirmChangeName(Text name, Done complete) {
  auto answer = co_await AskClans<ClansChangeNameServerData>({.name = name});
  if (!answer || !answer->done || !_data) co_return;
  _data->SetFromChangeName(name);
  CallIfSet(complete);
  PopupManager::Close<ClanChangeNamePopup>();
}

void ClanController::OnClickEmblemInfo() {
  auto popup = PopupManager::Open<ClanTokenInfoPopup>();
  if (!popup) return;
  popup->SetClickShowTop([this] {
    PopupManager::Close<ClanTokenInfoPopup>();
    PopupManager::Close<ClanSettingPopup>();
    if (_page) _page->OpenTopPage();
  });
}

void ClanController::OnClickEmblemEdit() {
  auto popup = _data ? PopupManager::Open<ClanEmblemPopup>() : nullptr;
  if (!popup) return;
  popup->Init(Ptr<Emblem>(_data->clan, &_data->clan->Emblem));
  popup->SetClickSaveAction(Handler(&ClanController::OnClickSaveEmblem));
}

Task<> ClanController::OnClickSaveEmblem(Done complete, Ptr<Emblem> emblem) {
  auto text = emblem->GetString();
  if (!_data || text == _data->clan->emblem) co_return;
  auto answer = co_await AskClans<ClansSaveEmblemServerData>({.emblem = text});
  if (!answer || !answer->done) co_return ResetPage();
  if (_data) _data->SetFromSaveEmblem(text);
  ClearTops();
  CallIfSet(complete);
}
