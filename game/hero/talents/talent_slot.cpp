/*
 * Fills the slot's widgets from a talent and then switches single parts on or off. InitTalent()
 * must run before SetProgress(), which reads the highest level from the stored talent.
 */
#include "game/hero/talents/talent_slot.h"

#include "engine/ui/ref_helpers.h"
#include "game/config/assets/icon_setting.h"
#include "game/config/files/talents_setting_data.h"
#include "game/config/text/json_localization.h"
#include "game/config/text/localize_key.h"
#include "game/ui/widgets/dot_progress.h"

DESCRIBE_COMPONENT(TalentSlot);

void TalentSlot::InitTalent(const Ptr<TalentInfo>& item, int progress, std::function<void(Ref<ISlot>)> select) {
  _item = item;
  SetIcon(IconSetting::Icons().talensIcon.Get(std::to_string(item->id)));
  setText(_nameText, LocalizeKey::GetTalentName(item->id));
  _progress->Init(item->max_lvl);
  SetProgress(progress);
  SelectAction.set(std::move(select));
}

void TalentSlot::SetProgress(int level) {
  _progress->SetLevel(level);
  // With a `max_lvl` of 5, level 4 hides these objects and level 5 shows them.
  show(_fullyLearntSwitch, level >= _item->max_lvl);
}

void TalentSlot::ShowProgress(bool state) { show(_progress, state); }

void TalentSlot::ShowMissingPoints(int64_t missingPoints) {
  setText(_missingText, JsonLocalization::Localize("Popup.Talent.missing_label", {missingPoints}));
  show(_missingSwitch, missingPoints > 0);
}

void TalentSlot::SetOff(bool state) {
  _isOff = state;
  setColor(_iconImage, state ? _offColor : _onColor);
  show(_offSwitch, state);
  ShowProgress(!state);
}

// SetOff() colors the same icon, so the later of the two calls decides its color. SetOff() doesn't
// undo the name's color or the scale.
void TalentSlot::SetNotLearnt() {
  setColor(_iconImage, _notLearntColor);
  setColor(_nameText, _notLearntNameColor);
  _iconImage->object().setScale(_notLearntScale);
}

void TalentSlot::ShowCanBuy(bool state) { show(_canBuySwitch, state); }
