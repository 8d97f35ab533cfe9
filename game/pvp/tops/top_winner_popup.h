// When the day, week or season of a leaderboard has ended, TopWinnerPopup congratulates the player if he or his
// clan has reached a rewarded place. It creates one of the screens below. A tap anywhere closes it.
#pragma once
#include "engine/template/template.h"
#include "game/ui/popups/popup.h"

class ClanEmblem;
class Character;
class Label;
class PlayerSpawner;
class ProgressBar;
class ResourcePad;
class SlotContainer;
class SquareButtons;
struct Clan;
struct TopWin;

// Shown if the player himself has reached a rewarded place in a leaderboard. His hero stands on a podium.
class ArenaWinnerScreen : public Component {
 public:
  COMPONENT(ArenaWinnerScreen, Component);

  void Init(const TopWin& win, std::function<void()> closeAction);

 private:
  void SetCharacter();
  Task<> Cheer();

  REQUIRED_FIELD(_squareButton, Ref<SquareButtons>);
  REQUIRED_FIELD(_placeText, Ref<Label>);
  REQUIRED_FIELD(_awardTopReviewText, Ref<Label>);
  FIELD(_awardContainer, Ref<SlotContainer>);  // the rewards for the place
  REQUIRED_FIELD(_spawner, Ref<PlayerSpawner>);
  Keep<Character> _character;
};

// Shown if the player's clan has reached a rewarded place in a leaderboard of clans.
class ClanWinnerScreen : public Component {
 public:
  // The parts of the screen that are shown only for one place, for example the gold medal for the first place.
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
  void ShowClan(const TopWin& win);
  void ShowProgressToEmblem(const Clan& clan, uint64_t won);

  REQUIRED_FIELD(_squareButton, Ref<SquareButtons>);
  REQUIRED_FIELD(_ribbonsText, Ref<Label>);       // the prestige marks that the clan has won
  REQUIRED_FIELD(_ribbonsBar, Ref<ProgressBar>);  // the marks that the clan has for its next emblem
  REQUIRED_FIELD(_ribbonsUseText, Ref<Label>);    // the words after the numbers on the bar
  REQUIRED_FIELD(_placeText, Ref<Label>);
  REQUIRED_FIELD(_reviewText, Ref<Label>);
  REQUIRED_FIELD(_clanEmblem, Ref<ClanEmblem>);
  REQUIRED_FIELD(_clanName, Ref<Label>);
  FIELD(_goldPlace, PlaceObject);
  FIELD(_silverPlace, PlaceObject);
  FIELD(_bronzePlace, PlaceObject);
  FIELD(_commonPlace, PlaceObject);  // for all places after the third
};

// A simpler version of ArenaWinnerScreen, without the hero. At present, no popup shows it.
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

  // Shows the screen for this result. Some leaderboards have no such screen. Then the popup closes immediately.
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
