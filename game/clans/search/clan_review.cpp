#include "game/clans/search/clan_review.h"

#include "engine/ui/ref_helpers.h"
#include "game/clans/clan_texts.h"
#include "game/clans/fort/fort_block.h"
#include "game/clans/live_clan.h"
#include "game/clans/members/clan_users.h"
#include "game/clans/search/clan_block.h"
#include "game/config/app_settings.h"
#include "game/config/text/localize_key.h"
#include "game/player/main_pack.h"
#include "game/pvp/duels/duels_emblems_block.h"
#include "game/pvp/tops/top_place_block.h"
#include "game/ui/widgets/copy_pad.h"
#include "game/ui/widgets/hint.h"

DESCRIBE_COMPONENT(ClanSummary);
DESCRIBE_COMPONENT(ClanReviewPage);
DESCRIBE_COMPONENT(ClanReviewPopup);

namespace {
// Returns a text that tells the player why he can't join the clan, or an empty text if he can.
// `sentRequests` is the number of clans that the player has asked already.
Text ReasonNotToJoin(const Clan& clan, int playerLevel, size_t sentRequests) {
  bool hasAskedAlready = clan.no_join;
  if (clan.IsFull()) return LocalizeKey::GetClanHintIsFullJoin();
  if (hasAskedAlready) return LocalizeKey::GetClanHintLockJoin();
  if (playerLevel < clan.min_level) return LocalizeKey::GetClanHintSmallLevelJoin();

  bool needsRequest = clan.ClanType() == ClanType::request;
  bool hasMaxRequests = std::cmp_greater_equal(sentRequests, AppSettings::Global()->clans_requests_max_cnt);
  if (needsRequest && hasMaxRequests) return LocalizeKey::GetClanHintMaxRequestsJoin();
  return "";
}
}  // namespace

void ClanSummary::Init(const LiveClan& data) {
  _clanBlock->Init(data.clan);
  _fortBlock->Init(data.clan);
  InitDuelsEmblem(data);
}

void ClanSummary::InitDuelsEmblem(const LiveClan& data) {
  bool hasEmblem = DuelsEmblemsBlock::HasAny(data.duel_seasons);
  show(_duelsEmblemsSwitch, hasEmblem);
  if (hasEmblem) _emblemsBlock->Init(data.duel_seasons);
}

void ClanSummary::SetClickPerks(std::function<void()> action) { _fortBlock->SetClickPerks(std::move(action)); }

void ClanReviewPage::Init(const Ptr<LiveClan>& data, const Ptr<MainPack>& main) {
  _data = data;
  _clanUsers->Init(data, main);
  for (auto* event : {&data->EditAction, &data->RenameAction}) event->add(this, &ClanReviewPage::UpdateEditFilds);
  UpdateEditFilds();
}

void ClanReviewPage::SetClickSetting(std::function<void()> action) {
  setClick(_settingButton, this, std::move(action));
}
void ClanReviewPage::SetClickProfile(std::function<void(Text)> action) { _clanUsers->SetClickUser(std::move(action)); }

void ClanReviewPage::OnFront() {
  UpdateEditFilds();
  _clanUsers->SortUsers();
}

void ClanReviewPopup::Init(const Ptr<LiveClan>& myData, const Ptr<LiveClan>& data, const Ptr<MainPack>& main) {
  _data = data;
  _summary->Init(*data);
  InitTopPlace();
  ClanTexts::ShowId(*_idcopyPad, *data->clan);
  InitJoin(myData, *main);
}

void ClanReviewPopup::InitTopPlace() {
  _topPlaceBlock->Clear();
  _topPlaceBlock->SetPlayers(_data->users);
}

// Shows the button "Join", the button "Ask to join", or a text that the clan is closed, depending on the type of
// the clan. A player who is in a clan sees no button.
void ClanReviewPopup::InitJoin(const Ptr<LiveClan>& myData, const MainPack& main) {
  const auto& clan = *_data->clan;
  size_t sentRequests = myData ? myData->requests.size() : 0;
  _hasClan = main.HasClan();
  _obstacle = ReasonNotToJoin(clan, main.profile->level, sentRequests);

  show(_closeSwitch, clan.ClanType() == ClanType::private_);  // the text that the clan is closed
  InitJoinButtons(_joinButton, _requestButton, [this] { _clickJoin(); });
}

// Shows the button that fits the type of the clan. Returns whether the player sees one.
bool ClanReviewPopup::InitJoinButtons(const Ref<Button>& join, const Ref<Button>& request,
                                      std::function<void()> action) const {
  auto type = _data->clan->ClanType();
  bool mayJoin = !_hasClan && type == ClanType::public_;
  bool mayAsk = !_hasClan && type == ClanType::request;
  show(join, mayJoin);
  show(request, mayAsk);

  // If the player can't join now, the button is locked and tells him the reason.
  for (const auto& button : {join, request}) {
    setClick(button, button.get(), action);
    Hint::Add(button, _obstacle, !_obstacle.empty());
  }
  return mayJoin || mayAsk;
}

void ClanReviewPopup::SetClickProfile(std::function<void(Text)> action) {
  _topPlaceBlock->SetClickUser(std::move(action));
}
void ClanReviewPopup::SetClickCopyId(std::function<void(const Text&)> action) {
  _idcopyPad->SetClick(std::move(action));
}
void ClanReviewPopup::SetClickMembers(std::function<void()> action) {
  setClick(_membersButton, this, std::move(action));
}
