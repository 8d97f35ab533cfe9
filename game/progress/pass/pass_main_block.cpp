/*
 * Shows the battle pass block, and holds the helpers for the next level and the win bar, which the
 * popups of the pass use too, so that they all show the same numbers.
 */
#include "game/progress/pass/pass_main_block.h"

#include "engine/draw/label.h"
#include "game/config/app_settings.h"
#include "game/config/files/battlepass_setting_data.h"
#include "game/config/files/global_setting_data.h"
#include "game/player/indicators/indicator_component.h"
#include "game/player/main_pack.h"
#include "game/ui/widgets/progress_bar.h"
#include "game/ui/widgets/square_buttons.h"

DESCRIBE_COMPONENT(PassMainBlock);

// Shows the player's level in the battle pass. The block is hidden if the pass isn't available.
void PassMainBlock::Init(const Ptr<MainPack>& main) {
  _indicator->Add<BattlepassAwardSignal>();

  bool hasLevel = main->profile->level >= AppSettings::Global()->battlepass_open_level;
  bool hasSeason = !AppSettings::Battlepass()->BattlepassTemplates.empty() && main->current_battlepass->ExpTime() >= 1;
  bool isOpen = hasLevel && hasSeason;
  object().setActive(isOpen);
  // A hidden block keeps its old level and wins until an Init that finds the pass open.
  if (!isOpen) return;

  ShowPassLevel(*_levelText, *main->battlepass);
  ShowPassWins(*_progressBar, main->battlepass->win_cnt);
}

void PassMainBlock::OnClick(std::function<void()> action) { _button->ClickDown(std::move(action)); }

int NextPassLevel(const Battlepass& pass) {
  // With a MaxLevel of 50, level 10 gives 11, and level 50 gives min(51, 50) = 50.
  int nextLevel = std::min(pass.level + 1, AppSettings::Battlepass()->MaxLevel);
  // Keeps the result at 1 or more, even if MaxLevel is 0.
  return std::max(nextLevel, 1);
}

void ShowPassLevel(Label& label, const Battlepass& pass) { label.setText(std::to_string(NextPassLevel(pass))); }

void ShowPassWins(ProgressBar& bar, int wins) {
  bar.Init(AppSettings::Global()->battlepass_levelup_wins, true);
  // The cast would turn a negative count into a huge unsigned number, so the count is raised to 0
  // first.
  bar.SetValue(static_cast<uint64_t>(std::max(wins, 0)));
}
