// The window of the season pass: the season's picture, the player's level, and the three lines of prizes that he
// scrolls along.
#pragma once
#include "engine/template/template.h"
#include "game/progress/pass/pass_rows.h"
#include "game/ui/popups/popup.h"

class ScrollView;
class TimerItem;

struct PassTheme {
  RECORD(PassTheme);
  FIELD(keyword, Text);
  FIELD(background, Template);
};

class BattlePassPopup : public Popup {
 public:
  using Refresh = std::function<void()>;
  COMPONENT(BattlePassPopup, Popup);

  void Init(const Ptr<MainPack>& main, const Ptr<BattlepassListPack>& data);
  void SetData();
  void ScrollToCollect();
  void UpdateAndScroll();

  void OnBuyLevelClick(std::function<void(const Refresh&)> action) { _buyLevelClickAction = std::move(action); }
  void OnCollectClick(std::function<void(BattlePassType, int level, const Refresh&)> action) {
    _collectClickAction = std::move(action);
  }
  void OnCollectAllClick(std::function<void(const Refresh&)> action) { _collectAllClickAction = std::move(action); }

 private:
  void CreateRows();
  void CreateBackground();
  void ShowCollectAll();
  void Collect(BattlePassType type, int level);
  int FirstUncollectedLevel() const;

  FIELD(_rowPrefab, TemplateOf<BattlePassRewardRow>);
  FIELD(_themes, List<PassTheme>);
  REQUIRED_FIELD(_scrollView, Ref<ScrollView>);
  REQUIRED_FIELD(_coinsRow, Ref<BattlePassCoinsRewardRow>);
  REQUIRED_FIELD(_levelText, Ref<Label>);
  REQUIRED_FIELD(_progressBar, Ref<ProgressBar>);
  REQUIRED_FIELD(_timer, Ref<TimerItem>);
  REQUIRED_FIELD(_collectAllButton, Ref<Button>);
  REQUIRED_FIELD(_collectAllText, Ref<Label>);
  REQUIRED_FIELD(_collectAllDot, Ref<SceneObject>);
  REQUIRED_FIELD(_advancedOwnedSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_luxuryOwnedSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_backgroundContainer, Ref<SceneObject>);

  Ptr<MainPack> _main;
  Ptr<BattlepassListPack> _data;
  int _season = 0;
  Map<int, Ref<BattlePassRewardRow>> _rows;
  std::function<void(const Refresh&)> _buyLevelClickAction, _collectAllClickAction;
  std::function<void(BattlePassType, int, const Refresh&)> _collectClickAction;
};
