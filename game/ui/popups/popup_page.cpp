#include "game/ui/popups/popup_page.h"

#include "game/ui/popups/popup_manager.h"

DESCRIBE_COMPONENT(PopupPage);

void PopupPage::Show(bool state) {
  if (state == _isShow) return object().setActive(_isShow);
  _isShow = state;
  object().setActive(state);
  state ? OnOpen() : OnClose();
}

void PopupPage::SetResourceBar() { PopupManager::ShowResources({}); }

void PopupPage::OnFront() { PopupManager::ShowResources({}); }
