// What the player's rank in his clan lets him do with the hero whose sheet he looks at: invite, promote, demote.
#pragma once
#include "engine/scene/component.h"

struct Clan;
struct MainPack;

// LATER: it offers nothing until there are clans.
class HeroInviteBlock : public Component {
 public:
  using Ask = std::function<void(std::function<void(bool isDone)>)>;
  COMPONENT(HeroInviteBlock, Component);

  void Init(const Ptr<MainPack>& /*user*/, const Ptr<Clan>& /*ownClan*/) {}
  void SetClickInvite(Ask action) { _clickInviteAction = std::move(action); }
  void SetClickUpRank(Ask action) { _clickUpRankAction = std::move(action); }
  void SetClickDownRank(Ask action) { _clickDownRankAction = std::move(action); }

 private:
  Ask _clickInviteAction, _clickUpRankAction, _clickDownRankAction;
};
