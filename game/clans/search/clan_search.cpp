#include "game/clans/search/clan_search.h"

#include "engine/core/language.h"
#include "engine/core/text.h"
#include "engine/ui/ref_helpers.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/text_input.h"
#include "engine/ui/toggle.h"
#include "game/clans/clan_texts.h"
#include "game/clans/live_clan.h"
#include "game/config/app_settings.h"
#include "game/core/while_alive.h"
#include "game/player/indicators/indicator_controller.h"
#include "game/ui/resources/resource_pad.h"

DESCRIBE_COMPONENT(ClanSearchBlock);
DESCRIBE_COMPONENT(ClanSearchPage);
DESCRIBE_COMPONENT(ClanSearchPopup);

namespace {
// Returns the text in the form of a clan's name: in capital letters, and not longer than a name can be.
Text SearchText(std::string_view typed) { return ClanTexts::FirstLetters(upperCase(typed), Clan::longestName); }

// The search that finds the suggested clans: no text, and only clans that the player can join.
const std::pair<Text, bool> defaultSearch("", true);
}  // namespace

// Subscribes to the events of `data`, so that the cards are updated when the data changes.
void ClanSearchBlock::Init(const Ptr<LiveClan>& data) {
  _data = data;
  data->DeleteRequestAction.set(this, [this](int id) { Delete(_requestBlocks, id); });
  data->DeleteKickAction.set(this, [this](int id) { Delete(_kicksBlocks, id); });
  data->RejectInviteAction.set(this, [this](int id) { Delete(_inviteBlocks, id); });
  data->JoinRequestAction.set(this, [this](int id) { OnJoinRequestAction(id); });
  data->SearchAction.set(this, [this](Clans clans, Clans invitations, Clans requests) {
    UpdateClans(clans, invitations, requests, /*kicks=*/{});
  });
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
  if (!_data) return;

  _lastSearch = defaultSearch;
  ShowWithInvitationsAndRequests(_data->clans_list);
}

// Updates the suggested clans, unless the player has searched for something else.
void ClanSearchBlock::Refill() {
  if (_lastSearch != defaultSearch) return;

  auto scrollPosition = _scrollRect->contentPosition();
  ShowWithInvitationsAndRequests(_data->clans_list);
  _scrollRect->setContentPosition(scrollPosition);
}

// Shows a list of clans, and above it the player's requests, his invitations, and the clans that have thrown him
// out.
void ClanSearchBlock::ShowWithInvitationsAndRequests(const Clans& clans) {
  UpdateClans(clans, _data->invitations, _data->requests, _data->kicks);
}

// Returns the cached result of a search without a text: the clans that the player can join, or all clans. The
// result is empty before the first such search.
ClanSearchBlock::Clans& ClanSearchBlock::CachedResult(bool canJoin) { return canJoin ? _clansCanJoin : _clansNoJoin; }

// Caches the result of a search without a text, which is always the same, so that OnSearch() needn't ask the server
// again.
void ClanSearchBlock::CacheResult(const Clans& clans) {
  Clans& cached = CachedResult(/*canJoin=*/_searchToggle->isOn());
  if (cached.empty()) cached = clans;
}

// Searches for the text in the input. Asks the server only if the result isn't known already.
void ClanSearchBlock::OnSearch() {
  const auto& text = _searchInputField->text();
  bool isTooShort = !text.empty() && letterCount(text) < Clan::shortestName;
  if (isTooShort) return;

  bool canJoin = _searchToggle->isOn();
  std::pair search(text, canJoin);
  if (_lastSearch == search) return;  // the result is shown already, or the server will send it soon
  _lastSearch = search;

  // Only the results of a search without a text are cached.
  bool isCached = _data && text.empty() && !CachedResult(canJoin).empty();
  if (isCached) ShowWithInvitationsAndRequests(CachedResult(canJoin));
  else AskServer(text, canJoin);
}

void ClanSearchBlock::AskServer(const Text& text, bool canJoin) {
  auto onFailure = [this] { _lastSearch.reset(); };  // so that the player can search for the same again
  _clickSearchAction(text, canJoin, WhileAlive(Ref<ClanSearchBlock>(this), onFailure));
}

void ClanSearchBlock::RemoveCards() {
  for (auto* cards : {&_clanBlocks, &_requestBlocks, &_inviteBlocks, &_kicksBlocks}) cards->clear();
  _container->destroyChildren();
}

// Shows one card for each of these clans.
void ClanSearchBlock::UpdateClans(const Clans& clans, const Clans& invitations, const Clans& requests,
                                  const Clans& kicks) {
  RemoveCards();

  // On the screen, the requests come first, because AddRequest() moves each of its cards to the top.
  for (const auto& clan : kicks) AddKick(clan);
  for (const auto& clan : invitations) AddInvite(clan);
  for (const auto& clan : requests) AddRequest(clan);
  for (const auto& clan : clans) AddCard(_clanBlocks, _clanPrefab, clan);
  HideRepeatedClans();

  bool isWithoutText = _searchInputField->text().empty();
  if (isWithoutText) CacheResult(clans);  // so that OnSearch() needn't ask the server for these clans again

  show(_emptySwitch, _container->children().empty());
  _scrollRect->setContentPosition({});
}

// Adds a card for the clan to `cards`. Returns null if `cards` contains one for this clan already.
Ref<ClanBlock> ClanSearchBlock::AddCard(Cards& cards, const TemplateOf<ClanBlock>& prefab, const Ptr<Clan>& clan) {
  if (cards.contains(clan->Id())) return {};

  auto card = prefab.instantiate(_container);
  cards[clan->Id()] = card;
  card->Init(clan);
  card->SetClick([this, clan] { _clickClanAction(clan->id); });
  return card;
}

void ClanSearchBlock::AddKick(const Ptr<Clan>& clan) {
  if (!clan->IsDefault()) return;
  auto card = AddCard(_kicksBlocks, _kickPrefab, clan);
  if (card) card->SetClickDeleteRequest([this, clan] { _clickDeleteKickAction(clan->cms_id); });
}

void ClanSearchBlock::AddInvite(const Ptr<Clan>& clan) {
  auto card = AddCard(_inviteBlocks, _invitePrefab, clan);
  if (!card) return;
  card->SetClickReject([this, clan] { _clickRejecttAction(clan->Id()); });
  card->SetClickAccept([this, clan] { _clickAcceptAction(clan->Id()); });
}

// Adds a card for a clan that the player has asked to join, or that has rejected him.
void ClanSearchBlock::AddRequest(const Ptr<Clan>& clan) {
  bool isRejected = clan->IsReject();
  bool isWaiting = clan->IsDefault();  // the clan hasn't answered the request yet
  if (!isRejected && !isWaiting) return;

  const auto& prefab = isRejected ? _rejectedPrefab : _requestPrefab;
  auto card = AddCard(_requestBlocks, prefab, clan);
  if (!card) return;

  card->SetClickDeleteRequest([this, clan] { _clickDeleteRequestAction(clan->cms_id); });
  card->object().moveFirst();  // above the invitations
}

// Adds a card for the player's new request to join a clan, and scrolls to it.
void ClanSearchBlock::OnJoinRequestAction(int id) {
  for (const auto& clan : _data->requests) {
    if (clan->Id() == id) AddRequest(clan);
  }
  HideRepeatedClans();
  _scrollRect->setContentPosition({});
}

void ClanSearchBlock::Delete(Cards& cards, int id) {
  auto entry = cards.extract(id);
  if (entry) entry.mapped()->DeInit();
  HideRepeatedClans();
}

// Hides the found clans that the player has asked or that have invited him, because these have another card above.
void ClanSearchBlock::HideRepeatedClans() {
  for (const auto& [id, card] : _clanBlocks) {
    bool hasOtherCard = _requestBlocks.contains(id) || _inviteBlocks.contains(id);
    show(card, !hasOtherCard);
  }
}

void ClanSearchPage::SetClickCreate(std::function<void()> action) {
  setClick(_createClanButton, this, std::move(action));
}

void ClanSearchPage::OnFront() { IndicatorController::RemoveSave(IndicatorMainType::clans); }

void ClanSearchPage::OnOpen() {
  OnFront();
  _createPrice->Init(ResourceType::ruby, static_cast<uint64_t>(AppSettings::Global()->clans_create_price));
  _searchBlock->StartDefault();
}

void ClanSearchPopup::Init(const Ptr<LiveClan>& data) {
  _searchBlock->Init(data);
  _searchBlock->StartDefault();
}
