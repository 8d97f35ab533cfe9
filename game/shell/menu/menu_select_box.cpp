#include "game/shell/menu/menu_select_box.h"

#include "engine/ui/layout.h"

DESCRIBE_COMPONENT(MenuSelectItem);
DESCRIBE_COMPONENT(MenuSelectBox);
DESCRIBE(MenuSelectBox::SelectSwitch);

void MenuSelectBox::SelectSwitch::Show(bool state) {
  if (_isActive != state) state ? showAction(item) : hideAction(item);
  _isActive = state;
  item->ShowSelect(state);
  page->Show(state);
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
    if (auto width = tab.item->get<LayoutElement>()) width->setGrow(isSelected ? _selectedWidth : 1);
    tab.Show(isSelected);
  }
}
