// The page for the tower path, in the tower's window. The player reaches a step of the path after every few
// victories. Each step gives one reward to all players, and a second one to those who own the master path. (The
// class is named after the master path, but shows both rewards.) When the player has reached the last step and
// collected everything, the path begins again after some time.
#pragma once
#include "engine/core/ordered_map.h"
#include "engine/template/template.h"
#include "game/map/tower/tower_master_rows.h"
#include "game/ui/popups/popup_page.h"

class ScrollView;
class TimerItem;

class TowerMasterPage : public PopupPage {
 public:
  using Refresh = std::function<void()>;
  COMPONENT(TowerMasterPage, PopupPage);

  void Init(const Ptr<MainPack>& main, const TowerPack& answer);

  // Each of these actions changes the player's state, and then calls `refresh`, which updates the page. `line` is
  // adeptLine or masterLine, and `level` is the number of the step.
  void SetClickCollectPath(std::function<void(int32_t line, int32_t level, Refresh refresh)> action) {
    _collectPathAction.set(std::move(action));
  }
  void SetClickCollectAll(std::function<void(Refresh refresh)> action) { _collectAllAction.set(std::move(action)); }
  // `action` starts the path again at its first step, because the player has pressed the button for this.
  void SetClickReset(std::function<void(Refresh refresh)> action) { _resetPathAction.set(std::move(action)); }
  // `action` starts the path again at its first step, because the countdown to the new path has ended.
  void SetEndTimePath(std::function<void(Refresh refresh)> action) { _endTimePach.set(std::move(action)); }

  void OnOpen() override;

 private:
  void AddRow(const Ptr<TowerPathData>& step, const TowerPack& answer);
  void UpdatePage();
  void InitFooter();
  void OfferCollectAll();
  void WaitForNewPath();
  void ScrollToCollect();
  int32_t StepToShow() const;
  void SetScrollMargin(float footerHeight);

  REQUIRED_FIELD(_masterBlock, Ref<TowerMasterBlock>);
  FIELD(_rewardRowPrefab, TemplateOf<TowerMasterRewardRow>);
  REQUIRED_FIELD(_rewardContainer, Ref<SceneObject>);
  REQUIRED_FIELD(_summary, Ref<SceneObject>);                   // stands below the last row
  REQUIRED_FIELD(_footerSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_footerButton, Ref<Button>);
  REQUIRED_FIELD(_footerButtonText, Ref<Label>);
  REQUIRED_FIELD(_freeSwitch, Ref<SceneObject>);                // the price on the button that starts the path again
  REQUIRED_FIELD(_timerSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_timerText, Ref<Label>);                       // says what _footerTimer counts down to
  REQUIRED_FIELD(_footerTimer, Ref<TimerItem>);
  REQUIRED_FIELD(_scrollViewRect, Ref<ScrollView>);
  FIELD(_offsetMinScroll, float) = 0;                           // the height of _footerButton
  REQUIRED_FIELD(_activeMasterSwitch, List<Ref<SceneObject>>);  // shown if the player owns the master path
  REQUIRED_FIELD(_lockedMasterSwitch, Ref<SceneObject>);

  Ptr<MainPack> _main;
  OrderedMap<int32_t, Ref<TowerMasterRewardRow>> _rows;         // by the number of the step
  Action<int32_t, int32_t, Refresh> _collectPathAction;
  Action<Refresh> _collectAllAction, _resetPathAction, _endTimePach;
};
