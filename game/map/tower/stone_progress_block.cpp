#include "game/map/tower/stone_progress_block.h"

#include "engine/ui/ref_helpers.h"
#include "game/config/assets/icon_setting.h"
#include "game/config/text/localize_key.h"
#include "game/core/extensions.h"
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

// Moves the progress bar to the number of stones that the player has, and shows the damage of the level. Example:
// level 3 of the amp needs 10 stones, and the player had 4. If he wins 5 stones, the bar rises from 4 to 9. If he
// wins 6 stones, level 3 is completed, and the bar rises from 4 to 10.
void StoneProgressBlock::Init(const MainPack& main, TowerType type, uint64_t added, bool isComplete) {
  showSprite(_stoneImage, IconSetting::Icons().tower.GetStone(type));
  setText(_stoneNme, LocalizeKey::GetResourceName(type));

  auto stone = main.tower_data->GetStoneProgress(type);
  if (!stone) return;

  // The amp already has the new level in `stone`. So the completed level is `lvl`, and the next one is `lvl + 1`.
  bool showsCompletedLevel = added > 0 && isComplete;
  int32_t shownLevel = showsCompletedLevel ? stone->lvl : stone->lvl + 1;

  auto level = TowerRules().Level(shownLevel);
  uint64_t needed = Stones(level.stones);
  uint64_t stones = showsCompletedLevel ? needed : Stones(stone->progress);
  uint64_t stonesBefore = stones - std::min(added, stones);

  show(_newPerkSwitch, level.isSpecial);
  _progressBar->RunUp(needed, stonesBefore, stones);
  setText(_perkText, AmpDamageText(main, level));
  SetTooltip(_stoneButton, LocalizeKey::GetResourceName(type));
  ShowPerk(type);
}

void StoneProgressBlock::ShowPerk(TowerType type) {
  auto ampInfo = TowerRules().AmpInfo(type);
  if (!ampInfo) return;

  showSprite(_perkImage, IconSetting::Icons().tower.GetStoneHit(type));
  SetTooltip(_perkButton, LocalizeKey::GetBonusName(ampInfo->BonusesType()));
}
