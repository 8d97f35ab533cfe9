/*
 * Opens the window with texts from one key prefix, and reports its closing.
 */
#include "game/ui/popups/empty_popup.h"

#include "game/config/text/localized_text.h"
#include "game/ui/loading/screen_loading.h"
#include "game/ui/popups/popup_manager.h"

DESCRIBE_COMPONENT(EmptyPopup);

void EmptyPopup::Open(const Text& page, std::function<void()> closed) {
  // Asked before Open, because afterwards the new popup itself would be the last one.
  bool isAlone = !PopupManager::GetLastPopup();
  auto popup = PopupManager::Open<EmptyPopup>();
  if (!popup) {
    // Without a popup, nothing could call `closed` later.
    if (closed) closed();
    return;
  }
  ScreenLoading::Show(false);
  popup->_ground->setActive(isAlone);
  auto texts = "Page." + page;
  popup->_titleText->Init(texts + ".header", false);
  popup->_headerText->Init(texts + ".empty_header", false);
  popup->_messageText->Init(texts + ".empty_text", false);
  if (closed) popup->CloseAction.add([closed](const Ref<Popup>&) { closed(); });
}
