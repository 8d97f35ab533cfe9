#include "game/clans/clan_controller.h"

#include "game/shell/menu/main_popup.h"

void ClanController::Init(const Ref<MainPopup>& mainPopup, const std::function<void()>& complete) {
  mainPopup->InitClanPage();
  if (complete) complete();
}
