// The tab bar of the main menu. Each tab belongs to a page; a touch only tells which page is wanted, the menu decides.
#pragma once
#include "game/shell/menu/menu_item_anim.h"
#include "game/ui/popups/popup_page.h"
#include "game/ui/widgets/select_box.h"

// A tab without motions of its own.
class MenuSelectItem : public SelectItem {
 public:
  COMPONENT(MenuSelectItem, SelectItem);
};

class MenuSelectBox : public SelectBox {
 public:
  struct SelectSwitch {
    RECORD(SelectSwitch);
    REQUIRED_FIELD(item, Ref<MenuItem_Anim>);
    REQUIRED_FIELD(page, Ref<PopupPage>);

    std::function<void(const Ref<MenuItem_Anim>&)> showAction, hideAction;     // at every change of the selection

    void Show(bool state);
    void SetLock(bool state) { item->SetBlock(state); }

   private:
    bool _isActive = false;
  };
  using PageAction = std::function<void(Ref<PopupPage>)>;
  COMPONENT(MenuSelectBox, SelectBox);

  void Init(PageAction selectPageAction);
  // Shows this page alone, and its tab as selected.
  void ShowPage(const Ref<PopupPage>& page);
  // As if the page's tab had been touched.
  void OnClickSelectPage(const Ref<PopupPage>& page) { _selectPageAction(page); }

  // None when no tab holds such a page.
  template <class T>
  Ref<T> GetPage() const {
    auto* tab = Find<T>();
    return tab ? dynamic_cast<T*>(tab->page.get()) : nullptr;
  }
  template <class T>
  Ref<MenuItem_Anim> GetMenuItem() const {
    auto* tab = Find<T>();
    return tab ? tab->item : nullptr;
  }

 private:
  template <class T>
  const SelectSwitch* Find() const {
    for (const auto& tab : _selectSwitchs)
      if (dynamic_cast<T*>(tab.page.get())) return &tab;
    return nullptr;
  }

  FIELD(_selectSwitchs, List<SelectSwitch>);
  FIELD(_selectedWidth, float) = 1;              // of the selected tab; the others have 1
  PageAction _selectPageAction = [](const Ref<PopupPage>&) {};
};
