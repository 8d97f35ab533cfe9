// What a fight in the arena, or a whole season, has done to the player's rating and league. A tap anywhere goes on.
#pragma once
#include "engine/core/color.h"
#include "game/ui/popups/popup.h"

class Button;
class ChargeResourcePad;
class Image;
class Label;
class LeagueProgress;
class LocalizedText;
class SquareButtons;
struct BattleStepPack;
struct LastArenaSeason;
struct LastBattleLose;

// After a fight: it can be left once the bar has come to rest.
class ArenaResultPopup : public Popup {
 public:
  COMPONENT(ArenaResultPopup, Popup);

  void SetClose();

 protected:
  // Takes the place of a movement that is still under way.
  void MoveRating(int rating, int change) { run(Move(rating, change, ++_moves)); }

 private:
  Task<> Move(int rating, int change, int move);
  Task<> MoveBar(int rating, int change, bool isOldProgress);

  REQUIRED_FIELD(_tapScreen, Ref<SquareButtons>);
  REQUIRED_FIELD(_tapToContinue, Ref<SceneObject>);
  REQUIRED_FIELD(_leagueProgress, Ref<LeagueProgress>);
  int _moves = 0;
};

// A rating booster can still be bought for this fight.
class ArenaWinPopup : public ArenaResultPopup {
 public:
  using BuyAction = std::function<void(const std::function<void()>& showNewRating)>;
  COMPONENT(ArenaWinPopup, ArenaResultPopup);

  void Init(const Ptr<BattleStepPack>& battle);
  void ShowRating(const Ptr<BattleStepPack>& battle);
  void SetClickBuyBooster(BuyAction action) { _clickBuyBoosterAction = std::move(action); }

 private:
  REQUIRED_FIELD(_buyBoosterbutton, Ref<Button>);
  REQUIRED_FIELD(_addRatingText, Ref<Label>);
  REQUIRED_FIELD(_boosterAddRatinButtonText, Ref<Label>);
  REQUIRED_FIELD(_boosterAddRatinActiveText, Ref<Label>);
  REQUIRED_FIELD(_boosterActiveSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_boosterNotActiveSwitch, Ref<SceneObject>);
  BuyAction _clickBuyBoosterAction;
};

// After a fight that was lost or left.
class ArenaLosePopup : public ArenaResultPopup {
 public:
  COMPONENT(ArenaLosePopup, ArenaResultPopup);

  void Init(const Ptr<BattleStepPack>& battle);
  void Init(const LastBattleLose& battle);
  void ShowRating(int change, int rating);

 private:
  REQUIRED_FIELD(_valorText, Ref<Label>);
};

// The player has risen to this league.
class NewLeaguePopup : public Popup {
 public:
  COMPONENT(NewLeaguePopup, Popup);

  void Init(int league);

 private:
  REQUIRED_FIELD(_squareButton, Ref<SquareButtons>);
  REQUIRED_FIELD(_leagueText, Ref<Label>);
  REQUIRED_FIELD(_leagueImage, Ref<Image>);
};

// A season is over: the league that was reached, and where the next one begins.
class EndLeagueSeasonPopup : public NewLeaguePopup {
 public:
  COMPONENT(EndLeagueSeasonPopup, NewLeaguePopup);

  void Init(const Ptr<LastArenaSeason>& season);

 private:
  REQUIRED_FIELD(_seasonText, Ref<LocalizedText>);
  REQUIRED_FIELD(_ratingResPad, Ref<ChargeResourcePad>);
  REQUIRED_FIELD(_startLeagueSwitcher, Ref<SceneObject>);
  REQUIRED_FIELD(_startLeagueText, Ref<Label>);
  FIELD(_startLeagueColor, Color);
};
