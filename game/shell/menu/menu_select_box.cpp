/*
 * A press goes from the tab's SelectAction through OnClickSelectPage to the stored action, and the
 * screen stays as it is until ShowPage runs Show on each tab. Init must come first, because it
 * fills the animation functions that Show needs when a tab changes its state.
 */
#include "game/shell/menu/menu_select_box.h"

#include "engine/ui/layout.h"

DESCRIBE_COMPONENT(MenuSelectItem);
DESCRIBE_COMPONENT(MenuSelectBox);
DESCRIBE(MenuSelectBox::SelectSwitch);

void MenuSelectBox::SelectSwitch::Init(Object* owner, std::function<void()> clickAction) {
  item->Init();
  item->SelectAction.add(owner, std::move(clickAction));
  showAction = [](const Ref<MenuItem_Anim>& tab) { tab->OnSelect(); };
  hideAction = [](const Ref<MenuItem_Anim>& tab) { tab->OnDeselect(); };
}

void MenuSelectBox::SelectSwitch::Show(bool state) {
  // Compared before the new state is stored, so that a second ShowPage with the same page doesn't
  // replay the animation.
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
  for (auto& tab : _selectSwitchs) tab.Init(this, [this, page = tab.page] { OnClickSelectPage(page); });
}

void MenuSelectBox::ShowPage(const Ref<PopupPage>& page) {
  for (auto& tab : _selectSwitchs) {
    bool isSelected = tab.page == page;
    auto layout = tab.item->get<LayoutElement>();
    if (layout) layout->setGrow(isSelected ? _selectedWidth : 1);
    tab.Show(isSelected);
  }
}
