// LeagueProgress shows the player's league, and a bar that leads to the next step of the league and its award.
// The functions above the class show single parts of a league for other screens. LeagueData explains the leagues
// and their steps.
#pragma once
#include "engine/scene/component.h"

class Image;
class Label;
class ProgressBar;
class SlotContainer;
struct ArenaPack;
struct LeagueData;

// Shows the name and the icon of a league. `keyword` is its key, such as "breeze". `name` and `icon` may be null.
void ShowLeague(const Text& keyword, const Ref<Label>& name, const Ref<Image>& icon);
// Shows the award of a step in `container`. The server can change the amounts of awards. If `data` contains an
// amount for this step, it replaces the one from the settings. `data` may be null.
void ShowLeagueAward(SlotContainer& container, const LeagueData& step, const Ptr<ArenaPack>& data);
// Adds the award of a step to those that `container` shows already. `data` means the same as in ShowLeagueAward.
void AddLeagueAward(SlotContainer& container, const LeagueData& step, const Ptr<ArenaPack>& data);
// Shows the rating for a victory ("+25") and for a defeat ("-15") in a league. `league` is its number, from 1. If
// the league doesn't exist, the labels don't change.
void ShowRatingChanges(int league, const Ref<Label>& win, const Ref<Label>& lose);

class LeagueProgress : public Component {
 public:
  COMPONENT(LeagueProgress, Component);

  // Moves the bar from `rating - ratingAdd` to `rating`. `completeAction` always runs at the end.
  //
  // `isOldProgress` decides what the bar shows if the player has exactly the rating of a step. Example: there are
  // steps at the ratings 100 and 200, and he has 100. With true, the bar leads from 0 to 100, and is full. With
  // false, it leads from 100 to 200, and is empty.
  void Init(const Ptr<ArenaPack>& data, int rating, int ratingAdd, bool isOldProgress,
            std::function<void()> completeAction);

 private:
  void ShowAward(const Ptr<ArenaPack>& data, const LeagueData& step, int64_t rating);
  void ShowReceivedAward(const Ptr<ArenaPack>& data, const LeagueData& step, int64_t rating);
  void ShowNextLeague(const LeagueData& firstStep, int64_t rating);
  void ShowNewAward(const Ptr<ArenaPack>& data, const LeagueData& step, int64_t rating);
  void ShowNextNewAward(const Ptr<ArenaPack>& data, const LeagueData& presentStep, int64_t rating);
  void HideNextNewAward();
  void ShowAllCompleted(const LeagueData& lastStep, int64_t rating);
  void ShowMissingRating(const Text& key, const LeagueData& goal, int64_t rating);
  void MoveBarInStep(const LeagueData& step, int64_t from, int64_t to, std::function<void()> complete);
  void MoveBarAfterLastStep(const LeagueData& lastStep, int64_t from, int64_t to, std::function<void()> complete);
  void SetBarRange(int64_t lowest, int64_t highest);
  void MoveBar(int64_t from, int64_t to, std::function<void()> complete);

  REQUIRED_FIELD(_ratingProgressBar, Ref<ProgressBar>);
  REQUIRED_FIELD(_leagueText, Ref<Label>);
  REQUIRED_FIELD(_leagueImage, Ref<Image>);
  REQUIRED_FIELD(_rewardSlotContainer, Ref<SlotContainer>);
  FIELD(_checkedSwitch, Ref<SceneObject>);  // shown if the player has received the award before
  REQUIRED_FIELD(_nextLeagueSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_nextLeagueImage, Ref<Image>);
  FIELD(_unlimitSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_progressUnlimitText, Ref<Label>);
  REQUIRED_FIELD(_progressSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_missingText, Ref<Label>);  // how much rating the player lacks for the next new award

  // The next award that the player can still win. It is shown if he has received the award of the present step
  // already, and has then lost rating.
  REQUIRED_FIELD(_newPrizeSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_newPrizeContainer, Ref<SlotContainer>);
};
