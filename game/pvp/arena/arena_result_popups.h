// The popups that show how the player's rating and league have changed after a battle in the arena or after a
// season. The player closes them by a tap anywhere.
//
//   if (auto popup = PopupManager::Open<ArenaLosePopup>()) popup->Init(battle);
#pragma once
#include "engine/core/color.h"
#include "game/ui/popups/popup.h"

class Button;
class ChargeResourcePad;
class Image;
class Label;
class LeagueProgress;
class LocalizedText;
class ResourcePad;
class SlotContainer;
class SquareButtons;
struct BattleStepPack;
struct LastArenaSeason;
struct LastBattleLose;

// The base class of the popups after a battle. They can be closed when the rating's animation has ended.
class ArenaResultPopup : public Popup {
 public:
  COMPONENT(ArenaResultPopup, Popup);

 protected:
  // Allows the player to close the popup by a tap. Before this call, a tap does nothing.
  void SetClose();
  // Moves the bar from `rating - change` to `rating`, and then lets the player close the popup. A new call
  // cancels an animation that is still running.
  void MoveRating(int rating, int change);

 private:
  Task<> AnimateRating(int oldRating, int newRating, int animation);
  Task<> MoveBar(int from, int to, bool showsFinishedStep = false);

  REQUIRED_FIELD(_tapScreen, Ref<SquareButtons>);
  REQUIRED_FIELD(_tapToContinue, Ref<SceneObject>);
  REQUIRED_FIELD(_leagueProgress, Ref<LeagueProgress>);
  int _lastAnimation = 0;  // the number of the animation that was started last
};

// Shown after a won battle. If no rating booster was used in the battle, the player can still buy one here.
class ArenaWinPopup : public ArenaResultPopup {
 public:
  // Buys a booster. The action must call `showNewRating` after it has stored the additional rating
  // in the battle's result.
  using BuyAction = std::function<void(const std::function<void()>& showNewRating)>;
  COMPONENT(ArenaWinPopup, ArenaResultPopup);

  void Init(const Ptr<BattleStepPack>& battle);
  void SetClickBuyBooster(BuyAction action) { _clickBuyBoosterAction = std::move(action); }

 private:
  void ShowRating(const Ptr<BattleStepPack>& battle);
  void ShowBooster(const Ptr<BattleStepPack>& battle);
  void ShowBoosterBenefit(int rating);
  void BuyBooster(const Ptr<BattleStepPack>& battle);

  REQUIRED_FIELD(_buyBoosterbutton, Ref<Button>);
  FIELD(_boosterPricePad, Ref<ResourcePad>);
  REQUIRED_FIELD(_addRatingText, Ref<Label>);
  REQUIRED_FIELD(_boosterAddRatinButtonText, Ref<Label>);
  REQUIRED_FIELD(_boosterAddRatinActiveText, Ref<Label>);
  FIELD(_boosterOfferText, Ref<Label>);  // what the offered booster would bring
  FIELD(_valorMarksText, Ref<Label>);    // the ring medals for the victory
  REQUIRED_FIELD(_boosterActiveSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_boosterNotActiveSwitch, Ref<SceneObject>);
  BuyAction _clickBuyBoosterAction;
};

// Shown after a battle that the player has lost or left.
class ArenaLosePopup : public ArenaResultPopup {
 public:
  COMPONENT(ArenaLosePopup, ArenaResultPopup);

  // For a battle that the player has fought to its end.
  void Init(const Ptr<BattleStepPack>& battle);
  // For a battle that he has left. The popup then opens later, in the arena: ArenaPack contains the result.
  void Init(const LastBattleLose& battle);

 private:
  void ShowRating(int change, int rating);

  REQUIRED_FIELD(_valorText, Ref<Label>);
};

// Tells the player that he has reached a new league, and what he can win there.
class NewLeaguePopup : public Popup {
 public:
  COMPONENT(NewLeaguePopup, Popup);

  void Init(int league);

 private:
  void ShowPrizes(int league);

  FIELD(_prizeContainer, Ref<SlotContainer>);
  FIELD(_prizesText, Ref<LocalizedText>);  // says which rating the player needs for all these prizes
  REQUIRED_FIELD(_squareButton, Ref<SquareButtons>);
  REQUIRED_FIELD(_leagueText, Ref<Label>);
  REQUIRED_FIELD(_leagueImage, Ref<Image>);
};

// Shown after a season. It shows the league that the player has reached, and the league in which the next season
// begins.
class EndLeagueSeasonPopup : public NewLeaguePopup {
 public:
  COMPONENT(EndLeagueSeasonPopup, NewLeaguePopup);

  void Init(const Ptr<LastArenaSeason>& season);

 private:
  void ShowStartLeague();

  REQUIRED_FIELD(_seasonText, Ref<LocalizedText>);
  REQUIRED_FIELD(_ratingResPad, Ref<ChargeResourcePad>);
  FIELD(_ticketSwitch, Ref<SceneObject>);  // the season's reward
  FIELD(_ticketText, Ref<Label>);
  REQUIRED_FIELD(_startLeagueSwitcher, Ref<SceneObject>);
  REQUIRED_FIELD(_startLeagueText, Ref<Label>);
  FIELD(_startLeagueColor, Color);
};
