// A tab of the main menu. When it is selected, its icon grows and the plate behind the icon moves up.
#pragma once
#include "engine/motion/tween.h"
#include "game/ui/widgets/select_item.h"

class Label;
class LocalizedText;

class MenuItem_Anim : public SelectItem {
 public:
  COMPONENT(MenuItem_Anim, SelectItem);

  void Init() override;
  void OnSelect();
  void OnDeselect();
  // Call this with `true` to make the tab look locked. It then stays locked, because `false` does nothing.
  void SetBlock(bool state);
  void ShowOpenLevel(int level);  // below the lock: the player's level from which the tab can be used

  void destroyed() override;

 private:
  FIELD(menuIco, Ref<SceneObject>);
  FIELD(menuBg, Ref<SceneObject>);
  FIELD(icoScaleActive, float) = 1;       // the size of the icon while the tab is selected
  FIELD(_curve, Curve) = Ease::back_out;  // how the plate moves up
  FIELD(_textNameRT, Ref<Label>);
  FIELD(_menuIco, Ref<Image>);
  FIELD(_lockSwitch, Ref<SceneObject>);  // visible while the tab is locked
  FIELD(_lockLevelText, Ref<LocalizedText>);
  Tween onSelect, onDeSelect;
};
