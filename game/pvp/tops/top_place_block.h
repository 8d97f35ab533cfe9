// TopPlaceBlock is a podium with the heroes of three players. A leaderboard shows its first three players there:
//
//   podium->SetTop(TopType::wins_day);
//   podium->SetPlayer(entry, clickAction);     // once for each player
//
// The popup about a clan shows its first three members:
//
//   podium->SetClickUser(clickAction);
//   podium->SetPlayers(members);
#pragma once
#include "game/pvp/tops/top_rows.h"

class Character;
class PlayerSpawner;
struct ClanUser;

// One of the three places on the podium.
class TopPlacePlayerBlock : public Component {
 public:
  COMPONENT(TopPlacePlayerBlock, Component);

  void Init(const Ptr<TopData>& entry);
  void Clear();
  void SetClick(std::function<void()> action);
  void SetAwardIcon(const Sprite& sprite);
  void ShowFree();  // says that nobody has this place yet

 private:
  Task<> StepUp(Ptr<TopData> entry);
  void SetCharacter();

  REQUIRED_FIELD(_playerText, Ref<Label>);
  REQUIRED_FIELD(_clanText, Ref<Label>);
  REQUIRED_FIELD(_levelText, Ref<Label>);
  REQUIRED_FIELD(_valueText, Ref<Label>);
  REQUIRED_FIELD(_iconImage, Ref<Image>);
  REQUIRED_FIELD(_squareButton, Ref<SquareButtons>);
  REQUIRED_FIELD(_spawner, Ref<PlayerSpawner>);
  REQUIRED_FIELD(_infoSwitch, List<Ref<SceneObject>>);
  REQUIRED_FIELD(_freeSwitch, Ref<SceneObject>);
  Keep<Character> _character;
  Ptr<TopData> _data;
};

class TopPlaceBlock : public Component {
 public:
  static constexpr int Places = 3;
  COMPONENT(TopPlaceBlock, Component);

  void Clear();
  // Prepares the podium for this leaderboard: shows its icon beside the scores, and marks all places as free until
  // SetPlayer() fills them.
  void SetTop(TopType topType);
  // Shows a player at his place. Does nothing if the place isn't on the podium.
  void SetPlayer(const Ptr<TopData>& entry, const TopInfoAction& clickAction);
  // Shows the first three members of the list, with their clan points.
  void SetPlayers(const List<Ptr<ClanUser>>& members);
  void SetClickUser(TopInfoAction action) { _clickAction = std::move(action); }
  // Returns a place of the podium, or null if the podium doesn't have it. `place` counts from 1.
  Ref<TopPlacePlayerBlock> GetByPlace(int place) const;

 private:
  void Put(const Ptr<TopData>& entry);

  REQUIRED_FIELD(_firstBlock, Ref<TopPlacePlayerBlock>);
  REQUIRED_FIELD(_secondBlock, Ref<TopPlacePlayerBlock>);
  REQUIRED_FIELD(_thirdBlock, Ref<TopPlacePlayerBlock>);
  TopInfoAction _clickAction;
};
