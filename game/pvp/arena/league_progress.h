// A player's league, and a bar that shows how far his rating is from the next step with its award.
#pragma once
#include "engine/scene/component.h"

class Image;
class Label;
class ProgressBar;
class SlotContainer;
struct ArenaPack;
struct LeagueData;

// A league's name and kite.
void ShowLeague(const Text& keyword, const Ref<Label>& name, const Ref<Image>& icon);
// The slot of a step's award; the server may have fixed its amount. `data` may be none.
void ShowLeagueAward(SlotContainer& container, const LeagueData& step, const Ptr<ArenaPack>& data);
// What a fight in this league wins and loses: "+25", "-15". Left alone for a league that isn't known.
void ShowStakes(int league, const Ref<Label>& win, const Ref<Label>& lose);

class LeagueProgress : public Component {
 public:
  COMPONENT(LeagueProgress, Component);

  // The bar moves by `ratingAdd` to `rating`. `isOldProgress`: the step that this rating completes, not the next one.
  // `completeAction` runs in any case.
  void Init(const Ptr<ArenaPack>& data, int rating, int ratingAdd, bool isOldProgress,
            std::function<void()> completeAction);

 private:
  void ShowStep(const Ptr<ArenaPack>& data, const LeagueData& step);
  void ShowTop(const LeagueData& last, int rating);
  void MoveBar(int64_t lowest, int64_t highest, int64_t from, int64_t to);

  REQUIRED_FIELD(_ratingProgressBar, Ref<ProgressBar>);
  REQUIRED_FIELD(_leagueText, Ref<Label>);
  REQUIRED_FIELD(_leagueImage, Ref<Image>);
  REQUIRED_FIELD(_rewardSlotContainer, Ref<SlotContainer>);
  FIELD(_checkedSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_nextLeagueSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_nextLeagueImage, Ref<Image>);
  FIELD(_unlimitSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_progressUnlimitText, Ref<Label>);
  REQUIRED_FIELD(_progressSwitch, Ref<SceneObject>);
};
