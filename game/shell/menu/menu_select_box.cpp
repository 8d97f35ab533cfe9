#include "game/shell/menu/menu_select_box.h"

#include "engine/ui/layout.h"

DESCRIBE_COMPONENT(MenuSelectItem);
DESCRIBE_COMPONENT(MenuSelectBox);
DESCRIBE(MenuSelectBox::SelectSwitch);

// Shows the page and selects its tab (true), or hides the page (false).
void MenuSelectBox::SelectSwitch::Show(bool state) {
  bool hasChanged = _isActive != state;
  _isActive = state;
  if (hasChanged) PlayAnimation();

  item->ShowSelect(state);
  page->Show(state);
}

void MenuSelectBox::SelectSwitch::PlayAnimation() {
  if (_isActive) showAction(item);
  else hideAction(item);
}

void MenuSelectBox::Init(PageAction selectPageAction) {
  _selectPageAction = std::move(selectPageAction);
  for (auto& tab : _selectSwitchs) {
    tab.item->Init();
    tab.item->SelectAction.add(this, [this, page = tab.page] { OnClickSelectPage(page); });
    tab.showAction = [](const Ref<MenuItem_Anim>& item) { item->OnSelect(); };
    tab.hideAction = [](const Ref<MenuItem_Anim>& item) { item->OnDeselect(); };
  }
}

void MenuSelectBox::ShowPage(const Ref<PopupPage>& page) {
  for (auto& tab : _selectSwitchs) {
    bool isSelected = tab.page == page;
    auto layout = tab.item->get<LayoutElement>();
    if (layout) layout->setGrow(isSelected ? _selectedWidth : 1);
    tab.Show(isSelected);
  }
}
