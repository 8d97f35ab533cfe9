/*
 * Draws the block once in Init(), then again from the stored clan whenever a build ends or the
 * clan's tokens change.
 */
#include "game/clans/fort/fort_block.h"

#include "engine/ui/ref_helpers.h"
#include "game/config/text/localize_key.h"
#include "game/player/clan.h"
#include "game/ui/resources/resource_pad.h"
#include "game/ui/widgets/hint.h"

DESCRIBE_COMPONENT(FortBlock);

// `clan` must not be null, because its events are used at once.
void FortBlock::Init(const Ptr<Clan>& clan) {
  _clan = clan;
  clan->EndBuildAction.add(this, &FortBlock::Draw);
  clan->ChangeTokensAction.add(this, &FortBlock::Draw);
  Draw();
}

void FortBlock::Draw() {
  bool hasFort = _clan->level >= 1;
  show(_closeSwitch, !hasFort);
  show(_openSwitch, hasFort);
  _level->setText(std::to_string(_clan->level));
  if (_tokenResPad) _tokenResPad->Init(ResourceType::clan_tokens, _clan->clan_tokens_all);  // also the spent ones

  // The lambda looks up `_clickPerksAction` only when pressed, so SetClickPerks() also works after
  // Init().
  setClick(_perksButton, this, [this] { _clickPerksAction(); });
  bool isLocked = !_clan->HasRooms();  // a press then only shows the hint
  Hint::Add(_perksButton, LocalizeKey::GetClanHintNoBuilding(), isLocked);
}
