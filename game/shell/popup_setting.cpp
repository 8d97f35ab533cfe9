/*
 * Registers PopupSettings and PopupSetting through DESCRIBE, and has no logic.
 */
#include "game/shell/popup_setting.h"

DESCRIBE(PopupSettings);
DESCRIBE(PopupSetting);
