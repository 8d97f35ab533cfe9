/*
 * Fills the parts of a list row. SetPlace and SetValueText both end in SetText, so a name, a place
 * and a bonus share one label, and the last call wins.
 */
#include "game/ui/widgets/row_info.h"

#include "engine/core/language.h"
#include "engine/ui/ref_helpers.h"
#include "game/config/text/localize_key.h"

DESCRIBE_COMPONENT(RowInfo);

namespace {
constexpr float lockedAlpha = 0.5f;
}

void RowInfo::SetIcon(const Sprite& sprite) { showSprite(iconImage, sprite); }
void RowInfo::SetText(const Text& text) { setText(nameText, text); }
void RowInfo::SetValueText(const Text& text, double value) {
  SetText(upperCase(LocalizeKey::GetBonusDescription(text, value)));
}

// Passing false also restores full opacity, so a locked row can be unlocked again.
void RowInfo::SetLockLevel(bool state, int level) {
  show(_lockLevelSwitch, state);
  setText(_lockLevelText, std::to_string(level));
  setAlpha(nameText, state ? lockedAlpha : 1);
  setAlpha(iconImage, state ? lockedAlpha : 1);
}

void RowInfo::ShowDownLine(bool state) { show(_downLineSwitcher, state); }
// Null if the row has no icon.
Ref<SceneObject> RowInfo::Icon() const { return iconImage ? Ref<SceneObject>(iconImage->object()) : nullptr; }
