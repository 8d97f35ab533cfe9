// The buttons to invite another player into the clan, to promote him and to demote him. They are shown on the
// page of his hero. The block shows only the buttons that the player's own rank allows.
//
//   block->SetClickInvite(…);       // and the other callbacks
//   block->Init(otherPlayer, ownClan);
#pragma once
#include "engine/draw/sprite.h"
#include "engine/scene/component.h"
#include "game/core/enums.h"

class Button;
class Label;
struct Clan;
struct MainPack;

class HeroInviteBlock : public Component {
 public:
  // Updates this block after the server's answer, or hides the block if `isShow` is false.
  using ShowResult = std::function<void(bool isShow)>;
  // The callback of a button. It sends a request to the server, and calls `showResult` after the answer.
  using Ask = std::function<void(ShowResult showResult)>;
  COMPONENT(HeroInviteBlock, Component);

  // `user` is the other player, and `ownClan` the clan of the player on this device.
  void Init(const Ptr<MainPack>& user, const Ptr<Clan>& ownClan);
  void UpdatePanel(bool isShow);  // updates all buttons, or hides the block if `isShow` is false
  void SetClickInvite(Ask action) { _clickInviteAction = std::move(action); }
  void SetClickUpRank(Ask action) { _clickUpRankAction = std::move(action); }
  void SetClickDownRank(Ask action) { _clickDownRankAction = std::move(action); }

 private:
  ClanRankType OwnRank() const;  // the rank of the player on this device in his clan
  void ShowInvitation();
  void ShowRanks();
  void ShowPromotion(ClanRankType rank);
  void ShowDemotion(ClanRankType rank);
  void SetClick(const Ref<Button>& button, const Ask& action, const Text& reasonToLock = "");

  REQUIRED_FIELD(_inviteSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_inviteButton, Ref<Button>);
  REQUIRED_FIELD(_rankSwitch, Ref<SceneObject>);
  FIELD(_tipSwitch, Ref<SceneObject>);        // shown in place of the buttons
  REQUIRED_FIELD(_rankText, Ref<Label>);
  REQUIRED_FIELD(_upRankButton, Ref<Button>);
  FIELD(_upRankFrame, Sprite);                // the usual picture of _upRankButton
  FIELD(_ownerFrame, Sprite);                 // warns an owner that he would give his own rank to the other player
  REQUIRED_FIELD(_upRankText, Ref<Label>);
  REQUIRED_FIELD(_upRankNote, Ref<Label>);    // what a member with the higher rank may do
  REQUIRED_FIELD(_downRankNote, Ref<Label>);  // what a member with the lower rank may do
  REQUIRED_FIELD(_downRankButton, Ref<Button>);
  REQUIRED_FIELD(_downRankText, Ref<Label>);

  Ptr<MainPack> _otherPlayer;
  Ptr<Clan> _ownClan;  // the clan of the player on this device; an empty record if he has none
  Ask _clickInviteAction, _clickUpRankAction, _clickDownRankAction;
};
