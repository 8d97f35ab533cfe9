// The choice of the hero's look.
#include "game/settings/setting_controller.h"
#include "game/ui/popups/empty_popup.h"

[[maybe_unused]] static const bool joined =
    (SettingController::OpenCharacters.add([](const SettingController::SelectSkin&) { EmptyPopup::Open("hero"); }), true);
