// The tabs of a popup and their pages. `Type` is an enum that has a value for each tab, and `none`.
//
//   _tabs.pages = {{MenuType::fight, _fightPage}, {MenuType::shop, _shopPage}};
//   _tabs.Add(*_selectBox, MenuType::fight, "fight", [this] { _tabs.Select(MenuType::fight); });
//   _tabs.Add(*_selectBox, MenuType::shop, "shop", [this] { _tabs.Select(MenuType::shop); });
//   _tabs.Reopen(MenuType::fight);
//
// The pages are objects in the popup's template, and the tabs are created by Add. The callback of a tab calls
// Select itself, because some popups also do other things when the player changes the tab.
#pragma once
#include "game/ui/popups/popup_page.h"
#include "game/ui/widgets/select_box.h"

template <class Type>
class Tabs {
 public:
  Map<Type, Ref<PopupPage>> pages;

  // Adds a tab at the end of the strip. `name` is the name of its scene object. `select` runs when the player
  // touches the tab. The tab shows a text whose key contains the type: "Tab.shop" for the type `shop`.
  SelectItem& Add(SelectBox& strip, Type type, Text name, std::function<void()> select) {
    _strip = &strip;
    auto tab = strip.CreateItem();
    _tabs[type] = tab;
    tab->object().name = std::move(name);
    tab->SetName("Tab." + nameOf(type));
    tab->SelectAction.set(std::move(select));
    return *tab;
  }
  // Removes the tabs, but not the pages.
  void RemoveAll() {
    if (_strip) _strip->RemoveItems();
    _tabs.clear();
  }

  // Selects a tab and opens its page. The page of the previous tab is closed. With `none`, no tab is selected and
  // no page is open.
  void Select(Type type) {
    _current = type;
    if (_strip) _strip->ShowItem(Has(type) ? _tabs[type] : nullptr);

    for (const auto& [otherType, page] : pages)
      if (otherType != type) page->Show(false);
    auto page = PageOf(type);
    if (page) page->Show(true);
  }

  // Call it whenever the popup has received new data. If no page is open yet, opens the page `first`. Otherwise
  // refreshes the open page.
  void Reopen(Type first) {
    auto page = Has(_current) ? PageOf(_current) : nullptr;
    bool isPageOpen = page && page->IsShow();
    if (!isPageOpen) return Select(first);

    Select(_current);
    page->OnRefresh();
  }

  // Tells the open page that the popup is on top again. Call it from the popup's own OnFront.
  void OnFront() const {
    auto page = PageOf(_current);
    if (page) page->OnFront();
  }

  bool Has(Type type) const { return _tabs.contains(type); }
  Type Current() const { return _current; }
  // Return the page or the red dot of a tab. Both can be null.
  Ref<PopupPage> PageOf(Type type) const { return pages.contains(type) ? pages.at(type) : nullptr; }
  Ref<IndicatorComponent> IndicatorOf(Type type) const { return Has(type) ? _tabs.at(type)->Indicator() : nullptr; }

 private:
  Ref<SelectBox> _strip;
  Map<Type, Ref<SelectItem>> _tabs;
  Type _current = Type::none;
};
