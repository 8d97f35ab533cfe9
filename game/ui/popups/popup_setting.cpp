/*
 * Contains only the descriptions of both records, whose one function is inline.
 */
#include "game/ui/popups/popup_setting.h"

DESCRIBE(PopupSettings);
DESCRIBE(PopupSetting);
