// TalentSlot shows a talent, with a dot for each of its levels.
//
//   slot->InitTalent(talent, level, [this](Ref<ISlot>) { … });      // what a tap does
//   slot->SetOff(true);                                             // locks the talent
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
  void SetOff(bool state);  // true: the talent is locked
  // Shows a text below the talent: how many more points the player must spend to open the next locked talents.
  // TalentPage shows this text only at its end, below the last talent. 0 hides the text.
  void ShowMissingPoints(int64_t missingPoints);
  bool IsOff() const { return _isOff; }
  void SetNotLearnt();      // makes the icon small and dull on another player's page, and the name dull
  void ShowCanBuy(bool state);  // lights the rim: the player has enough points for the next level
  const Ptr<TalentInfo>& Item() const { return _item; }

 private:
  REQUIRED_FIELD(_progress, Ref<DotProgress>);
  FIELD(_offSwitch, Ref<SceneObject>);
  FIELD(_canBuySwitch, Ref<SceneObject>);
  FIELD(_fullyLearntSwitch, List<Ref<SceneObject>>);
  FIELD(_missingSwitch, Ref<SceneObject>);
  FIELD(_missingText, Ref<Label>);
  FIELD(_nameText, Ref<Label>);
  FIELD(_onColor, Color);
  FIELD(_offColor, Color) = Color { 1, 1, 1, 0.5f };
  FIELD(_notLearntColor, Color);
  FIELD(_notLearntNameColor, Color);
  FIELD(_notLearntScale, float) = 1;

  Ptr<TalentInfo> _item;
  bool _isOff = false;
};
