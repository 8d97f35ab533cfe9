// Finding a clan: a line to search in, and cards for the player's requests, removals, invitations and the clans found.
// It is a page of the clan tab for who has no clan, and a screen of its own for members.
#pragma once
#include "engine/template/template.h"
#include "game/clans/search/clan_block.h"
#include "game/ui/popups/popup.h"
#include "game/ui/popups/popup_page.h"

class ScrollView;
class TextInput;
class Toggle;
struct LiveClan;

class ClanSearchBlock : public Component {
 public:
  COMPONENT(ClanSearchBlock, Component);

  Action<Text> _clickClanAction;                                           // (the clan's id)
  Action<Text> _clickDeleteRequestAction, _clickDeleteKickAction;          // (the message's id)
  Action<int> _clickAcceptAction, _clickRejecttAction;                     // (the clan's id)
  using Failed = std::function<void()>;
  Action<Text, bool, Failed> _clickSearchAction;  // (text, only those that he can join, no answer)

  void Init(const Ptr<LiveClan>& data);
  void StartDefault();
  void Refill();
  void DeInit();

 private:
  using Clans = List<Ptr<Clan>>;
  using Cards = Map<int, Ref<ClanBlock>>;  // by the clan's id

  void InitSearch();
  void OnSearch();
  void ShowWithNotices(const Clans& clans);
  void UpdateClans(const Clans& clans, const Clans& invitations, const Clans& requests, const Clans& kicks);
  Ref<ClanBlock> AddCard(Cards& cards, const TemplateOf<ClanBlock>& prefab, const Ptr<Clan>& clan);
  void AddKick(const Ptr<Clan>& clan);
  void AddInvite(const Ptr<Clan>& clan);
  void AddRequest(const Ptr<Clan>& clan);
  void OnJoinRequestAction(int id);
  static void Delete(Cards& cards, int id);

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
  Clans _clansCanJoin, _clansNoJoin;  // what an empty search brought first, with the filter and without
  std::optional<std::pair<Text, bool>> _lastSearch;  // what is shown or on its way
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
};

class ClanSearchPopup : public Popup {
 public:
  COMPONENT(ClanSearchPopup, Popup);

  void Init(const Ptr<LiveClan>& data);
  void SetClickSearch(std::function<void(Text, bool, ClanSearchBlock::Failed)> action) {
    _searchBlock->_clickSearchAction.set(std::move(action));
  }
  void SetClickClan(std::function<void(Text)> action) { _searchBlock->_clickClanAction.set(std::move(action)); }

 private:
  REQUIRED_FIELD(_searchBlock, Ref<ClanSearchBlock>);
};
