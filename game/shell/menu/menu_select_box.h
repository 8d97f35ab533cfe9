// The tabs of the main menu. Each tab belongs to a page. A press on a tab doesn't open its page: it only calls
// the action that was passed to Init. If the page may open, the action calls ShowPage.
//
//   menuSelect->Init([this](const Ref<PopupPage>& page) { … });
//   menuSelect->ShowPage(page);
#pragma once
#include "game/shell/menu/menu_item_anim.h"
#include "game/ui/popups/popup_page.h"
#include "game/ui/widgets/select_box.h"

class MenuSelectBox : public SelectBox {
 public:
  // A tab with the page that it opens.
  struct SelectSwitch {
    RECORD(SelectSwitch);
    REQUIRED_FIELD(item, Ref<MenuItem_Anim>);
    REQUIRED_FIELD(page, Ref<PopupPage>);

    // Prepares the tab. `clickAction` runs when the player presses it.
    void Init(Object* owner, std::function<void()> clickAction);
    void Show(bool state);  // shows the page and selects its tab, or hides the page
    void SetLock(bool state) { item->SetBlock(state); }

   private:
    void PlayAnimation();

    // Play the animation that selects a tab (`showAction`) or deselects it (`hideAction`).
    std::function<void(const Ref<MenuItem_Anim>&)> showAction, hideAction;
    bool _isActive = false;
  };
  using PageAction = std::function<void(Ref<PopupPage> page)>;
  COMPONENT(MenuSelectBox, SelectBox);

  void Init(PageAction selectPageAction);
  // Shows this page and selects its tab. The other pages are hidden. Call this from the action of the tab.
  void ShowPage(const Ref<PopupPage>& page);
  // Calls the action, as if the player had pressed the tab of this page.
  void OnClickSelectPage(const Ref<PopupPage>& page) { _selectPageAction(page); }

  // Return the page of type T, and the tab of this page. Both are null if no tab has such a page.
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
  FIELD(_selectedWidth, float) = 1;  // the width of the selected tab, relative to the others
  PageAction _selectPageAction = [](const Ref<PopupPage>&) {};
};

// A tab without animations.
class MenuSelectItem : public SelectItem {
 public:
  COMPONENT(MenuSelectItem, SelectItem);
};
