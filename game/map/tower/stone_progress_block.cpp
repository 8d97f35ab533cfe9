#include "game/map/tower/stone_progress_block.h"

#include "engine/ui/ref_helpers.h"
#include "game/config/assets/icon_setting.h"
#include "game/config/text/json_localization.h"
#include "game/config/text/localize_key.h"
#include "game/core/big_digit_format.h"
#include "game/map/tower/tower_rules.h"
#include "game/player/main_pack.h"
#include "game/ui/widgets/progress_bar.h"
#include "game/ui/widgets/square_buttons.h"
#include "game/ui/widgets/tooltip.h"

DESCRIBE_COMPONENT(StoneProgressBlock);

namespace {
void SetTooltip(const Ref<SquareButtons>& button, const Text& text) {
  button->ClickDown([button, text] { Tooltip::Show(button, text); });
}

uint64_t Stones(int32_t count) { return static_cast<uint64_t>(std::max(count, 0)); }
}  // namespace

Text AmpDamageText(const MainPack& main, const AmpLevel& level) {
  return "+" + BigDigitFormat::Get(ShareOfDamage(level.percent / 100, main.profile->damage));
}

// Shows the stones that the player has collected for an amp (amplifier). They fill a bar. When the bar is full, the
// amp reaches its next level. `added` stones are new, so the bar rises by them.
void StoneProgressBlock::Init(const MainPack& main, TowerType type, uint64_t added, bool isLevelComplete) {
  Text stoneName = LocalizeKey::GetResourceName(type);
  showSprite(_stoneImage, IconSetting::Icons().tower.GetStone(type));
  setText(_stoneNme, stoneName);

  auto ampProgress = main.tower_data->GetStoneProgress(type);
  if (!ampProgress) return;

  int32_t level = ampProgress->lvl;
  bool haveNewStonesFilledBar = added > 0 && isLevelComplete;
  if (haveNewStonesFilledBar) {
    // Show the level that the new stones have just completed, with a full bar.
    auto reachedLevel = TowerRules().Level(level);
    int32_t allStones = reachedLevel.stones;
    ShowLevel(main, reachedLevel, allStones, added);
  } else {
    auto nextLevel = TowerRules().Level(level + 1);
    ShowLevel(main, nextLevel, /*stones=*/ampProgress->progress, added);
  }

  SetTooltip(_stoneButton, stoneName);
  ShowDamageBonus(type);
}

// Shows how much damage this level adds, and how many of its stones the player has. The progress bar rises by the
// new stones: if `stones` is 9 and `added` is 5, the bar rises from 4 to 9.
void StoneProgressBlock::ShowLevel(const MainPack& main, const AmpLevel& level, int32_t stones, uint64_t added) {
  uint64_t stonesNow = Stones(stones);
  uint64_t stonesBefore = stonesNow - std::min(added, stonesNow);

  show(_newPerkSwitch, level.isSpecial);
  _progressBar->RunUp(Stones(level.stones), stonesBefore, stonesNow);
  setText(_perkText, AmpDamageText(main, level));
}

// Shows which damage the amp (amplifier) raises, for example the damage of fire.
void StoneProgressBlock::ShowDamageBonus(TowerType type) {
  auto amp = TowerRules().AmpInfo(type);
  if (!amp) return;

  auto bonus = amp->BonusesType();
  showSprite(_perkImage, IconSetting::Icons().tower.GetStoneHit(type));
  setText(_bonusText, JsonLocalization::Localize("Bonus." + nameOf(bonus) + "_name"));
  SetTooltip(_perkButton, LocalizeKey::GetBonusName(bonus));
}
