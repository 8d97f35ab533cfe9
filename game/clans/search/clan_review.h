// Shows a whole clan. ClanReviewPage is the page of the clan tab for the player's own clan, with all members.
// ClanReviewPopup shows any clan, with its three best members and a button to join.
#pragma once
#include "game/ui/popups/popup.h"
#include "game/ui/popups/popup_page.h"

class Button;
class ClanBlock;
class ClanUsers;
class CopyPad;
class DuelsEmblemsBlock;
class FortBlock;
class TopPlaceBlock;
struct LiveClan;
struct MainPack;

// The part that ClanReviewPage and ClanReviewPopup have in common: the card, the fort, and the emblems that the
// clan has won in seasons of duels.
class ClanSummary : public Component {
 public:
  COMPONENT(ClanSummary, Component);

  void Init(const LiveClan& data);
  void SetClickPerks(std::function<void()> action);

 private:
  void InitDuelsEmblem(const LiveClan& data);

  REQUIRED_FIELD(_clanBlock, Ref<ClanBlock>);
  REQUIRED_FIELD(_fortBlock, Ref<FortBlock>);
  REQUIRED_FIELD(_emblemsBlock, Ref<DuelsEmblemsBlock>);
  REQUIRED_FIELD(_duelsEmblemsSwitch, Ref<SceneObject>);
};

class ClanReviewPage : public PopupPage {
 public:
  COMPONENT(ClanReviewPage, PopupPage);

  void Init(const Ptr<LiveClan>& data, const Ptr<MainPack>& main);
  void SetClickSetting(std::function<void()> action);
  void SetClickProfile(std::function<void(Text userId)> action);
  void SetClickPerks(std::function<void()> action) { _summary->SetClickPerks(std::move(action)); }

  void OnFront() override;

 private:
  void UpdateEditFilds() { _summary->Init(*_data); }  // shows the clan again after its settings have changed

  REQUIRED_FIELD(_summary, Ref<ClanSummary>);
  REQUIRED_FIELD(_clanUsers, Ref<ClanUsers>);
  REQUIRED_FIELD(_settingButton, Ref<Button>);
  Ptr<LiveClan> _data;
};

class ClanReviewPopup : public Popup {
 public:
  COMPONENT(ClanReviewPopup, Popup);

  // Shows the clan `data`. `myData` only tells how many clans the player has already asked to join, because this
  // number is limited. `myData` is the data of the player's own clan tab, or null while the tab is closed.
  void Init(const Ptr<LiveClan>& myData, const Ptr<LiveClan>& data, const Ptr<MainPack>& main);
  const Ptr<LiveClan>& ClanData() const { return _data; }
  void SetClickJoin(std::function<void()> action) { _clickJoin.set(std::move(action)); }
  void SetClickProfile(std::function<void(Text userId)> action);
  void SetClickPerks(std::function<void()> action) { _summary->SetClickPerks(std::move(action)); }
  void SetClickCopyId(std::function<void(const Text& id)> action);
  void SetClickMembers(std::function<void()> action);

  // Shows the button `join` if everybody can join the clan, or `request` if the clan chooses its members. Returns
  // false if both are hidden, because the clan is closed or the player has a clan already. This function is public
  // because ClanMembersPopup has such buttons, too.
  bool InitJoinButtons(const Ref<Button>& join, const Ref<Button>& request, std::function<void()> action) const;

 private:
  void InitTopPlace();
  void InitJoin(const Ptr<LiveClan>& myData, const MainPack& main);

  REQUIRED_FIELD(_summary, Ref<ClanSummary>);
  REQUIRED_FIELD(_topPlaceBlock, Ref<TopPlaceBlock>);
  REQUIRED_FIELD(_idcopyPad, Ref<CopyPad>);
  REQUIRED_FIELD(_membersButton, Ref<Button>);
  REQUIRED_FIELD(_joinButton, Ref<Button>);
  REQUIRED_FIELD(_requestButton, Ref<Button>);
  REQUIRED_FIELD(_closeSwitch, Ref<SceneObject>);
  Ptr<LiveClan> _data;
  bool _hasClan = false;  // the player is in a clan already
  Text _obstacle;         // why the player can't join now, or empty
  Action<> _clickJoin;
};
