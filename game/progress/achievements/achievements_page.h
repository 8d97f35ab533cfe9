// The page with a player's achievements, in groups. On his own page, the player can also claim stars and rewards.
// AchievementsController fills the page, and sets what its buttons do:
//
//   page->Init(answer, /*isMy=*/true);
//   page->SetClickClaimStars([](int id, const auto& complete) {
//     …                                    // request the stars of this achievement
//     complete(id, stars);                 // shows the result on the page
//   });
#pragma once
#include "engine/motion/tween.h"
#include "engine/template/template.h"
#include "game/config/files/achievement_group.h"
#include "game/ui/popups/popup_page.h"

class AchievementProgressBlock;
class AchievementSelectedBlock;
class Button;
class Column;
class IndicatorComponent;
class Label;
class ResourcePad;
class Slot;
class SlotContainer;
struct AchDatum;
struct Achievement;
struct AchievementPack;
struct MainPack;
struct SaveAchievementSettingData;

class AchievementsPage : public PopupPage {
 public:
  using Done = std::function<void()>;
  using ClaimStars = std::function<void(int id, std::function<void(int id, int stars)> complete)>;
  using ClaimReward = std::function<void(std::function<void(uint64_t coins, uint64_t talents)> complete)>;
  COMPONENT(AchievementsPage, PopupPage);

  Action<> ClosePageAction;

  void Init(const Ptr<AchievementPack>& answer, bool isMy);
  void CompareStars(const MainPack& other);  // with the player's own; only on another player's page
  // Set what the buttons do: claim the stars of one achievement or of all, and claim the reward for a new rank.
  void SetClickClaimStars(ClaimStars action) { _claimStarAction = std::move(action); }
  void SetClickAllStar(std::function<void(Done)> action) { _claimAllStarAction = std::move(action); }
  void SetClickClaimReward(ClaimReward action);
  void SetClickTalents(Done action) { _clickTalentAction = std::move(action); }  // opens the page of the talents

  void OnOpen() override;
  void OnClose() override { ClosePageAction(); }

 private:
  // These functions show what the player has claimed. The actions of the buttons call them when the server has
  // answered.
  void UpdateSelectedSlot(int id, int stars);
  void UpdateClaimAllStar(uint64_t count);
  Task<> UpdateProgressBlock(uint64_t coins, uint64_t talents);

  void FlyStars(const Ref<ResourcePad>& from, uint64_t count, std::function<bool()> mustUpdateRank);

  // ---- The list of achievements
  void InitOwn();
  void AddGroup(AchievementGroupType group);
  void AddSlot(SlotContainer& slotContainer, const Ptr<Achievement>& achievement);
  void UpdateSlot(Slot& slot, const Achievement& achievement);
  void ShowProgress(Slot& slot, AchDatum& datum);
  void RunUp(Slot& slot, const AchDatum& datum);

  // ---- The selected achievement
  void RestoreSelection();
  void SetSelectBlock(const Ptr<Achievement>& achievement);
  void ShowSelected(bool isUpdate);  // `isUpdate`: the progress bar moves from 0 to the current value

  // ---- The button that claims all stars
  void SetClaimAllStars();
  void ShowClaimAll(bool state);
  void OnClickClaimAll();

  REQUIRED_FIELD(_textPrefab, Template);  // the heading of a group; contains a label
  REQUIRED_FIELD(_slotContainerPrefab, TemplateOf<SlotContainer>);
  FIELD(_namePrefab, Template);  // the name below a medal; may be empty
  FIELD(_starsText, Ref<Label>);  // the stars of another player and of the player himself
  REQUIRED_FIELD(_container, Ref<Column>);
  REQUIRED_FIELD(_selectBlock, Ref<AchievementSelectedBlock>);
  REQUIRED_FIELD(_progressBlock, Ref<AchievementProgressBlock>);
  REQUIRED_FIELD(_claimAllStarButton, Ref<Button>);
  REQUIRED_FIELD(_claimAllStarSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_allStarResPad, Ref<ResourcePad>);
  REQUIRED_FIELD(_claimStarBlock, Ref<SceneObject>);
  REQUIRED_FIELD(_talentButton, Ref<Button>);
  REQUIRED_FIELD(_starIndicator, Ref<IndicatorComponent>);
  REQUIRED_FIELD(_claimIndicator, Ref<IndicatorComponent>);
  REQUIRED_FIELD(_talentIndicator, Ref<IndicatorComponent>);

  const List<AchievementGroupType> _groups{AchievementGroupType::battle, AchievementGroupType::hero,
                                           AchievementGroupType::map, AchievementGroupType::shop,
                                           AchievementGroupType::other};
  Map<int, Ref<Slot>> _slots;  // by the id of the achievement
  List<Ref<SlotContainer>> _slotContainers;
  Ptr<AchievementPack> _achievementData;
  Ptr<SaveAchievementSettingData> _saveAch;  // the progress that the player has seen last; null for another player
  Ptr<Achievement> _selectedItem;
  int _lastProgressId = -1;  // the achievement whose stars were claimed last
  bool _isMy = false;
  Tween _paddingAnimation;  // moves the list when the button above it disappears
  uint64_t _claimStars = 0;  // all stars that the player can claim
  ClaimStars _claimStarAction;
  std::function<void(Done)> _claimAllStarAction;
  Done _clickTalentAction;
};
