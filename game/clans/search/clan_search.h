// The search for a clan. ClanSearchBlock has an input and a list of cards: the clans that were found, and
// above them the player's requests, his invitations, and the clans that have thrown him out. It is a part
// of two screens: ClanSearchPage is the page of the clan tab for players without a clan, and
// ClanSearchPopup opens for members.
//
//   block.Init(data);             // subscribes to the events of `data`, which is a LiveClan
//   block.StartDefault();         // empties the input, and shows the clans that the server has suggested
//   block.Refill();               // when `data` has changed: updates the list, unless the player has searched
//   block.DeInit();               // when the player has joined a clan: removes all cards
#pragma once
#include "engine/template/template.h"
#include "game/clans/search/clan_block.h"
#include "game/ui/popups/popup.h"
#include "game/ui/popups/popup_page.h"

class ResourcePad;
class ScrollView;
class TextInput;
class Toggle;
struct LiveClan;

class ClanSearchBlock : public Component {
 public:
  using Failed = std::function<void()>;
  COMPONENT(ClanSearchBlock, Component);

  // Events for the buttons on the cards. The page or popup around this block sets their handlers. So these fields
  // are public, although their names look private.
  Action<Text> _clickClanAction;           // opens the clan with this id
  Action<int> _clickAcceptAction;          // accepts the invitation of the clan with this id
  Action<int> _clickRejecttAction;         // rejects the invitation of the clan with this id
  Action<Text> _clickDeleteRequestAction;  // deletes the player's request with this id, which isn't the clan's id
  Action<Text> _clickDeleteKickAction;     // deletes the notice with this id, which says that a clan has kicked him

  // Runs with (text, canJoin, failed) when the player searches. If `canJoin` is true, he only wants clans that he
  // can join. The handler must pass the result to LiveClan::SearchAction, or call `failed` if the server doesn't
  // answer.
  Action<Text, bool, Failed> _clickSearchAction;

  void Init(const Ptr<LiveClan>& data);
  void StartDefault();
  void Refill();
  void DeInit() { RemoveCards(); }

 private:
  using Clans = List<Ptr<Clan>>;
  using Cards = Map<int, Ref<ClanBlock>>;  // by the clan's id

  void InitSearch();
  void OnSearch();
  void AskServer(const Text& text, bool canJoin);
  Clans& CachedResult(bool canJoin);
  void CacheResult(const Clans& clans);
  void ShowWithInvitationsAndRequests(const Clans& clans);
  void RemoveCards();
  void UpdateClans(const Clans& clans, const Clans& invitations, const Clans& requests, const Clans& kicks);
  Ref<ClanBlock> AddCard(Cards& cards, const TemplateOf<ClanBlock>& prefab, const Ptr<Clan>& clan);
  void AddKick(const Ptr<Clan>& clan);
  void AddInvite(const Ptr<Clan>& clan);
  void AddRequest(const Ptr<Clan>& clan);
  void OnJoinRequestAction(int id);
  void Delete(Cards& cards, int id);
  void HideRepeatedClans();

  REQUIRED_FIELD(_container, Ref<SceneObject>);
  REQUIRED_FIELD(_scrollRect, Ref<ScrollView>);
  REQUIRED_FIELD(_searchInputField, Ref<TextInput>);
  REQUIRED_FIELD(_searchToggle, Ref<Toggle>);
  REQUIRED_FIELD(_emptySwitch, Ref<SceneObject>);
  FIELD(_clanPrefab, TemplateOf<ClanBlock>);
  FIELD(_requestPrefab, TemplateOf<ClanBlock>);
  FIELD(_rejectedPrefab, TemplateOf<ClanBlock>);
  FIELD(_invitePrefab, TemplateOf<ClanBlock>);
  FIELD(_kickPrefab, TemplateOf<ClanBlock>);

  Ptr<LiveClan> _data;
  Cards _clanBlocks, _requestBlocks, _inviteBlocks, _kicksBlocks;
  // The cached results of a search without a text.
  Clans _clansCanJoin;                               // with the toggle on: only clans that the player can join
  Clans _clansNoJoin;                                // with the toggle off: all clans
  std::optional<std::pair<Text, bool>> _lastSearch;  // the text and the filter of the last search, unless it failed
};

class ClanSearchPage : public PopupPage {
 public:
  COMPONENT(ClanSearchPage, PopupPage);

  void Init(const Ptr<LiveClan>& data) { _searchBlock->Init(data); }
  ClanSearchBlock& Block() const { return *_searchBlock; }
  void SetClickCreate(std::function<void()> action);

  void OnFront() override;
  void OnOpen() override;
  void OnRefresh() override { _searchBlock->Refill(); }

 private:
  REQUIRED_FIELD(_searchBlock, Ref<ClanSearchBlock>);
  REQUIRED_FIELD(_createClanButton, Ref<Button>);
  REQUIRED_FIELD(_createPrice, Ref<ResourcePad>);
};

class ClanSearchPopup : public Popup {
 public:
  COMPONENT(ClanSearchPopup, Popup);

  void Init(const Ptr<LiveClan>& data);
  void SetClickSearch(std::function<void(Text search, bool canJoin, ClanSearchBlock::Failed failed)> action) {
    _searchBlock->_clickSearchAction.set(std::move(action));
  }
  void SetClickClan(std::function<void(Text clanId)> action) { _searchBlock->_clickClanAction.set(std::move(action)); }

 private:
  REQUIRED_FIELD(_searchBlock, Ref<ClanSearchBlock>);
};
