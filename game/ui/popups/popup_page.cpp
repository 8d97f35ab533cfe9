#include "game/ui/popups/popup_page.h"

#include "game/ui/popups/popup.h"

DESCRIBE_COMPONENT(PopupPage);

void PopupPage::Show(bool state) {
  bool hasChanged = state != _isShow;
  _isShow = state;
  object().setActive(state);  // even if nothing has changed, because the object of a new page is active at first
  if (!hasChanged) return;

  if (state) OnOpen();
  else OnClose();
}

void PopupPage::activated() {
  _popup = object().above<Popup>();
  if (_popup) _popup->_pages.push_back(this);
}

void PopupPage::deactivated() {
  if (_popup) std::erase(_popup->_pages, this);
}
