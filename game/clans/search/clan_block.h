// A clan at a glance: its card in a list, the head of its page, and the badge with its level.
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
  int GetClanLevel() const { return _clanLevel; }

 private:
  REQUIRED_FIELD(_clanLevelText, Ref<Label>);
  FIELD(_hideZeroLevel, bool) = true;
  int _clanLevel = 0;
};

// Emblem, name, description and members; it follows the clan's changes.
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

// The same with its level, what it asks of newcomers, and the buttons that its template has.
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
