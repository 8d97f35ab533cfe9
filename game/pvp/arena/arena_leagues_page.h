// The leagues tab of ArenaPopup. It lists all steps of all leagues, the highest one on top. Each step shows the
// rating that it needs and its award. A bar beside the steps shows the player's rating.
#pragma once
#include "engine/template/template.h"
#include "game/ui/popups/popup_page.h"

class Image;
class Label;
class LocalizedText;
class ScrollView;
class SlotContainer;
class SquareButtons;
class TimerItem;
struct ArenaPack;
struct LeagueData;
struct MainPack;

// An entry in the list: one step of the leagues, with its award, and the part of the progress bar between this step
// and the one below. The templates refer to the class by this name; "Li" stands for "list item".
class ArenaAward__Li : public Component {
 public:
  COMPONENT(ArenaAward__Li, Component);

  // Shows the step `info`. `playersNextStep` is the step that the player will reach next.
  void Init(const LeagueData& info, const LeagueData& playersNextStep, int rating, const Ptr<ArenaPack>& data);
  // Marks this step as the beginning of the player's own league.
  void MarkOwnLeague();

 private:
  void ShowNewLeague(const Text& keyword);
  void ShowProgress(float share, bool isNextStep);

  REQUIRED_FIELD(_content, List<Ref<SceneObject>>);  // hidden for the very first step, which needs no rating
  REQUIRED_FIELD(_cupQtyText, Ref<Label>);
  REQUIRED_FIELD(_checkBox, Ref<SceneObject>);
  REQUIRED_FIELD(_nextSwitch, Ref<SceneObject>);     // marks the award that the player can reach next
  FIELD(_nextText, Ref<LocalizedText>);              // how much rating he lacks for it
  FIELD(_leagueImage, Ref<Image>);
  FIELD(_leagueText, Ref<Label>);
  FIELD(_leagueButton, Ref<SquareButtons>);
  FIELD(_ownLeagueSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_progressBarCupQty, Ref<Label>);
  REQUIRED_FIELD(_progressBarImage, Ref<SceneObject>);
  REQUIRED_FIELD(_progressIndicator, Ref<SceneObject>);
  REQUIRED_FIELD(_arrowBottom, Ref<SceneObject>);
  REQUIRED_FIELD(_slotContainer, Ref<SlotContainer>);
  REQUIRED_FIELD(_awardText, Ref<Label>);            // the name of the award
};

class ArenaLeaguesPage : public PopupPage {
 public:
  COMPONENT(ArenaLeaguesPage, PopupPage);

  void Init(const Ptr<ArenaPack>& data, const MainPack& main);
  void OnOpen() override;
  void OnRefresh() override;

 private:
  void Build();
  void AddStep(const LeagueData& step, const LeagueData& playersNextStep);
  void AddStartLabel();
  void ShowNextLeague();
  bool IsStartOfNextSeason(const LeagueData& step) const;

  REQUIRED_FIELD(_scrollView, Ref<ScrollView>);
  REQUIRED_FIELD(_container, Ref<SceneObject>);
  FIELD(_awardItemPrefab, TemplateOf<ArenaAward__Li>);
  FIELD(_awardLeagueItemPrefab, TemplateOf<ArenaAward__Li>);
  FIELD(_newLeaguePrefab, Template);  // the text "You start here next season"
  REQUIRED_FIELD(_seasonTimer, Ref<TimerItem>);
  FIELD(_ratingWinText, Ref<Label>);   // the rating that a victory brings in the player's league
  FIELD(_ratingLoseText, Ref<Label>);  // the rating that a defeat costs there

  // The next league, and the rating that it needs. These parts are hidden for a player in the highest league.
  REQUIRED_FIELD(_nextLeagueSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_nextLeagueImage, Ref<Image>);
  REQUIRED_FIELD(_nextLeagueText, Ref<Label>);
  REQUIRED_FIELD(_nextLeagueRatingText, Ref<LocalizedText>);

  Ref<ArenaAward__Li> _currentItem;  // the step that the player will reach next
  Ptr<ArenaPack> _data;
  int _rating = 0;
  int _league = 0;
};
