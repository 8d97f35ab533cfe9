// The popup of the battle pass. It shows the season's theme, the player's level, and a row of prizes for each
// level. The popup itself sends no requests. It calls the callbacks, and passes them a function that updates the
// popup after the request.
#pragma once
#include "engine/template/template.h"
#include "game/progress/pass/pass_rows.h"
#include "game/ui/popups/popup.h"

class ScrollView;
class TimerItem;

// The background of the popup in all seasons with this keyword.
struct PassTheme {
  RECORD(PassTheme);
  FIELD(keyword, Text);
  FIELD(background, Template);
};

class BattlePassPopup : public Popup {
 public:
  using Refresh = std::function<void()>;
  COMPONENT(BattlePassPopup, Popup);

  // Call this when the popup opens, and again whenever the server has sent the levels.
  void Init(const Ptr<MainPack>& main, const Ptr<BattlepassListPack>& data);

  void OnBuyLevelClick(std::function<void(const Refresh&)> action) { _buyLevelClickAction = std::move(action); }
  void OnCollectClick(std::function<void(BattlePassType, int level, const Refresh&)> action) {
    _collectClickAction = std::move(action);
  }
  void OnCollectAllClick(std::function<void(const Refresh&)> action) { _collectAllClickAction = std::move(action); }

 private:
  void SetData();          // shows the player's present level and prizes
  void ScrollToCollect();  // scrolls to the first prize that the player can collect
  void UpdateAndScroll();  // calls both functions above
  void StartSeason();
  void CreateRows();
  Ref<BattlePassRewardRow> CreateRow();
  void CreateBackground();
  void ShowCollectAll();
  void Collect(BattlePassType type, int level);
  int FirstUncollectedLevel() const;

  FIELD(_rowPrefab, TemplateOf<BattlePassRewardRow>);
  FIELD(_themes, List<PassTheme>);
  REQUIRED_FIELD(_scrollView, Ref<ScrollView>);
  REQUIRED_FIELD(_coinsRow, Ref<BattlePassCoinsRewardRow>);
  REQUIRED_FIELD(_levelText, Ref<Label>);         // the level that the player gets next
  REQUIRED_FIELD(_reachedLevelText, Ref<Label>);  // the level that he has
  REQUIRED_FIELD(_progressBar, Ref<ProgressBar>);
  REQUIRED_FIELD(_timer, Ref<TimerItem>);
  REQUIRED_FIELD(_collectAllButton, Ref<Button>);
  REQUIRED_FIELD(_collectAllText, Ref<Label>);
  REQUIRED_FIELD(_collectAllDot, Ref<SceneObject>);
  REQUIRED_FIELD(_advancedOwnedSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_luxuryOwnedSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_backgroundContainer, Ref<SceneObject>);
  REQUIRED_FIELD(_seasonText, Ref<Label>);

  Ptr<MainPack> _main;
  Ptr<BattlepassListPack> _data;
  int _season = 0;                                         // the season for which the rows were created
  Map<int, Ref<BattlePassRewardRow>> _rows;                // by level
  std::function<void(const Refresh&)> _buyLevelClickAction, _collectAllClickAction;
  std::function<void(BattlePassType, int, const Refresh&)> _collectClickAction;
};
