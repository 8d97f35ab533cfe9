#include "game/clans/search/clan_search.h"

#include "engine/core/language.h"
#include "engine/core/text.h"
#include "engine/ui/ref_helpers.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/text_input.h"
#include "engine/ui/toggle.h"
#include "game/clans/clan_texts.h"
#include "game/clans/live_clan.h"
#include "game/core/while_alive.h"
#include "game/player/indicators/indicator_controller.h"

DESCRIBE_COMPONENT(ClanSearchBlock);
DESCRIBE_COMPONENT(ClanSearchPage);
DESCRIBE_COMPONENT(ClanSearchPopup);

namespace {
Text SearchText(std::string_view typed) { return ClanTexts::FirstLetters(upperCase(typed), Clan::longestName); }
}  // namespace

void ClanSearchBlock::Init(const Ptr<LiveClan>& data) {
  _data = data;
  data->DeleteRequestAction.set(this, [this](int id) { Delete(_requestBlocks, id); });
  data->DeleteKickAction.set(this, [this](int id) { Delete(_kicksBlocks, id); });
  data->RejectInviteAction.set(this, [this](int id) { Delete(_inviteBlocks, id); });
  data->JoinRequestAction.set(this, [this](int id) { OnJoinRequestAction(id); });
  data->SearchAction.set(
      this, [this](Clans clans, Clans invitations, Clans requests) { UpdateClans(clans, invitations, requests, {}); });
  InitSearch();
}

void ClanSearchBlock::InitSearch() {
  _searchToggle->onChange.set(this, [this](bool) { OnSearch(); });
  _searchInputField->onChange.set(this, [this](const Text& text) { _searchInputField->setText(SearchText(text)); });
  _searchInputField->onEnd.set(this, [this](const Text& text) {
    _searchInputField->setSilently(SearchText(trimmed(text)));
    OnSearch();
  });
}

void ClanSearchBlock::StartDefault() {
  _searchInputField->setSilently("");
  _searchToggle->setSilently(true);
  if (_data) ShowWithNotices(_data->clans_list);
}

// What he has searched for stays, and so does the line that he writes.
void ClanSearchBlock::Refill() {
  if (_lastSearch != std::pair(Text(), true)) return;
  auto place = _scrollRect->contentPosition();
  ShowWithNotices(_data->clans_list);
  _scrollRect->setContentPosition(place);
}

// It counts as the last search, or the one before it couldn't be repeated.
void ClanSearchBlock::ShowWithNotices(const Clans& clans) {
  _lastSearch = {"", _searchToggle->isOn()};
  UpdateClans(clans, _data->invitations, _data->requests, _data->kicks);
}

void ClanSearchBlock::OnSearch() {
  const auto& text = _searchInputField->text();
  bool canJoin = _searchToggle->isOn();
  std::pair search(text, canJoin);
  if (_lastSearch == search) return;
  if (const auto& kept = canJoin ? _clansCanJoin : _clansNoJoin; _data && text.empty() && !kept.empty())
    return ShowWithNotices(kept);
  if (!text.empty() && letterCount(text) < Clan::shortestName) return;
  _lastSearch = search;
  _clickSearchAction(text, canJoin, WhileAlive(Ref<ClanSearchBlock>(this), [this] { _lastSearch.reset(); }));
}

void ClanSearchBlock::DeInit() {
  for (auto* cards : {&_clanBlocks, &_requestBlocks, &_inviteBlocks, &_kicksBlocks}) cards->clear();
  _container->destroyChildren();
}

void ClanSearchBlock::UpdateClans(const Clans& clans, const Clans& invitations, const Clans& requests,
                                  const Clans& kicks) {
  DeInit();
  for (const auto& clan : kicks) AddKick(clan);
  for (const auto& clan : invitations) AddInvite(clan);
  for (const auto& clan : requests) AddRequest(clan);
  for (const auto& clan : clans) AddCard(_clanBlocks, _clanPrefab, clan);
  if (auto& kept = _searchToggle->isOn() ? _clansCanJoin : _clansNoJoin;
      kept.empty() && _searchInputField->text().empty())
    kept = clans;
  show(_emptySwitch, _container->children().empty());
  _scrollRect->setContentPosition({});
}

Ref<ClanBlock> ClanSearchBlock::AddCard(Cards& cards, const TemplateOf<ClanBlock>& prefab, const Ptr<Clan>& clan) {
  if (cards.contains(clan->Id())) return {};
  auto card = cards[clan->Id()] = prefab.instantiate(_container);
  card->Init(clan);
  card->SetClick([this, clan] { _clickClanAction(clan->id); });
  return card;
}

void ClanSearchBlock::AddKick(const Ptr<Clan>& clan) {
  auto card = clan->IsDefault() ? AddCard(_kicksBlocks, _kickPrefab, clan) : nullptr;
  if (card) card->SetClickDeleteRequest([this, clan] { _clickDeleteKickAction(clan->cms_id); });
}

void ClanSearchBlock::AddInvite(const Ptr<Clan>& clan) {
  auto card = AddCard(_inviteBlocks, _invitePrefab, clan);
  if (!card) return;
  card->SetClickReject([this, clan] { _clickRejecttAction(clan->Id()); });
  card->SetClickAccept([this, clan] { _clickAcceptAction(clan->Id()); });
}

void ClanSearchBlock::AddRequest(const Ptr<Clan>& clan) {
  if (!clan->IsDefault() && !clan->IsReject()) return;
  auto card = AddCard(_requestBlocks, clan->IsReject() ? _rejectedPrefab : _requestPrefab, clan);
  if (!card) return;
  card->SetClickDeleteRequest([this, clan] { _clickDeleteRequestAction(clan->cms_id); });
  card->object().moveFirst();
}

void ClanSearchBlock::OnJoinRequestAction(int id) {
  for (const auto& clan : _data->requests)
    if (clan->Id() == id) AddRequest(clan);
  _scrollRect->setContentPosition({});
}

void ClanSearchBlock::Delete(Cards& cards, int id) {
  if (auto entry = cards.extract(id)) entry.mapped()->DeInit();
}

void ClanSearchPage::SetClickCreate(std::function<void()> action) {
  setClick(_createClanButton, this, std::move(action));
}

void ClanSearchPage::OnFront() { IndicatorController::RemoveSave(IndicatorMainType::clans); }

void ClanSearchPage::OnOpen() {
  OnFront();
  _searchBlock->StartDefault();
}

void ClanSearchPopup::Init(const Ptr<LiveClan>& data) {
  _searchBlock->Init(data);
  _searchBlock->StartDefault();
}
