#include "game/map/tower/tower_master_page.h"

#include "engine/ui/layout.h"
#include "engine/ui/ref_helpers.h"
#include "engine/ui/scroll_view.h"
#include "game/config/text/json_localization.h"
#include "game/core/while_alive.h"
#include "game/map/tower/tower_rules.h"
#include "game/player/main_pack.h"
#include "game/ui/widgets/rectangles.h"
#include "game/ui/widgets/timer_item.h"

DESCRIBE_COMPONENT(TowerMasterPage);

void TowerMasterPage::Init(const Ptr<MainPack>& main, const TowerPack& answer) {
  _main = main;

  _summary->setParent(object());  // so that it isn't destroyed with the rows of an earlier call
  _rewardContainer->destroyChildren();
  _rows.clear();
  for (const auto& step : GlobalSettingData::Instance()->tower_path_list) AddRow(step, answer);
  _summary->setParent(*_rewardContainer);

  UpdatePage();
}

void TowerMasterPage::OnOpen() { ScrollToCollect(); }

// Adds the row for one step of the path, with the buttons for its rewards.
void TowerMasterPage::AddRow(const Ptr<TowerPathData>& step, const TowerPack& answer) {
  auto row = _rewardRowPrefab.instantiate(_rewardContainer);
  row->Init(step, _main->tower_data, answer);

  // Runs when the player has collected a reward. Until then, he may have closed the page, which destroys its rows.
  auto refresh = [this, row] {
    if (!row) return;
    row->UpdateData();
    InitFooter();
  };
  // Each step has two rewards. `line` is adeptLine for the one that all players get, and masterLine for the one
  // that only owners of the master path get.
  row->SetClickCollect(
      [this, refresh, level = step->level](int32_t line) { _collectPathAction(line, level, refresh); });

  // If the settings contain a step twice by mistake, `_rows` keeps its first row.
  if (!_rows.contains(step->level)) _rows[step->level] = row;
}

void TowerMasterPage::UpdatePage() {
  show(_activeMasterSwitch, _main->tower_data->HasMaster());
  show(_lockedMasterSwitch, !_main->tower_data->HasMaster());
  _masterBlock->Init(*_main);
  for (const auto& [level, row] : _rows) row->UpdateData();
  InitFooter();
}

// Shows the footer of the page. If the player can collect rewards, the footer contains a button that collects them
// all. If he has completed the path, the footer shows when the next path begins. Otherwise the footer is hidden.
void TowerMasterPage::InitFooter() {
  const auto& tower = *_main->tower_data;
  bool hasReward = HasRewardToCollect(tower);
  bool isPathFinished = TowerRules().IsPathFinished(tower);

  show(_timerSwitch, false);
  show(_freeSwitch, false);
  show(_footerSwitch, hasReward || isPathFinished);

  if (hasReward) OfferCollectAll();
  else if (isPathFinished) WaitForNewPath();
  else SetScrollMargin(/*footerHeight=*/0);
}

void TowerMasterPage::OfferCollectAll() {
  show(_footerButton, true);
  setText(_footerButtonText, JsonLocalization::Localize("Popup.Tower.PathPage.collect_all_button"));
  setClick(_footerButton, this, [this] { _collectAllAction(WhileAlive(this, &TowerMasterPage::UpdatePage)); });
  SetScrollMargin(_offsetMinScroll);
}

// Shows the time until the path starts again. If the player owns the master path, also shows a button that starts
// the path again immediately.
void TowerMasterPage::WaitForNewPath() {
  Refresh showNewPath = [page = Ref(this)] {
    if (!page) return;
    page->UpdatePage();
    page->ScrollToCollect();
  };

  bool canStartNow = _main->tower_data->HasMaster();
  show(_footerButton, canStartNow);
  show(_freeSwitch, canStartNow);
  setText(_footerButtonText, JsonLocalization::Localize("Popup.Tower.PathPage.reset_button"));
  setClick(_footerButton, this, [this, showNewPath] { _resetPathAction(showNewPath); });

  Text waitKey = canStartNow ? "Popup.Tower.PathPage.wait_label" : "Popup.Tower.PathPage.timer_label";
  setText(_timerText, JsonLocalization::Localize(waitKey));
  _footerTimer->SetEndTimeAction([this, showNewPath] { _endTimePach(showNewPath); });
  _footerTimer->Init(_main->tower_data->GetPachExpTime());
  show(_timerSwitch, true);

  float buttonHeight = canStartNow ? _offsetMinScroll : 0;
  SetScrollMargin(buttonHeight + _timerSwitch->size().y);
}

// Returns the number of the first step with a reward that the player can collect. If there is none, returns the
// step that he reaches next.
int32_t TowerMasterPage::StepToShow() const {
  for (const auto& [step, row] : _rows) {
    if (row->HasCollect()) return step;
  }
  return _main->tower_data->path_level + 1;
}

// Scrolls to the first step with a reward that the player can collect, or otherwise to the step that he reaches
// next. One earlier step stays visible above, so that the player sees what he has just completed.
void TowerMasterPage::ScrollToCollect() {
  if (_rows.empty()) return;

  int32_t lastStep = static_cast<int32_t>(_rows.size());
  int32_t topStep = std::clamp(StepToShow() - 1, 1, lastStep);
  auto topRow = _rows.find(topStep);
  if (topRow == _rows.end()) topRow = std::prev(_rows.end());  // only if a number is missing in the settings

  layoutNow();
  float firstY = _rows.begin()->second->object().position().y;
  float topY = topRow->second->object().position().y;
  float distanceFromFirst = firstY - topY;  // y grows upwards
  _scrollViewRect->jumpTo(distanceFromFirst);
}

// Leaves room for the footer below the list.
void TowerMasterPage::SetScrollMargin(float footerHeight) {
  RectTransformExtensions::SetBottom(_scrollViewRect->object(), footerHeight);
}
