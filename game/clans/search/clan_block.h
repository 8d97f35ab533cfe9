// Components that show a summary of a clan: ClanLevel is the badge with its level, ClanTitleBlock its name and
// emblem, and ClanBlock a whole card with buttons.
#pragma once
#include "engine/scene/component.h"

class Button;
class ClanEmblem;
class Image;
class Label;
struct Clan;

class ClanLevel : public Component {
 public:
  COMPONENT(ClanLevel, Component);

  void SetClanLevel(int level);
  int GetClanLevel() const { return _clanLevel; }  // the level that the badge shows

 private:
  REQUIRED_FIELD(_clanLevelText, Ref<Label>);
  FIELD(_perkText, Ref<Label>);        // what the fort gives each member
  FIELD(_hideZeroLevel, bool) = true;  // hides the badge of a clan without a fort
  int _clanLevel = 0;
};

// The emblem, the name, the description and the number of members. The block updates itself when somebody joins or
// leaves the clan, and when the clan has finished a build.
class ClanTitleBlock : public Component {
 public:
  COMPONENT(ClanTitleBlock, Component);

  void Init(const Ptr<Clan>& clan);
  const Ptr<Clan>& ClanData() const { return _clan; }

 protected:
  virtual void Draw();

  Ptr<Clan> _clan;

 private:
  REQUIRED_FIELD(_clanName, Ref<Label>);
  FIELD(_clanReview, Ref<Label>);
  REQUIRED_FIELD(_playersCount, Ref<Label>);
  REQUIRED_FIELD(_clanEmblem, Ref<ClanEmblem>);
};

// A card in a list of clans, or the head of a clan's page. In addition to the title, it shows the clan's level,
// its type and the level that it asks of new members.
class ClanBlock : public ClanTitleBlock {
 public:
  COMPONENT(ClanBlock, ClanTitleBlock);

  // These functions set what a tap on the card or on one of its buttons does. Some templates don't have all
  // buttons. The function for a missing button does nothing.
  void SetClick(std::function<void()> action);
  void SetClickAccept(std::function<void()> action);         // the player accepts the clan's invitation
  void SetClickReject(std::function<void()> action);         // he rejects the invitation
  // The player deletes his request to join the clan, or the notice that the clan has thrown him out.
  void SetClickDeleteRequest(std::function<void()> action);
  void DeInit() { object().destroy(); }

 private:
  void Draw() override;

  REQUIRED_FIELD(_clanLevel, Ref<ClanLevel>);
  REQUIRED_FIELD(_levelMin, Ref<Label>);
  FIELD(_levelReached, Ref<SceneObject>);  // tells that the player has this level
  REQUIRED_FIELD(_typeText, Ref<Label>);
  FIELD(_typePlate, Ref<Image>);           // lies behind _typeText
  FIELD(_button, Ref<Button>);
  FIELD(_deleteRequestButton, Ref<Button>);
  FIELD(_acceptButton, Ref<Button>);
  FIELD(_rejectButton, Ref<Button>);
};
