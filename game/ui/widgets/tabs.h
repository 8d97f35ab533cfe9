// The tabs of a window, and the page that belongs to each.
#pragma once
#include "game/ui/popups/popup_page.h"
#include "game/ui/widgets/select_box.h"

template <class Type>
class Tabs {
 public:
  Map<Type, Ref<PopupPage>> pages;

  // One more at the strip's end.
  SelectItem& Add(SelectBox& strip, Type type, Text name, std::function<void()> select) {
    _strip = &strip;
    auto tab = _tabs[type] = strip.CreateItem();
    tab->object().name = std::move(name);
    tab->SelectAction.set(std::move(select));
    return *tab;
  }
  // The pages stay.
  void RemoveAll() {
    if (_strip) _strip->RemoveItems();
    _tabs.clear();
  }

  // The page before closes first. A type without a tab or a page, such as `none`, leaves none selected or open.
  void Select(Type type) {
    _current = type;
    if (_strip) _strip->ShowItem(Has(type) ? _tabs[type] : nullptr);
    for (const auto& [each, page] : pages)
      if (each != type) page->Show(false);
    if (auto page = PageOf(type)) page->Show(true);
  }
  // Once the window has been filled anew: the tab that the player is on shows what is known now. At first this one
  // opens.
  void Reopen(Type first) {
    if (auto page = Has(_current) ? PageOf(_current) : nullptr; page && page->IsShow()) {
      Select(_current);
      page->OnRefresh();
    } else {
      Select(first);
    }
  }
  void OnFront() const {
    if (auto page = PageOf(_current)) page->OnFront();
  }

  bool Has(Type type) const { return _tabs.contains(type); }
  Type Current() const { return _current; }
  Ref<PopupPage> PageOf(Type type) const { return pages.contains(type) ? pages.at(type) : nullptr; }
  Ref<IndicatorComponent> IndicatorOf(Type type) const { return Has(type) ? _tabs.at(type)->Indicator() : nullptr; }

 private:
  Ref<SelectBox> _strip;
  Map<Type, Ref<SelectItem>> _tabs;
  Type _current = Type::none;
};
