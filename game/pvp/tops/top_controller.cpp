#include "game/pvp/tops/top_controller.h"

#include "game/ui/popups/empty_popup.h"

void TopController::Init(const Ptr<MainPack>& /*main*/, const std::function<void(Text)>& /*playerInfoAction*/) { EmptyPopup::Open("tops"); }
