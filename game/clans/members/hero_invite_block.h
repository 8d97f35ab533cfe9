// What the player's rank in his clan lets him do with the hero whose sheet he looks at: invite, promote, demote.
#pragma once
#include "engine/scene/component.h"

class Button;
class Label;
struct Clan;
struct MainPack;

class HeroInviteBlock : public Component {
 public:
  using Ask = std::function<void(std::function<void(bool isDone)>)>;
  COMPONENT(HeroInviteBlock, Component);

  void Init(const Ptr<MainPack>& user, const Ptr<Clan>& ownClan);
  void UpdatePanel(bool isShow);
  void SetClickInvite(Ask action) { _clickInviteAction = std::move(action); }
  void SetClickUpRank(Ask action) { _clickUpRankAction = std::move(action); }
  void SetClickDownRank(Ask action) { _clickDownRankAction = std::move(action); }

 private:
  void ShowInvitation();
  void ShowRanks();
  // With an obstacle the button only names that.
  void Bind(const Ref<Button>& button, const Ask& action, const Text& obstacle);

  REQUIRED_FIELD(_inviteSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_inviteButton, Ref<Button>);
  REQUIRED_FIELD(_rankSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_rankText, Ref<Label>);
  REQUIRED_FIELD(_upRankButton, Ref<Button>);
  REQUIRED_FIELD(_downRankButton, Ref<Button>);
  REQUIRED_FIELD(_downRankText, Ref<Label>);

  Ptr<MainPack> _user;
  Ptr<Clan> _clan;
  Ask _clickInviteAction, _clickUpRankAction, _clickDownRankAction;
};
