// The list of popups in the installed game. It is read from content/builtin/Settings/PopupSetting.json.
#pragma once
#include "engine/template/template.h"
#include "game/config/assets/setting.h"
#include "game/ui/popups/popup.h"
#include "game/ui/popups/popup_background.h"

struct PopupSettings {
  RECORD(PopupSettings);
  FIELD(popups, List<TemplateOf<Popup>>);  // "Prefabs/" stands for all popups in that folder
  FIELD(darkeningBackPrefab, TemplateOf<PopupBackground>);  // the dark layer behind the popup on top
  FIELD(opacityBackPrefab, TemplateOf<PopupBackground>);    // not used
  FIELD(fillBackPrefab, TemplateOf<PopupBackground>);       // not used
};

class PopupSetting : public Setting<PopupSetting> {
 public:
  RECORD(PopupSetting);
  static const PopupSettings& Popup() { return Instance()->_popup; }

 private:
  FIELD(_popup, PopupSettings);
};
