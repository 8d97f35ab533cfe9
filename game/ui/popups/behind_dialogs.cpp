/*
 * The component only holds a picture, so it needs no methods.
 */
#include "game/ui/popups/behind_dialogs.h"

DESCRIBE_COMPONENT(BehindDialogs);
