/*
 * Builds two opposite animations of a menu tab once, in Init(), and replays them on each selection
 * change, so Init() must run before OnSelect() or OnDeselect().
 */
#include "game/shell/menu/menu_item_anim.h"

#include "engine/motion/changes.h"
#include "engine/motion/sequence.h"
#include "engine/ui/ref_helpers.h"
#include "game/config/text/localized_text.h"

DESCRIBE_COMPONENT(MenuItem_Anim);

namespace {
constexpr float plateUp = 0, plateDown = -220;
constexpr float blockedAlpha = 0.5f;
}  // namespace

// Creates the animations for selecting and deselecting the tab. They are started later.
void MenuItem_Anim::Init() {
  onSelect = Sequence(this)
                 .append(scaleTo(menuIco, icoScaleActive, 1).ease(Ease::elastic_out))
                 .join(moveYTo(menuBg, plateUp, 0.5).ease(_curve))
                 .keep()
                 .pause();
  // Both parts start together, but the plate is down after 0.35 seconds while the icon keeps
  // shrinking until 1 second.
  onDeSelect = Sequence(this)
                   .append(scaleTo(menuIco, 1, 1).ease(Ease::expo_out))
                   .join(moveYTo(menuBg, plateDown, 0.35).ease(Ease::cubic_out))
                   .keep()
                   .pause();
}

void MenuItem_Anim::OnSelect() {
  // Both sequences change the same icon and plate, so the opposite one must stop first, or the two
  // would compete when the player switches tabs quickly.
  if (onDeSelect) onDeSelect.pause();
  onSelect.restart();
}

void MenuItem_Anim::OnDeselect() {
  if (onSelect) onSelect.pause();
  onDeSelect.restart();
}

void MenuItem_Anim::SetBlock(bool state) {
  if (!state) return;  // no tab has to be unlocked, because each new menu has new tabs

  setAlpha(_textNameRT, blockedAlpha);
  setAlpha(_menuIco, blockedAlpha);
  show(_lockSwitch, true);
}

void MenuItem_Anim::ShowOpenLevel(int level) {
  // The label is optional; without it the level is ignored.
  if (_lockLevelText) _lockLevelText->SetValue(level);
}

void MenuItem_Anim::destroyed() {
  onSelect.kill();
  onDeSelect.kill();
}
