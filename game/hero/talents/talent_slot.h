// TalentSlot shows a talent, with a dot for each of its levels.
//
//   slot->InitTalent(talent, level, [this](Ref<ISlot>) { … });      // what a tap does
//   slot->SetMissingPoints(missingPoints, /*isExplained=*/true);    // locks the talent if points are missing
#pragma once
#include "engine/core/color.h"
#include "game/ui/slots/slot.h"

class DotProgress;
class Label;
struct TalentInfo;

class TalentSlot : public Slot {
 public:
  COMPONENT(TalentSlot, Slot);

  // Shows a talent. `progress` is the level that the player has reached. `select` is called when he taps the slot.
  void InitTalent(const Ptr<TalentInfo>& item, int progress, std::function<void(Ref<ISlot>)> select);
  void SetProgress(int level);
  void ShowProgress(bool state);
  // Locks the talent until the player has spent `missingPoints` more talent points. If this number is 0 or less,
  // the talent is open. If `isExplained` is true, a text below a locked talent names the number. All talents of a
  // row open together, so only one of them needs the text.
  void SetMissingPoints(int64_t missingPoints, bool isExplained);
  void SetOff(bool state);  // true: the talent is locked
  bool IsOff() const { return _isOff; }
  void SetNotLearnt();      // dulls the icon and the name on another player's page
  void ShowCanBuy(bool state);  // lights the rim: the player has enough points for the next level
  const Ptr<TalentInfo>& Item() const { return _item; }

 private:
  REQUIRED_FIELD(_progress, Ref<DotProgress>);
  FIELD(_offSwitch, Ref<SceneObject>);
  FIELD(_canBuySwitch, Ref<SceneObject>);
  FIELD(_missingSwitch, Ref<SceneObject>);
  FIELD(_missingText, Ref<Label>);
  FIELD(_nameText, Ref<Label>);
  FIELD(_onColor, Color);
  FIELD(_offColor, Color) = Color { 1, 1, 1, 0.5f };
  FIELD(_notLearntColor, Color);
  FIELD(_notLearntNameColor, Color);

  Ptr<TalentInfo> _item;
  bool _isOff = false;
};
