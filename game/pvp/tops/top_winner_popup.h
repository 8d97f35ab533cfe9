// The player, or his clan, has won a place on a leaderboard. A tap anywhere goes on.
#pragma once
#include "engine/template/template.h"
#include "game/ui/popups/popup.h"

class Character;
class Label;
class PlayerSpawner;
class ResourcePad;
class SquareButtons;
struct TopWin;

// The hero stands on his step and cheers.
class ArenaWinnerScreen : public Component {
 public:
  COMPONENT(ArenaWinnerScreen, Component);

  void Init(const TopWin& win, std::function<void()> closeAction);
  void SetCharacter();

 private:
  Task<> Cheer();

  REQUIRED_FIELD(_squareButton, Ref<SquareButtons>);
  REQUIRED_FIELD(_placeText, Ref<Label>);
  REQUIRED_FIELD(_awardTopReviewText, Ref<Label>);
  REQUIRED_FIELD(_spawner, Ref<PlayerSpawner>);
  Keep<Character> _character;
};

class ClanWinnerScreen : public Component {
 public:
  // What shows one kind of place.
  struct PlaceObject {
    RECORD(PlaceObject);
    FIELD(_placeText, Ref<Label>);
    FIELD(_switches, List<Ref<SceneObject>>);

    void Init(const TopWin& win) const;
    void DeInit() const;
  };
  COMPONENT(ClanWinnerScreen, Component);

  void Init(const TopWin& win, std::function<void()> closeAction);

 private:
  REQUIRED_FIELD(_squareButton, Ref<SquareButtons>);
  REQUIRED_FIELD(_placeText, Ref<Label>);
  REQUIRED_FIELD(_reviewText, Ref<Label>);
  FIELD(_goldPlace, PlaceObject);
  FIELD(_silverPlace, PlaceObject);
  FIELD(_bronzePlace, PlaceObject);
  FIELD(_commonPlace, PlaceObject);
};

// A plainer one, without the hero.
class MainWinnerScreen : public Component {
 public:
  COMPONENT(MainWinnerScreen, Component);

  void Init(const Ptr<TopWin>& win, std::function<void()> closeAction);

 private:
  REQUIRED_FIELD(_squareButton, Ref<SquareButtons>);
  REQUIRED_FIELD(_placeText, Ref<Label>);
  REQUIRED_FIELD(_typeWinnerText, Ref<Label>);
  REQUIRED_FIELD(_starSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_winSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_starResourcePad, Ref<ResourcePad>);
};

class TopWinnerPopup : public Popup {
 public:
  COMPONENT(TopWinnerPopup, Popup);

  // Closes at once for a leaderboard that has no winners.
  void Init(const Ptr<TopWin>& win);

 private:
  template <class Screen>
  void ShowScreen(const TemplateOf<Screen>& prefab, const TopWin& win);

  FIELD(_clanScreenPrefab, TemplateOf<ClanWinnerScreen>);
  FIELD(_firstPlacePrefab, TemplateOf<ArenaWinnerScreen>);
  FIELD(_secondPlacePrefab, TemplateOf<ArenaWinnerScreen>);
  FIELD(_thirdPlacePrefab, TemplateOf<ArenaWinnerScreen>);
  FIELD(_otherPlacePrefab, TemplateOf<ArenaWinnerScreen>);
};
