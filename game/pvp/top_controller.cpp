/*
 * Opens an empty popup for "tops" and uses neither argument.
 */
#include "game/pvp/top_controller.h"

#include "game/shell/empty_popup.h"

void TopController::Init(const Ptr<MainPack>& /*main*/, const std::function<void(Text)>& /*playerInfoAction*/) { EmptyPopup::Open("tops"); }
