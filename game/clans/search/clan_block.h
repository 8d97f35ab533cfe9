// Components that show a summary of a clan: ClanLevel is the badge with its level, ClanTitleBlock its name and
// emblem, and ClanBlock a whole card with buttons.
#pragma once
#include "engine/scene/component.h"

class Button;
class ClanEmblem;
class Label;
struct Clan;

class ClanLevel : public Component {
 public:
  COMPONENT(ClanLevel, Component);

  void SetClanLevel(int level);
  int GetClanLevel() const { return _clanLevel; }  // the level that the badge shows

 private:
  REQUIRED_FIELD(_clanLevelText, Ref<Label>);
  FIELD(_hideZeroLevel, bool) = true;  // hides the badge of a clan without a fort
  int _clanLevel = 0;
};

// The emblem, the name, the description and the number of members. They are redrawn when the clan changes.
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
// its type and the level that it asks of new members. Setters for buttons that the template lacks do nothing.
class ClanBlock : public ClanTitleBlock {
 public:
  COMPONENT(ClanBlock, ClanTitleBlock);

  void SetClick(std::function<void()> action);
  void SetClickDeleteRequest(std::function<void()> action);
  void SetClickAccept(std::function<void()> action);
  void SetClickReject(std::function<void()> action);
  void DeInit() { object().destroy(); }

 private:
  void Draw() override;

  REQUIRED_FIELD(_clanLevel, Ref<ClanLevel>);
  REQUIRED_FIELD(_levelMin, Ref<Label>);
  REQUIRED_FIELD(_typeText, Ref<Label>);
  FIELD(_button, Ref<Button>);
  FIELD(_deleteRequestButton, Ref<Button>);
  FIELD(_acceptButton, Ref<Button>);
  FIELD(_rejectButton, Ref<Button>);
};
