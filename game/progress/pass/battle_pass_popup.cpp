#include "game/progress/pass/battle_pass_popup.h"

#include <ranges>

#include "engine/ui/layout.h"
#include "engine/ui/ref_helpers.h"
#include "engine/ui/scroll_view.h"
#include "game/config/app_settings.h"
#include "game/config/files/global_setting_data.h"
#include "game/config/text/json_localization.h"
#include "game/core/call.h"
#include "game/core/while_alive.h"
#include "game/player/main_pack.h"
#include "game/progress/pass/pass_level_buy_popup.h"
#include "game/progress/pass/pass_main_block.h"
#include "game/progress/pass/pass_requests.h"
#include "game/ui/popups/popup_manager.h"
#include "game/ui/widgets/hint.h"
#include "game/ui/widgets/progress_bar.h"
#include "game/ui/widgets/timer_item.h"

DESCRIBE(PassTheme);
DESCRIBE_COMPONENT(BattlePassPopup);

namespace {
// When the list scrolls to a row, the middle of the row is this far below the upper edge of the view. So the row
// lies right below the heads of the three lines.
constexpr float scrollOffset = 292;
constexpr float lockedTextAlpha = 0.5f;

const BattlepassSettingData::Levels& Levels() { return AppSettings::Battlepass()->BattlepassTemplates; }
}  // namespace

// Shows the levels of the season.
void BattlePassPopup::Init(const Ptr<MainPack>& main, const Ptr<BattlepassListPack>& data) {
  _main = main;
  _data = data;

  bool isNewSeason = main->current_battlepass->season_id != _season;
  if (isNewSeason) StartSeason();
  else SetData();
}

// Each season has other prizes and another background, so everything is created again.
void BattlePassPopup::StartSeason() {
  _season = _main->current_battlepass->season_id;
  PopupManager::Close<PassLevelBuyPopup>();  // it may still be open and sell a level of the last season

  for (const auto& [level, row] : _rows) row->object().destroy();
  _rows.clear();
  CreateRows();
  CreateBackground();
  UpdateAndScroll();
}

// Creates a row for each base level. `_coinsRow` shows all levels after the base levels, so it must be the last
// row.
void BattlePassPopup::CreateRows() {
  int baseLevels = std::max(AppSettings::Global()->battlepass_base_levels, 0);
  for (const auto& entry : Levels() | std::views::take(baseLevels)) _rows[entry->level] = CreateRow();

  _coinsRow->object().moveLast();
  _coinsRow->OnCollectClick([this](BattlePassType type, int level) { Collect(type, level); });
}

Ref<BattlePassRewardRow> BattlePassPopup::CreateRow() {
  auto row = _rowPrefab.instantiate(_scrollView->content());
  row->OnCollectClick([this](BattlePassType type, int level) { Collect(type, level); });
  row->OnBuyLevelClick([this] { CallIfSet(_buyLevelClickAction, WhileAlive(this, &BattlePassPopup::SetData)); });
  return row;
}

void BattlePassPopup::CreateBackground() {
  _backgroundContainer->destroyChildren();
  const auto& keyword = _main->current_battlepass->set_keyword;
  _seasonText->setText(JsonLocalization::Extra("BattlePass.name." + keyword));
  auto theme = std::ranges::find(_themes, keyword, &PassTheme::keyword);
  if (theme != _themes.end()) theme->background.instantiate(_backgroundContainer);
}

// Shows the player's current level and prizes in the existing rows.
void BattlePassPopup::SetData() {
  const auto& pass = *_main->battlepass;  // what the player has reached and collected in this season
  ShowPassLevel(*_levelText, pass);
  _reachedLevelText->setText(std::to_string(pass.level));
  ShowPassWins(*_progressBar, pass.win_cnt);
  _timer->Init(_main->current_battlepass->ExpTime());  // until the season ends

  // The configuration contains the prizes of each level for everybody. The server's answer `_data` contains what is
  // different for this player.
  for (const auto& configLevel : Levels()) {
    auto serverLevel = _data->GetByLevel(configLevel->level);
    auto row = _rows.find(configLevel->level);
    if (row != _rows.end()) row->second->Init(*_main, *configLevel, serverLevel);
  }

  ShowCollectAll();
  show(_advancedOwnedSwitch, pass.HasAdvanced());
  show(_luxuryOwnedSwitch, pass.HasLuxury());
  _coinsRow->Init(*_main, *_data);
}

// Sets the button that collects all prizes. If there are none, the button only shows a hint.
void BattlePassPopup::ShowCollectAll() {
  bool hasAwards = _main->battlepass->HasAwards();
  Text hint = JsonLocalization::Localize("Hint.lock_collect_all_battlepass");

  setClick(_collectAllButton, this,
           [this] { CallIfSet(_collectAllClickAction, WhileAlive(this, &BattlePassPopup::UpdateAndScroll)); });
  Hint::Add(_collectAllButton, hint, /*isLock=*/!hasAwards);
  _collectAllText->setAlpha(hasAwards ? 1 : lockedTextAlpha);
  show(_collectAllDot, hasAwards);
}

// Scrolls to the first level with a prize that the player can collect.
void BattlePassPopup::ScrollToCollect() {
  layoutNow();
  _scrollView->stop();

  // All levels after the base levels share the last row, so `_rows` doesn't contain them.
  auto row = _rows.find(FirstUncollectedLevel());
  bool isAfterBaseLevels = row == _rows.end();
  if (isAfterBaseLevels) {
    constexpr float bottom = 0;
    _scrollView->setVerticalShare(bottom);
    return;
  }

  float contentTop = _scrollView->content().box().max.y;
  float rowY = row->second->object().localPosition().y;
  _scrollView->jumpTo(contentTop - rowY - scrollOffset);
}

void BattlePassPopup::UpdateAndScroll() {
  SetData();
  ScrollToCollect();
}

// Returns the first level with a prize that the player can collect, or 1 if there is none.
int BattlePassPopup::FirstUncollectedLevel() const {
  for (const auto& entry : Levels()) {
    for (auto tier : valuesOf<BattlePassType>()) {
      if (_main->battlepass->IsPending(tier, entry->level)) return entry->level;
    }
  }
  return 1;
}

void BattlePassPopup::Collect(BattlePassType type, int level) {
  if (_collectClickAction) _collectClickAction(type, level, WhileAlive(this, &BattlePassPopup::UpdateAndScroll));
}
